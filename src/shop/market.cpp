/*
 * Runs the market's two tabs and the window that sets a price. ShopTabMarket sends its filter and
 * page to the server, copies the answer into listRecords and draws from that; cells keep an index
 * into this list, by which a purchase finds its offer. ShopTabMerchant asks nothing and rebuilds
 * itself from the player's own models when they change. A piece chosen there passes through its
 * overview to ConfirmSellToMarketUI, which sends the offer and then closes both windows.
 */
#include "shop/market.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "calls/shops.h"
#include "data/player/player.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "items/equipment/equipment_view_ui.h"
#include "messages/shops.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/text/unicode.h"
#include "platform/ui/layout.h"
#include "session/connection.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/shop.h"

UI_BIND(MarketItemCell, equipCellUI, cash, seller, sellDate)
UI_BIND(MarketItemRow, itemCells)
UI_BIND(ShopTabMarket, tabToggles, typeSummary, toggleGroup, legend, dropdownKind, pager, empty,
        m_tableView, m_cellTemplate, NextPage, PrevPage, OnFilterChanged, OnTabChanged,
        SelectMarketCell)
UI_BIND(ShopTabMerchant, currentSellingCount, empty, objMaySell, objSellRequireLevel, m_tableView,
        m_cellTemplate, gridEquip, ShowHelp)
UI_BIND(ConfirmSellToMarketUI, piece, inputPrice, leastPrice, Confirm, Close)

using DataHelper::EquipPtr, DataHelper::Equips;

namespace {

// Leaves out offers without equipment, or with a kind that this client's tables don't hold.
bool IsKnown(const models::TradeRecord& offer) {
  return !offer.Equip().empty() && tables::EquipInfo::mapInfo.Contains(offer.Equip().EquipId());
}

}  // namespace

void MarketItemCell::ShowItem(int index, const TradePtr& record) {
  // SelectMarketCell looks the offer up by this index later.
  Index = index;
  // A null record hides the cell, as at the end of a last row that isn't full.
  SetShown(static_cast<bool>(record));
  if (!record) return;
  equipCellUI->ShowEquipment(record->Equip(), 0);
  // What he sells himself costs him nothing.
  if (record->OwnerId() == Player().Index().UserId()) {
    cash->ShowResource(resource::kCash, record->Price());
  } else {
    cash->ShowPrice(resource::kCash, record->Price());
  }
  // Not every kind of cell has a label for the seller.
  if (seller) seller->SetText(record->OwnerName());
  sellDate->SetText(UIHelper::LocalTime(record->CreateAt()));
}

// --- All offers ---

void ShopTabMarket::OnCreated() {
  empty->SetShown(false);  // until the server has answered
  summaryRecords.assign(10, 0);
  // ShowPage and the failure branch of Fetch index this list without a check, so it must keep its
  // length.
  summaryType.assign(6, 0);
  m_tableView->SetDataSource(this);
  if (Connection* line = Connection::Find()) {
    line->rejoined.Add(this, [this] {  // he may have bought what is listed
      // A hidden tab needs nothing here, since OnSwitch fetches when it is shown.
      if (IsEnabled()) RefreshCurrent();
    });
  }
}

void ShopTabMarket::OnSwitch(bool active) {
  if (!active) return;
  // The row height is worked out from the table's height, so the layout has to be settled before
  // rows are made.
  GetObject().Get<ui::LayoutGroup>()->SettleNow();
  RefreshCurrent();
}

void ShopTabMarket::Clean() {
  currentKind = currentType = currentPage = pageCount = 0;
  // Set silently, so that resetting the controls sends no request.
  dropdownKind->SetValueSilently(0);
  if (tabToggles.Count() > 0) tabToggles[0]->SetOnSilently(true);
  listRecords.clear();
}

// Only the answer turns the page: it may never come.
void ShopTabMarket::Fetch(int page) {
  UpdateFilterCount();
  const auto fetched = [this, page](const std::shared_ptr<FetchFromMarketResponse>& reply) {
    listRecords.clear();
    currentPage = page;
    if (reply->Success()) {
      for (const auto& record : *reply->ListRecord) {
        if (IsKnown(record)) listRecords.emplace_back(record);
      }
      summaryRecords.assign(reply->KindSummary->begin(), reply->KindSummary->end());
      // A list of another length is ignored and the old counts stay. The kinds may vary in number,
      // as their readers check the size.
      if (reply->GroupSummary->size() == summaryType.size()) {
        summaryType.assign(reply->GroupSummary->begin(), reply->GroupSummary->end());
      }
      // Rounded up: if a page held 8, 17 offers would make (17 + 7) / 8 = 3 pages.
      pageCount = (reply->BoardSize + kPageSize - 1) / kPageSize;
      // If page 2 was asked for and only two pages are left, this gives 1, and that page is
      // fetched instead. An answer for page 0 can't ask again, because the clamp leaves 0 as it
      // is.
      currentPage = std::clamp(page, 0, std::max(0, pageCount - 1));
      // What stood on the last page has been bought.
      if (listRecords.empty() && currentPage != page) return Fetch(currentPage);
    } else {  // nobody knows what there is
      // The kind comes from the dropdown and the list from the server, so the index is checked.
      if (std::cmp_less(currentKind, summaryRecords.size())) {
        summaryRecords[static_cast<size_t>(currentKind)] = 0;
      }
      summaryType[static_cast<size_t>(currentType)] = 0;
    }
    ShowPage();
  };
  NET_FetchMarket(currentKind, currentType, page, kPageSize, WhileAlive(this, fetched));
}

void ShopTabMarket::ShowPage() {
  UpdateFilterCount();
  for (int i = 0; i < typeSummary.Count(); ++i) {
    // There may be no more labels than summaryType has entries.
    const int32_t count = summaryType[static_cast<size_t>(i)];
    typeSummary[i]->SetShown(count > 0);
    typeSummary[i]->SetText(text::Format("{0}", count));
  }
  pager->Show(currentPage, pageCount);
  empty->SetShown(listRecords.empty());
  m_tableView->ReloadData();
}

// Each set with the number of its offers.
void ShopTabMarket::UpdateFilterCount() {
  // Kind 0 stands for all sets; the legend then takes the place of the type toggles.
  toggleGroup->SetActive(currentKind != 0);
  legend->SetActive(currentKind == 0);
  std::vector<std::string> entries = {
      texts::AllKinds(summaryRecords.empty() ? 0 : summaryRecords[0])};
  for (size_t kind = 1; kind < summaryRecords.size(); ++kind) {
    const auto* set = tables::EquipKindInfo::mapInfo.Find(static_cast<int32_t>(kind));
    // Stops instead of skipping: an entry's position in the dropdown is taken as the kind by
    // OnFilterChanged, and a gap would shift all later ones.
    if (set == nullptr) break;
    entries.push_back(text::Format("{0} ({1})", text::Upper(GameAssets::GetLocalizeText(set->Name)),
                                   summaryRecords[kind]));
  }
  dropdownKind->SetEntries(std::move(entries));
}

void ShopTabMarket::Turn(int pages) {
  const int page = currentPage + pages;
  // currentPage stays as it is until the answer comes, and a step beyond either end does nothing.
  if (page >= 0 && page < pageCount) Fetch(page);
}

void ShopTabMarket::OnFilterChanged() {
  if (dropdownKind->Value() == currentKind) return;
  currentKind = dropdownKind->Value();
  // Here the page is reset at once, since the old number belongs to another filter.
  Fetch(currentPage = 0);
}

void ShopTabMarket::OnTabChanged(ui::Toggle& toggle) {
  const int type = tabToggles.IndexOf(&toggle);
  // A toggle that was switched off is ignored, so changing tabs fetches once, for the one switched
  // on.
  if (!toggle.IsOn() || type == currentType) return;
  currentType = type;
  Fetch(currentPage = 0);
}

void ShopTabMarket::SelectMarketCell(MarketItemCell& cell) {
  // The offer itself is captured, not its index, because a refresh may replace the list while the
  // windows are open. The tab may be gone by then too, so it is tested before use.
  const auto buy = [tab = Ref<ShopTabMarket>(this),
                    record = listRecords[static_cast<size_t>(cell.Index)]](UIController& window) {
    const auto bought = [tab, record] {
      const models::Equip& equip = record->Equip();
      const std::string name =
          UIHelper::EquipmentNameLvl(equip.EquipId(), equip.Quality(), equip.Level());
      if (tab) tab->RefreshCurrent();
      ShowMessage(texts::PurchaseTitle(), texts::MarketBought(name) + " " + texts::MarketInStore());
    };
    NET_BuyFromMarket(record->Id(), record->OwnerId(), record->Price(), record->CreateAt(),
                      CloseOnSuccess(window, bought), true);
  };
  const TradePtr& record = listRecords[static_cast<size_t>(cell.Index)];
  OpenScreen<EquipmentViewUI>(&EquipmentViewUI::ShowMarketBuy, EquipPtr(record->Equip()),
                              AttributesPtr(record->EquipAttributes()), record->Price(), buy);
}

int ShopTabMarket::GetNumberOfRowsForTableView(TableView&) {
  const int columns = m_cellTemplate->itemCells.Count();
  // Rounded up: 7 offers in 2 columns take (7 + 1) / 2 = 4 rows.
  return (static_cast<int>(listRecords.size()) + columns - 1) / columns;
}

float ShopTabMarket::GetHeightForRowInTableView(TableView&, int) {
  // The rows of a page share the height, as far as they can fill it.
  constexpr float kMost = 1.2f;
  const int rows = kPageSize / m_cellTemplate->itemCells.Count();
  // With a table 600 high, 4 rows to a page and a template 100 high, the share would be 150, but
  // 120 is the most.
  return std::min(m_tableView->GetObject().Place().Height() / static_cast<float>(rows),
                  m_cellTemplate->GetObject().Place().Height() * kMost);
}

TableViewCell* ShopTabMarket::GetCellForRowInTableView(TableView& table, int row) {
  MarketItemRow& cells = *table.GetReusableCell(*m_cellTemplate);
  for (int i = 0; i < cells.itemCells.Count(); ++i) {
    // In 2 columns, row 2 holds offers 4 and 5. Indexes past the end pass null, which also clears
    // what a reused row showed before.
    const int index = row * cells.itemCells.Count() + i;
    const auto at = static_cast<size_t>(index);
    cells.itemCells[i]->ShowItem(index, at < listRecords.size() ? listRecords[at] : nullptr);
  }
  return &cells;
}

// --- The player's own ---

void ShopTabMerchant::OnCreated() {
  rows_.Bind(
      *m_tableView, *m_cellTemplate,
      [](MarketItemRow& row, const TradePtr& record) { row.itemCells[0]->ShowItem(0, record); },
      empty.Get());
  gridEquip->Init([this](const EquipPtr& equip) { ShowSelectedEquip(equip); }, nullptr);
}

void ShopTabMerchant::OnSwitch(bool active) {
  if (!active) return;
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        // The inventory gives what he may sell, the trade his offers, and the game his level.
        return ModelWatch::Objects{&player.Inventory(), &player.Trade(), &player.Game()};
      },
      [this] { Refresh(); });
}

void ShopTabMerchant::Refresh() {
  constexpr int32_t kMostOffers = 5;
  const PlayerState& player = Player();
  const bool allowed = DataHelper::PlayerCanSellEquipToMarket(player.Game().Level());
  objMaySell->SetActive(allowed);
  objSellRequireLevel->SetActive(!allowed);
  std::vector<TradePtr> offers;
  for (const auto& record : player.Trade().Records()) {
    if (IsKnown(record)) offers.emplace_back(record);
  }
  currentSellingCount->SetText(texts::OffersCount(offers.size(), kMostOffers));
  rows_.Show(std::move(offers), true);
  Equips equips;
  for (const auto& [id, equip] : player.Inventory().Equips()) {
    // What can't be broken up, and any seal, is not offered for sale.
    if (DataHelper::EquipmentCanBreak(&equip) && !EquipFigures::Of(equip).IsSeal()) {
      equips.emplace_back(equip);
    }
  }
  DataHelper::SortEquipmentByType(equips, 0);
  gridEquip->Reload(std::move(equips), true, false, 0);
}

void ShopTabMerchant::ShowSelectedEquip(const EquipPtr& equip) {
  if (!equip) return;
  // The overview window is handed on, so that it can be closed once the offer is accepted.
  const auto sell = [equip](UIController& window) {
    OpenScreen<ConfirmSellToMarketUI>(equip, Ref<UIController>(&window));
  };
  OpenScreen<EquipmentViewUI>(&EquipmentViewUI::ShowMarketSell, equip, sell);
}

void ShopTabMerchant::ShowHelp() {
  ShowInfo(texts::MarketTitle(), texts::MarketHelp(), text::Side::Start, 800);
}

// --- The price ---

void ConfirmSellToMarketUI::Show(const EquipPtr& equipment, const Ref<UIController>& shown_by) {
  equipment_ = equipment;
  shown_by_ = shown_by;
  piece->ShowEquipOverview(*equipment);
  minPrice = DataHelper::EquipmentMinPrice(*equipment);
  leastPrice->SetText(text::WriteNumber(minPrice));
  // The range begins at 0, below the least price, so Confirm has to check it. It ends at the
  // largest int32_t, so that the cast there loses nothing.
  inputPrice->SetRange(0, std::numeric_limits<int32_t>::max());
  inputPrice->SetValue(minPrice);
}

void ConfirmSellToMarketUI::Confirm() {
  if (inputPrice->Value() < minPrice) {
    return ShowMessage(texts::Notice(), texts::PriceTooLow());
  }
  NET_AddToMarket(
      equipment_->Id(), static_cast<int32_t>(inputPrice->Value()),
      CloseOnSuccess(*this, [shown = shown_by_, held = lost_answers::Await(shown_by_.Get())] {
        if (shown) shown->Close();
      }));
}
