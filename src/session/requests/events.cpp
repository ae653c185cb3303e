/*
 * Fetches the data of events, the arena and the wars and passes each answer to the live data. Keep
 * and Draw build the reply callbacks: both sync first and call the caller's function afterwards,
 * so that it finds the new data in place. Keep also makes or resets the session once the answer is
 * there, while the map requests prepare theirs before anything is sent. The lucky draw stands
 * apart, as it may check the cash and ask the player first.
 */
#include "session/requests/events.h"

#include "data/live/arena.h"
#include "data/live/binh_loan.h"
#include "data/live/chieu_hien.h"
#include "data/live/coloa.h"
#include "data/live/thanh_dam.h"
#include "messages/arena.h"
#include "messages/boss.h"
#include "messages/coloa_war.h"
#include "messages/events.h"
#include "messages/shops.h"
#include "messages/tile_war.h"
#include "models/arena.h"
#include "models/boss.h"
#include "texts/launch.h"

namespace {

// An event's data: begun anew when asked to, then filled from the answer. Who watches it goes on.
template <class Reply, class Session>
OnReply<Reply> Keep(Shared<Session>& (*session)(const PlayerState&),
                    void (*sync)(const Reply& reply), bool init, OnSuccess onResponse) {
  return [=, onResponse = std::move(onResponse)](const std::shared_ptr<Reply>& reply) {
    // Looked up when the answer arrives, not when the request leaves, so it is the session of the
    // player's present state. Being a reference, it lets a new session be stored there.
    Shared<Session>& kept = session(Player());
    // A refused answer neither makes nor resets a session here, yet it still reaches `sync`,
    // perhaps with no session made.
    if (reply->Success() && !kept) kept = Shared<Session>::Make();
    if (reply->Success() && init) kept->Reset();
    sync(*reply);
    if (onResponse) onResponse(reply->Success());
  };
}

// Unlike Keep, this touches no session itself. It passes on the shared pointer, so `sync` can hold
// on to the reply.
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
      Keep(live::ArenaSession, live::SyncArenaData, init, std::move(onResponse)));
}

void NET_FetchBinhLoan(int32_t version, OnSuccess onResponse, bool init) {
  Ask(BinhloanFetchDataRequest::Create(version),
      Keep(live::BinhLoanSession, live::SyncBinhLoanData, init, std::move(onResponse)));
}

void NET_FetchChieuHien(int32_t version, OnSuccess onResponse, bool init) {
  Ask(ChieuhienFetchDataRequest::Create(version),
      Keep(live::ChieuHienSession, live::SyncChieuHienData, init, std::move(onResponse)));
}

void NET_Get_TDCMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init) {
  // Takes effect before the server has answered, and stays so when it refuses. The last argument
  // is false for a fighter here and true for a guest in NET_ViewTDCMap.
  live::ThanhDam().SetupTDCMap(roomId, init, false);
  Ask(TdcGetMapRequest::Create(version, roomId), Draw(live::SyncTDCMap, std::move(onResponse)));
}

void NET_ViewTDCMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init) {
  live::ThanhDam().SetupTDCMap(roomId, init, true);
  Ask(ViewTdcRequest::Create(version, roomId), Draw(live::SyncTDCMap, std::move(onResponse)));
}

void NET_COLOA_GetMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init) {
  // Fighters and guests prepare the battle in the same way; only the request differs.
  live::CoLoa().SetupColoaBattle(roomId, init);
  Ask(ColoaGetMapRequest::Create(version, roomId),
      Draw(live::SyncCoLoaBattle, std::move(onResponse)));
}

void NET_COLOA_ViewMap(int32_t roomId, int32_t version, OnSuccess onResponse, bool init) {
  live::CoLoa().SetupColoaBattle(roomId, init);
  Ask(ViewColoaRequest::Create(version, roomId),
      Draw(live::SyncCoLoaBattle, std::move(onResponse)));
}

void NET_TDCFetchRooms(OnReply<TdcFetchRoomsResponse> onResponse, bool showLoading) {
  // The reply type is spelled out because the compiler can't deduce it from a lambda.
  Ask<TdcFetchRoomsResponse>(
      TdcFetchRoomsRequest::Create(),
      [onResponse = std::move(onResponse)](const std::shared_ptr<TdcFetchRoomsResponse>& reply) {
        live::SyncTDCRooms(*reply);
        if (onResponse) onResponse(reply);
      },
      {.showLoading = showLoading, .sync = false});
}

void NET_COLOA_FetchRegisteredData(OnSuccess onResponse, bool showLoading) {
  Ask(ColoaFetchRegisterDataRequest::Create(), Draw(live::SyncCoLoaRegister, std::move(onResponse)),
      {.showLoading = showLoading, .sync = false});
}

void NET_Jackpot(int32_t type, int32_t cash, OnReply<BuyJackpotResponse> onResponse, bool needCheck,
                 int32_t delayMiliseconds) {
  // A draw for 0 cash skips both the check and the question and is sent at once.
  if (needCheck && cash > 0) {
    if (!RequestSender::Get().CheckCash(cash)) {
      // Nothing is sent on this path, so no reply would ever call back; the null tells the caller
      // that the draw is off.
      if (onResponse) onResponse(nullptr);
      return;
    }
    // Once confirmed, the function calls itself with `needCheck` false, which passes over this
    // block and sends. With true it would come back to the question. A draw for 50 cash thus runs
    // through here twice, and only the second pass reaches Ask, with the delay first asked for.
    return RequestSender::Get().ConfirmCash(
        cash, BuyJackpotRequest::kCommand, texts::LuckyDrawTitle.id,
        [=] { NET_Jackpot(type, cash, onResponse, false, delayMiliseconds); });
  }
  Ask(BuyJackpotRequest::Create(type, cash), std::move(onResponse),
      {.delayMiliseconds = delayMiliseconds});
}
