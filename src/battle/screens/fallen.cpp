#include <algorithm>
#include <cmath>

#include "battle/screens/battle_picture.h"

// Who falls, and what stays on the ground where he fell.

using namespace battle;

namespace {

constexpr float kLands = 0.6f;        // of the fall: he strikes the ground
constexpr float kGone = 1.15f;        // most are no longer seen
constexpr float kDustLasts = 0.9f;    // in falls
constexpr Vec2 kApart{0.75f, 0.34f};  // things lie at least so far from each other
constexpr Vec2 kRolls{0.34f, 0.16f};  // so far they come from where he stood

// Equal battles leave equal things, and a picture takes no draws from the battle's own chance.
float Roll(uint32_t man, uint32_t draw) {
  uint32_t mixed = man * 0x9E3779B9u + draw * 0x85EBCA6Bu;
  mixed = (mixed ^ mixed >> 16) * 0x7FEB352Du;
  mixed = (mixed ^ mixed >> 15) * 0x846CA68Bu;
  return static_cast<float>((mixed ^ mixed >> 16) >> 8) / static_cast<float>(1 << 24);
}

// Riders and elephants are few, and something of each is to be seen.
bool LeavesSomething(const SoldierUnit& unit, uint32_t man) {
  return Roll(man, 0) < (unit.SoldierType == kElephants ? 1.0f
                         : unit.SoldierType == kRiders  ? 0.6f
                                                        : 0.4f);
}

}  // namespace

void BattlePicture::LeaveRelic(const SoldierUnit& unit, uint32_t man) {
  const Sprites& things = relics_of_[unit.colorIdx][unit.SoldierType];
  if (things.empty() || !LeavesSomething(unit, man)) return;
  const Vec2 at =
      unit.Seen() + Vec2{kRolls.x * (2 * Roll(man, 1) - 1), kRolls.y * (2 * Roll(man, 2) - 1)};
  const bool crowded = std::ranges::any_of(relics_, [&](const Relic& other) {
    const Vec2 apart = other.at - at;
    return std::hypot(apart.x / kApart.x, apart.y / kApart.y) < 1;
  });
  if (crowded) return;
  const auto which = static_cast<size_t>(Roll(man, 3) * static_cast<float>(things.size()));
  relics_.push_back({things[which], at, Roll(man, 4) < 0.5f, &unit});
}

void BattlePicture::CollectFallen(draw::Canvas& canvas, const Affine2& view) {
  const auto& men = battle_->Soldiers();
  has_fallen_.resize(men.size());
  for (uint32_t man = 0; man < men.size(); ++man) {
    const SoldierUnit& unit = men[man];
    if (unit.GetState() != SoldierUnit::DIE) continue;
    if (!has_fallen_[man]) LeaveRelic(unit, man);
    has_fallen_[man] = true;
    if (unit.shown) CollectDying(canvas, view, unit, man);
  }
  for (const Relic& relic : relics_) {
    const float left = relic.of->shown ? 1 - relic.of->alpha : 1;  // comes as he goes
    const float seen = relic.of->colorIdx == 1 ? left : left * Seen(relic.at);
    if (seen <= 0) continue;
    items_.push_back({relic.at.y,
                      relic.sprite,
                      relic.at,
                      {relic.mirrored ? -1.0f : 1.0f, 1},
                      0,
                      Faded({}, seen)});
  }
}

void BattlePicture::CollectDying(draw::Canvas& canvas, const Affine2& view, const SoldierUnit& unit,
                                 uint32_t man) {
  const Vec2 at = unit.Seen();
  float alpha = unit.alpha * (unit.colorIdx == 1 ? 1 : Seen(at));
  // Where a whole troop falls, most are gone before they could lie on each other.
  const bool lies = unit.SoldierType >= kElephants || Roll(man, 5) < 0.35f;
  if (!lies) alpha *= std::clamp((kGone - unit.Progress()) / (kGone - kLands), 0.0f, 1.0f);
  const draw::Sprite* sprite = Picture(unit);
  if (alpha <= 0 || sprite == nullptr) return;
  if (const draw::Sprite* shadow = figures_[unit.colorIdx][unit.SoldierType].shadow) {
    DrawSprite(canvas, view, {0, shadow, at, {1, 1}, 0, Faded({}, alpha)});
  }
  const Item body{at.y, sprite, at, {unit.faces_left ? -1.0f : 1.0f, 1}, 0, Faded({}, alpha)};
  const bool flat = unit.Progress() >= 1 && unit.SoldierType < kElephants;
  if (flat) {
    DrawSprite(canvas, view, body);  // nobody stands behind him
  } else {
    items_.push_back(body);
  }
  const float dust = (unit.Progress() - kLands) / kDustLasts;
  if (dust <= 0 || dust >= 1 || dust_.empty()) return;
  const auto frame = static_cast<size_t>(dust * static_cast<float>(dust_.size()));
  const float size = unit.SoldierType == kElephants ? 2.2f : 0.8f;
  items_.push_back({at.y - 0.02f, dust_[frame], at, {size, size}, 0, Faded({}, alpha * 0.8f)});
}
