#pragma once

#include <string>

#include "battle/formation/force_screen.h"

// The armies that guard the castle, and which of them is on watch.
class SetupDefenseUI : public PlayerForceScreen {
 public:
  void ShowDefense();
  void Close();  // once the shown army is on watch, or was refused twice
  bool OnBackKey() override;

  battle::Soldiers GetTotalSoldiers() override;
  void Submit(const std::vector<ForceData>& data, int forceIndex,
              std::function<void(bool)> onSuccess) override;

 protected:
  void OnUIStart() override;
  std::vector<const DataHelper::Force*> StoredForces() const override;
  void Send(const std::vector<ForceData>& data, int forceIndex,
            std::function<void(bool)> onResponse) override;
  int SelectedOnServer() const override;
  bool AreGuards() const override { return true; }

 private:
  battle::Soldiers NeededElsewhere();  // by the army that goes out
  // Whom the army that goes out would miss at full strength while these are on watch.
  battle::Soldiers TakenFromAttack(const ForceData& watch);
  std::string LeftWithoutMen(const ForceData& watch);  // of its heroes
  void ChangeWatch();
};
