/*
 * Holds the one current player and merges messages into its roots. Sync, Merge and the jackpot
 * broadcast all end in PublishTrackedData, through which listeners, the news teller among them,
 * hear of the changes. Renew replaces the whole player.
 */
#include "data/player/player_model.h"

#include "data/player/chat_store.h"
#include "data/player/news_teller.h"
#include "messages/chat.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/core/log.h"
#include "protocol/wire/field_writer.h"

namespace {

// Made at the first call. Nothing that runs in PlayerModel's constructor may ask for Player(),
// since the static would then be entered again while it is being initialised.
std::unique_ptr<PlayerModel>& Current() {
  static auto current = std::make_unique<PlayerModel>();
  return current;
}

}  // namespace

PlayerState& Player() {
  return *Current();
}
PlayerModel& PlayerModel::Instance() {
  return *Current();
}

// The new player is complete before the old one is destroyed. References to the old PlayerModel
// end here, so fetch Player() again afterwards.
PlayerModel& PlayerModel::Renew() {
  Current() = std::make_unique<PlayerModel>();
  return *Current();
}

PlayerState::PlayerState()
    : index_(Shared<models::Index>::Make()),
      game_(Shared<models::Game>::Make()),
      heroes_(Shared<models::Heroes>::Make()),
      inventory_(Shared<models::Inventory>::Make()),
      castle_(Shared<models::Castle>::Make()),
      battle_(Shared<models::Battle>::Make()),
      activity_(Shared<models::Activity>::Make()),
      inbox_(Shared<models::Inbox>::Make()),
      msg_(Shared<models::MSG>::Make()),
      communication_(Shared<models::Communication>::Make()),
      trade_(Shared<models::Trade>::Make()),
      price_(Shared<models::Price>::Make()),
      guild_data_(Shared<models::Guild>::Make()) {
  // The chat store is given the activity root, so this has to come after activity_ is made.
  chat_ = std::make_unique<ChatStore>(*activity_);
}
// Defined here, where ChatStore is a complete type, as its unique_ptr needs for deletion. The same
// holds for NewsTeller below.
PlayerState::~PlayerState() = default;

// The bases are built first, so the teller can already subscribe to the roots.
PlayerModel::PlayerModel() : news_(std::make_unique<NewsTeller>(*this)) {}

PlayerModel::~PlayerModel() = default;

models::Index& PlayerState::Index() const {
  return *index_;
}
models::Game& PlayerState::Game() const {
  return *game_;
}
models::Heroes& PlayerState::Heroes() const {
  return *heroes_;
}
models::Inventory& PlayerState::Inventory() const {
  return *inventory_;
}
models::Castle& PlayerState::Castle() const {
  return *castle_;
}
models::Battle& PlayerState::Battle() const {
  return *battle_;
}
models::Activity& PlayerState::Activity() const {
  return *activity_;
}
models::Inbox& PlayerState::Inbox() const {
  return *inbox_;
}
models::MSG& PlayerState::Msg() const {
  return *msg_;
}
models::Communication& PlayerState::Communication() const {
  return *communication_;
}
models::Trade& PlayerState::Trade() const {
  return *trade_;
}
models::Price& PlayerState::Price() const {
  return *price_;
}
models::Guild& PlayerState::GuildData() const {
  return *guild_data_;
}

void PlayerModel::Sync(const MsgReceiveResponse& msg) {
  // Read before merging, to notice below that the guild was left: 42 to 0 clears its data, 42 to
  // 43 does not.
  const int guild = Communication().GuildId();
  const MsgDecode& fields = msg.NetMsg->MsgData;
  std::exception_ptr failure;
  const auto merge = [&](auto& root) {
    // A root that the message doesn't carry stays as it is.
    if (!fields.ContainKey(root.ROOT)) return;
    try {
      root.Sync(fields.getObject(root.ROOT), this);
    } catch (const std::exception& error) {
      logging::Error("Player", "command {}: the part {} can't be read: {}", msg.NetMsg->MsgCmd,
                     root.ROOT, error.what());
      if (!failure) failure = std::current_exception();
    }
  };
  merge(*index_);
  merge(*game_);
  merge(*heroes_);
  merge(*inventory_);
  merge(*castle_);
  merge(*battle_);
  merge(*activity_);
  merge(*inbox_);
  merge(*msg_);
  merge(*communication_);
  merge(*trade_);
  merge(*price_);
  // Reached even after a failure, so that listeners hear of the roots that were read. It runs
  // before the guild's data is cleared, so they may still see the old guild.
  PublishTrackedData();
  if (guild > 0 && Communication().GuildId() == 0) QuitQuild();
  // Last, so that a bad root prevents neither the publishing nor the clearing above.
  if (failure) std::rethrow_exception(failure);
}

// Holds back the news alone; tracking listeners are told as usual during the load.
void PlayerModel::RoleLoadWillBegin() {
  news_->Pause();
}
void PlayerModel::RoleLoadDidFinish() {
  news_->Begin();
}

void PlayerModel::Merge(SyncClientObject& part, const wire::Value& data) {
  part.Sync(data, this);
  PublishTrackedData();
}

void PlayerModel::SyncGuildData(const wire::Value& guild) {
  if (!guild.IsNone()) Merge(*guild_data_, guild);
}

// Publishes nothing itself.
void PlayerModel::QuitQuild() {
  guild_data_->Reset();
  chat_->ClearChat(ChatStore::CHAT_CHANNEL_GUILD);
}

// Wraps the cash as an activity root with a jackpot inside, the shape Sync would merge. Going
// through Merge lets the news teller see a fall of the prize. A response without success changes
// nothing.
void PlayerModel::ReceiveJackpotBroadcast(const BroadcastJackpotResponse& response) {
  if (!response.Success()) return;
  wire::FieldWriter jackpot, activity;
  jackpot.Int(models::Jackpot::KEY_CUR_CASH_REWARD, response.Cash);
  activity.Block(models::Activity::KEY_JACKPOT, jackpot.View());
  Merge(*activity_, wire::Value(activity.View()));
}
