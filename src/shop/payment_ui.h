#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/plain_dialog_ui.h"
#include "framework/kit/list_rows.h"

// A pack of cash, as the server's list describes it.
class PaymentCell : public TableViewCell {
 public:
  void Show(const std::string& packId);
  Ref<ui::Image> heap;
  Ref<ui::Label> PackName, PackCash, PackCashBonus;
};

// What packs of cash there are; red envelopes are exchanged here, too.
class PaymentUI : public PlainDialogUI {
 public:
  void Show(std::function<void()> onClose) override;
  void ShowExchange();
  void OnCreated() override;

  Ref<TableView> m_tableView;
  Ref<PaymentCell> m_cellTemplate;
  Ref<Object> empty;

 private:
  ListRows<std::string, PaymentCell> rows_;
};

class HungBaoCashExchangeUI : public UIController {
 public:
  void Show(std::function<void()> onClose);
  void Exchange();
  void OnCreated() override;

  std::function<void(int32_t amount)> OnExchange;
  Ref<CountEntry> inputCash;
  Ref<ui::Label> hungbaoText;

 private:
  void Refresh();

  int64_t owned_ = 0;  // when it opened
};
