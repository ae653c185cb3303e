#pragma once

#include "battle/formation/force_screen.h"

// The three armies for attacks. Whoever opened it sends the chosen one into battle.
class SetupAttackUI : public PlayerForceScreen {
 public:
  using OnConfirm =
      std::function<void(SetupAttackUI& setup, const ForceData& force, int32_t formationIndex)>;
  void ShowAttack(int forceIndex, OnConfirm onConfirm);
  void ShowViewOnly(const ForceData& forcesData);  // an army that is already drawn up
  void SetShowConfirm(bool showConfirm);           // the button confirms in place of attacking
  void Confirm();

  battle::Soldiers GetTotalSoldiers() override;

  Ref<Object> btnAttack, btnConfirm;
  Ref<Object> groupEdit, close;  // not for an army that is only shown

 protected:
  std::vector<const DataHelper::Force*> StoredForces() const override;
  void Send(const std::vector<ForceData>& data, int forceIndex,
            std::function<void(bool)> onResponse) override;
  int SelectedOnServer() const override;

 private:
  OnConfirm _onConfirm;
};
