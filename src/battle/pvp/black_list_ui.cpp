#include "battle/pvp/black_list_ui.h"

#include "calls/chat.h"
#include "calls/friends.h"
#include "data/player/player_model.h"
#include "data/settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/kit/copy_id.h"
#include "models/activity.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "texts/battle.h"
#include "texts/common.h"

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
    []() -> const BlackListUI::Names& { return Player().Activity().BookmarkedOpponents(); },
    [] { return BlackListUI::kMostBookmarks; },
    {texts::Notice, texts::BookmarksFull},
    {texts::Notice, texts::BookmarkRemoveQuestion},
    NET_UpdateBookmarkedOpponents,
};
const Policy kBlackList = {
    "UI/BlackListUI",
    []() -> const BlackListUI::Names& { return Player().Activity().BlackList(); },
    [] { return GameSettings::Instance().BlackListCount; },
    {texts::BlackListFullTitle, texts::BlackListFull},
    {texts::CloseChatTitle, texts::UnblockQuestion},
    NET_UpdateBlacklist,
};

int Pairs(const BlackListUI::Names& names) {
  return static_cast<int>(names.size() / 2);
}

void Add(const Policy& policy, const Ref<BlackListUI>& shown, const std::string& userId) {
  if (Pairs(policy.list()) >= policy.most()) {
    return ShowMessage(policy.full.first(), policy.full.second());
  }
  policy.ask(userId, true, [&policy, shown](bool success) {
    if (success && shown) shown->Refresh(policy.list());
  });
}

void Remove(const Policy& policy, const Ref<BlackListUI>& shown, const std::string& userId) {
  AskThenRequest(
      {.title = policy.remove.first(),
       .message = policy.remove.second(),
       .yes = texts::Delete(),
       .request = [&policy, userId](auto answered) { policy.ask(userId, false, answered); },
       .after =
           [&policy, shown] {
             if (shown) shown->Refresh(policy.list());
           }});
}

void Open(const Policy& policy) {
  GameUI::Instance().Open<BlackListUI>(
      policy.screen, [&policy](BlackListUI& screen, std::function<void()> close) {
        screen.Capacity = policy.most();
        screen.Show(policy.list(), std::move(close));
        screen.OnUpdateBlackList = [&policy, shown = Ref(&screen)](const std::string& userId,
                                                                   bool add) {
          (add ? Add : Remove)(policy, shown, userId);
        };
      });
}

}  // namespace

void BlackListCell::Show(const Person& person) {
  Name->SetText(fmt::format("<color=#395468FF><b>{}</b></color> ({})", person.Name, person.UserId));
}

void BlackListUI::OpenBlackList() {
  Open(kBlackList);
}
void BlackListUI::OpenBookmarks() {
  Open(kBookmarks);
}

void BlackListUI::OnCreated() {
  dialogAnim = &DialogAnim::Of(*this);
  people_.Bind(*m_tableView, *m_cellTemplate, empty.Get());
}

void BlackListUI::Show(const Names& data, std::function<void()> onClose) {
  dialogAnim->PlayShow(std::move(onClose));
  Refresh(data);
}

void BlackListUI::Refresh(const Names& data) {
  std::vector<BlackListCell::Person> people;
  for (size_t i = 0; i + 1 < data.size(); i += 2) {
    people.push_back({data[i].Value(), data[i + 1].Value()});
  }
  inputNewUser->SetValueSilently("");
  currentCount->SetText(fmt::format("{}/{}", people.size(), Capacity));
  people_.Show(std::move(people));
}

void BlackListUI::AddBlacklist() {
  const std::string userId = inputNewUser->Value();
  if (userId.empty() || userId == Player().Index().UserId()) {
    return ShowMessage(texts::Notice(), texts::IdIsWrong());
  }
  if (OnUpdateBlackList) OnUpdateBlackList(userId, true);
}

void BlackListUI::RemoveBlacklist(const BlackListCell& cell) {
  if (OnUpdateBlackList) OnUpdateBlackList(people_.Of(cell).UserId, false);
}

void BlackListUI::CopyId(const BlackListCell& cell) {
  CopyPlayerId(people_.Of(cell).UserId, cell);
}

void BlackListUI::Close() {
  dialogAnim->Close();
}
