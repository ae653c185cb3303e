#include "social/guild/guild_shop_ui.h"

#include <algorithm>

#include "calls/guild.h"
#include "data/player/player_model.h"
#include "framework/common_ui/buy_shop_item_ui.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/kit/model_watch.h"
#include "framework/windows.h"
#include "messages/guild.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "tables/guild.h"

UI_BIND(GuildShopCell, numPurchaseAvailable, cost, item)
UI_BIND(GuildShopRow, cells)
UI_BIND(GuildShopUI, timer, coins, m_tableView, m_cellTemplate, ShowBuyItem, Close)

namespace {

const bool kWindow = RegisterWindow<GuildShopUI>("GuildShopUI");
constexpr int32_t kCoins = 41;

int32_t Left(const tables::LMShopInfo& offer) {
  return std::max(0, offer.DailyLimit - PlayerModel::Instance().GetDailyBoughtGuildItem(offer.id));
}

}  // namespace

void GuildShopCell::Show(const Offer& offer) {
  GetObject().SetActive(true);
  ShopId = offer.id;
  numPurchaseAvailable->GetObject().Parent()->SetActive(offer.left >= 0);
  numPurchaseAvailable->SetText(text::Format("{0}", offer.left));
  cost->ShowResourceCost(offer.resource, offer.price, offer.available);
  item->ShowGift(offer.reward);
}

void GuildShopUI::Show(std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  shopData.clear();
  for (const tables::LMShopInfo& offer : tables::LMShopInfo::mapInfo) shopData.push_back(offer.id);
  std::ranges::sort(shopData, {}, [](int32_t id) {
    return std::pair(tables::LMShopInfo::mapInfo[id].Priority, id);
  });
  m_tableView->SetDataSource(this);
  ModelWatch::On(*this).Watch(
      [](PlayerModel& player) {
        return ModelWatch::Objects{&player.Communication(), &player.Game()};
      },
      [this] { Refresh(); });
}

void GuildShopUI::Refresh() {
  const PlayerModel& player = PlayerModel::Instance();
  if (player.Communication().GuildId() == 0) return Close();
  coins->ShowResource(kCoins, player.GetResourceAvailable(kCoins));
  timer->SetEnd(player.Game().NextMidnightAt());
  m_tableView->ReloadVisible();
}

void GuildShopUI::ShowBuyItem(GuildShopCell& shopItem) {
  const tables::LMShopInfo& offer = tables::LMShopInfo::mapInfo[shopItem.ShopId];
  if (Left(offer) <= 0) return;
  GameUI::Instance().Open<BuyShopItemUI>(
      "UI/BuyShopItemUI", [&offer](BuyShopItemUI& dialog, std::function<void()> close) {
        const auto buy = [&dialog, id = offer.id](int32_t count, int32_t) {
          NET_GuildBuyShop(id, count, WhileAlive(&dialog, [&dialog](const auto& reply) {
                             if (!reply->Success()) return;
                             GameUI::Instance().ShowRewards(reply->Reward);
                             dialog.Close();
                           }));
        };
        dialog.ShowBuyItem(GameAssets::GetLocalizeText(offer.Name), {offer.NeedXu}, 0, kCoins,
                           Left(offer), dialog, buy, std::move(close),
                           {offer.Reward.begin(), offer.Reward.size()});
      });
}

int GuildShopUI::GetNumberOfRowsForTableView(TableView&) {
  const int columns = m_cellTemplate->cells.Count();
  return (static_cast<int>(shopData.size()) + columns - 1) / columns;
}

float GuildShopUI::GetHeightForRowInTableView(TableView&, int) {
  return m_cellTemplate->GetObject().Place().Height();
}

TableViewCell* GuildShopUI::GetCellForRowInTableView(TableView& table, int row) {
  GuildShopRow& cells = *table.GetReusableCell(*m_cellTemplate);
  for (int i = 0; i < cells.cells.Count(); ++i) {
    const auto at = static_cast<size_t>(row) * static_cast<size_t>(cells.cells.Count()) +
                    static_cast<size_t>(i);
    if (at >= shopData.size()) {
      cells.cells[i]->ShowEmpty();
      continue;
    }
    const tables::LMShopInfo& offer = tables::LMShopInfo::mapInfo[shopData[at]];
    cells.cells[i]->Show({.id = offer.id,
                          .resource = kCoins,
                          .price = offer.NeedXu,
                          .available = PlayerModel::Instance().GetResourceAvailable(kCoins),
                          .left = offer.DailyLimit > 0 ? Left(offer) : -1,
                          .reward = {offer.Reward.begin(), offer.Reward.size()}});
  }
  return &cells;
}
