/*
 * Declares the festival window with the views that its layout binds by name. The public methods
 * are what the framework and the buttons call, and both buttons end in Call.
 */
#pragma once

#include "events/chieuhien/chieu_hien_reward_cell.h"
#include "framework/common_ui/item_view.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/treasures.h"
#include "framework/ui_controller.h"
#include "models/forward/mail.h"
#include "protocol/sync/sync_object.h"

// The heroes of one kingdom (event 38), called for cash. Ten at once are cheaper now and then.
class AnhHungHoiTuEventUI : public UIController {
 public:
  void Show() override;
  void Chieux1();
  void Chieux10();

  Ref<Treasures> gifts;
  Ref<CountdownLabel> timer;
  Ref<ui::Label> heroGoalCardText, eventInfoText, drawsText;
  Refs<ui::Image> promotionHeroImages, cards;  // each on its card
  Ref<Object> objSaleOffChieu10;
  Refs<ui::Label> saleOffChieu10PercentTexts;
  // fullPriceOfTen shows the regular price beside the reduced one in costx10, and only while a
  // reduction is left.
  Ref<ui::Label> saleOffChieu10Inc, saleOffRemainingInfoText, saleOffRemainingCountText,
      fullPriceOfTen;
  Ref<ItemView> costx1, costx10;
  Ref<ui::Button> one, ten;
  Ref<TableView> m_tableView;
  Ref<ChieuHienRewardCell> m_cellTemplate;

 private:
  void Refresh();
  // Static, because it works on the player's model alone. `cash` is the price for the whole call,
  // not for one hero.
  static void Call(int32_t count, int32_t cash);

  // Must be bound in Show before Refresh gives it rows.
  ListRows<Shared<const models::Gift>, ChieuHienRewardCell> goals_;
};
