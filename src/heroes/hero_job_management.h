#pragma once

#include <functional>
#include <map>
#include <vector>

#include "framework/table_view.h"
#include "framework/ui_controller.h"
#include "heroes/hero_cell.h"
#include "heroes/hero_execute_list.h"
#include "heroes/hero_figures.h"
#include "models/heroes.h"
#include "platform/ui/drop_down.h"
#include "session/requests/ask.h"

// A hero with his post, and what he does for it.
class HeroJobCell : public TableViewCell {
 public:
  // The post that a hero has now. Without one the texts are empty.
  struct Post {
    int option = 0;  // its place among those to choose from
    int proficiency = 0;
    int32_t building = 0;  // where he works
    std::string type, effect;
    std::string total;  // of all who serve there, where several do
  };
  void Show(int index, const models::Hero& hero, const Post& post,
            const std::vector<std::string>& options);

  int Index = 0;
  Ref<HeroCell> Hero;
  Ref<ui::Label> heroName, StatInt, StatStr, StatAgi, Proficiency, EffectType, EffectValue,
      EffectTotal;
  Ref<ui::Image> building;
  Ref<Object> vacant;  // in place of the building, without a post
  Ref<HeroCrafts> crafts;
  Ref<ui::DropDown> Job;
};

// All posts of the city at once. Nothing is sent before Confirm.
class HeroJobManagementView : public UIGroup, public ITableViewDataSource {
 public:
  // Job to its new staff. Unchanged posts are missing; [0] stands for one that was emptied.
  using Staffs = std::map<int32_t, std::vector<int32_t>>;
  void Init(std::function<void(const Staffs&)> onConfirm,
            std::function<void(int, const std::vector<HeroPtr>&)> onShowHeroDetail);
  void Confirm();
  void Refresh();  // to what the server knows; choices that were not confirmed are gone
  void SortByJob();
  void ShowHeroDetail(HeroJobCell& cell);
  void CellJobChanged(HeroJobCell& cell);

  // For the pointer that guides newcomers.
  HeroJobCell* GetFirstFreeHeroCell() const;
  int GetDropdownIndexOfJob(int32_t jobId) const;

  void OnSwitch(bool active) override;
  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  Ref<TableView> m_tableView;
  Ref<HeroJobCell> rowTemplate;
  Maybe<UIGroup> groupCanvas;
  Ref<ui::Label> how;  // what stands in brackets, or that one still has to confirm

 private:
  Staffs Changes() const;
  void ShowChanges();
  void ShowWhatToConfirm();
  void RefreshData();
  void RefreshOption(int32_t jobId);
  bool HasRoom(int32_t jobId) const;
  int32_t JobOf(const models::Hero& hero) const { return _heroJobs.at(hero.Id()); }
  HeroJobCell::Post PostOf(const models::Hero& hero) const;

  std::vector<HeroPtr> _listHeroes;
  std::map<int32_t, int32_t> _heroJobs;               // by hero; 0 is none
  std::map<int32_t, std::vector<int32_t>> _jobCount;  // who holds each open job
  std::vector<int32_t> _jobIds;                       // of the options
  std::vector<std::string> _jobStaffs;                // what the options say
  bool _ignoreJobChanged = false;
  std::function<void(const Staffs&)> _onConfirm;
  std::function<void(int, const std::vector<HeroPtr>&)> _onShowHeroDetail;
};

class HeroJobManagementUI : public UIController {
 public:
  void Show() override;
  bool HoldsWork() const override { return true; }

  Ref<HeroJobManagementView> jobView;
};
