#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/screens/battle_picture.h"
#include "battle/texts/strategies.h"

// What a strategy does to a whole troop: light on its ground, and what falls, burns, breaks or
// grows among its men. Its own picture stands over their middle.
using namespace battle;

namespace {

struct Scene {
  Color light;
  float strength;
};

constexpr Color kGold{255, 205, 90}, kBlood{200, 64, 46}, kWater{40, 128, 150}, kNight{29, 42, 84},
    kEmber{255, 120, 30}, kEarth{120, 84, 50}, kShade{40, 26, 20}, kJade{110, 225, 150},
    kPaper{247, 237, 213}, kVenom{120, 60, 140}, kReed{40, 92, 50};

// By strategy.
constexpr Scene kScenes[] = {
    {kEarth, 0.6f}, {kBlood, 0.6f}, {kJade, 0.85f}, {kBlood, 0.6f}, {kWater, 1},    {kGold, 0.85f},
    {kShade, 0.5f}, {kGold, 0.85f}, {kNight, 0.9f}, {kVenom, 0.9f}, {kGold, 0.85f}, {kGold, 0.7f},
    {kPaper, 0.9f}, {kWater, 1},    {kNight, 0.9f}, {kPaper, 0.8f}, {kEmber, 1},    {kEarth, 0.6f},
    {kReed, 0.7f},  {kEmber, 0.9f}, {kPaper, 0.9f}, {kBlood, 0.7f}, {kWater, 0.9f}, {kGold, 1},
};
static_assert(std::size(kScenes) == 24);

constexpr float kShown = 1.9f;  // seconds that all but the traces takes
constexpr float kComes = 0.2f, kGoes = 0.5f;
constexpr float kArrow = 0.6f;  // of its picture

// Always the same for a number, anywhere from 0 to 1.
float Scattered(int number, float step) {
  const float value = static_cast<float>(number + 1) * step;
  return value - std::floor(value);
}

// A place on the troop's ground.
Vec2 Somewhere(const BattleEffectObject& scene, int number) {
  constexpr float kBeyond = 0.12f;
  return scene.at + Vec2{(Scattered(number, 0.6180340f) * 2 - 1) * (scene.reach.x + kBeyond),
                         (Scattered(number, 0.7548777f) * 2 - 1) * (scene.reach.y + kBeyond)};
}

float Visible(float time, float until) {
  return std::clamp(std::min(time / kComes, (until - time) / kGoes), 0.0f, 1.0f);
}

}  // namespace

// What tells something is drawn larger when the view is far away.
float BattlePicture::Enlarged() const {
  constexpr float kNear = 6.5f, kMost = 1.45f;
  return std::clamp(battle_->GetView().Height() / kNear, 1.0f, kMost);
}

void BattlePicture::CollectScenes(draw::Canvas& canvas, const Affine2& view) {
  constexpr float kWider = 1.5f, kDeeper = 0.45f, kFlicker = 0.12f, kBurnt = 0.5f;
  constexpr float kBefore = 0.02f, kOnMen = 0.25f, kHigher = 1.25f, kTints = 0.3f;
  for (const BattleEffectObject& effect : battle_->Effects().All()) {
    if (!effect.active || effect.EffectId != BattleEffectObject::EFF_SCENE || light_ == nullptr) {
      continue;
    }
    const float seen = Seen(effect.at);
    if (seen <= 0) continue;
    const Scene& scene = kScenes[effect.TacticsId - 1];
    const float alpha = Visible(effect.time, kShown) * seen;
    const float traces = Visible(effect.time, effect.duration) * seen;
    const Vec2 size{(effect.reach.x * kWider + kDeeper) * 2 / (light_->size.x * kUnit),
                    (effect.reach.y * kWider + kDeeper) * 2 / (light_->size.y * kUnit)};
    const Among among = FindStrategy(effect.TacticsId)->among;
    const bool burns = among == Among::Fire;
    if (burns) {
      DrawSprite(canvas, view, {0, light_, effect.at, size, 0, Faded(kShade, kBurnt * traces)});
    }
    // It falls on the men, too.
    items_.push_back({effect.at.y - effect.reach.y - kBefore,
                      light_,
                      effect.at + Vec2{0, kOnMen},
                      {size.x, size.y * kHigher},
                      0,
                      Faded(scene.light, kTints * scene.strength * alpha)});
    const float flicker = burns ? kFlicker * std::sin(effect.time * 23) : 0;
    DrawSprite(canvas, view,
               {0, light_, effect.at, size * (1 + flicker), 0,
                Faded(scene.light, scene.strength * (1 - std::abs(flicker)) * alpha)});
    switch (among) {
      case Among::Arrows:
      case Among::Stones:
        CollectFlights(effect, traces);
        break;
      case Among::Fire:
        CollectSmoke(effect, traces);
        break;
      case Among::Water:
        CollectAtFeet(effect, splash_, alpha);
        break;
      case Among::Dust:
        CollectAtFeet(effect, dust_, alpha * 0.8f);
        break;
      case Among::Reeds:
        CollectReeds(effect, alpha);
        break;
      case Among::Nothing:
        break;
    }
  }
}

// They come down over all of them and lie or stand where they hit.
void BattlePicture::CollectFlights(const BattleEffectObject& scene, float alpha) {
  struct Volley {
    int count;
    float lasts, flight;
    Vec2 way;
    float tumbles;  // degrees a second
    float size, uneven;
    float puff;
    int stays;  // one in so many
  };
  constexpr Volley kArrows{110, 1.1f, 0.45f, {1.7f, -2.8f}, 0, kArrow, 0.3f, 0.6f, 2};
  constexpr Volley kRocks{28, 0.8f, 0.5f, {2.4f, -2.2f}, 500, 1, 0.8f, 1, 3};
  constexpr float kPuff = 0.4f, kAstray = 12;
  const bool arrows = FindStrategy(scene.TacticsId)->among == Among::Arrows;
  const Volley& volley = arrows ? kArrows : kRocks;
  const draw::Sprite* flies = arrows ? arrow_flies_ : rock_flies_;
  const draw::Sprite* stays = arrows ? arrow_stands_ : rock_lies_;
  if (flies == nullptr || stays == nullptr || dust_.empty()) return;
  const float side = scene.mirrored ? -1 : 1;
  const Vec2 way{volley.way.x * side, volley.way.y};
  const float falls = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  for (int i = 0; i < volley.count; ++i) {
    const Vec2 aim = Somewhere(scene, i);
    const float since = scene.time - volley.flight - volley.lasts * Scattered(i, 0.5698403f);
    if (since < -volley.flight) continue;
    const float size = volley.size * (1 + volley.uneven * (Scattered(i, 0.31f) - 0.4f));
    if (since < 0) {
      const Vec2 at = aim + way * (since / volley.flight);
      const float turn =
          falls - side * volley.tumbles * since + kAstray * (Scattered(i, 0.77f) - 0.5f);
      items_.push_back({-100, flies, at, Vec2{size, size} * Enlarged(), turn, Faded({}, alpha)});
      continue;
    }
    if (i % volley.stays == 0) {
      items_.push_back({aim.y, stays, aim, {side * size, size}, 0, Faded({}, alpha)});
    }
    if (since < kPuff) {
      const auto frame = static_cast<size_t>(since / kPuff * static_cast<float>(dust_.size()));
      const Vec2 puff = Vec2{side, 1} * (volley.puff * size);
      items_.push_back({aim.y - 0.01f, dust_[frame], aim, puff, 0, Faded({}, alpha)});
    }
  }
  if (arrows) CollectStuck(scene, volley.flight, volley.lasts, alpha);
}

// Arrows in shields and saddles, as long as their men live.
void BattlePicture::CollectStuck(const BattleEffectObject& scene, float begins, float lasts,
                                 float alpha) {
  constexpr float kShield = 0.27f, kSaddle = 0.45f, kAside = 0.06f;
  const float side = scene.mirrored ? -1 : 1;
  for (const SoldierUnit* man : scene.troop->Units) {
    const int number = static_cast<int>(man->pace * 1e4f);  // everybody has his own
    if (man->lost || number % 3 == 0 || arrow_sticks_ == nullptr) continue;
    if (scene.time < begins + lasts * Scattered(number, 0.57f)) continue;
    const bool rides = man->SoldierType == kRiders || man->SoldierType == kElephants;
    const Vec2 at = man->Seen();
    items_.push_back({at.y - 0.005f,
                      arrow_sticks_,
                      at + Vec2{-kAside * side, rides ? kSaddle : kShield},
                      {side * kArrow, kArrow},
                      0,
                      Faded({}, alpha * man->alpha)});
  }
}

// Water that breaks around their legs, or dust from under their feet.
void BattlePicture::CollectAtFeet(const BattleEffectObject& scene, const Sprites& series,
                                  float alpha) {
  constexpr int kPlaces = 18;
  constexpr float kPace = 1.5f;
  for (int i = 0; i < kPlaces && !series.empty() && alpha > 0; ++i) {
    const Vec2 at = Somewhere(scene, i);
    const float part = Scattered(i, 0.37f) + scene.time * kPace;
    const auto frame =
        static_cast<size_t>((part - std::floor(part)) * static_cast<float>(series.size()));
    items_.push_back({at.y - 0.02f,
                      series[std::min(frame, series.size() - 1)],
                      at,
                      {i % 2 == 0 ? 0.8f : -0.8f, 0.8f},
                      0,
                      Faded({}, alpha)});
  }
}

// Columns that lean with the wind, from the fires at the troop's rear and middle.
void BattlePicture::CollectSmoke(const BattleEffectObject& scene, float alpha) {
  constexpr int kColumns = 5;
  constexpr float kRises = 0.3f, kPace = 0.7f;
  constexpr Color kSoot{150, 138, 130};
  const float grown = std::clamp((scene.time - kRises) / 0.6f, 0.0f, 1.0f);
  for (int i = 0; i < kColumns && !smoke_.empty() && grown > 0; ++i) {
    const float across = static_cast<float>(i) / (kColumns - 1) * 2 - 1;
    const Vec2 at =
        scene.at + Vec2{across * scene.reach.x, (i % 2 == 0 ? 1.0f : 0.2f) * scene.reach.y};
    const float part = scene.time * kPace + Scattered(i, 0.37f);
    const auto frame =
        static_cast<size_t>((part - std::floor(part)) * static_cast<float>(smoke_.size()));
    const float size = (1.2f + 0.6f * Scattered(i, 0.62f)) * (0.4f + 0.6f * grown);
    items_.push_back({at.y + 0.01f,
                      smoke_[std::min(frame, smoke_.size() - 1)],
                      at,
                      {size, size},
                      0,
                      Faded(kSoot, grown * alpha)});
  }
}

// They stand around the troop all at once; out of them men break.
void BattlePicture::CollectReeds(const BattleEffectObject& scene, float alpha) {
  constexpr int kClumps = 12;
  constexpr float kRound = 1.15f, kDeeper = 0.12f, kSize = 0.5f;
  for (int i = 0; i < kClumps && !reeds_.empty() && alpha > 0; ++i) {
    const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / kClumps;
    const Vec2 at = scene.at + Vec2{std::cos(angle) * (scene.reach.x * kRound + kDeeper),
                                    std::sin(angle) * (scene.reach.y * kRound + kDeeper)};
    const float shakes = 6 * std::sin(scene.time * 22 + static_cast<float>(i) * 2);
    items_.push_back({at.y - 0.01f, reeds_[static_cast<size_t>(i) % reeds_.size()], at,
                      Vec2{i % 2 == 0 ? 1.0f : -1.0f, 1} * (kSize * std::min(1.0f, alpha + 0.3f)),
                      shakes, Faded({}, alpha)});
    if (i % 3 == 0)
      CollectLeaves(items_.back(), std::cos(angle), std::min(scene.time / kShown, 0.99f));
  }
}
