/*
 * Shows guilds in pages, lets the player apply to one or withdraw, and founds new ones. A server
 * reply becomes a GuildPage, whose guilds go to the rows and whose count goes to the pager;
 * turning a page fetches the next reply and takes the same path through RefreshList. Whether an
 * application is open is not kept in the rows but asked of the community rules at each drawing.
 * The founding dialog checks the name before it sends anything and closes by itself if the player
 * gets into a guild meanwhile.
 */
#include "social/guild/guild_list_view.h"

#include <algorithm>

#include "calls/guild.h"
#include "data/player/player.h"
#include "data/player/word_filter.h"
#include "data/rules/community.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/guild.h"
#include "models/arena.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/random.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/text/unicode.h"
#include "session/requests/guild.h"
#include "social/guild/guild_view.h"
#include "texts/common.h"
#include "texts/social.h"

UI_BIND(GuildRow, icon, rankBg, rank, guildName, glory, numMembers, btnJoin, joinStatus, own, sent)
UI_BIND(GuildListView, viewOnly, m_tableView, m_cellTemplate, pager, empty, NextPage, PrevPage,
        JoinGuild, CreateNew)
UI_BIND(ListGuildUI, content, Close)
UI_BIND(GuildSign, icon, selection)
UI_BIND(CreateGuildUI, inputName, signs, cost, SelectIcon, Create, Close)

using StringHelper::FormatNumberDecimal;

GuildPage GuildPageOf(const FetchListGuildResponse& reply) {
  GuildPage page{.count = reply.BoardSize};
  for (const auto& guild : *reply.ListGuild) page.guilds.emplace_back(guild);
  return page;
}

std::string GuildRankText(int32_t rank) {
  return UIHelper::Colored(UIHelper::RankColor(rank), std::to_string(rank));
}

// Keeps the guild in the row, because JoinGuild later reads the id from there. The parts tested
// before use are optional, so one class serves templates with and without a button, a mark for the
// own guild or a status text.
void GuildRow::Show(const GuildPtr& guild, bool requestSent) {
  Guild = guild;
  icon->SetSprite(GameAssets::GetGuildIcon(guild->Icon()));
  rankBg->SetSprite(GameAssets::GetGuildRankBG(guild->Rank()));
  rank->SetText(GuildRankText(guild->Rank()));
  guildName->SetText(UIHelper::GuildName(guild->Name()));
  glory->SetText(FormatNumberDecimal(guild->Glory()));
  numMembers->SetText(text::Format("{0}/{1}", guild->NumOfMember(), guild->MaxNumOfMember()));
  if (own) own->SetActive(guild->Id() == Player().Communication().GuildId());
  if (btnJoin) btnJoin->SetEnableButton(!requestSent);
  if (sent) sent->SetActive(requestSent);
  if (joinStatus) joinStatus->SetText(requestSent ? texts::WithdrawApplication() : texts::Apply());
}

// A ranking's record carries a guild in the fields of a player.
void GuildRow::ShowTop(int index, const models::TopRecord& top) {
  // The row's Guild is not set on this path, so a row filled here must not be passed to JoinGuild.
  icon->SetSprite(GameAssets::GetGuildIcon(top.WarlordId()));
  rankBg->SetSprite(GameAssets::GetGuildRankBG(index + 1));
  rank->SetText(GuildRankText(index + 1));
  guildName->SetText(UIHelper::GuildName(top.UserName()));
  glory->SetText(FormatNumberDecimal(top.KingdomId()));
  numMembers->SetText(FormatNumberDecimal(top.Power()));
  // The own guild is found by name here. Without a guild name nothing is marked, not even a record
  // whose name is empty too.
  const std::string& mine = Player().Index().GuildName();
  if (own) own->SetActive(!mine.empty() && top.UserName() == mine);
}

// --- All guilds ---

void GuildListView::OnCreated() {
  rows_.Bind(
      *m_tableView, *m_cellTemplate,
      [this](GuildRow& row, const GuildPtr& guild) {
        row.Show(guild, !viewOnly && community::IsSentGuildRequest(guild->Id()));
      },
      empty.Get());
  // Follows just the player's join requests: when they change, the rows on show are drawn again
  // with the new state, and no page is fetched.
  ModelWatch::On(*this).Also(
      [](PlayerState& player) {
        return ModelWatch::Objects{
            {&player.Communication(), {models::Communication::KEY_JOIN_GUILD_REQUESTS}}};
      },
      [this] { rows_.Refresh(); });
}

void GuildListView::Show(std::vector<GuildPtr> guilds, int32_t guildCount) {
  currentPage = 0;
  RefreshList(std::move(guilds), guildCount);
}

void GuildListView::RefreshList(std::vector<GuildPtr> guilds, int32_t guildCount) {
  // Rounds up: 13 guilds give (13 + 5) / 6 = 3 pages, 12 give 2 and none give 0.
  numPages = (guildCount + NUM_GUILDS_PER_PAGE - 1) / NUM_GUILDS_PER_PAGE;
  // With 0 pages the upper bound would be -1, below the lower one, which std::clamp does not
  // allow; max keeps it at 0.
  currentPage = std::clamp(currentPage, 0, std::max(0, numPages - 1));
  pager->Show(currentPage, numPages);
  rows_.Show(std::move(guilds));
}

void GuildListView::Turn(int pages) {
  const int page = currentPage + pages;
  if (page < 0 || page >= numPages) return;
  // currentPage moves only when a reply succeeds, so a failed fetch leaves page and rows as they
  // were. Two quick taps on the same arrow before the reply ask for the same page twice and do not
  // skip one.
  NET_FetchGuildList(
      page, NUM_GUILDS_PER_PAGE,
      WhileAlive(this, [this, page](const std::shared_ptr<FetchListGuildResponse>& reply) {
        if (!reply->Success()) return;
        currentPage = page;
        GuildPage fetched = GuildPageOf(*reply);
        RefreshList(std::move(fetched.guilds), fetched.count);
      }));
}

void GuildListView::JoinGuild(GuildRow& row) {
  const int32_t id = row.Guild->Id();
  // Read once before the request and captured, since the state may have changed by the time of the
  // reply, and the toast has to name what was asked for.
  const bool sent = community::IsSentGuildRequest(id);
  const auto ask = sent ? NET_CancelRequestGuild : NET_JoinGuild;
  ask(id, WhileAlive(this, [this, sent](bool ok) {
        if (!ok) return;
        constexpr float kFoot = 48;  // between its buttons: guilds can be read on
        const Transform& page = GetObject().Place();
        const Rect room = page.LocalRect();
        // The point is worked out in the view's own coordinates and then taken to the world, so
        // the distance of 48 scales with the view.
        GameUI::Instance().ShowToast(
            sent ? texts::ApplicationWithdrawn() : texts::ApplicationSent(),
            page.ToWorld() * Vec2{room.Center().x, room.y + kFoot});
      }));
}

void GuildListView::CreateNew() {
  OpenScreen<CreateGuildUI>();
}

void ListGuildUI::Show(GuildPage page) {
  CloseWithoutGuild(*this);
  content->Show(std::move(page.guilds), page.count);
}

// --- Founding ---

void CreateGuildUI::Show() {
  // Somebody may let the player in meanwhile.
  ModelWatch::On(*this).Watch(
      [](PlayerState& model) { return ModelWatch::Objects{&model.Communication()}; },
      [this] {
        if (Player().Communication().GuildId() > 0) Close();
      });
  const PlayerState& player = Player();
  cost->ShowResourceCost(resource::kCash, stock::GetPrice(stock::price::kGuild, player),
                         player.Game().Cash());
  for (int i = 0; i < signs.Count(); ++i) {
    signs[i]->icon->SetSprite(GameAssets::GetGuildIcon(i + 1));
  }
  // Starts with a random sign, so that guildType and the visible selection agree before the player
  // touches anything.
  SelectIcon(chance::Int(0, signs.Count()));
}

void CreateGuildUI::SelectIcon(int index) {
  // Signs count from 0, icons from 1: index 2 founds a guild with icon 3, the one Show drew there.
  guildType = index + 1;
  for (int i = 0; i < signs.Count(); ++i) signs[i]->selection->SetActive(i == index);
}

void CreateGuildUI::Create() {
  // Composed before it is measured, so that a letter typed as base and accent does not count twice
  // towards the length.
  const std::string typed = text::Compose(inputName->Value());
  const auto refuse = [](const std::string& why) { ShowMessage(texts::Notice(), why); };
  if (typed.empty()) return refuse(texts::GuildNameMissing());
  // Counts UTF-16 units, not bytes: 3 and 15 both pass, and a character outside the basic plane,
  // such as most emoji, counts as two.
  const size_t length = text::Utf16Length(typed);
  if (length < 3 || length > 15) return refuse(texts::GuildNameLength());
  // The length was checked on the typed text; the forbidden test and the request both use the
  // filtered one.
  const std::string name = word_filter::FilterCharacters(typed);
  if (word_filter::IsInvalidRoleName(name)) return refuse(texts::GuildNameForbidden());
  NET_CreateGuild(name, guildType, CloseOnSuccess(*this));
}
