#pragma once

#include "battle/formation/force_screen.h"

// What the army of an arena or a war is made of. That event's screen answers.
class ISetupActivityFormationDataSource {
 public:
  virtual ~ISetupActivityFormationDataSource() = default;
  // While it runs, only places can be changed.
  virtual bool IsAllowChangeSoldiers() { return true; }
  virtual bool IsAllowChangeHero() { return true; }
  virtual int32_t Power() = 0;
  virtual const DataHelper::Force& GetForcesData() = 0;
  virtual battle::Heroes GetListHeroes() = 0;
};

// The one army of an event. Its soldiers cost nothing; the event's screen sends what was changed.
class SetupActivityFormationUI : public ForceScreen {
 public:
  using OnSubmit = std::function<void(const std::vector<ForceData>& forces, int forceIndex,
                                      std::function<void(bool)> onSuccess)>;
  void Show(ISetupActivityFormationDataSource& dataSource, OnSubmit onSubmit,
            std::function<void()> onClose);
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

  Ref<ui::Label> totalPower;

 protected:
  void OnUIStart() override;

 private:
  void RefreshBattle();
  ISetupActivityFormationDataSource* _dataSource = nullptr;
  OnSubmit _onSubmit;
};
