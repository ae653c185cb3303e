#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/gift_view.h"
#include "framework/ui_controller.h"

// How much the buyer has of what the shop takes.
class IBuyShopItemDataSource {
 public:
  virtual ~IBuyShopItemDataSource() = default;
  virtual int64_t GetAvailableCash(int32_t costType) = 0;
};

// How many to buy, and what they cost together. Prices may rise from piece to piece.
class BuyShopItemUI : public UIController, public IBuyShopItemDataSource {
 public:
  // The question stays open until the server has agreed: CloseOnSuccess(question).
  using OnBuyItem = std::function<void(BuyShopItemUI& question, int32_t count, int32_t cost)>;
  static constexpr int32_t kNoLimit = -1;

  struct Goods {
    std::string name;
    RewardTuple reward;
    int32_t resource = 0;  // what is paid with
    std::vector<int32_t>
        prices;               // of the first piece, the second ...; the last one is for all others
    int32_t bought = 0;       // earlier pieces, whose prices no longer count
    int32_t most = kNoLimit;  // pieces at once
    IBuyShopItemDataSource* purse = nullptr;  // none: what the player has
  };
  void Show(Goods goods, OnBuyItem onBuyItem);
  // For what grows dearer: `offer` tells at every moment what the next piece costs.
  void Show(std::function<Goods()> offer, OnBuyItem onBuyItem);
  void Show(int32_t shopId, OnBuyItem onBuyItem);
  void ConfirmBuy();

  int64_t GetCostCash(int64_t count) const;
  int64_t GetAvailableCash(int32_t costType) override;

  Ref<ui::Label> itemName, use;  // what it is, and what it does
  Ref<ItemView> itemCash;
  Ref<GiftView> giftView;
  Ref<CountEntry> inputCount;
  Ref<ui::Button> btnBuy;

  void OnCreated() override;

 protected:
  void OnUIRefresh() override;

 private:
  int32_t MostCount(int32_t limit) const;  // whose price fits into a request
  void RefreshCount();

  Goods goods_;
  std::function<Goods()> offer_;
  OnBuyItem on_buy_item_;
};
