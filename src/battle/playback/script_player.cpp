/*
 * Plays an already decided BattleResult as a timed show: troops set out, meet on their ground,
 * strike, lose men and flee. Play is one coroutine that awaits the lanes TP, TH1 and TH2, then the
 * ambushes, the camps, the assaults and the centre's turns, and ends with End. Marches, cheers and
 * the dust of a clash are handed to Armies::Run instead of being awaited, so they go on beside the
 * turns and must check the shared state again after a wait. That state is lanes_left_, which
 * SendWinner counts down and which wakes resting troops, and gathered_, after which no winner is
 * sent elsewhere.
 */
#include "battle/playback/script_player.h"

#include <algorithm>
#include <cmath>

#include "battle/strategies/strategies.h"
#include "platform/core/clock.h"
#include "texts/battle.h"

namespace battle {
namespace {

using enum SoldierGroupId;

constexpr float kBetweenStrategies = 2, kGetUp = 1.2f;
constexpr float kBeforeBlow = 0.5f, kBeforeFlight = 0.3f, kAfterFlight = 0.7f, kBetweenBlows = 1.5f;
// From being pointed out, a blow takes 0.5 + 0.3 + 0.7 = 1.5 seconds, and another 1.5 pass before
// the next one. 2.8 therefore ends shortly before a new pair is pointed out.
constexpr float kBlowSeconds = 2.8f;  // that everybody sees who strikes whom
constexpr SoldierGroupId kTroops[] = {TH1, TH2, TP, TQ1, TQ2, TQ3, VL};

// A strategy's record names the troop that was hit by TeamId, so its user is looked up on the
// other side. A blow's record has fixed sides: Atk is the attacker's troop, Def the defender's.
bool IsAbout(const BattleGroundResult& turns, const SoldierGroup& troop) {
  const auto is = [&](int team, SoldierGroupId id) {
    return team == troop.Team && id == troop.GroupId;
  };
  const auto tricks = [&](const BattleTacticsDmgInfo& turn) {
    const int user = BattleHelper::EnemyTeamId(turn.TeamId);
    return is(turn.TeamId, turn.GroupId) || is(user, turn.AttackerGroupId);
  };
  const auto strikes = [&](const BattleCombatDmgInfo& turn) {
    return is(kAttacker, turn.Atk.GroupId) || is(kDefender, turn.Def.GroupId);
  };
  return std::ranges::any_of(turns.TacticsResult, tricks) ||
         std::ranges::any_of(turns.CombatResult, strikes);
}

// Of each turn the attacker's and the defender's troop.
std::vector<std::pair<SoldierGroupId, SoldierGroupId>> OpponentsIn(
    const BattleGroundResult& turns) {
  // Strategies come before blows here, in the order of the records. PlayTurns counts on it: index
  // i is a strategy below TacticsResult.size(), and otherwise blow i minus that size.
  std::vector<std::pair<SoldierGroupId, SoldierGroupId>> opponents;
  for (const BattleTacticsDmgInfo& turn : turns.TacticsResult) {
    opponents.emplace_back(turn.AttackerGroupId, turn.GroupId);
    // The pair was put in as user and victim. If the defender's TH1 tricks the attacker's TP, it
    // reads (TH1, TP) and must become (TP, TH1) to have the attacker first.
    if (turn.TeamId == kAttacker) std::swap(opponents.back().first, opponents.back().second);
  }
  for (const BattleCombatDmgInfo& turn : turns.CombatResult) {
    opponents.emplace_back(turn.Atk.GroupId, turn.Def.GroupId);
  }
  return opponents;
}

// The fallen don't count, or a man lost on the march would keep the ambush waiting for him. A
// troop that isn't there is not on its way either.
bool IsOnItsWay(const SoldierGroup* troop) {
  return troop != nullptr && std::ranges::any_of(troop->Units, [](const SoldierUnit* man) {
           return man->leaves && !man->lost;
         });
}

// A result may be there and still hold no turns. Face takes the first pair without looking, so
// this has to be asked before it.
bool HasTurns(const std::optional<BattleGroundResult>& turns) {
  return turns && !turns->IsEmpty();
}

}  // namespace

ScriptPlayer::ScriptPlayer(Stage stage, BattleResult result, int winner)
    : stage_(stage), result_(std::move(result)), winner_(winner) {
  for (const auto* turns :
       {&result_.TP, &result_.TH1, &result_.TH2, &result_.VLAtk, &result_.VLDef, &result_.TQ}) {
    if (*turns) stage_.sounds.Load(**turns);
  }
  // The count must match the calls of SendWinner to come. A lane without turns is skipped before
  // that call, so it adds nothing here, while an ambush adds one even without a battle after it.
  // Turns for TP and an ambush at TH1 make 2.
  for (const auto* turns : {&result_.TP, &result_.TH1, &result_.TH2})
    lanes_left_ += HasTurns(*turns);
  for (const auto* ambush : {&result_.TH1_AmbushAtk, &result_.TH1_AmbushDef, &result_.TH2_AmbushAtk,
                             &result_.TH2_AmbushDef}) {
    if (*ambush) ++lanes_left_;
    if (*ambush && (*ambush)->Battle) stage_.sounds.Load(*(*ambush)->Battle);
  }
}

Task ScriptPlayer::Play() {
  Armies& armies = stage_.armies;
  co_await Seconds(armies.Map().BattleDelayStart);
  // This needs the final lanes_left_ from the constructor: SetOut reads it to decide who rests and
  // who follows later.
  for (const int team : {kAttacker, kDefender}) {
    for (const SoldierGroupId id : kTroops) {
      if (SoldierGroup* group = armies.Find(team, id)) SetOut(*group);
    }
  }
  // The reverse of the order of play: among the lanes with turns, the pair faced last is the one
  // whose turns come first.
  for (const auto* lane : {&result_.TH2, &result_.TH1, &result_.TP}) {
    if (HasTurns(*lane)) Face(**lane, Armies::Field);
  }
  co_await PlayLane(result_.TP, TP);
  co_await PlayLane(result_.TH1, TH1);
  co_await PlayLane(result_.TH2, TH2);
  co_await PlayAmbush(result_.TH1_AmbushAtk, TH1, kAttacker);
  co_await PlayAmbush(result_.TH1_AmbushDef, TH1, kDefender);
  co_await PlayAmbush(result_.TH2_AmbushAtk, TH2, kAttacker);
  co_await PlayAmbush(result_.TH2_AmbushDef, TH2, kDefender);
  for (const int team : {kAttacker, kDefender}) {
    const BattleGroundResult* const turns = CampTurns(team);
    if (turns == nullptr) continue;
    Face(*turns, Armies::CampOf(team));
    co_await PlayTurns(*turns, Armies::CampOf(team));
  }
  // With neither assaults nor turns in the centre, nobody is called together and the troops stay
  // where the earlier fights left them.
  if (HasTurns(result_.TQ) || !result_.Assault.empty()) Gather();
  for (const BattleStrikeInfo& strike : result_.Assault) co_await PlayAssault(strike);
  if (HasTurns(result_.TQ)) co_await PlayTurns(*result_.TQ, Armies::Field);
  co_await End();
}

// --- Who comes ---

const BattleGroundResult* ScriptPlayer::CampTurns(int team) const {
  // A missing result and an empty one both give null, so whoever gets a pointer may take its first
  // turn. It points into result_, so it holds across waits as long as the player lives.
  const auto& turns = team == kAttacker ? result_.VLAtk : result_.VLDef;
  return HasTurns(turns) ? &*turns : nullptr;
}

// This asks the team's data and not what the men are doing, so a troop that has sprung its ambush
// still counts as hidden. Celebrate uses that to send it back into hiding.
bool ScriptPlayer::IsHidden(const SoldierGroup& group) const {
  const BattleTeamData& data = stage_.armies.TeamData(group.Team);
  return (group.GroupId == TH1 && data.TH1->IsAmbush) ||
         (group.GroupId == TH2 && data.TH2->IsAmbush);
}

bool ScriptPlayer::IsEarly(const SoldierGroup& group) const {
  return std::ranges::any_of(std::array{&result_.TP, &result_.TH1, &result_.TH2},
                             [&](const auto* turns) { return *turns && IsAbout(**turns, group); });
}

void ScriptPlayer::SetOut(SoldierGroup& group) {
  Armies& armies = stage_.armies;
  const SoldierGroupId id = group.GroupId;
  const SoldierGroup* rival = armies.Find(BattleHelper::EnemyTeamId(group.Team), id);
  const bool ahead = id == TH1 || id == TH2 || id == TP;
  // The order of these cases matters. A hidden troop must not be sent into the open because it
  // also fights early, and an early fighter must not make camp or go round the field before its
  // turn.
  if (IsHidden(group)) {
    stage_.sounds.PlaySoldierMoveSfx(group);
    armies.Run(Hide(group));
  } else if (IsEarly(group)) {
    stage_.sounds.PlaySoldierMoveSfx(group);
    armies.Join(group, Armies::Field);
  } else if (id == VL && armies.TeamData(group.Team).VL->IsDefending) {
    armies.MakeCamp(group);
  } else if (ahead && rival != nullptr && IsHidden(*rival)) {
    stage_.sounds.PlaySoldierMoveSfx(group);
    armies.Join(group, Armies::Field);  // it doesn't know yet
  } else if (ahead && rival == nullptr && lanes_left_ > 1) {
    armies.Run(Rest(group));
  } else if (!SendOn(group)) {
    // Before a camp that will be stormed nobody else stands then.
    const bool later = lanes_left_ > 0 && CampTurns(group.Team) == nullptr;
    // The delay holds while lanes are left and the troop's own camp has no turns. If its camp is
    // to be attacked, or no lane is left, it sets out at once.
    armies.Run(Follow(group, later ? armies.Map().CentreDelay : 0));
  }
}

Task ScriptPlayer::Follow(SoldierGroup& group, float after) {
  co_await Seconds(after);
  stage_.sounds.PlaySoldierMoveSfx(group);
  stage_.armies.Join(group, Armies::Field);
}

// Whoever has nobody to fight yet sets out again with the last of the fights before the centre's.
Task ScriptPlayer::Rest(SoldierGroup& group) {
  // At most so many game seconds in camp, so that long fights elsewhere don't keep the troop idle
  // to the end.
  constexpr double kLongest = 13;
  const double ends = clocks::GameSeconds() + kLongest;
  stage_.armies.MakeCamp(group);
  co_await Until([&] { return lanes_left_ < 2 || clocks::GameSeconds() >= ends; });
  // Somebody may have called the troop away during the wait, and then its new order stands. If
  // SendOn finds no task, it simply stays in camp.
  if (stage_.armies.IsCamping(group)) SendOn(group);
}

Task ScriptPlayer::Hide(SoldierGroup& group) {
  stage_.armies.Hide(group);
  co_await Until([&] { return !IsOnItsWay(&group); });
  if (!std::ranges::all_of(group.Units, &SoldierUnit::Hides)) co_return;  // the enemy was faster
  stage_.effects.Say(group, texts::LyingInAmbush(), true);
}

// Whoever is struck before he strikes awaits that in line.
bool ScriptPlayer::Assaults(const SoldierGroup& group) const {
  const auto strikes = [&](const BattleStrikeInfo& strike) {
    return strike.TeamId != group.Team && strike.AttackerGroupId == group.GroupId;
  };
  // The first strike that concerns the troop decides, whether it deals it or takes it. A wing
  // struck in the first assault and striking in the second gets false, and waits in the line.
  const auto first = std::ranges::find_if(result_.Assault, [&](const BattleStrikeInfo& strike) {
    return strikes(strike) || (strike.TeamId == group.Team && strike.GroupId == group.GroupId);
  });
  return first != result_.Assault.end() && strikes(*first);
}

bool ScriptPlayer::SendOn(SoldierGroup& group) {
  const int enemy = BattleHelper::EnemyTeamId(group.Team);
  const BattleGroundResult* const camp = CampTurns(enemy);
  // An assault goes before a fight at the enemy's camp when a troop has both ahead. On false
  // nothing has been ordered or sounded, and the caller chooses: SetOut lets the troop follow to
  // the field, Celebrate may let it camp.
  if (Assaults(group)) {
    stage_.armies.GoAround(group);
  } else if (camp != nullptr && IsAbout(*camp, group)) {
    stage_.armies.Join(group, Armies::CampOf(enemy));
  } else {
    return false;
  }
  stage_.sounds.PlaySoldierMoveSfx(group);
  return true;
}

Task ScriptPlayer::Celebrate(SoldierGroup& winner) {
  constexpr float kCheers = 1.8f;
  stage_.armies.Cheer(winner, kCheers);
  co_await Seconds(kCheers);
  // Play has gone on during the cheers, so gathered_ may have been set meanwhile. Then the winner
  // already has its place in the centre and must not be sent off again. The hidden come first
  // because Gather passes them over.
  if (IsHidden(winner)) {
    co_await Hide(winner);
  } else if (gathered_) {
    co_return;
  } else if (!SendOn(winner) && winner.GroupId == TP && lanes_left_ > 0) {
    stage_.armies.MakeCamp(winner);
  }
}

void ScriptPlayer::SendWinner(SoldierGroupId lane) {
  // Counted down before any cheering starts: Celebrate reads the new number, and a drop from 2 to
  // 1 ends the wait in Rest.
  --lanes_left_;
  for (const int team : {kAttacker, kDefender}) {
    SoldierGroup* const winner = stage_.armies.Find(team, lane);
    const SoldierGroup* loser = stage_.armies.Find(BattleHelper::EnemyTeamId(team), lane);
    // There is a winner only when one side still stands and the other is gone or was never there.
    // If both stand, or neither does, nobody cheers.
    if (winner == nullptr || winner->IsGone() || (loser != nullptr && !loser->IsGone())) continue;
    // Not awaited, so the next lane's turns begin while these still cheer.
    stage_.armies.Run(Celebrate(*winner));
  }
}

void ScriptPlayer::Gather() {
  // Set before anybody is moved, so that a Celebrate still under way finds it and leaves its troop
  // here.
  gathered_ = true;
  for (const int team : {kAttacker, kDefender}) {
    for (const SoldierGroupId id : kTroops) {
      SoldierGroup* const group = stage_.armies.Find(team, id);
      // Troops in ambush and a VL that defends its camp keep their places. They come to the field
      // only if a turn calls them.
      if (group == nullptr || IsHidden(*group)) continue;
      if (id == VL && stage_.armies.TeamData(team).VL->IsDefending) continue;
      if (Assaults(*group)) {
        stage_.armies.GoAround(*group);
      } else {
        stage_.armies.Join(*group, Armies::Field);
      }
    }
  }
  stage_.armies.At(Armies::Field).Open();
}

// --- Their turns ---

SoldierGroup* ScriptPlayer::Call(int team, SoldierGroupId id, Place place) {
  SoldierGroup* const group = stage_.armies.Find(team, id);
  if (group != nullptr) stage_.armies.Join(*group, place);
  return group;
}

std::pair<SoldierGroup*, SoldierGroup*> ScriptPlayer::CallBoth(const Opponents& opponents,
                                                               Place place) {
  return {Call(kAttacker, opponents.first, place), Call(kDefender, opponents.second, place)};
}

void ScriptPlayer::Face(const BattleGroundResult& turns, Place place) {
  // There must be at least one turn, as front() of an empty list is undefined. Play makes sure of
  // it with HasTurns or CampTurns.
  const auto [first, second] = CallBoth(OpponentsIn(turns).front(), place);
  stage_.armies.At(place).Face(first, second);
}

// Until both have come to the front, so that their turn is seen; but nobody waits for long.
Task ScriptPlayer::Await(const SoldierGroup* first, const SoldierGroup* second, Place place) {
  constexpr float kLongest = 7, kLooksThere = 1.2f;
  // If Armies::Call answers true, at least 1.2 seconds pass even when both already stand in front.
  // After 7 seconds the turn goes on without whoever is still missing.
  const float shortest = stage_.armies.Call(first, second, place) ? kLooksThere : 0;
  const BattleOrder& order = stage_.armies.At(place);
  for (float time = 0; time < kLongest; time += clocks::FrameSeconds()) {
    co_await NextFrame();  // in which they are told to come
    if (time >= shortest && order.HasCome(first) && order.HasCome(second)) co_return;
  }
}

Task ScriptPlayer::PlayLane(const std::optional<BattleGroundResult>& turns, SoldierGroupId lane) {
  // Leaves without SendWinner, because the constructor hasn't counted such a lane.
  if (!HasTurns(turns)) co_return;
  co_await PlayTurns(*turns, Armies::Field);
  SendWinner(lane);
}

Task ScriptPlayer::PlayAmbush(const std::optional<BattleAmbushResult>& ambush, SoldierGroupId lane,
                              int hides) {
  if (!ambush) co_return;
  constexpr float kHides = 2.5f, kLies = 1;  // so long it may take, and then is seen
  BattleOrder& field = stage_.armies.At(Armies::Field);
  // Ambushers still on the march get up to 2.5 seconds to arrive, and then lie for one second
  // within the same limit. If they arrive after 2 seconds, min(2 + 1, 2.5) leaves them half a
  // second. Those who lie there already cause no wait.
  if (IsOnItsWay(stage_.armies.Find(hides, lane))) {
    const double latest = clocks::GameSeconds() + kHides;
    co_await Until([&] {
      return !IsOnItsWay(stage_.armies.Find(hides, lane)) || clocks::GameSeconds() >= latest;
    });
    const double ends = std::min(clocks::GameSeconds() + kLies, latest);
    co_await Until([ends] { return clocks::GameSeconds() >= ends; });
  }
  // The victim comes forward alone, facing nobody. The hidden troop is called only once the victim
  // is there, so that the trap is seen to close.
  const SoldierGroup* const victim = Call(BattleHelper::EnemyTeamId(hides), lane, Armies::Field);
  field.Face(nullptr, victim);
  co_await Await(victim, nullptr, Armies::Field);
  stage_.telling.CallOut(stage_.armies.Find(hides, lane), texts::AmbushSprung());
  const SoldierGroup* const hidden = Call(hides, lane, Armies::Field);
  field.Face(hidden, victim);
  co_await Await(hidden, victim, Armies::Field);
  // The first strike and the battle after it may each be missing. The lane is closed in any case,
  // as the constructor has counted every ambush.
  if (ambush->Ambush) co_await PlayStrike(*ambush->Ambush);
  if (HasTurns(ambush->Battle)) co_await PlayTurns(*ambush->Battle, Armies::Field);
  SendWinner(lane);
}

// A wing strikes the enemy's back, and goes home.
Task ScriptPlayer::PlayAssault(const BattleStrikeInfo& strike) {
  Armies& armies = stage_.armies;
  BattleOrder& field = armies.At(Armies::Field);
  // TeamId and GroupId name those who are struck. They are called into the line, while the
  // striking wing goes around it.
  const SoldierGroup* const target = Call(strike.TeamId, strike.GroupId, Armies::Field);
  SoldierGroup* const wing =
      armies.Find(BattleHelper::EnemyTeamId(strike.TeamId), strike.AttackerGroupId);
  if (wing != nullptr) armies.GoAround(*wing);
  field.FallUpon(wing, target);
  co_await Await(wing, target, Armies::Field);
  stage_.telling.CallOut(wing, texts::AssaultCalled());
  co_await PlayStrike(strike);
  field.GoHome(wing);
}

// Strategies first, then blows. While a blow is told the next two come together, where there is
// room.
Task ScriptPlayer::PlayTurns(const BattleGroundResult& turns, Place place) {
  const std::vector<Opponents> opponents = OpponentsIn(turns);
  const size_t strategies = turns.TacticsResult.size();
  BattleOrder& order = stage_.armies.At(place);
  // True when the coming pair was already placed during the last blow; facing it again would undo
  // that. With one strategy and two blows, the first blow prepares the second, which then skips
  // Face.
  bool prepared = false;
  for (size_t i = 0; i < opponents.size(); ++i) {
    const auto [first, second] = CallBoth(opponents[i], place);
    if (!prepared) order.Face(first, second);
    order.TurnTo(first);
    co_await Await(first, second, place);
    prepared = false;
    if (i < strategies) {
      co_await PlayStrategy(turns.TacticsResult[i]);
      // prepared stays false after a strategy, so the next pair is faced in the ordinary way.
      continue;
    }
    const bool last = i + 1 == opponents.size();
    if (!last) {
      const auto [next, other] = CallBoth(opponents[i + 1], place);
      // False when there is no room yet. The next round then faces the pair once this blow is
      // over.
      prepared = order.Prepare(next, other);
    }
    co_await PlayBlow(turns.CombatResult[i - strategies], place);
    if (!last) co_await Seconds(kBetweenBlows);
  }
}

Task ScriptPlayer::PlayStrategy(const BattleTacticsDmgInfo& turn) {
  co_await stage_.telling.Announce(turn.Log);
  const double begun = clocks::GameSeconds();
  co_await shows_.Show(turn);
  // The strategy is looked up only after a success, and its result is used without a check, so a
  // successful turn must carry a known TacticsId.
  const bool tossed = turn.IsSuccess && FindStrategy(turn.TacticsId)->mood == SoldierUnit::Flung;
  // Counted from the end of the announcement, with the show included. A show of 1.4 seconds is
  // followed by 0.6 of quiet, one of 2.5 by none; if men were tossed, the limit is 3.2.
  const double ends = begun + kBetweenStrategies + (tossed ? kGetUp : 0);
  co_await Until([ends] { return clocks::GameSeconds() >= ends; });
}

Task ScriptPlayer::PlayBlow(const BattleCombatDmgInfo& turn, Place place) {
  co_await stage_.telling.Announce(turn.Log);
  stage_.telling.PointOut(kAttacker, turn.Atk.GroupId, kBlowSeconds);
  stage_.telling.PointOut(kDefender, turn.Def.GroupId, kBlowSeconds);
  stage_.sounds.PlayCombatClip();
  co_await Seconds(kBeforeBlow);
  stage_.telling.ShowLog(turn.Log);
  // Run alongside, so that men fall while the dust still rises and the timing of the blow doesn't
  // depend on it.
  stage_.armies.Run(Clash(stage_.armies.Find(kAttacker, turn.Atk.GroupId),
                          stage_.armies.Find(kDefender, turn.Def.GroupId),
                          stage_.armies.At(place).Front()));
  stage_.Lose(kAttacker, turn.Atk);
  stage_.Lose(kDefender, turn.Def);
  co_await Seconds(kBeforeFlight);
  // Written with "not the winner" so that a blow without a winner makes both flee. If the attacker
  // wins, only the second condition fails and the defender alone runs.
  if (turn.WinTeamId != kDefender) stage_.armies.Flee(kDefender, turn.Def.GroupId);
  if (turn.WinTeamId != kAttacker) stage_.armies.Flee(kAttacker, turn.Atk.GroupId);
  co_await Seconds(kAfterFlight);
}

// The first strike of an ambush or of an assault.
Task ScriptPlayer::PlayStrike(const BattleStrikeInfo& turn) {
  const int striker = BattleHelper::EnemyTeamId(turn.TeamId);
  const SoldierGroup* const target = stage_.armies.Find(turn.TeamId, turn.GroupId);
  co_await stage_.telling.Announce(turn.Log);
  stage_.telling.PointOut(striker, turn.AttackerGroupId, kBlowSeconds);
  stage_.telling.PointOut(turn.TeamId, turn.GroupId, kBlowSeconds);
  co_await Seconds(kBeforeBlow);
  Flash& strike = stage_.effects.GetBattleEffect(Flash::Assault);
  if (target != nullptr) strike.at = target->Front();
  // The blow lands when 60 percent of the flash has passed: for a flash of one second, log, sound
  // and losses come after 0.6.
  const float reaches = strike.duration * 0.6f;
  co_await Seconds(reaches);
  stage_.telling.ShowLog(turn.Log);
  stage_.sounds.PlayCombatClip();
  const SoldierGroup* const by = stage_.armies.Find(striker, turn.AttackerGroupId);
  stage_.armies.Run(Clash(by, target, stage_.armies.At(Armies::Field).Front()));
  // Losses are taken on the struck side alone; the striker pays nothing here.
  stage_.Lose(turn.TeamId, {turn.GroupId, turn.Died, turn.Died2, turn.Alive2});
  co_await Seconds(kBeforeFlight);
  // Here it is the struck who may flee. With a WinTeamId of zero or less they hold their ground,
  // and in an ambush the battle can follow.
  if (turn.WinTeamId > 0) stage_.armies.Flee(turn.TeamId, turn.GroupId);
  co_await Seconds(kAfterFlight);
}

// Along the line where these two meet: dust, sparks, and men who stagger.
Task ScriptPlayer::Clash(const SoldierGroup* first, const SoldierGroup* second, float front) {
  constexpr float kFar = 2, kStaggers = 0.6f, kApart = 0.08f, kSizes[] = {1.3f, 1.05f, 1.5f};
  constexpr int kPlaces = 3;
  // A troop that is missing or has no living man has no ground, and then there is nothing to clash
  // with.
  const std::optional<Rect> one = first ? first->Ground() : std::nullopt;
  const std::optional<Rect> other = second ? second->Ground() : std::nullopt;
  if (!one || !other) co_return;
  const Rect& left = one->Center().x < other->Center().x ? *one : *other;
  const Rect& right = &left == &*one ? *other : *one;
  // The gap between the facing edges. If the left troop ends at x = 3 and the right one begins at
  // 5.5, the gap is 2.5 and no clash is shown.
  if (right.x - (left.x + left.w) > kFar) co_return;  // arrows, not blades
  // Some have run in among the enemy: who stands face to face meets at the front, or before an
  // elephant's head.
  constexpr float kNear = 1.5f, kTrunk = 1.1f;
  const float between = (left.x + left.w + right.x) / 2;
  // Halfway between the facing edges, unless the front is close to it. Edges at 4 and 6 give 5: a
  // front at 5.8 is near enough and is used, one at 7 is not.
  float line = std::abs(between - front) < kNear ? front : between;
  for (const SoldierGroup* group : {first, second}) {
    // The head decides only when elephants meet another kind; elephants against elephants keep the
    // line found above.
    if (group->SoldierType != kElephants || first->SoldierType == second->SoldierType) continue;
    // Both comparisons agree when the first troop stands left, and both fail to when the second
    // does, so this tells for either whether it comes from the left.
    const bool from_left = (group == first) == (&left == &*one);
    line = from_left ? left.x + left.w + kTrunk : right.x - kTrunk;
  }
  for (const SoldierGroup* group : {first, second}) {
    for (SoldierUnit* unit : group->Units) {
      if (std::abs(unit->at.x - line) < kStaggers) unit->Suffer(SoldierUnit::Struck, 0, 0.6f);
    }
  }
  // The stretch of y that both troops cover. From 1 to 4 and from 2 to 6 give low 2 and high 4,
  // and the flashes come at 4, 3 and 2. If they don't overlap, the two ends mark the gap between
  // them, and the flashes fill that.
  const float low = std::max(left.y, right.y);
  const float high = std::min(left.y + left.h, right.y + right.h);
  for (int i = 0; i < kPlaces; ++i) {
    Flash& clash = stage_.effects.GetBattleEffect(Flash::Clash);
    clash.at = {line, high + (low - high) * static_cast<float>(i) / (kPlaces - 1)};
    clash.scale = kSizes[i];
    clash.mirrored = i % 2 == 1;
    co_await Seconds(kApart);
  }
}

// Who has lost leaves the field to the others.
Task ScriptPlayer::End() {
  constexpr float kNothingTold = 3;
  // If no turn was told, the field is still shown for a while before it ends.
  if (!stage_.telling.HasTold()) co_await Seconds(kNothingTold);
  for (const SoldierGroupId id : kTroops) {
    stage_.armies.Flee(BattleHelper::EnemyTeamId(winner_), id);
    const SoldierGroup* const winner = stage_.armies.Find(winner_, id);
    if (winner == nullptr) continue;
    for (SoldierUnit* man : winner->AliveUnits()) man->ChangeState(SoldierUnit::WIN);
  }
  co_await Seconds(1);
  co_await stage_.telling.Finish();
  // Set after the telling has finished but before GameOver, so that IsOver already answers true
  // when that is called.
  over_ = true;
  stage_.telling.GameOver();
}

}  // namespace battle
