/*
 * Connects the tile battle interface to the network calls of one war. State reads the battle from
 * the player's data, and the other methods pass their arguments on to one request each. Nothing is
 * cached or checked here, and the caller's callback is moved into the request, so replies go
 * straight to it.
 */
#include "wars/thanhdam/tdc_battle_data_source.h"

#include "calls/tile_war.h"
#include "data/player/player.h"

const models::TileBattle& TDCBattleDataSource::State() const {
  // Reads from the player given to the constructor, not from the global Player().
  return player_.Battle().Tdc();
}

void TDCBattleDataSource::PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) {
  NET_TileBattlePullScript(scriptId, roomId, std::move(onResponse));
}
void TDCBattleDataSource::SetupBattleForce(int32_t roomId, const ForceData& forcesData,
                                           OnSuccess onResponse) {
  NET_SetupTileBattleForce(roomId, forcesData, std::move(onResponse));
}
void TDCBattleDataSource::UseItem(int32_t itemId, const std::vector<int32_t>& options,
                                  OnSuccess onResponse) {
  NET_TileBattleUseItem(itemId, options, std::move(onResponse));
}
void TDCBattleDataSource::PullTop(int32_t roomId, int32_t guildId, int32_t version,
                                  OnReply<TdcPullTopResponse> onResponse) {
  NET_TileBattlePullTop(roomId, guildId, version, std::move(onResponse));
}
void TDCBattleDataSource::GetTile(int32_t roomId, int32_t tileId, int64_t version,
                                  OnReply<TdcGetTileResponse> onResponse) {
  // The interface carries versions in 64 bits and this request in 32, hence the cast.
  NET_TileBattleGetTile(roomId, tileId, static_cast<int32_t>(version), std::move(onResponse));
}
void TDCBattleDataSource::MoveTile(int32_t roomId, int32_t tileId, bool isSkip, int32_t skipCash,
                                   OnReply<TdcMoveResponse> onResponse) {
  // isSkip and skipCash go together: TileBattleUI sends true with 0 cash when the wait is paid in
  // gold, and false with 0 for a plain move.
  NET_TileBattleMoveTile(roomId, tileId, isSkip, skipCash, std::move(onResponse));
}
void TDCBattleDataSource::BuyItem(int32_t shopId, int32_t quantity, int32_t cash,
                                  OnBought onResponse) {
  NET_TileBattleBuyItem(shopId, quantity, cash, std::move(onResponse));
}
void TDCBattleDataSource::MakeMission(int32_t roomId, int32_t missionId, int32_t tileId,
                                      OnSuccess onResponse) {
  // All three ids are int32_t, so a swapped pair would still compile.
  NET_TileBattleMakeMission(roomId, missionId, tileId, std::move(onResponse));
}
