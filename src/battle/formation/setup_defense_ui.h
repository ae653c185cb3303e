#pragma once

#include "battle/formation/force_screen.h"

// The armies that guard the castle, and which of them is on watch. Whoever opened it compares
// SelectedDefForceIndex with the player's and asks for the change when it closes.
class SetupDefenseUI : public PlayerForceScreen {
 public:
  void ShowDefense(std::function<void()> onClose);
  int SelectedDefForceIndex() { return GetSelectedForceIndex(); }

  std::vector<ForceData> GetForcesDataList() override;

 protected:
  void OnUIStart() override;
  battle::Soldiers AvailableSoldiers() const override;
  void Send(const std::vector<ForceData>& data, int forceIndex,
            std::function<void(bool)> onResponse) override;
  int SelectedOnServer() const override;
};
