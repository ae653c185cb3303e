#include "heroes/hero_inc_loyal_ui.h"

#include "calls/heroes.h"
#include "data/rules/heroes.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/effect_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "platform/core/while_alive.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(HeroIncLoyalUI, hero, heroName, costCash, costGold, goldOption, ConfirmCash, ConfirmGold,
        Close)

namespace {

int64_t Gold() {
  return stock::GetResource(resource::kGold);
}

}  // namespace

void HeroIncLoyalUI::Show(const models::Hero& raised, int32_t cash, int32_t gold,
                          std::function<void()> onCash, std::function<void()> onGold,
                          std::function<void()> onClose) {
  _onCash = std::move(onCash);
  _onGold = std::move(onGold);
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  hero->Show(raised);
  heroName->SetText(UIHelper::HeroName(raised.Id()));
  costCash->SetText(StringHelper::FormatNumberDecimal(cash));
  goldOption->SetActive(gold > 0);
  if (gold > 0) costGold->SetText(UIHelper::Cost(gold, Gold()));
}

void OpenHeroIncLoyal(const HeroPtr& hero, std::function<void()> raised) {
  const int32_t loyal = hero->TotalLoyal();
  if (loyal >= DataHelper::kMostLoyal) {
    return ShowMessage(texts::GainLoyaltyTitle(), texts::LoyaltyFull());
  }
  const int32_t cash = DataHelper::CostCashIncHeroLoyal(loyal);
  const int32_t gold = DataHelper::CostGoldIncHeroLoyal(loyal);
  GameUI::Instance().Open<HeroIncLoyalUI>(
      "UI/HeroIncLoyalUI", [=](HeroIncLoyalUI& dialog, std::function<void()> close) {
        const auto pay = [&dialog, hero, raised](int32_t with) {
          NET_GainHeroLoyal(with, hero->Id(), WhileAlive(&dialog, [&dialog, raised](bool success) {
                              if (!success) return;
                              dialog.Close();
                              raised();
                            }));
        };
        dialog.Show(
            *hero, cash, gold, [pay, cash] { pay(cash); },
            [pay, gold] {
              if (UIHelper::CheckRequireResources(gold, Gold(), resource::kGold, true)) pay(0);
            },
            std::move(close));
      });
}
