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
  Flanks,  // on both sides of the troop, nearer to whoever looks on
  Around,  // in a ring
  Lair,    // where soldiers hide before they come to the flanks
  Below,   // side by side, nearest to whoever looks on
  Above,
  Camp,    // at the edge of the field, on the troop's side
  Home,    // behind the troop that uses the strategy
  Under,   // a torrent, which runs from the first rank to the last
  Afloat,  // carried along by a torrent
  Front,   // side by side at the head of a torrent
  Apart,   // before all others, on the way of a flight
  OnThem,  // on men who burn
};

struct SceneThings {
  const char* name = nullptr;  // one with a dash at its end looks different for each army
  Where where = Where::Among;
  int count = 1;
  float size = 1;
  float pace = 0;  // how often a second its pictures go round
  int kinds = 1;   // how many kinds the pictures show, each in its part of them
  bool shines = false;
  float lasts = 0;       // seconds that each is seen; 0: until all go
  float uneven = 0;      // in size
  float lingers = 0;     // seconds that it stays after the end
  bool topples = false;  // falls over when the strategy fails; else it is gone
  bool theirs = false;   // looks like the army that it befalls, not like the one that uses it
};

// Soldiers who come to help the army that uses a strategy.
struct SceneGuests {
  int kind = 0;  // 0: like the troop that uses the strategy
  int count = 0;
  Where where = Where::Behind;
  float ahead = 0;  // how far before their place they appear
  SoldierUnit::Clip busy = SoldierUnit::Attack;
  float size = 1;  // who comes alone is seen from nearer
  bool torches = false;
  float after = 0;  // seconds until they come
};

// Things that come down over a whole troop, and lie or stand where they hit.
struct SceneVolley {
  const char* flies;
  const char* lands;
  int count;
  float lasts, flight;  // seconds
  Vec2 way;
  float size = 1;
  int stays = 1;     // one in so many lies there afterwards
  float rolls = 0;   // how far it rolls from where it strikes
  float uneven = 0;  // in size
  bool sticks = false;
};

// What a strategy leaves on a troop's ground, until grass covers it.
struct SceneTrace {
  const char* ground;
  Color soil;
  const char* name;  // of small things, which go one by one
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
  bool falls = false;    // comes through the air; when it fails, it comes down behind the troop
  bool charges = false;  // has elephants that run over the troop
};

}  // namespace battle
