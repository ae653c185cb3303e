/*
 * Fills the dialogs for a message, a question and a line of text. Each Show puts in the words and
 * keeps what its dialog needs later, a time to stop or a callback. The message and the question
 * are fitted last, since their height depends on the words.
 */
#include "framework/common_ui/message_ui.h"

#include "data/player/server_clock.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/message_paper.h"
#include "framework/ui_helper.h"
#include "platform/text/unicode.h"
#include "platform/ui/bead.h"

UI_BIND(MessageUI, background, textTitle, textMessage, textTimer, Confirm)
UI_BIND(MessageActionUI, textTitle, textMessage, btnAction, btnCancel, btnOther, OnAction, Cancel)
UI_BIND(InputDialogUI, title, message, inputField, Confirm)

namespace {

void Align(ui::Label& label, text::Side side) {
  text::Style style = label.Style();
  style.across = side;
  label.SetStyle(style);
}

// In the upper right corner, where there is an ornament otherwise.
void ShowCloseButton(const UIController& dialog, bool shown) {
  if (Object* close = dialog.GetObject().FindBelow("close")) close->SetActive(shown);
  if (Object* corner = dialog.GetObject().FindBelow("corner")) corner->SetActive(!shown);
}

void Name(ui::Button& button, const std::string& name, const std::string& usual) {
  button.SetText(name.empty() ? usual : text::Capitalize(name));
}

}  // namespace

void MessageUI::Show(const std::string& title, const std::string& message, text::Side side,
                     float width) {
  // A plain message has no countdown, so one left from an earlier showing ends here.
  stop_at_ = 0;
  if (background) background->Place().SetWidth(width);
  textTitle->SetText(title);
  textMessage->SetText(message);
  Align(*textMessage, side);
  FitMessage(*this);
}

void MessageUI::ShowTimer(const std::string& title, const std::string& message, int64_t stopAt) {
  Show(title, message);
  // Set after Show, which clears it.
  stop_at_ = stopAt;
  if (textTimer) textTimer->SetShown(true);
  // Writes the remaining time at once instead of a second later. The board is then fitted again,
  // now with the timer in it.
  OnUISecond();
  FitMessage(*this);
}

void MessageUI::OnUISecond() {
  if (stop_at_ == 0) return;
  const int64_t left = stop_at_ - ServerNow();
  // The moment of stopping itself still counts as left: with 100 as the end, the dialog ends at
  // 101.
  if (left < 0) return End();
  if (textTimer) textTimer->SetText(UIHelper::RunningTimer(left));
}

void MessageActionUI::OnCreated() {
  // The template's words have to be kept before Show overwrites them; a question that names no
  // answers falls back on them.
  usual_yes_ = btnAction->Text();
  usual_no_ = btnCancel->Text();
}

void MessageActionUI::Show(const Question& question,
                           std::function<void(Ref<UIController>)> agreed) {
  agreed_ = std::move(agreed);
  otherwise_ = question.otherwise;
  textTitle->SetText(text::Upper(question.title));
  textMessage->SetText(question.message);
  Align(*textMessage, question.side);
  Name(*btnAction, question.yes, usual_yes_);
  Name(*btnCancel, question.no, usual_no_);
  if (btnOther) btnOther->SetText(text::Capitalize(question.other));
  btnCancel->SetShown(question.has_no);
  // Without a button to refuse, the corner offers the way out.
  ShowCloseButton(*this, !question.has_no);
  if (question.grave) {
    const auto red = GameAssets::GetButtonSprites(GameAssets::ButtonType::Red);
    btnAction->SetSprites({red.highlighted, red.pressed, red.disabled});
  }
  if (question.leaves) {
    btnAction->SetSprite("button-plain");
    for (ui::Bead* bead : btnAction->GetObject().GetAllBelow<ui::Bead>()) bead->SetShown(false);
  }
  FitMessage(*this);
}

void MessageActionUI::OnAction(int idx) {
  if (idx == 0) {
    // Agreeing leaves the dialog open and hands it to the callback. A copy is called, since
    // closing the dialog clears the member in OnUIRemoved.
    const auto agreed = agreed_;
    return agreed(this);
  }
  // The other answer closes the dialog first, so its callback is copied out before. It may be
  // empty, and then closing is all that happens.
  const auto otherwise = otherwise_;
  Close();
  if (otherwise) otherwise();
}

void InputDialogUI::Show(const Words& words, OnTyped typed) {
  typed_ = std::move(typed);
  title->SetText(words.title);
  message->SetText(words.message);
  // Without a placeholder of its own the dialog keeps the template's.
  if (!words.placeholder.empty()) inputField->SetPlaceholder(words.placeholder);
  ShowCloseButton(*this, !words.must);
  DialogAnim::Of(*this).SetClose(words.must);
}

void InputDialogUI::Confirm() {
  const OnTyped typed = typed_;                      // it may close this dialog
  typed(*this, text::Compose(inputField->Value()));  // names are counted by whole letters
}
