/*
 * Keeps the state of the CoLoa war within the player's state. SetupColoaBattle prepares an object
 * and a room number, then SyncCoLoaBattle merges map answers into that object; registration data
 * takes its own path and raises an event.
 */
#include "data/live/coloa.h"

#include "data/live/notes.h"
#include "data/player/player_model.h"
#include "messages/coloa_war.h"
#include "models/battle.h"
#include "models/coloa_war.h"
#include "models/guild.h"
#include "models/tile_war.h"

bool CoLoaRegisterData::HasOwnGuild() const {
  const int32_t own = Player().Communication().GuildId();
  // An own id of 0 or less means no guild, and must not match anything.
  if (!Data || own <= 0) return false;
  return (Data->OwnerGuild && Data->OwnerGuild->Id() == own) ||
         Data->RegisterGuilds->Find(
             [own](const models::Guild& guild) { return guild.Id() == own; });
}

namespace live {

void CoLoaWar::SetupColoaBattle(int roomId, bool init) {
  if (init) CoLoaBattleData = Shared<models::CoLoaSession>::Make();
  CoLoaBattleId = roomId;
  // Texts of the battle shown before must not appear in this one.
  CoLoaBattleNofityMsgs.clear();
}

size_t CoLoaWar::PopCoLoaWarNotifyMessage(std::string& msg) {
  return TakeOldest(CoLoaBattleNofityMsgs, msg);
}

CoLoaWar& CoLoa(const PlayerState& player) {
  return player.Part<CoLoaWar>();
}

void SyncCoLoaBattle(const std::shared_ptr<ColoaGetMapResponse>& reply) {
  CoLoaWar& war = CoLoa();
  if (!reply->Success() || !war.CoLoaBattleData) return;
  // Who comes for the first time has asked for room 0, and been told which one is his.
  if (war.CoLoaBattleId <= 0) war.CoLoaBattleId = Player().Battle().Coloa().RoomId();
  war.CoLoaMoveInfo = reply;
  PlayerModel::Instance().Merge(*war.CoLoaBattleData, reply->Map);
}

void SyncCoLoaRegister(const std::shared_ptr<ColoaFetchRegisterDataResponse>& reply) {
  if (!reply->Success()) return;
  CoLoaRegisterData& known = CoLoa().CoLoaRegister;
  // Stored before the event is raised, so that listeners read the new answer.
  known.Data = reply;
  known.changed();
}

}  // namespace live
