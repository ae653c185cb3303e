#pragma once

#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Hears of taps on a slot. The building's id is 0 for an open slot and -1 for a closed one.
class IUpgradeBuildingSlotDelegate {
 public:
  virtual ~IUpgradeBuildingSlotDelegate() = default;
  virtual void ShowUpgradeBuildingDetail(int buildingId) = 0;
  virtual void SkipUpgradeBuilding(int buildingId) = 0;
};

// A team of builders: at work with its countdown, free, or still to be hired.
class UpgradeBuildingSlot : public Component {
 public:
  // `upgradeDelegate` must live as long as the slot.
  void Show(int buildingId, int64_t timeFinished, IUpgradeBuildingSlotDelegate* upgradeDelegate);
  void Stop();
  void RefreshTimer();
  void ShowBuildingDetail();
  void SkipUpgrade();

  bool RunningTimer = false;

  Ref<ui::Image> Icon;
  Ref<ui::Label> buildingName, timer;
  Ref<Object> btnSkip;
  Maybe<Object> btnFreeSkip;

 private:
  int _buildingId = 0;
  int64_t _timeFinished = 0;
  IUpgradeBuildingSlotDelegate* _upgradeDelegate = nullptr;
};
