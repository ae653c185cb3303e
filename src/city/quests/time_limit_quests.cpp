/*
 * Runs a page of timed quests and the dialog that sends a hero on one. One tab class serves two
 * quest lines, chosen by Init, which must run before the page loads. Reload pairs quests with
 * their gifts and sets timers and the refresh cost; DoQuest passes the row's quest and gift to the
 * dialog. The dialog keeps the quest's id and line until Send puts them in the request.
 */
#include "city/quests/time_limit_quests.h"

#include "calls/quests.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/community.h"
#include "data/rules/costs.h"
#include "data/rules/quests.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "data/tables.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "messages/quests.h"
#include "models/activity.h"
#include "models/guild.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "texts/city.h"

UI_BIND(QuestTabTimeLimit, rowTemplate, timeRefresh, timeRest, costCash, objContent,
        objLockedNotify, RefreshQuests, SkipDelayTime, DoQuest)
UI_BIND(QuestAssignHeroUI, title, description, timer, questGiftType, itemViews)

namespace {

constexpr int32_t kTurnsOfAQuest = 10;

}  // namespace

// Here refreshCost is not an amount but what stock::GetPrice turns into one.
void QuestTabTimeLimit::Init(int refreshCost, int resetItem, int questLine) {
  costRefresh = refreshCost;
  resetQuestItemId = resetItem;
  questLineId = questLine;
}

const models::QuestLine& QuestTabTimeLimit::Line() const {
  const models::Activity& activity = Player().Activity();
  // Any line other than the guild's reads as the ordinary timed line.
  return questLineId == quest_line::kGuild ? activity.QuestGuild() : activity.QuestDelay();
}

void QuestTabTimeLimit::Begin() {
  quests_.Bind(
      *m_tableView, *rowTemplate,
      [this](TimeLimitQuestCell& cell, const Timed& timed, int row) {
        // The end time belongs to the line, not the quest, so all rows wait for the same moment.
        cell.Show(*timed.quest, *timed.gift, Line().FinishedDelayQuestAt(),
                  row + 1 < quests_.Count());
      },
      empty.Get());
  quests_.roomiest = 170;
  // The highest grade comes first, and the lower id within a grade.
  quests_.SortBy(
      {[](const Timed& a, const Timed& b) { return a.quest->DelayType() > b.quest->DelayType(); },
       [](const Timed& a, const Timed& b) { return a.quest->QuestId() < b.quest->QuestId(); }});
}

ModelWatch::Objects QuestTabTimeLimit::Lines(PlayerState& player) {
  // The game data is watched too because Reload sets the refresh price against the player's cash.
  return {&player.Activity(), &player.Communication(), &player.Game()};
}

void QuestTabTimeLimit::Reload(bool visible) {
  const bool unlocked = community::IsDelayQuestsUnlocked(questLineId);
  if (objContent) objContent->SetActive(unlocked);
  if (objLockedNotify) objLockedNotify->SetActive(!unlocked);
  // While locked, the list, timers and cost stay as they were; the change that unlocks the page
  // has to bring another Reload.
  if (!unlocked) return;

  const models::QuestLine& line = Line();
  std::vector<Timed> quests;
  for (QuestPtr& quest : ActiveQuests(line)) {
    // A quest without a gift is left out, because the row dereferences the gift. The gift is
    // looked up before the quest is moved away.
    if (GiftPtr gift = GiftOf(line, *quest)) quests.push_back({std::move(quest), std::move(gift)});
  }
  quests_.Show(std::move(quests), visible);
  timeRefresh->SetEnd(line.RefreshDelayQuestAt());
  timeRest->SetEnd(line.FinishedDelayQuestAt());
  const int64_t price = stock::GetPrice(costRefresh);
  const bool has_item = stock::GetItemCount(resetQuestItemId) > 0;
  // With the item in stock the price is also passed as the amount owned, so it never looks short.
  // At a price of 50 and 20 cash that gives 50 against 50 with the item, and 50 against 20
  // without.
  costCash->ShowResourceCost(resource::kCash, price, has_item ? price : Player().Game().Cash());
}

// An item that renews them goes before cash.
void QuestTabTimeLimit::RefreshQuests() {
  // Stock is counted again at the tap, not taken from the last Reload. With the item, the request
  // carries a cash cost of 0.
  const bool has_item = stock::GetItemCount(resetQuestItemId) > 0;
  NET_RefreshDelayQuest(has_item ? 0 : stock::GetPrice(costRefresh), questLineId);
}

void QuestTabTimeLimit::SkipDelayTime() {
  const int64_t left = Line().FinishedDelayQuestAt() - ServerNow();
  // Worked out once, so that the amount the player agrees to is the amount sent, even if time
  // passes before the answer.
  const int32_t cash = DataHelper::CashToSkipDelayQuest(left);
  AskThenRequest({.title = texts::SpeedUpTitle(),
                  .message = texts::SpeedUpQuestion(),
                  .cost = cash,
                  .request = [cash, line = questLineId](auto answered) {
                    NET_SkipDelayQuest(cash, line, answered);
                  }});
}

void QuestTabTimeLimit::DoQuest(TimeLimitQuestCell& cell) {
  const Timed& timed = quests_.Of(cell);
  OpenScreen<QuestAssignHeroUI>(timed.quest, timed.gift, questLineId);
}

// --- The hero ---

void QuestAssignHeroUI::Show(const QuestPtr& quest, const GiftPtr& gift, int questLine) {
  quest_ = quest->QuestId();
  line_ = questLine;
  TimedQuestViews{*title, *timer, *questGiftType, *itemViews}.Show(*quest, *gift);
  description->SetText(
      GameAssets::GetLocalizeText(tables::QuestInfo::mapInfo.OrUnknown(quest_).Des));
  Choose(HeroExecuteList::FILTER_POWER);
}

// Both arguments are ignored: the length is the same whichever hero goes.
int64_t QuestAssignHeroUI::Turns(int64_t, int64_t) {
  return kTurnsOfAQuest;
}

void QuestAssignHeroUI::Send(int64_t, int32_t heroId, int64_t) {
  const int32_t group = tables::QuestInfo::mapInfo.OrUnknown(quest_).Group;
  // The rewards are in the reply to this request, so they are shown as soon as it succeeds and the
  // dialog closes.
  NET_DoQuestDelay(heroId, group, line_,
                   CloseOnSuccess(*this, [](const auto& reply) { ShowRewards(reply->Reward); }));
}
