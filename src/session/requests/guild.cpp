/*
 * Keeps the guild data in PlayerModel in step with the server: fetching and creating hand over the
 * guild from the answer, and quitting has the model drop it, each before the caller is told.
 * Donating checks the player's means first and asks before cash is spent.
 */
#include "session/requests/guild.h"

#include "calls/guild.h"
#include "data/player/player_model.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/ui_helper.h"
#include "messages/guild.h"
#include "models/guild.h"
#include "tables/guild.h"
#include "texts/launch.h"

namespace {

// Brings the guild's data from an answer to the player's model.
template <class Reply>
OnReply<Reply> KeepGuild(OnSuccess onResponse) {
  // The model comes first, so a screen that redraws in its callback finds the new guild. A refused
  // answer leaves the model as it was.
  return [onResponse = std::move(onResponse)](const std::shared_ptr<Reply>& reply) {
    if (reply->Success()) PlayerModel::Instance().SyncGuildData(reply->Guild);
    if (onResponse) onResponse(reply->Success());
  };
}

}  // namespace

void NET_FetchGuildData(OnSuccess onResponse, bool showLoading) {
  const models::Guild& guild = Player().GuildData();
  // Without a guild the version goes out as 0, whatever DataVersion still says.
  const int64_t version = guild.Id() == 0 ? 0 : guild.DataVersion();
  // With `sync` off the general merge is skipped, and KeepGuild alone brings the data over.
  Ask(FetchMyGuildRequest::Create(static_cast<int32_t>(version)),
      KeepGuild<FetchMyGuildResponse>(std::move(onResponse)),
      {.showLoading = showLoading, .sync = false});
}

void NET_CreateGuild(const std::string& guildName, int32_t guildType, OnSuccess onResponse) {
  Ask(CreateGuildRequest::Create(guildName, guildType, stock::GetPrice(stock::price::kGuild)),
      KeepGuild<CreateGuildResponse>(std::move(onResponse)));
}

void NET_QuitGuild(OnSuccess onResponse) {
  Ask(QuitGuildRequest::Create(), [onResponse = std::move(onResponse)](bool success) {
    if (success) PlayerModel::Instance().QuitQuild();
    if (onResponse) onResponse(success);
  });
}

void NET_GuildDonate(int32_t donateId, OnSuccess onResponse, bool needCheck) {
  const tables::LMDonationInfo* donation = tables::LMDonationInfo::mapInfo.Find(donateId);
  // Neither this return nor those for too little cash or gold call `onResponse`, so a caller must
  // not wait for it.
  if (donation == nullptr) return;
  if (needCheck) {
    RequestSender& sender = RequestSender::Get();
    if (donation->NeedCash > 0 && !sender.CheckCash(donation->NeedCash)) return;
    if (donation->NeedGold > 0 &&
        !UIHelper::CheckRequireResources(donation->NeedGold, stock::GetResource(resource::kGold),
                                         resource::kGold, true)) {
      return;
    }
    if (donation->NeedCash > 0) {
      // The question follows both checks, so nobody is asked about a donation that can't be paid.
      // For 20 cash and no gold, the first pass checks the 20 and asks; the confirmed one has
      // `needCheck` false and goes straight to Ask. A donation in gold alone never enters this
      // branch.
      return sender.ConfirmCash(
          donation->NeedCash, DonateGuildRequest::kCommand, texts::DonateTitle.id,
          [donateId, onResponse] { NET_GuildDonate(donateId, onResponse, false); });
    }
  }
  Ask(DonateGuildRequest::Create(donateId), std::move(onResponse));
}
