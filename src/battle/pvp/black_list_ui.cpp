/*
 * Shows one of two player lists, the blocked players or the bookmarked opponents, with one screen
 * class. OpenBlackList and OpenBookmarks each pass a Kind, and Show keeps its address, so Show has
 * to run before the methods that read kind_. A ModelWatch on the list calls Refresh, which
 * rebuilds the rows and the count. Adding and removing only send a request; the rows change when
 * the list itself does.
 */
#include "battle/pvp/black_list_ui.h"

#include "calls/chat.h"
#include "calls/friends.h"
#include "data/player/player.h"
#include "data/settings.h"
#include "framework/dialogs.h"
#include "framework/kit/copy_id.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "models/activity.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "social/people.h"
#include "texts/battle.h"
#include "texts/common.h"

UI_BIND(BlackListCell, Name)
UI_BIND(BlackListUI, currentCount, inputNewUser, m_tableView, m_cellTemplate, empty, AddBlacklist,
        RemoveBlacklist, CopyId, Close)

// What tells the two lists apart.
struct BlackListUI::Kind {
  const char* screen;
  // The list and its limit are functions, so both are read anew at each call and not fixed when
  // the two constants are built.
  const Names& (*list)();
  int (*most)();
  std::pair<const ClientText<0>&, const ClientText<0>&> full, remove;
  void (*ask)(const std::string& userId, bool add, OnSuccess then);
};

namespace {

const BlackListUI::Kind kBookmarks = {
    "BookmarkedListUI",
    []() -> const BlackListUI::Names& { return Player().Activity().BookmarkedOpponents(); },
    [] { return BlackListUI::kMostBookmarks; },
    {texts::Notice, texts::BookmarksFull},
    {texts::Notice, texts::BookmarkRemoveQuestion},
    NET_UpdateBookmarkedOpponents,
};
const BlackListUI::Kind kBlackList = {
    "BlackListUI",
    []() -> const BlackListUI::Names& { return Player().Activity().BlackList(); },
    [] { return GameSettings::Instance().BlackListCount; },
    {texts::BlackListFullTitle, texts::BlackListFull},
    {texts::CloseChatTitle, texts::UnblockQuestion},
    NET_UpdateBlacklist,
};

void Open(const BlackListUI::Kind& kind) {
  OpenScreen<BlackListUI>(Template{kind.screen}, std::ref(kind));
}

}  // namespace

void BlackListCell::Show(const Person& person) {
  Name->SetText(fmt::format("<color=note><b>{}</b></color> ({})", person.name, person.id));
}

void BlackListUI::OpenBlackList() {
  Open(kBlackList);
}
void BlackListUI::OpenBookmarks() {
  Open(kBookmarks);
}

void BlackListUI::OnCreated() {
  people_.Bind(*m_tableView, *m_cellTemplate, empty.Get());
}

void BlackListUI::Show(const Kind& kind) {
  // Only the address is kept, which holds because both kinds are constants that live as long as
  // the program.
  kind_ = &kind;
  ModelWatch::On(*this).Watch([this](PlayerState&) { return ModelWatch::Objects{&kind_->list()}; },
                              [this] { Refresh(); });
  Refresh();
}

void BlackListUI::Refresh() {
  const Names& names = kind_->list();
  std::vector<BlackListCell::Person> people;
  // Entries go in pairs, id then name. Testing i + 1 leaves out an odd last entry (5 entries give
  // 2 people) and also suits an empty list, where size() - 1 would wrap around.
  for (size_t i = 0; i + 1 < names.size(); i += 2) {
    people.push_back({names[i].Value(), names[i + 1].Value()});
  }
  currentCount->SetText(fmt::format("{}/{}", people.size(), kind_->most()));
  people_.Show(std::move(people));
}

void BlackListUI::AddBlacklist() {
  const std::string userId = inputNewUser->Trimmed();
  if (!people::IsSomebodyElse(userId)) return;
  // Two entries make one player: with a limit of 30, 60 entries give 30 and the list is full.
  // Nothing is sent then, and the typed id stays in the field.
  if (std::ssize(kind_->list()) / 2 >= kind_->most()) {
    return ShowMessage(kind_->full.first(), kind_->full.second());
  }
  kind_->ask(userId, true, WhileAlive(this, [this](bool success) {
               if (success) inputNewUser->SetValueSilently("");
             }));
}

void BlackListUI::RemoveBlacklist(const BlackListCell& cell) {
  // The id is copied out now, as the cell may show somebody else by the time the question is
  // answered.
  const auto remove = [ask = kind_->ask, userId = people_.Of(cell).id](auto answered) {
    ask(userId, false, answered);
  };
  AskThenRequest({.title = kind_->remove.first(),
                  .message = kind_->remove.second(),
                  .yes = texts::Delete(),
                  .request = remove});
}

void BlackListUI::CopyId(const BlackListCell& cell) {
  CopyPlayerId(people_.Of(cell).id, cell);
}
