// What the home screen's dots and its quest tell the player to look after.
#include "calls/boss.h"
#include "calls/quests.h"
#include "city/home_entry.h"
#include "city/home_ui.h"
#include "data/announcements.h"
#include "data/player/chat_store.h"
#include "data/player/player.h"
#include "data/player_settings.h"
#include "data/rules/contests.h"
#include "data/rules/notices.h"
#include "data/rules/offers.h"
#include "data/rules/quests.h"
#include "framework/dialogs.h"
#include "framework/game_control.h"
#include "framework/ui_helper.h"
#include "heroes/recruit/hero_recruit_tab_recruitment.h"
#include "heroes/recruit/patrol.h"
#include "messages/boss.h"
#include "messages/quests.h"
#include "models/activity.h"
#include "models/boss.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/text/format.h"
#include "session/game_analytics.h"
#include "session/quest_guide.h"
#include "tables/quests.h"
#include "wars/binhloan/binh_loan_inform_boss_ui.h"

namespace {

bool IsInGuild() {
  return Player().Communication().GuildId() > 0;
}

// --- The dots ---

bool CanRecruit() {
  return HasFreeInvitation() || (patrol::IsLeftToday() && patrol::IsHome());
}

bool GuildWaits() {
  if (!IsInGuild()) return false;
  const models::Guild& guild = Player().GuildData();
  const models::GuildPoint& points = Player().Communication().GuildPoint();
  // Membership is read from Communication, but the join requests from GuildData, so these count
  // only when that has an id of its own. The donation and the points come from Communication and
  // count without it.
  return (guild.Id() > 0 && !guild.JoinRequests().empty()) || points.DailyDonated() == 0 ||
         points.Point() > 0;
}

bool LettersWait() {
  return notices::IsNotifyMailBox() || announcements::IsNotifyNews();
}

// The dot is a pointer to a member, so one constant table serves whichever HomeUI is at hand. The
// rules take no argument; they look at the player's state themselves.
struct Notice {
  Ref<Object> HomeUI::* dot;
  bool (*waits)();
};
// UpdateNotices uses each dot without a null check, so a new row needs its member bound in UI_BIND
// too.
const Notice kNotices[] = {
    {&HomeUI::objNotifyMailBox, LettersWait},
    {&HomeUI::lettersWait, LettersWait},
    {&HomeUI::objNotifyFriends, [] { return notices::IsNotifyFriends(); }},
    // Letters have a sign of their own beside it.
    {&HomeUI::objNotifyMore, [] { return notices::IsNotifyFriends(); }},
    {&HomeUI::objNotifyRecruit, CanRecruit},
    {&HomeUI::objNotiCampaignReward, [] { return notices::IsNotifyCampaignReward(); }},
    {&HomeUI::objNotifyGuild, GuildWaits},
    {&HomeUI::objNotifyJackpot, [] { return Player().Activity().Jackpot().FreeTicket() > 0; }},
    {&HomeUI::objNotiSoldiers, [] { return notices::IsNotifyRecruitSoldiers(); }},
};

// --- The quest that leads on ---

// Done ones first, then by their place in the story.
const models::Quest* FirstMainQuest() {
  const models::Quest* first = nullptr;
  std::tuple<bool, int32_t, int32_t> best;
  for (const auto& [group, quest] : Player().Activity().QuestMain().ActiveGroups()) {
    const auto* info = quest.empty() ? nullptr : tables::QuestInfo::mapInfo.Find(quest.QuestId());
    // Without a row in the table there is no Priority to order by, so such quests are passed over,
    // as are empty groups.
    if (info == nullptr) continue;
    // Tuples compare from the left, and false comes before true: a finished quest with (false, 5,
    // 20) beats an unfinished one with (true, 1, 3). Among equals the lower Priority wins, then
    // the lower id.
    const std::tuple order(quest.Done() < quest.Need(), info->Priority, quest.QuestId());
    // `best` starts as (false, 0, 0), which would beat nearly every quest, so it counts only once
    // there is a `first`.
    if (first != nullptr && order >= best) continue;
    best = order;
    first = &quest;
  }
  return first;
}

// The guide's own; none once he has nothing more to ask for.
const models::Quest* GuidedQuest() {
  constexpr int32_t kGroup = 1;
  const models::Quest* quest = Player().Activity().QuestTutor().ActiveGroups().Find(kGroup);
  const bool known =
      quest != nullptr && !quest->empty() && tables::QuestInfo::mapInfo.Contains(quest->QuestId());
  // A quest that the table doesn't know counts as none, so that LeadingQuest falls back to the
  // main quests.
  return known ? quest : nullptr;
}

const models::Quest* LeadingQuest() {
  const models::Quest* guided = GuidedQuest();
  return guided ? guided : FirstMainQuest();
}

}  // namespace

void HomeUI::UpdateNotices() {
  for (const Notice& notice : kNotices) (this->*notice.dot)->SetActive(notice.waits());
  // Not in the table above, because this sign also has a picture to choose.
  UpdateNotifyQuest();
}

// Something to collect or to begin now, or tasks that still take their time.
void HomeUI::UpdateNotifyQuest() {
  using namespace DataHelper;
  const models::Activity& activity = Player().Activity();
  const bool timed = !IsFinishedQuest(activity.QuestDelay());
  // Membership is part of `guild`, which is tested again below, so guild tasks can't light the
  // sign for somebody without a guild.
  const bool guild = IsInGuild() && !IsFinishedQuest(activity.QuestGuild());
  const bool rewards = MainRewardWaits(activity) || CheckGotDailyDone(activity.QuestDaily()) ||
                       CheckGotQuestDone(activity.QuestAchievement());
  const bool now = rewards || IsDelayQuestAvailable(activity.QuestDelay()) ||
                   (guild && IsDelayQuestAvailable(activity.QuestGuild()));
  objNotifyQuest->SetShown(now || timed || guild);
  // What can be done now outranks what still runs: with a reward waiting and a timed task under
  // way the dot is shown, not the hourglass.
  objNotifyQuest->SetSprite(now ? "dot" : "hourglass");
  // The hint hangs on quests as well, so whoever refreshes the sign refreshes both, the guide's
  // status event in HomeUI::Listen included.
  UpdateTutorialQuestHint();
}

void HomeUI::UpdateTutorialQuestHint() {
  const bool wanted =
      GameControl::Instance().IsIntroFinished() && PlayerSettings::IsShowTutorialQuestHint;
  // An unwanted hint becomes a null quest and is hidden by the same path as having no quest.
  const models::Quest* quest = wanted ? LeadingQuest() : nullptr;
  tutorialQuest->SetShown(quest != nullptr);
  if (quest == nullptr) return;
  tutorialQuest->Show(*quest);
  // Compares pointers, not contents: LeadingQuest hands on the very object that GuidedQuest finds.
  const bool guided = quest == GuidedQuest();
  tutorialQuest->ShowHint(guided && !QuestGuide::Instance().IsPlayingTutorial());
  // As bright without a way to lead to.
  tutorialQuest->GetObject().GetOrAdd<ui::CanvasGroup>().interactable =
      guided || quest->Done() >= quest->Need() || QuestGuide::Instance().KnowsWayTo(*quest);
}

void HomeUI::ShowTutorialQuest() {
  const models::Quest* quest = LeadingQuest();
  if (quest == nullptr) return;
  // Both sources of LeadingQuest pass over quests missing from the table, so this finds a real
  // row.
  const tables::QuestInfo& info = tables::QuestInfo::mapInfo.OrUnknown(quest->QuestId());
  // One press does one of two things: an unfinished quest starts the guide, a finished one is
  // collected below.
  if (quest->Done() < quest->Need()) {
    if (info.Line == quest_line::kTutorial) return QuestGuide::Instance().PlayTutorialQuest();
    return QuestGuide::Instance().PlayHintMainQuest(*quest);
  }
  // The reply refers to the table row and not to `quest`, which belongs to the player's changing
  // data and may be gone by then.
  NET_GetQuestReward(info.Line, info.Group, info.id,
                     [&info](const std::shared_ptr<QuestGetRewardResponse>& reply) {
                       if (!reply->Success()) return;
                       ShowRewards(reply->Reward);
                       if (info.Line == quest_line::kTutorial) {
                         GameAnalytics::Log(fmt::format("tutor_step_{}", info.id));
                       }
                     });
}

// --- Chat, and the boss that may be called ---

void HomeUI::UpdateLatestChat() {
  latestChat->SetText(UIHelper::LatestChat());
}

void HomeUI::AskForBoss() {
  // HomeUI::OnUIActive comes here each time, so this saves the request when there is no boss to
  // call.
  if (DataHelper::BossMayBeCalledUntil(Player().Battle()) == 0) return;
  NET_BinhLoanCheckInfoBoss([](const std::shared_ptr<BinhloanCheckInformBossResponse>& reply) {
    // A refusal is turned into the time 0, so one test covers it together with a reply that has
    // nothing to announce.
    const int64_t until = reply->Success() ? reply->InformExpiredAt : 0;
    if (until > 0) BinhLoanInformBossUI::Announce(until);
  });
}
