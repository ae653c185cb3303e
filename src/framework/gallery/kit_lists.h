#pragma once

#include <functional>

#include "framework/kit/coin_shop.h"
#include "framework/kit/ranking_list.h"
#include "framework/ui_controller.h"
#include "models/arena.h"

// A shop for coins, with the arena's goods.
class KitShopUI : public UIController {
 public:
  void Show() override;
  Ref<CoinShop> shop;
};

// Two rankings; the second one comes a moment later, as from a server.
class KitRankingLine : public TableViewCell {
 public:
  Ref<ui::Label> rank, who, power;
};

class KitRankingUI : public UIController {
 public:
  void Show() override;
  void ShowRanking(int ranking) { rankings_.Show(ranking); }

  Ref<TableView> list;
  Ref<KitRankingLine> lineTemplate;
  Ref<Object> empty;

 private:
  RankingList<models::TopRecord> rankings_;
};
