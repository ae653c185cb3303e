/*
 * Puts the tents of both armies and two campfires into the scenery, once for each frame. What
 * lasts between frames is kept here: when each camp last changed, and how high each fire burns.
 * Both advance by the frame's time, so Collect should run just once in a frame.
 */
#include "battle/picture/camps.h"

#include <algorithm>
#include <cmath>

#include "platform/core/clock.h"

namespace battle {

void CampsPicture::Load() {
  for (int army = 0; army < 2; ++army) {
    camps_[army] = draw::FindSprite(fmt::format("camp-{}", kArmies[army]));
  }
  dust_ = FindSeries("effect-dust");
  fire_ = FindSeries("effect-campfire");
  smoke_ = FindSeries("effect-smoke");
}

void CampsPicture::Collect() {
  CollectTents();
  CollectFires();
}

// A camp stands and is gone at once, in dust.
void CampsPicture::CollectTents() {
  constexpr float kSize = 1.5f, kPuff = 0.5f, kBefore = 0.02f, kCloud = 2.2f;
  for (const Camp& camp : scenery_.Battle().Troops().Map().Camps()) {
    const bool own = camp.team == scenery_.Battle().PlayerTeam();
    const draw::Sprite* sprite = camps_[own ? 1 : 0];
    // One's own camps are seen wherever they are, the enemy's only as far as the scenery shows
    // that place.
    const float seen = own ? 1 : scenery_.Seen(camp.at);
    // A new entry counts as not standing, changed 1 second ago. That is past kPuff, so a camp that
    // isn't shown yet raises no dust, while one already shown does.
    auto& [stands, since] = stand_[&camp];
    // Compared before the old state is overwritten, and ahead of the checks below, so that time
    // also passes for camps out of sight.
    since = stands == camp.shown ? since + clocks::FrameSeconds() : 0;
    stands = camp.shown;
    if (sprite == nullptr || seen <= 0) continue;
    if (stands) scenery_.Put({camp.at.y, sprite, camp.at, {kSize, kSize}, 0, Faded({}, seen)});
    // Reached without a tent as well, for the dust of one taken down.
    if (since >= kPuff || dust_.empty()) continue;
    for (const float aside : {-1.2f, 0.0f, 1.2f}) {
      scenery_.Put({camp.at.y - kBefore,
                    Turning(dust_, since / kPuff),
                    camp.at + Vec2{aside, 0},
                    {aside < 0 ? -kCloud : kCloud, kCloud},
                    0,
                    Faded({}, seen)});
    }
  }
}

// Nobody is seen before it, who would seem to burn.
bool CampsPicture::IsClear(Vec2 fire) const {
  constexpr float kAside = 1.1f, kMan = 0.8f, kRider = 1.3f, kElephant = 2.1f;
  const CloseUp& view = scenery_.Battle().GetView();
  const float ground = fire.y - view.Sinks(fire.y);
  return std::ranges::none_of(scenery_.Battle().Soldiers(), [&](const SoldierUnit& man) {
    const float tall = man.SoldierType == kElephants ? kElephant
                       : man.SoldierType == kRiders  ? kRider
                                                     : kMan;
    // There is no limit to the rear, so men behind the fire count too. Leaving Sinks aside, a man
    // on foot at y -0.3 reaches 0.5 and hides a fire at 0.38; at -0.5 he reaches only 0.3, but an
    // elephant there reaches 1.6.
    return man.shown && !man.lost && std::abs(man.at.x - fire.x) < kAside &&
           man.at.y - view.Sinks(man.at.y) + tall > ground;
  });
}

// One burns before the palisade of each army, as long as no men stand there.
void CampsPicture::CollectFires() {
  constexpr Vec2 kPlace{6.1f, 0.38f};
  constexpr float kBehind = 0.01f, kTurns = 1.5f, kDrifts = 0.4f, kFlames = 0.3f, kWide = 1.8f;
  constexpr float kFlares = 0.5f;
  if (fire_.empty() || smoke_.empty()) return;
  const auto time = static_cast<float>(clocks::GameSeconds());
  for (const float side : {-1.0f, 1.0f}) {
    const Vec2 at{kPlace.x * side, kPlace.y};
    float& burns = burns_[side > 0 ? 1 : 0];
    const float change = clocks::FrameSeconds() / kFlares;
    // Rises or dies down within half a second: a frame of 0.1 seconds changes it by 0.2. The clamp
    // lets it turn back at once when men come or go.
    burns = std::clamp(burns + (IsClear(at) ? change : -change), 0.0f, 1.0f);
    if (burns <= 0) continue;
    const Vec2 above = at + Vec2{0, kFlames};
    const float aside = side > 0 ? kDrifts : 0;  // they don't burn in step
    scenery_.Put({at.y + kBehind,
                  Turning(smoke_, time * kDrifts + aside),
                  above,
                  {kWide, kWide},
                  0,
                  Faded({}, burns)});
    // The flames shrink as the fire dies, whereas the smoke keeps its size and fades.
    scenery_.Put(
        {at.y, Turning(fire_, time * kTurns + aside), at, {burns, burns}, 0, Color(), true});
  }
}

}  // namespace battle
