/*
 * Shows the commands that a hero holds, lets the player better them, remove them or put them
 * first, and fills the cells of those he may learn. The dialogs keep the hero and the slot, not
 * the command's id, and look the id up when they draw or send, so that a change made elsewhere is
 * taken in. The detail opens the upgrade for the same slot, and either closes when a redraw finds
 * the slot empty. Each level is a table entry of its own that names the next in NextLevel.
 */
#include "heroes/skills/generalissimo_dialogs.h"

#include "calls/heroes.h"
#include "data/rules/heroes.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "heroes/follow_hero.h"
#include "messages/heroes.h"
#include "models/heroes.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(GeneralissimoView, Icon, Effect, Stars)
UI_BIND(GeneralissimoDetailUI, Name, Current, GroupButtons, ButtonRemove, objClose, Upgrade, Remove,
        Priority)
UI_BIND(GeneralissimoUpgradeUI, Name, Current, Next, Cost, ObjMaxLevel, objConfirm, Confirm)
UI_BIND(HeroLearnGeneralissimoCell, Icon, Name, Effect, Quanlity)
UI_BIND(HeroLearnGeneralissimoUI, m_tableView, rowTemplate, emptyText, Learn)

namespace {

using tables::GeneralissimoInfo;

const tables::GeneralissimoTypeInfo& KindOf(const GeneralissimoInfo& command) {
  // The name and the kind of soldier hang on the type, while the level, the bonus and its size
  // belong to the command itself.
  return tables::GeneralissimoTypeInfo::mapInfo.OrUnknown(command.Type);
}

std::string EffectOf(const GeneralissimoInfo& command) {
  constexpr int32_t kDamage = 1;
  const std::string soldiers = GameAssets::NameOf<tables::SoldierInfo>(KindOf(command).SoldierType);
  // Every bonus type but 1 is worded as health.
  return command.BonusType == kDamage ? texts::CommandBonusDamage(soldiers, command.Effect)
                                      : texts::CommandBonusHealth(soldiers, command.Effect);
}

int32_t CommandIn(const models::Hero& hero, int slot) {
  return DataHelper::InPlace(hero.Generalissimo(), slot);
}

}  // namespace

void GeneralissimoView::Show(int32_t id) {
  const GeneralissimoInfo& command = GeneralissimoInfo::mapInfo.OrUnknown(id);
  Effect->SetText(EffectOf(command));
  Icon->SetSprite(GameAssets::GetGeneralissimoIcon(KindOf(command).SoldierType));
  // Level 2 lights stars 0 and 1; a level above the number of stars lights them all.
  for (int i = 0; i < Stars.Count(); ++i) Stars[i]->SetActive(i < command.Level);
}

// --- What he has ---

void GeneralissimoDetailUI::Show(HeroPtr hero, int slot, bool isViewOnly) {
  GroupButtons->SetActive(!isViewOnly);
  objClose->SetActive(isViewOnly);
  // The command in slot 0 gets no button to remove it.
  ButtonRemove->SetActive(slot > 0);
  _hero = std::move(hero);
  _slot = slot;
  Refresh();
  // When only viewed, the command is drawn once and does not follow later changes of the hero.
  if (!isViewOnly) FollowHero(*this, _hero, [this] { Refresh(); });
}

void GeneralissimoDetailUI::Refresh() {
  const int32_t id = CommandIn(*_hero, _slot);
  if (id <= 0) return Close();  // forgotten elsewhere
  Name->SetText(GameAssets::GetLocalizeText(KindOf(GeneralissimoInfo::mapInfo.OrUnknown(id)).Name));
  Current->Show(id);
}

void GeneralissimoDetailUI::Upgrade() {
  OpenScreen<GeneralissimoUpgradeUI>(_hero, _slot);
}

void GeneralissimoDetailUI::Remove() {
  // Hero and slot are copied, so the request does not lean on the dialog's fields when the player
  // agrees later.
  const auto remove = [hero = _hero, slot = _slot](const OnSuccess& answered) {
    // It may have been bettered since the detail was opened.
    NET_RemoveHeroGeneralissimo(hero->Id(), CommandIn(*hero, slot), [answered](const auto& reply) {
      if (reply->Success()) ShowRewards(reply->Reward);
      // Called after a failure too, so that whoever asked learns of either outcome.
      answered(reply->Success());
    });
  };
  AskThenRequest({.title = texts::Remove(),
                  .message = texts::ForgetCommandQuestion(),
                  .request = remove,
                  .closes = this});
}

void GeneralissimoDetailUI::Priority() {
  // Only the hero and the command are named; the request carries no slot to move it to.
  NET_SwapGeneralissimo(_hero->Id(), CommandIn(*_hero, _slot), CloseOnSuccess(*this));
}

// --- What he may have ---

void GeneralissimoUpgradeUI::Show(HeroPtr hero, int slotIdx) {
  _hero = std::move(hero);
  _slotIdx = slotIdx;
  Refresh();
  FollowHero(*this, _hero, [this] { Refresh(); });
}

void GeneralissimoUpgradeUI::Refresh() {
  const int32_t id = CommandIn(*_hero, _slotIdx);
  if (id <= 0) return Close();
  const GeneralissimoInfo& command = GeneralissimoInfo::mapInfo.OrUnknown(id);
  Name->SetText(GameAssets::GetLocalizeText(KindOf(command).Name));
  Current->Show(command.id);
  // Without a next level the notice of the highest one takes the place of the preview, the cost
  // and the button, and the lines that need the next entry are not reached.
  const bool grows = command.NextLevel > 0;
  ObjMaxLevel->SetActive(!grows);
  Next->SetShown(grows);
  Cost->SetShown(grows);
  objConfirm->SetActive(grows);
  if (!grows) return;
  const GeneralissimoInfo& next = GeneralissimoInfo::mapInfo.OrUnknown(command.NextLevel);
  Next->Show(next.id);
  const int32_t books = stock::GetItemCount(next.Receipt);
  Cost->ShowItemCost(command.Receipt, next.NeedReceipt, books);
  // The number needed is that of the next level: if it asks for 20, the button is grey with 19
  // books and works with 20.
  objConfirm->Get<GrayscaleButton>()->SetEnableButton(books >= next.NeedReceipt);
}

void GeneralissimoUpgradeUI::Confirm() {
  // No answer is handled here. The dialog stays open, and the new level appears through FollowHero
  // once the hero has changed.
  NET_UpgradeHeroGeneralissimo(_hero->Id(), CommandIn(*_hero, _slotIdx));
}

// --- What he may learn ---

void HeroLearnGeneralissimoCell::Show(int index, int32_t id, int32_t quanlity) {
  Index = index;
  const GeneralissimoInfo& command = GeneralissimoInfo::mapInfo.OrUnknown(id);
  Icon->SetSprite(GameAssets::GetGeneralissimoIcon(KindOf(command).SoldierType));
  Name->SetText(GameAssets::GetLocalizeText(KindOf(command).Name));
  Effect->SetText(EffectOf(command));
  // The stock comes from the caller; the other texts and the icon are looked up by the id.
  Quanlity->SetText(texts::InStock(StringHelper::FormatNumberDecimal(quanlity)));
}
