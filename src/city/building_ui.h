#pragma once

#include "framework/common_ui/count_entry.h"
#include "framework/ui_controller.h"
#include "heroes/hero_assign_view.h"
#include "models/city.h"
#include "models/forward/heroes.h"
#include "platform/ui/button.h"
#include "platform/ui/slider.h"

namespace buildings {
struct Row;
}

// A place on a building's staff: a hero, or nobody yet.
class StaffPlace : public Component {
 public:
  void Show(const models::Hero* hero, bool chosen);
  Ref<HeroCell> hero;
  Ref<Object> empty, frame;
};

// A building from within: what it makes, who works there, how it grows. Templates without land or
// workers leave those parts out.
class BuildingUI : public UIController {
 public:
  void Show(int32_t buildingId);
  void Refresh();

  void AssignHero();
  void ShowInfoDetail();
  void ShowExploreLand();
  void ShowUpgradeBuilding();
  void NextHero() { ShowStaff(staff_index_ + 1); }
  void PrevHero() { ShowStaff(staff_index_ - 1); }
  void ShowStaff(int index);
  void TouchStaff(int index);  // an empty place opens the choice of heroes

  Ref<ui::Image> Image;
  Ref<ui::Label> BuildingName, FuncName, ResourceType, ProduceValue, Level;
  Ref<Object> GroupTimer, ButtonUpgrade, ObjLevelMax;
  Ref<ui::Button> upgrade;
  Maybe<ui::Label> Land, LandEmpty, MaxWorkers, FreePop;
  Maybe<CountEntry> workers;
  bool tellsOfStaff = true;  // whether the sheet says who holds the post
  Ref<Object> post, vacancy;
  Ref<Object> works;  // what the building has besides its staff
  Ref<Object> sheet;
  Maybe<Object> prospect;  // the land, below a sheet with little on it
  Ref<Object> arms;        // the store of arms that are made here
  Ref<ui::Image> armsPicture;
  Ref<ui::Label> armsOwned;
  Ref<ui::Slider> armsShare;
  Ref<HeroAssignView> heroExecute;
  Refs<StaffPlace> staffPlaces;
  Ref<Object> ArrowNext, ArrowPrev;

 protected:
  void OnUIStart() override;
  void OnUIActive() override;
  void OnUIRemoved() override;

 private:
  int Id() const { return building_->Id(); }
  int StaffSize() const;
  const models::Hero* StaffAt(int index) const;
  int64_t MaxWorkersOfBuilding() const;
  int64_t MostWorkers() const;      // that the building could have now
  float Made(int64_t count) const;  // by `count` workers
  std::string Framed(float value) const;
  void Listen();
  void RefreshLand();
  void RefreshWorkers();
  void RefreshProduction();
  void RefreshHero();
  void ShowArms(bool there_is_room);
  void ShowProspect(bool vacant);
  void RefreshTimer();
  void ChooseWorkers(int64_t count);
  void SendWorkers(int64_t count);

  Shared<const models::Castle> castle_;
  Shared<const models::Building> building_;
  const buildings::Row* row_ = nullptr;
  int staff_index_ = 0;
  int64_t chosen_workers_ = 0;  // the server's number until the player chooses one
  bool choosing_ = false;
  int max_level_ = 0;
};
