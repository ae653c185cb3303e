#include "social/mail_dialogs.h"

#include "calls/inventory.h"
#include "data/player/word_filter.h"
#include "data/rules/offers.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/story_texts.h"
#include "framework/ui_helper.h"
#include "models/mail.h"
#include "social/mail_cells.h"
#include "texts/common.h"
#include "texts/social.h"

UI_BIND(MailInboxDetailUI, title, sender, date, content, letter, objRewards, objDelete, objReceive,
        objReply, Receive, Delete, Reply, Close)
UI_BIND(MailSendMessageUI, inputTitle, inputReceiver, inputContent, textReplyCount, Send, Close)

void MailInboxDetailUI::ShowMail(const Shared<const models::Gift>& gift, Action onReceive,
                                 Action onDelete, Action onClose) {
  _gift = gift;
  _onReceive = std::move(onReceive);
  _onDelete = std::move(onDelete);
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  title->SetText(mail::TitleOf(*gift));
  sender->SetText(mail::SenderOf(*gift));
  date->SetText(UIHelper::LocalTime(gift->CreateAt()));
  content->SetText(gift->Description());

  const bool from_player = !gift->SenderId().empty();
  const bool gives = !DataHelper::IsEmptyGift(*gift);
  const bool waiting = gives && gift->GotAt() == 0;
  objRewards->GetObject().SetActive(gives);
  if (gives) objRewards->Show(*gift);
  objReceive->SetActive(waiting);
  objDelete->SetActive(from_player || !waiting);
  objReply->SetActive(from_player);
  FitSheet();
}

void MailInboxDetailUI::FitSheet() {
  constexpr float kLeast = 70, kBesideGifts = 190, kAlone = 330, kBar = 20;
  const float most = objRewards->GetObject().IsActive() ? kBesideGifts : kAlone;
  const float written = content->PreferredHeight(letter->Parent()->Place().Width() - kBar);
  letter->Place().SetWish(
      {.height = LayoutWish::Side::Fixed, .size = {0, std::clamp(written, kLeast, most)}});
  FitBoard(*this);
}

void MailInboxDetailUI::Reply() {
  const auto reply = [gift = _gift](MailSendMessageUI& letter, auto send, auto close) {
    letter.ShowReply(gift->Title(), gift->SenderId(), gift->SenderName(), std::move(send),
                     std::move(close));
  };
  WriteMail(reply, _gift->SenderId());
}

void MailSendMessageUI::Show(OnSend onSend, OnClose onClose) {
  constexpr int kLongestTitle = 50;
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onSend = std::move(onSend);
  inputTitle->SetLimit(kLongestTitle);
  textReplyCount->GetObject().SetActive(false);
}

void MailSendMessageUI::Show(const std::string& receiverId, OnSend onSend, OnClose onClose) {
  Show(std::move(onSend), std::move(onClose));
  inputReceiver->SetValue(receiverId);
  inputReceiver->SetInteractable(false);
}

void MailSendMessageUI::ShowReply(const std::string& title, const std::string& receiverId,
                                  const std::string& receiverName, OnSend onSend, OnClose onClose) {
  constexpr int kLongestTitle = 53;
  Show(std::move(onSend), std::move(onClose));
  inputTitle->SetLimit(kLongestTitle);
  inputReceiver->SetValue(fmt::format("{}({})", receiverId, receiverName));
  constexpr int kMostReplies = 999;  // the title came from another player
  replyCount = std::min(UIHelper::ProcessMailTitle(title, replyTitle), kMostReplies - 1) + 1;
  textReplyCount->GetObject().SetActive(true);
  textReplyCount->SetText(fmt::format("({})", replyCount));
  inputTitle->SetValue(replyTitle);
}

void MailSendMessageUI::Send() {
  if (inputReceiver->Value().empty()) {
    return ShowMessage(texts::Notice(), texts::MailNeedsReceiver());
  }
  if (inputContent->Value().empty()) {
    return ShowMessage(texts::Notice(), texts::MailIsEmpty());
  }
  std::string title = inputTitle->Value();
  if (title.empty()) {
    title = texts::MailWithoutTitle();
  } else if (title == replyTitle) {
    title = UIHelper::ReplyMailTitle(replyTitle, replyCount);
  } else {
    title = word_filter::GetFilteredInputString(title);
  }
  _onSend(title, inputReceiver->Value(),
          word_filter::GetFilteredInputString(inputContent->Value()));
}

void WriteMail(
    std::function<void(MailSendMessageUI&, MailSendMessageUI::OnSend, MailSendMessageUI::OnClose)>
        show,
    const std::string& to) {
  GameUI::Instance().Open<MailSendMessageUI>(
      "UI/MailSendMessageUI",
      [show = std::move(show), to](MailSendMessageUI& letter, std::function<void()> close) {
        const Ref<MailSendMessageUI> shown = &letter;
        const auto send = [shown, to](const std::string& title, const std::string& receiver,
                                      const std::string& content) {
          NET_SendMsg(to.empty() ? receiver : to, title, content, [shown](bool success) {
            if (!success || !shown) return;
            GameUI::Instance().ShowToast(texts::MailSent(),
                                         shown->GetObject().Place().WorldPosition());
            shown->Close();
          });
        };
        show(letter, send, std::move(close));
      });
}
