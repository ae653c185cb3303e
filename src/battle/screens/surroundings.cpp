#include <algorithm>
#include <cmath>

#include "battle/screens/battle_picture.h"
#include "platform/core/clock.h"

// The battlefield's camps and their fires, the reeds where wings lie in wait, those who break out
// of them, and the mist beyond.
using namespace battle;

namespace {

constexpr float kBurst = 0.9f;                // seconds that leaves fly
constexpr Color kBelowLeaves{196, 212, 168};  // the light there

struct Plant {
  Vec2 at;  // from the middle of its thicket
  float size;
  size_t kind;
};
constexpr Plant kReeds[] = {{{-1.2f, 0.34f}, 0.8f, 0},    {{0, 0.38f}, 0.85f, 1},
                            {{1.2f, 0.35f}, 0.8f, 2},     {{-1.5f, -0.5f}, 0.74f, 0},
                            {{-0.55f, -0.56f}, 0.82f, 1}, {{0.5f, -0.54f}, 0.78f, 2},
                            {{1.45f, -0.49f}, 0.72f, 3}};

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

// The wing of this side and lane lies in wait.
bool HidesWing(const FieldMap& map, Vec2 thicket) {
  using enum BattleObjectId;
  const bool first = thicket.y > 0;
  return map.IsOn(thicket.x < 0 ? (first ? TH1_ATK_AMBUHSING : TH2_ATK_AMBUHSING)
                                : (first ? TH1_DEF_AMBUHSING : TH2_DEF_AMBUHSING));
}

}  // namespace

// Reeds grow high only where somebody needs them.
std::vector<Vec2> BattlePicture::Thickets() const {
  std::vector<Vec2> thickets = battle_->Map().Thickets();
  std::erase_if(thickets, [this](Vec2 middle) { return !HidesWing(battle_->Map(), middle); });
  return thickets;
}

// Reeds lie flat where men stand openly; below the fallen they stay pressed down as long as those
// lie there. 1: quite flat.
float BattlePicture::Trodden(Vec2 reeds) const {
  constexpr float kReaches = 2, kWide = 0.6f, kDeep = 0.45f;
  constexpr float kElephant = 2;  // so much broader than a man
  float trodden = 0;
  const auto tread = [&](const SoldierUnit& unit, float broad, float part) {
    const Vec2 apart = unit.Seen() - reeds;
    const float near = Vec2{apart.x / (kWide * broad), apart.y / (kDeep * broad)}.Length();
    trodden = std::max(trodden, (kReaches - near) * part);
  };
  for (const SoldierUnit& unit : battle_->Soldiers()) {
    if (unit.shown && !unit.lost && !unit.Hides()) tread(unit, 1, 1);
  }
  for (const Fallen& fallen : fallen_) {
    if (!fallen.unit->Lies()) continue;
    tread(*fallen.unit, fallen.unit->SoldierType == kElephants ? kElephant : 1, Left(fallen));
  }
  return std::min(trodden, 1.0f);
}

void BattlePicture::CollectThickets(draw::Canvas& canvas, const Affine2& view) {
  constexpr Vec2 kFloor{0.95f, 1.2f};
  for (const Vec2 middle : Thickets()) {
    if (thicket_floor_ != nullptr) {
      DrawSprite(canvas, view, {kBeneath, thicket_floor_, middle, kFloor, 0, Color()});
    }
    for (size_t i = 0; i < std::size(kReeds) && !reeds_.empty(); ++i) CollectReeds(middle, i);
  }
}

void BattlePicture::CollectReeds(Vec2 middle, size_t number) {
  constexpr float kSway = 0.9f, kShake = 5, kFlat = 0.7f;
  constexpr float kLow = 0.72f;  // who hides there is seen over them
  constexpr float kSmallest = 0.88f, kLarger = 0.06f;
  const Plant& plant = kReeds[number];
  const auto time = static_cast<float>(clocks::GameSeconds());
  const float outward = middle.x < 0 ? -1.0f : 1.0f;
  const Vec2 at = middle + Vec2{plant.at.x * outward, plant.at.y};
  const float shake = ShakenAt(battle_->Soldiers(), at);
  const float turn =
      kSway * std::sin(time * 1.1f + at.x * 1.7f) + kShake * shake * std::sin(time * 24 + at.x * 5);
  const size_t kind = plant.kind + static_cast<size_t>(middle.x > 0 ? 1 : 0);
  const float size = plant.size * (kSmallest + kLarger * static_cast<float>(kind * 3 % 5));
  items_.push_back({at.y,
                    reeds_[kind % reeds_.size()],
                    at,
                    {kind % 2 == 0 ? size : -size, kLow * size * (1 - kFlat * Trodden(at))},
                    turn,
                    Color()});
  if (shake > 0 && plant.at.y > 0) CollectLeaves(items_.back(), at.x - middle.x, 1 - shake);
}

// He kneels, and reeds stand before him.
void BattlePicture::CollectHidden(const SoldierUnit& unit, const draw::Sprite* stands, int number) {
  constexpr float kBefore = 0.04f, kReedsSize = 0.4f;
  const Vec2 at = unit.Seen();
  const float side = unit.faces_left ? -1.0f : 1.0f;
  const draw::Sprite* kneels = figures_[unit.colorIdx][unit.SoldierType].kneels;
  items_.push_back({at.y, kneels ? kneels : stands, at, {side, 1}, 0, kBelowLeaves});
  if (reeds_.empty() || number % 2 == 0) return;
  items_.push_back({at.y - kBefore,
                    reeds_[static_cast<size_t>(number) % reeds_.size()],
                    at - Vec2{0, kBefore},
                    {side * kReedsSize, kReedsSize},
                    0,
                    Color()});
}

// They fly up from what grows behind him who breaks out, away from the thicket's middle.
void BattlePicture::CollectLeaves(Item plant, float outward, float part) {
  constexpr float kBefore = 0.01f, kAside = 0.12f, kCrown = 0.3f;
  if (leaves_.empty()) return;
  plant.y -= kBefore;
  plant.at += {outward * kAside, plant.sprite->size.y * kUnit * plant.scale.y * kCrown};
  plant.sprite = leaves_[static_cast<size_t>(part * static_cast<float>(leaves_.size()))];
  plant.scale = {outward < 0 ? -1.0f : 1.0f, 1};
  plant.turn = 0;
  plant.color = Faded({}, Seen(plant.at));
  items_.push_back(plant);
}

// One burns before the palisade of each army, behind all men.
void BattlePicture::CollectCampfires() {
  constexpr Vec2 kPlace{6.1f, 0.38f};
  constexpr float kBehind = 0.01f, kTurns = 1.5f, kDrifts = 0.4f, kFlames = 0.3f, kWide = 1.8f;
  if (campfire_.empty() || smoke_.empty()) return;
  const auto time = static_cast<float>(clocks::GameSeconds());
  for (const float side : {-1.0f, 1.0f}) {
    const Vec2 at{kPlace.x * side, kPlace.y};
    // Nobody lies in wait around a fire.
    if (HidesWing(battle_->Map(), at)) continue;
    const Vec2 above = at + Vec2{0, kFlames};
    const float aside = side > 0 ? kDrifts : 0;  // they don't burn in step
    items_.push_back({at.y + kBehind,
                      Turning(smoke_, time * kDrifts + aside),
                      above,
                      {kWide, kWide},
                      0,
                      Color()});
    items_.push_back(
        {at.y, Turning(campfire_, time * kTurns + aside), at, {1, 1}, 0, Color(), true});
  }
}

// A camp stands and is gone at once, in dust.
void BattlePicture::CollectCamps() {
  constexpr float kSize = 1.5f, kPuff = 0.5f, kBefore = 0.02f, kCloud = 2.2f;
  for (const auto& [name, camp] : battle_->Map().Camps()) {
    const bool own = camp.team == battle_->PlayerTeam();
    const draw::Sprite* sprite = camps_[own ? 1 : 0];
    const float seen = own ? 1 : Seen(camp.at);
    auto& [stands, since] = camps_stand_[&camp];
    since = stands == camp.shown ? since + clocks::FrameSeconds() : 0;
    stands = camp.shown;
    if (sprite == nullptr || seen <= 0) continue;
    if (stands) items_.push_back({camp.at.y, sprite, camp.at, {kSize, kSize}, 0, Faded({}, seen)});
    if (since >= kPuff || dust_.empty()) continue;
    for (const float aside : {-1.2f, 0.0f, 1.2f}) {
      items_.push_back({camp.at.y - kBefore,
                        Turning(dust_, since / kPuff),
                        camp.at + Vec2{aside, 0},
                        {aside < 0 ? -kCloud : kCloud, kCloud},
                        0,
                        Faded({}, seen)});
    }
  }
}

// Banks of river mist lie where the player's men can see nobody, row before row. They come in when
// he looks beyond the fight, and draw back again, or once all enemies have come out of them.
void BattlePicture::DrawMist(draw::Canvas& canvas, const Affine2& view) {
  constexpr float kBack = 4, kSeconds = 0.8f;
  constexpr float kHighest = 0.9f, kRow = 0.62f, kStep = 2.6f, kEnd = 14, kDrift = 0.12f;
  constexpr int kRows = 9;
  const float ahead = battle_->PlayerTeam() == kAttacker ? 1 : -1;
  const auto time = static_cast<float>(clocks::GameSeconds());
  if (battle_->GetFog().disableFog || mist_.empty()) return;
  const bool hides = battle_->LooksAround() &&
                     std::ranges::any_of(battle_->Soldiers(), [](const SoldierUnit& unit) {
                       return unit.colorIdx == 0 && unit.shown && !unit.lost && !unit.seen;
                     });
  const float step = clocks::FrameSeconds() / kSeconds;
  mist_gone_ = std::clamp(mist_gone_ + (hides ? -step : step), 0.0f, 1.0f);
  if (mist_gone_ == 1) return;
  for (int row = 0; row < kRows; ++row) {
    const float y = kHighest - static_cast<float>(row) * kRow;
    float edge = -kEnd;
    for (const FogManager::Reveal& reveal : battle_->GetFog().RevealObjects()) {
      const float radius = FogManager::kSight * reveal.scale, apart = (reveal.at.y - y) / 2;
      const float reach = std::sqrt(std::max(radius * radius - apart * apart, 0.0f));
      edge = std::max(edge, reveal.at.x * ahead + reach);
    }
    edge += kBack * mist_gone_;
    const float uneven = static_cast<float>(row * 5 % 7) * 0.13f;
    for (int i = 0; edge + static_cast<float>(i) * kStep < kEnd; ++i) {
      const draw::Sprite& bank = *mist_[static_cast<size_t>(row + i) % mist_.size()];
      const auto number = static_cast<float>(row * 3 + i);
      const Vec2 at{
          (edge + bank.size.x * kUnit / 2 + uneven + static_cast<float>(i) * kStep) * ahead +
              kDrift * std::sin(time * 0.5f + number),
          y};
      DrawSprite(canvas, view,
                 {kBeneath,
                  &bank,
                  at,
                  {(row + i) % 2 == 0 ? 1.0f : -1.0f, 1},
                  0,
                  Faded({}, 1 - mist_gone_)});
    }
  }
}
