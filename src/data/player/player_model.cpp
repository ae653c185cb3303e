#include "data/player/player_model.h"

#include "messages/chat.h"
#include "messages/coloa_war.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/boss.h"
#include "models/city.h"
#include "models/coloa_war.h"
#include "models/events.h"
#include "models/fights.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"
#include "models/tile_war.h"
#include "platform/core/log.h"

namespace {

std::unique_ptr<PlayerModel>& Current() {
  static auto current = std::make_unique<PlayerModel>();
  return current;
}

// The events whose numbers have names from the start. The server's data lands in these views.
template <class Event>
void AddView(models::Activity& activity, int id) {
  activity.Events().Add(id, Shared<Event>::Make());
}

}  // namespace

PlayerModel& PlayerModel::Instance() {
  return *Current();
}

PlayerModel& PlayerModel::Renew() {
  Current() = std::make_unique<PlayerModel>();
  return *Current();
}

PlayerModel::PlayerModel()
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
  AddView<models::EventNewBie>(*activity_, 1);
  AddView<models::Event7Days>(*activity_, 2);
  AddView<models::EventWeek>(*activity_, 3);
  AddView<models::EventVip>(*activity_, 4);
  AddView<models::EventFirstPurchase>(*activity_, 5);
  AddView<models::EventGoldEquip>(*activity_, 6);
  AddView<models::Event30Days>(*activity_, 7);
  AddView<models::EventChieuHien>(*activity_, 14);
  AddView<models::EventGoldenTime>(*activity_, 15);
  for (int id = 8; id <= 13; ++id) AddView<models::EventLevel>(*activity_, id);
  AddView<models::EventGoldEquip>(*activity_, 34);
  SubscribeTrackingListener(activity_->Jackpot(), nullptr, [this](const auto&, const auto&) {
    BigJackpotCash = Activity().Jackpot().CurCashReward();
  });
  SetupChat();
}

PlayerModel::~PlayerModel() = default;

models::Index& PlayerModel::Index() const {
  return *index_;
}
models::Game& PlayerModel::Game() const {
  return *game_;
}
models::Heroes& PlayerModel::Heroes() const {
  return *heroes_;
}
models::Inventory& PlayerModel::Inventory() const {
  return *inventory_;
}
models::Castle& PlayerModel::Castle() const {
  return *castle_;
}
models::Battle& PlayerModel::Battle() const {
  return *battle_;
}
models::Activity& PlayerModel::Activity() const {
  return *activity_;
}
models::Inbox& PlayerModel::Inbox() const {
  return *inbox_;
}
models::MSG& PlayerModel::Msg() const {
  return *msg_;
}
models::Communication& PlayerModel::Communication() const {
  return *communication_;
}
models::Trade& PlayerModel::Trade() const {
  return *trade_;
}
models::Price& PlayerModel::Price() const {
  return *price_;
}
models::Guild& PlayerModel::GuildData() const {
  return *guild_data_;
}

void PlayerModel::Sync(const MsgReceiveResponse& msg) {
  const int guild = Communication().GuildId();
  const MsgDecode& fields = msg.NetMsg->MsgData;
  std::exception_ptr failure;
  const auto merge = [&](auto& root) {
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
  PublishTrackedData();
  if (guild > 0 && Communication().GuildId() == 0) QuitQuild();
  if (failure) std::rethrow_exception(failure);
}

void PlayerModel::SyncOne(SyncClientObject& object, const wire::Value& data) {
  object.Sync(data, this);
  PublishTrackedData();
}

void PlayerModel::SyncGuildData(const wire::Value& guild) {
  if (!guild.IsNone()) SyncOne(*guild_data_, guild);
}

void PlayerModel::QuitQuild() {
  guild_data_->Reset();
  ClearChat(CHAT_CHANNEL_GUILD);
}

void PlayerModel::SyncChieuHienSession(const wire::Value& session) {
  SyncOne(*ChieuHienSession, session);
}
void PlayerModel::SyncBinhLoanSession(const wire::Value& session) {
  SyncOne(*BinhLoanSession, session);
}
void PlayerModel::SyncArenaSession(const wire::Value& session) {
  SyncOne(*ArenaSession, session);
}
void PlayerModel::SyncTDCMap(const wire::Value& data) {
  SyncOne(*MapTDC, data);
}

void PlayerModel::SetupTDCMap(int roomId, bool init, bool viewOnly) {
  if (init) MapTDC = Shared<models::TileMap>::Make();
  TDCRoomId = roomId;
  IsViewTDC = viewOnly;
  TDCNofityMsgs.clear();
}

void PlayerModel::SetupColoaBattle(int roomId, bool init) {
  if (init) CoLoaBattleData = Shared<models::CoLoaSession>::Make();
  CoLoaBattleId = roomId;
  CoLoaBattleNofityMsgs.clear();
}

void PlayerModel::SyncCoLoaBattle(std::shared_ptr<const ColoaGetMapResponse> fetchResponse) {
  CoLoaBattleData->Sync(fetchResponse->Map, this);
  CoLoaMoveInfo = std::move(fetchResponse);
  PublishTrackedData();
}

size_t PlayerModel::PopMessage(std::deque<std::string>& messages, std::string& msg) {
  msg.clear();
  if (messages.empty()) return 0;
  msg = std::move(messages.front());
  messages.pop_front();
  return messages.size();
}

void PlayerModel::ReceiveJackpotBroadcast(const BroadcastJackpotResponse& response) {
  if (response.Success()) BigJackpotCash = response.Cash;
}

bool PlayerModel::IsInBlackList(std::string_view userId) const {
  const auto& listed = Activity().BlackList();  // id, name, id, name
  for (size_t i = 0; i < listed.size(); i += 2) {
    if (listed[i].Value() == userId) return true;
  }
  return false;
}
