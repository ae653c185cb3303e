#include "battle/screens/battle_ui.h"

#include <algorithm>

#include "battle/texts/battle_log.h"
#include "data/sprites.h"
#include "framework/kit/running_number.h"
#include "framework/string_helper.h"
#include "framework/tween.h"
#include "models/fights.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/text/format.h"
#include "platform/ui/canvas.h"

UI_BIND(BattleKindView, icon, count)
UI_BIND(BattlePlayerView, ground, Leader, HPBar, lostBar, fightingBar, Name, HP, kind, kinds)
UI_BIND(BattleUI, Opponents, BattleLog, log, Skip, Close)

namespace {

// What happened stands there until it could be read, and not for long once the next turn begins.
constexpr float kStays = 5, kMakesRoom = 1.2f;
constexpr float kWidest = 800;  // a line, between the signs in the corners

// Six of these stand side by side, and none grows longer by a loss: 9,999, 14.0k, 146k.
std::string Short(int64_t soldiers) {
  if (soldiers < 10'000) return StringHelper::FormatNumber(soldiers);
  const auto thousands = static_cast<double>(soldiers) / 1000;
  return text::Format(soldiers < 100'000 ? "{0:0.0}k" : "{0:#,0}k", thousands);
}

}  // namespace

void BattlePlayerView::Init(const models::Index& player, const SyncMapObject<models::Troop>& army,
                            bool own) {
  ground->SetSprite(own ? "leader-red" : "leader-indigo");
  Leader->SetSprite(GameAssets::GetHeroHead(player.Warlord()));
  Name->SetText(player.UserName());
  for (const Ref<ui::Image>& bar : {HPBar, fightingBar}) {
    bar->SetSprite(own ? "bar-red" : "bar-indigo");
  }
  totalSolders = 0;
  std::map<int32_t, int64_t> soldiers;  // by type
  for (const auto& [role, troop] : army) {
    if (!battle::IsLed(troop) || troop.Role() < 0) continue;
    totalSolders += troop.DeployedSoldiers();
    soldiers[troop.SoldierType()] += troop.DeployedSoldiers();
  }
  for (const auto& [type, count] : soldiers) {
    Object& shown = kind->GetObject().Clone(*kind->GetObject().Parent());
    shown.SetActive(true);
    kinds_[type] = shown.Get<BattleKindView>();
    kinds_[type]->icon->SetSprite(GameAssets::GetSoldierSign(type));
    kinds_[type]->soldiers = count;
    ShowNumber(*kinds_[type]->count, count, Short);
  }
  room_ = 0;
  remainSoldiers = totalSolders;
  lost_shown_ = 1;
  constexpr uint8_t kFled = 180;
  HPBar->SetColor({kFled, kFled, kFled, 255});  // seen only where nobody fights
  ShowBars();
  lostBar->SetFillAmount(0);
  ShowNumber(*HP, totalSolders, StringHelper::FormatNumber);
}

// All kinds stand in one line: where the figures are long, they begin over their signs.
void BattlePlayerView::MakeRoom(float width) {
  constexpr float kGap = 3, kMostOver = -18;
  room_ = width;
  for (const auto& [type, shown] : kinds_) shown->GetObject().Get<ui::Row>()->SetGap(kGap);
  const float over = std::max(kinds->Preferred({}).x - width, 0.0f);
  for (const auto& [type, shown] : kinds_) {
    const float gap = kGap - over / static_cast<float>(kinds_.size());
    shown->GetObject().Get<ui::Row>()->SetGap(std::max(gap, kMostOver));
  }
}

void BattlePlayerView::TakeDamage(int dmg, int soldierType) {
  remainSoldiers -= dmg;
  since_loss_ = 0;
  HP->SetText(StringHelper::FormatNumber(remainSoldiers));  // at once, as the board says it
  if (const auto known = kinds_.find(soldierType); known != kinds_.end()) {
    known->second->soldiers -= dmg;
    known->second->count->SetText(Short(known->second->soldiers));
  }
  lostBar->SetFillAmount(lost_shown_);
  ShowBars();
}

void BattlePlayerView::ShowBars() {
  int64_t fled = 0;
  for (const auto& [type, shown] : kinds_) fled += shown->fled;
  const auto part = [this](int64_t men) {
    return totalSolders > 0 ? static_cast<float>(men) / static_cast<float>(totalSolders) : 1;
  };
  HPBar->SetFillAmount(part(remainSoldiers));
  fightingBar->SetFillAmount(part(remainSoldiers - fled));
}

void BattlePlayerView::ShowFled(int soldierType, int64_t men) {
  const auto known = kinds_.find(soldierType);
  if (known == kinds_.end()) return;
  known->second->fled = men;
  ShowBars();
}

void BattlePlayerView::ShowPresence(int soldierType, bool there) {
  constexpr float kAway = 0.45f;
  const auto known = kinds_.find(soldierType);
  if (known == kinds_.end()) return;
  known->second->GetObject().GetOrAdd<ui::CanvasGroup>().alpha = there ? 1 : kAway;
}

void BattlePlayerView::OnFrame() {
  constexpr float kHold = 0.5f, kSpeed = 0.5f;
  if (const float width = kinds->GetObject().Place().Size().x; width != room_) MakeRoom(width);
  since_loss_ += clocks::FrameSeconds();
  if (since_loss_ < kHold || lost_shown_ <= HPBar->FillAmount()) return;
  lost_shown_ = std::max(HPBar->FillAmount(), lost_shown_ - kSpeed * clocks::FrameSeconds());
  lostBar->SetFillAmount(lost_shown_ > HPBar->FillAmount() ? lost_shown_ : 0);
}

void BattleUI::Show(const Shared<models::FightingScript>& script, std::function<void()> onSkip,
                    std::function<void()> on_leave) {
  _onSkip = std::move(onSkip);
  on_leave_ = std::move(on_leave);
  const bool attacks = script->IsAttacker();
  Opponents[0]->Init(script->Attacker(), script->AttackerArmy(), attacks);
  Opponents[1]->Init(script->Defender(), script->DefenderArmy(), !attacks);
  BattleLog->SetText("");
  log->SetActive(false);
  chance_explained_ = false;
}

void BattleUI::Announce(const std::string& message) {
  announced_ = message;
  board_stays_ -= kStays - kMakesRoom;
}

// A blow that comes late, after the next turn or the end, changes nothing.
void BattleUI::ShowLog(const std::string& message) {
  if (message != announced_) return;
  Tell(UIHelper::OutcomeBelow(message));
  board_stays_ = kStays;
}

// What came of a deed stands below it. What has no room there follows in a second step.
void BattleUI::Tell(const std::string& lines) {
  std::string told = UIHelper::WithQuietChance(lines, !chance_explained_);
  BattleLog->SetText(told);
  if (BattleLog->Preferred({}).x > kWidest) {
    told = UIHelper::WithQuietChance(lines);  // explained where there is room
  } else {
    chance_explained_ = chance_explained_ || told != lines;  // once a battle is enough
  }
  const size_t outcome = told.find('\n') + 1;  // 0: the deed was all
  deed_ = told.substr(0, outcome);
  ShowBelow(deed_, told.substr(outcome));
}

bool BattleUI::ShowRest() {
  constexpr std::string_view kTheirs = "<color=their-deed>";  // the whole line
  if (rest_.empty()) return false;
  const std::string rest = std::exchange(rest_, {});
  const size_t end = EndOfRow(rest);
  if (end == rest.size()) {
    ShowBelow(deed_, rest);
  } else {  // needs the deed's row, too
    const std::string_view color = deed_.starts_with(kTheirs) ? kTheirs : "";
    ShowBelow(fmt::format("{}{}\n", color, rest.substr(0, end + 1)), rest.substr(end + 2));
  }
  board_stays_ = kStays;
  return true;
}

// Two rows, none of which is broken: nobody reads more at once in the middle of a battle.
void BattleUI::ShowBelow(const std::string& above, const std::string& row) {
  constexpr Vec2 kAround{96, 16};
  constexpr std::string_view kGoesOn = "…";
  const size_t end = above.empty() ? row.size() : EndOfRow(row);  // a deed alone is never long
  const bool whole = end == row.size();
  rest_ = whole ? "" : fmt::format("{} {}", kGoesOn, row.substr(end + 2));
  BattleLog->SetText(fmt::format("{}{}{}", above, row.substr(0, end), whole ? "" : kGoesOn));
  log->Place().SetSize(BattleLog->Preferred({}) + kAround);
}

// Before the last comma or full stop that there is room for.
size_t BattleUI::EndOfRow(const std::string& row) {
  for (size_t end = row.size();;) {
    BattleLog->SetText(row.substr(0, end));
    if (BattleLog->Preferred({}).x <= kWidest) return end;
    size_t last = 0;
    for (const char* part : {". ", "; ", ", "}) {
      const size_t at = row.rfind(part, end - 1);
      if (at != std::string::npos) last = std::max(last, at);
    }
    if (last == 0) return end;
    end = last;
  }
}

// It comes as a dialog does, and is gone almost at once: men never show through what is read.
void BattleUI::OnFrame() {
  constexpr float kComes = 0.18f, kGoes = 0.07f, kSmall = 0.92f, kFades = 8;
  const float frame = clocks::FrameSeconds();
  board_stays_ -= frame;
  const bool stays = board_stays_ > 0;
  board_seen_ = std::clamp(board_seen_ + (stays ? frame / kComes : -frame / kGoes), 0.0f, 1.0f);
  log->SetActive(board_seen_ > 0);
  log->GetOrAdd<ui::CanvasGroup>().alpha =
      stays ? std::min(board_seen_ * kFades, 1.0f) : board_seen_;
  const float grown = stays ? TweenFunc::tweenTo(board_seen_, TweenFunc::Back_EaseOut) : 1;
  log->Place().SetScale(kSmall + (1 - kSmall) * grown);
}

void BattleUI::TakeDamge(int teamId, int damage, int soldierType) {
  Opponents[teamId - 1]->TakeDamage(damage, soldierType);
}

void BattleUI::ShowPresence(int team, int soldiers, bool there) {
  Opponents[team - 1]->ShowPresence(soldiers, there);
}

void BattleUI::ShowFled(int team, int soldiers, int64_t men) {
  Opponents[team - 1]->ShowFled(soldiers, men);
}

void BattleUI::Skip() {
  const auto skip = _onSkip;  // it may close this screen
  if (skip) skip();
}

// One that decided itself while the view grows dark would show its result over the next state.
void BattleUI::Close() {
  if (auto* running = World::Instance().Find<battle::BattleController>()) running->EndBattle();
  const auto leave = on_leave_;
  if (leave) leave();
}

bool BattleUI::OnBackKey() {
  Close();
  return true;
}
