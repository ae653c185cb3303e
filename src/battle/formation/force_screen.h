#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "battle/formation/setup_formation_view.h"
#include "framework/ui_controller.h"
#include "platform/ui/drop_down.h"

// A screen that shows an army on its field and lets the player change it.
class ForceScreen : public UIController {
 public:
  virtual bool IsAllowChangeSoldiers() = 0;
  virtual bool IsAllowChangeHero() = 0;
  virtual battle::Heroes GetListHeroes() = 0;              // who may serve
  virtual battle::Soldiers GetTotalSoldiers() = 0;         // that each of the armies may have
  virtual std::vector<ForceData> GetForcesDataList() = 0;  // as they are planned
  virtual int GetSelectedForceIndex() = 0;
  virtual std::optional<battle::Troop> GetTroop(int roleId) = 0;
  // Sends what the player has drawn up; `onSuccess` hears how it went.
  virtual void Submit(const std::vector<ForceData>& data, int forceIndex,
                      std::function<void(bool)> onSuccess) = 0;

  virtual void AutoFillSoldierMax() = 0;  // every leader gets all the soldiers he can lead
  void EditFormation() { formationView->ShowUpdateFormation(); }

  Ref<ui::Label> numHeroes, numSoldiers;
  Ref<SetupFormationView> formationView;
  Ref<Object> notifyFillSoldierMax;

 protected:
  void OnUIStart() override { formationView->Show(); }
  void ShowOverview(const ForceData& force, int64_t most);
  // An army as the server keeps it, without leaders who have left and with no more soldiers than
  // the others can lead by now.
  ForceData Planned(const DataHelper::Force& stored);
};

// The player's own armies. A chooser turns from one to the next.
class PlayerForceScreen : public ForceScreen {
 public:
  void OnSelectedFormationChanged();
  void AutoFillSoldierMax() override;

  bool IsAllowChangeSoldiers() override { return true; }
  bool IsAllowChangeHero() override { return true; }
  battle::Heroes GetListHeroes() override;
  // They are planned with more soldiers than there may be.
  std::vector<ForceData> GetForcesDataList() override;
  int GetSelectedForceIndex() override { return std::max(0, dropdownFormations->Value()); }
  std::optional<battle::Troop> GetTroop(int roleId) override;
  void Submit(const std::vector<ForceData>& data, int forceIndex,
              std::function<void(bool)> onSuccess) override;

  Ref<ui::DropDown> dropdownFormations;

 protected:
  void ShowForces(int forceIndex);  // and fills the chooser
  void RefreshBattle(const ForceData& force);
  ForceData Served(const ForceData& planned);  // with no more soldiers than there are
  virtual std::vector<const DataHelper::Force*> StoredForces() const = 0;
  virtual void Send(const std::vector<ForceData>& data, int forceIndex,
                    std::function<void(bool)> onResponse) = 0;
  virtual int SelectedOnServer() const = 0;
  virtual bool AreGuards() const { return false; }  // they stay in the castle

  ForceData _forcesData;
};

namespace battle {
// The soldiers of every kind that the player may have.
Soldiers UnlockedSoldiers(const std::function<int64_t(int32_t type)>& count);
Soldiers SoldiersOfCamp();
std::string Listed(const Soldiers& soldiers);  // "140 Cung thủ, 20 Bộ binh"
}  // namespace battle
