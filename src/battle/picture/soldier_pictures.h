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
    // The men, and the heads that lie over them, by their looks.
    std::array<std::array<const anim::Clip*, std::size(kClipNames)>, 3> clips{};
    std::array<std::shared_ptr<const anim::Motions>, 3> motions;
    // How men on foot lie who fell backward, and forward.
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

  // In the light that falls on him; who stands nearer is taller.
  void Put(Scenery& scenery, const SoldierUnit& unit, Item man) const;
  // 1 when he is seen looking to the right; some are turned round by what throws them down.
  static float Side(const SoldierUnit& unit);
  void PutLying(Scenery& scenery, const SoldierUnit& unit, Depth depth, Color color) const;

 private:
  std::array<std::array<Kind, 7>, 2> kinds_;  // by army colour (1 is the player's) and kind
};

// Equal battles have equal pictures, and none takes draws from the battle's own chance.
float Roll(uint32_t man, uint32_t draw);
uint32_t OwnNumber(const SoldierUnit& unit);

}  // namespace battle
