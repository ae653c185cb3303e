/*
 * Paints the battle's ground, the grass nearest to the onlooker, and mist over what the player's
 * men haven't uncovered. Load comes before the drawing, for a method whose pictures are wanting
 * draws nothing. Ground and mist are laid out as an attacker sees them and mirrored for a
 * defender. Between frames DrawMist carries on mist_gone_, so it should run once a frame; the
 * other two change nothing here.
 */
#include "battle/picture/land.h"

#include <algorithm>
#include <cmath>

#include "battle/picture/standards.h"
#include "platform/core/clock.h"
#include "platform/files/files.h"

namespace battle {
namespace {

constexpr const char* kGround = "battle-ground";
constexpr Vec2 kMapCorner{-12.8f, -6.7f};  // the ground's lower left, in the field's units

}  // namespace

void LandPicture::Load() {
  ground_ = draw::AddSprite(kGround, draw::Texture::FromPng(kGround, [] {
                              return files::Read("art/battle-ground.png");
                            }));
  grass_ = FindSeries("near-grass");
  mist_ = FindSeries("mist");
}

void LandPicture::Release() {
  draw::RemoveSprite(kGround);
}

// The player's own camp is the red one, wherever he stands.
void LandPicture::DrawGround() const {
  if (ground_ == nullptr) return;
  // A negative scale in x mirrors the whole picture about the field's middle, x = 0.
  const float side = scenery_.Battle().PlayerTeam() == kAttacker ? 1 : -1;
  const CloseUp& seen = scenery_.Battle().GetView();
  const Vec2 size = ground_->size * kUnit;
  const float top = kMapCorner.y + size.y;
  const auto draw = [&](float low, float high) {
    // Both ends of a band sink by their own amount and the picture is stretched between them. The
    // cuts are counted from the picture's top, so the high end comes first.
    const float from = low - seen.Sinks(low), to = high - seen.Sinks(high);
    scenery_.Canvas().Draw(Between(*ground_, (top - high) / size.y, (top - low) / size.y),
                           {kMapCorner.x, from, size.x, to - from},
                           scenery_.View() * Affine2{side, 0, 0, 1}, scenery_.light.OnLand());
  };
  draw(kMapCorner.y, seen.Near());
  // Sinking is reckoned at the ends of a band alone, so the ground is cut at Near and kFar. When
  // Near has reached kFar, this middle band would have no height.
  if (seen.Near() < CloseUp::kFar) draw(seen.Near(), CloseUp::kFar);
  draw(CloseUp::kFar, top);
}

// At the feet of whoever looks on: it passes faster than the field.
void LandPicture::DrawNearGrass(const Affine2& place, Vec2 size_of_picture) const {
  constexpr float kNearer = 1.5f, kApart = 250, kUneven = 90, kDeep = 16, kSway = 1.2f;
  constexpr float kSize = 1, kWhole = 7.2f;  // when so much of the field's height is seen
  const CloseUp& seen = scenery_.Battle().GetView();
  // The root softens the growth: at half of kWhole, 3.6, the grass is about 1.41 times as large,
  // not twice.
  const float size = kSize * std::sqrt(kWhole / seen.Height());
  const Vec2 room = size_of_picture * 0.5f;
  const auto time = static_cast<float>(clocks::GameSeconds());
  // From the field's units to the picture's: its full height, room.y * 2, shows seen.Height() of
  // the field.
  const float shift = seen.Middle().x * room.y * 2 / seen.Height();
  const float left = shift * kNearer - room.x;
  // One more tuft on either side, since uneven places and broad pictures reach across the edge.
  const int first = static_cast<int>(std::floor(left / kApart)) - 1;
  const int last = static_cast<int>(std::ceil((left + room.x * 2) / kApart)) + 1;
  for (int i = first; i <= last && !grass_.empty(); ++i) {
    // The 7000 keeps this positive for i down to -1000, as a negative remainder would spoil the
    // index below.
    const int kind = i * 7 + 7000;
    if (kind % 5 == 1) continue;  // a gap here and there
    const auto uneven = static_cast<float>(kind % 4) / 3;
    const draw::Sprite& grass = *grass_[static_cast<size_t>(kind) % grass_.size()];
    const Vec2 at{static_cast<float>(i) * kApart + uneven * kUneven - left - room.x,
                  -kDeep - room.y - uneven * 24};
    const float turn = kSway * std::sin(time * 0.9f + static_cast<float>(i));
    scenery_.Canvas().Draw(grass, {-grass.size.x / 2, 0, grass.size.x, grass.size.y},
                           place * Affine2::Place(at, turn, {size, size}), scenery_.light.OnLand());
  }
}

// Banks of river mist lie where the player's men can see nobody, row before row. They come in when
// he looks beyond the fight, and draw back again, or once all enemies have come out of them.
void LandPicture::DrawMist() {
  const BattleController& battle = scenery_.Battle();
  constexpr float kBack = 4, kSeconds = 0.8f;
  constexpr float kHighest = 0.9f, kRow = 0.62f, kStep = 2.6f, kEnd = 14, kDrift = 0.12f;
  constexpr int kRows = 9;
  const float ahead = battle.PlayerTeam() == kAttacker ? 1 : -1;
  const auto time = static_cast<float>(clocks::GameSeconds());
  if (battle.GetFog().disableFog || mist_.empty()) return;
  // One unseen enemy is enough to hold the mist, but not while the player looks at the fight
  // itself.
  const bool hides =
      battle.LooksAround() && std::ranges::any_of(battle.Soldiers(), [](const SoldierUnit& unit) {
        return unit.colorIdx == 0 && unit.shown && !unit.lost && !unit.seen;
      });
  const float step = clocks::FrameSeconds() / kSeconds;
  // A frame of 0.04 seconds moves this by 0.05, so mist comes or goes in 20 such frames. The clamp
  // ends at exactly 1, which the next line tests.
  mist_gone_ = std::clamp(mist_gone_ + (hides ? -step : step), 0.0f, 1.0f);
  if (mist_gone_ == 1) return;
  for (int row = 0; row < kRows; ++row) {
    const float y = kHighest - static_cast<float>(row) * kRow;
    float edge = -kEnd;
    for (const FogManager::Reveal& reveal : battle.GetFog().RevealObjects()) {
      // Sight reaches twice as far up and down as sideways, hence the half. With a radius of 3 and
      // a row 4 away, apart is 2 and reach about 2.24. Beyond the circle reach is 0, yet mist
      // still stays ahead of that man.
      const float radius = FogManager::kSight * reveal.scale, apart = (reveal.at.y - y) / 2;
      const float reach = std::sqrt(std::max(radius * radius - apart * apart, 0.0f));
      edge = std::max(edge, reveal.at.x * ahead + reach);
    }
    // While it fades, the bank also draws back, by up to 4 units.
    edge += kBack * mist_gone_;
    const float uneven = static_cast<float>(row * 5 % 7) * 0.13f;
    // An edge at 5 gives four banks, at 5, 7.6, 10.2 and 12.8; the next would start past kEnd.
    for (int i = 0; edge + static_cast<float>(i) * kStep < kEnd; ++i) {
      const draw::Sprite& bank = *mist_[static_cast<size_t>(row + i) % mist_.size()];
      const auto number = static_cast<float>(row * 3 + i);
      const Vec2 at{
          (edge + bank.size.x * kUnit / 2 + uneven + static_cast<float>(i) * kStep) * ahead +
              kDrift * std::sin(time * 0.5f + number),
          y};
      scenery_.DrawAtOnce({Depth::Lying,
                           &bank,
                           at,
                           {(row + i) % 2 == 0 ? 1.0f : -1.0f, 1},
                           0,
                           Faded({}, 1 - mist_gone_)});
    }
  }
}

}  // namespace battle
