#pragma once

#include <set>
#include <string>
#include <vector>

#include "realm/messages/coloa_war.h"
#include "realm/models/arena.h"
#include "realm/models/coloa_war.h"
#include "realm/models/fights.h"
#include "realm/server/guild_wars.h"

// The war for the castle of Cổ Loa: one every twenty minutes. It is fought as soon as somebody
// opens its map, in steps of three seconds: attackers move twice, then defenders once.
namespace realm::castle_war {

constexpr int32_t kLane = 19, kLanes = 3, kAtHome = -1;
constexpr int32_t kDefenders = 1, kAttackers = 2;
enum RankingId { kGuilds = 10, kBestAttackers, kBestDefenders };
enum Item { kArrows = 80, kShelter, kDrums, kGinseng };

int64_t NextStart(int64_t now);
int64_t TimeTo(int64_t before, int64_t now);  // how long until so many seconds before one

// Where those wait who go out on a lane.
constexpr int32_t CampOf(int32_t lane, int32_t side) {
  return lane * kLane + (side == kAttackers ? 0 : kLane - 1);
}
constexpr bool IsCamp(int32_t cell) {
  return cell % kLane == 0 || cell % kLane == kLane - 1;
}

struct Fighter {
  int32_t id = 0;
  std::string name;
  int32_t guild = 0, warlord = 0, power = 0;
  int32_t strong = kFresh, merit = 0, peak = 0;
  int32_t cell = kAtHome;
  int64_t back_at = 0;     // when he has rested from a defeat
  int64_t cheered_to = 0;  // until then drums make him fight better
};

class War {
 public:
  static War& Of(Realm& realm);         // the one that runs, or the next
  static int32_t Holder(Realm& realm);  // the guild that has the castle
  static void GiveCastle(Realm& realm, int32_t guild);

  void Open(const std::string& person);  // he opens the map
  void Enlist(const Person& person);
  void Forget(const std::string& person);  // he begins a new life
  void Dismiss(int32_t guild);             // the guild is no more
  int32_t SideOf(const Fighter& fighter) const;
  bool TakesPart(int32_t guild) const;
  Fighter* Find(int32_t id);
  bool IsSheltered(int32_t id) const;         // arrows miss him, and he fights better
  void Weaken(Fighter& fighter, int32_t by);  // who has no strength left goes home
  void Share();                               // tells who looks at the map what has changed
  ColoaGetMapResponse Whole();                // the map for who opens it
  std::vector<TopRecord> Ranking(int32_t id) const;
  std::vector<TopRecord> LastRanking(int32_t id);
  void TellLobbies();

  CoLoaSession session;
  std::vector<int32_t> attackers;  // guilds
  std::vector<Fighter> fighters;
  std::set<std::string> watchers;  // who has the map open
  std::map<int32_t, FightingScript> scripts;

 private:
  explicit War(Realm& realm) : realm_(realm) {}
  void Announce(int64_t start);
  void Muster();
  void Step();
  void Move();
  void Play(const CLMoveInfo& planned, int32_t side);
  void SendOut(int32_t side);
  void Plan(int32_t side);
  bool Fight(Fighter& attacker, Fighter& defender, int32_t cell);
  void Storm(Fighter& fighter);
  void End();
  Fighter* At(int32_t cell);
  void DrawCells();

  Realm& realm_;
  bool runs_ = false;
  ColoaGetMapResponse message_;
  CoLoaSession shared_;  // the session as the players know it
  std::map<int32_t, std::vector<TopRecord>> last_;
};

ColoaFetchRegisterDataResponse Registration(Realm& realm, const Player& player);
void Register(Realm& realm, Guild& guild);  // signs it up for the next war, or refuses

}  // namespace realm::castle_war
