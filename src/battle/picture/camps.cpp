#include "battle/picture/camps.h"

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
    const float seen = own ? 1 : scenery_.Seen(camp.at);
    auto& [stands, since] = stand_[&camp];
    since = stands == camp.shown ? since + clocks::FrameSeconds() : 0;
    stands = camp.shown;
    if (sprite == nullptr || seen <= 0) continue;
    if (stands) scenery_.Put({camp.at.y, sprite, camp.at, {kSize, kSize}, 0, Faded({}, seen)});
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

// One burns before the palisade of each army, behind all men.
void CampsPicture::CollectFires() {
  constexpr Vec2 kPlace{6.1f, 0.38f};
  constexpr float kBehind = 0.01f, kTurns = 1.5f, kDrifts = 0.4f, kFlames = 0.3f, kWide = 1.8f;
  if (fire_.empty() || smoke_.empty()) return;
  const auto time = static_cast<float>(clocks::GameSeconds());
  for (const float side : {-1.0f, 1.0f}) {
    const Vec2 at{kPlace.x * side, kPlace.y};
    const Vec2 above = at + Vec2{0, kFlames};
    const float aside = side > 0 ? kDrifts : 0;  // they don't burn in step
    scenery_.Put({at.y + kBehind,
                  Turning(smoke_, time * kDrifts + aside),
                  above,
                  {kWide, kWide},
                  0,
                  Color()});
    scenery_.Put({at.y, Turning(fire_, time * kTurns + aside), at, {1, 1}, 0, Color(), true});
  }
}

}  // namespace battle
