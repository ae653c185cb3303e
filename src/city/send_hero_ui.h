#pragma once

#include "city/building_dialogs.h"
#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "heroes/hero_assign_view.h"
#include "heroes/hero_execute_list.h"
#include "models/forward/heroes.h"

// Sends a hero to do something: who, how much, and the turns it takes. What he can do bounds the
// amount. The errands derive from it and say what differs.
class SendHeroUI : public UIController {
 public:
  void SelectHeroCell(HeroExecuteView& selectCell);  // once more takes him back
  void Confirm();

  Ref<HeroAssignView> heroExecute;
  Ref<HeroExecuteList> heroSelectList;
  Maybe<CountEntry> amount;  // without it he simply goes
  Maybe<ui::Label> minAmount, maxAmount;
  Maybe<ui::Label> ableToDo;  // said when the stores allow less than the hero
  Ref<ItemView> costTime;
  Maybe<ItemView> costFood;        // of those that eat
  Maybe<GrayscaleButton> confirm;  // off while nobody goes or nothing is to be done

 protected:
  struct Limits {
    int64_t ability = 0;          // of the hero, if nothing else were missing
    int64_t least = 0, most = 0;  // what can be chosen
    int64_t preset = 0;           // chosen until the player says otherwise
    std::string why{};            // nothing more can be chosen; else his ability is named
  };
  virtual Limits LimitsOf(const models::Hero*) { return {}; }
  virtual int64_t Turns(int64_t, int64_t) { return 0; }
  virtual int64_t Food(int64_t, const models::Hero*) { return 0; }
  virtual void ShowResult(int64_t) {}
  virtual void Send(int64_t, int32_t, int64_t) {}

  void Choose(int filter);  // begins the choice among those who are good at it
  void ListHeroes();        // as busy as they are now
  void SuggestHero();       // so that the page begins with what could be done
  void ShowAssignHero();    // with what the stores allow by now
  void ShowChangedStocks();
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
  Ref<DetailRow> effectLand;  // the first; further ones are copies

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
