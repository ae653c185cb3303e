#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>

#include "protocol/sync/sync_object.h"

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

class ChatStore;

// The client's single copy of the player's state. Only the server changes it (PlayerModel): screens
// that listen to a part hear once for each message. It is made anew for each login; what a screen
// still holds of the old one stays readable. Questions about it are functions in data/rules.
class PlayerState {
 public:
  PlayerState();
  ~PlayerState();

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

  models::Guild& GuildData() const;  // comes by its own replies, not by Sync
  ChatStore& Chat() const { return *chat_; }

  // What is kept beside the roots while this player plays: made when it is first asked for.
  template <class T>
  T& Part() const;

 protected:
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
  std::unique_ptr<ChatStore> chat_;

 private:
  mutable std::unordered_map<std::type_index, std::shared_ptr<void>> parts_;
};

// Who plays here. There always is one: an empty one until the first login.
PlayerState& Player();

template <class T>
T& PlayerState::Part() const {
  std::shared_ptr<void>& part = parts_[typeid(T)];
  if (!part) part = std::make_shared<T>();
  return *static_cast<T*>(part.get());
}
