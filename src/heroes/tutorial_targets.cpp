// What the guide through the first quests may point at among the player's heroes.
#include "session/tutorial_targets.h"
#include "heroes/hero_list_ui.h"
#include "heroes/recruit/hero_recruit_tab_summon.h"
#include "heroes/recruit/hero_recruit_ui.h"
#include "platform/ui/scroll_view.h"

namespace {

using Params = std::vector<int>;

// A parameter that the step leaves out reads as 0, so callers need not check the length.
int At(const Params& params, size_t place) {
  return place < params.size() ? params[place] : 0;
}

// Looks through the panels for the summon tab that is active; panels of another kind and hidden
// ones are passed over.
TutorialTarget CardOfHero(UIController& screen, const Params& params) {
  const auto* recruit = dynamic_cast<const HeroRecruitUI*>(&screen);
  if (recruit == nullptr) return {};
  for (const Ref<UIGroup> panel : recruit->panels) {
    const auto* summon = dynamic_cast<const HeroRecruitTabSummon*>(panel.Get());
    if (summon == nullptr || !summon->GetObject().IsActive()) continue;
    const int32_t hero = At(params, 1);
    // The grid is scrolled first, so that the cell is looked up in the table as it stands after
    // the move.
    summon->grid->ScrollToHero(hero);
    const HeroSummonCell* cell = summon->GetCellOfHeroSubId(hero);
    if (cell) return {&cell->GetObject(), summon->grid->m_tableView};
  }
  return {};
}

// The first who has no post.
TutorialTarget Posts(UIController& screen, const Params&) {
  const auto* heroes = dynamic_cast<const HeroListUI*>(&screen);
  const HeroJobCell* cell = heroes ? heroes->tabJob->GetFirstFreeHeroCell() : nullptr;
  if (cell == nullptr) return {};
  // The target is the job control inside the row, not the whole row.
  return {&cell->Job->GetObject(), heroes->tabJob->m_tableView};
}

// One of them, once they are open for him.
TutorialTarget Post(UIController& screen, const Params& params) {
  const auto* heroes = dynamic_cast<const HeroListUI*>(&screen);
  const HeroJobCell* cell = heroes ? heroes->tabJob->GetFirstFreeHeroCell() : nullptr;
  // The list is searched for below and used without a null check, so this must first make sure
  // that it is open.
  if (cell == nullptr || !cell->Job->IsOpen()) return {};
  const int option = heroes->tabJob->GetDropdownIndexOfJob(At(params, 1));
  const Object& list = *cell->Job->GetObject().FindChild("Dropdown List")->Child(0);
  // The first child is not one of the options, hence the step of one: option 0 is child 1, option
  // 2 is child 3.
  Object* entry = list.Child(0)->Child(static_cast<size_t>(option) + 1);
  // A long list may have the entry out of sight, so it is scrolled to before it is pointed at.
  list.Get<ui::ScrollView>()->Show(*entry);
  // The list goes as soon as one is chosen.
  return {
      .rect = entry,
      .list = heroes->tabJob->m_tableView,
      .when_used = [posts = cell->Job](const Watched* owner, const std::function<void()>& used) {
        // Use is noticed by the change of the post, not by a click on the entry. The function
        // returned here takes the listener off again, and first checks that the control is still
        // there.
        const ListenerId id = posts->change.Add(owner, [used](int) { used(); });
        return [posts, id] {
          if (posts) posts->change.Remove(id);
        };
      }};
}

// Null on any screen but the hero list, and for a row whose cell is missing or of another kind.
HeroTabEquipCell* RowOf(UIController& screen, int row) {
  const auto* heroes = dynamic_cast<const HeroListUI*>(&screen);
  if (heroes == nullptr) return nullptr;
  return dynamic_cast<HeroTabEquipCell*>(heroes->tabEquip->m_tableView->GetCellAtRow(row));
}

TutorialTarget HeroDetail(UIController& screen, const Params& params) {
  const HeroTabEquipCell* row = RowOf(screen, At(params, 1));
  if (row == nullptr) return {};
  // This cast by reference cannot throw: RowOf gives a row only when the screen is a HeroListUI.
  return {&row->Hero->GetObject(), dynamic_cast<HeroListUI&>(screen).tabEquip->m_tableView};
}

// Looks at the first row alone; the step's parameters play no part.
TutorialTarget WornPiece(UIController& screen, const Params&) {
  const HeroTabEquipCell* row = RowOf(screen, 0);
  const HeroEquipSlot* worn = row ? row->GetEquippedSlot() : nullptr;
  if (worn == nullptr) return {};
  return {&worn->GetObject(), dynamic_cast<HeroListUI&>(screen).tabEquip->m_tableView};
}

using enum TutorialClickType;
// Registers as a side effect of its initialisation, and stops at the first finder that is refused.
const bool targets = RegisterTutorialTarget(RecruitHeroSubId, CardOfHero) &&
                     RegisterTutorialTarget(SelectHeroJob, Posts) &&
                     RegisterTutorialTarget(SelectHeroJobType, Post) &&
                     RegisterTutorialTarget(SelectHeroDetail, HeroDetail) &&
                     RegisterTutorialTarget(SelectHeroEquip, WornPiece);

}  // namespace
