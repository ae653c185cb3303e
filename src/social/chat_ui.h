#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "framework/dialogs.h"
#include "framework/table_view.h"
#include "framework/ui_controller.h"
#include "models/forward/mail.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/ui/pointer.h"
#include "protocol/sync/sync_object.h"

using ClickHref = std::function<void(const std::string& href, const ui::PointerEvent& event)>;

// A channel in the list: the world, the guild, or a talk with one player.
class ChatChannelRow : public TableViewCell {
 public:
  void Show(const std::string& name, bool isPrivate, bool isNew, bool selected);
  void SetSign(const char* picture);  // null: a talk with one player has none
  void SetSelected(bool isSelected);
  void SetNew(bool isNew) { objNew->SetActive(isNew); }

  Ref<ui::Label> channleName;
  Ref<Object> objNew, objClose;
  Ref<ui::Image> background, sign;
};

// An offer below the channels, such as to look for a guild.
class ChatActionRow : public TableViewCell {
 public:
  std::string_view reuseIdentifier() const override { return GetObject().Name(); }
};

// A line of a talk. The names in it can be tapped. A row is used again for lines of its height.
class ChatLine : public TableViewCell, public ui::PointerTarget {
 public:
  void Show(int height, const std::string& content, ClickHref clickHREF);
  void ShowTime(int64_t seconds);
  std::string_view reuseIdentifier() const override { return kind_; }
  unsigned Takes() const override { return click_ ? Click : 0; }
  void OnPointerClick(const ui::PointerEvent& event) override;

  Ref<ui::Label> textLine, when;

 private:
  std::string kind_ = "0";
  ClickHref click_;
};

// All talks of the player: shows the lines that the chat store keeps, and sends what he types.
class ChatUI : public UIController, public ITableViewDataSource {
 public:
  void Show() override;
  void ShowPrivateChat(const std::string& userId);
  // Opens the chat at a talk with one player, unless he is blocked.
  static void TalkTo(const std::string& userId, const std::string& userName);

  void SubmitChat();
  void SelectChatChannel(int channelIdx);
  void SelectChatChannel(ChatChannelRow& row);
  void PickChannel(ChatChannelRow& row) { SelectChatChannel(row); }
  void ClosePrivateChat(ChatChannelRow& row);
  void AddPrivateChat();
  void FindTeacher();
  void FindStudent();
  void FindGuild();
  void InviteGuildMember();
  void ShowBlacklist();

  // The small window about a player whose name was tapped.
  void OpponentPrivateChat();
  void OpponentInfo();
  void OpponentBlacklist();
  void OpponentAddFriend();
  void OpponentAddTeacher();
  void CopyOpponentId();
  void HideOpponentInfo();

  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  Ref<ui::InputField> inputChat;
  Ref<ui::Label> blacklistCount;
  Ref<TableView> m_tableViewChat, m_tableViewChanels;
  Ref<ChatLine> m_cellTemplateChat;
  Ref<ChatChannelRow> m_cellTemplateChannel;
  Ref<ChatActionRow> m_cellAddPrivateChannel, m_cellFindTeacher, m_cellFindStudent, m_cellFindGuild,
      m_cellInviteMember;
  Ref<ui::CanvasGroup> objOpponentDetail;
  Ref<Object> silence, withoutGuild;  // shown while a talk has no lines
  Ref<Object> write;                  // the text field and its button
  Ref<Object> objDetailContent, objActionFriend, objActionStudent;
  Ref<ui::Label> opponentName, textTeacherRole;

 private:
  void RefreshChannels();
  void BringChosenIntoView();
  void RefreshChatContent(const std::string& channelId);
  void ReloadChatContent(const std::string& channelId);
  void RefreshBlackList();
  void WriteTo(const std::string& channelId);
  void GiveBack(const std::string& channelId, const std::string& words);
  std::vector<Ref<ChatActionRow>> WhatToOffer() const;
  void GoToChannelOf(const std::string& userId);
  void ClickHREF(const std::string& href, const ui::PointerEvent& event);
  void ShowOpponent(int level, Vec2 at);
  Task PlaceOpponent(Vec2 at);

  struct Talk {
    std::string id, name;
  };
  const Talk& Selected() const { return chatChannels[static_cast<size_t>(selectedChannelIdx)]; }

  int selectedChannelIdx = 0;
  std::string writing_to_;                     // the talk that the typed words are for
  std::map<std::string, std::string> unsent_;  // words typed for other talks, by talk
  std::vector<Talk> chatChannels;
  std::vector<Ref<ChatActionRow>> offers_;  // shown below the channels
  std::vector<Shared<const models::ChatRecord>> lines_;
  std::string hrefUserId, hrefUserName;
};
