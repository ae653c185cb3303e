#include "city/speed_up.h"

#include "calls/city.h"
#include "city/skip_time_item_ui.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/research.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/game_ui.h"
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

void Buy(SkipTimeItemUI& dialog, const SpeedUpTarget& target, int32_t shopId,
         ConfirmCostUI& question) {
  const int32_t price = tables::ShopInfo::mapInfo.OrUnknown(shopId).Cash;
  NET_BuyReduceCooldown(
      shopId, price, target.researchId, target.buildingId, 0, 1,
      WhileAlive(&dialog, [&dialog, target, asked = Ref<ConfirmCostUI>(&question)](bool success) {
        if (!success) return;
        dialog.Refresh(target.FinishedAt(), true);
        if (asked) asked->Close();
      }));
}

// `wasteful`: the item takes away much more time than is left.
void AskToBuy(SkipTimeItemUI& dialog, const SpeedUpTarget& target, int32_t shopId, bool wasteful) {
  const auto confirm = [shown = Ref<SkipTimeItemUI>(&dialog), target, shopId,
                        wasteful](ConfirmCostUI& question) {
    if (!shown) return question.Close();
    if (!wasteful) return Buy(*shown, target, shopId, question);
    GameUI::Instance().ShowMessageAction(
        texts::SkipWaitTitle(), texts::SkipMoreThanNeeded(),
        [](MessageActionUI& warning) {
          warning.SetNameActions({texts::BuyAnyway()});
          warning.SetNameCancel(texts::ThinkAgain());
        },
        [shown, target, shopId, asked = Ref<ConfirmCostUI>(&question)](MessageActionUI& warning,
                                                                       int) {
          warning.Cancel();
          if (shown && asked) Buy(*shown, target, shopId, *asked);
        });
  };
  GameUI::Instance().ShowConfirmCash(texts::SpeedUpTitle(), texts::SpeedUpQuestion(),
                                     tables::ShopInfo::mapInfo.OrUnknown(shopId).Cash,
                                     Player().Game().Cash(), nullptr, confirm);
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
