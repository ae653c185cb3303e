/*
 * Runs the lobby of a war fought in several rooms, and the dialog for choosing one. Both redraw
 * when the live room list changes; the lobby also does so each second and when the player's room
 * id changes. ShowRegister lets a player with a room straight in and puts others through checks of
 * level and forces before the dialog opens. After registering for a war that already runs, the
 * dialog hands the room back to the lobby, which enters it.
 */
#include "wars/thanhdam/thanh_dam_war_ui.h"

#include "calls/tile_war.h"
#include "data/live/thanh_dam.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/forces.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "models/heroes.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/text/unicode.h"
#include "session/connection.h"
#include "session/game_states.h"
#include "session/requests/account.h"
#include "session/requests/events.h"
#include "texts/common.h"
#include "texts/wars.h"
#include "wars/tiles/tile_battle_top_ui.h"
#include "wars/tiles/war_force.h"

UI_BIND(ThanhDamTimeRow, time, numMembers)
UI_BIND(ThanhDamWarUI, warMatches, btnRegister, actionName, objNotifyForces, ShowRegister,
        SetupWarForce, ShowLastTop, Close)
UI_BIND(TDCRegisterRoomUI, filterRoom, selectedRoom, joinedMembers, explanation, actionName,
        Register, OnFilterValueChanged, Close)

namespace {

constexpr int32_t kFull = TDCMatchData::kFull;
constexpr Color kGreen{0, 255, 0, 255}, kRed{255, 0, 0, 255}, kWhite{255, 255, 255, 255};

const models::TileBattle& Tdc() {
  return Player().Battle().Tdc();
}

std::span<const TDCMatchData> Rooms() {
  return live::ThanhDam().TDCMatchInfo.Offered();
}

// The start counts and the end doesn't: if kSeconds were 600, a war starting at 1000 could be
// entered from 1000 to 1599.
bool MayEnter(int64_t startAt) {
  const int64_t now = ServerNow();
  return startAt <= now && now < startAt + TDCMatchData::kSeconds;
}

// The colour is written into the text as a tag, so that each entry of the drop-down can have its
// own.
std::string Marked(const TDCMatchData& room, const std::string& text) {
  return text::Format("<color={0}>{1}</color>", room.JoinedMembers >= kFull ? "red" : "white",
                      text);
}

}  // namespace

void ThanhDamTimeRow::Show(int32_t matchId, int32_t num, int64_t startAt, int32_t myMatchId) {
  // The player's own room comes first: it stays green even when it is full.
  const Color color = matchId == myMatchId ? kGreen : num >= kFull ? kRed : kWhite;
  time->SetText(UIHelper::LocalHour(startAt));
  numMembers->SetText(std::to_string(num));
  time->SetColor(color);
  numMembers->SetColor(color);
}

// --- The lobby ---

void ThanhDamWarUI::Show() {
  // Kept as a function because the request is sent now and again whenever the connection has been
  // rejoined.
  const auto listen = [] { NET_ListenUISync(LiveScreen::ThanhDamLobby, true); };
  listen();
  // There may be no connection at this moment, so the pointer is tested first.
  if (Connection* line = Connection::Find()) line->rejoined.Add(this, listen);
  live::ThanhDam().TDCMatchInfo.changed.Add(this, [this] { Refresh(); });
  // Watches the room id alone, so that joining a room redraws the lobby without waiting for the
  // next second.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{{&player.Battle().Tdc(), {models::TileBattle::KEY_ROOM_ID}}};
      },
      [this] { Refresh(); });
  Refresh();
}

void ThanhDamWarUI::OnUIRemoved() {
  // Takes back the request made in Show.
  NET_ListenUISync(LiveScreen::ThanhDamLobby, false);
}

void ThanhDamWarUI::OnUISecond() {
  Refresh();  // wars begin and end
}

void ThanhDamWarUI::Refresh() {
  // Cleared before each pass, so that a room no longer offered doesn't stay marked as joined.
  // RefreshEntry relies on the result and must run after the loop.
  joinedRoomIdx = -1;
  const auto rooms = Rooms();
  for (int i = 0; i < warMatches.Count(); ++i) {
    const auto at = static_cast<size_t>(i);
    // Rows beyond the offered rooms are hidden: with 4 rows and 3 rooms, row 3 disappears.
    warMatches[i]->SetShown(at < rooms.size());
    if (at >= rooms.size()) continue;
    const TDCMatchData& room = rooms[at];
    warMatches[i]->Show(room.MatchId, room.JoinedMembers, room.StartAt, Tdc().RoomId());
    if (room.MatchId == Tdc().RoomId()) joinedRoomIdx = i;
  }
  RefreshEntry();
  RefreshForces();
}

void ThanhDamWarUI::RefreshEntry() {
  if (joinedRoomIdx < 0) {
    btnRegister->SetEnableButton(true);
    return actionName->SetText(text::Capitalize(texts::Register()));
  }
  // The index was found in the same Refresh, so it fits the current list.
  const int64_t start = Rooms()[static_cast<size_t>(joinedRoomIdx)].StartAt;
  const bool open = MayEnter(start);
  btnRegister->SetEnableButton(open);
  // The button is disabled both before the start and after the entry time, and the clock decides
  // which of the two the label names.
  actionName->SetText(text::Capitalize(open                  ? texts::WarEnter()
                                       : ServerNow() < start ? texts::WarNotBegun()
                                                             : texts::WarEntryClosed()));
}

void ThanhDamWarUI::RefreshForces() {
  objNotifyForces->SetActive(DataHelper::CheckNotifyForces(Tdc().Force()) != 0);
}

void ThanhDamWarUI::ShowRegister() {
  constexpr int32_t kLevel = 5, kNobody = -1;
  // Needs no test of the time, since RefreshEntry disables the button outside the entry time.
  if (joinedRoomIdx >= 0) return Enter(Tdc().RoomId());
  if (Player().Game().Level() < kLevel) {
    return ShowMessage(texts::Register(), texts::WarLevelLow());
  }
  const int32_t free = DataHelper::CheckNotifyForces(Tdc().Force());
  // 0 and above lets the player go on, although RefreshForces lights its mark for any result but
  // 0. At -1 the player is asked to arrange forces, and at any other negative value nothing
  // happens.
  if (free >= 0) {
    return OpenScreen<TDCRegisterRoomUI>(WhileAlive(this, [this](int32_t room) { Enter(room); }));
  }
  if (free != kNobody) return;
  Ask({.title = texts::Register(),
       .message = texts::WarNeedsForce(),
       .yes = texts::ArrangeForce(),
       .no = texts::Keep(),
       .side = text::Side::Start},
      WhileAlive(this, [this] { SetupWarForce(); }));
}

void ThanhDamWarUI::Enter(int32_t room) {
  // The callback captures nothing of the lobby, so the war opens even if this screen has gone.
  NET_Get_TDCMap(
      room, 0,
      [](bool success) {
        if (success) GameStates::Instance().PushGameState(GameStates::ThanhDamWar);
      },
      true);
}

void ThanhDamWarUI::SetupWarForce() {
  SetupActivityFormationUI::Open(*this, WarForce::ThanhDam());
}

void ThanhDamWarUI::ShowLastTop() {
  ThanhDamLastTopUI::Open();
}

// --- Choosing a room ---

void TDCRegisterRoomUI::Show(OnEnter enter) {
  enter_ = std::move(enter);
  live::ThanhDam().TDCMatchInfo.changed.Add(this, [this] { Refresh(); });
  Refresh();
}

void TDCRegisterRoomUI::Refresh() {
  std::vector<std::string> options;
  for (const TDCMatchData& room : Rooms()) {
    options.push_back(Marked(
        room, text::Format("{0} ({1})", UIHelper::LocalHour(room.StartAt), room.JoinedMembers)));
  }
  filterRoom->SetEntries(std::move(options));
  // The entries may have changed under the selection, so its details are read again.
  RefreshSelected();
}

// Points into the live list, so the result is for immediate use and must not be kept across a
// reply.
const TDCMatchData* TDCRegisterRoomUI::Selected() const {
  const auto rooms = Rooms();
  // A negative value becomes a huge size_t in the cast, so the one comparison below rejects it as
  // well.
  const auto chosen = static_cast<size_t>(filterRoom->Value());
  return chosen < rooms.size() ? &rooms[chosen] : nullptr;
}

void TDCRegisterRoomUI::RefreshSelected() {
  const TDCMatchData* room = Selected();
  if (room == nullptr) return;
  joinedMembers->SetText(text::Format("{0}/{1}", room->JoinedMembers, kFull));
  joinedMembers->SetColor(room->JoinedMembers >= kFull ? kRed : kWhite);
  selectedRoom->SetText(Marked(*room, UIHelper::LocalHour(room->StartAt)));
  const bool runs = MayEnter(room->StartAt);
  explanation->SetText(runs ? texts::WarRuns() : texts::WarComes());
  actionName->SetText(text::Capitalize(runs ? texts::WarEnter() : texts::Register()));
}

void TDCRegisterRoomUI::Register() {
  const TDCMatchData* room = Selected();
  if (room == nullptr) return;
  if (room->JoinedMembers >= kFull) {
    return ShowMessage(texts::Register(), texts::WarRoomFull());
  }
  // Decided at the press: before the war starts `enter` is empty, and a successful registration
  // only closes the dialog.
  const auto enter = MayEnter(room->StartAt) ? enter_ : nullptr;
  // The id and `enter` are captured by value, because the room list may have been replaced by the
  // time the reply comes.
  NET_TDCRegister(room->MatchId, CloseOnSuccess(*this, [id = room->MatchId, enter] {
                    if (enter) enter(id);
                  }));
}
