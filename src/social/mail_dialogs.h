#pragma once

#include <functional>
#include <string>

#include "framework/kit/reward_strip.h"
#include "framework/ui_controller.h"
#include "models/forward.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_object.h"

// One mail: its text, what came with it, and an answer.
class MailInboxDetailUI : public UIController {
 public:
  using Action = std::function<void()>;
  void ShowMail(const Shared<const models::Gift>& gift, Action onReceive, Action onDelete,
                Action onClose);
  void Receive() { _onReceive(); }
  void Delete() { _onDelete(); }
  void Reply();

  Ref<ui::Label> title, sender, date, content;
  Ref<RewardStrip> objRewards;
  Ref<Object> letter, objDelete, objReceive, objReply;

 private:
  void FitSheet();  // to a short letter

  Shared<const models::Gift> _gift;
  Action _onReceive, _onDelete;
};

// A letter to another player.
class MailSendMessageUI : public UIController {
 public:
  using OnSend = std::function<void(const std::string& title, const std::string& receiver,
                                    const std::string& content)>;
  using OnClose = std::function<void()>;
  void Show(OnSend onSend, OnClose onClose);
  void Show(const std::string& receiverId, OnSend onSend, OnClose onClose);
  void ShowReply(const std::string& title, const std::string& receiverId,
                 const std::string& receiverName, OnSend onSend, OnClose onClose);
  void Send();

  Ref<ui::InputField> inputTitle, inputReceiver, inputContent;
  Ref<ui::Label> textReplyCount;

 private:
  OnSend _onSend;
  int replyCount = 0;
  std::string replyTitle;  // without its number; empty in a new letter
};

// Opens a letter. What it sends goes to `to`, or to whom the player names; it closes once sent.
void WriteMail(std::function<void(MailSendMessageUI& letter, MailSendMessageUI::OnSend send,
                                  MailSendMessageUI::OnClose close)>
                   show,
               const std::string& to = "");
