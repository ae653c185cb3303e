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
  // Both armies, so far from the middle, and back with 0.
  void StepAside(float way);
  static constexpr int kRows = 3, kNoRow = -1;
  float Height(int row) const;
  // These two fight each other now: they come to the front of the same row.
  void Face(const SoldierGroup* first, const SoldierGroup* second);
  // These two are next: they come together in a row that those who fight now leave free. False
  // when one of them fights now.
  bool Prepare(const SoldierGroup* first, const SoldierGroup* second);
  // Their turn begins: now it is they who come to blows.
  void TurnTo(const SoldierGroup* group);
  // Stands where the others can reach him, or is not here.
  bool HasCome(const SoldierGroup* group) const;
  // A wing leaves, to wait behind the enemy, out of sight.
  void GoAround(const SoldierGroup* wing);
  // It falls upon the back of this enemy, behind whom nobody else stands meanwhile.
  void FallUpon(const SoldierGroup* wing, const SoldierGroup* enemy);
  void GoHome(const SoldierGroup* wing);
  // Somebody rides out and calls for a single fight: whoever is at blows with these goes back to
  // his place and looks on.
  void LookOn(const SoldierGroup* group, float seconds);
  // When one looks at another place, nobody here is wanted in the picture.
  void Move(float seconds, float speed, bool looked_at = true);
  const std::vector<Melee::Blow>& Blows() const { return blows_; }  // of this frame

  Vec2 Middle() const { return middle_; }
  float Front() const { return front_; }
  float GapNear(float height) const;  // the way between rows that leads past those there

 private:
  // The way of a wing that strikes the enemy's back. Where nobody sees it, it goes from one side's
  // edge to the other's.
  enum class Raid { None, GoesAround, Waits, Strikes, GoesHome };
  struct Place {
    TroopBlock troop;
    int row = 0;      // from the top
    int line = 0;     // from the front, of those who face the enemy
    float ahead = 0;  // from the front to its first rank
    Raid raid = Raid::None;
    bool called = false;  // strikes as soon as it is behind the enemy
    bool fights = false;  // its turns have begun
    bool hurries = false;
    float looks_on = 0;  // for so many seconds
    Melee melee;         // with those whom it attacks

    // Has a place in the rows, also while it comes home.
    bool LinesUp() const { return raid == Raid::None || raid == Raid::GoesHome; }
    // Enemies of its row.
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
  float Edge(float height) const;  // of the field, beside all rows
  // The turn is about the row, or about nobody yet.
  bool HasTurn(int row) const { return told_ == kNoRow || told_ == row; }
  bool MayStrike(const Place& wing) const;
  bool IsRaided(int team, int row) const;        // a wing strikes the back of those who stand there
  const Place* Enemy(const Place& place) const;  // before it, or in whose back it is
  void Attack(Place& place, float seconds);
  TroopBlock::Orders OrdersFor(const Place& place) const;

  Place* Find(const SoldierGroup* group);
  const Place* Find(const SoldierGroup* group) const;
  Place* At(int team, int row, int line);
  const Place* At(int team, int row, int line) const;
  // Not those behind the enemy.
  static bool IsIn(const Place& place, int team, int row);
  // Whether this one is of the troop's side, in the row and nearer to the enemy.
  static bool IsBefore(const Place& place, const TroopBlock& troop, int row);

  Vec2 middle_;
  float front_;
  float aside_ = 0;
  std::deque<Place> places_;
  std::vector<Melee::Blow> blows_;
  std::array<int, 2> joined_{};  // men, by team
  bool changed_ = false;         // who stands where
  bool open_ = false;            // everybody fights
  bool paired_ = false;          // somebody said who fights whom
  int told_ = kNoRow;            // the turn is about those there: the others only face each other
};

}  // namespace battle
