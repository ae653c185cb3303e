#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/plain_dialog_ui.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/cell_rows.h"
#include "platform/json/json.h"

// A pack of cash, as the server's list describes it.
class PaymentCell : public Component {
 public:
  void Show(const std::string& packId);
  Ref<ui::Image> pack;
  Ref<ui::Label> PackName, PackCash, PackCashBonus;
};

class PaymentRow : public TableViewCell {
 public:
  Refs<PaymentCell> cells;
};

// What packs of cash there are; red envelopes are exchanged here, too.
class PaymentUI : public PlainDialogUI {
 public:
  static inline std::map<std::string, json::Value> mNativePacks;  // by id, as the server has them

  void Show(std::function<void()> onClose) override;
  void ShowExchange();
  void OnCreated() override;

  Ref<TableView> m_tableView;
  Ref<PaymentRow> m_cellTemplate;
  Ref<Object> empty;

 private:
  CellRows<std::string, PaymentRow> packs_;
};

class HungBaoCashExchangeUI : public UIController {
 public:
  void Show(std::function<void()> onClose);
  void Exchange();
  void OnCreated() override;

  std::function<void(int32_t amount)> OnExchange;
  Ref<CountEntry> inputCash;
  Ref<ui::Label> hungbaoText;
  Ref<GrayscaleButton> btnExchange;

 private:
  void Refresh();

  int64_t owned_ = 0;  // when it opened
};
