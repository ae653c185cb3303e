#pragma once

#include "data/live/thanh_dam.h"
#include "framework/common_ui/touch_parts.h"
#include "platform/ui/drop_down.h"

// A room of the day: when it begins, and how many will fight there.
class ThanhDamTimeRow : public Component {
 public:
  void Show(int32_t matchId, int32_t num, int64_t startAt, int32_t myMatchId);
  Ref<ui::Label> time, numMembers, day;
  Ref<Object> chosen;
};

// The lobby of the ThanhDam war: the day's rooms, the army for it, and the way in.
class ThanhDamWarUI : public UIController {
 public:
  bool IsPlace() const override { return true; }  // how the war ended is told here
  void Show() override;
  void Choose(int touched);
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
  void RefreshPlaces();
  int MeantBy(int row) const;
  void Prefer(int32_t roomId);
  void RefreshForces();
  void RefreshEntry();
  void Enter(int32_t room);

  std::vector<TDCMatchData> rows_, rows_before_;  // until they have moved
  double moved_at_ = 0;
  int joinedRoomIdx = -1;  // among them; -1: in none
  int32_t chosen_room_id_ = 0;
  int64_t chosen_start_ = 0;  // a room is used again an hour later
};

// Which room to fight in.
class TDCRegisterRoomUI : public UIController {
 public:
  using OnEnter = std::function<void(int32_t room)>;
  // The room that is offered first. Who registers for a war that runs wants to get there.
  void Show(int32_t roomId, OnEnter enter = nullptr);
  void Register();
  void OnFilterValueChanged() { RefreshSelected(); }

  Ref<ui::DropDown> filterRoom;
  Ref<ui::Label> selectedRoom, joinedMembers, explanation, actionName;

 private:
  void Refresh();
  void RefreshSelected();
  const TDCMatchData* Selected() const;

  OnEnter enter_;
  int32_t selected_room_id_ = 0;
  int64_t selected_start_ = 0;
};
