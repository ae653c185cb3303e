#pragma once

#include <string>

#include "framework/kit/countdown_label.h"
#include "framework/table_view.h"
#include "models/forward/mail.h"
#include "platform/json/json.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/toggle.h"

// How mails name themselves: the number of a reply behind its title, who wrote it and when.
namespace mail {
std::string TitleOf(const models::Gift& gift);
std::string SenderOf(const models::Gift& gift);
}  // namespace mail

// A mail in the list.
class MailCell : public TableViewCell {
 public:
  void Show(const models::Gift& gift, bool selected);
  void ShowSelected(bool selected) { toggleSelected->SetOnSilently(selected); }

  Color colorNew, colorRead;
  Ref<ui::Image> readStatus;
  Ref<ui::Toggle> toggleSelected;
  Ref<Object> objReward;
  Ref<ui::Label> title, sender, date;
  Ref<CountdownLabel> deleteTimer;
};

// An item of the news.
class NewsCell : public TableViewCell {
 public:
  void Show(int id, const json::Value& news);

  Ref<ui::Label> title, date, content;
  int Id = 0;
};
