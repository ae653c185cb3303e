#pragma once

#include <array>
#include <vector>

#include "battle/playback/soldiers.h"

namespace battle {

// Where the men of a ground are seen while they fight: a front line, ranks that close up when
// somebody falls, a second line behind them, and wings in the enemy's back. Who fights whom is up
// to Fights; the front only leans to the side that has lost more.
class BattleOrder {
 public:
  explicit BattleOrder(Vec2 middle) : middle_(middle), front_(middle.x) {}

  void Add(const SoldierGroup& group);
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
    bool in_back = false;  // of the enemy
    int files = 0;
    float top = 0, height = 0;
    float ahead = 0;  // from the front line to its first rank
  };

  bool ForgetLost();
  void Arrange();
  float ArrangeLine(std::vector<Block*>& line, float height, float ahead);
  static void FormFiles(Block& block, int files);
  static void CloseRanks(Block& block);
  void LeanFront(float seconds);
  void MoveMan(const Block& block, Man& man, float seconds, float speed) const;
  Vec2 Post(const Block& block, const Man& man) const;

  Vec2 middle_;
  float front_;
  float time_ = 0;
  std::vector<Block> blocks_;
  std::array<int, 2> joined_{};  // men, by team
  bool changed_ = false;

  enum Line { First, Second, Back, kLines };
  std::array<std::array<std::vector<Block*>, kLines>, 2> lines_;  // of each side, while arranging
};

}  // namespace battle
