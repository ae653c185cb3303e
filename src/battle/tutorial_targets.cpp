// What the guide through the first quests may point at before a battle.
#include "session/tutorial_targets.h"
#include "battle/formation/setup_battle_formation_ui.h"
#include "battle/formation/setup_formation_position_ui.h"
#include "battle/formation/setup_formation_soldier_ui.h"
#include "battle/formation/setup_formation_strategy_ui.h"
#include "battle/pvp/fighting_ui.h"
#include "heroes/tutorial_click_ui.h"

namespace {

using Params = std::vector<int>;

// A parameter that the quest leaves out counts as 0, so a short list still gives a usable number:
// with {5}, At(params, 1) is 0, which means the first row or the first part.
int At(const Params& params, size_t place) {
  return place < params.size() ? params[place] : 0;
}

// Folds three failures into one null: a screen of another type, no cell at that row, and a cell of
// another type. Whoever gets a row back therefore also knows that the screen pointer is valid.
template <class Cell, class Screen>
Cell* RowOf(const Screen* screen, int row) {
  return screen ? dynamic_cast<Cell*>(screen->m_tableView->GetCellAtRow(row)) : nullptr;
}

// A hero, or what his troop still lacks.
TutorialTarget Hero(UIController& screen, const Params& params) {
  const auto* army = dynamic_cast<const SetupBattleFormationUI*>(&screen);
  const auto* row = RowOf<SetupBattleFormationCell>(army, At(params, 1));
  if (row == nullptr) return {};
  // The order is what the third parameter counts by: 0 the hero's toggle, 1 the missing tactics, 2
  // the missing soldiers, 3 the missing position. Reordering them changes what existing quests
  // point at.
  const Ref<Object> parts[] = {&row->toggleSelected->GetObject(), row->objTacticsNone,
                               row->objSoldierNone, row->objPositionNone};
  const int part = At(params, 2);
  // std::ssize is signed, so a negative part is compared as it is and refused, as is 4 or more.
  // The empty target means that there is nothing to point at.
  if (part < 0 || part >= std::ssize(parts)) return {};
  return {.rect = parts[part], .list = army->m_tableView, .arrow_dir = TutorialTarget::kRight};
}

TutorialTarget Strategy(UIController& screen, const Params&) {
  const auto* strategies = dynamic_cast<const SetupFormationStrategyUI*>(&screen);
  const auto* row = RowOf<SetupFormationStrategyCell>(strategies, 0);
  if (row == nullptr) return {};
  return {row->btnSelect, strategies->m_tableView};
}

TutorialTarget Soldiers(UIController& screen, const Params&) {
  const auto* soldiers = dynamic_cast<const SetupFormationSoldierUI*>(&screen);
  const auto* row = RowOf<SetupFormationSoldierCell>(soldiers, 0);
  if (row == nullptr) return {};
  return {&row->toggle->GetObject(), soldiers->m_tableView};
}

// From one place to another, until somebody stands in the wanted role.
TutorialTarget Role(UIController& screen, const Params& params) {
  auto* positions = dynamic_cast<SetupFormationPositionUI*>(&screen);
  const auto* places = screen.GetObject().Get<TutorialClickUI>();
  if (positions == nullptr || places == nullptr) return {};
  const Ref<Object> from = places->regionRects[At(params, 1)];
  // The starting place serves both as the marked area and as the start of the slide. Parameters 1
  // and 2 are places on the board, while parameter 3 is a role.
  return {.rect = from,
          .list = {},
          .slide_from = from,
          .slide_to = places->regionRects[At(params, 2)],
          .sliding_dir = 2,
          .sliding_duration = 2,
          .when_used = [shown = Ref(positions), wanted = At(params, 3)](
                           const Watched* owner, const std::function<void()>& used) {
            // A hero dropped in another role also raises this event, so the step counts as done
            // only when the role is the wanted one.
            const ListenerId id = shown->SubscribeRoleSelectedEvent(
                owner, [wanted, used](SetupFormationPositionUI&, int role) {
                  if (role == wanted) used();
                });
            // The caller ends the watch by running this function. The screen is tested first
            // because it may be gone by then, and its listeners with it.
            return [shown, id] {
              if (shown) shown->UnsubscribeRoleSelectedEvent(id);
            };
          }};
}

TutorialTarget StrongerOpponent(UIController& screen, const Params&) {
  auto* fighting = dynamic_cast<FightingUI*>(&screen);
  if (fighting == nullptr) return {};
  return {.rect = fighting->GetStrongerOpponent(),
          .list = {},
          .when_lost = [shown = Ref(fighting)](const Watched* owner,
                                               const std::function<void()>& lost) {
            // A new list of opponents may put the stronger one elsewhere or drop him, so the area
            // found above no longer holds and the target is reported as lost.
            const ListenerId id = shown->onListOpponentsChanged.Add(owner, lost);
            return [shown, id] {
              if (shown) shown->onListOpponentsChanged.Remove(id);
            };
          }};
}

using enum TutorialClickType;
// The constant exists for its initializer, which registers the targets when the program's static
// objects are set up, so nothing has to call into this code. The chain of && stops at the first
// registration that returns false.
const bool known = RegisterTutorialTarget(SelectBattleHero, Hero) &&
                   RegisterTutorialTarget(SelectBattleStrategy, Strategy) &&
                   RegisterTutorialTarget(SelectBattleSoldier, Soldiers) &&
                   RegisterTutorialTarget(DragBattleRole, Role) &&
                   RegisterTutorialTarget(AttackStrongerOpponent, StrongerOpponent);

}  // namespace
