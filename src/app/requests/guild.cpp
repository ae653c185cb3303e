/*
 * Sends the guild requests and brings their results into the player's model and the first page of
 * guilds kept in GameFlow. Answers that carry guild data pass through KeepGuild, which syncs on
 * success and only then tells the caller. A refusal leaves the model as it was.
 */
#include "app/requests/guild.h"

#include "app/game_flow.h"
#include "calls/guild.h"
#include "data/client_texts.h"
#include "data/rules/resources.h"
#include "framework/ui_helper.h"
#include "messages/guild.h"
#include "models/guild.h"
#include "models/player.h"
#include "tables/guild.h"

namespace {

// Brings the guild's data from an answer to the player's model.
template <class Reply>
OnReply<Reply> KeepGuild(OnSuccess onResponse) {
  return [onResponse = std::move(onResponse)](const std::shared_ptr<Reply>& reply) {
    if (reply->Success()) PlayerModel::Instance().SyncGuildData(reply->Guild);
    if (onResponse) onResponse(reply->Success());
  };
}

}  // namespace

void NET_FetchGuildData(OnSuccess onResponse) {
  const models::Guild& guild = PlayerModel::Instance().GuildData();
  // A stored version counts only together with a guild: id 5 with version 37 sends 37, but id 0
  // sends 0 whatever version is left over.
  const int64_t version = guild.Id() == 0 ? 0 : guild.DataVersion();
  Ask(FetchMyGuildRequest::Create(static_cast<int32_t>(version)),
      KeepGuild<FetchMyGuildResponse>(std::move(onResponse)), {.sync = false});
}

void NET_FetchFirstGuilds(OnSuccess onResponse) {
  constexpr int32_t kAPage = 6;
  NET_FetchGuildList(0, kAPage, [onResponse = std::move(onResponse)](const auto& reply) {
    // The page is built aside and moved in whole, and a failed fetch keeps the earlier one.
    // `count` comes from BoardSize, not from the number of guilds listed in this answer.
    if (reply->Success()) {
      GameFlow::GuildPage page{.count = reply->BoardSize};
      for (const auto& guild : *reply->ListGuild) page.guilds.emplace_back(guild);
      GameFlow::Instance().FirstGuilds = std::move(page);
    }
    if (onResponse) onResponse(reply->Success());
  });
}

void NET_CreateGuild(const std::string& guildName, int32_t guildType, OnSuccess onResponse) {
  constexpr int32_t kPrice = 12;
  Ask(CreateGuildRequest::Create(guildName, guildType, PlayerModel::Instance().GetPrice(kPrice)),
      KeepGuild<CreateGuildResponse>([onResponse = std::move(onResponse)](bool success) {
        // The kept page was fetched before this guild existed, so it is dropped rather than shown
        // without it.
        if (success) GameFlow::Instance().FirstGuilds.reset();
        if (onResponse) onResponse(success);
      }));
}

void NET_QuitGuild(OnSuccess onResponse) {
  Ask(QuitGuildRequest::Create(), [onResponse = std::move(onResponse)](bool success) {
    // The guild is left in the model only once the server has agreed, and before the caller hears
    // of it.
    if (success) PlayerModel::Instance().QuitQuild();
    if (onResponse) onResponse(success);
  });
}

// An unknown id or a failed check returns without calling `onResponse`, so a caller mustn't count
// on hearing back. A donation of 500 gold and no cash is checked and sent at once. One that needs
// 20 cash is checked, then confirmed, and the confirmation calls again with `needCheck` false.
void NET_GuildDonate(int32_t donateId, OnSuccess onResponse, bool needCheck) {
  const tables::LMDonationInfo* donation = tables::LMDonationInfo::mapInfo.Find(donateId);
  if (donation == nullptr) return;
  if (needCheck) {
    RequestRoad& road = RequestRoad::Get();
    if (donation->NeedCash > 0 && !road.CheckCash(donation->NeedCash)) return;
    if (donation->NeedGold > 0 &&
        !UIHelper::CheckRequireResources(donation->NeedGold,
                                         PlayerModel::Instance().GetResource(resource::kGold),
                                         resource::kGold, true)) {
      return;
    }
    if (donation->NeedCash > 0) {
      return road.ConfirmCash(
          donation->NeedCash, DonateGuildRequest::kCommand, texts::DonateTitle.id,
          [donateId, onResponse] { NET_GuildDonate(donateId, onResponse, false); });
    }
  }
  Ask(DonateGuildRequest::Create(donateId), std::move(onResponse));
}
