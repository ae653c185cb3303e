#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/formation/force_screen.h"
#include "framework/opening.h"
#include "session/requests/ask.h"

// What the army of an arena or a war is made of. That event's screen answers.
class ISetupActivityFormationDataSource {
 public:
  virtual ~ISetupActivityFormationDataSource() = default;
  virtual std::string ForceTitle() = 0;  // whose army it is
  // False while the event runs: then only places can be changed.
  virtual bool IsAllowChangeSoldiers() { return true; }
  virtual bool IsAllowChangeHero() { return true; }
  virtual int32_t Power() = 0;
  virtual const DataHelper::Force& GetForcesData() = 0;
  virtual battle::Heroes GetListHeroes();  // who may serve: all whom the player has
  virtual void SendForce(const ForceData& force, OnSuccess sent) = 0;
};

// The one army of an event. Its soldiers cost nothing.
class SetupActivityFormationUI : public ForceScreen {
 public:
  // Opens the army of `event`, a screen or a part of one.
  template <class Event>
  static void Open(Event& event) {
    Open(event, event);
  }
  template <class Event>
  static void Open(Event& event, ISetupActivityFormationDataSource& army) {
    OpenScreen<SetupActivityFormationUI>(ClosesWith(&event), std::ref(army));
  }
  void Show(ISetupActivityFormationDataSource& dataSource);
  void AutoFillSoldierMax() override;

  bool IsAllowChangeSoldiers() override { return _dataSource->IsAllowChangeSoldiers(); }
  bool IsAllowChangeHero() override { return _dataSource->IsAllowChangeHero(); }
  battle::Heroes GetListHeroes() override { return _dataSource->GetListHeroes(); }
  battle::Soldiers GetTotalSoldiers() override;
  std::vector<ForceData> GetForcesDataList() override;
  int GetSelectedForceIndex() override { return 0; }
  std::optional<battle::Troop> GetTroop(int roleId) override;
  void Submit(const std::vector<ForceData>& data, int forceIndex,
              std::function<void(bool)> onSuccess) override;

  Ref<ui::Label> title, totalPower;

 protected:
  void OnUIStart() override;

 private:
  void RefreshBattle();
  ISetupActivityFormationDataSource* _dataSource = nullptr;
};
