// What the guide through the first quests may point at on the city's screens.
#include "session/tutorial_targets.h"
#include "city/building_views.h"
#include "city/home_ui.h"
#include "city/quests/quest_ui.h"
#include "city/research_categories_ui.h"
#include "city/skip_time_item_ui.h"
#include "data/player/player.h"
#include "data/rules/tutorial_steps.h"
#include "models/heroes.h"
#include "models/player.h"

namespace {

using Params = std::vector<int>;

// Takes the building's id from params[1], so fewer than two parameters give an empty target, as
// does another screen.
TutorialTarget Building(UIController& screen, const Params& params) {
  auto* home = dynamic_cast<HomeUI*>(&screen);
  if (home == nullptr || params.size() < 2) return {};
  home->FocusBuilding(params[1]);
  return {home->GetBuildingObject(params[1])};
}

// Points at the use button of row 0, together with the table it lies in; another screen or a
// missing cell leaves the button null.
TutorialTarget SkipItem(UIController& screen, const Params&) {
  const auto* skip = dynamic_cast<SkipTimeItemUI*>(&screen);
  const auto* row =
      skip ? static_cast<SkipTimeItemRow*>(skip->m_tableView->GetCellAtRow(0)) : nullptr;
  return {row ? row->objBtnUse : nullptr, skip ? skip->m_tableView : nullptr};
}

TutorialTarget MainQuestReward(UIController& screen, const Params&) {
  const auto* quests = dynamic_cast<QuestUI*>(&screen);
  const MainQuestCell* cell = quests ? quests->tabMain->GetQuestCell(1) : nullptr;
  // A cell implies a QuestUI, so quests needs no test of its own after this.
  if (cell == nullptr) return {};
  return {cell->objGetReward, quests->tabMain->m_tableView};
}

// The army's research that this holds for, or what hurries it.
enum class Part { Cell, Skip, FreeSkip };
// Walks the army tab in order and returns the first cell that `wanted` accepts. For the two skip
// parts the cell must also have its button active; otherwise the search goes on to the next match.
template <class Wanted>
TutorialTarget Research(const UIController& screen, Part part, const Wanted& wanted) {
  constexpr int kArmy = 1;
  const auto* research = dynamic_cast<const ResearchCategoriesUI*>(&screen);
  if (research == nullptr) return {};
  for (const Ref<ResearchCell> cell : research->tabs[kArmy]->allCells) {
    if (!wanted(*cell)) continue;
    // The cell itself is a target whether or not its research runs.
    if (part == Part::Cell) return {&cell->GetObject()};
    const bool free = part == Part::FreeSkip;
    const Ref<Object> button =
        free ? cell->progressTimer->btnFreeSkip : cell->progressTimer->btnSkip;
    if (!button || !button->IsActive()) continue;
    if (free) return {.rect = button, .list = {}, .arrow_dir = TutorialTarget::kRight};
    return {button};
  }
  return {};
}

template <Part part>
TutorialTarget OfTheKingdom(UIController& screen, const Params&) {
  return Research(screen, part, [](const ResearchCell& cell) {
    return cell.kingdomId == Player().Index().KingdomId();
  });
}
template <Part part>
TutorialTarget OneOf(UIController& screen, const Params& params) {
  return Research(screen, part, [&](const ResearchCell& cell) {
    // The search starts at the second parameter: with {7, 12, 15} the cells 12 and 15 match and 7
    // doesn't. At least one parameter must be there.
    return std::find(params.begin() + 1, params.end(), cell.cellId) != params.end();
  });
}

TutorialTarget RecruitSoldiers(UIController& screen, const Params&) {
  // Looks for the view below the screen's object instead of casting the screen, so any screen that
  // holds one will do.
  const auto* barracks = screen.GetObject().GetBelow<BarrackDetailView>();
  if (barracks == nullptr) return {};
  for (const Ref<BarrackSoldierView> soldiers : barracks->soldierCells) {
    if (soldiers->soldierType == BonusSoldierType(Player())) {
      return {soldiers->objBtnRecruit};
    }
  }
  return {};
}

using enum TutorialClickType;
// The initialiser registers the targets during static initialisation, without a call from
// elsewhere. Because of &&, a false result from one registration skips those after it.
const bool known =
    RegisterTutorialTarget(HomeBuilding, Building) &&
    RegisterTutorialTarget(SelectSkipTimeItem, SkipItem) &&
    RegisterTutorialTarget(TakeMainQuestReward, MainQuestReward) &&
    RegisterTutorialTarget(RecruitBonusSoldier, RecruitSoldiers) &&
    RegisterTutorialTarget(ResearchBonusSoldier, OfTheKingdom<Part::Cell>) &&
    RegisterTutorialTarget(SkipResearchBonusSoldier, OfTheKingdom<Part::Skip>) &&
    RegisterTutorialTarget(FreeSkipResearchBonusSoldier, OfTheKingdom<Part::FreeSkip>) &&
    RegisterTutorialTarget(SkipResearching, OneOf<Part::Skip>) &&
    RegisterTutorialTarget(FreeSkipResearching, OneOf<Part::FreeSkip>);

}  // namespace
