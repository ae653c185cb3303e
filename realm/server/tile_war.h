#pragma once

#include <map>
#include <optional>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "realm/messages/tile_war.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/tile_war.h"
#include "realm/server/guests.h"
#include "realm/server/guild_wars.h"
#include "realm/server/people.h"
#include "tables/guild.h"

// The ThanhDam war. It takes half an hour, and begins every ten minutes, in each of the six rooms
// once an hour. Beside the players, each side has some of its members on the field.
namespace realm::tile_war {

constexpr int32_t kTeamA = 1, kTeamB = 2;
constexpr int32_t kFromLevel = 5;  // who may come
constexpr int32_t kStep = 3;       // seconds
constexpr int64_t kWar = 1800, kEvery = 600;
enum Action { Defeated, Moved, Fought };

struct Fighter {
  int32_t id = 0;
  std::string name;
  int32_t team = kTeamA, title = 3, warlord = 0, power = 0;
  int32_t strong = kFresh, merit = 0, peak = 0;
  Survivors left;  // of his last fight, unless he has rested since
  void Rest() {
    strong = kFresh;
    left.clear();
  }
  int32_t left_with = -1;  // his merit when he, a player, last closed the map
  int32_t tile = 0;
  int32_t last = Defeated;
  int32_t called_to = -1;  // the tile of a comrade who needs him
  int64_t lock_to = 0, died_at = 0, earned_at = 0, won_at = 0;
  int32_t tired = -1;  // the tile of the boss that he, a player, has just fought and left standing
  std::string defeat;  // who beat him, and where, until he goes on
  std::vector<UsedItem> used;  // on him, since he was last beaten in his place
  struct Blows {
    std::vector<std::string> by;  // who struck, the last one last
    int32_t lost = 0, times = 0;
    bool told = false;
  };
  Blows blows;  // since he last did something himself
  void ForgetBlows() {
    if (blows.told) blows = {};
  }
  using Spoils = std::map<std::vector<int32_t>, int32_t>;  // how often he got each
  Spoils spoils, felled;  // of bosses whom others have felled, and of his own
};

constexpr int32_t kRooms = 6, kEachSide = 12;
enum Kind { BigBoss = 4, SmallBoss = 5, FirstSpecial = 6, LastSpecial = 8 };
const tables::TileInfo& Info(int32_t tile);
bool HasBoss(int32_t tile);
std::string PlaceOf(int32_t tile);  // "C5"
bool BringsMerit(int32_t tile);     // to who holds it
int32_t Steps(int32_t from, int32_t to);
// Of a room's war that runs, or of its next.
int64_t StartOf(int32_t room, int64_t now);
int32_t MembersOf(const Realm& realm, int32_t room);
constexpr int32_t kFull = 120;
TdcFetchRoomsResponse Rooms(const Realm& realm);  // as the client is told of them
void Join(const Realm& realm, Player& player, int32_t room);

class War {
 public:
  TileMap map;
  std::vector<Fighter> fighters;
  std::map<int32_t, FightingScript> scripts;
  std::set<std::string> watchers;  // who has the map open; nobody has two of them
  std::map<int32_t, int32_t> boss_strong;
  std::map<int32_t, Survivors> guards_left;  // of those who have held a tile that is nobody's

  // The war of a room, from five minutes before it begins.
  static War& Of(Realm& realm, int32_t room);
  // Of one that ended while the realm was away he still gets his part.
  static void EndLate(Realm& realm, const Person& person);
  // Of the last one that somebody has seen, or else of the last that there was.
  static const std::vector<GMember>& LastRanking(Realm& realm, int32_t team);

  // Who stands in any of them between these hours.
  static std::set<int32_t> Fighting(int64_t from, int64_t to);

  bool Runs(int64_t now) const { return map.StartAt <= now && now < map.StopAt; }
  int32_t GuildOf(int32_t team) const { return team == kTeamA ? map.TeamAId : map.TeamBId; }
  static int32_t BaseOf(int32_t team);
  Fighter* Find(int32_t id);
  std::vector<Fighter*> On(int32_t tile, int32_t team);
  Fighter& Enlist(const Person& person);
  static Person* PlayerOf(Realm& realm, const Fighter& fighter);  // none for those nobody plays

  // --- What is told ---

  // What has changed, to everybody who looks at the map, and to the players of themselves.
  void Share(Realm& realm);
  // The whole map for somebody who opens it: from now on he hears of this war, and of no other.
  TdcGetMapResponse ShowTo(const std::string& person);
  void Tell(Realm& realm, const std::string& text) const;
  // Him who was sent back: wherever he is, and once he has the map open, if he hasn't gone on.
  void TellOfDefeat(Realm& realm, int32_t fighter);
  void TellOfBlows(Realm& realm, int32_t fighter);  // so far
  void TellOfMerit(Realm& realm, int32_t fighter);  // that he has earned while he was away
  // He looks at no map any more. Of a war that ends just now he still hears the score.
  static void Leave(const std::string& person);
  static void Forget(const std::string& person);  // who begins a new life
  void ShowSelf(TileBattle& own, const Fighter& fighter) const;
  Tile LookAt(int32_t id);
  std::vector<GMember> Ranking(int32_t team) const;

  // --- What is done ---

  // Goes to a tile, and fights for it when somebody else holds it.
  std::optional<FightingScript> Go(Realm& realm, Fighter& fighter, int32_t tile);
  void RequireFoe(int32_t tile) const;  // who gives orders for a boss learns that he is away
  void Earn(Fighter& fighter, int32_t merit);
  // False when that sends him back to his camp.
  bool Weaken(Realm& realm, Fighter& fighter, int32_t by, const std::string& enemy, int32_t tile);
  void TellOfBlow(Realm& realm, Fighter& defender, int32_t lost, const std::string& enemy) const;
  TileBattleLog& Note(const Fighter& attacker, int32_t tile, const std::string& defender,
                      int32_t defender_title);

 private:
  void Open(Realm& realm, int32_t room, int64_t start);
  Person* Onlooker(Realm& realm,
                   const Fighter& fighter) const;  // who plays him, with this map open
  std::optional<FightingScript> Enter(Realm& realm, Fighter& fighter, int32_t tile);
  void Step(Realm& realm, int64_t of);
  // One of each side acts; now and then, held places bring merit, and bosses return.
  void Live(Realm& realm, int64_t now);
  // Towards the enemy's camp, rather where there is something to win.
  bool IsOrderedTo(int32_t tile, int32_t team) const;
  bool IsNeededHere(const Fighter& fighter);
  bool IsLeftToPlayer(int32_t boss) const;
  bool IsSpared(int32_t tile) const;
  int32_t Choose(const Fighter& fighter);
  void PayHolders();
  void Take(Realm& realm, Fighter& fighter, int32_t tile);
  Side ArmyOf(Realm& realm, const Fighter& fighter) const;
  // Who guards a place without a guild.
  Side Guards(int32_t tile);
  // `defender`: none for those who guard the tile.
  FightingScript Fight(Realm& realm, Fighter& attacker, Fighter* defender, int32_t tile);
  std::optional<FightingScript> StrikeBoss(Realm& realm, Fighter& fighter, int32_t tile);
  void GiveBackItems(Realm& realm, Fighter& beaten, const Fighter& by);
  static void TellSoon(Realm& realm, const Fighter& fighter, const std::string& news);
  // Who still stands on a tile after his victory.
  void TellOfBoss(Realm& realm, Fighter& fighter, int32_t tile);  // what he has left of it
  void Reward(Realm& realm, const Fighter& winner, int32_t tile);
  void Draw();
  void End(Realm& realm);

  // In one go: only its outcome counts.
  void PlayUnseen(Realm& realm, int64_t until);
  void CatchUp(Realm& realm);
  void Remember(Realm& realm) const;
  static std::map<int32_t, War>& All();  // by their rooms

  std::mt19937 random_;  // of its own for each war
  int64_t now_ = 0;      // behind the realm's clock while it is played in one go
  bool unseen_ = false;
  TileMap shared_;
  int32_t logs_ = 0, steps_ = 0;
};

}  // namespace realm::tile_war
