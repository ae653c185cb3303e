/*
 * Drives a dialog in which a hero and an amount are chosen and the price follows them. Choosing a
 * hero leads through ShowAssignHero, which asks the derived class for its limits and then draws; a
 * change of the amount only draws again. For land the amount is signed: above 0 it goes from the
 * waste to the building, below 0 back, and the request carries the new total.
 */
#include "city/send_hero_ui.h"

#include <algorithm>

#include "calls/city.h"
#include "city/building_rows.h"
#include "data/player/player.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/rules/turns.h"
#include "data/sprites.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/city.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "texts/city.h"

UI_BIND(SendHeroUI, heroExecute, heroSelectList, amount, minAmount, maxAmount, ableToDo, costTime,
        costFood, confirm, SelectHeroCell, Confirm)
UI_BIND(BuildingExploreLandUI, emptyLand, landName, buildingLand, building, effectLand)

using StringHelper::FormatNumber;

void SendHeroUI::Choose(int filter) {
  if (amount) amount->change.Add(this, [this](int64_t) { Refresh(); });
  filter_ = filter;
  ListHeroes();
}

void SendHeroUI::ListHeroes() {
  heroSelectList->Show(HeroesByPower(), filter_);
  SuggestHero();
}

void SendHeroUI::SuggestHero() {
  heroSelectList->ChooseBest();
  ShowAssignHero();
}

void SendHeroUI::SelectHeroCell(HeroExecuteView& selectCell) {
  heroSelectList->Touch(selectCell);
  ShowAssignHero();
}

void SendHeroUI::ShowAssignHero() {
  // The hero and his limits must be stored before Refresh, which prices the amount by them.
  // LimitsOf also runs without a hero.
  hero_ = heroSelectList->Chosen();
  heroExecute->ShowHero(hero_.Get());
  limits_ = LimitsOf(hero_.Get());
  if (amount) ShowLimits();
  Refresh();
}

// Stocks have changed under his finger: the number that he has read stays.
void SendHeroUI::ShowChangedStocks() {
  // Read first, because ShowAssignHero puts the amount back to the preset.
  const int64_t chosen = Chosen();
  const bool had_choice = limits_.least < limits_.most;
  ShowAssignHero();
  // An empty range before means that he had nothing to choose, so the new preset stands.
  if (!had_choice) return;
  // With 400 chosen and a new range of -120 to 300, the amount becomes 300.
  amount->SetValue(std::clamp(chosen, limits_.least, limits_.most));
  Refresh();
}

void SendHeroUI::ShowLimits() {
  minAmount->SetText(FormatNumber(limits_.least));
  maxAmount->SetText("+" + FormatNumber(limits_.most));
  if (ableToDo) {
    // The errand's own reason wins; otherwise the hero's full ability is shown only when something
    // other than him sets the upper limit.
    const bool could_do_more = hero_ && limits_.most < limits_.ability;
    ableToDo->SetText(!limits_.why.empty() ? limits_.why
                      : could_do_more      ? texts::AbleToDo(FormatNumber(limits_.ability))
                                           : "");
  }
  amount->SetValue(0);
  amount->SetRange(limits_.least, limits_.most);
  amount->SetValue(limits_.preset);
}

void SendHeroUI::Refresh() {
  ShowResult(Chosen());
  costTime->ShowResourceCost(resource::kTurns, Turns(Chosen(), limits_.ability),
                             turns::RealTurns());
  // Without an amount field Chosen() is 0, so there the hero alone decides.
  if (confirm) confirm->SetEnableButton(hero_ && (!amount || Chosen() != 0));
  if (!costFood) return;
  // Asked for an amount of 1, not the chosen one, so that the food price doesn't vanish while the
  // amount is 0.
  const bool eats = Food(1, hero_.Get()) > 0;
  costFood->SetShown(eats);
  if (eats) {
    costFood->ShowResourceCost(resource::kFood, Food(Chosen(), hero_.Get()),
                               stock::GetResource(resource::kFood));
  }
}

void SendHeroUI::Confirm() {
  const int64_t turns = hero_ ? Turns(Chosen(), limits_.ability) : 0;
  const int64_t food = Food(Chosen(), hero_.Get());
  // Turns are checked first, and food only when they suffice; one failure stops the request.
  if (!UIHelper::CheckRequireResources(turns, turns::RealTurns(), resource::kTurns, true) ||
      !UIHelper::CheckRequireResources(food, stock::GetResource(resource::kFood), resource::kFood,
                                       true)) {
    return;
  }
  Send(Chosen(), hero_ ? hero_->Id() : 0, turns);
}

// --- Land ---

void BuildingExploreLandUI::Show(int32_t buildingId) {
  _buildingType = buildingId;
  const buildings::Row* row = buildings::Find(buildingId);
  landName->SetText(row->land->name());
  building->SetSprite(GameAssets::GetBuildingImage(buildingId));
  // The sample serves as the first row and the copies line up behind it: three effects need two
  // copies, one and two places after the sample.
  effects_ = {effectLand};
  while (effects_.size() < row->land->effects.size()) {
    Object& first = effectLand->GetObject();
    Object& copy = first.Clone(*first.Parent());
    copy.SetSiblingIndex(first.SiblingIndex() + static_cast<int>(effects_.size()));
    effects_.emplace_back(copy.Get<DetailRow>());
  }
  for (size_t i = 0; i < effects_.size(); ++i) {
    effects_[i]->text->SetText(row->land->effects[i]() + ":");
  }
  // Comes after the rows and the building's type are set, since it already runs LimitsOf and
  // ShowResult.
  Choose(HeroExecuteList::FILTER_INT);
  ModelWatch::On(*this).Also(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Castle().Land()}; },
      [this] { ShowChangedStocks(); });
}

SendHeroUI::Limits BuildingExploreLandUI::LimitsOf(const models::Hero* hero) {
  // Both areas are kept in fields as well, for ShowResult and Send. With an ability of 300, 120
  // built and 500 waste, the range is -120 to 300; without a hero it is 0 to 0.
  const models::Castle& castle = Player().Castle();
  landBuilding = DataHelper::BuildingLands(castle, _buildingType);
  landWaste = castle.Land().empty() ? 0 : castle.Land().LandWaste();
  const int64_t ability = hero ? DataHelper::MaxExploreLandOfHero(hero, Player()) : 0;
  return {.ability = ability,
          .least = -std::min(ability, landBuilding),
          .most = std::min(ability, landWaste)};
}

int64_t BuildingExploreLandUI::Turns(int64_t chosen, int64_t ability) {
  return DataHelper::TurnToExploreLand(std::abs(chosen), ability);
}

void BuildingExploreLandUI::ShowResult(int64_t chosen) {
  emptyLand->SetText(FormatNumber(landWaste - chosen));
  buildingLand->SetText(FormatNumber(landBuilding + chosen));
  const std::vector<int64_t> gives =
      DataHelper::BuildingLandEffect(Player().Castle(), _buildingType, landBuilding + chosen);
  for (size_t i = 0; i < std::min(gives.size(), effects_.size()); ++i) {
    effects_[i]->figure->SetText(FormatNumber(gives[i]));
  }
}

void BuildingExploreLandUI::Send(int64_t chosen, int32_t heroId, int64_t turns) {
  NET_ManageLand(_buildingType, landBuilding + chosen, heroId, static_cast<int32_t>(turns),
                 CloseOnSuccess(*this));
}
