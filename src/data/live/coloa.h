#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string>

#include "data/player/player.h"
#include "models/forward/coloa_war.h"
#include "platform/core/event.h"
#include "protocol/sync/sync_object.h"

class ColoaFetchRegisterDataResponse;
class ColoaGetMapResponse;

// The last registration data of the CoLoa war.
struct CoLoaRegisterData {
  std::shared_ptr<const ColoaFetchRegisterDataResponse> Data;  // none until it is fetched
  bool HasOwnGuild() const;  // whether the player's guild fights, on either side
  Event<> changed;
};

namespace live {

// The CoLoa war: who holds the castle, who will fight, and the battle on show.
struct CoLoaWar {
  int CoLoaFlagIcon = 0;
  CoLoaRegisterData CoLoaRegister;
  Shared<models::CoLoaSession> CoLoaBattleData;
  int CoLoaBattleId = 0;
  std::shared_ptr<const ColoaGetMapResponse> CoLoaMoveInfo;
  std::deque<std::string> CoLoaBattleNofityMsgs;

  // Call it before you ask for the map of a battle; `init` forgets the last one.
  void SetupColoaBattle(int roomId, bool init);
  // Takes the oldest text; returns how many are left.
  size_t PopCoLoaWarNotifyMessage(std::string& msg);
};
CoLoaWar& CoLoa(const PlayerState& player = Player());

void SyncCoLoaBattle(const std::shared_ptr<ColoaGetMapResponse>& reply);
void SyncCoLoaRegister(const std::shared_ptr<ColoaFetchRegisterDataResponse>& reply);

}  // namespace live
