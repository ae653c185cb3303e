/*
 * Turns a fighting script into a running battle and advances it frame by frame. Init builds the
 * armies, then the telling, then the script player, each from those before it, and starts the
 * player's task. From then on OnFrame moves troops, men, effects and fog, while OnLateFrame aims
 * the camera and lets the view follow it. Both do nothing until Init has set the state to Playing.
 */
#include "battle/playback/battle_controller.h"

#include <algorithm>

#include "battle/playback/script.h"
#include "models/fights.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "platform/ui/screen.h"
#include "platform/view/bind.h"

namespace battle {

UI_BIND(BattleController)

namespace {

constexpr SoldierGroupId kFogOrder[] = {
    SoldierGroupId::TP,  SoldierGroupId::TH1, SoldierGroupId::TH2, SoldierGroupId::VL,
    SoldierGroupId::TQ1, SoldierGroupId::TQ2, SoldierGroupId::TQ3};

}  // namespace

// Without a valid defender the armies are still built, since the accessors dereference them, but
// the state stays Init and there is no player.
void BattleController::Init(const models::FightingScript& script, Hud& hud) {
  const bool valid = IsDefenderValid(script);
  Teams teams{BattleHelper::LoadTeam(script, true)};
  if (valid) teams[1] = BattleHelper::LoadTeam(script, false);
  BattleResult result;
  // Must read the teams before they are moved into the armies below.
  if (valid) result = BattleHelper::LoadBattleResult(script, teams);
  player_team_ = script.IsAttacker() ? kAttacker : kDefender;
  armies_ = std::make_unique<Armies>(*this, std::move(teams), player_team_,
                                     result.TQ ? &*result.TQ : nullptr);
  if (!valid) return hud.Skip();
  telling_ = std::make_unique<Telling>(hud, *armies_, effects_);
  player_ = std::make_unique<ScriptPlayer>(Stage{*armies_, effects_, *telling_, sounds_},
                                           std::move(result),
                                           script.IsAttackerWin() ? kAttacker : kDefender);
  state_ = State::Playing;
  PointView();
  playing_ = StartTask(player_->Play());
}

void BattleController::EndBattle() {
  playing_.Stop();
  camera_.IsFollowing = false;
  ended_ = true;
}

void BattleController::ShowOutcome() {
  // A script played to its end has already brought the troops to their outcome; only one cut short
  // needs settling.
  if (player_ && !player_->IsOver()) armies_->Settle();
}

void BattleController::PointView() {
  using enum SoldierGroupId;
  const BattleTeamData& own = armies_->TeamData(player_team_);
  if (own.TH1 && !own.TH1->IsAmbush) camera_.Front.push_back(GetSoldierGroup(player_team_, TH1));
  if (own.TH2 && !own.TH2->IsAmbush) camera_.Front.push_back(GetSoldierGroup(player_team_, TH2));
  // Only the first of these that the side has joins the front.
  for (const SoldierGroupId id : {TQ1, TQ2, TQ3}) {
    if (own.Find(id) == nullptr) continue;
    camera_.Front.push_back(GetSoldierGroup(player_team_, id));
    break;
  }
  camera_.Back = GetSoldierGroup(player_team_, VL);
  if (camera_.Back == nullptr) {  // the hindmost of the others
    for (const SoldierGroupId id : kFogOrder) {
      const SoldierGroup* group = GetSoldierGroup(player_team_, id);
      // The smaller value lies farther from the field's middle: anchors at -4 and -9 give -4 and
      // -9, so the second wins. On a tie the earlier in kFogOrder stays.
      const auto rear = [](const SoldierGroup& troop) { return -std::abs(troop.anchor.x); };
      if (group != nullptr && (!camera_.Back || rear(*group) < rear(*camera_.Back))) {
        camera_.Back = group;
      }
    }
  }
  camera_.Resize(ui::Screen::Instance().width, ui::Screen::Instance().height);
  camera_.IsFollowing = true;
  camera_.Focus(0, false);

  for (const SoldierGroupId id : kFogOrder) {
    if (auto* ally = GetSoldierGroup(player_team_, id)) fog_.AddAlly(*ally);
  }
  for (const SoldierGroupId id : kFogOrder) {
    auto* enemy = GetSoldierGroup(BattleHelper::EnemyTeamId(player_team_), id);
    if (enemy != nullptr) fog_.AddEnemy(*enemy);
  }
  view_.Follow(camera_, Soldiers(), 0);
}

void BattleController::ShowBlow(const Melee::Blow& blow) {
  const auto show = [&](Flash::Kind kind, float size) {
    Flash& effect = effects_.GetBattleEffect(kind);
    effect.at = blow.at;
    effect.scale = size;
    effect.mirrored = chance::Int(0, 2) == 1;
  };
  // Every blow shows something: a hit with dust gives both flashes, dust alone only the smaller
  // cloud, anything else a spark.
  if (blow.hurts || !blow.dust) show(Flash::Spark, chance::Real(0.7f, 1.1f));
  if (blow.dust) show(Flash::Dust, blow.hurts ? 0.8f : 0.6f);
}

void BattleController::OnFrame() {
  if (state_ != State::Playing) return;
  const float seconds = clocks::FrameSeconds();
  ++frames_;
  // Blows are cleared only when an order moves, so reading them after the end would flash the last
  // ones again each frame. The men, effects and fog below still go on.
  if (!ended_) {
    armies_->Move(seconds);
    for (const auto place : {Armies::Field, Armies::AttackersCamp, Armies::DefendersCamp}) {
      for (const Melee::Blow& blow : armies_->At(place).Blows()) ShowBlow(blow);
    }
  }
  armies_->Step(seconds);
  telling_->Step(seconds);
  effects_.Step(seconds);
  fog_.Update(seconds);
}

void BattleController::OnLateFrame() {
  if (state_ != State::Playing) return;
  const float seconds = clocks::FrameSeconds();
  camera_.Resize(ui::Screen::Instance().width, ui::Screen::Instance().height);
  camera_.HandleInput(ui::Input::Instance(), view_.Middle().x, seconds);
  camera_.Focus(seconds, true);
  view_.Follow(camera_, Soldiers(), seconds);
}

}  // namespace battle
