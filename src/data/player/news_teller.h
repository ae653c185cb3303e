#pragma once

#include <cstdint>
#include <set>

class PlayerModel;
class SyncClientObject;

// Finds the news in what the server sends. It belongs to one player's state and remembers what has
// been told of it, so that nobody else has to.
class NewsTeller {
 public:
  explicit NewsTeller(PlayerModel& player);
  NewsTeller(const NewsTeller&) = delete;

  void Pause() { telling_ = false; }  // while the state comes as a whole
  void Begin();                       // with what is so now: none of it is news

 private:
  void Watch(const SyncClientObject& part, void (NewsTeller::*look)());
  void SeeLevel();
  void SeeQuests();
  void SeeGreatPrize();

  PlayerModel& player_;
  bool telling_ = false;
  int32_t level_ = 0;
  int32_t great_prize_ = 0;
  std::set<int32_t> quests_;
};
