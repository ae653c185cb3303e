#include "battle/screens/battle_ui.h"

#include <algorithm>

#include "battle/texts/battle_log.h"
#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "framework/game_control.h"
#include "framework/scene_director.h"
#include "framework/string_helper.h"
#include "framework/tween.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/ui/input.h"
#include "tables/heroes.h"

UI_BIND(BattlePlayerView, TalentBg, Leader, HPBar, lostBar, Name, HP)
UI_BIND(BattleUI, Opponents, BattleLog, log, Skip, Close)

void BattlePlayerView::Init(const models::Index& player, const SyncMapObject<models::Troop>& army,
                            bool own) {
  const tables::HeroInfo* leader = tables::HeroInfo::mapInfo.Find(player.Warlord());
  TalentBg->SetSprite(leader ? GameAssets::GetHeroTalentBg(leader->Talent) : nullptr);
  Leader->SetSprite(GameAssets::GetHeroAvatar(player.Warlord()));
  Name->SetText(player.UserName());
  HPBar->SetSprite(own ? "bar-red" : "bar-indigo");
  totalSolders = 0;
  for (const auto& [role, troop] : army) {
    if (troop.LeaderId() > 0 && troop.SoldierType() > 0 && troop.Role() >= 0) {
      totalSolders += troop.DeployedSoldiers();
    }
  }
  remainSoldiers = totalSolders;
  lost_shown_ = 1;
  HPBar->SetFillAmount(1);
  lostBar->SetFillAmount(0);
  ShowNumber(totalSolders);
}

void BattlePlayerView::ShowNumber(int32_t soldiers) {
  counted_ = soldiers;
  HP->SetText(StringHelper::FormatNumber(soldiers));
}

void BattlePlayerView::TakeDamage(int dmg) {
  remainSoldiers -= dmg;
  counted_from_ = counted_;
  since_loss_ = 0;
  lostBar->SetFillAmount(lost_shown_);
  HPBar->SetFillAmount(
      totalSolders > 0 ? static_cast<float>(remainSoldiers) / static_cast<float>(totalSolders) : 1);
}

void BattlePlayerView::OnFrame() {
  constexpr float kRun = 0.4f, kHold = 0.5f, kSpeed = 0.5f;
  since_loss_ += clocks::FrameSeconds();
  if (counted_ != remainSoldiers) {
    const float left =
        1 - TweenFunc::tweenTo(std::min(since_loss_ / kRun, 1.0f), TweenFunc::Cubic_EaseOut);
    ShowNumber(remainSoldiers +
               static_cast<int32_t>(static_cast<float>(counted_from_ - remainSoldiers) * left));
  }
  if (since_loss_ < kHold || lost_shown_ <= HPBar->FillAmount()) return;
  lost_shown_ = std::max(HPBar->FillAmount(), lost_shown_ - kSpeed * clocks::FrameSeconds());
  lostBar->SetFillAmount(lost_shown_ > HPBar->FillAmount() ? lost_shown_ : 0);
}

void BattleUI::Show(const models::FightingScript& fightScript, std::function<void()> onSkip,
                    std::function<void()> onClose) {
  _onSkip = std::move(onSkip);
  _onClose = std::move(onClose);
  const bool attacks = fightScript.IsAttacker();
  Opponents[0]->Init(fightScript.Attacker(), fightScript.AttackerArmy(), attacks);
  Opponents[1]->Init(fightScript.Defender(), fightScript.DefenderArmy(), !attacks);
  BattleLog->SetText("");
  log->SetActive(false);
}

void BattleUI::Announce(const std::string& message) {
  announced_ = message;
  Tell(UIHelper::WithoutOutcome(message));
  if (!log->IsActive()) StartTask(RaiseLog());
}

// A blow that comes late, after the next turn or the end, changes nothing.
void BattleUI::ShowLog(const std::string& message) {
  if (message == announced_) Tell(UIHelper::OutcomeBelow(message));
}

// The board is as large as what is told: two lines, as nobody reads more in the middle of a battle.
// What else a turn changed rises from the men, and the report has all of it.
void BattleUI::Tell(const std::string& lines) {
  constexpr float kWidest = 820, kHighest = 75;
  constexpr Vec2 kAround{96, 22};
  std::string told = UIHelper::OnLacquer(lines);
  for (;;) {
    BattleLog->SetText(told);
    const float width = std::min(BattleLog->Preferred({}).x, kWidest);
    const float height = BattleLog->PreferredHeight(width);
    log->Place().SetSize(Vec2{width, height} + kAround);
    const size_t outcome = told.find('\n');
    if (height <= kHighest || outcome == std::string::npos) return;
    size_t end = told.find(". ", outcome);
    if (end == std::string::npos) end = told.rfind("; ");
    if (end == std::string::npos || end < outcome) return;
    told.replace(end, std::string::npos, ".");
  }
}

Task BattleUI::RaiseLog() {
  constexpr float kSeconds = 0.25f;
  Transform& place = log->Place();
  const Vec2 stands = place.AnchoredPosition();
  log->SetActive(true);
  for (float time = 0; time < kSeconds; time += clocks::FrameSeconds()) {
    const float part = TweenFunc::tweenTo(time / kSeconds, TweenFunc::Cubic_EaseOut);
    place.SetAnchoredPosition(stands - Vec2{0, (1 - part) * (stands.y + place.Height())});
    co_await NextFrame();
  }
  place.SetAnchoredPosition(stands);
}

void BattleUI::TakeDamge(int teamId, int damage) {
  Opponents[teamId - 1]->TakeDamage(damage);
}

void BattleUI::Skip() {
  announced_.clear();  // what happened last would lie under the result
  BattleLog->SetText("");
  log->SetActive(false);
  const auto skip = _onSkip;  // it may close this screen
  if (skip) skip();
}

// One that decided itself while the view grows dark would show its result over the next state.
void BattleUI::Close() {
  if (auto* running = World::Instance().Find<battle::BattleController>()) running->EndBattle();
  const auto close = _onClose;
  if (close) close();
}

void BattleUI::OnUIRefresh() {
  if (!GameControl::Instance().IsIntroFinished() ||
      SceneDirector::Instance().IsRunningTransition() || !ui::Input::Instance().BackReleased() ||
      !_onClose) {
    return;
  }
  GameUI::Instance().ConsumedEscapeKey();
  Close();
}
