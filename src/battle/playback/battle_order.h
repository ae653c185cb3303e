#pragma once

#include <array>
#include <deque>

#include "battle/playback/melee.h"
#include "battle/playback/troop_block.h"

namespace battle {

// Where troops stand and fight: two armies in three rows, each troop a block on ground of its own,
// the first of each row facing the enemy's and the others behind them. A wing that strikes the
// enemy's back comes for that alone, and goes home. The front leans to the side that has lost more.
class BattleOrder {
 public:
  // The middle of the uppermost row; the others are below it.
  explicit BattleOrder(Vec2 middle) : middle_(middle), front_(middle.x) {}

  // How a troop comes: behind its own side, or past all others along the field's edge.
  enum class By { Rear, Edge };
  void Add(SoldierGroup& group, By by = By::Rear);
  void Remove(const SoldierGroup& group);
  bool Has(const SoldierGroup& group) const { return Find(&group) != nullptr; }
  // Everybody fights from now on. Until then each keeps to the row in which he came, and waits for
  // his turn.
  void Open();
  // Moves both armies this far from the middle; 0 brings them back.
  void StepAside(float way);
  static constexpr int kRows = 3, kNoRow = -1;
  float Height(int row) const;
  // These two fight each other now: they come to the front of the same row.
  void Face(const SoldierGroup* first, const SoldierGroup* second);
  // These two are next: they come together in a row that those who fight now leave free. False
  // when one of them fights now.
  bool Prepare(const SoldierGroup* first, const SoldierGroup* second);
  // The turn of this troop begins: only its row comes to blows.
  void TurnTo(const SoldierGroup* group);
  // Whether a troop stands in its place. True also of one that isn't here.
  bool HasCome(const SoldierGroup* group) const;
  // Sends a wing behind the enemy, where it waits out of sight.
  void GoAround(const SoldierGroup* wing);
  // Lets a wing strike this enemy's back. Nobody else stands there meanwhile.
  void FallUpon(const SoldierGroup* wing, const SoldierGroup* enemy);
  void GoHome(const SoldierGroup* wing);
  // Somebody rides out and calls for a single fight: whoever is at blows with these goes back to
  // his place and looks on.
  void LookOn(const SoldierGroup* group, float seconds);
  // `looked_at`: the view shows this place, and needs whoever has a turn.
  void Move(float seconds, float speed, bool looked_at = true);
  const std::vector<Melee::Blow>& Blows() const { return blows_; }  // of this frame

  Vec2 Middle() const { return middle_; }
  float Front() const { return front_; }
  float GapNear(float height) const;  // the height of the way between rows that leads past them

 private:
  // The way of a wing that strikes the enemy's back. Where nobody sees it, it goes from one side's
  // edge to the other's.
  enum class Raid { None, GoesAround, Waits, Strikes, GoesHome };
  struct Place {
    TroopBlock troop;
    int row = 0;      // from the top
    int line = 0;     // from the front, of those who face the enemy
    float ahead = 0;  // the way from the front to its first rank
    Raid raid = Raid::None;
    bool called = false;  // strikes as soon as it is behind the enemy
    bool fights = false;  // its turns have begun
    bool hurries = false;
    float looks_on = 0;  // seconds that it doesn't fight
    Melee melee;         // with the troop that it attacks

    // Has a place in the rows, also while it comes home.
    bool LinesUp() const { return raid == Raid::None || raid == Raid::GoesHome; }
    bool Leaves() const { return raid == Raid::GoesAround || raid == Raid::GoesHome; }
    bool Meets() const { return raid == Raid::Strikes || (LinesUp() && line == 0); }
  };

  int RowFor(const TroopBlock& troop, Vec2 comes_from) const;
  int Length(int team, int row) const;  // in troops
  void Arrange();
  void LineUp(Place& own, Place& other, int row);
  int RowForBoth(const Place& own, const Place& other, int taken) const;
  void CloseLines(int team);
  void FillFront(int team);
  void Step(Place& place, int row);  // to the front of this row; who stands there makes room
  void LeaveBehind(Place& front);
  void GoHome(Place& wing);
  void CrossOver(Place& wing);
  float Effort(const Place& place, int row) const;
  void FindDistances();
  std::optional<float> WayPastOthers(const Place& place) const;  // the height along which it leads
  bool IsFree(const Place& place, Vec2 to) const;
  static bool Touch(const Place& place, Vec2 at, const Place& other);
  void LeanFront(float seconds);
  void KeepOnLand();
  Vec2 Post(const Place& place) const;
  float Edge(float height) const;  // where the field ends beside the rows
  // True for every row until somebody has a turn.
  bool HasTurn(int row) const { return told_ == kNoRow || told_ == row; }
  bool MayStrike(const Place& wing) const;
  bool IsRaided(int team, int row) const;        // a wing strikes the back of those who stand there
  const Place* Enemy(const Place& place) const;  // the troop before it, or whose back it strikes
  void Attack(Place& place, float seconds);
  TroopBlock::Orders OrdersFor(const Place& place) const;

  Place* Find(const SoldierGroup* group);
  const Place* Find(const SoldierGroup* group) const;
  Place* At(int team, int row, int line);
  const Place* At(int team, int row, int line) const;
  // Whether a troop stands in this row. A wing behind the enemy doesn't.
  static bool IsIn(const Place& place, int team, int row);
  // Whether this one is of the troop's side, in the row and nearer to the enemy.
  static bool IsBefore(const Place& place, const TroopBlock& troop, int row);

  Vec2 middle_;
  float front_;
  float aside_ = 0;
  std::deque<Place> places_;
  std::vector<Melee::Blow> blows_;
  std::array<int, 2> joined_{};  // how many men have come, by team
  bool changed_ = false;         // the troops must be lined up anew
  bool open_ = false;            // everybody fights
  bool paired_ = false;          // it is known who fights whom
  int told_ = kNoRow;            // the row that has the turn: others only face each other
};

}  // namespace battle
