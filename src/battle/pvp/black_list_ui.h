#pragma once

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "platform/ui/input_field.h"
#include "platform/view/bind.h"
#include "protocol/sync/by_players.h"
#include "protocol/sync/sync_containers.h"

class BlackListCell : public TableViewCell {
 public:
  struct Person {
    std::string id, name;
  };
  void Show(const Person& person);
  Ref<ui::Label> Name;
};

// A list of players that the server keeps as id, name, id, name: those whom the player blocks, or
// opponents to be found again.
class BlackListUI : public UIController {
 public:
  using Names = SyncArrayObject<SyncName>;
  static constexpr int kMostBookmarks = 30;

  static void OpenBlackList();
  static void OpenBookmarks();

  struct Kind;
  void Show(const Kind& kind);
  void AddBlacklist();
  void RemoveBlacklist(const BlackListCell& cell);
  void CopyId(const BlackListCell& cell);

  Ref<ui::Label> currentCount;
  Ref<ui::InputField> inputNewUser;
  Ref<TableView> m_tableView;
  Ref<BlackListCell> m_cellTemplate;
  Ref<Object> empty;

  void OnCreated() override;

 private:
  void Refresh();

  const Kind* kind_ = nullptr;
  ListRows<BlackListCell::Person, BlackListCell> people_;
};
