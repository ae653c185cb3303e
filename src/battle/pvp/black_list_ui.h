#pragma once

#include <functional>

#include "framework/common_ui/dialog_anim.h"
#include "framework/kit/list_rows.h"
#include "platform/ui/input_field.h"
#include "platform/view/bind.h"
#include "protocol/sync/by_players.h"
#include "protocol/sync/sync_containers.h"

class BlackListCell : public TableViewCell {
 public:
  struct Person {
    std::string UserId, Name;
  };
  void Show(const Person& person);
  Ref<ui::Label> Name;
};

// A list of players that the server keeps as id, name, id, name: those whose chat is not heard, or
// opponents to be found again. Whoever opens it says what adding and removing mean.
class BlackListUI : public UIController {
 public:
  using Names = SyncArrayObject<SyncName>;
  static constexpr int kMostBookmarks = 30;

  // The two lists there are.
  static void OpenBlackList();
  static void OpenBookmarks();

  void Show(const Names& data, std::function<void()> onClose);
  void Refresh(const Names& data);
  void AddBlacklist();
  void RemoveBlacklist(const BlackListCell& cell);
  void CopyId(const BlackListCell& cell);
  void Close();

  std::function<void(const std::string& userId, bool add)> OnUpdateBlackList;
  int Capacity = 0;

  Ref<ui::Label> currentCount;
  Ref<ui::InputField> inputNewUser;
  Ref<TableView> m_tableView;
  Ref<BlackListCell> m_cellTemplate;
  Ref<Object> empty;

  void OnCreated() override;

 private:
  Ref<DialogAnim> dialogAnim;
  ListRows<BlackListCell::Person, BlackListCell> people_;
};
