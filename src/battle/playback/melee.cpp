#include "battle/playback/melee.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "platform/core/random.h"

namespace battle {

// One strikes, the other answers.
struct Melee::Exchange {
  SoldierUnit::Clip strikes, answers;
  int chance;        // of a hundred
  float seconds;     // until the next one
  float drives = 0;  // so far the other is thrown back
  bool hurts = false;

  // Nobody strikes: they lean against each other.
  bool Shoves() const { return strikes == SoldierUnit::Press; }
};

namespace {

using enum SoldierUnit::Clip;

constexpr float kBlow = 0.34f;     // of an exchange, in seconds
constexpr float kParries = 0.12f;  // before it is struck, a shield goes up
constexpr float kLunge = 0.1f;

// Where pairs meet, from the middle of both fronts: one line that is seen at once.
constexpr Vec2 kOnFoot[] = {{0.1f, 0.38f}, {-0.12f, 0.14f}, {0.14f, -0.1f}, {-0.1f, -0.36f}};
constexpr Vec2 kMounted[] = {{0.14f, 0.4f}, {-0.14f, 0.03f}, {0.14f, -0.36f}};
constexpr Vec2 kTall[] = {{0, -0.1f}};  // the first ones; whoever is with them would hide them
// Around an elephant that others fight: ahead of it and beside, never behind, where it would hide
// them. The first two look it in the eye.
constexpr size_t kSeen = 2;
constexpr Vec2 kAround[] = {{1.2f, -0.05f}, {1.25f, -0.02f}, {0.75f, -0.36f}, {0.7f, -0.4f},
                            {1.6f, -0.08f}, {1.1f, -0.3f},   {1.5f, -0.35f},  {1.55f, -0.26f}};
// Horses need more room.
constexpr Vec2 kRidersAround[] = {{1.45f, -0.02f}, {1.5f, -0.04f}, {0.85f, -0.5f}, {0.9f, -0.54f}};

bool IsTall(const SoldierUnit& man) {
  return man.SoldierType == kElephants;
}

std::span<const Vec2> SpotsFor(const SoldierUnit& one, const SoldierUnit& other) {
  const bool rides = one.SoldierType == kRiders || other.SoldierType == kRiders;
  if (IsTall(one) != IsTall(other)) {
    if (rides) return kRidersAround;
    return kAround;
  }
  if (IsTall(one)) return kTall;
  if (rides) return kMounted;
  return kOnFoot;
}

float ArmOf(const SoldierUnit& man) {
  return IsTall(man) ? 1.14f : man.SoldierType == kRiders ? 0.4f : 0.23f;
}

// He keeps his place behind the front, and the enemy comes to him.
bool StandsBack(const SoldierUnit& man) {
  return man.SoldierType == kArchers;
}

}  // namespace

// Elephants have several enemies at a time.
SoldierUnit* Melee::AnyFree(const std::vector<SoldierUnit*>& men, size_t side) const {
  const auto is_free = [&](const SoldierUnit* man) {
    return !man->bout && !man->Suffers() && !man->IsDown() &&
           std::ranges::none_of(duels_, [&](const Duel& duel) { return duel.men[side] == man; });
  };
  const auto free = static_cast<int>(std::ranges::count_if(men, is_free));
  if (free == 0) return nullptr;
  int before = chance::Int(0, free);
  return *std::ranges::find_if(
      men, [&](const SoldierUnit* man) { return is_free(man) && before-- == 0; });
}

void Melee::Begin(const Fronts& fronts) {
  const auto& [left, right, middle, champions] = fronts;
  constexpr int kShortest = 3, kLongest = 7;  // exchanges
  if (left.empty() || right.empty()) return;
  const bool around = IsTall(*left.front()) != IsTall(*right.front());
  constexpr size_t kCaught = 3;  // of archers
  const bool caught = StandsBack(*left.front()) || StandsBack(*right.front());
  const size_t spots = caught ? kCaught : SpotsFor(*left.front(), *right.front()).size();
  // The places around two elephants take turns; one alone has half of them.
  const bool alone = around && (IsTall(*left.front()) ? left : right).size() == 1;
  for (size_t spot = champions ? spots / 2 : 0; spot < spots; spot += alone ? 2 : 1) {
    if (champions && !duels_.empty()) return;
    if (std::ranges::find(duels_, spot, &Duel::spot) != duels_.end()) continue;
    std::array<SoldierUnit*, 2> men;
    for (const size_t side : {0, 1}) {
      const std::vector<SoldierUnit*>& own = side == 0 ? left : right;
      men[side] = !IsTall(*own.front()) ? AnyFree(own, side) : own[caught ? 0 : spot % own.size()];
    }
    if (men[0] == nullptr || men[1] == nullptr) return;
    duels_.push_back({men, spot, chance::Int(kShortest, kLongest), chance::Real(0.85f, 1.15f)});
    Next(duels_.back());
  }
}

void Melee::Next(Duel& duel) {
  static constexpr Exchange kExchanges[] = {
      {Attack, Guard, 13, 0.95f},          {Attack2, Guard, 12, 0.95f},
      {Attack, Attack2, 11, 0.9f},         {Press, Press, 14, 1.3f, 0.16f},
      {Attack2, Reel, 14, 1, 0.16f, true}, {Attack, Stumble, 18, 1.3f, 0.1f, true},
      {Attack, Felled, 18, 2.6f, 0, true},
  };
  // Horses rear at each other and shoulder each other aside.
  static constexpr Exchange kRiding[] = {
      {Attack2, Cover, 26, 1.1f, 0.14f},    {Attack, Attack2, 20, 1},
      {Press, Press, 22, 1.3f, 0.24f},      {Attack, Reel, 18, 1, 0.2f, true},
      {Attack2, Felled, 14, 2.6f, 0, true},
  };
  static constexpr Exchange kTrampling[] = {{Attack, Tossed, 58, 2.8f, 0, true},
                                            {Attack2, Felled, 22, 2.6f, 0, true},
                                            {Press, Stumble, 20, 1.3f, 0.2f, true}};
  int dice = chance::Int(0, 100);
  const auto any_of = [&](std::span<const Exchange> exchanges) {
    return &*std::ranges::find_if(
        exchanges, [&](const Exchange& exchange) { return (dice -= exchange.chance) < 0; });
  };
  const bool ride = duel.men[0]->SoldierType == kRiders && duel.men[1]->SoldierType == kRiders;
  duel.exchange = any_of(ride ? std::span<const Exchange>(kRiding) : kExchanges);
  duel.striker = static_cast<size_t>(chance::Int(0, 2));
  duel.time = 0;
  duel.met = false;
  --duel.rounds;
  for (const size_t side : {0, 1}) {
    if (duel.men[side]->SoldierType == kArchers) duel.striker = 1 - side;
    if (!IsTall(*duel.men[side]) || IsTall(*duel.men[1 - side])) continue;
    const bool sees = duel.spot < kSeen;
    duel.striker = sees ? side : 1 - side;
    dice = chance::Int(0, 100);
    if (sees && duel.men[1 - side]->SoldierType != kRiders) duel.exchange = any_of(kTrampling);
  }
}

// An elephant has several enemies, and strikes at one after the other.
bool Melee::IsBusy(const Duel& duel) const {
  const SoldierUnit* const striker = duel.men[duel.striker];
  return std::ranges::any_of(duels_, [&](const Duel& other) {
    return &other != &duel && other.men[other.striker] == striker && other.time > 0 &&
           other.time < ClipSeconds(other.exchange->strikes);
  });
}

// Where one of a pair stands that meets at `at`; none: where he is.
std::optional<Vec2> Melee::StandOf(const Duel& duel, size_t i, Vec2 at) const {
  const SoldierUnit &man = *duel.men[i], &enemy = *duel.men[1 - i];
  const float side = i == 0 ? -1.0f : 1.0f;  // of his enemy
  const float apart = ArmOf(man) + ArmOf(enemy);
  if (StandsBack(man)) return std::nullopt;
  if (StandsBack(enemy) && IsTall(man) && duel.met) return man.at;  // who is tossed flies off
  if (StandsBack(enemy)) return enemy.at + Vec2{side * apart, 0};
  if (IsTall(man) && !IsTall(enemy)) return std::nullopt;
  if (!IsTall(enemy) || IsTall(man)) return at + Vec2{side * ArmOf(man), 0};
  const Vec2 spot = SpotsFor(man, enemy)[duel.spot];
  return enemy.at + Vec2{side * spot.x, spot.y};
}

void Melee::Step(Duel& duel, Vec2 middle, float seconds, std::vector<Blow>& blows) {
  constexpr float kThere = 0.16f, kStrikes = 0.12f;
  const Exchange& exchange = *duel.exchange;
  const float before = duel.time;
  if (duel.met && (duel.time > 0 || !IsBusy(duel))) duel.time += seconds * duel.pace;
  const float since = duel.time - kBlow;
  const float carried = std::clamp(since / kStrikes, 0.0f, 1.0f);  // by the blow
  const Vec2 at = middle + SpotsFor(*duel.men[0], *duel.men[1])[duel.spot];
  bool there = true;
  for (const size_t i : {0, 1}) {
    SoldierUnit& man = *duel.men[i];
    const float side = i == 0 ? -1.0f : 1.0f;
    SoldierUnit::Bout bout{StandOf(duel, i, at), side > 0, duel.time > 0, Press, duel.time};
    float shift = 0;
    if (i == duel.striker) {
      bout.clip = exchange.strikes;
      shift = -kLunge * carried;
    } else if (const float answers = exchange.hurts ? since : since + kParries; answers > 0) {
      bout.clip = exchange.answers;
      bout.since = answers;
      shift = exchange.drives * carried;
    }
    if (bout.at) {
      if (!IsTall(man) || IsTall(*duel.men[1 - i])) bout.at->x += side * shift;
      there &= (man.at - *bout.at).Length() < kThere;
    }
    // An elephant sees those before it, and turns to whom it has struck last.
    const bool sees = !IsTall(man) || IsTall(*duel.men[1 - i]) || duel.spot < kSeen;
    const bool latest = !man.bout || !man.bout->met || (bout.met && bout.since < man.bout->since);
    if (sees && latest) man.bout = bout;
  }
  if (there && !duel.met) {
    duel.met = true;
    blows.push_back({(duel.men[0]->at + duel.men[1]->at) / 2, false, true});
  }
  // Around an elephant only those who are hurt stand close enough.
  const bool close = exchange.hurts || IsTall(*duel.men[0]) == IsTall(*duel.men[1]);
  if (!close || before >= kBlow || duel.time < kBlow) return;
  const Vec2 struck = duel.men[1 - duel.striker]->at;
  const Vec2 from = duel.men[duel.striker]->at;
  blows.push_back({(struck + from) / 2, exchange.hurts, exchange.hurts || exchange.Shoves()});
}

void Melee::Fight(const Fronts& fronts, float seconds, std::vector<Blow>& blows) {
  const auto is_of = [](const std::vector<SoldierUnit*>& men, const SoldierUnit* man) {
    return std::ranges::find(men, man) != men.end();
  };
  std::erase_if(duels_, [&](Duel& duel) {
    if (!is_of(fronts.left, duel.men[0]) || !is_of(fronts.right, duel.men[1])) return true;
    if (duel.time < duel.exchange->seconds) return false;
    if (duel.rounds == 0 || (fronts.champions && duels_.size() > 1)) return true;
    Next(duel);
    return false;
  });
  Begin(fronts);
  for (Duel& duel : duels_) Step(duel, fronts.middle, seconds, blows);
}

}  // namespace battle
