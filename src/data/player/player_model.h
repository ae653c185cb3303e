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
class ColoaFetchRegisterDataResponse;

// The rooms of the ThanhDam war, by their start.
struct TDCMatchData {
  int32_t JoinedMembers = 0;
  int64_t StartAt = 0;
  int32_t MatchId = 0;  // its place in the server's lists
};
struct TDCMatchesData {
  int32_t Version = 0;  // another number for every new list
  std::vector<TDCMatchData> Matches;
  void Sync(const std::vector<int64_t>& members, const std::vector<int64_t>& start);
};

// The last registration data of the CoLoa war.
struct CoLoaRegisterData {
  int32_t Version = 0;
  std::shared_ptr<const ColoaFetchRegisterDataResponse> Data;
};

// The client's single copy of the player's state. Only the server changes it: messages are merged
// by Sync, and screens that listen to a part hear once for each message. It is made anew for each
// login; what a screen still holds of the old one stays readable.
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

  // Lines that the game writes for the player to the world's chat wait until then, by the device's
  // clock.
  static inline int64_t sNextValidChatWorldAt = 0;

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
  Shared<models::ArenaSession> ArenaSession;
  void SyncArenaSession(const wire::Value& session);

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
  std::shared_ptr<CoLoaRegisterData> CoLoaRegister;  // none until it was first asked for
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

  // --- Questions about the state; their answers are in player/questions_*.cpp ---

  // Features and troops.
  bool IsGameFeatureLocked(int32_t feature) const;
  int32_t GetTroopSize() const;
  int32_t AttackForceFormationIndex() const;  // the attack formation last used on this device
  const SyncMapObject<models::FormationTroop>& GetSelectedDenfendForce() const;
  const SyncMapObject<models::FormationTroop>& GetPVPForce(int32_t forceIdx) const;
  bool IsHeroInDefense(int32_t heroId) const;
  const models::Hero* GetHero(int32_t id) const;
  bool HasHero(int32_t id) const { return GetHero(id) != nullptr; }

  // Stock. Resources by their ids in ResourceTypeInfo; 0 for what such a question does not cover.
  int64_t GetResource(int32_t resourceType) const;
  int64_t GetMaxResource(int32_t resourceType) const;
  int64_t GetResourceAvailable(int32_t resourceType) const;  // what can be spent in dialogs
  int64_t GetMilitaryEquip(int32_t soldierType) const;
  int32_t GetItemCount(int32_t itemId) const;
  int32_t GetGemCount(int32_t gemId) const;
  int32_t GetHeroCardCount(int32_t heroId) const;
  int32_t NumItemSlots() const;
  int32_t NumGemSlots() const;
  const models::Attributes* GetEquipAttributes(int32_t equipId) const;
  const models::Equip* GetEquip(int32_t id, int32_t heroId) const;  // hero 0: the inventory
  int32_t GetPrice(int32_t priceId) const;

  // Production, upgrades, research.
  int64_t RealTurns() const;
  bool IsNotifyRecruitSoldiers() const;
  void FillUpgradingIds(std::vector<int32_t>& buildingIds) const;
  int32_t AvailableUpgradeSlot() const;
  bool IsReseached(int32_t researchId) const;
  int64_t ResearchingTime(int32_t researchId) const;  // its end; 0 when it does not run
  bool IsResearching(int32_t researchId) const { return ResearchingTime(researchId) > 0; }
  void FillResearchingIds(std::vector<int32_t>& researchingIds) const;
  int32_t AvailableResearchSlot() const;
  int32_t ResearchingId(int32_t posId) const;
  int32_t ResearchLevel(int32_t pos) const;  // -1: locked
  int32_t GetReserchEffect(int32_t effectId) const;
  int32_t GetVIPBonus(int32_t bonusId) const;

  // Others: friends, guild, arena.
  bool IsFriend(std::string_view userId) const;
  bool IsStudentOrTeacher(std::string_view userId) const;
  bool IsSentGuildRequest(int32_t guildId) const;
  bool IsDelayQuestsUnlocked(int32_t questLine) const;
  int32_t GetDailyBoughtGuildItem(int32_t itemId) const;
  int32_t GetDailyBoughtArenaItem(int32_t itemId) const;
  int32_t FindVotedRound(std::string_view warriorId) const;
  bool CanVote(std::string_view warriorId) const;

  // What the home screen points at.
  bool IsNotifyMailBox() const;
  bool IsNotifyCampaignReward() const;
  bool IsNotifyFriends() const;

  // Timed events by id. The numbers of an event have names in a view of its own.
  template <class Event>
  const Event& GetEventData(int32_t eventId);
  bool IsEventDeactived(int32_t eventId);
  bool IsNotifyGetReward(int32_t eventId);
  bool IsNotifyGetRewards();
  bool IsNotifyGetRewardEvents();
  bool IsNotifyGetPaidEvents();
  bool IsNotifyGetSpecialEvents();
  bool IsNotifyGetMonthlyEvents();
  int64_t EventExpiredTime(int32_t eventId);
  int32_t EnhanceSealBonusPercent() const;

 private:
  bool IsNotifyGetRewardUpgradeTuongPhu() const;
  bool IsNotifyGetRewardApricotQuest() const;
  template <class Test>
  bool AnyEventToClaim(const Test& counts);
  const SyncClientObject* EventView(int32_t eventId, const std::type_info& type,
                                    SharedBase (*make)());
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

template <class Event>
const Event& PlayerModel::GetEventData(int32_t eventId) {
  return static_cast<const Event&>(*EventView(eventId, typeid(Event), MakeSynced<Event>));
}

// Who plays here, as the screens say it.
inline PlayerModel& Player() {
  return PlayerModel::Instance();
}
