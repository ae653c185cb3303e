// What the home screen's dots and its quest tell the player to look after.
#include "calls/boss.h"
#include "calls/quests.h"
#include "city/home_entry.h"
#include "city/home_ui.h"
#include "city/quests/quest_ui.h"
#include "data/announcements.h"
#include "data/player/chat_store.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/player_settings.h"
#include "data/rules/contests.h"
#include "data/rules/features.h"
#include "data/rules/notices.h"
#include "data/rules/offers.h"
#include "data/rules/quests.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/game_control.h"
#include "framework/ui_helper.h"
#include "heroes/recruit/hero_recruit_tab_recruitment.h"
#include "heroes/recruit/patrol.h"
#include "messages/boss.h"
#include "messages/quests.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/boss.h"
#include "models/city.h"
#include "models/fights.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "session/game_analytics.h"
#include "session/quest_guide.h"
#include "tables/quests.h"
#include "texts/city.h"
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
  return (guild.Id() > 0 && !guild.JoinRequests().empty()) ||
         (!points.empty() && (points.DailyDonated() == 0 || points.Point() > 0));
}

// Who has asked one to take him in knows about it.
bool WarsNeedGuild() {
  return !IsInGuild() && Player().Communication().JoinGuildRequests().empty() &&
         !feature::IsGameFeatureLocked(feature::kCoLoaWar);
}

bool LettersWait() {
  return notices::IsNotifyMailBox() || announcements::IsNotifyNews();
}

struct Notice {
  Ref<Object> HomeUI::* dot;
  bool (*waits)();
};
const Notice kNotices[] = {
    {&HomeUI::objNotifyMailBox, LettersWait},
    {&HomeUI::lettersWait, LettersWait},
    {&HomeUI::objNotifyFriends, [] { return notices::IsNotifyFriends(); }},
    // Letters have a sign of their own beside it.
    {&HomeUI::objNotifyMore, [] { return notices::IsNotifyFriends(); }},
    {&HomeUI::objNotifyRecruit, CanRecruit},
    {&HomeUI::objNotiCampaignReward, [] { return notices::IsNotifyCampaignReward(); }},
    {&HomeUI::objNotifyRaid, [] { return notices::NewRaid() != nullptr; }},
    {&HomeUI::objNotifyGuild, GuildWaits},
    {&HomeUI::withoutGuild, WarsNeedGuild},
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
    if (info == nullptr) continue;
    const std::tuple order(quest.Done() < quest.Need(), info->Priority, quest.QuestId());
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
  return known ? quest : nullptr;
}

const models::Quest* LeadingQuest() {
  const models::Quest* guided = GuidedQuest();
  return guided ? guided : FirstMainQuest();
}

// The pages of the quests' window that the castle leads to. The first one goes before the others
// while it has a reward, and the guide counts on it.
enum QuestPage { kMain, kOfTheDay, kDeeds };

QuestPage PageWithRewards() {
  const models::Activity& activity = Player().Activity();
  if (DataHelper::MainRewardWaits(activity) || QuestGuide::Instance().IsPlaying()) return kMain;
  if (DataHelper::CheckGotDailyDone(activity.QuestDaily())) return kOfTheDay;
  return DataHelper::CheckGotQuestDone(activity.QuestAchievement()) ? kDeeds : kMain;
}

// That of the quest that leads on lies on its own card.
bool MainRewardIsHidden() {
  if (QuestGuide::Instance().IsPlaying()) return false;
  const models::Quest* leads = LeadingQuest();
  return DataHelper::MainRewardWaits(Player().Activity()) &&
         (leads == nullptr || leads->Done() < leads->Need());
}

}  // namespace

void HomeUI::UpdateNotices() {
  for (const Notice& notice : kNotices) (this->*notice.dot)->SetActive(notice.waits());
  UpdateNotifyQuest();
}

// Something to collect or to begin now, or tasks that still take their time.
void HomeUI::UpdateNotifyQuest() {
  using namespace DataHelper;
  const models::Activity& activity = Player().Activity();
  const bool timed = !IsFinishedQuest(activity.QuestDelay());
  const bool guild = IsInGuild() && !IsFinishedQuest(activity.QuestGuild());
  const bool rewards = MainRewardWaits(activity) || CheckGotDailyDone(activity.QuestDaily()) ||
                       CheckGotQuestDone(activity.QuestAchievement());
  const bool now = rewards || IsDelayQuestAvailable(activity.QuestDelay()) ||
                   (guild && IsDelayQuestAvailable(activity.QuestGuild()));
  const QuestPage page = PageWithRewards();
  questRewards->GetObject().Parent()->SetActive(page != kMain || MainRewardIsHidden());
  questRewards->SetText(page == kOfTheDay ? texts::RewardsOfTheDay()
                        : page == kDeeds  ? texts::RewardsOfDeeds()
                                          : texts::RewardsOfMain());
  objNotifyQuest->SetShown(now || timed || guild);
  objNotifyQuest->SetSprite(now ? "dot" : "hourglass");
  UpdateTutorialQuestHint();
}

void HomeUI::UpdateTutorialQuestHint() {
  const bool wanted =
      GameControl::Instance().IsIntroFinished() && PlayerSettings::TutorialQuestHint;
  const models::Quest* quest = wanted ? LeadingQuest() : nullptr;
  tutorialQuest->SetShown(quest != nullptr);
  if (quest == nullptr) return;
  tutorialQuest->Show(*quest);
  tutorialQuest->ShowHint(quest == GuidedQuest() && !QuestGuide::Instance().IsPlaying());
}

void HomeUI::ShowTutorialQuest() {
  const models::Quest* quest = LeadingQuest();
  if (quest == nullptr) return;
  const tables::QuestInfo& info = tables::QuestInfo::mapInfo.OrUnknown(quest->QuestId());
  if (quest->Done() < quest->Need()) {
    if (info.Line == quest_line::kTutorial) return QuestGuide::Instance().PlayTutorialQuest();
    return QuestGuide::Instance().PlayHintMainQuest(*quest);
  }
  NET_GetQuestReward(info.Line, info.Group, info.id,
                     [&info](const std::shared_ptr<QuestGetRewardResponse>& reply) {
                       if (!reply->Success()) return;
                       GameUI::Instance().ShowRewards(reply->Reward);
                       if (info.Line == quest_line::kTutorial) {
                         GameAnalytics::Log(fmt::format("tutor_step_{}", info.id));
                       }
                     });
}

void HomeUI::OpenQuests() {
  GameUI::Instance().Open<QuestUI>(&QuestUI::ShowPage, static_cast<int>(PageWithRewards()));
}

// --- Raids, chat, and the boss that may be called ---

static const models::CombatReport* UntoldRaid() {
  const models::CombatReport* raid = notices::NewRaid();
  const bool told =
      raid != nullptr && raid->CreateAt() <= PlayerSettings::LastToldRaid.Get(raid->DefenderId());
  return told ? nullptr : raid;
}

// Nobody finds out by chance that his castle was attacked. The screen itself is a new one each time
// that he comes home.
void HomeUI::TellOfRaid() {
  if (UntoldRaid() == nullptr) return;
  GameUI::Instance().SeeAtLeisure(WhileAlive(this, [this] { AskAboutRaid(); }));
}

void HomeUI::AskAboutRaid() {
  const models::CombatReport* raid = UntoldRaid();
  if (raid == nullptr || !GameUI::Instance().IsActive(*this)) return;
  PlayerSettings::LastToldRaid.Set(raid->DefenderId(), raid->CreateAt());
  const bool fell = raid->IsWin();
  Ask({.title = fell ? texts::CastleSackedTitle() : texts::CastleHeldTitle(),
       .message = fell ? texts::CastleSacked(raid->AttackerName())
                       : texts::CastleDefended(raid->AttackerName()),
       .yes = texts::ToOpponents()},
      [] { HomeEntry::Enter("ShowFighting"); });
}

void HomeUI::UpdateLatestChat() {
  latestChat->SetText(UIHelper::LatestChat());
  objNotifyChat->SetActive(Player().Chat().UnreadPrivate() != nullptr);
}

void HomeUI::AskForBoss() {
  if (DataHelper::BossMayBeCalledUntil(Player().Battle()) == 0) return;
  NET_BinhLoanCheckInfoBoss([](const std::shared_ptr<BinhloanCheckInformBossResponse>& reply) {
    const int64_t until = reply->Success() ? reply->InformExpiredAt : 0;
    if (until > 0) BinhLoanInformBossUI::Announce(until);
  });
}
