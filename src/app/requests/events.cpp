/*
 * Fetches the state of the events and war maps and buys jackpot draws. An event's session is made
 * when its answer comes, in Keep, while a war map is set up for its room before the request is
 * sent and then filled through Draw. Either way the data is synced before `onResponse` runs, so
 * the caller finds it in the model.
 */
#include "app/requests/events.h"

#include "app/live_data.h"
#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "messages/arena.h"
#include "messages/boss.h"
#include "messages/coloa_war.h"
#include "messages/events.h"
#include "messages/shops.h"
#include "messages/tile_war.h"
#include "models/arena.h"
#include "models/boss.h"

namespace {

// An event's data: made anew when asked to or when there is none, then filled from the answer.
template <class Reply, class Session>
OnReply<Reply> Keep(Shared<Session> PlayerModel::* session, void (*sync)(const Reply& reply),
                    bool init, OnSuccess onResponse) {
  // The session is named by a member pointer and looked up when the answer comes, so the one
  // filled is the one the model holds then, not the one it held when asking.
  return [=, onResponse = std::move(onResponse)](const std::shared_ptr<Reply>& reply) {
    Shared<Session>& kept = PlayerModel::Instance().*session;
    // A refused answer doesn't replace what is there. On success, `init` makes a new session even
    // over an old one; without `init` an existing one stays the same object and is only filled.
    if (reply->Success() && (init || !kept)) kept = Shared<Session>::Make();
    sync(*reply);
    if (onResponse) onResponse(reply->Success());
  };
}

// For data whose place in the model isn't made here. Unlike Keep it hands `sync` the shared
// pointer itself, not just the reply.
template <class Reply>
OnReply<Reply> Draw(void (*sync)(const std::shared_ptr<Reply>& reply), OnSuccess onResponse) {
  return [=, onResponse = std::move(onResponse)](const std::shared_ptr<Reply>& reply) {
    sync(reply);
    if (onResponse) onResponse(reply->Success());
  };
}

}  // namespace

void NET_FetchArena(int32_t version, OnSuccess onResponse, bool init) {
  Ask(ArenaFetchDataRequest::Create(version),
      Keep(&PlayerModel::ArenaSession, live_data::SyncArenaData, init, std::move(onResponse)));
}

void NET_FetchBinhLoan(int32_t version, OnSuccess onResponse, bool init) {
  Ask(BinhloanFetchDataRequest::Create(version),
      Keep(&PlayerModel::BinhLoanSession, live_data::SyncBinhLoanData, init,
           std::move(onResponse)));
}

void NET_FetchChieuHien(int32_t version, OnSuccess onResponse, bool init) {
  Ask(ChieuhienFetchDataRequest::Create(version),
      Keep(&PlayerModel::ChieuHienSession, live_data::SyncChieuHienData, init,
           std::move(onResponse)));
}

void NET_Get_TDCMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init) {
  // Set up before asking, so that the answer finds the room it belongs to. The last argument is
  // false here and true in NET_ViewTDCMap, which only looks on.
  PlayerModel::Instance().SetupTDCMap(roomId, init, false);
  Ask(TdcGetMapRequest::Create(version, roomId),
      Draw(live_data::SyncTDCMap, std::move(onResponse)));
}

void NET_ViewTDCMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init) {
  PlayerModel::Instance().SetupTDCMap(roomId, init, true);
  Ask(ViewTdcRequest::Create(version, roomId), Draw(live_data::SyncTDCMap, std::move(onResponse)));
}

void NET_COLOA_GetMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init) {
  // Takes no flag for looking on: NET_COLOA_ViewMap sets up the same way and differs only in the
  // request it sends.
  PlayerModel::Instance().SetupColoaBattle(roomId, init);
  Ask(ColoaGetMapRequest::Create(version, roomId),
      Draw(live_data::SyncCoLoaBattle, std::move(onResponse)));
}

void NET_COLOA_ViewMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init) {
  PlayerModel::Instance().SetupColoaBattle(roomId, init);
  Ask(ViewColoaRequest::Create(version, roomId),
      Draw(live_data::SyncCoLoaBattle, std::move(onResponse)));
}

void NET_TDCFetchRooms(OnReply<TdcFetchRoomsResponse> onResponse, bool showLoading) {
  Ask<TdcFetchRoomsResponse>(
      TdcFetchRoomsRequest::Create(),
      [onResponse = std::move(onResponse)](const std::shared_ptr<TdcFetchRoomsResponse>& reply) {
        // Synced first, as in Draw, which doesn't fit here because this caller wants the whole
        // reply rather than its success.
        live_data::SyncTDCRooms(*reply);
        if (onResponse) onResponse(reply);
      },
      {.showLoading = showLoading, .sync = false});
}

void NET_COLOA_FetchRegisteredData(OnSuccess onResponse, bool showLoading) {
  Ask(ColoaFetchRegisterDataRequest::Create(),
      Draw(live_data::SyncCoLoaRegister, std::move(onResponse)),
      {.showLoading = showLoading, .sync = false});
}

// Runs twice where cash has to be confirmed. With `cash` 50 and `needCheck` true, the first call
// checks and asks the player, and the confirmation calls again with `needCheck` false, which sends
// the request. With `cash` 0 it is sent at once.
void NET_Jackpot(int32_t type, int32_t cash, int32_t delayMiliseconds,
                 OnReply<BuyJackpotResponse> onResponse, bool needCheck) {
  if (needCheck && cash > 0) {
    if (!RequestRoad::Get().CheckCash(cash)) {
      // A failed cash check is told as a null reply, so a handler has to test the pointer before
      // it reads from it.
      if (onResponse) onResponse(nullptr);
      return;
    }
    return RequestRoad::Get().ConfirmCash(
        cash, BuyJackpotRequest::kCommand, texts::LuckyDrawTitle.id,
        [=] { NET_Jackpot(type, cash, delayMiliseconds, onResponse, false); });
  }
  Ask(BuyJackpotRequest::Create(type, cash), std::move(onResponse),
      {.delayMiliseconds = delayMiliseconds});
}
