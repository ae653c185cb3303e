#include "heroes/hero_equip_change.h"

#include "calls/equipment.h"
#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "framework/item_texts.h"
#include "items/equipment/equipment_view_ui.h"
#include "items/inventory_grid.h"
#include "items/seal/seal_view_ui.h"
#include "platform/core/while_alive.h"
#include "tables/equipment.h"
#include "texts/heroes.h"

using DataHelper::EquipPtr, DataHelper::Equips, DataHelper::Slot;

namespace {

Equips InStore(Slot slot) {
  Equips found;
  for (const auto& [id, equip] : Player().Inventory().Equips()) {
    const auto* info = tables::EquipInfo::mapInfo.Find(equip.EquipId());
    if (info && info->Type == static_cast<int32_t>(slot)) found.emplace_back(equip);
  }
  return found;
}

void ShowPiece(const HeroPtr& hero, Slot slot, bool viewOnly, std::function<void()> changed) {
  GameUI::Instance().Open<EquipmentViewUI>("UI/EquipmentViewUI", [=](EquipmentViewUI& window,
                                                                     std::function<void()> close) {
    EquipmentViewUI::Owned owned{.heroId = hero->Id(), .viewOnly = viewOnly};
    if (!viewOnly) {
      owned.onReplace = [=, &window](int32_t shown) {
        PickHeroEquip(hero, static_cast<Slot>(shown), [=, view = Ref(&window)] {
          changed();
          if (view) view->ShowNextHeroEquipment(shown);
        });
      };
    }
    const auto place = static_cast<int32_t>(slot);
    const UIHelper::WornEquipment worn = UIHelper::GetChangeEquipmentInfo(*hero, place, nullptr);
    owned.equip = EquipPtr(*worn.equip);
    owned.attributes = AttributesPtr(*worn.attributes);
    window.ShowEquipment(std::move(owned), [=, close = std::move(close)] {
      close();
      changed();  // it may have been made better meanwhile
    });
    window.ShowHeroEquipments(hero);
    window.ShowNextHeroEquipment(place);
  });
}

void ShowSeal(const HeroPtr& hero, bool viewOnly, std::function<void()> changed) {
  GameUI::Instance().Open<SealViewUI>("UI/SealViewUI", [=](SealViewUI& window,
                                                           std::function<void()> close) {
    std::function<void()> replace;
    if (!viewOnly) {
      replace = [=, &window] {
        PickHeroEquip(hero, Slot::Seal, WhileAlive(&window, [=, &window] {
                        changed();
                        if (hero->Seal().empty()) return window.Close();
                        window.RefreshSeal(EquipPtr(hero->Seal()), AttributesPtr(hero->SealAtt()));
                      }));
      };
    }
    window.ShowSeal(EquipPtr(hero->Seal()), AttributesPtr(hero->SealAtt()), hero, viewOnly,
                    std::move(replace), [=, close = std::move(close)] {
                      close();
                      changed();
                    });
  });
}

void Show(const HeroPtr& hero, Slot slot, bool viewOnly, std::function<void()> changed) {
  if (slot == Slot::Seal) return ShowSeal(hero, viewOnly, std::move(changed));
  ShowPiece(hero, slot, viewOnly, std::move(changed));
}

}  // namespace

void ChangeHeroEquip(const HeroPtr& hero, Slot slot, int32_t peakLevel,
                     std::function<void()> changed) {
  if (slot == Slot::Seal && peakLevel < DataHelper::kSealsFromLevel) {
    return ShowMessage(texts::SealLockedTitle(), texts::SealLocked());
  }
  if (EquipIn(*hero, slot).empty()) return PickHeroEquip(hero, slot, std::move(changed));
  Show(hero, slot, false, std::move(changed));
}

void ViewHeroEquip(const HeroPtr& hero, Slot slot) {
  if (!EquipIn(*hero, slot).empty()) Show(hero, slot, true, [] {});
}

void PickHeroEquip(const HeroPtr& hero, Slot slot, std::function<void()> changed) {
  GameUI::Instance().Open<InventoryGridUI>(
      "UI/InventoryGridUI", [=](InventoryGridUI& picker, std::function<void()> close) {
        // An empty piece stands for taking off what he wears.
        static const EquipPtr kNothing(Shared<models::Equip>::Make());
        Equips choice = InStore(slot);
        if (!EquipIn(*hero, slot).empty()) choice.insert(choice.begin(), kNothing);
        picker.SetTitle(UIHelper::EquipmentType(static_cast<int32_t>(slot)));
        const auto choose = [=, &picker](const EquipPtr& chosen) {
          if (!chosen) return;
          const bool takes_off = chosen->empty();
          const int32_t id = takes_off ? EquipIn(*hero, slot).Id() : chosen->Id();
          NET_EquipmentUse(id, hero->Id(), takes_off, WhileAlive(&picker, [=, &picker](bool done) {
                             if (!done) return;
                             changed();
                             picker.Close();
                           }));
        };
        picker.Show(std::move(choice), choose, std::move(close));
      });
}
