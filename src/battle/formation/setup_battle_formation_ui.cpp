/*
 * Edits a draft of the player's armies in a list of heroes and returns all armies through a
 * callback on confirmation. Show builds draft_, later choices change it, and the rows are drawn
 * from it. A choice that touches other troops yields a Follows value, which becomes a notice or a
 * question. The supply in soldiers_ is asked for again before heroes or soldiers are chosen, since
 * it may have changed meanwhile. Closing depends on changes_, which Redraw and Auto set.
 */
#include "battle/formation/setup_battle_formation_ui.h"

#include <algorithm>
#include <utility>

#include "battle/formation/force_counts.h"
#include "battle/formation/setup_formation_position_ui.h"
#include "battle/formation/setup_formation_soldier_ui.h"
#include "battle/formation/setup_formation_strategy_ui.h"
#include "battle/texts/labels.h"
#include "data/player/player.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_figures.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/unicode.h"
#include "platform/view/theme.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/battle.h"
#include "texts/common.h"

UI_BIND(SetupBattleFormationCell, toggleSelected, Hero, heroName, StatInt, StatStr, StatAgi,
        StatSoldier, Abilities, Generalissimos, groupTroop, objResting, objTacticsNone,
        objSoldierNone, objPositionNone, objFixed, TacticsIcon, SoldierIcon, TacticsName,
        SoldierCount, soldiersLed, SoldierLevel, BattlePosition)
UI_BIND(SetupBattleFormationUI, m_tableView, m_cellTemplate, objAuto, nobody, oneKind, supplyGuards,
        supplyMarches, dropdownFormations, numDeployedHeroes, numDeployedSoldiers,
        OnSelectedFormationChanged, SelectHero, ChangeSoldier, ChangeFormation, ChangeTactics, Auto,
        Confirm, ShowHelp, Close)

using namespace DataHelper::troop;

// --- A row --------------------------------------------------------------------------------------

namespace {

void ShowCommands(const models::HGeneralissimo& commands, const Refs<ui::Image>& pictures) {
  for (int i = 0; i < pictures.Count(); ++i) {
    // The id at place i leads to a command, and its Type to a kind with a picture. If either
    // lookup finds nothing, the picture is hidden, so a row that is drawn again doesn't keep an
    // old one.
    const auto* command = tables::GeneralissimoInfo::mapInfo.Find(DataHelper::InPlace(commands, i));
    const auto* kind =
        command ? tables::GeneralissimoTypeInfo::mapInfo.Find(command->Type) : nullptr;
    pictures[i]->SetShown(kind != nullptr);
    if (kind != nullptr) {
      pictures[i]->SetSprite(GameAssets::GetGeneralissimoIcon(kind->SoldierType));
    }
  }
}

}  // namespace

void SetupBattleFormationCell::Show(int index, const models::Hero& hero, bool may_choose,
                                    const battle::Troop* troop) {
  // HeroOf finds the hero of a row by this index, so it must be his position among the draft's
  // candidates.
  Index = index;
  Hero->Show(hero);
  heroName->SetText(UIHelper::HeroName(hero.Id()));
  HeroFigures{StatInt.Get(), StatStr.Get(), StatAgi.Get(), StatSoldier.Get()}.Show(hero);
  ShowSkills(hero, Skills::Battle, Abilities);
  ShowCommands(hero.Generalissimo(), Generalissimos);
  // The toggle only mirrors the draft here. A notification would pass for a choice by the player.
  toggleSelected->SetOnSilently(troop != nullptr);
  toggleSelected->SetInteractable(may_choose);
  groupTroop->SetActive(troop != nullptr);
  objResting->SetActive(troop == nullptr);
  TacticsName->SetShown(troop != nullptr);
  // The details below keep their former content, which does no harm while groupTroop is hidden.
  // TacticsName has been hidden separately.
  if (troop == nullptr) return;

  ShowStrategy(hero);
  const int32_t type = (*troop)[kSoldierType], count = (*troop)[kDeployedSoldiers];
  // A kind alone isn't enough: a troop with a kind but a count of 0 is shown as having no
  // soldiers.
  const bool has_soldiers = type > 0 && count > 0;
  objSoldierNone->SetActive(!has_soldiers);
  SoldierIcon->GetObject().Parent()->SetActive(has_soldiers);
  if (has_soldiers) {
    SoldierIcon->SetSprite(GameAssets::GetSoldierIcon(type));
    const int32_t most = DataHelper::SoldiersLedBy(hero, type);
    // Count and limit are separate labels: 800 soldiers under a hero who can lead 900 read as 800
    // and /900.
    SoldierCount->SetText(force_counts::RedBelow(StringHelper::FormatNumber(count), count, most));
    soldiersLed->SetText("/" + StringHelper::FormatNumber(most));
    SoldierLevel->SetText(StringHelper::FormatLevel(battle::SoldierLevel(type)));
  }
  // A negative role means that he serves but has no place yet. 0 is already a place.
  const int32_t role = (*troop)[kRole];
  objPositionNone->SetActive(role < 0);
  BattlePosition->SetShown(role >= 0);
  if (role >= 0) BattlePosition->SetText(UIHelper::GetBattleRole(role, (*troop)[kTactic]));
}

void SetupBattleFormationCell::ShowWhetherSoldiersChange(bool may_change) {
  objFixed->SetActive(!may_change);
}

// The first is the one that he begins with.
void SetupBattleFormationCell::ShowStrategy(const models::Hero& hero) {
  const int32_t id = DataHelper::InPlace(hero.Strategy(), 0);
  const auto* strategy = tables::StrategyInfo::mapInfo.Find(id);
  objTacticsNone->SetActive(strategy == nullptr);
  TacticsIcon->GetObject().Parent()->SetActive(strategy != nullptr);
  TacticsName->SetShown(strategy != nullptr);
  if (strategy == nullptr) return;
  // Stored levels start at 0, so a stored 4 is shown as 5.
  const int32_t level = DataHelper::InPlace(hero.StrategyLevel(), 0);
  TacticsIcon->SetSprite(GameAssets::GetStrategyIcon(id));
  TacticsName->SetText(  // the level never stands alone on a line
      fmt::format("{}\u00A0({})", GameAssets::GetLocalizeText(strategy->Name), level + 1));
}

// --- The screen ---------------------------------------------------------------------------------

static std::string NamesOf(const battle::Heroes& heroes) {
  std::string names;
  for (const auto& hero : heroes) {
    if (!names.empty()) names += ", ";
    names += UIHelper::HeroName(hero->Id());
  }
  return names;
}

void SetupBattleFormationUI::Show(Armies armies, OnConfirm onConfirm) {
  _onComfirm = std::move(onConfirm);
  _allowChangeHero = armies.may_change_heroes;
  _allowChangeSoldiers = armies.may_change_soldiers;
  _isDefense = armies.is_defense;
  objAuto->SetActive(_allowChangeSoldiers);
  dropdownFormations->SetEntries(force_counts::Names(armies.forces.size(), armies.is_defense));
  // Silently, because draft_ is only built further down: reacting to the new value would turn a
  // draft that doesn't hold these armies yet.
  dropdownFormations->SetValueSilently(armies.chosen);
  dropdownFormations->SetShown(armies.forces.size() > 1);
  // This has to precede the draft, which is built with the result of soldiers_().
  soldiers_ = std::move(armies.soldiers);
  place_ = armies.place;
  draft_ = battle::ForceDraft(armies.forces, armies.chosen, std::move(armies.heroes), soldiers_());
  draft_.UniteCentre();
  const auto fill = [this](SetupBattleFormationCell& cell, const auto& hero, int index) {
    // The troop is looked up whenever a row is drawn, so reloading the rows is enough to show a
    // changed draft.
    cell.Show(index, *hero, _allowChangeHero, draft_.Chosen().Find(hero->Id()));
    cell.ShowWhetherSoldiersChange(_allowChangeSoldiers);
  };
  rows_.Bind(*m_tableView, *m_cellTemplate, fill, nobody.Get());
  rows_.Show(draft_.Candidates());
  RefreshNumDeployedUnits();
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Heroes()}; },
      [this] { m_tableView->ReloadVisible(); });
}

void SetupBattleFormationUI::Redraw() {
  // This also replaces Told, so after another change the back key asks again.
  changes_ = Changes::Unsaved;
  m_tableView->ReloadVisible();
  RefreshNumDeployedUnits();
}

void SetupBattleFormationUI::Explain(battle::ForceDraft::Follows follows) {
  using enum battle::ForceDraft::Follows;
  // At most one of the three notices is visible, and Nobody hides them all.
  oneKind->SetActive(follows == OthersTakeThatKind);
  supplyGuards->SetActive(follows == SupplyGuards);
  supplyMarches->SetActive(follows == SupplyMarches);
}

void SetupBattleFormationUI::Changed(const battle::ForceDraft& before,
                                     battle::ForceDraft::Follows follows, int32_t chosen_kind) {
  using enum battle::ForceDraft::Follows;
  // No notice and no Redraw yet: the question first takes the choice back, and the answer does
  // both.
  if (follows == SupplyGuards) return AskWhetherSupplyMarches(before, chosen_kind);
  Explain(follows);
  Redraw();
}

// The places stay, whatever is answered.
void SetupBattleFormationUI::Placed(battle::ForceDraft::Follows follows) {
  Explain(follows);
  Redraw();
  // Taken after the placing, so an unanswered question falls back to the new places. It must be a
  // copy: the question empties draft_ before it assigns `before` to it, which would lose the
  // armies if both were the same object.
  const battle::ForceDraft placed = draft_;
  if (follows == battle::ForceDraft::Follows::SupplyGuards) AskWhetherSupplyMarches(placed, 0);
}

// Nobody's soldiers are exchanged unasked. Who doesn't answer leaves everything as it was `before`.
void SetupBattleFormationUI::AskWhetherSupplyMarches(const battle::ForceDraft& before,
                                                     int32_t chosen_kind) {
  using enum battle::ForceDraft::Follows;
  const battle::Troop* supply = draft_.Serving(kSupply);
  const battle::Troop* centre = draft_.FirstOfCentre();
  // With no supply troop or nobody in the centre there is nothing to ask, and the draft keeps the
  // choice.
  if (supply == nullptr || centre == nullptr) return Redraw();
  // A kind just chosen wins. With 0, when a hero or places were chosen, the first troop of the
  // centre decides.
  const int32_t type = chosen_kind > 0 ? chosen_kind : (*centre)[kSoldierType];
  const std::string kind = GameAssets::NameOf<tables::SoldierInfo>(type);
  // The text must be complete before draft_ is exchanged below: it describes the new choice, and
  // `supply` and `centre` point into that draft.
  std::string question =
      texts::FormationTwoKinds(text::Lower(kind), NamesOf(draft_.WhoMustChangeTo(type)),
                               UIHelper::HeroName((*supply)[kLeaderId]));
  if (const std::optional<int64_t> there = draft_.TooFewToMarch(type)) {
    question += "\n" + texts::FormationShared(StringHelper::FormatNumber(*there), kind);
  }
  // The exchange puts the old armies back into draft_ while `chosen` keeps the new ones. Either
  // answer restores `chosen`; a kind above 0 also makes the supply march with it, while 0 leaves
  // the supply on guard. Without an answer the old armies simply remain.
  const auto take = [this, chosen = std::exchange(draft_, before)](int32_t shared) {
    draft_ = chosen;
    if (shared > 0) draft_.MarchTogether(shared);
    Explain(shared > 0 ? Nobody : SupplyGuards);
    Redraw();
  };
  // The rows must show the restored armies behind the question. Redraw would be wrong here, as it
  // would mark a choice as unsaved that has just been taken back.
  m_tableView->ReloadVisible();
  Ask({.title = texts::FormationFullTitle(),
       .message = question,
       .yes = texts::FormationOneKind(kind),
       .has_no = false,
       .other = texts::FormationGuardsCamp(),
       .otherwise = WhileAlive(this, [take] { take(0); })},
      WhileAlive(this, [take, type] { take(type); }));
}

void SetupBattleFormationUI::RefreshNumDeployedUnits() {
  const ForceData counted = draft_.Counted();
  force_counts::ShowHeroes(*numDeployedHeroes, counted);
  const battle::Heroes& heroes = draft_.Candidates();
  force_counts::ShowSoldiers(*numDeployedSoldiers, counted,
                             DataHelper::NumMaxDeploySoldiers(counted, heroes), heroes);
}

void SetupBattleFormationUI::OnSelectedFormationChanged() {
  // The turn comes first, because everything below reads the chosen army. The remembered place
  // belonged to the former army and is dropped. Looking at another army isn't a change to save, so
  // changes_ stays.
  draft_.Turn(dropdownFormations->Value());
  place_ = battle::ForceDraft::kNowhere;
  Explain(battle::ForceDraft::Follows::Nobody);
  m_tableView->ReloadData();
  RefreshNumDeployedUnits();
}

const models::Hero& SetupBattleFormationUI::HeroOf(const SetupBattleFormationCell& cell) const {
  return *draft_.Candidates()[static_cast<size_t>(cell.Index)];
}

void SetupBattleFormationUI::SelectHero(SetupBattleFormationCell& cell) {
  const models::Hero& hero = HeroOf(cell);
  // Mustering precedes the copy, so taking the choice back doesn't bring back outdated numbers of
  // soldiers.
  draft_.Muster(soldiers_());
  const battle::ForceDraft before = draft_;
  if (const battle::Troop* troop = draft_.Chosen().Find(hero.Id())) {
    // The freed place is remembered for the next hero: after removing the one in place 3, the next
    // one added is offered 3. It must be read before Remove, as `troop` points into the draft.
    if ((*troop)[kRole] != battle::ForceDraft::kNowhere) place_ = (*troop)[kRole];
    draft_.Remove(hero.Id());
    Explain(battle::ForceDraft::Follows::Nobody);
  } else if (draft_.Add(hero)) {
    return Changed(before, draft_.Stand(hero.Id(), place_));
  } else {
    battle::Heroes chosen;  // some of them further down
    for (const auto& candidate : draft_.Candidates()) {
      if (draft_.Chosen().Find(candidate->Id()) != nullptr) chosen.push_back(candidate);
    }
    ShowMessage(texts::FormationFullTitle(), texts::FormationFull(draft_.Size()) + "\n" +
                                                 texts::FormationTaken(NamesOf(chosen)));
  }
  // Needed after a refusal, too: it sets the toggle of the refused hero back to what the draft
  // says.
  Redraw();
}

void SetupBattleFormationUI::Auto() {
  // Auto has to deal out the soldiers there are now, not those there were when the screen opened.
  draft_.Muster(soldiers_());
  draft_.Auto();
  Explain(battle::ForceDraft::Follows::Nobody);
  changes_ = Changes::Unsaved;
  m_tableView->ReloadData();
  RefreshNumDeployedUnits();
}

void SetupBattleFormationUI::ChangeSoldier(SetupBattleFormationCell& cell) {
  if (!_allowChangeSoldiers) return ShowMessage(texts::Notice(), texts::SoldiersFixed());
  const models::Hero& hero = HeroOf(cell);
  const battle::Troop* troop = draft_.Chosen().Find(hero.Id());
  if (troop == nullptr) return;
  draft_.Muster(soldiers_());
  // The answer comes later, so the lambda keeps the hero's id and not a reference to him. The copy
  // for taking the choice back is also made only then, with whatever has changed in between.
  const auto chosen = [this, id = hero.Id()](int32_t type, int32_t count) {
    const battle::ForceDraft before = draft_;
    Changed(before, draft_.SetSoldiers(id, type, count), type);
  };
  OpenScreen<SetupFormationSoldierUI>(ClosesWith(this), (*troop)[kSoldierType],
                                      (*troop)[kDeployedSoldiers], draft_.FreeFor(hero.Id()),
                                      hero.Attributes().empty() ? 0 : hero.Attributes().Soldiers(),
                                      chosen);
}

void SetupBattleFormationUI::ChangeFormation() {
  // The same class serves both layouts; only the template differs.
  const Template from{_isDefense ? "SetupFormationPositionUI" : "SetupAtkFormationPositionUI"};
  const auto placed = [this](const ForceData& roles) { Placed(draft_.Place(roles)); };
  OpenScreen<SetupFormationPositionUI>(from, ClosesWith(this), draft_.Chosen(), draft_.Candidates(),
                                       placed);
}

void SetupBattleFormationUI::ChangeTactics(SetupBattleFormationCell& cell) {
  // The draft takes no part in this. The rows follow when the hero models change, through the
  // watch set in Show.
  OpenScreen<SetupFormationStrategyUI>(std::cref(HeroOf(cell)), _allowChangeHero);
}

void SetupBattleFormationUI::Confirm() {
  using Lack = battle::ForceDraft::Lack;
  // Armies for defense are accepted as they are; the others must pass the draft's check.
  const Lack lack = _isDefense ? Lack::None : draft_.FindLack();
  const auto refuse = [](const std::string& why) {
    ShowMessage(texts::FormationWrongTitle(), why);
  };
  if (lack == Lack::Supply) return refuse(texts::FormationNeedsSupply());
  if (lack == Lack::Centre) return refuse(texts::FormationNeedsCentre());
  if (lack == Lack::Incomplete) {
    return refuse(texts::FormationIncomplete(NamesOf(draft_.Incomplete())));
  }
  // The callback gets the screen and may close it or call Show again, which replaces _onComfirm.
  // The copy survives both.
  const OnConfirm confirm = _onComfirm;
  confirm(*this, draft_.Finished(), draft_.Force());
}

void SetupBattleFormationUI::Close() {
  if (changes_ == Changes::None) return UIController::Close();
  // Set before asking, so that the back key doesn't ask a second time about the same changes.
  changes_ = Changes::Told;
  Ask({.title = texts::FormationUnsavedTitle(),
       .message = texts::FormationUnsaved(),
       .yes = texts::FormationSave(),
       .has_no = false,
       .other = texts::FormationDrop(),
       .otherwise = WhileAlive(this, [this] { UIController::Close(); })},
      WhileAlive(this, [this] { Confirm(); }));
}

bool SetupBattleFormationUI::OnBackKey() {
  // Only Unsaved leads to the question. Close then sets Told, and the next press gets the ordinary
  // handling unless something was changed in between.
  if (changes_ != Changes::Unsaved) return UIController::OnBackKey();
  Close();
  return true;
}

void SetupBattleFormationUI::ShowHelp() {
  constexpr float kWidth = 850;
  ShowInfo(texts::Help(), texts::FormationHelp(), text::Side::Start, kWidth);
}
