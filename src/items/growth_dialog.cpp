/*
 * Connects the dialog to its piece and its choice of materials: a changed choice redraws the
 * progress, FollowPiece gets the full redraw, and spending ends in a celebration.
 */
#include "items/growth_dialog.h"

#include "items/piece_watch.h"
#include "platform/core/while_alive.h"

void GrowthDialog::Show(const DataHelper::EquipPtr& equip, int32_t ownerId) {
  equipment = equip;
  heroId = ownerId;
  choice_.changed = [this] { RefreshProgress(); };
  choice_.may_add = [this] { return MaySpendMore(isMaxLevelExceeded); };
  FollowPiece(*this, equipment, heroId, [this] { Refresh(); });
}

GrowthBar GrowthDialog::Bar(int32_t (*begins)(int32_t level)) const {
  return {begins, *barExp, *barExpBonus, *expAmount, *upgradedLevel};
}

// The leading :: in the body picks the free function; without it the name would find this member.
void GrowthDialog::Spend(const std::string& title, SendMaterials send) {
  ::Spend(title, choice_, std::move(send),
          WhileAlive(this, [this] { equipmentCell->Celebrate(); }));
}
