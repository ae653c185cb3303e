/*
 * Leads from a home-screen button to a window or another part of the game by looking the button's
 * name up in one constant table. HomeEntry::Enter finds the row, gives up when its window doesn't
 * exist, and then either goes there at once or runs the row's request first and goes on when that
 * reports success. The same lookup decides in OnCreated whether the button is shown. The functions
 * that ask first share one signature, so that the table can name them side by side.
 */
#include "city/home_entry.h"

#include <algorithm>
#include <variant>

#include "battle/pvp/fighting_ui.h"
#include "calls/friends.h"
#include "calls/shops.h"
#include "data/live/coloa.h"
#include "data/live/first_pages.h"
#include "data/live/thanh_dam.h"
#include "data/player/player.h"
#include "framework/dialogs.h"
#include "framework/windows.h"
#include "messages/coloa_war.h"
#include "messages/guild.h"
#include "models/battle.h"
#include "models/guild.h"
#include "models/tile_war.h"
#include "platform/core/object.h"
#include "session/connection.h"
#include "session/game_states.h"
#include "session/requests/events.h"
#include "session/requests/fights.h"
#include "session/requests/guild.h"
#include "social/guild/guild_scene_ui.h"
#include "texts/common.h"

UI_BIND(HomeEntry, Open)

namespace {

// --- What is asked of the server first ---

void FetchOpponents(const OnSuccess& then) {
  constexpr int32_t kAPage = 12;
  NET_FetchOpponentsFocusMe(kAPage, [then](const auto& opponents) {
    // Stored before `then` runs, so that whatever it opens can already read the list.
    live::First().opponents = opponents;
    then(true);
  });
}

void FetchGuild(const OnSuccess& then) {
  // An id of 0 or less means no guild: the first guilds are fetched instead of the player's own.
  // Both ways hand `then` on.
  Player().Communication().GuildId() > 0 ? NET_FetchGuildData(then)
                                         : GuildSceneUI::FetchFirstGuilds(then);
}

void FetchFriends(const OnSuccess& then) {
  constexpr int32_t kFriends = 3;
  NET_FriendFetch(kFriends, then);
}

// No request here: a connected chat answers at once. Otherwise the player gets a notice and `then`
// is not called, so the chat window stays shut.
void CheckChat(const OnSuccess& then) {
  if (Connection::Instance().Chat().IsConnected()) return then(true);
  ShowMessage(texts::Notice(), texts::ChatNotReady());
}

void FetchArena(const OnSuccess& then) {
  NET_FetchArena(0, then, true);
}
void FetchBoss(const OnSuccess& then) {
  NET_FetchBinhLoan(0, then, true);
}
void FetchThanhDam(const OnSuccess& then) {
  NET_Get_TDCMap(Player().Battle().Tdc().RoomId(), 0, then, true);
}
void FetchCoLoa(const OnSuccess& then) {
  NET_COLOA_GetMap(Player().Battle().Coloa().RoomId(), 0, then, true);
}
void WatchThanhDam(const OnSuccess& then) {
  // Looked up anew at the press, since the room that was there when the button appeared may have
  // run out. Without one nothing is asked, `then` is not called and the press has no effect.
  const TDCMatchData* room = HomeEntry::RoomToWatch();
  if (room != nullptr) NET_ViewTDCMap(room->MatchId, 0, then, true);
}
void WatchCoLoa(const OnSuccess& then) {
  const auto& known = live::CoLoa().CoLoaRegister.Data;
  // The session to watch is known from the registration alone; until that has been fetched a press
  // does nothing.
  if (known) NET_COLOA_ViewMap(known->SessionId, 0, then, true);
}

// --- The menu ---

struct Row {
  std::string_view name;                                      // of the button
  std::variant<const char*, GameStates::GameState> leads_to;  // a window, or a part of the game
  // A plain function pointer: a named function or a lambda without captures fits. Null means that
  // the row leads on at once.
  void (*ask_first)(const OnSuccess& then) = nullptr;         // only its success leads on
};

// Names must equal those of the button objects to the letter. Two names may share a goal, as
// ShowMailBox and ShowLetters do; of two rows with one name, the second would not be reached.
// ShowTDC and ViewTDC enter the same state and differ in what is asked first.
constexpr Row kRows[] = {
    {"ShowListHeroes", GameStates::ListHeroes},
    {"ShowCampaign", GameStates::Campaign},
    {"ShowActivity", GameStates::Activity},
    {"ShowFighting", GameStates::Fighting, FetchOpponents},
    {"ShowGuild", GameStates::Guild, FetchGuild},
    {"ShowArena", GameStates::Arena, FetchArena},
    {"ShowBinhLoan", GameStates::BinhLoan, FetchBoss},
    {"ShowTDC", GameStates::ThanhDamWar, FetchThanhDam},
    {"ShowColoaWar", GameStates::CoLoaWar, FetchCoLoa},
    {"ViewTDC", GameStates::ThanhDamWar, WatchThanhDam},
    {"ViewColoaWar", GameStates::CoLoaWar, WatchCoLoa},

    {"ShowQuests", "QuestUI"},
    {"ShowInventory", "InventoryUI"},
    {"ShowRecruitHero", "HeroRecruitUI"},
    {"ShowSeason", "SeasonUI"},
    {"ShowTurnDetail", "TurnDetailUI"},
    {"ShowResourceBasic", "ResourcesDetailUI"},
    {"ShowResourceSoldier", "ResourcesDetailUI.soldiers"},
    {"ShowVip", "VipUI"},
    {"ShowShop", "ShopUI"},
    {"ShowJackpot", "JackpotUI", [](const OnSuccess& then) { NET_FetchJackpot(then); }},
    {"ShowPayment", "PaymentUI"},
    {"ShowEventReward", "EventRewardUI"},
    {"ShowMailBox", "MailBoxUI"},
    {"ShowLetters", "MailBoxUI"},
    {"ShowFriends", "FriendsUI", FetchFriends},
    {"ShowChat", "ChatUI", CheckChat},
    {"ShowHelp", "HelpUI"},
    {"ShowSystem", "SystemUI"},
};

// The row returned lies in the constant table, so a callback may keep the pointer until its reply
// comes. Null for a name without a row.
const Row* Find(std::string_view name) {
  const auto* row = std::ranges::find(kRows, name, &Row::name);
  return row == std::end(kRows) ? nullptr : row;
}

bool IsThere(const Row& row) {
  if (const auto* window = std::get_if<const char*>(&row.leads_to)) return HasWindow(*window);
  return true;
}

void Enter(const Row& row) {
  if (const auto* window = std::get_if<const char*>(&row.leads_to)) return OpenWindow(*window);
  // The variant holds one of two types, so once the window is ruled out this get can't throw.
  EnterFromHome(std::get<GameStates::GameState>(row.leads_to));
}

}  // namespace

bool HomeEntry::IsThere(std::string_view entry) {
  const Row* row = Find(entry);
  // The leading colons pick the free function for a row; without them the member's own name would
  // hide it.
  return row != nullptr && ::IsThere(*row);
}

// None in which the player fights himself.
const TDCMatchData* HomeEntry::RoomToWatch() {
  const models::TileBattle& war = Player().Battle().Tdc();
  if (!war.ViewOnly()) return nullptr;
  for (const TDCMatchData& room : live::ThanhDam().TDCMatchInfo.Offered()) {
    if (room.SecondsLeft() <= 0) continue;
    // The first room with time left decides. With 0, 40 and 90 seconds left it is the second;
    // should that be the player's own room, the answer is none and the third isn't looked at.
    return room.MatchId == war.RoomId() ? nullptr : &room;
  }
  return nullptr;
}

bool HomeEntry::IsKnown() const {
  // Asks for the row alone, so it is true even where IsThere is false because the window is
  // missing.
  return Find(GetObject().Name()) != nullptr;
}

void HomeEntry::OnCreated() {
  SetShown(IsThere(GetObject().Name()));
}

void HomeEntry::Enter(std::string_view entry) {
  const Row* row = Find(entry);
  // Tested here as well, because this is static and can be called with a name that no visible
  // button carries.
  if (row == nullptr || !::IsThere(*row)) return;
  if (row->ask_first == nullptr) return ::Enter(*row);
  // Keeps the row and not `entry`, which is a view of a text that may be gone when the reply
  // comes.
  row->ask_first([row](bool success) {
    if (success) ::Enter(*row);
  });
}
