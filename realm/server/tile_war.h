#pragma once

#include <random>
#include <set>
#include <string>
#include <vector>

#include "realm/messages/tile_war.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/tile_war.h"
#include "realm/server/guild_wars.h"
#include "realm/server/people.h"
#include "tables/guild.h"

// The ThanhDam war. It takes half an hour, and begins every ten minutes, in each of the six rooms
// once an hour. It is fought as soon as somebody opens its map.
namespace realm::tile_war {

constexpr int32_t kTeamA = 1, kTeamB = 2;
constexpr int32_t kFromLevel = 5;  // who has a lower one can't come
constexpr int32_t kRooms = 6, kFull = 120;
enum Action { Defeated, Moved, Fought };

struct Fighter {
  int32_t id = 0;
  std::string name;
  int32_t team = kTeamA, title = 3, warlord = 0, power = 0;
  int32_t strong = kFresh, merit = 0, peak = 0;
  int32_t tile = 0, last = Moved;
  int64_t lock_to = 0, died_at = 0, earned_at = 0;
};

const tables::TileInfo& Info(int32_t tile);
bool HasBoss(int32_t tile);
int64_t StartOf(int32_t room, int64_t now);  // when the room's war has begun, or will begin
int32_t MembersOf(const Realm& realm, int32_t room);
TdcFetchRoomsResponse Rooms(const Realm& realm);  // as the client is told of them
void Join(const Realm& realm, Player& player, int32_t room);

class War {
 public:
  // The war of a room, from five minutes before it begins.
  static War& Of(Realm& realm, int32_t room);
  static std::vector<GMember> LastRanking(Realm& realm, int32_t team);
  static void Leave(const std::string& person);   // he closes the map
  static void Forget(const std::string& person);  // he begins a new life

  static int32_t BaseOf(int32_t team);
  Fighter* Find(int32_t id);
  std::vector<Fighter*> On(int32_t tile, int32_t team);
  Fighter& Enlist(const Person& person);
  // The whole map for somebody who opens it: from now on he hears of this war, and of no other.
  TdcGetMapResponse ShowTo(const std::string& person);
  void Share(Realm& realm);  // tells who looks at the map what has changed
  Tile LookAt(int32_t id);
  std::vector<GMember> Ranking(int32_t team) const;

  // Goes to a tile, and fights for it when somebody else holds it.
  std::optional<FightingScript> Go(Realm& realm, Fighter& fighter, int32_t tile);
  void Earn(Fighter& fighter, int32_t merit);
  void Weaken(Fighter& fighter, int32_t by);  // who has no strength left goes to his camp
  TileBattleLog& Note(const Fighter& attacker, int32_t tile, const std::string& defender,
                      int32_t defender_title);

  TileMap map;
  std::vector<Fighter> fighters;
  std::map<int32_t, FightingScript> scripts;

 private:
  void Open(Realm& realm, int32_t room, int64_t start);
  void Step(Realm& realm, int64_t of);
  void Live(Realm& realm);
  int32_t Choose(const Fighter& fighter);
  void Take(Fighter& fighter, int32_t tile);
  // Without a `defender` against those who guard the tile.
  FightingScript Fight(Realm& realm, Fighter& attacker, Fighter* defender, int32_t tile);
  void Fell(Realm& realm, const Fighter& winner, int32_t tile);
  void End(Realm& realm);

  static std::map<int32_t, War>& All();                    // by their rooms
  static std::map<int32_t, std::vector<GMember>>& Last();  // rankings of the latest war, by team

  std::mt19937 random_;
  std::set<std::string> watchers_;
  std::map<int32_t, int32_t> boss_strong_;
  TileMap shared_;  // the map as the players know it
  int64_t now_ = 0;
};

}  // namespace realm::tile_war
