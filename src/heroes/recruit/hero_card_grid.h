#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/table_view.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

namespace tables {
struct HeroInfo;
}

// How many of his cards bring a hero.
int32_t CardsNeeded(const tables::HeroInfo& hero);

// One kind of hero by his card: who he is, and a number.
class HeroCardCell : public Component {
 public:
  void Show(const tables::HeroInfo& hero, const std::string& quantity);

  Ref<ui::Image> TalentBg, Image;
  Ref<ui::Label> Name, Talent, Quanlity;
};

// A card in a grid, with marks for what can be done with it.
class HeroSummonCell : public HeroCardCell {
 public:
  int Index = 0;
  Maybe<Object> NotiCompose, NotiSummon, NotiOwning, NotiDecompose, chosen;
};

class HeroSummonRow : public TableViewCell {
 public:
  Refs<HeroSummonCell> Cells;
};

// Heroes by their cards, of whom one is chosen.
class HeroCardGrid : public Component, public ITableViewDataSource {
 public:
  using Fill = std::function<void(HeroSummonCell& cell, const tables::HeroInfo& hero)>;
  using OnSelect = std::function<void(const tables::HeroInfo* hero)>;  // none: the list is empty

  void Init(Fill fill, OnSelect on_select);
  // The first of them is chosen. With `keep` the grid stays where it stands, and so does the
  // choice; when that one has gone, it is whoever takes his place.
  void Show(std::vector<int32_t> heroes, bool keep = false);
  void Refresh() { m_tableView->ReloadVisible(); }
  const tables::HeroInfo* Chosen() const;
  void SelectCell(HeroSummonCell& cell);
  HeroSummonCell* GetCellOfHeroSubId(int32_t subId) const;  // none while it can't be seen

  void ScrollToHero(int32_t subId);

  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  // What a touch does in place of choosing; none: it chooses.
  std::function<void(int32_t heroId)> on_press;

  Ref<TableView> m_tableView;
  Ref<HeroSummonRow> rowTemplate;
  Ref<Object> emptyText;

 private:
  int PlaceOf(int32_t subId) const;  // -1: not in the grid

  Fill fill_;
  OnSelect on_select_;
  std::vector<int32_t> heroes_;
  int32_t chosen_ = 0;
};

// The heroes of a kingdom for whom `fits` holds, in the order of their table.
std::vector<int32_t> HeroesOfKingdom(int32_t kingdomId,
                                     const std::function<bool(const tables::HeroInfo&)>& fits);
// The event that calls heroes, and the mark of who comes with it.
inline constexpr int32_t kCallOfHeroes = 14;
inline constexpr const char* kCallMark = "\u00A0<color=gold><b>(*)</b></color>";
// A hero's name, with kCallMark if the event brings him.
std::string NameOnCard(const tables::HeroInfo& hero);
