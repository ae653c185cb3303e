/*
 * Refines a piece for a hero, and raises the level of that refinement in a second dialog.
 * RefreshOptions turns the toggles into costs, Upgrade turns away pointless wishes and Send posts
 * the rest. While PerCanNext is above 0 a result is waiting: the options are locked until Settle
 * has taken or reverted it. LevelUp in the first dialog fetches the figures of the next level and
 * opens the second with them, which then renews them from each successful answer.
 */
#include "items/equipment/equipment_special_upgrade_ui.h"

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "heroes/hero_pickers.h"
#include "items/piece_watch.h"
#include "messages/equipment.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "session/requests/equipment.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/items.h"

UI_BIND(EquipmentSpecialUpgradeUI, present, pieceName, fresh, sides, onlyWay, beforeNone, afterNone,
        beforeStat, afterStat, equipPerLevel, selectedHeroName, successPercent, freeCost,
        toggleNewHero, toggleKeepHero, toggleKeepAttrType, toogleUseCash, filterAttrValue,
        buttonSelectHero, btnLevelUp, materialCost, costCash, priceNewHero, priceKeepHero,
        priceKeepType, priceSure, objOptions, objBtnUpgrade, objConfirmRevert, objGroupButtons,
        RefreshOptions, ShowSelectHero, Upgrade, ConfirmResult, ConfirmRevert, LevelUp, ShowHelp)
UI_BIND(EquipmentSpecialLevelUpUI, materialsCost, prevLevel, nextLevel, beforeStat, afterStat,
        objGroupAfter, objNextMax, LevelUp)

namespace {

constexpr int32_t kLevelMaterial = 66, kMaterial = 67, kFreeTicket = 68;
constexpr int32_t kMaterialNeeded = 19;
constexpr int32_t kTopLevel = 10, kTopValue = 10;
// Numbered on from 15, so kKeepType is 17 and kSure is 19. The numbers go to stock::GetPrice, so a
// new entry in the middle would shift the prices after it.
enum Price : int32_t { kNewHero = 15, kKeepHero, kKeepType, kKeepTypeAndValue, kSure };

// Of a level that the server has been asked about.
template <class Reply>
PerHeroFigures ValuesOf(const Reply& reply) {
  return {.without_hero = reply.PerEffectWithoutHero, .with_hero = reply.PerEffectWithHero};
}

std::string LevelText(int32_t level) {
  return text::Format("{0}: {1}", texts::RefineLevel(), level);
}

}  // namespace

void EquipmentSpecialUpgradeUI::Show(RefinedPiece piece) {
  piece_ = std::move(piece);
  // The wishes start over with the piece: no hero named, a new hero wanted, neither type nor value
  // kept.
  _perHeroId = 0;
  toggleNewHero->SetOnSilently(true);
  toggleKeepAttrType->SetOnSilently(false);
  filterAttrValue->SetValueSilently(0);
  FollowPiece(*this, piece_.equip, piece_.hero_id, [this] {
    // The named hero may have left the army; the wish then falls back to 0, any hero, before it is
    // priced.
    if (!army::HasHero(_perHeroId)) _perHeroId = 0;
    // This order matters: RefreshOptions shows the cost views, and Refresh hides them again while
    // a result is pending.
    RefreshOptions();
    Refresh();
  });
}

// What is chosen, and what it costs.
void EquipmentSpecialUpgradeUI::RefreshOptions() {
  const PlayerState& player = Player();
  const tables::HeroInfo* hero = tables::HeroInfo::mapInfo.Find(_perHeroId);
  selectedHeroName->SetText(hero ? UIHelper::HeroName(*hero) : texts::AnyHero());
  const bool other = toggleNewHero->IsOn(), sure = toogleUseCash->IsOn();
  const bool keep_type = toggleKeepAttrType->IsOn(), keep_value = filterAttrValue->Value() != 0;
  successPercent->SetText(texts::Chance(sure ? 100 : 80));
  buttonSelectHero->SetEnableButton(other && !IsPending());
  filterAttrValue->SetInteractable(keep_type && !IsPending() && piece_.equip->PerHeroId() != 0);

  _totalCash = 0;
  // Shows the price of a wish whether it is taken or not, but adds it to _totalCash only when
  // taken. If the sure chance costs 50 and keeping the hero 30, taking both makes 80.
  const auto offer = [&](ItemView& view, Price price, bool taken) {
    const int32_t cash = stock::GetPrice(price, player);
    view.ShowResourceCost(resource::kCash, cash, player.Game().Cash());
    if (taken) _totalCash += cash;
  };
  offer(*priceSure, kSure, sure);
  offer(*priceKeepHero, kKeepHero, !other);
  // A new hero costs cash only when one is named; with _perHeroId at 0 nothing is added.
  offer(*priceNewHero, kNewHero, other && _perHeroId > 0);
  // Type and value share one price: with a value picked, the combined entry replaces that of the
  // type and is not added to it.
  offer(*priceKeepType, keep_value ? kKeepTypeAndValue : kKeepType, keep_type);
  costCash->SetShown(_totalCash > 0);
  costCash->ShowResourceCost(resource::kCash, _totalCash, player.Game().Cash());

  const int32_t tickets = stock::GetItemCount(kFreeTicket, player);
  // A single ticket waives the whole material cost, and the ticket count then stands in place of
  // the material view. With no ticket, 19 are needed.
  _materialCost = tickets > 0 ? 0 : kMaterialNeeded;
  freeCost->SetShown(tickets > 0);
  freeCost->SetText(texts::FreeTimes(tickets));
  materialCost->SetShown(tickets == 0);
  materialCost->ShowItemCost(kMaterial, kMaterialNeeded, stock::GetItemCount(kMaterial, player));
}

// What it is, and what may take its place.
void EquipmentSpecialUpgradeUI::Refresh() {
  const models::Equip& equip = *piece_.equip;
  // PerHeroId is 0 until the piece has been refined once. Together with the pending state this
  // decides which parts are visible.
  const bool made = equip.PerHeroId() != 0, pending = IsPending();
  present->ShowEquipOverview(equip, piece_.hero_id);
  pieceName->SetText(UIHelper::EquipmentName(equip.EquipId(), equip.Quality()));
  btnLevelUp->SetShown(made);
  equipPerLevel->SetText(LevelText(equip.PerLevel()));
  beforeNone->SetActive(!made);
  beforeStat->SetShown(made);
  if (made) beforeStat->Show(PerHeroFigures::Of(equip, piece_.attributes), piece_.hero_id);
  // A pending result counts as something to show only if it names a hero. A first refinement can
  // thus have a new side while the old side is still empty.
  const bool comes = pending && equip.NextPerHeroId() != 0;
  sides->SetActive(made || comes);
  fresh->SetActive(!made && !comes);
  toggleNewHero->SetShown(made);
  onlyWay->SetActive(!made);
  afterStat->SetShown(comes);
  afterNone->SetActive(!comes);
  if (comes) afterStat->Show(PerHeroFigures::NextOf(equip, piece_.attributes), piece_.hero_id);
  buttonSelectHero->SetEnableButton(!pending && toggleNewHero->IsOn());
  toogleUseCash->SetInteractable(!pending);
  toggleNewHero->SetInteractable(!pending);
  for (const Ref<ui::Toggle>& keep : {toggleKeepHero, toggleKeepAttrType}) {
    keep->SetInteractable(!pending);
    keep->GetObject().Parent()->SetActive(made);  // else there is nothing to keep
  }
  // RefreshOptions sets this by the same condition and also runs alone, from ShowSelectHero, so
  // the two must stay in step.
  filterAttrValue->SetInteractable(!pending && made && toggleKeepAttrType->IsOn());
  objOptions->SetActive(!pending);
  objBtnUpgrade->SetActive(!pending);
  objGroupButtons->SetActive(pending);
  // Reverting needs an old effect to go back to, so a first result can only be taken.
  objConfirmRevert->SetActive(pending && made);
  if (pending) {  // choosing costs nothing
    for (Object* cost :
         {&materialCost->GetObject(), &costCash->GetObject(), &freeCost->GetObject()}) {
      cost->SetActive(false);
    }
  }
  FitBoard(*this);
}

void EquipmentSpecialUpgradeUI::ShowSelectHero() {
  OpenScreen<SelectHeroListUI>(ClosesWith(this), [this](const HeroPtr& hero) {
    // A null hero from the list means any hero.
    _perHeroId = hero ? hero->Id() : 0;
    RefreshOptions();
  });
}

void EquipmentSpecialUpgradeUI::Upgrade() {
  const bool other = toggleNewHero->IsOn();
  // A new hero must differ from the present one; naming the same one ends here, before anything is
  // sent.
  if (other && piece_.equip->PerHeroId() > 0 && _perHeroId == piece_.equip->PerHeroId()) {
    return ShowMessage(texts::RefineTitle(), texts::RefineSameHero());
  }
  // Hero, type and value all kept would leave nothing to refine.
  if (!other && toggleKeepAttrType->IsOn() && filterAttrValue->Value() != 0) {
    return ShowMessage(texts::RefineTitle(), texts::RefineChangesNothing());
  }
  // Below the top value of 10 the request goes out at once. At 10 the player is asked first, since
  // the result could replace the best value.
  if (piece_.equip->PerEffectValue() != kTopValue) return Send();
  Ask({.title = texts::RefineTitle(),
       .message = texts::RefineBestQuestion(),
       .yes = texts::RefineTitle(),
       .no = texts::Keep()},
      WhileAlive(this, [this] { Send(); }));
}

void EquipmentSpecialUpgradeUI::Send() {
  // The costs are those RefreshOptions last worked out, so a change of wishes has to pass through
  // it before this runs.
  const PerEquipOptions options{.materialCount = _materialCost,
                                .specificHeroId = _perHeroId,
                                .keepHero = !toggleNewHero->IsOn(),
                                .keepEffectType = toggleKeepAttrType->IsOn(),
                                .keepEffectVal = filterAttrValue->Value() != 0,
                                ._100PercentSuccess = toogleUseCash->IsOn()};
  // Success() and IsSuccess are two things: a request can go through and the refinement still
  // fail. This message is for that case alone.
  const auto answered = [](const std::shared_ptr<DacCheResponse>& reply) {
    if (reply->Success() && !reply->IsSuccess) {
      ShowMessage(texts::RefineTitle(), texts::RefineFailed());
    }
  };
  NET_PerEquipUpgrade(piece_.equip->Id(), piece_.hero_id, options, _totalCash,
                      WhileAlive(this, answered));
}

void EquipmentSpecialUpgradeUI::Settle(bool isRevert) {
  // True goes back to the old effect, false takes the new one.
  NET_PerEquipConfirmResult(piece_.equip->Id(), piece_.hero_id, isRevert, {});
}

void EquipmentSpecialUpgradeUI::LevelUp() {
  // The level dialog needs the next figures to open, so it waits for the review; if that fails,
  // nothing opens.
  const auto reviewed = [this](const std::shared_ptr<DacCheLevelUpReviewResponse>& review) {
    if (review->Success()) OpenScreen<EquipmentSpecialLevelUpUI>(piece_, ValuesOf(*review));
  };
  NET_ReviewPerEquipLevelUp(piece_.equip->Id(), piece_.hero_id, WhileAlive(this, reviewed));
}

void EquipmentSpecialUpgradeUI::ShowHelp() {
  ShowInfo(texts::Help(), texts::RefineHelp(), text::Side::Start, 800);
}

// --- Its level ---

void EquipmentSpecialLevelUpUI::TakeNext(const PerHeroFigures& next) {
  next_ = next;
  // Records the level at which next_ was taken, so that a later rise shows the figures to be out
  // of date.
  level_ = piece_.equip->PerLevel();
}

auto EquipmentSpecialLevelUpUI::Answered() {
  // One handler serves the review and the level-up, as ValuesOf reads the same fields from both
  // replies. The capture keeps what Await returned for as long as the handler lives. The return
  // type is deduced, so this body must stand before Show and LevelUp.
  return WhileAlive(this, [this, held = lost_answers::Await(this)](const auto& reply) {
    if (!reply->Success()) return;
    TakeNext(ValuesOf(*reply));
    Refresh();
  });
}

void EquipmentSpecialLevelUpUI::Show(RefinedPiece piece, const PerHeroFigures& next) {
  piece_ = std::move(piece);
  // Must precede FollowPiece, whose callback reads next_ and compares with level_.
  TakeNext(next);
  FollowPiece(*this, piece_.equip, piece_.hero_id, [this] {
    Refresh();
    // It has risen without an answer to this dialog.
    const int32_t level = piece_.equip->PerLevel();
    // The exchange stores the new level and yields the old, so a rise is asked about once: going
    // from 4 to 5 it yields 4 and sends a review, and the next call yields 5 and sends nothing. At
    // level 10 there is no next level to ask for.
    if (std::exchange(level_, level) != level && level < kTopLevel) {
      NET_ReviewPerEquipLevelUp(piece_.equip->Id(), piece_.hero_id, Answered());
    }
  });
}

void EquipmentSpecialLevelUpUI::Refresh() {
  const models::Equip& equip = *piece_.equip;
  const bool made = equip.PerHeroId() > 0;
  const int32_t level = equip.PerLevel();
  const bool top = level >= kTopLevel;
  objGroupAfter->SetActive(made);
  if (made) beforeStat->Show(PerHeroFigures::Of(equip, piece_.attributes), piece_.hero_id);
  prevLevel->SetText(LevelText(level));
  objNextMax->SetActive(top);
  nextLevel->SetShown(!top);
  afterStat->SetShown(!top);
  materialsCost->SetShown(!top);
  if (top) return;
  // ValuesOf fills only the two values, so hero and effect come from the piece.
  next_.hero_id = equip.PerHeroId();
  next_.effect_id = equip.PerEffectId();
  if (made) afterStat->Show(next_, piece_.hero_id);
  nextLevel->SetText(LevelText(level + 1));
  // Rows are keyed by the level to be reached: at level 3, row 4 holds the cost. A missing row
  // shows 0.
  const tables::DacCheLevelInfo* cost = tables::DacCheLevelInfo::mapInfo.Find(level + 1);
  materialsCost->ShowItemCost(kLevelMaterial, cost ? cost->NeedTinhSa : 0,
                              stock::GetItemCount(kLevelMaterial));
}

void EquipmentSpecialLevelUpUI::LevelUp() {
  // At level 10 the press ends in a message and no request.
  if (piece_.equip->PerLevel() >= kTopLevel) {
    return ShowMessage(texts::UpgradeLevelTitle(), texts::RefineIsHighest());
  }
  NET_PerEquipLevelUp(piece_.equip->Id(), piece_.hero_id, Answered());
}
