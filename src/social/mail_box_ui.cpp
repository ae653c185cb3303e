/*
 * Shows two boxes of mails and the news under three tabs. The mail lists are rebuilt from the
 * player's models: a change there just sets a flag, and the next refresh of the screen does the
 * work if a mail tab is open. Mails that arrive meanwhile can be held back behind a button.
 * Selections are kept by tab as mail ids, so they outlast a rebuild and a change of tab.
 */
#include "social/mail_box_ui.h"

#include <algorithm>
#include <tuple>

#include "calls/inventory.h"
#include "data/announcements.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/player_settings.h"
#include "data/rules/offers.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "models/mail.h"
#include "platform/core/while_alive.h"
#include "social/mail_dialogs.h"
#include "texts/common.h"
#include "texts/social.h"

UI_BIND(MailBoxUI, totalMails, paper, objDelete, objArrived, write, objGroupInbox, tabNews,
        objNotifyAll, objNotifyMsg, objNotifyNews, empty, m_tableView, newsView, m_cellTemplate,
        m_newsTemplate, Close, ShowTab, MailEnds, SelectMail, ShowMail, DeleteSelectedMails,
        NewMessage, ShowArrived)

namespace {

constexpr int kRoom = 50;  // mails that a box is meant for

// Those that go by themselves come first, the latest end before the others, which are the newest;
// of one end the oldest. Of those that stay, the newest.
auto Place(const Shared<const models::Gift>& mail) {
  // The tuple is sorted ascending: false comes before true, and a negated time turns its order
  // round. Mails ending at 200 and 100 and one that stays come in just that order, as -200 is less
  // than -100 and the staying one starts with true.
  const bool ends = mail->ExpireAt() > 0;
  return std::tuple(!ends, -mail->ExpireAt(), ends ? mail->CreateAt() : -mail->CreateAt(),
                    mail->Id());
}

}  // namespace

const SyncMapObject<models::Gift>& MailBoxUI::Box(Tab tab) const {
  return tab == Message ? Player().Msg().Inbox() : Player().Inbox().Inbox_();
}

void MailBoxUI::Show() {
  mails_.Bind(
      *m_tableView, *m_cellTemplate,
      [this](MailCell& cell, const Mail& mail) {
        cell.Show(*mail, Selected().contains(mail->Id()));
      },
      empty.Get());
  news_.Bind(*newsView, *m_newsTemplate, [](NewsCell& cell, int id) {
    cell.Show(id, announcements::NewsData[fmt::to_string(id)]);
  });
  ModelWatch::On(*this).Watch(
      [this](PlayerState&) { return ModelWatch::Objects{&Box(All), &Box(Message)}; },
      [this] {
        // The list is not rebuilt here, so several changes before the next refresh cost one
        // rebuild. The dots follow at once.
        needRefresh = true;
        ShowNotifyDots();
      });
  ShowTab(All);
}

void MailBoxUI::ShowTab(int tab) {
  tab_ = static_cast<Tab>(tab);
  objGroupInbox->SetActive(tab_ != News);
  tabNews->SetActive(tab_ == News);
  totalMails->SetShown(tab_ != News);
  write->SetActive(tab_ != News);
  // News need no buttons; their page takes the room.
  constexpr float kEdge = 32, kButtons = 84;
  Transform& page = paper->Place();
  // The lower edge lies at 32 for the news and at 32 + 84 = 116 for mails, which leaves the row of
  // buttons free.
  page.SetOffsets({page.OffsetMin().x, tab_ == News ? kEdge : kEdge + kButtons}, page.OffsetMax());
  // He has just opened this tab, so no row is under his finger yet and nothing needs to wait.
  if (tab_ != News) return Reload(Arrived::Shown);
  objDelete->SetActive(false);
  objArrived->SetActive(false);
  // Comes before the dots are worked out again, so that they take it into account.
  announcements::ReadNews();
  ShowNotifyDots();
  if (news_.Count() == 0) LoadNews();
}

void MailBoxUI::ShowNotifyDots() {
  objNotifyAll->SetActive(DataHelper::InboxGotNewGift(Box(All)));
  objNotifyMsg->SetActive(DataHelper::InboxGotNewGift(Box(Message)));
  objNotifyNews->SetActive(announcements::IsNotifyNews());
}

void MailBoxUI::OnUIRefresh() {
  // On the news tab the flag stays set. Going back to a mail tab reloads in any case and clears
  // it.
  if (needRefresh && tab_ != News) Reload(Arrived::Wait);
}

void MailBoxUI::Reload(Arrived arrived) {
  needRefresh = false;
  std::vector<Mail> mails;
  std::set<int32_t> there, shown;
  for (const Mail& mail : mails_.Shown()) shown.insert(mail->Id());
  for (const auto& [id, gift] : Box(tab_)) {
    // A mail is left out from the very second it ends, even if the model still has it. An end of 0
    // means that it stays.
    if (gift.ExpireAt() > 0 && ServerNow() >= gift.ExpireAt()) continue;
    mails.emplace_back(gift);
    there.insert(gift.Id());
  }
  // Forgets selected mails that are gone or have ended, so they can't be sent for deletion. It
  // runs before new mails are held back, as does the total, which therefore counts those too.
  std::erase_if(Selected(), [&](int32_t id) { return !there.contains(id); });
  totalMails->SetText(fmt::format("{}/{}", mails.size(), kRoom));
  objDelete->SetActive(!Selected().empty());
  // Holding back makes sense only while a row he has seen is still there. With 1 and 2 shown and
  // 1, 2, 3 in the box, 3 waits behind the button. With 1 shown and just 3 in the box, 3 is shown
  // at once, or the list would be empty.
  const bool waits = arrived == Arrived::Wait && std::ranges::any_of(mails, [&](const Mail& mail) {
                       return shown.contains(mail->Id());
                     });
  const auto held =
      waits ? std::erase_if(mails, [&](const Mail& mail) { return !shown.contains(mail->Id()); })
            : 0;
  objArrived->SetActive(held > 0);
  std::ranges::sort(mails, {}, Place);
  mails_.Show(std::move(mails), waits);
}

void MailBoxUI::SelectMail(MailCell& cell) {
  const int32_t id = mails_.Of(cell)->Id();
  std::set<int32_t>& selected = Selected();
  // Erasing tells whether the id was there: nothing erased means it was not selected, so it is
  // now.
  if (selected.erase(id) == 0) selected.insert(id);
  cell.ShowSelected(selected.contains(id));
  objDelete->SetActive(!selected.empty());
}

void MailBoxUI::Remove(std::vector<int32_t> ids, std::function<void()> then) {
  // On failure the list stays as it is and the next step is not run.
  NET_RemoveMsg(ids, IsInbox(), WhileAlive(this, [this, then = std::move(then)](bool success) {
                  if (!success) return;
                  needRefresh = true;
                  if (then) then();
                }));
}

void MailBoxUI::DeleteSelectedMails() {
  // A copy, so the question below is about the mails selected now, whatever he selects later.
  const std::vector<int32_t> ids(Selected().begin(), Selected().end());
  const bool unread = std::ranges::any_of(ids, [this](int32_t id) {
    // The mail may have left the box since the last rebuild. One that is gone doesn't count as
    // unread.
    const models::Gift* gift = Box(tab_).Find(id);
    return gift != nullptr && gift->IsNew();
  });
  if (!unread) return Remove(ids, nullptr);
  AskThenRequest({.title = texts::Notice(),
                  .message = texts::DeleteUnreadQuestion(),
                  .yes = texts::Delete(),
                  .no = texts::DoNotDelete(),
                  .request = WhileAlive(this, [this, ids](const OnSuccess& answered) {
                    Remove(ids, [answered] { answered(true); });
                  })});
}

void MailBoxUI::ShowMail(MailCell& cell) {
  // Takes the mail and its box by value: by the time the server answers, the cell may show another
  // mail and another tab may be open.
  const auto open = [mail = mails_.Of(cell), inbox = IsInbox()] {
    OpenScreen<MailInboxDetailUI>(mail, inbox);
  };
  const Mail& mail = mails_.Of(cell);
  if (!mail->IsNew()) return open();
  // The letter opens whether or not it could be marked as read.
  NET_ReadMsg(mail->Id(), IsInbox(), WhileAlive(this, [open](bool) { open(); }));
}

void MailBoxUI::NewMessage() {
  OpenScreen<MailSendMessageUI>();
}

void MailBoxUI::LoadNews() {
  static constexpr float kAround = 88, kLeast = 126;
  std::vector<int> ids;
  ids.reserve(announcements::NewsData.size());
  for (const auto& [id, item] : announcements::NewsData) ids.push_back(std::atoi(id.c_str()));
  // Sorted as numbers, the highest id first: 10 comes before 9, which sorting the texts would turn
  // round.
  std::ranges::sort(ids, std::greater());
  // The template's label serves as the measure, so its width must match that of the cells. A text
  // 100 high gives 188, one 20 high gives 126 instead of 108.
  news_.height = [this](int id) {
    ui::Label& content = *m_newsTemplate->content;
    content.SetText(announcements::NewsData[fmt::to_string(id)]["content"].Text());
    const float height = content.PreferredHeight(content.GetObject().Place().Width());
    return std::max(height + kAround, kLeast);
  };
  news_.Show(std::move(ids));
}
