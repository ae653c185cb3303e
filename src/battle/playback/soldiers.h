#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/playback/config.h"
#include "battle/playback/records.h"
#include "platform/core/geometry.h"

// The men of a battle: where each stands and what he does. Whoever draws them reads it here.
namespace battle {

// The names of a figure's movements, in the order of SoldierUnit::Clip.
inline constexpr const char* kClipNames[] = {
    "Idle",  "Run",   "March", "March_2", "Attack", "Attack_2", "Die",  "Die_2", "Win", "Guard",
    "Press", "Cover", "Reel",  "Stumble", "Felled", "Tossed",   "Flee", "Rest",  "Call"};

struct SoldierGroupHero;

struct SoldierUnit {
  enum State { INIT, IDLE, RUN, ATTACK, DIE, WIN, LOSE };
  enum Clip : uint8_t {
    Idle,
    Run,
    March,   // at ease, the weapon at his shoulder
    March2,  // looks at the one behind him
    Attack,
    Attack2,
    Die,
    Die2,
    Win,
    Guard,    // parries
    Press,    // leans forward, his weapon levelled; elephants push and gore
    Cover,    // crouches below his shield; horses and elephants rear
    Reel,     // a blow throws him back
    Stumble,  // to his knees, and up again
    Felled,   // to the ground, and up again
    Tossed,   // through the air, to the ground, and up again
    Flee,     // without his weapon
    Rest,     // leans on his weapon
    Call,     // waves those behind him on
  };
  enum Look : uint8_t { Plain, Veteran, Officer };
  // What a man is about, by his place in a fight or by what befalls him.
  enum Mood : uint8_t {
    Stands,
    Walks,
    Waits,    // in his ranks, for his troop's fight
    Presses,  // behind those who strike
    Strikes,  // elephants, whoever is before them
    Shoots,   // ready for the next volley
    Cheers,
    Struck,  // a blow throws him back. From here on he can do nothing else
    Pelted,
    Daunted,
    Burns,  // runs about, beats the flames, shields his face or rolls on the ground
    Flooded,
    Lured,     // runs after those who seem to flee
    Searches,  // sees nobody
    Quarrels,  // takes his neighbour for an enemy
    Duels,
    Flung,  // by a trunk
  };

  int SoldierType = 0;
  Look look = Plain;
  int colorIdx = 0;                            // 1 the player's own, 0 the enemy's
  int army = 0;                                // who he fights for, by team
  const SoldierGroupHero* standard = nullptr;  // of his group
  Vec2 at;
  Vec2 sway;  // how far he is out of line when he stands in ranks, so that they are men
  bool faces_left = false;
  bool shown = true;
  bool in_fog = false;  // an enemy that nobody sees
  bool seen = false;    // an enemy who has stepped out of the fog
  bool fights = false;  // has his place in the line
  bool aside = false;   // there, but too far behind the front to be looked at
  bool leaves = false;  // runs off the field, or into a camp
  bool lost = false;    // dead or fled, and still among the units of his group
  bool ambushes = false;

  Clip clip = Idle;
  float time = 0;    // of the clip, in seconds
  float pace = 1;    // of all he does
  float height = 1;  // beside others of his kind
  // What he does in this frame against an enemy whom he has met, or runs to.
  struct Bout {
    std::optional<Vec2> at;  // none: he keeps to his place in the ranks
    bool faces_left;
    bool met;
    Clip clip;
    float since;  // seconds since the clip began
  };
  std::optional<Bout> bout;
  float aim = 0;   // how far an archer shoots, to the right
  float shot = 9;  // seconds since he let an arrow go
  bool looks_back = false;
  float sprung = 9;  // seconds since he broke out of hiding
  Vec2 lair;         // where he hid

  State GetState() const { return state_; }
  // A dead man changes no more.
  void ChangeState(State state);
  void Lose();  // gives up, whatever he does
  // Stands far from any fight until his time comes.
  bool IsWaiting() const { return state_ == IDLE && !fights; }
  bool Hides() const { return ambushes && state_ == IDLE; }
  void Pose(Mood wanted);
  void Duel(const Bout& deed);
  void Volley();  // lets fly with the others
  void Suffer(Mood plight, float after, float seconds);
  void StopCheering() { suffers_for_ = plight_ == Cheers && Suffers() ? 0 : suffers_for_; }
  bool Suffers() const { return suffers_after_ <= 0 && suffers_for_ > 0; }
  Mood GetMood() const { return mood_; }
  float Flight() const;  // 0..1 while he is in the air, 0 else
  bool IsMounted() const { return SoldierType == kRiders || SoldierType == kElephants; }
  bool Lies() const;  // on the ground, dead or not
  // Falls, lies, or gets up again.
  bool IsDown() const {
    return (clip == Felled || clip == Tossed) && SoldierType != kElephants && Progress() < 1;
  }
  bool IsWalking() const { return clip == Run || clip == March || clip == March2 || clip == Flee; }
  bool IsStriking() const { return clip == Attack || clip == Attack2; }
  // How often the clip has run.
  float Progress() const;
  void GoRound(Vec2 place, float room, float seconds);  // a place that others need
  void Step(float seconds);

  // Left only when the direction points more than 90 degrees from the right.
  void Face(Vec2 direction) { faces_left = direction.x < 0; }

 private:
  void Play(Clip clip, bool anywhere);
  void Choose();
  Clip Gait() const;

  State state_ = INIT;
  Mood mood_ = Stands, plight_ = Stands;
  float lasts_ = 0;  // seconds until he chooses the next clip
  Vec2 was_;         // where he was seen in the last frame
  float suffers_after_ = 0, suffers_for_ = 0;
};

// Seconds of each movement.
float ClipSeconds(SoldierUnit::Clip clip);

Vec2 GetCenterPoint(const std::vector<SoldierUnit*>& units);  // there must be one

// The portrait and bar of a group, on its standard.
struct SoldierGroupHero {
  int hero = 0;
  int colorIdx = 0;
  bool shown = true;
  Vec2 at;
  float forward = 1;                         // where his army looks: 1 to the right
  float hp = 1;                              // soldiers left
  const SoldierUnit* LeadingUnit = nullptr;  // the first who lives
  const SoldierUnit* bearer = nullptr;       // the man with the standard, in the last rank
  bool called = false;                       // the next turn is his: the view must show him
  float acting = 0;                          // 1 while the turn is about him, 0 else
  float stays = 1;  // 1..0: his standard is still there for a moment when his men are gone
  // How large the standard is: 1 for the field's largest troop.
  float size = 1;

  Vec2 Foot() const;  // where the standard's pole stands

  void Act(float seconds) { acts_for_ = seconds; }
  void Step(float seconds);

  void SetHP(int alive, int total);  // a bar without a total stays as it is

 private:
  float acts_for_ = 0;
};

// Keeps the portraits apart.
class SoldierGroupHeroManager {
 public:
  static constexpr int MaxIterations = 6;
  static constexpr Vec2 kBox{0.56f, 0.56f};

  SoldierGroupHero* CreateAvatar(int colorIdx, int hero);
  void UpdatePosition(float seconds);
  const std::vector<std::unique_ptr<SoldierGroupHero>>& Avatars() const { return avatars_; }

 private:
  struct Place {
    SoldierGroupHero* avatar;
    Vec2 target;
    Vec2 push;
  };
  bool PushApart();

  std::vector<std::unique_ptr<SoldierGroupHero>> avatars_;
  std::vector<Place> places_;  // of those that are shown
};

// A troop on the map.
class SoldierGroup {
 public:
  SoldierGroupId GroupId = SoldierGroupId::Any;
  int Team = 0;
  std::vector<SoldierUnit*> Units;  // the front first; who has fallen or fled leaves soon
  int SoldierType = 0;
  bool fled = false;
  SoldierGroupHero* Hero = nullptr;
  Vec2 anchor;  // where it is laid out

  bool IsLaidOut() const { return Hero != nullptr; }
  // The ground on which its men are seen; none when all are gone.
  std::optional<Rect> Ground() const;
  std::vector<SoldierUnit*> AliveUnits() const;
  std::vector<SoldierUnit*> FrontUnits() const;  // the living of its first rank
  bool IsGone() const;                           // nobody lives
  void AddDeadUnit(SoldierUnit& unit);
  // Finds who leads and who has the standard after losses: the first and the last man; of
  // elephants, the second.
  void PassStandard();

  Vec2 Front() const;   // the middle of its first rank; the last known one when all are gone
  Vec2 Middle() const;  // of all its units
  // Where numbers about it rise: at its standard.
  Vec2 Place() const;

  // All that live are seen again, in full colour.
  void Appear(SoldierUnit::State state);

 private:
  mutable Vec2 last_front_, last_middle_;
};

}  // namespace battle
