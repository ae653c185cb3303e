/*
 * Fills the boss's reward and shop tabs from the game's tables and fetches the result of the last
 * fight when asked. Each tab builds its content the first time it becomes active and keeps it
 * afterwards, while the leaderboard is requested anew at each call.
 */
#include "wars/binhloan/binh_loan_ui.h"

#include "calls/boss.h"
#include "data/rules/resources.h"
#include "framework/item_texts.h"
#include "framework/opening.h"
#include "messages/boss.h"
#include "models/arena.h"
#include "platform/core/object.h"
#include "tables/battles.h"
#include "wars/binhloan/binh_loan_dialogs.h"

UI_BIND(BinhLoanTabReward, rewardAtkBoss, rewardKillBoss, rewardRank)
UI_BIND(BinhLoanTabShop, shop)
UI_BIND(BinhLoanUI, tabStrip, ShowLastDmgLeaderboard, Close)

// The tables don't change while the game runs.
void BinhLoanTabReward::OnSwitch(bool active) {
  // The exchange is reached only when the tab is active, so a switch away from it doesn't use up
  // the single filling.
  if (!active || std::exchange(initialized, true)) return;
  // The map puts the rows in order of their ids, whatever order the table has.
  std::map<int32_t, std::vector<int32_t>> attacks;
  for (const auto& row : tables::BinhLoanAttackRewardInfo::mapInfo) {
    attacks[row.id] = {row.Reward.begin(), row.Reward.end()};
  }
  std::vector<std::vector<int32_t>> all;
  all.reserve(attacks.size());
  for (auto& [id, reward] : attacks) all.push_back(std::move(reward));
  rewardAtkBoss->Show(all);

  std::map<int32_t, const tables::BinhLoanTopRewardInfo*> ranks;
  for (const auto& row : tables::BinhLoanTopRewardInfo::mapInfo) ranks[row.id] = &row;
  // Row 0 is the prize for the last blow. Taking it out leaves the places, so the first strip
  // below gets the lowest remaining id.
  if (const auto killer = ranks.extract(0)) rewardKillBoss->Show(killer.mapped()->Reward);
  auto rank = ranks.begin();
  for (const Ref<RewardStrip> rewards : rewardRank) {
    // With three places and five strips, the last two strips have their parents hidden, frame
    // included. Places beyond the number of strips aren't shown.
    const bool there = rank != ranks.end();
    rewards->GetObject().Parent()->SetActive(there);
    if (there) rewards->Show((rank++)->second->Reward);
  }
}

void BinhLoanTabShop::OnSwitch(bool active) {
  if (!active || std::exchange(initialized, true)) return;
  const auto offers = [] {
    return CoinShop::OffersOf(
        tables::ShopBinhLoanInfo::mapInfo, [](const tables::ShopBinhLoanInfo& row) {
          // Only the first entry of the row's reward is offered; it gives the offer both its name
          // and its goods.
          const RewardTuple goods{row.Reward[0].begin(), row.Reward[0].size()};
          return CoinOffer{.id = row.id,
                           .name = UIHelper::GetGoodsName(goods),
                           .resource = resource::kBinhLoanCoins,
                           .price = row.Price,
                           .reward = goods};
        });
  };
  shop->Open({.coin = resource::kBinhLoanCoins,
              .offers = offers,
              .buy = [](const CoinOffer& offer, int32_t count, int32_t, CoinShop::Bought bought) {
                // The shop's callback goes along with the request, so the answer reports straight
                // to the shop.
                NET_BinhLoanBuyItem(offer.id, count, bought);
              }});
}

void BinhLoanUI::Show() {
  tabStrip->Show(0);
}

void BinhLoanUI::ShowLastDmgLeaderboard() {
  NET_BinhLoanFetchLastLeaderboard(
      [](const std::shared_ptr<FetchBinhLoanLastLeaderboardResponse>& reply) {
        // A failed request opens nothing.
        if (!reply->Success()) return;
        OpenScreen<BinhLoanResultUI>(
            BinhLoanResultUI::Fight{.spawner = reply->SpawnerName,
                                    .killer = reply->KillerName,
                                    .started_at = reply->StartAt,
                                    .finished_at = reply->FinishedAt,
                                    .leaderboard = reply->Top->CopyValues()});
      });
}
