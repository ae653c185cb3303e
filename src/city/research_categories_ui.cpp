/*
 * Draws the research tree and opens its positions. On creation a tab places its cells by column
 * and row and draws lines to each from the cells that open it; the gold pieces go into that cell's
 * `ways`, so that ShowCell can recolour them later. The window keeps the shown tab in
 * `activeGroup`, which OnTabChanged sets, and refreshes its cells when the activity model changes.
 * A press on a cell leads to the research dialogs, or to a message that names what must come
 * first.
 */
#include "city/research_categories_ui.h"

#include <algorithm>

#include "calls/city.h"
#include "city/research_dialogs.h"
#include "data/player/player.h"
#include "data/rules/costs.h"
#include "data/rules/research.h"
#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "models/activity.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/view/theme.h"
#include "tables/rules.h"
#include "texts/city.h"

UI_BIND(ResearchCell, closed, light, wanted, cellId, column, row, wayHeight, kingdomId, icon, seat,
        progress, researchName, kingdomBenefit, progressTimer)
UI_BIND(ResearchCategoryView, type, cellScale, prospect, edges, ways, allCells, ShowCellDetail)
UI_BIND(ResearchCategoriesUI, scenery, title, tabs, toggles, OnTabChanged)

namespace {

// True if a line leads from `opener` to `position`: it is one of the alternatives, or it holds the
// research that the position's first level requires. What later levels require draws no line.
bool Opens(int32_t opener, int32_t position) {
  const tables::ResearchPosInfo& info = tables::ResearchPosInfo::mapInfo.OrUnknown(position);
  if (std::ranges::find(info.NeedAtleastOne, opener) != info.NeedAtleastOne.end()) return true;
  const int32_t first =
      info.Child.empty()
          ? 0
          : tables::ResearchInfo::mapInfo.OrUnknown(info.Child[0]).RequireOtherResearch;
  // 0 stands for no required research and must not be looked up as one.
  return first > 0 && DataHelper::ResearchPosIdFromResearchId(first) == opener;
}

std::string NameOf(int32_t position) {
  return GameAssets::GetLocalizeText(tables::ResearchPosInfo::mapInfo.OrUnknown(position).Name);
}

// The research that comes before a closed position; any of several will do.
std::string WhatOpens(int32_t position) {
  const tables::ResearchPosInfo& info = tables::ResearchPosInfo::mapInfo.OrUnknown(position);
  const int32_t first =
      info.Child.empty()
          ? 0
          : tables::ResearchInfo::mapInfo.OrUnknown(info.Child[0]).RequireOtherResearch;
  // While the required research is missing, it alone is named, with its level. Otherwise the
  // alternatives are listed, joined by a slash.
  if (first > 0 && !research::IsReseached(first)) {
    return text::Format(
        "{0} ({1})", NameOf(DataHelper::ResearchPosIdFromResearchId(first)),
        StringHelper::FormatLevel(tables::ResearchInfo::mapInfo.OrUnknown(first).Level));
  }
  std::vector<std::string> names;
  for (const int32_t opener : info.NeedAtleastOne) names.push_back(NameOf(opener));
  return fmt::to_string(fmt::join(names, " / "));
}

}  // namespace

void ResearchCell::ShowCell(int type, int level, int researching) {
  const tables::ResearchPosInfo& info = tables::ResearchPosInfo::mapInfo.OrUnknown(cellId);
  researchName->SetText(GameAssets::GetLocalizeText(info.Name));
  icon->SetSprite(GameAssets::GetResearchIcon(type, info.Row, info.Column));
  SetGrey(*icon, level < 0);
  closed->SetActive(level < 0);
  // From afar: what is closed, begun and finished.
  const int levels = static_cast<int>(info.Child.size());
  // With 5 levels, level 5 gives gold, 1 to 4 jade, and 0 or a closed position (below 0) stone.
  seat->SetSprite(level >= levels ? "cell-gold" : level > 0 ? "cell-jade" : "cell-stone");
  researchName->SetColor(view::ThemeColor(level < 0 ? "wood-light" : "ink"));
  progress->SetText(text::Format("{0}/{1}", std::max(level, 0), levels));
  light->SetActive(researching > 0);
  // Ways that are still closed lie below those that have been gone.
  for (const Ref<ui::Image>& way : ways) {
    way->SetColor(view::ThemeColor(level < 0 ? "wood-light" : "gold-light"));
    // Lines to different cells can share a stretch. With the closed ones at the bottom of the
    // layer, the gold of an opened one stays visible there.
    if (level < 0) way->GetObject().SetSiblingIndex(0);
  }
  progressTimer->SetShown(researching > 0);
  if (researching > 0) progressTimer->Show({.research_id = researching});
  if (kingdomId > 0 && kingdomBenefit) {
    // While it is studied, its countdown takes that place.
    const bool own = researching <= 0 && Player().Index().KingdomId() == kingdomId;
    kingdomBenefit->SetShown(own);
    if (own) kingdomBenefit->SetSprite(GameAssets::GetKingdomIcon(kingdomId));
  }
}

void ResearchCategoryView::OnCreated() {
  float columns = 1, rows = 1;
  for (const Ref<ResearchCell> cell : allCells) {
    columns = std::max(columns, cell->column);
    rows = std::max(rows, cell->row);
  }
  // A cell's centre as a fraction of the page. Rows count from the top but y grows upwards, hence
  // the 1 minus. With 4 columns and 5 rows, column 2 and row 3 give x = 1.5 / 4 = 0.375 and y = 1
  // - 2.5 / 5 = 0.5.
  const auto middle_of = [&](const ResearchCell& cell) {
    return Vec2{(cell.column - 0.5f) / columns, 1 - (cell.row - 0.5f) / rows};
  };
  for (const Ref<ResearchCell> cell : allCells) {
    const Vec2 middle = middle_of(*cell);
    Transform& place = cell->GetObject().Place();
    place.SetPivot({0.5f, 0.5f});
    place.SetAnchors(middle, middle);
    place.SetAnchoredPosition({});
    place.SetScale(cellScale);
    for (const Ref<ResearchCell> opener : allCells) {
      if (!Opens(opener->cellId, cell->cellId)) continue;
      const Vec2 from = middle_of(*opener);
      // The way bends half a column left of the cell. With 4 columns, from column 1 (0.125) to
      // column 2 (0.375), it turns at 0.25. In the same column it runs straight down or up, and
      // the two level pieces have no length, so Lead skips them.
      const float turn = from.x == middle.x ? middle.x : middle.x - 0.5f / columns;
      Lead(*cell, from, {turn, from.y});
      Lead(*cell, {turn, from.y}, {turn, middle.y});
      Lead(*cell, {turn, middle.y}, middle);
    }
  }
}

// A piece of a way, below the cells, as a gold band with dark edges. Both ends are parts of the
// page.
void ResearchCategoryView::Lead(ResearchCell& cell, Vec2 from, Vec2 to) {
  if (from == to) return;
  const auto draw = [&](Object& layer, float half) -> ui::Image& {
    Object& line = Object::Create("line", layer);
    auto& image = line.Add<ui::Image>();
    image.SetPlain(true);
    image.SetTakesPointer(false);
    const float up = cell.wayHeight * cellScale;
    Transform& place = line.Place();
    place.SetAnchors({std::min(from.x, to.x), std::min(from.y, to.y)},
                     {std::max(from.x, to.x), std::max(from.y, to.y)});
    // The anchors span the piece, and the offsets widen it by `half` on every side, so that pieces
    // meeting at a corner overlap without a gap. The edge is 10 high and the gold 6, which leaves
    // a rim of 2.
    place.SetOffsets({-half, up - half}, {half, up + half});
    return image;
  };
  draw(*edges, 5).SetColor(view::ThemeColor("wood"));
  // Only the gold is kept for recolouring; the edge keeps its colour.
  cell.ways.push_back(&draw(*ways, 3));
}

void ResearchCategoryView::OnSwitch(bool active) {
  if (active) RefreshCells();
}

void ResearchCategoryView::RefreshCells() {
  const PlayerState& player = Player();
  for (const Ref<ResearchCell> cell : allCells) {
    cell->ShowCell(type, research::ResearchLevel(cell->cellId, player),
                   research::ResearchingId(cell->cellId, player));
  }
}

void ResearchCategoryView::Mark(int32_t place) {
  for (const Ref<ResearchCell> cell : allCells) cell->wanted->SetActive(cell->cellId == place);
}

// Level 0 counts as open: it can be studied but has not been yet. Only a negative level gets the
// message.
void ResearchCategoryView::ShowCellDetail(ResearchCell& cell) {
  const int32_t pos = cell.cellId;
  if (research::ResearchLevel(pos) >= 0) return OpenResearch(pos);
  ShowMessage(NameOf(pos), texts::ResearchNeeds(WhatOpens(pos)));
}

void ResearchCategoriesUI::Show(int type) {
  // Types count from 1, tabs and toggles from 0. If the toggle is on already, switching it on
  // would change nothing, so the tab is shown directly.
  const int index = type - 1;
  if (toggles[index]->IsOn()) {
    OnTabChanged(index);
  } else {
    toggles[index]->SetOn(true);
  }
  using models::Activity;
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{
            {&player.Activity(), {Activity::KEY_RESEARCHED, Activity::KEY_RESEARCHING}}};
      },
      [this] {
        // The watch can outlast the shown tab, since OnUIRemoved clears it.
        if (activeGroup) activeGroup->RefreshCells();
      });
}

void ResearchCategoriesUI::ShowPlace(int type, int32_t place) {
  Show(type);
  // Relies on Show having set `activeGroup` by the time it returns.
  activeGroup->Mark(place);
}

void ResearchCategoriesUI::OnTabChanged(int index) {
  // The titles must stand in the same order as `tabs` and `toggles`, as one index serves all
  // three.
  constexpr const ClientText<0>* kTitles[] = {&texts::ResearchEconomy, &texts::ResearchArmy,
                                              &texts::ResearchEquipment, &texts::ResearchTitles,
                                              &texts::ResearchCity};
  // The first tab after opening turns no page, because OnUIRemoved has left `activeGroup` empty.
  if (activeGroup) GameUI::Instance().TurnPage();
  activeGroup = tabs[index];
  for (const Ref<ResearchCategoryView> tab : tabs) tab->Switch(tab == activeGroup);
  title->SetText((*kTitles[index])());
  scenery->Show(activeGroup->prospect);
}

void ResearchCategoriesUI::OnUIActive() {
  if (activeGroup) activeGroup->Switch(true);
}

void ResearchCategoriesUI::OnUIDeactive() {
  if (activeGroup) activeGroup->Switch(false);
}

void ResearchCategoriesUI::OnUIRemoved() {
  activeGroup = nullptr;
}
