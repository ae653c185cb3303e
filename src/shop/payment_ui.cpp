#include "shop/payment_ui.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <limits>

#include "calls/shops.h"
#include "data/player/player_model.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/string_helper.h"
#include "framework/windows.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "texts/common.h"
#include "texts/shop.h"

UI_BIND(PaymentCell, pack, PackName, PackCash, PackCashBonus)
UI_BIND(PaymentRow, cells)
UI_BIND(PaymentUI, m_tableView, m_cellTemplate, empty, ShowExchange)
UI_BIND(HungBaoCashExchangeUI, inputCash, hungbaoText, btnExchange, Exchange, Close)

using StringHelper::FormatNumberDecimal;

namespace {

const bool kWindow = RegisterWindow<PaymentUI>("PaymentUI");

std::string Field(const std::string& packId, const char* key) {
  return std::string(PaymentUI::mNativePacks[packId][key].Text());
}
int64_t Number(const std::string& packId, const char* key) {
  return std::strtoll(Field(packId, key).c_str(), nullptr, 10);
}

// What a request can name of the player's red envelopes: it has 32 bits.
int32_t Exchangeable() {
  constexpr int64_t kMost = std::numeric_limits<int32_t>::max();
  return static_cast<int32_t>(std::min(kMost, Player().Game().HungBao()));
}

}  // namespace

void PaymentCell::Show(const std::string& packId) {
  PackName->SetText(Field(packId, "name"));
  PackCash->SetText(Field(packId, "cash"));
  const int64_t amount = Number(packId, "amount");
  const int64_t bonus = amount - Number(packId, "cash");
  PackCashBonus->GetObject().Parent()->SetActive(bonus != 0);
  PackCashBonus->SetText(text::Format("+{0}", FormatNumberDecimal(bonus)));
  // Twice as much fills the next larger one: from a purse to a store.
  const int size = std::bit_width(static_cast<uint64_t>(std::max<int64_t>(0, amount / 100)));
  pack->SetSprite(text::Format("jade-pack-{0}", std::clamp(size, 1, 6)));
}

void PaymentUI::OnCreated() {
  packs_.Bind(
      *m_tableView, *m_cellTemplate,
      [](PaymentCell& cell, const std::string& id) { cell.Show(id); }, empty.Get());
}

void PaymentUI::Show(std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  std::vector<std::string> packs;
  for (const auto& [id, pack] : PaymentUI::mNativePacks) packs.push_back(id);
  std::ranges::sort(packs, {},
                    [](const std::string& id) { return std::pair(-Number(id, "amount"), id); });
  packs_.Show(std::move(packs));
}

void PaymentUI::ShowExchange() {
  GameUI::Instance().Open<HungBaoCashExchangeUI>(
      "UI/HungBaoCashExchangeUI", [](HungBaoCashExchangeUI& dialog, std::function<void()> close) {
        dialog.Show(std::move(close));
        dialog.OnExchange = [&dialog](int32_t amount) {
          if (amount <= 0 || amount > Exchangeable()) return;
          GameUI::Instance().ShowMessageAction(
              texts::Notice(), texts::ExchangeQuestion(amount, amount),
              [](MessageActionUI& question) {
                question.SetNameActions({texts::Agree()});
                question.SetNameCancel(texts::Cancel());
              },
              [amount, shown = Ref<HungBaoCashExchangeUI>(&dialog)](MessageActionUI& question,
                                                                    int) {
                NET_ExchangeCash(Exchangeable(), amount,
                                 WhileAlive(&question, [&question, shown](bool ok) {
                                   if (!ok) return;
                                   question.Cancel();
                                   if (shown) shown->Close();
                                 }));
              });
        };
      });
}

// --- Red envelopes ---

void HungBaoCashExchangeUI::OnCreated() {
  inputCash->change.Add(this, [this](int64_t) { Refresh(); });
}

void HungBaoCashExchangeUI::Show(std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  owned_ = Player().Game().HungBao();
  inputCash->SetRange(0, Exchangeable());
  inputCash->SetValue(0);
  Refresh();
}

void HungBaoCashExchangeUI::Refresh() {
  hungbaoText->SetText(FormatNumberDecimal(owned_ - inputCash->Value()));
  btnExchange->SetEnableButton(inputCash->Value() > 0);
}

void HungBaoCashExchangeUI::Exchange() {
  if (OnExchange) OnExchange(static_cast<int32_t>(inputCash->Value()));
}
