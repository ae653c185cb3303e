#pragma once

#include <memory>

#include "data/player/model_tracker.h"
#include "data/player/player.h"

class BroadcastJackpotResponse;
class MsgReceiveResponse;
class NewsTeller;

// Merges what the servers tell into the player's state, and tells those who listen to it.
class PlayerModel : public PlayerState, public ModelTracker {
 public:
  PlayerModel();
  ~PlayerModel() override;

  static PlayerModel& Instance();  // Player()
  static PlayerModel& Renew();     // from now on, Player() is a new one

  // Merges the roots that a message carries, then tells the listeners. A root that can't be read
  // holds back none of the others; the first such failure is thrown at the end.
  void Sync(const MsgReceiveResponse& msg);
  // Merges data of a reply into one part of the state.
  void Merge(SyncClientObject& part, const wire::Value& data);
  void SyncGuildData(const wire::Value& guild);
  void QuitQuild();

  // Between the two the whole state is told, at each login and after a lost connection: what has
  // changed then is no news.
  void RoleLoadWillBegin();
  void RoleLoadDidFinish();

  // The chat server tells of the great prize.
  void ReceiveJackpotBroadcast(const BroadcastJackpotResponse& response);

 private:
  std::unique_ptr<NewsTeller> news_;
};
