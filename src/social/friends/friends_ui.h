#pragma once

#include <string>
#include <vector>

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "models/forward/guild.h"
#include "platform/ui/button.h"
#include "platform/ui/label.h"
#include "protocol/sync/sync_object.h"
#include "social/person_line.h"

using GMemberPtr = Shared<const models::GMember>;

// A friend, a teacher, a student, or somebody who would like to be one.
class FriendRow : public TableViewCell {
 public:
  void Show(const GMemberPtr& shown);
  std::string_view reuseIdentifier() const override { return GetObject().Name(); }

  GMemberPtr member;
  Ref<PersonLine> person;
  Maybe<Presence> presence;
  Maybe<ui::Label> friendRole;
  Maybe<ItemView> cashBenefit;
  Maybe<GrayscaleButton> btnGift;
};

// The player's ties: who teaches or learns from him, his friends, and who asks to be one.
class FriendsUI : public UIController {
 public:
  void Show() override;
  void OnTabChanged(int tab);
  void ShowHelp();
  void AddFriend();

  void ShowChatFriend(FriendRow& row);
  void ShowSendMail(FriendRow& row);
  void DeleteFriend(FriendRow& row);
  void AcceptRequest(FriendRow& row) { Answer(row, true); }
  void DeleteRequest(FriendRow& row) { Answer(row, false); }

  void SendGift(FriendRow& row);
  void SendGiftType(int type);
  void HideSendGift() { objActions->Parent()->SetActive(false); }

  Ref<TabStrip> tabStrip;
  Ref<ui::Label> tabName, numMembers;
  Ref<ui::Label> counsel;  // below a short list: what friends and teachers are good for
  Ref<Object> objNotifyRequest, objActions, advice;
  Ref<ui::Button> btnAdd;
  Ref<TableView> m_tableView;
  Ref<FriendRow> m_cellTemplate, m_cellTemplateCash, m_cellTemplateRequest;
  Refs<Object> empty;  // what each tab says while it has no rows
  Refs<ItemView> gifts;

 private:
  enum Tab { kMaster, kFriends, kRequests };

  void RefreshData(bool keep_scroll);
  void Answer(FriendRow& row, bool accept);

  Tab tab_ = kMaster;
  bool needFetch = false;  // false while the first tab is shown, which was fetched before
  ListRows<GMemberPtr, FriendRow> listData;
  GMemberPtr student_;  // who gets the gift that is being chosen
};
