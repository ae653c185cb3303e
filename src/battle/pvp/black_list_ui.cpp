#include "battle/pvp/black_list_ui.h"

#include "calls/chat.h"
#include "calls/friends.h"
#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "data/settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/kit/copy_id.h"
#include "models/activity.h"
#include "models/player.h"
#include "platform/core/object.h"

UI_BIND(BlackListCell, Name)
UI_BIND(BlackListUI, currentCount, inputNewUser, m_tableView, m_cellTemplate, empty, AddBlacklist,
        RemoveBlacklist, CopyId, Close)

namespace {

// What tells the two lists apart.
struct Policy {
  const char* screen;
  const BlackListUI::Names& (*list)();
  int (*most)();
  std::pair<const ClientText<0>&, const ClientText<0>&> full, remove;
  void (*ask)(const std::string& userId, bool add, OnSuccess then);
};

const Policy kBookmarks = {
    "UI/BookmarkedListUI",
    []() -> const BlackListUI::Names& {
      return PlayerModel::Instance().Activity().BookmarkedOpponents();
    },
    [] { return 30; },
    {texts::Notice, texts::BookmarksFull},
    {texts::Notice, texts::BookmarkRemoveQuestion},
    NET_UpdateBookmarkedOpponents,
};
const Policy kBlackList = {
    "UI/BlackListUI",
    []() -> const BlackListUI::Names& { return PlayerModel::Instance().Activity().BlackList(); },
    [] { return GameSettings::Instance().BlackListCount; },
    {texts::BlackListFullTitle, texts::BlackListFull},
    {texts::CloseChatTitle, texts::UnblockQuestion},
    NET_UpdateBlacklist,
};

int Pairs(const BlackListUI::Names& names) {
  return static_cast<int>(names.size() / 2);
}

void Add(const Policy& policy, const Ref<BlackListUI>& shown, const std::string& userId) {
  if (Pairs(policy.list()) == policy.most()) {
    return GameUI::Instance().ShowMessage(policy.full.first(), policy.full.second());
  }
  policy.ask(userId, true, [&policy, shown](bool success) {
    if (success && shown) shown->Refresh(policy.list());
  });
}

void Remove(const Policy& policy, const Ref<BlackListUI>& shown, const std::string& userId) {
  GameUI::Instance().ShowMessageAction(
      policy.remove.first(), policy.remove.second(),
      [](MessageActionUI& question) { question.SetNameActions({texts::Delete()}); },
      [&policy, shown, userId](MessageActionUI& question, int) {
        policy.ask(userId, false, [&policy, shown, asked = Ref(&question)](bool success) {
          if (!success) return;
          if (asked) asked->Cancel();
          if (shown) shown->Refresh(policy.list());
        });
      });
}

void Open(const Policy& policy) {
  GameUI::Instance().Open<BlackListUI>(
      policy.screen, [&policy](BlackListUI& screen, std::function<void()> close) {
        screen.Show(policy.list(), std::move(close));
        screen.OnUpdateBlackList = [&policy, shown = Ref(&screen)](const std::string& userId,
                                                                   bool add) {
          (add ? Add : Remove)(policy, shown, userId);
        };
      });
}

}  // namespace

void BlackListCell::Show(int index, const std::string& name, const std::string& userId) {
  Index = index;
  Name->SetText(fmt::format("<color=#395468FF><b>{}</b></color> ({})", name, userId));
}

void BlackListUI::OpenBlackList() {
  Open(kBlackList);
}
void BlackListUI::OpenBookmarks() {
  Open(kBookmarks);
}

void BlackListUI::Show(const Names& data, std::function<void()> onClose) {
  dialogAnim->PlayShow(std::move(onClose));
  m_tableView->SetDataSource(this);
  Refresh(data);
}

void BlackListUI::Refresh(const Names& data) {
  BlackList = Shared<const Names>(data);
  inputNewUser->SetValueSilently("");
  currentCount->SetText(fmt::format("{}/{}", Pairs(data), GameSettings::Instance().BlackListCount));
  empty->SetActive(Pairs(data) == 0);
  m_tableView->ReloadData();
}

void BlackListUI::AddBlacklist() {
  const std::string userId = inputNewUser->Value();
  if (userId.empty() || userId == PlayerModel::Instance().Index().UserId()) {
    return GameUI::Instance().ShowMessage(texts::Notice(), texts::IdIsWrong());
  }
  if (OnUpdateBlackList) OnUpdateBlackList(userId, true);
}

void BlackListUI::RemoveBlacklist(const BlackListCell& cell) {
  if (OnUpdateBlackList) OnUpdateBlackList(At(2 * cell.Index), false);
}

void BlackListUI::CopyId(const BlackListCell& cell) {
  CopyPlayerId(At(2 * cell.Index), cell);
}

void BlackListUI::Close() {
  dialogAnim->Close();
}

std::string BlackListUI::At(int place) const {
  return place < static_cast<int>(BlackList->size()) ? (*BlackList)[place].Value() : std::string();
}

int BlackListUI::GetNumberOfRowsForTableView(TableView&) {
  return BlackList ? Pairs(*BlackList) : 0;
}
float BlackListUI::GetHeightForRowInTableView(TableView&, int) {
  return m_cellTemplate->GetObject().Place().Height();
}
TableViewCell* BlackListUI::GetCellForRowInTableView(TableView& tableView, int row) {
  auto* cell = tableView.GetReusableCell(*m_cellTemplate);
  cell->Show(row, At(2 * row + 1), At(2 * row));
  return cell;
}
