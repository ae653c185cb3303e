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
  void Show(const Shared<const models::Gift>& gift, bool isInbox);  // or a letter of a player
  void Receive();
  void Delete();
  void Reply();

  Ref<ui::Label> title, sender, date, content;
  Ref<RewardStrip> objRewards;
  Ref<Object> letter, objDelete, objReceive, objReply;

 private:
  void FitSheet();  // to a short letter

  Shared<const models::Gift> _gift;
  bool is_inbox_ = false;
};

// A letter to another player. It closes once it has been sent.
class MailSendMessageUI : public UIController {
 public:
  void Show() override;  // to whom the player names
  void ShowTo(const std::string& receiverId, const std::string& name);
  void ShowReply(const Shared<const models::Gift>& letter);
  void Send();

  Ref<ui::InputField> inputTitle, inputReceiver, inputContent;
  Ref<ui::Label> textReplyCount;

 private:
  void Address(const std::string& receiverId, const std::string& name);
  std::string Title() const;

  std::string to_;  // empty: whom the player names
  int replyCount = 0;
  std::string replyTitle;  // without its number; empty in a new letter
};
