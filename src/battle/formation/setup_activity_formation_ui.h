#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/formation/force_screen.h"
#include "framework/common_ui/game_ui.h"
#include "session/requests/ask.h"

// What the army of an arena or a war is made of. That event's screen answers.
class ISetupActivityFormationDataSource {
 public:
  virtual ~ISetupActivityFormationDataSource() = default;
  virtual std::string ForceTitle() = 0;  // whose army it is
  // While it runs, only places can be changed.
  virtual bool IsAllowChangeSoldiers() { return true; }
  virtual bool IsAllowChangeHero() { return true; }
  virtual int32_t Power() = 0;
  virtual const DataHelper::Force& GetForcesData() = 0;
  virtual battle::Heroes GetListHeroes();  // who may serve: all whom the player has
  virtual battle::Soldiers GetSoldiers();  // all that it may have; they cost nothing
  virtual std::string BeforeItGoes();      // what else to tell of an army that could be stronger
  virtual void SendForce(const ForceData& force, OnSuccess sent) = 0;

  // What the button to the army says: whether its leaders have room for more soldiers.
  std::string ForcesAction();
  // Every leader gets all the soldiers he can lead.
  void FillSoldiers(OnSuccess sent);
  // Asks whether to do so, if there is room. Who asks on the player's way to somewhere lets him go
  // `on` with either answer, or at once. `event` is the screen that this belongs to.
  void OfferSoldiers(const Watched& event, std::function<void()> on = nullptr);
  bool HasRoom();  // for more soldiers
  // The same for an army that would be clearly stronger drawn up anew than as it goes.
  void OfferStronger(const Watched& event, std::function<void()> on);

 protected:
  virtual ForceData AsItGoes();  // with the soldiers that it will have
};

// The one army of an event. Its soldiers cost nothing.
class SetupActivityFormationUI : public ForceScreen {
 public:
  // For the screen of an event, or a part of it, which may know of its army itself.
  template <class Event>
  static void Open(Event& event) {
    Open(event, event);
  }
  template <class Event>
  static void Open(Event& event, ISetupActivityFormationDataSource& army) {
    GameUI::Instance().Open<SetupActivityFormationUI>(ClosesWith(&event), std::ref(army));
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
