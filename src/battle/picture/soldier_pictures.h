#pragma once

#include <array>
#include <memory>
#include <optional>

#include "battle/picture/scenery.h"
#include "platform/anim/motions.h"

namespace battle {

// The pictures of all kinds of soldiers, and how a man is put among them.
class SoldierPictures {
 public:
  struct Kind {
    // By a man's look: the plain man, and what lies over him.
    std::array<std::array<const anim::Clip*, std::size(kClipNames)>, 3> clips{};
    std::array<std::shared_ptr<const anim::Motions>, 3> motions;
    // By a man's look: how he lies on his back, and on his face.
    std::array<std::array<Series, 2>, 3> ends;
    const draw::Sprite* shadow = nullptr;
    std::optional<draw::Sprite> kneels;  // in ambush, down to his breast; none of elephants
    Series relics;                       // what stays where he fell
  };

  void Load();
  const Kind& Of(const SoldierUnit& unit) const { return Of(unit.colorIdx, unit.SoldierType); }
  const Kind& Of(int army, int kind) const { return kinds_[army][kind]; }
  const draw::Sprite* Picture(const SoldierUnit& unit,
                              SoldierUnit::Look look = SoldierUnit::Plain) const;
  const draw::Sprite* LyingPicture(const SoldierUnit& unit, SoldierUnit::Look look) const;

  // Shows a man in the light that falls on him. Who stands nearer is taller.
  void Put(Scenery& scenery, const SoldierUnit& unit, Item man) const;
  // 1 when he is seen looking to the right; some are turned round by what throws them down.
  static float Side(const SoldierUnit& unit);
  void PutLying(Scenery& scenery, const SoldierUnit& unit, Depth depth, Color color) const;

 private:
  std::array<std::array<Kind, 7>, 2> kinds_;  // by army colour (1 is the player's) and kind
};

// A random value from 0 to 1, always the same for a man and a draw: pictures must not change what
// the battle draws.
float Roll(uint32_t man, uint32_t draw);
uint32_t OwnNumber(const SoldierUnit& unit);

}  // namespace battle
