#include "heroes/hero_detail_ui.h"

#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "items/inventory/item_use.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/unicode.h"
#include "tables/heroes.h"
#include "tables/rules.h"

UI_BIND(HeroSelectCell, Hero, Overlay, chosen)
UI_BIND(HeroDetailUI, Image, KingdomIcon, ExpBar, Name, Talent, Power, Level, Exp, RebornLevel,
        Stars, detailContentHero, objCanvasScroll, m_tableView, rowTemplate, SelectCell,
        ShowKingdom, Close)

using StringHelper::FormatNumberDecimal;

namespace {

// What is meant for heroes opens on the player's own portrait.
const bool from_items = item_use::Register(item_use::Screen::Heroes, [](const auto&) {
  std::vector<HeroPtr> heroes = HeroesByPower();
  const int32_t warlord = PlayerModel::Instance().Heroes().WarlordId();
  const auto own = std::ranges::find_if(
      heroes, [warlord](const HeroPtr& hero) { return hero->Id() == warlord; });
  if (own != heroes.end()) std::rotate(heroes.begin(), own, own + 1);
  if (!heroes.empty()) OpenHeroDetail(std::move(heroes), 0);
});

}  // namespace

void OpenHeroDetail(std::vector<HeroPtr> heroes, int index) {
  GameUI::Instance().Open<HeroDetailUI>(
      "UI/HeroDetailUI",
      [heroes = std::move(heroes), index](HeroDetailUI& detail, std::function<void()> close) {
        const models::Game& game = PlayerModel::Instance().Game();
        detail.ShowHero(heroes, index, false, game.PeakLevel(), std::move(close));
      });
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

void HeroDetailUI::ShowHero(std::vector<HeroPtr> heroes, int index, bool viewOnly,
                            int32_t peakGloryLv, std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  peakGloryLevel = peakGloryLv;
  listHeroes = std::move(heroes);
  isViewOnly = viewOnly;
  const bool several = listHeroes.size() > 1;
  objCanvasScroll->SetActive(several);
  ShowHeroDetail(index);
  detailContentHero->Switch(true);
  if (!several) return;
  m_tableView->SetDataSource(this);
  m_tableView->ReloadData();
  m_tableView->ScrollToRow(index);
}

HeroSelectCell* HeroDetailUI::CellOf(int index) const {
  return dynamic_cast<HeroSelectCell*>(m_tableView->GetCellAtRow(index));
}

void HeroDetailUI::SelectCell(HeroSelectCell& cell) {
  ShowHeroDetail(cell.Index);
}

void HeroDetailUI::ShowHeroDetail(int index) {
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
  detailContentHero->Show(listHeroes[static_cast<size_t>(selectedHeroIdx)], selectedHeroIdx,
                          isViewOnly, peakGloryLevel);
}

void HeroDetailUI::ShowHead() {
  constexpr int32_t kTopLevel = 119, kMostRebirths = 6;
  const models::Hero& hero = Hero();
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo[hero.Id()];
  Image->SetSprite(GameAssets::GetHeroImage(hero.Id()));
  Name->SetText(hero.NpcName() > 0 ? GameAssets::GetLocalizeText(hero.NpcName())
                                   : UIHelper::HeroName(info));
  KingdomIcon->SetSprite(GameAssets::GetKingdomIcon(info.Kingdom));
  Talent->SetText(text::FormatNumber(int64_t{info.Talent}));
  Power->SetText(FormatNumberDecimal(hero.Power()));
  Level->SetText(text::FormatNumber(int64_t{hero.Level()}));

  const bool grows = hero.Level() < kTopLevel;
  const int64_t exp = DataHelper::HeroExp(hero), span = DataHelper::HeroExpUp(hero);
  ExpBar->SetFillAmount(!grows || span <= 0 ? 1
                                            : static_cast<float>(exp) / static_cast<float>(span));
  Exp->GetObject().SetActive(grows);
  Exp->SetText(text::Format("{0}/{1}", FormatNumberDecimal(exp), FormatNumberDecimal(span)));

  const int32_t rebirths = hero.RebornCount();
  const auto* next = tables::RebornInfo::mapInfo.Find(rebirths + 1);
  RebornLevel->SetText(rebirths >= kMostRebirths || next == nullptr
                           ? texts::RebornComplete()
                           : texts::RebornAtLevel(next->NeedLevel));
  Stars[0]->Parent()->SetActive(rebirths > 0);
  for (int i = 0; i < Stars.Count(); ++i) Stars[i]->SetActive(i < rebirths);
}

void HeroDetailUI::ShowKingdom() {
  constexpr float kWidth = 650;
  const int32_t id = tables::HeroInfo::mapInfo[Hero().Id()].Kingdom;
  const std::string name = GameAssets::GetLocalizeText(tables::KingdomInfo::mapInfo[id].Name);
  GameUI::Instance().ShowInfo(texts::HeroKingdomTitle(text::Upper(name)), texts::HeroKingdom(name),
                              text::Side::Start, kWidth);
}

void HeroDetailUI::OnUIActive() {
  if (!listHeroes.empty()) detailContentHero->Switch(true);
}
void HeroDetailUI::OnUIDeactive() {
  detailContentHero->Switch(false);
}
void HeroDetailUI::OnUIRemoved() {
  detailContentHero->Clean();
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
  cell.Show(row, *listHeroes[static_cast<size_t>(row)], row == selectedHeroIdx);
  return &cell;
}
