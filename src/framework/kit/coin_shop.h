#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/common_ui/buy_shop_item_ui.h"
#include "framework/common_ui/gift_view.h"
#include "framework/common_ui/item_view.h"
#include "framework/kit/cell_rows.h"
#include "framework/kit/countdown_label.h"
#include "models/forward/mail.h"
#include "protocol/sync/sync_object.h"

// What a shop sells, for how much, and how often still.
struct CoinOffer {
  static constexpr int32_t kNoLimit = -1;
  static constexpr int32_t kNotForSale = -2;

  int32_t id = 0;
  std::string name;
  int32_t resource = 0;
  int32_t price = 0;
  int32_t left = kNoLimit;
  RewardTuple reward;

  bool CanBeBought() const { return left > 0 || left == kNoLimit; }
  // How often it can still be bought. A `limit` of 0 is none.
  static int32_t Left(int32_t limit, int32_t bought) {
    return limit == 0 ? kNoLimit : std::max(0, limit - bought);
  }
};

class GuildShopCell : public Component {
 public:
  void Show(const CoinOffer& offer);

  int32_t ShopId = 0;
  Ref<ui::Label> goods, numPurchaseAvailable;
  Ref<ItemView> cost;
  Ref<GiftView> item;
};

class GuildShopRow : public TableViewCell {
 public:
  std::string_view reuseIdentifier() const override {
    return cells.Count() == 3 ? "three" : "four";
  }

  Refs<GuildShopCell> cells;
};

// A shop that sells for a coin of its own: the player's coins, the goods in rows, the question how
// many, and how long it takes until the limits begin anew. A whole shop is a row such as this:
//
//   const CoinShop::Goods kGoods = {
//       .coin = 42,
//       .offers = [] { return CoinShop::OffersOf(tables::ArenaShopInfo::mapInfo, OfferOf); },
//       .buy = [](const CoinOffer& offer, int32_t count, int32_t cost, CoinShop::Bought bought) {
//         NET_ArenaBuyItem(offer.id, count, cost, bought);
//       }};
//   shop->Open(kGoods);
class CoinShop : public Component {
 public:
  // Takes the answer: shows what was bought and closes the question. A refusal leaves it open.
  struct Bought {
    Ref<BuyShopItemUI> question;
    std::shared_ptr<const void> held = lost_answers::Await(question.Get());
    template <class Reply>
    void operator()(const Reply& reply) const {
      if (reply->Success()) Done(reply->Reward);
    }
    void Done(const Shared<const models::Gift>& reward) const;
  };
  struct Goods {
    int32_t coin = 0;
    std::function<std::vector<CoinOffer>()> offers;
    std::function<void(const CoinOffer& offer, int32_t count, int32_t cost, Bought bought)> buy;
  };

  void Open(Goods goods);
  void ShowBuyItem(GuildShopCell& shopItem);
  void OnLateFrame() override { offers_.FitScreen(); }

  template <class Table, class OfferOf>
  static std::vector<CoinOffer> OffersOf(const Table& table, OfferOf offer_of) {
    std::vector<CoinOffer> offers;
    offers.reserve(table.size());
    for (const auto& row : table) offers.push_back(offer_of(row));
    return offers;
  }

  Ref<ItemView> coins;
  Maybe<CountdownLabel> timer;  // until the server's midnight
  Ref<TableView> m_tableView;
  Ref<GuildShopRow> m_cellTemplate;
  Maybe<GuildShopRow> threes;

 private:
  void Refresh();

  Goods goods_;
  CellRows<CoinOffer, GuildShopRow> offers_;
};
