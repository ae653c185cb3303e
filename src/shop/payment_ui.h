#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"

// A pack of cash, as the server's list describes it.
class PaymentCell : public Component {
 public:
  void Show(const std::string& packId);
  Ref<ui::Image> pack;
  Ref<ui::Label> PackName, PackCash, PackCashBonus;
};

// Packs beside each other.
class PaymentRow : public TableViewCell {
 public:
  Refs<PaymentCell> cells;
};

// What packs of cash there are; red envelopes are exchanged here, too.
class PaymentUI : public UIController {
 public:
  void Show() override;
  void ShowExchange();
  void OnCreated() override;

  Ref<TableView> m_tableView;
  Ref<PaymentRow> m_cellTemplate;
  Ref<Object> empty;
  Ref<GrayscaleButton> exchanges;

 private:
  ListRows<std::vector<std::string>, PaymentRow> packs_;
};

class HungBaoCashExchangeUI : public UIController {
 public:
  void Show() override;
  void Exchange();
  void OnCreated() override;

  Ref<CountEntry> inputCash;
  Ref<ui::Label> hungbaoText;
  Ref<GrayscaleButton> btnExchange;

 private:
  void Refresh();

  int64_t owned_ = 0;  // red envelopes when the dialog opened
};
