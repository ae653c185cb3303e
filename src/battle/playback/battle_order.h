#pragma once

#include <array>
#include <span>
#include <vector>

#include "battle/playback/soldiers.h"

namespace battle {

// Where the men of a ground are seen while they fight. Each troop is a block with air around it. As
// many of both sides as can face each other stand in front; the others wait behind them and step up
// when a place gets free. Wings strike the enemy's back. Who fights whom is up to Fights; the front
// only leans to the side that has lost more.
class BattleOrder {
 public:
  explicit BattleOrder(Vec2 middle) : middle_(middle), front_(middle.x) {}

  // Who has the lower `turn` stands in front.
  void Add(const SoldierGroup& group, int turn);
  // So far behind the front a side waits while others still fight there.
  void KeepBack(int team, float room) { room_[team - 1] = room; }
  // These two fight each other next: they come to the front, in the same row.
  void Face(const SoldierGroup* first, const SoldierGroup* second);
  void Move(float seconds, float speed);
  void Dissolve();  // everybody stays where he is seen

  float Front() const { return front_; }

 private:
  struct Man {
    SoldierUnit* unit;
    Vec2 seen;
    int file;    // from the top
    int rank;    // 0 in front
    float pace;  // differs a little from man to man
  };
  struct Block {
    const SoldierGroup* group;
    std::vector<Man> men;
    int turn = 0;
    bool in_back = false;  // of the enemy
    int files = 0;
    // Its place: the line from the front, and the row from the top in a line of so many.
    int line = -1, row = 0, rows = 0;
    float y = 0;
    float ahead = 0;  // from the front line to its first rank
    float depth = 0;
  };
  using Blocks = std::span<Block*>;

  bool ForgetLost();
  void Arrange();
  int RowOfRival(const Block& block) const;
  bool IsOpposed(int team, int row) const;
  void FormLine(Blocks line, int number, int rows) const;
  static float RearAt(Blocks blocks, float y);
  static void FormFiles(Block& block, int files);
  static void CloseRanks(Block& block);
  void LeanFront(float seconds);
  void MoveMan(const Block& block, Man& man, float seconds, float speed) const;
  bool Strikes(const Block& block, const Man& man) const;
  Vec2 Post(const Block& block, const Man& man) const;

  Vec2 middle_;
  float front_;
  float time_ = 0;
  std::vector<Block> blocks_;
  std::array<int, 2> joined_{};  // men, by team
  std::array<float, 2> room_{};
  int rows_ = 1;  // of the front
  std::array<const SoldierGroup*, 2> rivals_{};
  int latest_ = 0;  // turn of the rivals; who fought last stays in front
  bool changed_ = false;

  struct Side {
    std::vector<Block*> before_enemy, behind_enemy;
  };
  std::array<Side, 2> sides_;  // while arranging
};

}  // namespace battle
