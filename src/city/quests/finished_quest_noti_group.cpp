#include "city/quests/finished_quest_noti_group.h"

#include "data/player/news.h"
#include "data/player/player.h"
#include "data/rules/quests.h"
#include "data/tables.h"
#include "framework/common_ui/broadcast_server_msg_bar.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/receive_reward_ui.h"
#include "framework/story_texts.h"
#include "framework/tween.h"
#include "platform/core/clock.h"
#include "platform/core/while_alive.h"
#include "platform/ui/canvas.h"
#include "platform/ui/movements.h"
#include "platform/view/theme.h"
#include "session/game_states.h"
#include "texts/common.h"
#include "wars/binhloan/binh_loan_inform_boss_ui.h"

UI_BIND(FinishedQuestNotiGroup, RowSample)

namespace {

// The lines that are announced.
struct Announced {
  int32_t line;
  const ClientText<1>& text;
};
const Announced kAnnounced[] = {{quest_line::kTutorial, texts::GuideQuestDone},
                                {quest_line::kMain, texts::MainQuestDone},
                                {quest_line::kAchievements, texts::AchievementDone},
                                {quest_line::kDaily, texts::DailyQuestDone}};

}  // namespace

void FinishedQuestNotiGroup::OnCreated() {
  poolRows = ObjectPool(*RowSample);
  news::questDone.Add(this, [this](int32_t quest) { StartTask(Announce(quest)); });
}

// What a battle has brought is no news before it was seen, and the answer that tells of it opens
// it.
Task FinishedQuestNotiGroup::Announce(int32_t quest) {
  co_await NextFrame();
  AfterBattle(WhileAlive(this, [this, quest] { ShowQuest(quest); }));
}

// It is there to be looked at: the rows wait.
bool FinishedQuestNotiGroup::IsLevelShown() {
  return GameUI::Instance().GetLoadedUI("UI/LevelUpUI") != nullptr;
}

// Where the server's news run, which wait meanwhile; beside a dialog's title and over rewards in
// the corner. Other news with a button of its own stays above.
void FinishedQuestNotiGroup::OnLateFrame() {
  constexpr Vec2 kCorner{8, 8};
  constexpr float kGap = 8;
  GetObject().GetOrAdd<ui::CanvasGroup>().alpha = IsLevelShown() ? 0 : 1;
  const GameUI& ui = GameUI::Instance();
  const bool rewarded = ui.IsShown(*ui.rewardsUI);
  const BroadcastServerMsgBar* bar = rewarded ? nullptr : BroadcastServerMsgBar::Shown();
  Vec2 corner = bar == nullptr ? kCorner : CornerAt(*bar);
  const float taken = rewarded ? 0 : BinhLoanInformBossUI::NewsReachTo();
  if (taken > 0) corner.y = taken + kGap;
  GetObject().Place().SetAnchoredPosition(From(corner));
  const bool over_news = bar != nullptr && bar->noticesBelow == 0 && taken == 0;
  if (over_news && GetObject().GetBelow<ui::Label>() != nullptr) {
    BroadcastServerMsgBar::Hold();
  }
}

// Of the first row, seen from the screen's upper left one.
Vec2 FinishedQuestNotiGroup::CornerAt(const BroadcastServerMsgBar& bar) const {
  const Transform &place = bar.GetObject().Place(), &screen = GetObject().Parent()->Place();
  const Rect own = place.LocalRect(), all = screen.LocalRect();
  const Vec2 left = screen.FromWorld(place.ToWorld() * Vec2{own.x, own.Center().y});
  const float over = RowSample->Place().Height() / 2;
  const float down = bar.noticesBelow != 0 ? bar.noticesBelow : -over;
  return {left.x - all.x, all.y + all.h - left.y + down};
}

// The rows stand in the middle of the group: the widest of them begins there.
Vec2 FinishedQuestNotiGroup::From(Vec2 corner) const {
  float widest = 0;
  for (const auto* text : GetObject().GetAllBelow<ui::Label>()) {
    widest = std::max(widest, text->GetObject().Parent()->Place().Width());
  }
  return {(widest - GetObject().Parent()->Place().Width()) / 2 + corner.x, -corner.y};
}

void FinishedQuestNotiGroup::ShowQuest(int32_t quest) {
  const QuestInfo2* info = QuestInfo2::mapInfo.Find(quest);
  if (info == nullptr) return;
  const auto* announced =
      std::ranges::find(kAnnounced, info->Info->Line, [](const auto& each) { return each.line; });
  if (announced == std::end(kAnnounced)) return;
  Object& row = poolRows.Get();
  row.SetSiblingIndex(-1);  // below those that are still shown
  row.GetBelow<ui::Label>()->SetText(announced->text(UIHelper::GetQuestName(*info, Player())));
  StartTask(PlayHideRow(&row));
}

Task FinishedQuestNotiGroup::PlayHideRow(Ref<Object> row) {
  auto& sheet = *row->Get<ui::CanvasGroup>();
  ui::Movements::Instance().Run(sheet, view::ThemeTime("page"),
                                [&sheet](float part) { sheet.alpha = part; });
  constexpr float kShown = 3;
  for (float shown = 0; shown < kShown; co_await NextFrame()) {
    shown = IsLevelShown() ? 0 : shown + clocks::FrameSeconds();
  }
  ActionEaseInverval fade(0.75f, TweenFunc::Circ_EaseOut);
  while (!fade.IsFinished()) {
    co_await NextFrame();
    sheet.alpha = 1 - std::min(1.0f, fade.Step(clocks::FrameSeconds()));
  }
  poolRows.Store(*row);
}
