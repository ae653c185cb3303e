#pragma once

#include <array>
#include <deque>

#include "battle/playback/melee.h"
#include "battle/playback/troop_block.h"

namespace battle {

// Where the troops of a ground are seen while they fight: two armies in three rows, each troop a
// block, the first of each row facing the enemy's and the others behind them. Wings strike the
// enemy's back. Who fights whom is up to Fights; the front only leans to the side that has lost
// more.
class BattleOrder {
 public:
  // The middle of the upper row; the others are below it.
  explicit BattleOrder(Vec2 middle) : middle_(middle), front_(middle.x) {}

  // Near its first rival, when he is there already.
  void Add(SoldierGroup& group, const SoldierGroup* rival = nullptr);
  // All are here who were expected: until now each kept to the row in which he came.
  void Complete() { complete_ = changed_ = true; }
  static constexpr int kRows = 3;
  float Height(int row) const;
  // So far behind the front a side waits in each row while others still fight before it.
  using Rooms = std::array<float, kRows>;
  void KeepBack(int team, const Rooms& rooms) { rooms_[team - 1] = rooms; }
  bool Waits(int team) const;
  // These two fight each other now: they come to the front of the same row.
  void Face(const SoldierGroup* first, const SoldierGroup* second);
  // These two are next: they come together in a row that those who fight now leave free. False
  // when one of them fights now.
  bool Prepare(const SoldierGroup* first, const SoldierGroup* second);
  // Their turn begins: now it is they who come to blows.
  void TurnTo(const SoldierGroup* group);
  // Stands where the others can reach him, or is not here.
  bool HasCome(const SoldierGroup* group) const;
  // The turn is about this one: from far behind it comes to the front.
  void BringUp(const SoldierGroup* group);
  // The wing, who waits out of sight, falls upon this enemy's back.
  void Strike(const SoldierGroup* wing, const SoldierGroup* enemy);
  // No turn is about anybody here: only champions fight.
  void LookOn(bool looks_on) { looks_on_ = looks_on; }
  void Move(float seconds, float speed);
  const std::vector<Melee::Blow>& Blows() const { return blows_; }  // of this frame
  void Dissolve();  // everybody stays where he is seen

  Vec2 Middle() const { return middle_; }
  float Front() const { return front_; }
  float GapNear(float height) const;  // the way below the upper row or the lower one

 private:
  struct Place {
    TroopBlock troop;
    int row = 0;          // from the top
    int line = 0;         // from the front; a wing that isn't called yet has 1
    float ahead = 0;      // from the front to its first rank
    bool around = false;  // a wing that has got behind the enemy, out of sight
    bool hurries = false;
    int called = 0;  // when the turn was about it
    Melee melee;     // with those whom it attacks
  };

  void Arrange();
  void LineUp(Place& own, Place& other, int row);
  int CheapestRow(const Place& own, const Place& other, int but);  // this row
  void CloseLines(int team);
  void FillFront(int team);
  void CloseRows();
  void Step(Place& place, int row);  // to the front of this row; who stands there makes room
  float Effort(const Place& place, int row);
  void FindDistances();
  void GoAroundOthers(Place& place);
  bool IsFree(const Place& place, Vec2 to) const;
  void LeanFront(float seconds);
  Vec2 Post(const Place& place);
  // The turn is about the row, or about nobody yet.
  bool HasTurn(int row) const { return !looks_on_ && (told_ < 0 || told_ == row); }
  void Attack(Place& place, float seconds);
  TroopBlock::Orders OrdersFor(const Place& place);

  Place* Find(const SoldierGroup* group);
  const Place* Find(const SoldierGroup* group) const;
  Place* At(int team, int row, int line);  // not those in the enemy's back
  // Whether this one is of the troop's side, in the row and nearer to the enemy.
  static bool IsBefore(const Place& place, const TroopBlock& troop, int row);

  Vec2 middle_;
  float front_;
  std::deque<Place> places_;
  std::vector<Melee::Blow> blows_;
  std::array<int, 2> joined_{};  // men, by team
  std::array<Rooms, 2> rooms_{};
  bool changed_ = false;
  bool complete_ = false;
  bool looks_on_ = false;
  int calls_ = 0;
  int stage_ = -1;  // the row of those who fight now, once somebody said who
  int told_ = -1;   // and of those whom the turn is about: the others only face each other
};

}  // namespace battle
