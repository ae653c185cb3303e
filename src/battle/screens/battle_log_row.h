#pragma once

#include "battle/texts/turns.h"
#include "framework/ui_controller.h"
#include "models/forward/fights.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

// A turn in a battle's log: who acted, by what means, on whom, and what came of it.
class BattleLogRow : public Component {
 public:
  void Show(const models::FightingScript& script, const battle::Turn& turn, bool showRole);

  Ref<ui::Image> actorGround, actorFace, means, targetGround, targetFace;
  Ref<ui::Label> told;
  Color colorOurs, colorTheirs;
};
