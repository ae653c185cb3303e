#include "items/seal/seal_view_ui.h"

#include "calls/equipment.h"
#include "data/player/player_model.h"
#include "data/rules/events.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/dialogs.h"
#include "framework/effect_texts.h"
#include "framework/opened_by.h"
#include "framework/ui_helper.h"
#include "items/material_choice.h"
#include "items/seal/seal_enchant_ui.h"
#include "items/seal/seal_growth_dialogs.h"
#include "items/seal/seal_row_dialogs.h"
#include "messages/equipment.h"
#include "models/activity.h"
#include "models/events.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/items.h"

UI_BIND(SealViewUI, equipCell, equipmentLevel, equipKingdomEffect, equipQualityLevel, equipKingdom,
        equipQuality, objQualityMax, extraLocks, extraOpens, extraNames, extraValues,
        objBtnChangeKingdom, objBtnReplace, objBtnEnhance, objBtnUpgradeLevel, objBtnUpgradeQuality,
        objBtnFusion, objBtnChangeExtra, saleOffCuongHoaThach, UpgradeLevel, UpgradeQuality, Fusion,
        Enchant, ChangeKingdom, UnlockExtra, ChangeExtra, Replace, ShowHelpSeal, ShowHelpExtra,
        Close)

namespace {

constexpr int32_t kFirstRowQuality = 3;  // the others follow with each quality

}  // namespace

int32_t KingdomOfHero(int32_t heroId) {
  const tables::HeroInfo* hero = tables::HeroInfo::mapInfo.Find(heroId);
  return hero ? hero->Kingdom : 0;
}

void SealViewUI::ShowSeal(const DataHelper::EquipPtr& equip, const AttributesPtr& attr,
                          const HeroPtr& hero, bool viewOnly, std::function<void()> onReplace,
                          std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _hero = hero;
  isViewOnly = viewOnly;
  _onReplace = std::move(onReplace);
  objBtnReplace->SetActive(_onReplace != nullptr);
  RefreshSeal(equip, attr);
}

void SealViewUI::RefreshSeal(const DataHelper::EquipPtr& equip, const AttributesPtr& attr) {
  equipment = equip;
  attributes = attr;
  Refresh();
}

int32_t SealViewUI::HeroId() const {
  return _hero ? _hero->Id() : 0;
}
int32_t SealViewUI::HeroKingdom() const {
  return KingdomOfHero(HeroId());
}

void SealViewUI::Refresh() {
  const models::Equip& seal = *equipment;
  const int32_t quality = seal.Quality();
  const bool top = quality >= DataHelper::kTopQuality, editable = !isViewOnly;
  equipCell->ShowSeal(seal, HeroKingdom());

  const bool own = HeroKingdom() != 0 && HeroKingdom() == seal.SealKingdom();
  equipKingdom->SetSprite(GameAssets::GetKingdomIcon(seal.SealKingdom()));
  equipKingdomEffect->SetColor(own ? UIHelper::ToColor(0x208D25FF) : UIHelper::ToColor(0x585858FF));
  SetGrey(*equipKingdom, !own);

  equipQuality->SetSprite(GameAssets::GetEquipQualityIcon(quality));
  objQualityMax->SetActive(top);
  equipQualityLevel->GetObject().SetActive(!top);
  equipQualityLevel->SetText(
      texts::QualityCapsLevel(tables::SealQualityInfo::mapInfo.OrUnknown(quality).MaxLevel));
  equipmentLevel->SetText(texts::HighestLevel(DataHelper::SealLevelMax(quality)));
  equipmentLevel->GetObject().SetActive(top);  // else the quality says it

  objBtnChangeKingdom->SetActive(editable);
  objBtnUpgradeQuality->SetActive(editable && !top);
  objBtnFusion->SetActive(editable && !top);
  objBtnEnhance->SetActive(editable && seal.SealEnchantLevel() < DataHelper::kTopSealEnchant);
  objBtnUpgradeLevel->SetActive(editable && (!top || seal.Level() < DataHelper::kTopSealLevel));
  objBtnChangeExtra->SetActive(editable && seal.SealExtra1Id() > 0);

  ShowExtraAttribute(0, seal.SealExtra1Id());
  ShowExtraAttribute(1, seal.SealExtra2Id());
  ShowExtraAttribute(2, seal.SealExtra3Id());
  ShowEnchantSale();
}

void SealViewUI::ShowExtraAttribute(int row, int32_t extraId) {
  const bool locked = equipment->Quality() < kFirstRowQuality + row;
  const bool filled = !locked && extraId > 0;
  extraLocks[row]->SetActive(locked);
  extraOpens[row]->SetActive(!locked && !filled);
  extraNames[row]->GetObject().SetActive(filled);
  extraValues[row]->GetObject().SetActive(filled);
  if (!filled) return;
  const int32_t value = attributes && !attributes->empty() ? (*attributes)[extraId] : 0;
  UIHelper::SetExtraEffectInfo(*extraNames[row], *extraValues[row], extraId, value);
}

// How much cheaper the next step is while the event lasts.
void SealViewUI::ShowEnchantSale() {
  const auto* next = tables::SealEnchantInfo::mapInfo.Find(equipment->SealEnchantLevel() + 1);
  const bool event = !Player().Activity().EventEnhanceSeal().Hide();
  const bool sale = !isViewOnly && event && next != nullptr &&
                    next->NeedCuongHoaThachSaleOff < next->NeedCuongHoaThach;
  saleOffCuongHoaThach->GetObject().Parent()->SetActive(sale);
  if (sale) saleOffCuongHoaThach->SetText(SealSale(*next));
}

std::function<void(bool)> SealViewUI::Done(std::function<void()> then) {
  return WhileAlive(this, [this, then = std::move(then)](bool success) {
    if (!success) return;
    Refresh();
    equipCell->Celebrate();
    if (then) then();
  });
}

// --- What can be made of it ---

bool SealViewUI::MayGrowInQuality() const {
  const int32_t needed = tables::SealQualityInfo::mapInfo.OrUnknown(equipment->Quality()).MaxLevel;
  if (equipment->Level() >= needed) return true;
  ShowMessage(texts::UpgradeQualityTitle(), texts::QualityNeedsLevel(needed));
  return false;
}

void SealViewUI::UpgradeLevel() {
  if (equipment->Level() >= DataHelper::SealLevelMax(equipment->Quality())) {
    return ShowMessage(texts::UpgradeLevelTitle(), texts::LevelIsHighest());
  }
  GameUI::Instance().Open<SealUpgradeLevelUI>(
      "UI/SealUpgradeLevelUI",
      OpenedBy(this, [this](SealUpgradeLevelUI& dialog, std::function<void()> close) {
        const auto send = [this, &dialog](const std::vector<int32_t>& materials,
                                          std::function<void()> sent) {
          NET_SealUpgradeLevel(equipment->Id(), HeroId(), materials,
                               Done(WhileAlive(&dialog, [&dialog, sent] {
                                 dialog.equipmentCell->Celebrate();
                                 if (sent) sent();
                                 dialog.Refresh();
                               })));
        };
        const auto confirm = [send](const std::vector<int32_t>& materials, bool precious) {
          Spend(texts::UpgradeLevelTitle(), materials, precious, send);
        };
        dialog.Show(equipment, HeroId(), confirm, std::move(close));
      }));
}

void SealViewUI::UpgradeQuality() {
  if (!MayGrowInQuality()) return;
  GameUI::Instance().Open<SealUpgradeQualityUI>(
      "UI/SealUpgradeQualityUI",
      OpenedBy(this, [this](SealUpgradeQualityUI& dialog, std::function<void()> close) {
        const auto enhance = [this, &dialog] {
          NET_EnhanceSealQuality(equipment->Id(), equipment->Quality() + 1, HeroId(),
                                 Done(WhileAlive(&dialog, [&dialog] { dialog.Close(); })));
        };
        dialog.Show(equipment, enhance, std::move(close));
      }));
}

void SealViewUI::Fusion() {
  if (!MayGrowInQuality()) return;
  GameUI::Instance().Open<SealFusionUI>(
      "UI/SealFusionUI", OpenedBy(this, [this](SealFusionUI& dialog, std::function<void()> close) {
        const auto merged = [this, &dialog](const std::shared_ptr<FusionSealResponse>& reply) {
          if (!reply->Success()) return;
          const PlayerModel& player = Player();
          const models::Equip* seal =
              _hero ? &_hero->Seal() : player.Inventory().Equips().Find(reply->NewSealId);
          if (seal == nullptr) return dialog.Close();
          RefreshSeal(DataHelper::EquipPtr(*seal),
                      _hero ? AttributesPtr(_hero->SealAtt()) : AttributesOf(*seal));
          GameUI::Instance().Open<SealFusionResultUI>(
              "UI/SealFusionResultUI",
              [seal = equipment, hero = HeroId(), shown = Ref<SealFusionUI>(&dialog)](
                  SealFusionResultUI& result, std::function<void()> closed) {
                result.Show(seal, hero, [closed, shown] {
                  closed();
                  if (shown) shown->Close();
                });
              });
        };
        const auto merge = [this, &dialog, merged](const std::vector<int32_t>& materials) {
          NET_FusionSeal(equipment->Id(), materials, equipment->Quality() + 1, HeroId(),
                         WhileAlive(this, WhileAlive(&dialog, merged)));
        };
        dialog.Show(equipment, merge, std::move(close));
      }));
}

void SealViewUI::Enchant() {
  GameUI::Instance().Open<SealEnchantUI>(
      "UI/SealEnchantUI",
      OpenedBy(this, [this](SealEnchantUI& dialog, std::function<void()> close) {
        const auto enchant = [this, &dialog](int32_t charms, int32_t helpers, int32_t bonus) {
          const models::EventEnhanceSeal& event = Player().Activity().EventEnhanceSeal();
          const bool free_failure = !event.Hide() && event.FreeFailedCount() > 0;
          const auto answered = [this, &dialog, free_failure](const auto& reply) {
            if (reply->Success()) ShowEnchanted(*reply, free_failure, dialog);
          };
          NET_SealEnchant(equipment->Id(), HeroId(), equipment->SealEnchantLevel() + 1, charms,
                          helpers, bonus, WhileAlive(this, WhileAlive(&dialog, answered)));
        };
        dialog.Show(equipment, HeroId(), events::EnhanceSealBonusPercent(), enchant,
                    std::move(close));
      }));
}

// What came of it; `dialog` stays for the next try.
void SealViewUI::ShowEnchanted(const EnchantSealResponse& reply, bool freeFailure,
                               SealEnchantUI& dialog) {
  const SealEnchantResultUI::Result result{.isSuccess = reply.IsSuccess,
                                           .levelFrom = reply.OldLevel,
                                           .levelTo = reply.NewLevel,
                                           .safeFailed = freeFailure};
  const std::function<void()> again = WhileAlive(this, [this, shown = Ref<SealEnchantUI>(&dialog)] {
    if (shown) shown->Refresh();
    Refresh();
  });
  GameUI::Instance().Open<SealEnchantResultUI>(
      "UI/SealEnchantResultUI",
      OpenedBy(this, [this, result, again](SealEnchantResultUI& outcome, auto close) {
        outcome.Show(equipment, HeroId(), result, [close, again] {
          close();
          again();
        });
      }));
}

void SealViewUI::ChangeKingdom() {
  GameUI::Instance().Open<SealChangeKingdomUI>(
      "UI/SealChangeKingdomUI",
      OpenedBy(this, [this](SealChangeKingdomUI& dialog, std::function<void()> close) {
        const auto change = [this, &dialog](int32_t cash) {
          NET_ChangeSealKingdom(equipment->Id(), HeroId(), cash,
                                Done(WhileAlive(&dialog, [&dialog] { dialog.Refresh(); })));
        };
        dialog.ShowSeal(equipment, change, std::move(close));
      }));
}

void SealViewUI::UnlockExtra(int index) {
  if (isViewOnly) return;
  const int32_t row = index + 1;
  const auto open = [this, row](const OnSuccess& answered) {
    NET_SealOpenExtra(equipment->Id(), row, HeroId(), Done([answered] { answered(true); }));
  };
  AskThenRequest({.title = texts::OpenRowTitle(),
                  .message = texts::OpenRowQuestion(),
                  .yes = texts::Open(),
                  .cost = tables::SealExtraRowInfo::mapInfo.OrUnknown(row).NeedGoldToOpen,
                  .resource = resource::kGold,
                  .request = WhileAlive(this, open)});
}

void SealViewUI::ChangeExtra() {
  GameUI::Instance().Open<SealChangeExtraUI>(
      "UI/SealChangeExtraUI",
      OpenedBy(this, [this](SealChangeExtraUI& dialog, std::function<void()> close) {
        const auto change = [this, &dialog](int32_t cash, const std::array<bool, 3>& locked) {
          NET_SealChangeExtra(equipment->Id(), DataHelper::GetLastOpenExtraId(*equipment), HeroId(),
                              cash, locked[0], locked[1], locked[2],
                              Done(WhileAlive(&dialog, [&dialog] { dialog.Refresh(); })));
        };
        dialog.Show(equipment, change, std::move(close));
      }));
}

void SealViewUI::ShowHelpSeal() {
  ShowInfo(texts::Help(), texts::SealHelp(), text::Side::Start, 1000);
}
void SealViewUI::ShowHelpExtra() {
  ShowInfo(texts::Help(), texts::SealExtraHelp(), text::Side::Start, 1000);
}
