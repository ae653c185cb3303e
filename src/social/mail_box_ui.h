#pragma once

#include <functional>
#include <set>
#include <vector>

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "models/forward/mail.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_containers.h"
#include "social/mail_cells.h"

// Gifts of the court, letters of other players, and the news.
class MailBoxUI : public UIController {
 public:
  void Show() override;
  void ShowTab(int tab);
  void MailEnds() { needRefresh = true; }

  void SelectMail(MailCell& cell);
  void ShowMail(MailCell& cell);
  void DeleteSelectedMails();
  void NewMessage();
  void ShowArrived() { Reload(Arrived::Shown); }

  Ref<ui::Label> totalMails;
  Ref<Object> paper, objDelete, objArrived, write, objGroupInbox, tabNews, objNotifyAll,
      objNotifyMsg, objNotifyNews, empty;
  Ref<TableView> m_tableView, newsView;
  Ref<MailCell> m_cellTemplate;
  Ref<NewsCell> m_newsTemplate;

 protected:
  void OnUIRefresh() override;

 private:
  enum Tab { All, Message, News };
  using Mail = Shared<const models::Gift>;

  const SyncMapObject<models::Gift>& Box(Tab tab) const;
  bool IsInbox() const { return tab_ == All; }
  std::set<int32_t>& Selected() { return selectedMails[tab_]; }
  // Letters that come while the player reads the list wait behind a button, so that no row moves
  // under his finger.
  enum class Arrived { Wait, Shown };
  void Reload(Arrived arrived);
  void LoadNews();
  void ShowNotifyDots();
  void Remove(std::vector<int32_t> ids, std::function<void()> then);

  Tab tab_ = All;
  ListRows<Mail, MailCell> mails_;
  ListRows<int, NewsCell> news_;
  std::set<int32_t> selectedMails[News];  // ids, by tab
  bool needRefresh = false;
};
