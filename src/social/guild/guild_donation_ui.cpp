/*
 * Fills two guild dialogs: one where the player gives cash or gold, and one that ranks the members
 * by their guild points. Both read the player's models afresh in Refresh, which the ModelWatch set
 * up in Show runs when a watched object changes, and both close once the player's guild id is 0. A
 * donation is just sent off: no figure is altered by hand, so new totals reach the labels through
 * the watch.
 */
#include "social/guild/guild_donation_ui.h"

#include <algorithm>
#include <tuple>

#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/story_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "session/requests/guild.h"
#include "social/guild/guild_list_view.h"
#include "tables/guild.h"
#include "texts/common.h"
#include "texts/social.h"

UI_BIND(GuildDonateItem, donateId, bonusPoints, cost)
UI_BIND(GuildDonationUI, guildPoints, todayPoints, donateItems, Donate, ShowHelp, Close)
UI_BIND(GuildMemberDonateCell, memberRank, rankBg)
UI_BIND(GuildMembersDonateUI, m_tableView, m_cellTemplate, Close)

using StringHelper::FormatNumberDecimal;

void GuildDonateItem::Show(int64_t cash, int64_t gold) {
  SetShown(tables::LMDonationInfo::mapInfo.Contains(donateId));
  const tables::LMDonationInfo& info = tables::LMDonationInfo::mapInfo.OrUnknown(donateId);
  bonusPoints->SetText(text::Format("+{0}", info.DiemLM));
  // Cash decides: a record with both prices set shows the cash price alone, and gold is shown
  // whenever NeedCash is 0 or less.
  if (info.NeedCash > 0) {
    cost->ShowResourceCost(resource::kCash, info.NeedCash, cash);
  } else {
    cost->ShowResourceCost(resource::kGold, info.NeedGold, gold);
  }
}

void GuildDonationUI::Show() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Communication(), &player.Game()};
      },
      [this] { Refresh(); });
}

void GuildDonationUI::Refresh() {
  const PlayerState& player = Player();
  if (player.Communication().GuildId() == 0) return Close();
  const models::GuildPoint& points = player.Communication().GuildPoint();
  // An empty record is not read; both labels show 0 instead.
  const bool known = !points.empty();
  guildPoints->SetText(FormatNumberDecimal(known ? points.Point() : 0));
  todayPoints->SetText(texts::TodaysPoints(
      FormatNumberDecimal(known ? points.DailyDonated() + points.DailyActionPoint() : 0)));
  for (const Ref<GuildDonateItem> item : donateItems) {
    item->Show(player.Game().Cash(), player.Game().Resource().Gold());
  }
}

void GuildDonationUI::Donate(GuildDonateItem& item) {
  NET_GuildDonate(item.donateId, nullptr, true);
}

void GuildDonationUI::ShowHelp() {
  ShowInfo(texts::Help(), texts::DonateHelp(), text::Side::Start, 850);
}

// --- The ranking ---

void GuildMembersDonateUI::Show() {
  rows_.Bind(
      *m_tableView, *m_cellTemplate,
      [](GuildMemberDonateCell& row, const GMemberPtr& member, int place) {
        const models::Guild& guild = Player().GuildData();
        row.Show(member);
        // Has to come after row.Show, which writes the member's glory into this same label.
        row.memberGlory->SetText(FormatNumberDecimal(member->GuildPoint()));
        row.memberFunc->SetText(UIHelper::GuildFunc(guild.GetFuncOfMember(member->UserId())));
        // place counts from 0, so the first row gets rank 1.
        row.rankBg->SetSprite(GameAssets::GetGuildRankBG(place + 1));
        row.memberRank->SetText(GuildRankText(place + 1));
      });
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.GuildData(), &player.Communication()};
      },
      [this] { Refresh(); });
}

void GuildMembersDonateUI::Refresh() {
  const PlayerState& player = Player();
  if (player.Communication().GuildId() == 0) return Close();
  const models::Guild& guild = player.GuildData();
  std::vector<GMemberPtr> members;
  for (const auto& [id, member] : guild.Members()) members.emplace_back(member);
  // Negated values put the highest first: with 500 points each, office 3 comes before office 1, as
  // -3 is less than -1. Glory and then the id settle what is still equal, since this sort does not
  // keep equal elements in order.
  std::ranges::sort(members, {}, [&guild](const GMemberPtr& member) {
    return std::tuple(-member->GuildPoint(), -guild.GetFuncOfMember(member->UserId()),
                      -member->Glory(), member->Id());
  });
  rows_.Show(std::move(members), true);
}
