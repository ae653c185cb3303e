/*
 * Fills the rows of the mail list and of the news list, and words a mail's title and sender. The
 * wording stands apart from the cells so that the window of a single mail can name it the same
 * way.
 */
#include "social/mail_cells.h"

#include "data/rules/offers.h"
#include "framework/story_texts.h"
#include "framework/ui_helper.h"
#include "models/mail.h"
#include "texts/social.h"

UI_BIND(MailCell, colorNew, colorRead, readStatus, toggleSelected, objReward, title, sender, date,
        deleteTimer)
UI_BIND(NewsCell, title, date, content)

namespace mail {

std::string TitleOf(const models::Gift& gift) {
  std::string plain;
  // A title that carries a reply count of 3 is shown as its plain text with "(3)" behind it. At 0
  // the title is shown untouched.
  const int replies = UIHelper::ProcessMailTitle(gift.Title(), plain);
  return replies > 0 ? fmt::format("{}({})", plain, replies) : gift.Title();
}

std::string SenderOf(const models::Gift& gift) {
  return texts::MailFrom(gift.SenderName().empty() ? texts::SystemSender() : gift.SenderName());
}

}  // namespace mail

void MailCell::Show(const models::Gift& gift, bool selected) {
  // A gift waits if there is something in it and it has not been taken yet. A plain letter never
  // waits.
  const bool waiting = !DataHelper::IsEmptyGift(gift) && gift.GotAt() == 0;
  readStatus->SetSprite(gift.IsNew() ? "mail_new" : "mail_old");
  toggleSelected->SetShown(!waiting);  // what still has a gift can't be thrown away
  ShowSelected(selected);
  objReward->SetActive(waiting);
  title->SetText(mail::TitleOf(gift));
  title->SetColor(gift.IsNew() ? colorNew : colorRead);
  sender->SetText(mail::SenderOf(gift));
  date->SetText(UIHelper::LocalTime(gift.CreateAt()));
  deleteTimer->SetEnd(gift.ExpireAt());
}

void NewsCell::Show(int id, const json::Value& news) {
  // A cell that already shows this item is left as it is, so the text of an item counts as fixed
  // for its id.
  if (Id == id) return;
  Id = id;
  title->SetText(news["title"].Text());
  content->SetText(news["content"].Text());
  const std::string on = UIHelper::LocalDate(news["start"].Int64());
  date->SetText(texts::NewsOf(on));
}
