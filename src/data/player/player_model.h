#pragma once

#include <deque>
#include <memory>
#include <string>
#include <unordered_map>

#include "data/player/chat_store.h"
#include "data/player/model_tracker.h"
#include "data/player/player_settings.h"
#include "data/player/server_clock.h"
#include "models/forward.h"

class ColoaGetMapResponse;
class MsgReceiveResponse;
struct CoLoaRegisterData;
struct TDCMatchesData;

// The client's single copy of the player's state. Only the server changes it: messages are merged
// by Sync, and screens that listen to a part hear once for each message. It is made anew each time
// the game connects; what a screen still holds of the old one stays readable.
class PlayerModel : public ServerClock,
                    public PlayerSettings,
                    public ChatStore,
                    public ModelTracker {
 public:
  PlayerModel();
  ~PlayerModel() override;

  // The one in use. There always is one: an empty one until the first login.
  static PlayerModel& Instance();
  static PlayerModel& Renew();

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

  // What comes by replies of its own. Each replaces or fills its object, then tells the listeners.
  models::Guild& GuildData() const;
  void SyncGuildData(const wire::Value& guild);
  void QuitQuild();

  Shared<models::ChieuHienSession> ChieuHienSession;
  void SyncChieuHienSession(const wire::Value& session);
  Shared<models::BossBinhLoanSession> BinhLoanSession;
  void SyncBinhLoanSession(const wire::Value& session);

  // The ThanhDam war: the room on show.
  void SetupTDCMap(int roomId, bool init, bool viewOnly);
  void SyncTDCMap(const wire::Value& data);
  Shared<models::TileMap> MapTDC;
  int TDCRoomId = 0;
  bool IsViewTDC = false;
  std::shared_ptr<TDCMatchesData> TDCMatchInfo;
  std::deque<std::string> TDCNofityMsgs;
  size_t PopTDCNotifyMessage(std::string& msg) { return PopMessage(TDCNofityMsgs, msg); }

  // The CoLoa war: the battle on show.
  void SetupColoaBattle(int roomId, bool init);
  void SyncCoLoaBattle(std::shared_ptr<const ColoaGetMapResponse> fetchResponse);
  Shared<models::CoLoaSession> CoLoaBattleData;
  int CoLoaBattleId = 0;
  int CoLoaFlagIcon = 0;
  std::shared_ptr<CoLoaRegisterData> CoLoaRegister;
  std::shared_ptr<const ColoaGetMapResponse> CoLoaMoveInfo;
  std::deque<std::string> CoLoaBattleNofityMsgs;
  size_t PopCoLoaWarNotifyMessage(std::string& msg) {
    return PopMessage(CoLoaBattleNofityMsgs, msg);
  }

  // Fighting scripts that were fetched, by id.
  using Scripts = std::unordered_map<int, Shared<models::FightingScript>>;
  Scripts FightingScripts, TDC_FightingScripts, CoLoa_FightingScripts, BinhLoan_FightingScripts;

  int BigJackpotCash = 0;
  void ReceiveJackpotBroadcast(const BroadcastJackpotResponse& response);

  bool IsInBlackList(std::string_view userId) const override;

 private:
  // Takes the oldest text; the number of those left.
  static size_t PopMessage(std::deque<std::string>& messages, std::string& msg);
  void SyncOne(SyncClientObject& object, const wire::Value& data);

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
};
