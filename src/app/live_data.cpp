/*
 * Carries the answers about arena, events and wars into the one PlayerModel that the screens read.
 * Each function first checks that the server agreed. Those for arena, events and battle maps then
 * update a session or map only if the model already holds one, while the room list and the
 * register data are created on their first answer.
 */
#include "app/live_data.h"

#include "data/player/player_model.h"
#include "messages/arena.h"
#include "messages/boss.h"
#include "messages/coloa_war.h"
#include "messages/events.h"
#include "messages/tile_war.h"
#include "models/arena.h"
#include "models/boss.h"
#include "models/coloa_war.h"
#include "models/tile_war.h"

namespace live_data {

void SyncArenaData(const ArenaFetchDataResponse& reply) {
  PlayerModel& player = PlayerModel::Instance();
  // The session must already exist, since an answer can come after its screen has gone. A
  // successful answer may also carry no data, and then the session stays as it was.
  if (reply.Success() && player.ArenaSession && !reply.Data.IsNone()) {
    player.SyncArenaSession(reply.Data);
  }
}

void SyncBinhLoanData(const BinhloanFetchDataResponse& reply) {
  PlayerModel& player = PlayerModel::Instance();
  if (reply.Success() && player.BinhLoanSession) player.SyncBinhLoanSession(reply.Data);
}

void SyncChieuHienData(const ChieuhienFetchDataResponse& reply) {
  PlayerModel& player = PlayerModel::Instance();
  if (reply.Success() && player.ChieuHienSession) player.SyncChieuHienSession(reply.Data);
}

void SyncTDCRooms(const TdcFetchRoomsResponse& reply) {
  if (!reply.Success()) return;
  auto& rooms = PlayerModel::Instance().TDCMatchInfo;
  // Made once and then updated in place, so those who hold the shared object see the new rooms as
  // well.
  if (!rooms) rooms = std::make_shared<TDCMatchesData>();
  // The lists are copied out of the message, so the model does not depend on the message's own
  // lists.
  rooms->Sync(reply.NumOfMembers->CopyValues(), reply.NumOfTime->CopyValues());
}

void SyncTDCMap(const std::shared_ptr<TdcGetMapResponse>& reply) {
  PlayerModel& player = PlayerModel::Instance();
  // The map is passed on from inside the reply, whereas SyncCoLoaBattle hands over the whole
  // reply.
  if (reply->Success() && player.MapTDC) player.SyncTDCMap(reply->Map);
}

void SyncCoLoaBattle(const std::shared_ptr<ColoaGetMapResponse>& reply) {
  PlayerModel& player = PlayerModel::Instance();
  if (reply->Success() && player.CoLoaBattleData) player.SyncCoLoaBattle(reply);
}

void SyncCoLoaRegister(const std::shared_ptr<ColoaFetchRegisterDataResponse>& reply) {
  if (!reply->Success()) return;
  auto& data = PlayerModel::Instance().CoLoaRegister;
  if (!data) data = std::make_shared<CoLoaRegisterData>();
  // The reply itself is kept, which is why it comes as a shared pointer.
  data->Data = reply;
  // Raised after the new data is in place: a reader that compares the number with the one it saw
  // last finds the change and the data together.
  ++data->Version;
}

}  // namespace live_data
