#pragma once

#include "data/live/coloa.h"
#include "framework/kit/list_rows.h"
#include "models/forward/guild.h"
#include "platform/ui/button.h"

// A guild that will attack the castle.
class CoLoaWarRegisteredGuildCell : public TableViewCell {
 public:
  void Show(const Shared<const models::Guild>& guildInfo);

  Ref<Object> own;  // marks the player's own guild
  Ref<ui::Image> guildIcon;
  Ref<ui::Label> guildName, guildPower, guildStrong;
};

// The lobby of the daily war for the castle: who holds it, who attacks, when it begins. The server
// sends its data anew whenever a guild has registered.
class ColoaWarRegisterUI : public UIController {
 public:
  bool IsPlace() const override { return true; }  // how the war ended is told here
  void Show() override;
  void Register();
  void Play();
  void View();
  void SetupWarForces();
  void ShowHelp();
  void ShowLastTop();

  Ref<Object> objOwnerInfo, objOwnerNone, objMyGuildInfo, myFigures, objGuildNone, objNotifyForce;
  Ref<ui::Image> ownerIcon, guildIcon;
  Ref<ui::Label> ownerName, ownerPower, ownerStrong;
  Ref<ui::Label> guildName, guildPower, guildStrong, guildNumDailyJoined;
  Ref<ui::Label> warMatchTime, registerTime;
  Ref<ui::Label> starts, attack;  // before the war's hour, and above the attacking guilds
  Ref<ui::Button> objBtnRegister, objBtnPlay, objBtnView;
  Ref<TableView> m_tableView;
  Ref<CoLoaWarRegisteredGuildCell> m_cellTemplate;
  Ref<Object> noGuilds, enrolled, exempt;
  Ref<ui::Label> next;  // what to wait for while there is nothing to do

 protected:
  void OnUISecond() override;

 private:
  void RefreshForces();
  void RefreshRegisteredGuilds();
  void RefreshPlay();

  ListRows<Shared<const models::Guild>, CoLoaWarRegisteredGuildCell> guilds_;
};
