/*
 * Runs the hero window: a list at the side, a head with level and rebirths, and tabs for the rest.
 * The list and the selected index are the shared state; Hero() reads them unchecked, so the index
 * must stay within a list that isn't empty. A selection goes through ShowHeroDetail to
 * RefreshCurrentHero, which redraws the head and hands every tab the same ShownHero. For the
 * player's own heroes a watch on the model calls Changed, which refreshes the window or, through
 * LetGo, drops heroes he no longer has.
 */
#include "heroes/hero_detail_ui.h"

#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/add_hero_exp_ui.h"
#include "heroes/hero_profile_ui.h"
#include "heroes/hero_reborn_ui.h"
#include "heroes/hero_retire_ui.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(HeroSelectCell, Hero, Overlay, chosen)
UI_BIND(HeroDetailUI, title, tabs, detailContentHero, detailLienKetHero, detailContentSkill, Image,
        KingdomIcon, ExpBar, Name, Talent, Power, Level, Exp, RebornLevel, rebornAllowed, Stars,
        animStarReborn, BtnUpgrade, BtnRetire, EffectReborn, BtnReborn, objContentLeftHero,
        objContentLeftStats, growth, figure, objCanvasScroll, m_tableView, rowTemplate,
        OnTabChanged, SelectCell, ShowKingdom, ShowIncExp, ShowReborn, ShowRetire,
        StarAnimEffectFinished)

using StringHelper::FormatNumberDecimal;

void OpenOwnHeroDetail() {
  std::vector<HeroPtr> heroes = HeroesByPower();
  const int32_t warlord = Player().Index().Warlord();
  const auto own = std::ranges::find_if(
      heroes, [warlord](const HeroPtr& hero) { return hero->Id() == warlord; });
  // Moves the warlord to the front and keeps the order of the others: A, B, W, C becomes W, A, B,
  // C. If he isn't found, the order by power stays.
  if (own != heroes.end()) std::rotate(heroes.begin(), own, own + 1);
  if (!heroes.empty()) OpenHeroDetail(std::move(heroes), 0);
}

void OpenHeroDetail(std::vector<HeroPtr> heroes, int index, std::function<void()> closed) {
  const models::Game& game = Player().Game();
  OpenScreen<HeroDetailUI>(WhenClosed{std::move(closed)}, &HeroDetailUI::ShowHeroInfo,
                           std::move(heroes), index, false, game.PeakLevel(), game.Glory());
}

void HeroSelectCell::Show(int row, const models::Hero& hero, bool selected) {
  Index = row;
  Hero->Show(hero);
  ShowSelected(selected);
}

void HeroSelectCell::ShowSelected(bool selected) {
  Overlay->SetActive(!selected);
  chosen->SetActive(selected);
}

void HeroDetailUI::ShowHeroInfo(std::vector<HeroPtr> heroes, int index, bool viewOnly,
                                int32_t peakGloryLv, int32_t warlordGlory) {
  peakGloryLevel = peakGloryLv;
  warlord_glory_ = warlordGlory;
  listHeroes = std::move(heroes);
  isViewOnly = viewOnly;
  const bool several = listHeroes.size() > 1;
  objCanvasScroll->SetActive(several);
  tabs->Show(0);
  ShowHeroDetail(index);
  // Somebody else's heroes aren't in the player's army, so Changed would take them for gone and
  // empty the list.
  if (!viewOnly) {
    ModelWatch::On(*this).Watch(
        [](PlayerState& player) { return ModelWatch::Objects{&player.Heroes()}; },
        [this] { Changed(); });
  }
  if (!several) return;
  m_tableView->SetDataSource(this);
  m_tableView->ReloadData();
  m_tableView->ScrollToRow(index);
}

// OnTabChanged uses the tab's number as an index into this list, so the order must match the tab
// strip. The skill tab may be absent and therefore comes last.
std::vector<HeroDetailTab*> HeroDetailUI::Tabs() const {
  std::vector<HeroDetailTab*> there = {detailContentHero.Get(), detailLienKetHero.Get()};
  if (detailContentSkill) there.push_back(detailContentSkill.Get());
  return there;
}

void HeroDetailUI::OnTabChanged(int tab) {
  title->SetText(tabs->tabs[tab]->Text());
  const std::vector<HeroDetailTab*> all = Tabs();
  activeGroup = all[static_cast<size_t>(tab)];
  // Every tab is told, so those out of sight stop drawing and only remember what Show gives them.
  for (HeroDetailTab* one : all) one->Switch(one == activeGroup.Get());
  const bool companions = activeGroup.Get() == detailLienKetHero.Get();
  objContentLeftHero->SetActive(!companions);
  objContentLeftStats->SetActive(companions);
}

// Gives null when the table has no such cell at the moment; callers must test for it.
HeroSelectCell* HeroDetailUI::CellOf(int index) const {
  return dynamic_cast<HeroSelectCell*>(m_tableView->GetCellAtRow(index));
}

void HeroDetailUI::SelectCell(HeroSelectCell& cell) {
  ShowHeroDetail(cell.Index);
}

void HeroDetailUI::ShowHeroDetail(int index) {
  // The old cell is unmarked before the index changes, since the index is the only record of it.
  if (HeroSelectCell* old = CellOf(selectedHeroIdx)) old->ShowSelected(false);
  selectedHeroIdx = index;
  if (HeroSelectCell* cell = CellOf(index)) cell->ShowSelected(true);
  RefreshCurrentHero();
}

void HeroDetailUI::RefreshCell(int index) {
  if (index == selectedHeroIdx) ShowHead();
  if (HeroSelectCell* cell = CellOf(index)) {
    cell->Show(index, *listHeroes[static_cast<size_t>(index)], index == selectedHeroIdx);
  }
}

void HeroDetailUI::RefreshCurrentHero() {
  ShowHead();
  growth->Show(tables::HeroInfo::mapInfo.OrUnknown(Hero().Id()));
  if (figure->GetObject().IsActiveSelf()) ShowFigure();
  ShownHero shown{.hero = listHeroes[static_cast<size_t>(selectedHeroIdx)],
                  .index = selectedHeroIdx,
                  .viewOnly = isViewOnly,
                  .peak_glory_level = peakGloryLevel,
                  .warlord_glory = warlord_glory_};
  // The whole list goes along, so that the story tab can tell which companions are in it.
  for (const HeroPtr& hero : listHeroes) shown.companions.insert(hero->Id());
  for (HeroDetailTab* tab : Tabs()) tab->Show(shown);
}

void HeroDetailUI::ShowFigure() {
  figure->SetSprite(GameAssets::GetHeroFigure(Hero().Id()));
}

// A phone has no room for him; one that is unfolded has.
void HeroDetailUI::OnLateFrame() {
  constexpr float kTall = 800;
  const bool roomy = objContentLeftStats->Place().Height() >= kTall;
  // The figure's own active state remembers the last layout, so the sprite is set only when the
  // room changes, not at every frame.
  if (listHeroes.empty() || roomy == figure->GetObject().IsActiveSelf()) return;
  figure->SetShown(roomy);
  if (roomy) ShowFigure();
}

void HeroDetailUI::Changed() {
  const auto gone = [](const HeroPtr& hero) { return !army::HasHero(hero->Id()); };
  // Looked for first, because LetGo removes the gone heroes and does its own redrawing.
  if (std::ranges::any_of(listHeroes, gone)) return LetGo();
  if (listHeroes.empty()) return;  // the window closes
  RefreshCurrentHero();
  m_tableView->ReloadVisible();
}

void HeroDetailUI::ShowHead() {
  const models::Hero& hero = Hero();
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(hero.Id());
  Image->SetSprite(GameAssets::GetHeroImage(hero.Id()));
  // A hero with an NPC name bears that one instead of the name from his table entry.
  Name->SetText(hero.NpcName() > 0 ? GameAssets::GetLocalizeText(hero.NpcName())
                                   : UIHelper::HeroName(info));
  KingdomIcon->SetSprite(GameAssets::GetKingdomIcon(info.Kingdom));
  Talent->SetText(text::WriteNumber(int64_t{info.Talent}));
  Power->SetText(FormatNumberDecimal(hero.Power()));
  Level->SetText(text::WriteNumber(int64_t{hero.Level()}));

  const bool grows = hero.Level() < DataHelper::kHighestHeroLevel;
  const int64_t exp = DataHelper::HeroExp(hero), span = DataHelper::HeroExpUp(hero);
  // With 50 of 200 the bar stands at 0.25; at the highest level, or without a span, it is full and
  // nothing is divided by zero.
  ExpBar->SetFillAmount(!grows || span <= 0 ? 1
                                            : static_cast<float>(exp) / static_cast<float>(span));
  Exp->SetShown(grows);
  Exp->SetText(text::Format("{0}/{1}", FormatNumberDecimal(exp), FormatNumberDecimal(span)));
  BtnUpgrade->SetActive(!isViewOnly && grows);
  BtnRetire->SetActive(!isViewOnly);
  ShowRebirths();
}

void HeroDetailUI::ShowRebirths() {
  const models::Hero& hero = Hero();
  const int32_t rebirths = hero.RebornCount();
  // The table is asked for the coming rebirth: after two, for entry 3. At the most rebirths, or
  // without an entry, there is no next one and the text says complete.
  const auto* next = rebirths < DataHelper::kMostRebirths
                         ? tables::RebornInfo::mapInfo.Find(rebirths + 1)
                         : nullptr;
  RebornLevel->SetText(next ? texts::RebornAtLevel(next->NeedLevel) : texts::RebornComplete());
  const bool reached = next != nullptr && hero.Level() >= next->NeedLevel;
  rebornAllowed->SetActive(reached);
  const bool ready = reached && !isViewOnly;
  EffectReborn->GetObject().Parent()->SetActive(ready);
  if (ready) {
    EffectReborn->SetSprite(HasMeansToBeReborn(hero) ? "icon_upgrage" : "icon_upgrage_non");
  }
  // Grey and pressable are separate: a hero below the needed level has a grey button that still
  // opens the rebirth dialog, while in view-only mode or after the last rebirth it can't be
  // pressed.
  BtnReborn->SetGreyed(!ready);
  BtnReborn->SetInteractable(next != nullptr && !isViewOnly);
  Stars[0]->Parent()->SetActive(rebirths > 0);
  for (int i = 0; i < Stars.Count(); ++i) Stars[i]->SetActive(i < rebirths);
}

void HeroDetailUI::ShowKingdom() {
  ShowKingdomOf(tables::HeroInfo::mapInfo.OrUnknown(Hero().Id()));
}

// --- What makes him grow, and how he leaves ---

void HeroDetailUI::ShowIncExp() {
  OpenScreen<AddHeroExpUI>(listHeroes[static_cast<size_t>(selectedHeroIdx)]);
}

void HeroDetailUI::ShowReborn() {
  OpenHeroReborn(listHeroes[static_cast<size_t>(selectedHeroIdx)],
                 WhileAlive(this, [this] { StartTask(ShowStarRebornEffect()); }));
}

Task HeroDetailUI::ShowStarRebornEffect() {
  constexpr float kAfterTheDialog = 0.5f;
  co_await Seconds(kAfterTheDialog);
  // The window may have been emptied during the wait, and Hero() needs an entry.
  if (listHeroes.empty()) co_return;
  // The star of the latest rebirth: after the third it is Stars[2].
  const Ref<Object> star = Stars[Hero().RebornCount() - 1];
  if (!star) co_return;
  Object& effect = animStarReborn->GetObject();
  effect.Place().SetWorldPosition(star->Place().WorldPosition());
  effect.SetActive(true);
  animStarReborn->Play("star_reborn");
}

void HeroDetailUI::ShowRetire() {
  OpenHeroRetire(listHeroes[static_cast<size_t>(selectedHeroIdx)]);
}

// The one before him is shown.
void HeroDetailUI::LetGo() {
  int shown = selectedHeroIdx;
  // Goes backwards, so that erasing doesn't shift the places still to be looked at. With five
  // heroes, the one at 3 shown and those at 1 and 3 gone, the index goes from 3 to 2 and then to
  // 1, which is the hero formerly at 2.
  for (auto i = static_cast<int>(listHeroes.size()); i-- > 0;) {
    if (army::HasHero(listHeroes[static_cast<size_t>(i)]->Id())) continue;
    listHeroes.erase(listHeroes.begin() + i);
    if (i <= shown) shown = std::max(0, shown - 1);
  }
  if (listHeroes.empty()) return Close();
  objCanvasScroll->SetActive(listHeroes.size() > 1);
  ShowHeroDetail(shown);
  // The remaining cells hold the indices of the old list, so the rows must be filled anew.
  m_tableView->ReloadData();
  m_tableView->ScrollToRow(shown);
}

void HeroDetailUI::OnUIActive() {
  // There is no active tab until OnTabChanged has run once.
  if (activeGroup) activeGroup->Switch(true);
}
void HeroDetailUI::OnUIDeactive() {
  if (activeGroup) activeGroup->Switch(false);
}
void HeroDetailUI::OnUIRemoved() {
  for (HeroDetailTab* tab : Tabs()) tab->Clean();
  // An empty list marks the window as closed for Changed and for the star effect, which may still
  // run.
  listHeroes.clear();
  selectedHeroIdx = 0;
}

int HeroDetailUI::GetNumberOfRowsForTableView(TableView&) {
  return static_cast<int>(listHeroes.size());
}
float HeroDetailUI::GetHeightForRowInTableView(TableView&, int) {
  return rowTemplate->GetObject().Place().Height();
}
TableViewCell* HeroDetailUI::GetCellForRowInTableView(TableView& table, int row) {
  HeroSelectCell& cell = *table.GetReusableCell(*rowTemplate);
  // Cells are reused, so index, hero and selection are all set each time.
  cell.Show(row, *listHeroes[static_cast<size_t>(row)], row == selectedHeroIdx);
  return &cell;
}
