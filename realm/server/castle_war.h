#pragma once

#include <array>
#include <limits>
#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "realm/messages/coloa_war.h"
#include "realm/models/arena.h"
#include "realm/models/coloa_war.h"
#include "realm/models/fights.h"
#include "realm/server/guests.h"
#include "realm/server/guild_wars.h"
#include "realm/server/people.h"

// The war for the castle of Cổ Loa. It keeps its hours, whether somebody looks
// on or not; what nobody has seen is played in one go. Members of the guilds fight on both sides;
// each step of the war takes three seconds.
namespace realm::castle_war {

constexpr int32_t kCells = 57, kLane = 19, kAtHome = -1;
constexpr int32_t kLeastLevel = 7;  // of who takes part
constexpr int32_t kDefenders = 1, kAttackers = 2;
constexpr int32_t kStep = 3;       // seconds
constexpr int32_t kCastle = 4000;  // its strength
constexpr std::array<const char*, 3> kRoads = {"ngả trên", "ngả giữa", "ngả dưới"};
constexpr const char* RoadOf(int32_t cell) {
  return kRoads[static_cast<size_t>(cell / kLane)];
}
// How much tougher the soldiers of each side are there, in percent.
constexpr int32_t kDefendersBonus = 20;
int32_t AttackersBonus(int32_t guild);
// The server's ids of rankings.
enum RankingId { kGuilds = 10, kBestAttackers, kBestDefenders };

int64_t NextStart(int64_t now);  // of a war
// How long until so many seconds before one.
int64_t TimeTo(int64_t before, int64_t now);
int64_t NextEnd(int64_t now);  // when one is over at the latest

constexpr int64_t kFromNextFight = std::numeric_limits<int64_t>::max();  // the drums wait for it

struct Fighter {
  int32_t id = 0;
  std::string name;
  int32_t guild = 0, warlord = 0, power = 0;
  int32_t strong = kFresh, merit = 0, peak = 0;
  Survivors left;  // of the last fight that he has won since he went out
  void Rest() {
    strong = kFresh;
    left.clear();
  }
  int32_t cell = kAtHome;
  int64_t back_at = 0;         // after a defeat
  int32_t called_to = -1;      // the road on which a comrade needs him
  int64_t cheered_to = 0;      // by the drums: fights better
  int32_t cheer_left = 0;      // seconds of it that his defeat has put off to his next fight
  int32_t drums_rested = 0;    // what his client was told of them before they worked
  int64_t blocks_until = 0;    // the gate of the enemy's camp
  std::vector<UsedItem> used;  // on him, since he went out
  std::string defeat;          // who beat him, and where, until he goes out again
};

enum Item { kArrows = 80, kShelter, kDrums, kGinseng };

// The camp at a side's end of a lane.
constexpr int32_t CampOf(int32_t lane, int32_t side) {
  return lane * kLane + (side == kAttackers ? 0 : kLane - 1);
}

// Where those wait who go out there.
constexpr bool IsCamp(int32_t cell) {
  return cell % kLane == 0 || cell % kLane == kLane - 1;
}

class War {
 public:
  static War& Of(Realm& realm);
  static int32_t Holder(Realm& realm);  // the guild that has the castle
  static void GiveCastle(Realm& realm, int32_t guild);
  // Of one that ended while the realm was away he still gets his part.
  static void EndLate(Realm& realm, const Person& person);

  void Open(const std::string& person);    // looks at the map
  void Leave(const std::string& person);   // does something else
  void Forget(const std::string& person);  // who begins a new life
  bool IsWatchedBy(const std::string& person) const;
  void Enlist(const Person& person);
  int32_t SideOf(int32_t guild) const;
  bool TakesPart(int32_t guild) const;
  Fighter* Find(int32_t id);
  // Who stands in this war or stood in the last one between these hours.
  std::set<int32_t> Fighting(int64_t from, int64_t to) const;

  Person* PlayerOf(const Fighter& fighter) const;  // none for those whom nobody plays

  void Shoot(const Fighter& archer, Fighter& target);
  void TellOfShelter(const Fighter& giver, const Fighter& target, int32_t seconds);
  void Share();                 // what has changed, to everybody who looks at the map
  ColoaGetMapResponse Whole();  // the map as it is now, for somebody who opens it
  // Over the map, to each reader: of his own army as of his, of others' by their names.
  void Tell(const Fighter& fighter, const std::string& what, const std::string& to_him = "");
  void ShowSelves();                                    // what the players see of themselves
  std::string AfterRest(const Fighter& fighter) const;  // what he can do then
  void TellOfPlace(int32_t fighter);                    // among those who wait in his camp
  void TellOfDefeat(int32_t fighter);                   // him who has lost, if he isn't out again
  std::vector<TopRecord> Ranking(int32_t id);

  CoLoaSession session;
  std::vector<int32_t> attackers;  // guilds
  std::vector<Fighter> fighters;
  std::set<std::string> watchers;  // who has had the map open
  std::map<int32_t, FightingScript> scripts;
  bool runs = false;
  void TellLobbies();

 private:
  explicit War(Realm& realm);
  void Announce(int64_t start);
  bool KeepHours();  // true when another war is announced
  void PlayUnseen(int64_t until);
  void Wait();
  void Begin();
  void Remember();
  void End();
  std::string OutcomeFor(int32_t owner) const;  // he has the castle, now that it is over
  void Reward(const Fighter& fighter, int32_t owner);
  void TellMembers(const std::string& news);

  // A step: one side moves as it was told, then the next is told. Attackers move twice, defenders
  // once.
  void Step();
  void Move();
  bool IsOver() const;
  static int32_t Mover(int32_t step);
  static std::vector<std::pair<int32_t, CLMoveInfo>> InOrder(
      const std::map<int32_t, CLMoveInfo>& moves, int32_t side);
  void Play(const CLMoveInfo& announced, int32_t side);
  void SendOut(int32_t side);
  void Plan(int32_t side);
  bool MovesOn(const Fighter& fighter, int32_t side);

  void TellOfMerit(int32_t fighter, int32_t before);  // to him who comes back, what he has earned

  int32_t Muster(int32_t guild, int32_t count);  // how many have come
  bool IsSheltered(const Fighter& fighter) const;
  Side ArmyOf(const Fighter& fighter);
  bool Fight(Fighter& attacker, Fighter& defender, int32_t cell);
  const FightingScript& Record(const Fighter& attacker, const Fighter& defender, int32_t cell);
  void Storm(Fighter& fighter);
  void Relieve();
  Fighter* Near(int32_t cell, int32_t side);
  void MakeWay();
  void CallBack(const std::string& text);  // those who fight here and have left
  void Fall(Fighter& fighter);
  void GiveBackItems(Fighter& fighter);
  void Rest(Fighter& fighter, int32_t seconds);
  void ComeBack();
  int32_t NextRoad(int32_t side);
  static void Earn(Fighter& fighter, int32_t merit);

  Fighter* At(int32_t cell);
  void DrawCells();
  std::vector<TopRecord> GuildRanking();
  void RankLeaders();

  Realm& realm_;
  std::mt19937 random_;                            // of its own for each war
  std::map<int64_t, std::set<int32_t>> mustered_;  // whom guilds sent, by when it began
  std::map<std::string, int32_t> away_;  // of the watchers, with the merit that each had then
  int64_t starts_ = 0;
  int64_t now_ = 0;  // behind the realm's clock while it is played in one go
  bool unseen_ = false;
  ColoaGetMapResponse message_;
  CoLoaSession shared_;  // as everybody knows it
};

ColoaFetchRegisterDataResponse Registration(Realm& realm, const Player& player);
void Register(Realm& realm, Guild& guild);  // for the next war, or it refuses

}  // namespace realm::castle_war
