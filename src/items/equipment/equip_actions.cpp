#include <algorithm>

#include "calls/equipment.h"
#include "city/building_screens.h"
#include "data/rules/features.h"
#include "data/rules/stock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/item_texts.h"
#include "framework/opened_by.h"
#include "items/equipment/equip_detail_view.h"
#include "items/equipment/equipment_gem_dialogs.h"
#include "items/equipment/equipment_limit_break_ui.h"
#include "items/equipment/equipment_special_upgrade_ui.h"
#include "items/equipment/equipment_upgrade_dialogs.h"
#include "items/material_choice.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "session/requests/equipment.h"
#include "session/world_chat.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/items.h"

// What the buttons of the view do: each has its research, its condition and its dialog. The
// dialogs only ask; what they send stands here.

namespace {

// Says so, and leads to the research.
bool IsLocked(int32_t feature, const std::string& title) {
  if (!feature::IsGameFeatureLocked(feature)) return false;
  building_screens::OfferResearch(title, texts::EquipmentNeedsResearch(),
                                  building_screens::kEquipment);
  return true;
}

void Say(const std::string& title, const std::string& message) {
  ShowMessage(title, message);
}

}  // namespace

std::function<void(bool)> EquipDetailView::Done(std::function<void()> then) {
  return WhileAlive(this, [this, then = std::move(then)](bool success) {
    if (!success) return;
    Refresh();
    equipCell->Celebrate();
    if (then) then();
  });
}

void EquipDetailView::ShowUpgradeLevel() {
  if (IsLocked(feature::kEquipLevel, texts::UpgradeLevelTitle())) return;
  if (equipment->Level() >= DataHelper::EquipmentLevelMax(*equipment)) {
    return Say(texts::UpgradeLevelTitle(), texts::LevelIsHighest());
  }
  GameUI::Instance().Open<EquipmentUpgradeUI>(
      "UI/EquipmentUpgradeUI",
      OpenedBy(this, [this](EquipmentUpgradeUI& dialog, std::function<void()> close) {
        const auto upgrade = [this, &dialog](int32_t level) {
          NET_EquipmentLevelUp(equipment->Id(), level, _heroId, Done(WhileAlive(&dialog, [&dialog] {
                                 dialog.cellFrom->Celebrate();
                                 dialog.Refresh();  // may be its last
                               })));
        };
        dialog.ShowUpgrade(equipment, upgrade, std::move(close));
      }));
}

void EquipDetailView::ShowEnhanceQuality() {
  if (IsLocked(feature::kEquipQuality, texts::UpgradeQualityTitle())) return;
  const tables::QualityInfo& quality = tables::QualityInfo::mapInfo.OrUnknown(equipment->Quality());
  if (equipment->Level() < quality.MaxLevel) {
    return Say(texts::UpgradeQualityTitle(), texts::QualityNeedsLevel(quality.MaxLevel));
  }
  GameUI::Instance().Open<EquipmentEnhanceQualityUI>(
      "UI/EquipmentEnhanceQualityUI",
      OpenedBy(this, [this](EquipmentEnhanceQualityUI& dialog, std::function<void()> close) {
        const auto enhance = [this, &dialog] {
          NET_EquipmentEnhanceQuality(equipment->Id(), equipment->Quality() + 1, _heroId,
                                      Done(WhileAlive(&dialog, [&dialog] { dialog.Close(); })));
        };
        dialog.ShowEnhanceQuality(equipment, enhance, std::move(close));
      }));
}

void EquipDetailView::ShowUpgradeStar() {
  if (IsLocked(feature::kEquipStar, texts::UpgradeStarTitle())) return;
  GameUI::Instance().Open<EquipmentUpgradeStarUI>(
      "UI/EquipmentUpgradeStarUI",
      OpenedBy(this, [this](EquipmentUpgradeStarUI& dialog, std::function<void()> close) {
        const auto promote = [this, &dialog] {
          NET_EquipmentPromote(equipment->Id(), equipment->Star() + 1, _heroId,
                               Done(WhileAlive(&dialog, [&dialog] {
                                 dialog.cellFrom->Celebrate();
                                 dialog.Refresh();  // may be its last
                               })));
        };
        dialog.ShowUpgradeStar(equipment, promote, std::move(close));
      }));
}

void EquipDetailView::ShowAttachGem(int index) {
  if (!Editable() || IsLocked(feature::kGems, texts::GemsTitle())) return;
  const int32_t socket = index + 1;
  const int32_t gem = EquipFigures::Of(*equipment).gems[static_cast<size_t>(index)];
  if (gem < 0) {
    return GameUI::Instance().Open<EquipmentMakeHoleUI>(
        "UI/EquipmentMakeHoleUI",
        OpenedBy(this, [this, socket](EquipmentMakeHoleUI& dialog, std::function<void()> close) {
          const auto drill = [this, &dialog, socket] {
            NET_EquipmentUnlockSocket(equipment->Id(), socket, _heroId,
                                      Done(WhileAlive(&dialog, [&dialog] { dialog.Close(); })));
          };
          dialog.ShowMakeSlot(socket, stock::GetItemCount(kDrill), std::move(close), drill);
        }));
  }
  GameUI::Instance().Open<EquipmentAttachGemUI>(
      "UI/EquipmentAttachGemUI", OpenedBy(this, [this, gem, socket](EquipmentAttachGemUI& dialog,
                                                                    std::function<void()> close) {
        const auto closes = [&dialog] {
          return WhileAlive(&dialog, [&dialog] { dialog.Close(); });
        };
        const auto place = [this, closes, socket](int32_t chosen) {
          NET_EquipmentPlaceGem(equipment->Id(), chosen, _heroId, socket, Done(closes()));
        };
        const auto grow = [this, closes, gem] {
          if (stock::GetGemCount(gem) < 2) {
            return Say(texts::GemUpgradeTitle(), texts::GemNeedsMore());
          }
          NET_LevelUpGem(gem, 1, _heroId, equipment->Id(), Done(closes()));
        };
        dialog.Show(gem, place, grow, std::move(close));
      }));
}

void EquipDetailView::ShowLimitBreak() {
  if (IsLocked(feature::kEquipBreakthrough, texts::BreakthroughTitle())) return;
  constexpr int32_t kFromLevel = 50;
  if (equipment->Level() < kFromLevel) {
    return Say(texts::BreakthroughTitle(), texts::BreakthroughNeedsLevel());
  }
  if (DataHelper::EquipmentLevelMax(*equipment) >= DataHelper::kTopEquipLevel) {
    return Say(texts::BreakthroughTitle(), texts::BreakthroughIsHighest());
  }
  GameUI::Instance().Open<EquipmentLimitBreakUI>(
      "UI/EquipmentLimitBreakUI",
      OpenedBy(this, [this](EquipmentLimitBreakUI& dialog, std::function<void()> close) {
        const int32_t owner = _hero ? _hero->Id() : 0;
        const auto send = [this, &dialog, owner](const std::vector<int32_t>& materials,
                                                 std::function<void()> sent) {
          NET_EquipmentLimitBreak(equipment->Id(), owner, materials,
                                  Done(WhileAlive(&dialog, [&dialog, sent] {
                                    dialog.equipmentCell->Celebrate();
                                    if (sent) sent();
                                    dialog.Refresh();
                                  })));
        };
        const auto confirm = [send](const std::vector<int32_t>& materials, bool precious) {
          Spend(texts::BreakthroughTitle(), materials, precious, send);
        };
        dialog.Show(equipment, confirm, std::move(close));
      }));
}

void EquipDetailView::ShowSpecialHeroUpgrade() {
  if (IsLocked(feature::kEquipRefine, texts::RefineTitle())) return;
  constexpr int32_t kFromLevel = 31;
  if (equipment->Level() < kFromLevel) {
    return Say(texts::RefineTitle(), texts::QualityNeedsLevel(kFromLevel));
  }
  GameUI::Instance().Open<EquipmentSpecialUpgradeUI>(
      "UI/EquipmentSpecialUpgradeUI",
      OpenedBy(this, [this](EquipmentSpecialUpgradeUI& dialog, std::function<void()> close) {
        dialog.Show({equipment, attributes, _heroId}, Done(), std::move(close));
      }));
}

void EquipDetailView::ShowQualityEquipmentInfo() {
  const int32_t id = equipment ? equipment->EquipId() : _overviewEquipId;
  const int32_t set = tables::EquipInfo::mapInfo.OrUnknown(id).Kind;
  GameUI::Instance().Open<EquipmentQualityInfoUI>(
      "UI/EquipmentQualityInfoUI",
      [set](EquipmentQualityInfoUI& dialog, std::function<void()> close) {
        dialog.ShowInfo(set, std::move(close));
      });
}

void EquipDetailView::ShowReplace() {
  const auto* info = tables::EquipInfo::mapInfo.Find(equipment->EquipId());
  if (_onReplace && info) _onReplace(info->Type);
}
void EquipDetailView::ConfirmSell() {
  if (_onSell) _onSell();
}
void EquipDetailView::ConfirmBuy() {
  if (_onBuy) _onBuy();
}

void EquipDetailView::ShareChat() {
  const models::Equip& piece = *equipment;
  std::string fields =
      text::Format("{0}|{1}|{2}|{3}|{4}|{5}|{6}", piece.EquipId(), piece.Level(), piece.Quality(),
                   piece.Star(), piece.Gem1(), piece.Gem2(), piece.Gem3());
  if (piece.PerHeroId() > 0) {
    const PerHeroFigures per = PerHeroFigures::Of(piece, attributes);
    fields += text::Format("|{0}|{1}|{2}|{3}|{4}", per.heroId, per.level, per.effectId,
                           per.withoutHero, per.withHero);
  }
  SayToWorld(texts::ShareEquipment(fields, UIHelper::EquipmentName(piece)), this);
}
