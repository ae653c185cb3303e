/*
 * Lets the player choose whose cards a chest gives and how many chests to open at once. Show reads
 * the talent and the cards per chest from the chest's table entry and picks a kingdom's tab;
 * OnTabChanged then fills the grid with the heroes who fit. The count drives the figures on the
 * cells and on the button, and Confirm sends chest, hero and count together.
 */
#include "heroes/recruit/open_chest_hero_card_ui.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/sprites.h"
#include "framework/item_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "items/inventory/item_use.h"
#include "models/player.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(OpenChestHeroCardUI, TalentBg, Image, Name, kingdoms, grid, inputCount, buttonOpen,
        OnTabChanged, Confirm)

void OpenChestHeroCardUI::OnCreated() {
  grid->Init(
      [this](HeroSummonCell& cell, const tables::HeroInfo& hero) {
        cell.Show(hero, StringHelper::FormatNumberDecimal(inputCount->Value() * cardCountPerChest));
        cell.NotiOwning->SetActive(army::HasHero(hero.id));
      },
      [this](const tables::HeroInfo* hero) { ShowChosen(hero); });
  // The texts of the cells are made from the count, so a new count has to redraw the grid as well
  // as the button.
  inputCount->change.Add(this, [this](int64_t) {
    grid->Refresh();
    ShowCards();
  });
}

void OpenChestHeroCardUI::Show(int32_t itemChestId, int32_t chestCount) {
  constexpr int32_t kFamousOnly = 31;  // such a chest leaves out those whom events bring
  constexpr int32_t kUsually = 10;
  chest_ = itemChestId;
  const tables::ItemInfo& chest = tables::ItemInfo::mapInfo.OrUnknown(itemChestId);
  // This has to be set before the kingdom is shown, because OnTabChanged filters by it.
  if (chest.UseHandler == kFamousOnly) _excludedSubIds = {13, 16};
  const tables::Ints& params = chest.Params;
  // A missing parameter counts as 0: {3, 5} gives 5 cards of a hero with talent 3, so 4 chests
  // show 20.
  cardTalent = params.size() > 0 ? params[0] : 0;
  cardCountPerChest = params.size() > 1 ? params[1] : 0;
  inputCount->SetRange(1, chestCount);
  inputCount->SetShown(chestCount > 1);
  // Ten are proposed, or all if there are fewer: 25 chests start at 10, 3 chests at 3.
  inputCount->SetValue(std::min(chestCount, kUsually));
  ShowCards();
  // Kingdoms count from 1 and tabs from 0; a kingdom id of 0 also lands on the first tab.
  kingdoms->Show(std::max(0, Player().Index().KingdomId() - 1));
}

void OpenChestHeroCardUI::ShowChosen(const tables::HeroInfo* hero) {
  buttonOpen->SetInteractable(hero != nullptr);
  TalentBg->SetShown(hero != nullptr);
  Name->SetShown(hero != nullptr);
  if (hero == nullptr) return;
  TalentBg->SetSprite(GameAssets::GetHeroTalentBg(hero->Talent));
  Image->SetSprite(GameAssets::GetHeroImage(hero->id));
  Name->SetText(UIHelper::HeroName(*hero));
}

void OpenChestHeroCardUI::ShowCards() {
  const std::string cards =
      StringHelper::FormatNumberDecimal(inputCount->Value() * cardCountPerChest);
  buttonOpen->GetObject().GetBelow<ui::Label>()->SetText(texts::TakeCards(cards));
}

void OpenChestHeroCardUI::OnTabChanged(int kingdom) {
  grid->Show(HeroesOfKingdom(kingdom + 1, [this](const tables::HeroInfo& hero) {
    return hero.Talent == cardTalent && !_excludedSubIds.contains(hero.SubID);
  }));
}

void OpenChestHeroCardUI::Confirm() {
  const tables::HeroInfo* hero = grid->Chosen();
  if (hero == nullptr) return;
  item_use::Send(chest_, {hero->id}, static_cast<int32_t>(inputCount->Value()), this);
}
