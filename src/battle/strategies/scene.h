#pragma once

#include <array>

#include "battle/playback/soldiers.h"
#include "platform/core/geometry.h"

// What a strategy does to a troop: things that stand, fall or burn among its men, and soldiers who
// come for it. All have the men's own measure and stand on the ground with them.
namespace battle {

// Where on the troop's ground.
enum class Where : uint8_t {
  Among,   // anywhere between the men
  AtFeet,  // before each of them whom the water has reached
  Before,  // in the middle between both armies, who make room
  Behind,  // in ranks of their own along the last
  Flanks,  // from both sides, nearer than they
  Around,  // in a ring
  Lair,    // where those hid who come so
  Below,   // side by side, nearest to whoever looks on
  Above,
  Camp,    // at the edge of the field, on their side
  Home,    // behind those who use it
  Under,   // a torrent, which runs from the first rank to the last
  Afloat,  // carried along by it
  Front,   // side by side where it runs
  Apart,   // before all others, where their flight leads them
  OnThem,  // on whoever burns
};

struct SceneThings {
  const char* name = nullptr;  // with a dash at its end it is the army's own who uses it
  Where where = Where::Among;
  int count = 1;
  float size = 1;
  float pace = 0;  // how often a second its pictures go round
  int kinds = 1;   // that differ, each with its share of the pictures
  bool shines = false;
  float lasts = 0;       // seconds that each is seen; 0: until all go
  float uneven = 0;      // in size
  float lingers = 0;     // seconds that it still hangs in the air
  bool topples = false;  // when the strategy fails; others are gone then
  bool theirs = false;   // of the army whose troop it befalls
};

// Soldiers of the army whose idea it is.
struct SceneGuests {
  int kind = 0;  // 0: like those who use it
  int count = 0;
  Where where = Where::Behind;
  float ahead = 0;  // so far from there they come
  SoldierUnit::Clip busy = SoldierUnit::Attack;
  float size = 1;  // who comes alone is seen from nearer
  bool torches = false;
  float after = 0;  // seconds
};

// What comes down over all of them, and lies or stands where it hits.
struct SceneVolley {
  const char* flies;
  const char* lands;
  int count;
  float lasts, flight;  // seconds
  Vec2 way;
  float size = 1;
  int stays = 1;     // one in so many
  float rolls = 0;   // so far, from where it strikes
  float uneven = 0;  // in size
  bool sticks = false;
};

// What it leaves on the ground of the troop, until grass is over it.
struct SceneTrace {
  const char* ground;
  Color soil;
  const char* name;  // small ones, which go one by one
  int count;
  float size;
  float pace = 0;
  bool shines = false;
  bool flat = false;
};

struct TroopScene {
  std::array<SceneThings, 4> things;
  SceneGuests guests;
  const SceneVolley* volley = nullptr;
  Color field;              // the light on all the land
  Color night{0, 0, 0, 0};  // lies over sky and land; only fires light up who is near them
  const SceneTrace* trace = nullptr;
  bool falls = false;    // through the air: just behind them when it fails
  bool charges = false;  // elephants, on a way of their own
};

}  // namespace battle
