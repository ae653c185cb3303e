#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>

#include "data/player/model_tracker.h"
#include "data/player/player.h"

namespace models {
class Activity;
class Battle;
class Castle;
class Communication;
class Game;
class Guild;
class Heroes;
class Inbox;
class Index;
class Inventory;
class MSG;
class Price;
class Trade;
}  // namespace models

class BroadcastJackpotResponse;
class ChatStore;
class MsgReceiveResponse;
class NewsTeller;

// The client's single copy of the player's state. Only the server changes it: messages are merged
// by Sync, and screens that listen to a part hear once for each message. It is made anew for each
// login; what a screen still holds of the old one stays readable. Questions about it are functions
// in data/rules.
class PlayerModel : public ModelTracker {
 public:
  PlayerModel();
  ~PlayerModel() override;

  static PlayerModel& Renew();  // from now on, Player() is a new one

  // The roots, one for each part of the state.
  models::Index& Index() const;
  models::Game& Game() const;
  models::Heroes& Heroes() const;
  models::Inventory& Inventory() const;
  models::Castle& Castle() const;
  models::Battle& Battle() const;
  models::Activity& Activity() const;
  models::Inbox& Inbox() const;
  models::MSG& Msg() const;
  models::Communication& Communication() const;
  models::Trade& Trade() const;
  models::Price& Price() const;

  // Merges the roots that a message carries, then tells the listeners. A root that can't be read
  // holds back none of the others; the first such failure is thrown at the end.
  void Sync(const MsgReceiveResponse& msg);

  // Around the state as a whole, at each login and after a lost connection: what has changed in
  // between is no news.
  void RoleLoadWillBegin();
  void RoleLoadDidFinish();

  // The player's guild comes by replies of its own.
  models::Guild& GuildData() const;
  void SyncGuildData(const wire::Value& guild);
  void QuitQuild();

  // What is kept beside the roots while this player plays: made when it is first asked for, and
  // merged from replies of its own.
  template <class T>
  T& Part() const;
  void Merge(SyncClientObject& part, const wire::Value& data);

  ChatStore& Chat() const { return *chat_; }

  // The great prize is told by the chat's server, too.
  void ReceiveJackpotBroadcast(const BroadcastJackpotResponse& response);

 private:
  Shared<models::Index> index_;
  Shared<models::Game> game_;
  Shared<models::Heroes> heroes_;
  Shared<models::Inventory> inventory_;
  Shared<models::Castle> castle_;
  Shared<models::Battle> battle_;
  Shared<models::Activity> activity_;
  Shared<models::Inbox> inbox_;
  Shared<models::MSG> msg_;
  Shared<models::Communication> communication_;
  Shared<models::Trade> trade_;
  Shared<models::Price> price_;
  Shared<models::Guild> guild_data_;
  mutable std::unordered_map<std::type_index, std::shared_ptr<void>> parts_;
  std::unique_ptr<ChatStore> chat_;
  std::unique_ptr<NewsTeller> news_;
};

template <class T>
T& PlayerModel::Part() const {
  std::shared_ptr<void>& part = parts_[typeid(T)];
  if (!part) part = std::make_shared<T>();
  return *static_cast<T*>(part.get());
}
