/*
 * Declares the player's page, whose Show fills all the fields, while the two public Refresh
 * methods redraw just the parts that can change while it is open, such as a linked account or a
 * new warlord.
 */
#pragma once

#include "framework/ui_controller.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/slider.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"

// Who the player is, his switches, and what he can do about his account.
class SystemUI : public UIController {
 public:
  // The values are 0, 2, 3, 4 and 5. ClickedButton takes them as plain numbers, so they must keep
  // in step with whatever number a button passes.
  enum Clicked { LogOut, Reset = 2, GoogleReward, FacebookReward, Delete };
  void Show() override;
  void RefreshRewards();
  void RefreshWarlord();

  void CopyId();
  void UpdatePersonalInfo();
  void DeleteAccount() { ClickedButton(Delete); }
  void ClickedButton(int idx);
  void ShowNotiSettings();
  void ShowHelp();
  void ToggleNoti(bool on);
  void ToggleSoundfx(bool on);
  void ToggleMusic(bool on);

  Ref<ui::Label> warlordTitle, userId, roleLevel, roleGlory, kingdomName, kingomEffect, playerName,
      leaderName;
  Ref<ui::Slider> expBar;
  Ref<ui::Image> kingdomIcon, leader, TalentBg;
  Ref<ui::Toggle> toggleMusic, toggleSound, toggleNoti;
  Ref<Object> objRewardEmail, objRewardFB, objDoneEmail, objDoneFB, objLinkAccNotify;
  Ref<ui::Button> btnEmail, btnFb;
  Ref<Object> btnDeleteAccount, btnUpdateAccountInfo;

 protected:
  void OnUIStart() override;

 private:
  // Part of Show alone: level, title, glory and the bar towards the next title.
  void ShowGlory();
};
