/*
 * Ties a dialog to one piece of equipment, checking at each change of the player's state that it
 * is still there before drawing again.
 */
#include "items/piece_watch.h"

#include "data/player/player.h"
#include "data/rules/army.h"
#include "framework/kit/model_watch.h"
#include "framework/ui_controller.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"

bool IsOwned(const models::Equip& piece, int32_t hero_id) {
  // With a hero, only the hero is looked up; FollowPiece compares the piece itself.
  if (hero_id > 0) return army::HasHero(hero_id);
  // Compares addresses: another object with the same id does not count.
  return Player().Inventory().Equips().Find(piece.Id()) == &piece;
}

void FollowPiece(UIController& dialog, const DataHelper::EquipPtr& piece, int32_t hero_id,
                 const std::function<void()>& draw) {
  ModelWatch::On(dialog).Also(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Inventory(), &player.Heroes(), &player.Game()};
      },
      [&dialog, piece, id = piece->Id(), hero_id, draw] {
        // What a hero wears next, or nothing, stands in the same place.
        const bool same = !piece->empty() && piece->Id() == id;
        // Returns before `draw`, which would read a piece that is gone.
        if (!same || !IsOwned(*piece, hero_id)) return dialog.Close();
        draw();
      });
  draw();
}
