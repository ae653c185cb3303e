#pragma once

#include <vector>

#include "framework/kit/countdown_label.h"
#include "framework/table_view.h"
#include "heroes/hero_cell.h"
#include "models/forward/heroes.h"
#include "protocol/sync/sync_object.h"

using HeroPtr = Shared<const models::Hero>;
std::vector<HeroPtr> HeroesByPower();  // all that the player has, the strongest first

// A hero to choose, with the time that his present task still takes.
class HeroExecuteView : public Component {
 public:
  void ShowHero(int index, HeroPtr hero);
  void TellTitle();  // shows the title that he holds
  const HeroPtr& Hero() const { return _hero; }

  int Index = 0;  // in the list, which outlives its cells

  Ref<HeroCell> heroDetail;
  Ref<Object> objInfo;
  Maybe<Object> objEmpty, chosen;  // objEmpty: chooses nobody
  Ref<ui::Label> title;
  Ref<CountdownLabel> taskTimer;

 private:
  HeroPtr _hero;
};

class HeroExecuteRow : public TableViewCell {
 public:
  void Show(int idx, HeroPtr hero);
  Refs<HeroExecuteView> cells;
};

// The heroes of a picker: the best for the work first, those who are busy last.
class HeroExecuteList : public Component, public ITableViewDataSource {
 public:
  enum Filter {
    FILTER_POWER,
    FILTER_LEVEL,
    FILTER_SUM,
    FILTER_INT,
    FILTER_STR,
    FILTER_AGI,
    FILTER_SOLDIER
  };

  void Show(std::vector<HeroPtr> heroes, int defaultFilter, bool showRemove = false);
  void RefreshFilter(int filter, bool forceRefresh);
  HeroPtr GetHero(int index) const;  // none for the entry that chooses nobody
  HeroExecuteView* GetHeroCellAtIndex(int index, int count) const;
  // Marks a hero, whichever cell shows him.
  void Choose(HeroPtr hero);
  void ChooseBest();  // the first who is free; nobody when all are busy
  // Chooses a cell's hero; one whom the player has chosen himself is taken back.
  void Touch(const HeroExecuteView& cell);
  const HeroPtr& Chosen() const { return chosen_; }

  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  bool IgnoredSortByBusy = false, TellsTitles = false;
  Ref<TableView> m_tableView;
  Ref<HeroExecuteRow> rowTemplate;

 private:
  void SortHeroes(int filter);

  std::vector<HeroPtr> listHeroes, listFilter;
  bool isShowRemove = false;
  int currentFilter = 0;
  HeroPtr chosen_;
  bool suggested_ = false;  // chosen_ was not touched by the player
};
