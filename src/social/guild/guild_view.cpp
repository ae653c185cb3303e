/*
 * Paints the panel of the player's guild and runs the windows for its log and its announcement.
 * The panel holds no copy of the guild's data: it reads the player's models anew when a watch on
 * them reports a change. The panel and the log window share the sorting of the logs and the
 * cloning of a sample row. Windows that make sense for members alone are tied to the guild id and
 * close when it becomes 0.
 */
#include "social/guild/guild_view.h"

#include <algorithm>
#include <vector>

#include "calls/guild.h"
#include "data/player/player_model.h"
#include "data/player/word_filter.h"
#include "data/rules/guild_offices.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/kit/fit_list.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/story_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/guild.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "session/requests/guild.h"
#include "social/guild/guild_list_view.h"
#include "texts/common.h"
#include "texts/social.h"

UI_BIND(GuildView, guildName, guildPresident, guildGlory, guildMembers, guildRank, rankName,
        guildAnnouncement, nothingSaid, latest, nothingNew, wholeLog, guilLevel, rankBg, guildIcon,
        objNotifyRequest, objEditAnnouncement, objNotifyContribute, objNotifyResearch,
        EditAnnouncement, ShowGuildList, ExitGuild)
UI_BIND(GuildLogRow, line, when)
UI_BIND(GuildLogUI, row, Close)
UI_BIND(GuildEditAnnouncementUI, inputContent, Send, Close)

namespace {

// The latest first.
std::vector<Shared<const models::GuildLog>> Logs() {
  std::vector<Shared<const models::GuildLog>> logs;
  for (const auto& [id, log] : Player().GuildData().Logs()) logs.emplace_back(log);
  // Compared by time, then by id, so two logs of the same second keep a fixed order: of the ids 7
  // and 9, 9 comes first.
  std::ranges::sort(logs, std::greater(),
                    [](const auto& log) { return std::pair(log->CreateAt(), log->Id()); });
  return logs;
}

// Beside the sample.
GuildLogRow& Tell(const models::GuildLog& log, const GuildLogRow& sample) {
  // The copy goes under the sample's own parent and is switched on explicitly, so the sample
  // itself may stay hidden.
  Object& copy = sample.GetObject().Clone(*sample.GetObject().Parent());
  copy.SetActive(true);
  auto& row = *copy.Get<GuildLogRow>();
  row.Show(log);
  return row;
}

}  // namespace

void GuildView::OnSwitch(bool active) {
  if (!active) return;
  // This callback is the one caller of Refresh, so whatever the panel shows has to come from the
  // two models watched here. A value read from another model would go stale.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.GuildData(), &player.Communication().GuildPoint()};
      },
      [this] { Refresh(); });
}

void GuildView::Refresh() {
  const PlayerState& player = Player();
  const models::Guild& guild = player.GuildData();
  if (guild.Id() == 0) return;  // the player has left it: the screen keeps this panel out of sight
  guildName->SetText(UIHelper::GuildName(guild.Name()));
  guildIcon->SetSprite(GameAssets::GetGuildIcon(guild.Icon()));
  // The president may not be found among the members, so the pointer is checked and the name left
  // blank.
  const models::GMember* president = guild.GetMember(guild.President());
  guildPresident->SetText(president ? president->UserName() : "");
  guildMembers->SetText(text::Format("{0}/{1}", guild.NumOfMember(), guild.MaxNumOfMember()));
  guildGlory->SetText(StringHelper::FormatNumberDecimal(guild.Glory()));
  rankBg->SetSprite(GameAssets::GetGuildRankBG(guild.Rank()));
  guildRank->SetShown(guild.Rank() > 3);  // the first three have badges of their own
  guildRank->SetText(text::Format("{0}", guild.Rank()));
  rankName->SetText(guild.Rank() > 3 ? texts::GuildRank() : texts::GuildPlace(guild.Rank()));
  guilLevel->SetText(StringHelper::FormatLevel(guild.Level()));
  guildAnnouncement->SetText(guild.OfficialMessage());
  nothingSaid->SetActive(guild.OfficialMessage().empty());
  ShowLatest();
  const models::GuildPoint& points = player.Communication().GuildPoint();
  objNotifyRequest->SetActive(guild.JoinRequests().size() > 0);
  objEditAnnouncement->SetActive(guild.GetFuncOfMember(player.Index().UserId()) ==
                                 guild_office::kPresident);
  // Without a record of points the player counts as not having donated today, so this dot is lit.
  // The research dot below goes the other way and needs a record with points left to spend.
  objNotifyContribute->SetActive(points.empty() || points.DailyDonated() == 0);
  objNotifyResearch->SetActive(!points.empty() && points.Point() > 0);
}

void GuildView::ShowLatest() {
  constexpr size_t kShown = 5;
  // The list holds clones and not the sample, so the sample survives this and can be cloned again.
  for (const Ref<GuildLogRow>& row : told_) row->GetObject().Destroy();
  told_.clear();
  const auto logs = Logs();
  // Seven logs give the five latest, three logs give three rows. The smaller number keeps the
  // index inside the list.
  for (size_t i = 0; i < std::min(kShown, logs.size()); ++i)
    told_.push_back(&Tell(*logs[i], *latest));
  nothingNew->SetActive(logs.empty());
  wholeLog->SetActive(!logs.empty());
}

void GuildView::EditAnnouncement() {
  OpenScreen<GuildEditAnnouncementUI>();
}

void GuildView::ShowGuildList() {
  NET_FetchGuildList(0, GuildListView::NUM_GUILDS_PER_PAGE,
                     WhileAlive(this, [](const std::shared_ptr<FetchListGuildResponse>& reply) {
                       if (!reply->Success()) return;
                       OpenScreen<ListGuildUI>(GuildPageOf(*reply));
                     }));
}

// Asks before leaving, and takes the question back if the membership ends in the meantime, for
// instance because he is sent away while it is open.
void GuildView::ExitGuild() {
  PlayerState& player = Player();
  // Not with a ModelWatch, which rests while the question lies over its screen.
  const auto changed = [this](const auto&...) {
    if (Player().Communication().GuildId() == 0) membership_ = nullptr;
  };
  // Drops what an earlier press has subscribed, so that listeners don't pile up. It has to come
  // before the new subscription, or that would be lost as well.
  PlayerModel::Instance().UnsubscribeAllOf(this);
  PlayerModel::Instance().SubscribeTrackingListener(player.Communication(), this, changed);
  // The question gets a bare pointer to this object, so the view owns it and it has to exist
  // before the question is asked. It goes when the guild id becomes 0, when it is replaced here,
  // or with the view.
  membership_ = std::make_unique<Membership>();
  AskThenRequest({.title = texts::LeaveGuildTitle(),
                  .message = texts::LeaveGuildQuestion(),
                  .yes = texts::LeaveGuildTitle(),
                  .leaves = true,
                  .asker = membership_.get(),
                  .request = [](auto answered) { NET_QuitGuild(answered); }});
}

void CloseWithoutGuild(UIController& window) {
  ModelWatch::On(window).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Communication()}; },
      [&window] {
        // The model changes for other reasons too, so the id is checked and the window stays open
        // unless it is 0.
        if (Player().Communication().GuildId() == 0) window.Close();
      });
}

// --- What happened ---

void GuildLogRow::Show(const models::GuildLog& log) {
  line->SetText(UIHelper::GuildLogLineContent(log));
  when->SetText(fmt::format("<i>({} {})</i>", UIHelper::LocalDate(log.CreateAt()),
                            UIHelper::LocalClock(log.CreateAt())));
}

void GuildLogUI::Show() {
  CloseWithoutGuild(*this);
  const auto logs = Logs();
  // The logs come latest first. Walking them backwards clones the oldest first and the latest
  // last.
  for (auto log = logs.rbegin(); log != logs.rend(); ++log) {
    Tell(**log, *row);
  }
  constexpr float kRow = 74;  // of one line
  FitList(*this, *row->GetObject().Parent()->Parent(), static_cast<int>(logs.size()), kRow);
}

void GuildEditAnnouncementUI::Show() {
  constexpr int kMostLetters = 250;
  CloseWithoutGuild(*this);
  inputContent->SetLimit(kMostLetters);
  // He edits the present announcement instead of starting from an empty field. The limit is set
  // before the text goes in.
  inputContent->SetValueSilently(Player().GuildData().OfficialMessage());
}

void GuildEditAnnouncementUI::Send() {
  // An empty text is turned down here, before any request is made.
  if (inputContent->Value().empty()) {
    return ShowMessage(texts::Notice(), texts::MailIsEmpty());
  }
  // The filter works on what is sent and leaves the field alone, so after a failure his own words
  // still stand in the open window.
  NET_GuildEditAnnouncement(word_filter::GetFilteredInputString(inputContent->Value()),
                            CloseOnSuccess(*this));
}
