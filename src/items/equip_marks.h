#pragma once

#include <array>
#include <cstdint>

#include "models/forward/inventory.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// What is shown of a piece of equipment or a seal, whether the player has it or not.
struct EquipFigures {
  int32_t equip_id = 0;
  int32_t quality = 0;
  int32_t level = 0;
  int32_t star = 0;
  std::array<int32_t, 3> gems = {-1, -1, -1};  // -1: no socket; 0: no gem in it
  int32_t limit_break_exp = 0;
  int32_t per_hero_id = 0;  // whom it was made for
  int32_t enchant_level = 0;
  struct Row {
    int32_t kind = 0, value = 0;
    bool operator==(const Row&) const = default;
  };
  std::array<Row, 3> rows;  // engraved in a seal

  static EquipFigures Of(const models::Equip& equip);
  bool IsSeal() const;
};

// Picture, quality, level, stars, gems: the marks that every view of a piece has. A template leaves
// out what it has no room for.
class EquipMarks : public Component {
 public:
  bool closeUp = false;  // is as large as its window allows
  bool hints = true;     // shows that the piece can grow
  Ref<ui::Image> equipBorder, equipIcon;
  Ref<ui::Label> equipLevel;
  Maybe<ui::Label> sealLevel, sealEnchantLevel;
  Refs<Object> equipStars;
  Maybe<Object> objHintLevelUp, objHintSealLevelUp;
  Refs<ui::Image> equipGems;  // each in its socket
  Maybe<Object> objPerEquip, objPerEquipHeroActive;

 protected:
  void ShowMarks(const EquipFigures& piece, int32_t owner_hero_id);
};
