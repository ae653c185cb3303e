#include "city/speed_up.h"

#include "calls/city.h"
#include "city/skip_time_item_ui.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/research.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "models/city.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "tables/shops.h"
#include "texts/city.h"
#include "texts/common.h"

int64_t SpeedUpTarget::FinishedAt() const {
  const PlayerModel& player = Player();
  if (researchId > 0) return research::ResearchingTime(researchId, player);
  const models::Building* building = player.Castle().Buildings().Find(buildingId);
  return building ? building->FinishedUpgradeAt() : 0;
}

bool SpeedUpTarget::IsRunning() const {
  return FinishedAt() > ServerNow();
}

bool SpeedUpTarget::IsFree() const {
  const int64_t rest = FinishedAt() - ServerNow();
  return rest > 0 && rest < Player().Game().FreeSkipDuration();
}

void FreeSkip(const SpeedUpTarget& target, std::function<void()> done) {
  NET_BuyReduceCooldown(0, 0, target.researchId, target.buildingId, 0, 0,
                        [done = std::move(done)](bool) {
                          if (done) done();
                        });
}

namespace {

// `wasteful`: the item takes away much more time than is left.
void AskToBuy(SkipTimeItemUI& dialog, const SpeedUpTarget& target, int32_t shopId, bool wasteful) {
  const int32_t price = tables::ShopInfo::mapInfo.OrUnknown(shopId).Cash;
  const auto buy = [target, shopId, price](const OnSuccess& answered) {
    NET_BuyReduceCooldown(shopId, price, target.researchId, target.buildingId, 0, 1, answered);
  };
  const auto warn = [buy](const OnSuccess& answered) {
    Ask({.title = texts::SkipWaitTitle(),
         .message = texts::SkipMoreThanNeeded(),
         .yes = texts::BuyAnyway(),
         .no = texts::ThinkAgain()},
        [buy, answered] { buy(answered); });
  };
  const auto refresh = [&dialog, target] { dialog.Refresh(target.FinishedAt(), true); };
  Question question{.title = texts::SpeedUpTitle(),
                    .message = texts::SpeedUpQuestion(),
                    .cost = price,
                    .request = buy,
                    .after = WhileAlive(&dialog, refresh)};
  if (wasteful) question.request = warn;
  AskThenRequest(std::move(question));
}

}  // namespace

void OpenSpeedUp(const SpeedUpTarget& target) {
  GameUI::Instance().Open<SkipTimeItemUI>(
      "UI/SkipTimeItemUI", [target](SkipTimeItemUI& dialog, std::function<void()> close) {
        const auto use = [&dialog, target](int32_t item, int32_t count,
                                           std::function<void()> used) {
          NET_BuyReduceCooldown(0, 0, target.researchId, target.buildingId, item, count,
                                WhileAlive(&dialog, [&dialog, target, used](bool) {
                                  // Refused or not, what the server says is shown.
                                  dialog.Refresh(target.FinishedAt(), true);
                                  used();
                                }));
        };
        const auto buy = [&dialog, target](int32_t shopId, bool wasteful) {
          AskToBuy(dialog, target, shopId, wasteful);
        };
        // Also when an answer was lost with the connection.
        ModelWatch::On(dialog).Watch(
            [](PlayerModel& player) { return ModelWatch::Objects{&player.Inventory()}; },
            [&dialog, target] {
              const auto* hold = dialog.GetObject().Get<FastUseTimeItemsUI>();
              if (!hold->IsHolding()) dialog.Refresh(target.FinishedAt(), true);
            });
        dialog.Show(target.FinishedAt(), use, buy, std::move(close));
      });
}
