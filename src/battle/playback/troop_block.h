#pragma once

#include <optional>
#include <vector>

#include "battle/playback/soldiers.h"

namespace battle {

// A troop as it is seen in a fight: ranks and files with air between them, which walk as one. Each
// man keeps his own pace, shifts, and shouts now and then.
class TroopBlock {
 public:
  // `in_back`: it stands behind the enemy and looks the other way.
  TroopBlock(SoldierGroup& group, bool in_back);

  SoldierGroup& Group() const { return *group_; }
  bool InBack() const { return in_back_; }
  bool IsTall() const { return group_->SoldierType == kElephants; }
  size_t Count() const { return men_.size(); }
  float Lead() const;  // what a man of the first rank has before him, with room for those who fight
  float Depth() const { return depth_; }  // from the first rank to behind the last
  float Forward() const;                  // where it looks: 1 to the right
  Vec2 At() const { return at_; }         // the middle of its first rank
  bool Walks() const { return walks_; }
  // Whether its first rank and its standard are in place. After losses the next elephants come from
  // afar.
  bool HasFront() const;

  // Forgets the dead and the fled, as the group does; true when there were some. The others close
  // the ranks.
  bool ForgetLost();
  // Leads its next way past others, along this height and in close files.
  void GoAround(float height) { around_ = height; }
  std::optional<float> WayAround() const { return around_; }
  void Walk(Vec2 place, float step);
  struct Orders {
    bool strikes = false;  // its front meets somebody
    float shoots = 0;      // how far away the archers' enemies are; 0: they have none
    bool crowds = false;   // around enemies as tall as elephants
  };
  void MoveMen(Orders orders, float seconds, float speed);
  // The living of its first ranks, or of the last ones, who meet an enemy in their back. Good until
  // the next asking.
  const std::vector<SoldierUnit*>& Fighters(bool in_back);

 private:
  struct Man {
    SoldierUnit* unit;
    float pace;
    int file = 0;  // from the top
    int rank = 0;  // 0 in front
    bool walks = false;
    float back = 0;  // the way that he has gone away from the enemy, at one go
  };

  using Bout = std::optional<SoldierUnit::Bout>;

  void FormFiles();
  void CloseRanks();
  bool IsBearer(const Man& man) const;
  Vec2 Post(const Man& man) const;
  Vec2 Driven(const Man& man) const;
  void MoveMan(Man& man, const Bout& bout, float seconds, float speed);
  void LetAct(const Man& man, const Bout& bout, Orders orders, float seconds);
  SoldierUnit::Mood MoodOf(const Man& man, Orders orders) const;
  bool LetsFly(const Man& man, float seconds) const;

  SoldierGroup* group_;
  std::vector<Man> men_;
  std::vector<SoldierUnit*> fighters_;
  bool in_back_;
  int files_ = 1;
  float depth_ = 0;
  float time_ = 0;
  Vec2 at_;
  Vec2 moved_;  // in this frame
  std::optional<float> around_;
  bool walks_ = false;
  bool far_ = false;   // it has more than some steps to go
  bool comes_ = true;  // has not been in line yet
  bool advances_ = false;
  bool strikes_ = false;
  bool crowds_ = false;
};

}  // namespace battle
