#pragma once

#include <array>
#include <optional>
#include <vector>

#include "battle/playback/soldiers.h"

namespace battle {

// Where two troops come to blows their first men run into each other: pairs that cross blades, each
// at a place of its own, until one has enough and the next steps up.
class Melee {
 public:
  struct Blow {
    Vec2 at;     // on the ground below it
    bool hurts;  // else it meets steel
    bool dust;
  };

  struct Fronts {
    const std::vector<SoldierUnit*>&left, &right;
    Vec2 middle;
    bool champions;  // only two step out, as others have the turn
  };

  // Tells these men what to do in this frame.
  void Fight(const Fronts& fronts, float seconds, std::vector<Blow>& blows);

 private:
  struct Exchange;
  struct Duel {
    std::array<SoldierUnit*, 2> men;  // from the left, from the right
    size_t spot;
    int rounds;  // left to fight
    float pace;  // of both
    bool met = false;
    const Exchange* exchange = nullptr;
    size_t striker = 0;
    float time = 0;  // of the exchange
  };

  SoldierUnit* AnyFree(const std::vector<SoldierUnit*>& men, size_t side) const;
  void Begin(const Fronts& fronts);
  void Next(Duel& duel);
  bool IsBusy(const Duel& duel) const;
  std::optional<Vec2> StandOf(const Duel& duel, size_t i, Vec2 at) const;
  void Step(Duel& duel, Vec2 middle, float seconds, std::vector<Blow>& blows);

  std::vector<Duel> duels_;
};

}  // namespace battle
