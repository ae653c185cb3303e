#pragma once

#include <memory>
#include <string>

#include "framework/ui_controller.h"
#include "models/forward/guild.h"
#include "platform/ui/image.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"

// Something that happened in the guild.
class GuildLogRow : public Component {
 public:
  void Show(const models::GuildLog& log);

  Ref<ui::Label> line, when;
};

// The guild's house: who it is, what happened lately, and the ways to all its rooms.
class GuildView : public UIGroup {
 public:
  void EditAnnouncement();
  void ShowGuildList();
  void ExitGuild();
  void OnSwitch(bool active) override;

  Ref<ui::Label> guildName, guildPresident, guildGlory, guildMembers, guildRank, rankName,
      guildAnnouncement, guilLevel;
  Ref<GuildLogRow> latest;
  Ref<ui::Image> rankBg, guildIcon;
  Ref<Object> nothingSaid;
  Ref<Object> nothingNew;  // shown while there are no logs
  Ref<Object> wholeLog;    // opens all logs
  Ref<Object> objNotifyRequest, objEditAnnouncement, objNotifyContribute, objNotifyResearch;

 private:
  void Refresh();
  void ShowLatest();

  std::vector<Ref<GuildLogRow>> told_;
  struct Membership final : Watched {};
  std::unique_ptr<Membership> membership_;  // questions to a member close with it
};

// Closes the window as soon as the player is in no guild.
void CloseWithoutGuild(UIController& window);

class GuildLogUI : public UIController {
 public:
  void Show() override;
  Ref<GuildLogRow> row;
};

class GuildEditAnnouncementUI : public UIController {
 public:
  void Show() override;
  void Send();
  bool HoldsWork() const override { return true; }

  Ref<ui::InputField> inputContent;
};
