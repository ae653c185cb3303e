/*
 * Keeps a dialog in step with the player's model through two watches: one on the hero list, which
 * may close the dialog, and one on the hero and the inventory, which redraws it.
 */
#include "heroes/follow_hero.h"

#include "data/rules/army.h"
#include "framework/kit/model_watch.h"
#include "framework/ui_controller.h"
#include "models/heroes.h"
#include "models/inventory.h"

void FollowHero(UIController& dialog, const HeroPtr& hero, std::function<void()> redraw) {
  ModelWatch& watch = ModelWatch::On(dialog);
  // Only the id is kept: the question is whether the player still has such a hero.
  watch.Watch([](PlayerState& player) { return ModelWatch::Objects{&player.Heroes()}; },
              [&dialog, id = hero->Id()] {
                if (!army::HasHero(id)) dialog.Close();
              });
  watch.Also(
      [hero](PlayerState& player) { return ModelWatch::Objects{hero.Get(), &player.Inventory()}; },
      std::move(redraw));
}
