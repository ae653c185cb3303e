/*
 * Shows a resource's icon and keeps its amount current through a ModelWatch, which also does the
 * first draw.
 */
#include "framework/kit/purse_coins.h"

#include "data/player/player.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/kit/model_watch.h"
#include "framework/kit/running_number.h"
#include "models/guild.h"
#include "models/player.h"

UI_BIND(PurseCoins, resource, icon, amount)

void PurseCoins::OnStart() {
  // Set once, so resource must be known before OnStart; a later change would reach the amount but
  // not the icon.
  icon->SetSprite(GameAssets::GetResourceIcon(resource));
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Game(), &player.Game().Resource(),
                                   &player.Communication()};
      },
      [this] {
        ShowNumber(*amount, stock::GetResourceAvailable(resource), StringHelper::FormatPurse);
      });
}
