#include "battle/picture/fallen.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/core/clock.h"

namespace battle {
namespace {

constexpr float kLands = 0.6f;                  // of the fall: he strikes the ground
constexpr float kLies = 12, kGoes = 0.35f;      // seconds; some lie twice as long
constexpr float kTrodden = 2.5f, kAvoided = 4;  // no longer where others stand; an elephant
constexpr Vec2 kBody{0.62f, 0.24f};             // the ground that one takes
constexpr Vec2 kUnderfoot{0.3f, 0.12f};         // who stands there treads on him
constexpr int kRoom = 7;                        // a field has a few bodies, not heaps of them
constexpr std::array<int, 7> kTakes{0, 1, 1, 1, 0, 2, 1};  // of it, by kind; elephants are few
constexpr float kBehind = 0.005f;
constexpr float kHidesNobody = 0.4f;     // behind an elephant: who fights there stands before it
constexpr Color kInDust{228, 216, 200};  // dulls his colours, so that the living stand out
constexpr float kDustLasts = 0.9f;       // in falls
constexpr float kHidden = 0.6f;          // who goes is solid until the dust is over him
constexpr float kCloud = 1.3f;           // of that dust
constexpr Vec2 kApart{0.75f, 0.34f};     // things lie at least so far from each other
constexpr Vec2 kThicket{2.3f, 0.7f};     // from its middle: there nobody would see them
constexpr Vec2 kRolls{0.34f, 0.16f};     // so far they come from where he stood

// Riders and elephants are few, and something of each is to be seen.
bool LeavesSomething(const SoldierUnit& unit, uint32_t man) {
  return Roll(man, 0) < (unit.SoldierType == kElephants ? 1.0f
                         : unit.SoldierType == kRiders  ? 0.6f
                                                        : 0.4f);
}

bool LiesAt(const SoldierUnit& fallen, Vec2 at, Vec2 body = kBody) {
  const float size = fallen.SoldierType == kElephants ? 3.0f
                     : fallen.SoldierType == kRiders  ? 2.0f
                                                      : 1.0f;
  const Vec2 apart = fallen.at - at;
  return Vec2{apart.x / body.x, apart.y / body.y}.Length() < size;
}

}  // namespace

void FallenPicture::Load() {
  dust_ = FindSeries("effect-dust");
  arrow_ = FindSeries("scene-arrow-stands");
}

void FallenPicture::LeaveRelic(const SoldierUnit& unit, uint32_t man) {
  const Series& things = soldiers_.Of(unit).relics;
  if (things.empty() || !LeavesSomething(unit, man)) return;
  const Vec2 at =
      unit.at + Vec2{kRolls.x * (2 * Roll(man, 1) - 1), kRolls.y * (2 * Roll(man, 2) - 1)};
  const auto which = static_cast<size_t>(Roll(man, 3) * static_cast<float>(things.size()));
  Leave({things[which], at, Roll(man, 4) < 0.5f});
}

// Some of those that fell short stand in the grass; the oldest make room for others.
void FallenPicture::LeaveArrow(const SoldierUnit& archer, Vec2 at, bool to_left) {
  constexpr float kFew = 0.12f;
  constexpr ptrdiff_t kMost = 12;
  const auto place = static_cast<uint32_t>(static_cast<int32_t>(at.x * 100));  // also left of 0
  if (arrow_.empty() || Roll(OwnNumber(archer), place) > kFew) return;
  Leave({arrow_.front(), at, to_left, true});
  if (std::ranges::count_if(relics_, &Relic::stands) > kMost) {
    relics_.erase(std::ranges::find_if(relics_, &Relic::stands));
  }
}

// Where nothing lies yet, and somebody sees it.
void FallenPicture::Leave(const Relic& relic) {
  const Vec2 at = relic.at;
  const bool crowded = std::ranges::any_of(relics_, [&](const Relic& other) {
    const Vec2 apart = other.at - at;
    return Vec2{apart.x / kApart.x, apart.y / kApart.y}.Length() < 1;
  });
  const bool overgrown =
      std::ranges::any_of(scenery_.Battle().Troops().Thickets(), [&](Vec2 middle) {
        return std::abs(middle.x - at.x) < kThicket.x && std::abs(middle.y - at.y) < kThicket.y;
      });
  if (!crowded && !overgrown) relics_.push_back(relic);
}

void FallenPicture::Notice() {
  const auto& men = scenery_.Battle().Soldiers();
  has_fallen_.resize(men.size());
  for (uint32_t man = 0; man < men.size(); ++man) {
    const SoldierUnit& unit = men[man];
    if (unit.GetState() != SoldierUnit::DIE || has_fallen_[man]) continue;
    has_fallen_[man] = true;
    if (unit.colorIdx != 1 && scenery_.Seen(unit.at) <= 0) continue;
    bodies_.push_back({&unit, man, kLies * (1 + Roll(man, 5))});
  }
}

void FallenPicture::LetLie(Body& fallen) {
  // Whoever lay there before goes in his dust.
  for (Body& other : bodies_) {
    if (fallen.lay > 0 || other.lay == 0 || other.unit->SoldierType == kElephants) continue;
    if (LiesAt(*other.unit, fallen.unit->at)) other.stays = std::min(other.stays, other.lay);
  }
  fallen.lay += clocks::FrameSeconds();
  const bool large = fallen.unit->SoldierType == kElephants;
  if (fallen.lay < (large ? kAvoided : kTrodden) || fallen.lay > fallen.stays) return;
  const bool trodden =
      std::ranges::any_of(scenery_.Battle().Soldiers(), [&](const SoldierUnit& unit) {
        return unit.shown && !unit.lost &&
               LiesAt(*fallen.unit, unit.at, large ? kBody : kUnderfoot);
      });
  if (trodden || IsBelowView(fallen.unit->at)) fallen.stays = fallen.lay;
}

// There the line of events would lie over him.
bool FallenPicture::IsBelowView(Vec2 at) const {
  constexpr float kLowest = 0.33f;
  const CloseUp& seen = scenery_.Battle().GetView();
  return at.y - seen.Sinks(at.y) < seen.Middle().y - kLowest * seen.Height();
}

// When there is no more room, the longest there go first.
void FallenPicture::KeepRoom() {
  const auto takes = [](const Body& fallen) {
    const bool lies = fallen.lay > 0 && fallen.lay < fallen.stays;
    return lies ? kTakes.at(fallen.unit->SoldierType) : 0;
  };
  int taken = 0;
  for (const Body& fallen : bodies_) taken += takes(fallen);
  for (Body& fallen : bodies_) {
    if (taken <= kRoom) break;
    const int freed = takes(fallen);
    if (freed == 0) continue;
    fallen.stays = fallen.lay;
    taken -= freed;
  }
}

void FallenPicture::Collect() {
  Notice();
  for (Body& fallen : bodies_) {
    if (fallen.unit->Progress() >= 1) LetLie(fallen);
  }
  KeepRoom();
  std::erase_if(bodies_, [this](const Body& fallen) {
    const bool gone = fallen.Left() <= 0;
    if (gone) LeaveRelic(*fallen.unit, fallen.man);
    return gone;
  });
  for (const Body& fallen : bodies_) CollectBody(fallen);
  for (const Relic& relic : relics_) {
    const float side = relic.mirrored ? -1.0f : 1.0f;
    const Depth depth{relic.stands ? Depth::Standing : Depth::Lying, relic.at.y};
    scenery_.Put({depth, relic.sprite, relic.at, {side, 1}, 0, Color()});
  }
}

float FallenPicture::Body::Left() const {
  return std::clamp((stays + kGoes - lay) / kGoes, 0.0f, 1.0f);
}

void FallenPicture::CollectBody(const Body& fallen) {
  const SoldierUnit& unit = *fallen.unit;
  const bool is_elephant = unit.SoldierType == kElephants;
  const Vec2 at = unit.at;
  Depth depth = at.y;
  if (unit.Lies() && !is_elephant) {
    depth.layer = Depth::Lying;
    if (fallen.Left() > kHidden) soldiers_.PutLying(scenery_, unit, depth, kInDust);
  } else if (const draw::Sprite* sprite = soldiers_.Picture(unit)) {
    if (unit.Lies()) depth.y += kHidesNobody;
    const Vec2 facing = Vec2{SoldierPictures::Side(unit), 1} * unit.height;
    const Color color = Faded({}, fallen.Left());
    if (const draw::Sprite* shadow = soldiers_.Of(unit).shadow)
      scenery_.Put({depth.Behind(kBehind), shadow, at, {1, 1}, 0, color});
    soldiers_.Put(scenery_, unit, {depth, sprite, at, facing, 0, color});
  }
  if (fallen.Left() < 1 && !is_elephant && !dust_.empty()) {
    const auto frame = static_cast<size_t>((1 - fallen.Left()) * static_cast<float>(dust_.size()));
    const float wide = unit.IsMounted() ? 2 * kCloud : kCloud;
    scenery_.Put({depth.Behind(-kBehind),
                  dust_[std::min(frame, dust_.size() - 1)],
                  at,
                  {wide, wide},
                  0,
                  Color()});
  }
  const float dust = (unit.Progress() - kLands) / kDustLasts;
  if (dust <= 0 || dust >= 1 || dust_.empty()) return;
  const auto frame = static_cast<size_t>(dust * static_cast<float>(dust_.size()));
  const float size = is_elephant ? 2.2f : 0.8f;
  scenery_.Put({depth.Behind(2 * kBehind), dust_[frame], at, {size, size}, 0, Color()});
}

}  // namespace battle
