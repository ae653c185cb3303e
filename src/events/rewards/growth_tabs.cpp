/*
 * Runs two pages that sell growth: packs bought one after another, and a pack that pays out as the
 * headquarters rise. Both take their rows from tables once, when created, and work out the state
 * of a row from the player's data each time a cell is drawn. A refresh therefore redraws cells
 * without building the lists again. Cells keep the id of what they show, and the buy and receive
 * calls send that id to the server.
 */
#include "events/rewards/growth_tabs.h"

#include "calls/events.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/texts.h"
#include "framework/string_helper.h"
#include "messages/common.h"
#include "models/activity.h"
#include "models/city.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "tables/events.h"
#include "texts/common.h"
#include "texts/events.h"

UI_BIND(EventTheLucMoiCell, PackName, OriginalCash, SaleOffPercent, StatusText, Rewards, CostCash,
        BtnBuy, IsHot)
UI_BIND(EventTabTheLucMoi, m_tableView, m_cellTemplate, BuySalePack)
UI_BIND(EventUpgradeTuongPhuRow, levelText, statusText, btnReceive, gifts)
UI_BIND(EventTabUpgradeTuongPhu, m_tableView, m_cellTemplate, btnBuy, objBought, costsCash,
        ActivateEvent, ReceiveReward)

using StringHelper::FormatNumberDecimal;
using tables::EventTheLucMoiInfo, tables::EventUpgradeTuongPhuInfo;

namespace {

// Gives pointers into the table, not copies, so the table's rows must stay where they are while a
// page holds them. The sort makes the order independent of how mapInfo is walked.
template <class Table>
std::vector<const Table*> ById() {
  std::vector<const Table*> rows;
  for (const Table& row : Table::mapInfo) rows.push_back(&row);
  std::ranges::sort(rows, {}, &Table::id);
  return rows;
}

}  // namespace

// --- Packs for new lords ---

void EventTheLucMoiCell::ShowPack(const EventTheLucMoiInfo& pack, int32_t saleCash, Status status) {
  Id = pack.id;
  PackName->SetText(GameAssets::GetLocalizeText(pack.Name));
  IsHot->SetActive(pack.IsHot > 0);
  Rewards->Show(pack.Reward);
  OriginalCash->SetText(texts::WasPrice(FormatNumberDecimal(pack.OriginalCash)));
  const int64_t worth = saleCash > 0 ? int64_t{pack.OriginalCash} / saleCash * 100 : 0;
  SaleOffPercent->SetText(texts::Worth(FormatNumberDecimal(worth)));
  CostCash->ShowPrice(resource::kHungBao, saleCash);
  BtnBuy->SetShown(status == kForSale);
  // A pack without a price can be seen but not bought.
  BtnBuy->SetInteractable(saleCash > 0);
  StatusText->SetShown(status != kForSale);
  if (status == kBought) return StatusText->SetText(texts::Bought());
  // FromDay counts from 0 and the text from 1: a pack with FromDay 2 opens on day 3.
  if (status == kNotOpen) return StatusText->SetText(texts::OpensOnDay(pack.FromDay + 1));
  // What remains is a pack that needs another. One for sale gets here too, but its text is hidden.
  const auto* before = EventTheLucMoiInfo::mapInfo.Find(pack.RequireBoughtPackId);
  StatusText->SetText(texts::AfterPack(before ? GameAssets::GetLocalizeText(before->Name) : ""));
}

void EventTabTheLucMoi::OnCreated() {
  // Filled before the table gets its data source, because the number of columns and their cells
  // come from this list.
  packs_ = ById<EventTheLucMoiInfo>();
  m_tableView->SetDataSource(this);
}

void EventTabTheLucMoi::Refresh() {
  m_tableView->ReloadVisible();
  CountTo(EventTime(Data<models::EventTheLucMoi>().ExpiredAt()));
}

int EventTabTheLucMoi::GetNumberOfColsForTableView(HorizontalTableView&) {
  return static_cast<int>(packs_.size());
}
float EventTabTheLucMoi::GetWidthForColInTableView(HorizontalTableView&, int) {
  return m_cellTemplate->GetObject().Place().Width();
}
TableViewCell* EventTabTheLucMoi::GetCellForColInTableView(HorizontalTableView& list, int col) {
  const EventTheLucMoiInfo& pack = *packs_[static_cast<size_t>(col)];
  auto* cell = list.GetReusableCell(*m_cellTemplate);
  cell->ShowPack(pack, PriceOf(pack), StatusOf(pack));
  return cell;
}

int32_t EventTabTheLucMoi::PriceOf(const EventTheLucMoiInfo& pack) const {
  const int32_t tier = Data<models::EventTheLucMoi>().SaleTier();
  const auto last = static_cast<int32_t>(pack.SaleCashForTiers.size());
  if (tier <= 0 || last == 0) return pack.SaleCash;
  // Tiers count from 1, and those past the last price use the last. With prices 100, 80 and 60,
  // tier 2 gives 80 and tier 5 gives 60. Tier 0 or an empty list has already returned the plain
  // SaleCash.
  return pack.SaleCashForTiers[static_cast<size_t>(std::min(tier, last) - 1)];
}

EventTheLucMoiCell::Status EventTabTheLucMoi::StatusOf(const EventTheLucMoiInfo& pack) const {
  constexpr int64_t kDay = 86400;
  const auto& event = Data<models::EventTheLucMoi>();
  // Relies on ids that rise along the chain, as one number stands for all that was bought. With 3
  // bought last, packs 1 to 3 are bought, pack 4 asking for 3 goes on to the test of days, and
  // pack 5 asking for 4 needs another.
  if (event.LastBoughtPackId() >= pack.id) return EventTheLucMoiCell::kBought;
  if (event.LastBoughtPackId() != pack.RequireBoughtPackId) {
    return EventTheLucMoiCell::kNeedsAnother;
  }
  // Counted in full days of 86400 seconds from the character's creation, not from midnight.
  // FromDay 2 opens the pack after 172800 seconds.
  const int64_t age = ServerNow() - EventTime(event.CreateCharAt());
  return age < pack.FromDay * kDay ? EventTheLucMoiCell::kNotOpen : EventTheLucMoiCell::kForSale;
}

void EventTabTheLucMoi::BuySalePack(EventTheLucMoiCell& cell) {
  // The price is worked out anew from the current tier, by the same rule the cell was drawn with.
  NET_BuyEventTheLucMoiPack(cell.Id, PriceOf(EventTheLucMoiInfo::mapInfo.OrUnknown(cell.Id)),
                            ShowReward<GiftResponse>, true);
}

// --- Levels of the headquarters ---

void EventUpgradeTuongPhuRow::Show(const EventUpgradeTuongPhuInfo& milestone, bool isEventActive,
                                   bool taken, bool meetRequirement) {
  Id = milestone.id;
  levelText->SetText(texts::HeadquartersReach(milestone.TuongPhuLevel));
  // The button and the status text are never shown together.
  const bool waits = isEventActive && meetRequirement && !taken;
  btnReceive->SetActive(waits);
  statusText->SetShown(!waits);
  // The first reason that holds is told: a card not bought hides whether the level was reached.
  // When the gift waits, the text set here isn't seen.
  statusText->SetText(!isEventActive     ? texts::CardNotActive()
                      : !meetRequirement ? texts::NotReached()
                                         : texts::AlreadyTaken());
  gifts->Show(milestone.Reward);
}

void EventTabUpgradeTuongPhu::OnCreated() {
  milestones_.Bind(*m_tableView, *m_cellTemplate,
                   [](EventUpgradeTuongPhuRow& row, const EventUpgradeTuongPhuInfo* milestone) {
                     PlayerState& player = Player();
                     const auto& event = player.Activity().EventUpgradeTuongphu();
                     // A milestone without an entry counts as not taken.
                     const bool taken = event.StatusMileStones().ValueOr(milestone->id, 0) > 0;
                     const int32_t level =
                         DataHelper::LevelOf(player.Castle(), DataHelper::building::kHeadquarters);
                     row.Show(*milestone, event.Status() > 0, taken,
                              level >= milestone->TuongPhuLevel);
                   });
  milestones_.Show(ById<EventUpgradeTuongPhuInfo>());
}

void EventTabUpgradeTuongPhu::Refresh() {
  PlayerState& player = Player();
  // The rows use this same test for an active card, so buying it hides the button here and opens
  // the gifts of the levels reached.
  const bool bought = player.Activity().EventUpgradeTuongphu().Status() > 0;
  btnBuy->SetShown(!bought);
  btnBuy->SetInteractable(Info().NeedCash > 0);
  objBought->SetActive(bought);
  costsCash->SetShown(!bought);
  costsCash->ShowResourceCost(Currency(), Info().NeedCash,
                              stock::GetResourceAvailable(Currency(), player));
  // The milestones themselves don't change; redrawing the rows is enough, since they read the
  // level and the taken gifts anew.
  milestones_.Refresh();
}

void EventTabUpgradeTuongPhu::ActivateEvent() {
  Activate({"purchase_tuongphu"});
}

void EventTabUpgradeTuongPhu::ReceiveReward(EventUpgradeTuongPhuRow& row) {
  // ShowReward opens the gifts just on success. The row isn't marked as taken here; it changes
  // when it is next drawn from the player's data.
  NET_ReceiveTuongPhuRewards(row.Id, ShowReward<GiftResponse>);
}
