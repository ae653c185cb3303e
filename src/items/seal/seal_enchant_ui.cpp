/*
 * Runs one try at raising a seal's enchant level and shows how it ended. Show ties the dialog to
 * the piece, and Refresh redraws it on each change of the player's state, closing it at the top
 * level. RefreshCost works out how many charms and helpers the toggles ask for, and Confirm sends
 * those stored counts, so it has to run after a toggle changes. The reply opens
 * SealEnchantResultUI above the dialog, which stays open for another try.
 */
#include "items/seal/seal_enchant_ui.h"

#include <algorithm>

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/events.h"
#include "data/rules/indexes.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "items/piece_watch.h"
#include "items/seal/seal_view_ui.h"
#include "messages/equipment.h"
#include "models/activity.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/view/theme.h"
#include "tables/equipment.h"
#include "texts/items.h"

UI_BIND(SealEnchantUI, cellFrom, cellTo, toggleBinhAn, toggleTinhThiet, offerBinhAn, offerTinhThiet,
        costBinhAn, costTinhThiet, costCuongHoaThach, costGold, successRate, bonusRate,
        saleOffCuongHoaThach, safeFailedCount, safeLevel, RefreshCost, Confirm)
UI_BIND(SealEnchantResultUI, objEffectSuccess, objEffectFailed, sealFreeFailedEvent, arrow,
        levelOld, levelNew, cellEquip)

namespace {

constexpr int32_t kStone = 76, kCharm = 77, kHelper = 78;

// Asked about the level the seal has before the try, not the one it aims at.
bool IsSafe(int32_t level) {
  return std::ranges::find(DataHelper::sSealSafeLevels, level) != DataHelper::sSealSafeLevels.end();
}

const models::EventEnhanceSeal& SealEvent() {
  return Player().Activity().EventEnhanceSeal();
}

}  // namespace

// Whole-number division drops the fraction: a price of 30 lowered to 20 gives 1000 / 30 = 33, so
// "-33%". A full price of zero gives "-0%" instead of a division by zero.
std::string SealSale(const tables::SealEnchantInfo& row) {
  const int64_t full = row.NeedCuongHoaThach, sale = row.NeedCuongHoaThachSaleOff;
  return text::Format("-{0}%", full > 0 ? (full - sale) * 100 / full : 0);
}

// The fields are set first because FollowPiece draws at once. The bonus is read only here, so the
// percentage sent by Confirm is the one on display.
void SealEnchantUI::Show(const DataHelper::EquipPtr& equip, int32_t heroId) {
  equipment = equip;
  _heroId = heroId;
  _bonusPercent = events::EnhanceSealBonusPercent();
  FollowPiece(*this, equipment, _heroId, [this] { Refresh(); });
}

// The row belongs to the level aimed at: a seal at +4 reads row 5. Null when the table has no such
// row.
const tables::SealEnchantInfo* SealEnchantUI::Next() const {
  return tables::SealEnchantInfo::mapInfo.Find(equipment->SealEnchantLevel() + 1);
}

void SealEnchantUI::Refresh() {
  const tables::SealEnchantInfo* next = Next();
  // Both tests are needed: the table may lack a row below the top level, and what follows reads
  // `next`.
  if (equipment->SealEnchantLevel() >= DataHelper::kTopSealEnchant || next == nullptr)
    return Close();
  const int32_t kingdom = KingdomOfHero(_heroId);
  cellFrom->ShowSeal(*equipment, kingdom);
  // A copy is raised for the preview; the piece itself stays as it is.
  EquipFigures grown = EquipFigures::Of(*equipment);
  ++grown.enchant_level;
  cellTo->ShowSeal(grown, kingdom == equipment->SealKingdom(), false);

  successRate->SetText(texts::SuccessRate(next->SuccessPercent));
  // True while the event is hidden. OnUIRefresh compares against this to notice that the event has
  // begun or ended.
  eventStatus = SealEvent().Hide();
  bonusRate->GetObject().Parent()->SetActive(!eventStatus);
  bonusRate->SetText(text::Format("(+{0}%)", _bonusPercent));

  const bool safe = IsSafe(equipment->SealEnchantLevel());
  const int32_t free_failures = eventStatus ? 0 : SealEvent().FreeFailedCount();
  // The charm is offered only where a failure would count: not at a safe level, and not while the
  // event still grants free failures.
  const bool charm = !safe && free_failures <= 0;
  // Switched off before it is hidden, or RefreshCost would go on counting a charm the player can
  // no longer see or take back.
  if (!charm) toggleBinhAn->SetOnSilently(false);
  toggleBinhAn->GetObject().Parent()->SetActive(charm);  // with what it costs
  safeFailedCount->SetShown(!safe && free_failures > 0);
  safeFailedCount->SetText(texts::FreeFailures(free_failures));
  safeLevel->SetActive(safe);
  // Comes after the charm's toggle is settled, since it reads it.
  RefreshCost();
  FitBoard(*this);
}

void SealEnchantUI::RefreshCost() {
  const tables::SealEnchantInfo* next = Next();
  if (next == nullptr) return;
  const PlayerState& player = Player();
  // What it takes is told before it is chosen, too.
  const auto taken = [&player](bool chosen, ItemView& offer, ItemView& cost, int32_t item,
                               int32_t needed) {
    for (ItemView* view : {&offer, &cost}) {
      view->SetShown(chosen == (view == &cost));
      view->ShowItemCost(item, needed, stock::GetItemCount(item, player));
    }
    return chosen ? needed : 0;
  };
  _numBinhAn = taken(toggleBinhAn->IsOn(), *offerBinhAn, *costBinhAn, kCharm, next->NeedBuaBinhAn);
  _numTinhThiet =
      taken(toggleTinhThiet->IsOn(), *offerTinhThiet, *costTinhThiet, kHelper, next->NeedTinhThiet);

  const bool event = !SealEvent().Hide();
  // The label appears only for a price that is really lower. The price below follows the event
  // alone.
  const bool sale = event && next->NeedCuongHoaThachSaleOff < next->NeedCuongHoaThach;
  saleOffCuongHoaThach->GetObject().Parent()->SetActive(sale);
  saleOffCuongHoaThach->SetText(SealSale(*next));
  costCuongHoaThach->ShowItemCost(kStone,
                                  event ? next->NeedCuongHoaThachSaleOff : next->NeedCuongHoaThach,
                                  stock::GetItemCount(kStone, player));
  costGold->ShowResourceCost(resource::kGold, next->NeedGold,
                             stock::GetResource(resource::kGold, player));
}

// The event may begin or end while one is thinking.
void SealEnchantUI::OnUIRefresh() {
  // A refresh may come before Show has set the piece. Comparing first avoids a full redraw when
  // the event has not changed.
  if (equipment && SealEvent().Hide() != eventStatus) Refresh();
}

void SealEnchantUI::Confirm() {
  // Read before sending, because the count may have changed by the time the reply arrives, and the
  // result must tell what held at the try.
  const bool free_failure = !SealEvent().Hide() && SealEvent().FreeFailedCount() > 0;
  const auto answered = [this, free_failure, held = lost_answers::Await(this)](const auto& reply) {
    if (reply->Success()) ShowResult(*reply, free_failure, held);
  };
  // Sends the level aimed at, not the present one: a seal at +6 sends 7.
  NET_SealEnchant(equipment->Id(), _heroId, equipment->SealEnchantLevel() + 1, _numBinhAn,
                  _numTinhThiet, _bonusPercent, WhileAlive(this, answered));
}

// It stays for the next try, and shows that once the result, with `held`, has gone.
void SealEnchantUI::ShowResult(const EnchantSealResponse& reply, bool free_failure,
                               const std::shared_ptr<const void>& held) {
  const SealEnchantResultUI::Result result{.is_success = reply.IsSuccess,
                                           .level_from = reply.OldLevel,
                                           .level_to = reply.NewLevel,
                                           .safe_failed = free_failure};
  // The callback does nothing when run. It exists to own `held`, which thus outlives the reply.
  OpenScreen<SealEnchantResultUI>(WhenClosed{[held] {}}, equipment, _heroId, result);
}

// --- What came of it ---

void SealEnchantResultUI::Show(const DataHelper::EquipPtr& equip, int32_t heroId,
                               const Result& result) {
  arrow->SetColor(view::ThemeColor(result.is_success ? "jade" : "lacquer"));
  levelOld->SetText(text::Format("+{0}", result.level_from));
  levelNew->SetText(text::Format("+{0}", result.level_to));
  levelNew->SetColor(view::ThemeColor(result.is_success ? UIHelper::kGain : UIHelper::kShort));
  cellEquip->ShowSeal(*equip, KingdomOfHero(heroId));
  objEffectSuccess->SetShown(result.is_success);
  objEffectFailed->SetShown(!result.is_success);
  // At a safe level the event's free failure made no difference, so it is not mentioned there.
  sealFreeFailedEvent->SetActive(!result.is_success && result.safe_failed &&
                                 !IsSafe(result.level_from));
  StartTask(ShowIdleEffect(result.is_success ? objEffectSuccess : objEffectFailed));
}

// The screen may go away between two frames, so the animation is tested again after each wait and
// once more before it goes idle.
Task SealEnchantResultUI::ShowIdleEffect(Ref<anim::SkeletalAnimation> armature) {
  armature->Play("appear", 1);
  while (armature && !armature->IsCompleted()) co_await NextFrame();
  if (armature) armature->Play("idle", anim::SkeletalAnimation::kForever);
}
