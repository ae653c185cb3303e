/*
 * Fills three widgets of the city screen: a countdown to a war's start or end, an event's icon,
 * and the short view of a quest. The countdown is worked out from the server's clock at each
 * Refresh, with nothing kept between calls. An event icon is prepared by Setup, which stores the
 * event id, and started by Show, which sets its end and callback. The quest hint is drawn from the
 * quest and its table row.
 */
#include "city/home_widgets.h"

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/events.h"
#include "data/rules/quests.h"
#include "data/sprites.h"
#include "data/tables.h"
#include "data/texts.h"
#include "framework/story_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/activity.h"
#include "models/events.h"
#include "models/quests.h"
#include "platform/core/object.h"
#include "tables/events.h"
#include "tables/quests.h"
#include "texts/events.h"

UI_BIND(HomeActivityTimer, textTimer, beforeStartTimeDuration, prepareTimeDuration)
UI_BIND(HomeEventIcon, icon, KingdomIcon, eventName, Level, objNotify, timer, BeOver)
UI_BIND(TutorialQuestHint, questIcon, tutorialName, tutorialDes, progress, objTickDone,
        objArrowHint)

void HomeActivityTimer::Refresh(DataHelper::Span time) {
  constexpr const char *kAhead = "gain", *kSoon = "gold-light", *kUnderWay = "short";
  const int64_t now = ServerNow(), to_start = time.start - now;
  // With 3600 as beforeStartTimeDuration, the timer is still hidden 3600 seconds ahead and shown
  // at 3599. Once begun, to_start is zero or less, so just the end hides it.
  const bool running =
      time.end > now && (beforeStartTimeDuration <= 0 || to_start < beforeStartTimeDuration);
  SetShown(running);
  if (!running) return;
  // With 600 as prepareTimeDuration, 601 seconds ahead gives kAhead, 600 gives kSoon and 0 gives
  // kUnderWay, from where the text counts to the end instead.
  const char* color = to_start <= 0 ? kUnderWay : to_start <= prepareTimeDuration ? kSoon : kAhead;
  textTimer->SetText(
      UIHelper::Colored(color, UIHelper::RunningTimer3(to_start > 0 ? to_start : time.end - now)));
}

// --- Events ---

void HomeEventIcon::Setup(int event) {
  eventId = event;
  icon->SetSprite(GameAssets::GetEventIcon(event));
  const tables::EventInfo& info = tables::EventInfo::mapInfo.OrUnknown(event);
  eventName->SetText(GameAssets::GetLocalizeText(info.Name));
  const int level = info.NeedLevel;
  Level->SetShown(level != 0);
  if (event == events::kNewBie) timer->text = texts::NextGiftIn("{0}");  // it lasts longer
  Level->SetText(StringHelper::FormatLevel(level));
  KingdomIcon->SetShown(event == events::kAnhHungHoiTu);
  if (event == events::kAnhHungHoiTu) {
    const auto& heroes = Player().Activity().EventAnhHungHoiTu();
    KingdomIcon->SetSprite(GameAssets::GetKingdomIcon(heroes.Kingdom()));
  }
}

// Needs Setup first, since the dot is looked up by eventId.
void HomeEventIcon::Show(std::function<void()> onNotify, int64_t expired) {
  onEventNotifyRefreshed = std::move(onNotify);
  timer->SetEnd(expired);
  RefreshNotify();
}

// The dot is renewed before the callback runs; an empty callback is skipped.
void HomeEventIcon::BeOver() {
  RefreshNotify();
  if (onEventNotifyRefreshed) onEventNotifyRefreshed();
}

void HomeEventIcon::RefreshNotify() {
  objNotify->SetActive(events::IsNotifyGetReward(eventId));
}

// --- Quests ---

void TutorialQuestHint::Show(const models::Quest& quest) {
  // A quest without a table row leaves the hint as it was.
  const QuestInfo2* info = QuestInfo2::mapInfo.Find(quest.QuestId());
  if (info == nullptr) return;
  const bool done = quest.Done() >= quest.Need();
  const PlayerState& player = Player();
  tutorialName->SetText(text::Format("<color={0}>{1}</color>", done ? "gain" : "gold-light",
                                     UIHelper::GetQuestName(*info, player)));
  tutorialDes->SetText(UIHelper::GetQuestDes(*info, player));
  // A level or a crowd is seen where it grows.
  const int32_t action = info->Info->Action;
  // With 3 of 5 done it reads "3/5"; a finished quest or one that needs a single step shows no
  // count.
  progress->SetShown(!done && quest.Need() > 1 && action != quest_action::kBuildingLevel &&
                     action != quest_action::kWorkers);
  progress->SetText(text::Format("{0}/{1}", quest.Done(), quest.Need()));
  questIcon->SetSprite(info->Info->Group == kTutorialGroup
                           ? GameAssets::GetTutorQuestIcon(quest.QuestId())
                           : GameAssets::GetQuestIcon(info->Info->Group));
  objTickDone->SetActive(done);
}
