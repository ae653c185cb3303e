#pragma once

#include <string>

#include "framework/kit/reward_strip.h"
#include "framework/ui_controller.h"
#include "models/forward/mail.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_object.h"

// One mail: its text, what came with it, and an answer.
class MailInboxDetailUI : public UIController {
 public:
  void Show(const Shared<const models::Gift>& gift, bool isInbox);  // else a player wrote it
  void Receive();
  void Delete();
  void Reply();

  Ref<ui::Label> title, sender, date, content;
  Ref<RewardStrip> objRewards;
  Ref<Object> letter, objDelete, objReceive, objReply;

 private:
  void FitSheet();  // a short letter has a short sheet

  Shared<const models::Gift> _gift;
  bool is_inbox_ = false;
};

// A letter to another player. It closes once it has been sent.
class MailSendMessageUI : public UIController {
 public:
  void Show() override;  // the player types the receiver
  void ShowTo(const std::string& receiverId, const std::string& name);
  void ShowReply(const Shared<const models::Gift>& letter);
  void Send();
  bool HoldsWork() const override { return true; }

  Ref<ui::InputField> inputTitle, inputReceiver, inputContent;
  Ref<ui::Label> textReplyCount;

 private:
  void Address(const std::string& receiverId, const std::string& name);
  std::string Title() const;

  std::string to_;  // the receiver's id; empty: the player types it
  int replyCount = 0;
  std::string replyTitle;    // without the number of the reply; empty in a new letter
  std::string shown_title_;  // what of it can be seen, until the player changes it
};
