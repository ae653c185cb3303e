#pragma once

#include "battle/formation/force_screen.h"

// The armies that guard the castle, and which of them is on watch.
class SetupDefenseUI : public PlayerForceScreen {
 public:
  void ShowDefense();
  void Close();  // sends the chosen army on watch first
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
  battle::Soldiers NeededElsewhere();  // in the army for attacks
  // Whom the army that goes out would miss at full strength while these are on watch.
  battle::Soldiers TakenFromAttack(const ForceData& watch);
};
