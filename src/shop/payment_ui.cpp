/*
 * Lists the packs of cash and runs the dialog that exchanges red envelopes for cash.
 * PaymentUI::Show sorts the pack ids, cuts them into rows as wide as the cell template, and hands
 * them to packs_, whose fill function from OnCreated draws them. The exchange dialog works from a
 * count taken when it opens, but tests the amount against the player's current count before it
 * asks.
 */
#include "shop/payment_ui.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <limits>
#include <utility>

#include "calls/shops.h"
#include "data/cash_packs.h"
#include "data/player/player.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "texts/common.h"
#include "texts/shop.h"

UI_BIND(PaymentCell, pack, PackName, PackCash, PackCashBonus)
UI_BIND(PaymentRow, cells)
UI_BIND(PaymentUI, m_tableView, m_cellTemplate, empty, exchanges, ShowExchange)
UI_BIND(HungBaoCashExchangeUI, inputCash, hungbaoText, btnExchange, Exchange, Close)

using StringHelper::FormatNumberDecimal;

namespace {

std::string Field(const std::string& packId, const char* key) {
  return std::string(cash_packs::mNativePacks[packId][key].Text());
}
// Text that does not start with a number gives 0, and reading stops at the first character that is
// not a digit.
int64_t Number(const std::string& packId, const char* key) {
  return std::strtoll(Field(packId, key).c_str(), nullptr, 10);
}

// What a request can name of the player's red envelopes: it has 32 bits.
int32_t Exchangeable() {
  // The limit is applied before the cast: 3,000,000,000 envelopes give 2,147,483,647, not a
  // wrapped number.
  constexpr int64_t kMost = std::numeric_limits<int32_t>::max();
  return static_cast<int32_t>(std::min(kMost, Player().Game().HungBao()));
}

}  // namespace

void PaymentCell::Show(const std::string& packId) {
  PackName->SetText(Field(packId, "name"));
  const int64_t cash = Number(packId, "cash"), amount = Number(packId, "amount");
  // An amount of 1200 with cash of 1000 shows "+200"; equal numbers hide the whole bonus group.
  const int64_t bonus = amount - cash;
  PackCash->SetText(FormatNumberDecimal(cash));
  PackCashBonus->SetText(bonus == 0 ? "" : text::Format("+{0}", FormatNumberDecimal(bonus)));
  PackCashBonus->GetObject().Parent()->SetActive(bonus != 0);
  // Twice as much fills the next larger one: from a purse to a store.
  const int size = std::bit_width(static_cast<uint64_t>(std::max<int64_t>(0, amount / 100)));
  pack->SetSprite(text::Format("jade-pack-{0}", std::clamp(size, 1, 6)));
}

void PaymentUI::OnCreated() {
  const auto fill = [](PaymentRow& row, const std::vector<std::string>& packs) {
    for (int i = 0; i < row.cells.Count(); ++i) {
      // The last row may hold fewer packs than it has cells; the spare cells are hidden.
      const bool there = std::cmp_less(i, packs.size());
      row.cells[i]->SetShown(there);
      if (there) row.cells[i]->Show(packs[static_cast<size_t>(i)]);
    }
  };
  packs_.Bind(*m_tableView, *m_cellTemplate, fill, empty.Get());
}

void PaymentUI::Show() {
  std::vector<std::string> packs;
  packs.reserve(cash_packs::mNativePacks.size());
  for (const auto& [id, pack] : cash_packs::mNativePacks) packs.push_back(id);
  // The negated amount puts the largest pack first, and the id settles ties, so equal packs keep a
  // fixed order.
  std::ranges::sort(packs, {},
                    [](const std::string& id) { return std::pair(-Number(id, "amount"), id); });
  std::vector<std::vector<std::string>> rows;
  for (std::string& pack : packs) {
    // Seven packs with three cells to a row become rows of 3, 3 and 1. The test for empty must
    // come first, as back() needs a row.
    if (rows.empty() || std::cmp_equal(rows.back().size(), m_cellTemplate->cells.Count())) {
      rows.emplace_back();
    }
    rows.back().push_back(std::move(pack));
  }
  packs_.Show(std::move(rows));
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Game()}; },
      [this] { exchanges->SetEnableButton(Exchangeable() > 0); });
}

void PaymentUI::ShowExchange() {
  OpenScreen<HungBaoCashExchangeUI>();
}

// --- Red envelopes ---

void HungBaoCashExchangeUI::OnCreated() {
  inputCash->change.Add(this, [this](int64_t) { Refresh(); });
}

void HungBaoCashExchangeUI::Show() {
  owned_ = Player().Game().HungBao();
  inputCash->SetRange(0, Exchangeable());
  inputCash->SetValue(0);
  // Called directly, so that the label and the button are right even if setting the value raises
  // no change.
  Refresh();
}

void HungBaoCashExchangeUI::Refresh() {
  hungbaoText->SetText(FormatNumberDecimal(owned_ - inputCash->Value()));
  btnExchange->SetEnableButton(inputCash->Value() > 0);
}

void HungBaoCashExchangeUI::Exchange() {
  const auto amount = static_cast<int32_t>(inputCash->Value());
  // The count may have fallen since Show set the range, so the amount is tested again.
  if (amount <= 0 || amount > Exchangeable()) return;
  // The amount is captured by value because the request runs after this method has returned; the
  // count sent with it is read only then.
  AskThenRequest(
      {.title = texts::Notice(),
       .message = texts::ExchangeQuestion(amount, amount),
       .request = [amount](auto answered) { NET_ExchangeCash(Exchangeable(), amount, answered); },
       .closes = this});
}
