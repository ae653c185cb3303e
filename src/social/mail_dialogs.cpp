/*
 * Runs the window that shows one mail and the window that writes one. The first decides from the
 * sender and the gift which buttons there are, and closes once taking or deleting has been
 * answered. The second starts empty, with a fixed receiver, or as a reply, which also fills in the
 * title and counts the replies. Both the reply and the fixed receiver build on the plain start,
 * which has to run first.
 */
#include "social/mail_dialogs.h"

#include "calls/account.h"
#include "calls/inventory.h"
#include "data/player/word_filter.h"
#include "data/rules/offers.h"
#include "data/settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/story_texts.h"
#include "framework/ui_helper.h"
#include "models/mail.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "social/mail_cells.h"
#include "texts/common.h"
#include "texts/social.h"

UI_BIND(MailInboxDetailUI, title, sender, date, content, letter, objRewards, objDelete, objReceive,
        objReply, Receive, Delete, Reply, Close)
UI_BIND(MailSendMessageUI, inputTitle, inputReceiver, inputContent, textReplyCount, Send, Close)

void MailInboxDetailUI::Show(const Shared<const models::Gift>& gift, bool isInbox) {
  _gift = gift;
  is_inbox_ = isInbox;
  title->SetText(mail::TitleOf(*gift));
  sender->SetText(mail::SenderOf(*gift));
  date->SetText(UIHelper::LocalTime(gift->CreateAt()));
  content->SetText(gift->Description());

  const bool from_player = !gift->SenderId().empty();
  const bool gives = !DataHelper::IsEmptyGift(*gift);
  const bool waiting = gives && gift->GotAt() == 0;
  objRewards->SetShown(gives);
  if (gives) objRewards->Show(*gift);
  objReceive->SetActive(waiting);
  objDelete->SetActive(from_player || !waiting);  // the court's gifts are taken first
  objReply->SetActive(from_player);
  FitSheet();
}

// Needs the text and the rewards already set, as it measures the one and asks whether the other is
// visible.
void MailInboxDetailUI::FitSheet() {
  constexpr float kLeast = 70, kBesideGifts = 145, kAlone = 330, kBar = 20;
  const float most = objRewards->GetObject().IsActive() ? kBesideGifts : kAlone;
  const float written = content->PreferredHeight(letter->Parent()->Place().Width() - kBar);
  // A text 40 high gets 70. One 200 high gets 145 beside gifts, but its full 200 without them. The
  // board is fitted afterwards, since it depends on this height.
  letter->Place().SetWish(
      {.height = LayoutWish::Side::Fixed, .size = {0, std::clamp(written, kLeast, most)}});
  FitBoard(*this);
}

// Whatever the answer: what can't be taken or deleted any more is gone already.
void MailInboxDetailUI::Receive() {
  // The callback holds the gift itself, so the rewards are shown even if the window has been
  // closed by then. The window is checked before it is closed.
  NET_GetRewardMsg(_gift->Id(), [gift = _gift, shown = Ref<UIController>(this),
                                 held = lost_answers::Await(this)](bool success) {
    if (success) ShowRewards(gift);
    if (shown) shown->Close();
  });
}

void MailInboxDetailUI::Delete() {
  NET_RemoveMsg({_gift->Id()}, is_inbox_,
                WhileAlive(this, [this, held = lost_answers::Await(this)](bool) { Close(); }));
}

void MailInboxDetailUI::Reply() {
  OpenScreen<MailSendMessageUI>(&MailSendMessageUI::ShowReply, _gift);
}

// --- Writing ---

void MailSendMessageUI::Show() {
  constexpr int kLongestTitle = 50;
  inputTitle->SetLimit(kLongestTitle);
  textReplyCount->SetShown(false);
}

void MailSendMessageUI::Address(const std::string& receiverId, const std::string& name) {
  // The field's text, such as "17(Ann)", is not an id, so the bare one is kept for sending.
  to_ = receiverId;
  inputReceiver->SetValue(fmt::format("{}({})", receiverId, name));
}

void MailSendMessageUI::ShowTo(const std::string& receiverId, const std::string& name) {
  Show();
  Address(receiverId, name);
  inputReceiver->SetInteractable(false);
}

void MailSendMessageUI::ShowReply(const Shared<const models::Gift>& letter) {
  constexpr int kLongestTitle = 53;
  constexpr int kMostReplies = 999;  // the title came from another player
  Show();
  Address(letter->SenderId(), letter->SenderName());
  // Has to follow Show, which sets the smaller limit for new letters.
  inputTitle->SetLimit(kLongestTitle);
  // A first reply gets 1 and a reply to number 2 gets 3. A count of 2000 is cut to 998 before the
  // addition and gives 999, so it can't overflow either.
  replyCount =
      std::min(UIHelper::ProcessMailTitle(letter->Title(), replyTitle), kMostReplies - 1) + 1;
  textReplyCount->SetShown(true);
  textReplyCount->SetText(fmt::format("({})", replyCount));
  inputTitle->SetValue(replyTitle);
  // Read back from the field, which may have changed the text, for instance by cutting it at the
  // limit. Compared with the title put in, an untouched one could look edited.
  shown_title_ = inputTitle->Value();
}

std::string MailSendMessageUI::Title() const {
  const std::string& typed = inputTitle->Value();
  // Without the first check, a new letter with no title would pass for a reply, as both texts are
  // empty. An edited title loses its reply count and is sent like a new one.
  const bool answers = !replyTitle.empty() && typed == shown_title_;
  if (answers) return UIHelper::ReplyMailTitle(replyTitle, replyCount);
  if (typed.empty()) return texts::MailWithoutTitle();
  return word_filter::GetFilteredInputString(typed);
}

void MailSendMessageUI::Send() {
  if (inputReceiver->Value().empty()) {
    return ShowMessage(texts::Notice(), texts::MailNeedsReceiver());
  }
  if (inputContent->Value().empty()) {
    return ShowMessage(texts::Notice(), texts::MailIsEmpty());
  }
  const GameSettings& game = GameSettings::Instance();
  const std::string receiver = to_.empty() ? inputReceiver->Trimmed() : to_;
  // Only a receiver typed by hand can mean a command, not one filled in by a reply or a fixed
  // address.
  const bool command = to_.empty() && game.CheatEnable && receiver == game.CheatReceiver;
  if (command) return NET_Cheat(Title(), CloseOnSuccess(*this));
  // The place is taken now, because the window may be gone when the toast appears.
  const auto sent = [place = GetObject().Place().WorldPosition()] {
    GameUI::Instance().ShowToast(texts::MailSent(), place);
  };
  NET_SendMsg(receiver, Title(), word_filter::GetFilteredInputString(inputContent->Value()),
              CloseOnSuccess(*this, sent));
}
