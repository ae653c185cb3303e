/*
 * Carries the special grounds through their starts and past their ends. Each end runs the base
 * class's first, then starts a show that cheers, waits, and sends the winner along a route, into a
 * camp, to the centre, or ends the game. The grounds meet at the centre: a vanguard leaves itself
 * in TP or calls Join, depending on whether the centre has begun. The shows run over many frames,
 * so they look again at the state after a wait.
 */
#include "battle/playback/ground_variants.h"

#include <algorithm>

#include "platform/core/clock.h"
#include "texts/battle.h"

namespace battle {
namespace {

// Others are looked at meanwhile; when nobody fights any more, who has won sets out soon.
Task Celebrate(const Field& field, float longest) {
  constexpr float kCheers = 1.8f;
  // `longest` is the upper limit; with less than kCheers, the early way out is never reached.
  for (float time = 0; time < longest; time += clocks::FrameSeconds()) {
    if (time >= kCheers && !field.IsFightOn()) break;
    co_await NextFrame();
  }
}

}  // namespace

// Looks at the men once a frame; whoever no longer follows the route has arrived. Clearing
// group.hides from elsewhere calls it off, so that is checked before more men are marked.
Task HideAmbushers(Field& field, SoldierRoute& route) {
  SoldierGroup& group = *route.SoldierGroup();
  group.hides = true;
  for (bool all = false; !all;) {
    all = true;
    if (!group.hides) co_return;  // the enemy was faster
    for (int i = 0; i < route.UnitCount(); ++i) {
      if (route.IsUnitFollowingRoute(i)) {
        all = false;
      } else {
        route.Unit(i).ambushes = true;
        route.Unit(i).leaves = false;
        route.Unit(i).faces_left = group.Team != kAttacker;
      }
    }
    co_await NextFrame();
  }
  field.Effects().Say(group, texts::LyingInAmbush(), true);
}

void TH1_BattleGround::OnBattleFinished(int winTeamId) {
  BattleGround::OnBattleFinished(winTeamId);
  field_.RunShow(PlayWinBattle(winTeamId));
}

Task TH1_BattleGround::PlayWinBattle(int winTeamId) {
  SoldierGroup* winner = FindWinner(winTeamId);
  if (winner == nullptr) co_return;
  Cheer(*winner);
  constexpr float kAfterOneStrategy = 9.5f, kAfterBlows = 6.5f, kAfterStrategies = 8;
  // A single strategy counts before blows: one strategy and three blows give 9.5 seconds, two
  // strategies and three blows 6.5, two strategies alone 8.
  co_await Celebrate(field_, TacticsCount() == 1 ? kAfterOneStrategy
                             : CombatCount() > 0 ? kAfterBlows
                                                 : kAfterStrategies);
  winner->CleanDeadUnits();
  field_.PlaySoldierMoveSfx(*winner);
  field_.AddActiveRoute(*winner, winTeamId == kAttacker ? *NextRouteAtk : *NextRouteDef);
}

void TH1_AmbushBattleGround::Triggerred(SoldierGroup& group) {
  if (TH1_Ambusher != nullptr) {
    CallOut(field_, TH1_Ambusher, texts::AmbushSprung());
    field_.PlaySoldierMoveSfx(*TH1_Ambusher);
    TH1_Ambusher->Appear(SoldierUnit::IDLE);
    // Both sides are registered before either is added, so the ground knows whom to expect.
    RegisterGroup(SoldierGroupId::TH1, TH1_Ambusher->Team);
    RegisterGroup(SoldierGroupId::TH1, group.Team);
    AddSoldierGroup(*TH1_Ambusher);
  }
  AddSoldierGroup(group);
}

// Replaces the base class's immediate start, so it must set should_play_ itself, with or without
// an ambush.
Task TH1_AmbushBattleGround::PlayAmbushResults() {
  if (DmgAmbush) {
    co_await field_.Announce(DmgAmbush->Log);
    // Not awaited: the script may go on a second later while the strike still plays. The flag is
    // true only when no strategy or blow follows.
    field_.RunShow(PlayStrike(*DmgAmbush, TacticsCount() == 0 && CombatCount() == 0));
    co_await Seconds(1);
  }
  should_play_ = true;
}

void TH1_AmbushBattleGround::OnBattleFinished(int winTeamId) {
  BattleGround::OnBattleFinished(winTeamId);
  field_.RunShow(PlayWinBattle(winTeamId));
}

Task TH1_AmbushBattleGround::PlayWinBattle(int winTeamId) {
  SoldierGroup* winner = FindWinner(winTeamId);
  if (winner == nullptr) co_return;
  Cheer(*winner);
  co_await Seconds(1);
  winner->CleanDeadUnits();
  // The last turn back first, so that nobody runs through the others.
  if (winner == TH1_Ambusher) std::ranges::reverse(winner->Units);
  winner->CreateLeadingUnits();
  // The centre may have called him during the wait; a route would then pull him out again.
  if (field_.CentreGround().HasJoined(*winner)) co_return;
  if (winner == TH1_Ambusher) {
    // HideAmbushers takes its group and men from the route, so the winner is put on it first.
    field_.AddActiveRoute(*winner, *TH1_RouteAmbushing);
    for (SoldierUnit* man : winner->Units) GoesAway(*man);
    field_.Run(HideAmbushers(field_, *TH1_RouteAmbushing));
    co_return;
  }
  // One strategy without blows gives 4 + 1.5 = 5.5 seconds; blows without a strategy give 1.
  const float longest = (TacticsCount() == 1 ? 4.0f : 1.0f) + (CombatCount() == 0 ? 1.5f : 0.0f);
  co_await Celebrate(field_, longest);
  field_.PlaySoldierMoveSfx(*winner);
  field_.AddActiveRoute(*winner, *TH1_RouteAmbushed);
}

void TP_BattleGround::OnBattleFinished(int winTeamId) {
  BattleGround::OnBattleFinished(winTeamId);
  field_.RunShow(PlayWinBattle(winTeamId));
}

Task TP_BattleGround::PlayWinBattle(int winTeamId) {
  SoldierGroup* winner = FindWinner(winTeamId);
  if (winner == nullptr) co_return;
  const std::vector<SoldierUnit*> men = winner->AliveUnits();
  Cheer(*winner);
  co_await Seconds(2);
  // The cast is unchecked: the field's centre must be a TQ_BattleGround.
  auto& centre = static_cast<TQ_BattleGround&>(field_.CentreGround());
  if (centre.HasBegun()) {
    centre.Join(*winner);
    co_return;
  }
  Camp& camp = winTeamId == kAttacker ? *objCampAtk : *objCampDef;
  camp.shown = true;
  winner->SetActiveLeadingColliders(false);
  for (SoldierUnit* man : men) {
    field_.RunShow(RunToLine(*man, camp.outline, BattleConfigs::Instance().SpeedBuildCamp()));
  }
  winner->CleanDeadUnits();
  // Nothing is awaited since HasBegun was asked, so the centre can't begin in between and miss
  // him; WaitForOthers fetches him from here.
  centre.TP = winner;
  centre.objCampTP = &camp;
}

Task TQ_BattleGround::WaitForOthers() {
  while (field_.IsCentreEarly()) co_await NextFrame();
  // Set before anyone joins: from now on KeepsBack asks for no room, and late wings and vanguards
  // join directly.
  began_ = true;
  JoinIdle();
  if (TP != nullptr) {
    objCampTP->shown = false;
    Join(*TP);
  }
  for (SoldierGroup* wing : AssaultSoldierGroups) Join(*wing);
  // The script is released by just one of these two: here, or at the end of PlayAssaultResults.
  if (AssaultResults.empty()) {
    should_play_ = true;
  } else {
    field_.RunShow(PlayAssaultResults());
  }
}

BattleOrder::Rooms TQ_BattleGround::KeepsBack(int team) const {
  constexpr float kBehind = 1;
  BattleOrder::Rooms rooms{};
  for (int row = 0; row < BattleOrder::kRows && !began_; ++row) {
    // A row where 3.5 is taken keeps 4.5 back; an empty row keeps nothing back.
    const float taken = field_.RoomTaken(team, order_.Height(row));
    rooms[row] = taken > 0 ? taken + kBehind : 0;
  }
  return rooms;
}

void TQ_BattleGround::AddAssaultSoldierGroup(SoldierGroup& group) {
  AssaultSoldierGroups.push_back(&group);
  if (began_) Join(group);
}

void TQ_BattleGround::JoinIdle() {
  for (SoldierGroup* group : field_.DisbandIdle()) AddSoldierGroup(*group);
}

void TQ_BattleGround::Join(SoldierGroup& group) {
  // Makes repeated calls harmless, as when a wing was already called by its turn; a finished
  // ground takes nobody.
  if (HasJoined(group) || IsFinished()) return;
  field_.RemoveSoldierRoute(group);
  group.Appear(SoldierUnit::RUN);
  AddSoldierGroup(group);
}

SoldierGroup* TQ_BattleGround::Call(int team, SoldierGroupId id) {
  SoldierGroup* group = field_.GetSoldierGroup(team, id);
  if (group == nullptr || HasJoined(*group)) return group;
  // This may already bring him in, and Join then does nothing.
  JoinIdle();  // he may be in such a fight
  Join(*group);
  return group;
}

Task TQ_BattleGround::PlayAssaultResults() {
  const bool more = TacticsCount() > 0 || CombatCount() > 0;
  for (size_t i = 0; i < AssaultResults.size(); ++i) {
    // A reference held across waits: AssaultResults must not change while this runs. PlayStrike
    // gets its own copy.
    const BattleStrikeInfo& strike = AssaultResults[i];
    const SoldierGroup* const target = Call(strike.TeamId, strike.GroupId);
    const SoldierGroup* const wing =
        Call(BattleHelper::EnemyTeamId(strike.TeamId), strike.AttackerGroupId);
    // The target comes to the front first, since the wing is then lined up against it.
    order_.BringUp(target);
    co_await AwaitTroops(target, nullptr);
    order_.BringUp(wing, target);
    co_await AwaitTroops(wing, target);
    co_await field_.Announce(strike.Log);
    CallOut(field_, wing, texts::AssaultCalled());
    // With two assaults and nothing after them the flag is false, then true; if strategies or
    // blows follow, it stays false.
    field_.RunShow(PlayStrike(strike, !more && i + 1 == AssaultResults.size()));
    co_await Seconds(1.5f);
  }
  co_await Seconds(0.75f);
  should_play_ = true;
}

void TQ_BattleGround::OnBattleFinished(int winTeamId) {
  BattleGround::OnBattleFinished(winTeamId);
  // All the winner's troops here cheer, not just the first that came.
  for (const SoldierGroup* group : joined_) {
    if (group->Team == winTeamId) Cheer(*group);
  }
  field_.RunShow(ShowBattleResult());
}

Task TQ_BattleGround::ShowBattleResult() {
  field_.SetFollowing(false);
  co_await Seconds(1);
  field_.GameOver();
}

void VL_BattleGround::BattleTriggerred(SoldierGroup& group) {
  // The garrison comes in once, with the first group that arrives. camp_team must be set by then:
  // RegisterGroup uses the team less one as an index, so the default 0 would fall outside.
  if (!isAddedCampGroup && CampSoldierGroup != nullptr) {
    isAddedCampGroup = true;
    RegisterGroup(SoldierGroupId::VL, camp_team);
    AddSoldierGroup(*CampSoldierGroup);
    CampSoldierGroup->Appear(SoldierUnit::IDLE);
    objCamp->shown = false;
  }
  AddSoldierGroup(group);
}

void VL_BattleGround::OnBattleFinished(int winTeamId) {
  BattleGround::OnBattleFinished(winTeamId);
  field_.RunShow(PlayWinBattle(winTeamId));
}

Task VL_BattleGround::PlayWinBattle(int winTeamId) {
  // A missing winner only skips the cheering; the game must still end when the camp falls.
  if (const SoldierGroup* winner = FindWinner(winTeamId)) Cheer(*winner);
  if (winTeamId == camp_team) co_return;
  field_.SetFollowing(camp_team != field_.PlayerTeam());
  co_await Seconds(1);
  field_.GameOver();
}

}  // namespace battle
