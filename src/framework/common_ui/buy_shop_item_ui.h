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
  using OnBuyItem = std::function<void(int32_t count, int32_t cost)>;
  static constexpr int32_t kNoLimit = -1;

  void ShowBuyItem(int32_t shopId, OnBuyItem onBuyItem, std::function<void()> onClose);
  // The i-th piece costs unitCash[startCashIdx + i], those beyond the list its last price.
  void ShowBuyItem(const std::string& name, std::vector<int32_t> unitCash, int32_t startCashIdx,
                   int32_t costType, int32_t maxAmount, IBuyShopItemDataSource& source,
                   OnBuyItem onBuyItem, std::function<void()> onClose, RewardTuple reward);
  void ConfirmBuy();

  int64_t GetCostCash(int64_t count) const;
  int64_t GetAvailableCash(int32_t costType) override;

  Ref<ui::Label> itemName;
  Ref<ItemView> itemCash;
  Ref<GiftView> giftView;
  Ref<CountEntry> inputCount;
  Ref<ui::Button> btnBuy;

  void OnCreated() override;

 private:
  int32_t MostCount(int32_t limit) const;
  void RefreshCount();

  std::vector<int32_t> cash_per_unit_;
  int32_t start_cash_ = 0;
  int32_t cost_type_ = 0;
  IBuyShopItemDataSource* source_ = nullptr;
  OnBuyItem on_buy_item_;
};
