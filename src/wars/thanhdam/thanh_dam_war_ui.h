#pragma once

#include "data/live/thanh_dam.h"
#include "framework/common_ui/touch_parts.h"
#include "platform/ui/drop_down.h"

// A room of the day: when it begins, and how many will fight there.
class ThanhDamTimeRow : public Component {
 public:
  void Show(int32_t matchId, int32_t num, int64_t startAt, int32_t myMatchId);
  Ref<ui::Label> time, numMembers;
};

// The lobby of the ThanhDam war: the day's rooms, the army for it, and the way in.
class ThanhDamWarUI : public UIController {
 public:
  bool IsPlace() const override { return true; }  // how the war ended is told here
  void Show() override;
  void ShowRegister();
  void SetupWarForce();
  void ShowLastTop();

  Refs<ThanhDamTimeRow> warMatches;
  Ref<GrayscaleButton> btnRegister;
  Ref<ui::Label> actionName;
  Ref<Object> objNotifyForces;

 protected:
  void OnUISecond() override;
  void OnUIRemoved() override;

 private:
  void Refresh();
  void RefreshForces();
  void RefreshEntry();
  void Enter(int32_t room);

  int joinedRoomIdx = -1;  // the row of the player's room; -1: in none
};

// Which room to fight in.
class TDCRegisterRoomUI : public UIController {
 public:
  using OnEnter = std::function<void(int32_t room)>;
  // `enter` follows a registration for a war that already runs.
  void Show(OnEnter enter = nullptr);
  void Register();
  void OnFilterValueChanged() { RefreshSelected(); }

  Ref<ui::DropDown> filterRoom;
  Ref<ui::Label> selectedRoom, joinedMembers, explanation, actionName;

 private:
  void Refresh();
  void RefreshSelected();
  const TDCMatchData* Selected() const;

  OnEnter enter_;
};
