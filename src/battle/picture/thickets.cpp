#include "battle/picture/thickets.h"

#include <algorithm>
#include <cmath>

#include "battle/picture/scene_course.h"
#include "platform/core/clock.h"

namespace battle {
namespace {

constexpr float kBurst = 0.9f;                // seconds that leaves fly
constexpr Color kBelowLeaves{196, 212, 168};  // the light there

struct Plant {
  Vec2 at;  // from the middle of its thicket
  float size;
  size_t kind;
};
// Three rows, each before a gap of the one behind it: one clump that nobody looks through. Before
// them some small ones, out of line.
constexpr Plant kReeds[] = {
    {{-0.85f, 0.14f}, 0.86f, 0}, {{0, 0.17f}, 0.94f, 1},      {{0.85f, 0.15f}, 0.86f, 2},
    {{-1.2f, -0.06f}, 0.8f, 2},  {{-0.42f, -0.08f}, 0.9f, 0}, {{0.42f, -0.07f}, 0.9f, 1},
    {{1.2f, -0.06f}, 0.8f, 0},   {{-0.85f, -0.3f}, 0.8f, 1},  {{0, -0.33f}, 0.86f, 2},
    {{0.85f, -0.31f}, 0.8f, 0},  {{-1.25f, -0.4f}, 0.42f, 2}, {{-0.45f, -0.52f}, 0.5f, 0},
    {{-0.05f, -0.43f}, 0.5f, 1}, {{1.2f, -0.46f}, 0.46f, 2}};
constexpr float kRanks[] = {0.03f, -0.2f};  // of those who kneel, each behind a row

// Whoever breaks out shakes what grows around him: from 1 down to 0.
float ShakenAt(const std::deque<SoldierUnit>& men, Vec2 reeds) {
  constexpr float kNear = 0.9f;
  float shake = 0;
  for (const SoldierUnit& man : men) {
    const Vec2 apart = man.lair - reeds;
    const bool near = std::abs(apart.x) <= kNear && std::abs(apart.y) < kNear;
    if (man.sprung < kBurst && near) shake = 1 - man.sprung / kBurst;
  }
  return shake;
}

}  // namespace

void ThicketsPicture::Load() {
  reeds_ = FindSeries("reeds");
  leaves_ = FindSeries("leaves");
  floor_ = draw::FindSprite("thicket-floor-0");
}

// Reeds lie flat where men stand openly; below the fallen they stay pressed down as long as those
// lie there. 1: quite flat.
float ThicketsPicture::Trodden(Vec2 reeds) const {
  constexpr float kReaches = 2, kWide = 0.6f, kDeep = 0.45f;
  constexpr float kElephant = 2;  // so much broader than a man
  float trodden = 0;
  const auto tread = [&](const SoldierUnit& unit, float broad, float part) {
    const Vec2 apart = unit.at - reeds;
    const float near = Vec2{apart.x / (kWide * broad), apart.y / (kDeep * broad)}.Length();
    trodden = std::max(trodden, (kReaches - near) * part);
  };
  for (const SoldierUnit& unit : scenery_.Battle().Soldiers()) {
    if (unit.shown && !unit.lost && !unit.Hides()) tread(unit, 1, 1);
  }
  for (const FallenPicture::Body& fallen : fallen_.Bodies()) {
    if (!fallen.unit->Lies()) continue;
    tread(*fallen.unit, fallen.unit->SoldierType == kElephants ? kElephant : 1, fallen.Left());
  }
  return std::min(trodden, 1.0f);
}

void ThicketsPicture::Collect() {
  constexpr Vec2 kFloor{0.8f, 1.1f};
  middles_ = scenery_.Battle().Troops().Thickets();
  for (const Vec2 middle : middles_) {
    if (floor_ != nullptr) {
      scenery_.DrawAtOnce({Depth::Lying, floor_, middle, kFloor, 0, Color()});
    }
    for (size_t i = 0; i < std::size(kReeds) && !reeds_.empty(); ++i) CollectReeds(middle, i);
  }
}

void ThicketsPicture::CollectReeds(Vec2 middle, size_t number) {
  constexpr float kSway = 0.9f, kShake = 5, kFlat = 0.7f;
  constexpr float kLow = 0.6f;  // lower than what stands far behind them
  constexpr float kSmallest = 0.88f, kLarger = 0.06f;
  const Plant& plant = kReeds[number];
  const auto time = static_cast<float>(clocks::GameSeconds());
  const float outward = middle.x < 0 ? -1.0f : 1.0f;
  const Vec2 at = middle + Vec2{plant.at.x * outward, plant.at.y};
  const float shake = ShakenAt(scenery_.Battle().Soldiers(), at);
  const float turn =
      kSway * std::sin(time * 1.1f + at.x * 1.7f) + kShake * shake * std::sin(time * 24 + at.x * 5);
  const size_t kind = plant.kind + static_cast<size_t>(middle.x > 0 ? 1 : 0);
  const float size = plant.size * (kSmallest + kLarger * static_cast<float>(kind * 3 % 5));
  const Item reeds{at.y, reeds_[kind % reeds_.size()],
                   at,   {kind % 2 == 0 ? size : -size, kLow * size * (1 - kFlat * Trodden(at))},
                   turn, Color()};
  scenery_.Put(reeds);
  if (shake > 0 && plant.at.y > 0) CollectLeaves(reeds, at.x - middle.x, 1 - shake);
}

// He crouches, and the row before him hides him up to his shoulders; two of three are too deep
// among the reeds to be seen.
void ThicketsPicture::CollectHidden(const SoldierUnit& unit, const draw::Sprite* stands,
                                    int number) const {
  constexpr int kOneInSoMany = 3;
  constexpr float kWide = 1.0f, kOutOfLine = 0.04f, kEvenly = 0.6180340f;
  constexpr Vec2 kCrouches{0, 0.13f};
  if (middles_.empty() || number % kOneInSoMany != 0) return;
  const int place = number / kOneInSoMany;
  const auto any = [place](float step) { return 2 * course::Scattered(place, step) - 1; };
  const Vec2 middle = *std::ranges::min_element(
      middles_, {}, [&](Vec2 thicket) { return (thicket - unit.at).Length(); });
  const Vec2 at = middle + Vec2{kWide * any(kEvenly), kRanks[static_cast<size_t>(place) % 2] +
                                                          kOutOfLine * any(course::kInTurn)};
  const std::optional<draw::Sprite>& kneels = soldiers_.Of(unit).kneels;
  scenery_.Put({at.y,
                kneels ? &*kneels : stands,
                at - kCrouches,
                {unit.faces_left ? -1.0f : 1.0f, 1},
                0,
                kBelowLeaves});
}

// They fly up from what grows behind him who breaks out, away from the thicket's middle.
void ThicketsPicture::CollectLeaves(Item plant, float outward, float part) {
  constexpr float kBefore = 0.01f, kAside = 0.12f, kCrown = 0.3f;
  if (leaves_.empty()) return;
  plant.depth.y -= kBefore;
  plant.at += {outward * kAside, plant.sprite->size.y * kUnit * plant.scale.y * kCrown};
  plant.sprite = leaves_[static_cast<size_t>(part * static_cast<float>(leaves_.size()))];
  plant.scale = {outward < 0 ? -1.0f : 1.0f, 1};
  plant.turn = 0;
  plant.color = Faded({}, scenery_.Seen(plant.at));
  scenery_.Put(plant);
}

}  // namespace battle
