#pragma once

#include "city/building_dialogs.h"
#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "heroes/hero_assign_view.h"
#include "heroes/hero_execute_list.h"
#include "models/forward/heroes.h"

// Sends a hero on an errand: who goes, how much he does, and what it costs. Each errand derives
// from this class.
class SendHeroUI : public UIController {
 public:
  void SelectHeroCell(HeroExecuteView& selectCell);  // a second touch takes the hero back
  void Confirm();

  Ref<HeroAssignView> heroExecute;
  Ref<HeroExecuteList> heroSelectList;
  Maybe<CountEntry> amount;  // none: the errand has no amount
  Maybe<ui::Label> minAmount, maxAmount;
  Maybe<ui::Label> ableToDo;  // shown when the stores allow less than the hero
  Ref<ItemView> costTime;
  Maybe<ItemView> costFood;        // only for errands that need food
  Maybe<GrayscaleButton> confirm;  // off without a hero or an amount

 protected:
  struct Limits {
    int64_t ability = 0;          // what the hero could do with enough of everything
    int64_t least = 0, most = 0;  // what can be chosen
    int64_t preset = 0;           // the amount at first
    std::string why{};            // why no more can be chosen
  };
  virtual Limits LimitsOf(const models::Hero*) { return {}; }
  virtual int64_t Turns(int64_t, int64_t) { return 0; }
  virtual int64_t Food(int64_t, const models::Hero*) { return 0; }
  virtual void ShowResult(int64_t) {}
  virtual void Send(int64_t, int32_t, int64_t) {}

  void Choose(int filter);   // lists the heroes by what the errand needs
  void ListHeroes();         // anew, when some have become busy or free
  void SuggestHero();        // chooses the best
  void ShowAssignHero();     // the chosen hero, and the limits of the amount
  void ShowChangedStocks();  // keeps the chosen amount
  const models::Hero* Sent() const { return hero_.Get(); }

 private:
  void ShowLimits();
  int64_t Chosen() const { return amount ? amount->Value() : 0; }
  void Refresh();

  int filter_ = 0;
  HeroPtr hero_;
  Limits limits_;
};

// Moves land between a building and the waste land.
class BuildingExploreLandUI : public SendHeroUI {
 public:
  void Show(int32_t buildingId);

  Ref<ui::Label> emptyLand, landName, buildingLand;
  Ref<ui::Image> building;
  Ref<DetailRow> effectLand;  // the sample

 protected:
  Limits LimitsOf(const models::Hero* hero) override;
  int64_t Turns(int64_t chosen, int64_t ability) override;
  void ShowResult(int64_t chosen) override;
  void Send(int64_t chosen, int32_t heroId, int64_t turns) override;

 private:
  int _buildingType = 0;
  int64_t landWaste = 0, landBuilding = 0;
  std::vector<Ref<DetailRow>> effects_;
};
