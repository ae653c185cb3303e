#pragma once

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "models/forward/guild.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_object.h"
#include "social/person_line.h"

using GMemberPtr = Shared<const models::GMember>;

// A member of a guild, or somebody who would like to be one.
class GuildMemberRow : public TableViewCell {
 public:
  void Show(const GMemberPtr& shown);
  void ChatPrivate();
  void SendMessage();

  GMemberPtr member;
  Ref<PersonLine> person;
  Maybe<Presence> presence;
  Ref<ui::Label> memberGlory;
  Maybe<ui::Label> memberPower, memberFunc;
  Maybe<Object> objEditFunc, objApprove, objectReject;
  Maybe<Object> objPrivateChat, objSendMsg;  // hidden in the player's own row
};

// Who belongs to the guild. The president gives and takes offices here.
class GuildMemberListUI : public UIController {
 public:
  void Show() override;
  void EditMemberFunc(GuildMemberRow& row);
  void SetMemberFunc(int funcId);
  void HideEditFunc() { objActions->SetActive(false); }
  void OnCreated() override;

  Ref<TableView> m_tableView;
  Ref<GuildMemberRow> m_cellTemplate;
  Ref<ui::Label> numberOfMembers, numberOfOnline, chosenName;
  Ref<Object> objActions;

 private:
  void Refresh();
  void SetFunc(int funcId);

  ListRows<GMemberPtr, GuildMemberRow> rows_;
  GMemberPtr chosen_;  // whose office is being changed
};

// The players who have applied to the guild.
class GuildApproveRequestsUI : public UIController {
 public:
  void Show() override;
  void ApproveRequest(GuildMemberRow& row);
  void RejectRequest(GuildMemberRow& row);
  void OnCreated() override;

  Ref<TableView> m_tableView;
  Ref<GuildMemberRow> m_cellTemplate;
  Ref<ui::Label> numberOfRequests;
  Ref<Object> empty;

 private:
  void Refresh();
  void Answer(GuildMemberRow& row, bool accept);

  ListRows<GMemberPtr, GuildMemberRow> rows_;
};
