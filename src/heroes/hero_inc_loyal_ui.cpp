/*
 * Offers to raise a hero's loyalty and shows what it costs at his present loyalty. After the first
 * drawing the screen follows the hero: a change redraws the prices, or closes the screen once he
 * has reached the most. Both buttons end in Pay, whose amount tells the server how the player
 * pays.
 */
#include "heroes/hero_inc_loyal_ui.h"

#include "calls/heroes.h"
#include "data/rules/heroes.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/effect_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/follow_hero.h"
#include "models/heroes.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(HeroIncLoyalUI, hero, heroName, costCash, costGold, goldOption, ConfirmCash, ConfirmGold)

namespace {

int64_t Gold() {
  return stock::GetResource(resource::kGold);
}

}  // namespace

void HeroIncLoyalUI::Show(HeroPtr raised) {
  hero_ = std::move(raised);
  heroName->SetText(UIHelper::HeroName(hero_->Id()));
  Refresh();
  FollowHero(*this, hero_,
             [this] { hero_->TotalLoyal() < DataHelper::kMostLoyal ? Refresh() : Close(); });
}

void HeroIncLoyalUI::Refresh() {
  hero->Show(*hero_);
  const int32_t loyal = hero_->TotalLoyal();
  const int32_t gold = DataHelper::CostGoldIncHeroLoyal(loyal);
  costCash->SetText(StringHelper::FormatNumberDecimal(DataHelper::CostCashIncHeroLoyal(loyal)));
  // A price of 0 means that gold is not offered at this loyalty.
  goldOption->SetActive(gold > 0);
  if (gold > 0) costGold->SetText(UIHelper::Cost(gold, Gold()));
}

void HeroIncLoyalUI::ConfirmCash() {
  // The price is worked out again from the hero and not taken from the label.
  Pay(DataHelper::CostCashIncHeroLoyal(hero_->TotalLoyal()));
}

void HeroIncLoyalUI::ConfirmGold() {
  const int32_t gold = DataHelper::CostGoldIncHeroLoyal(hero_->TotalLoyal());
  // The call is made only if there is enough gold.
  if (UIHelper::CheckRequireResources(gold, Gold(), resource::kGold, true)) Pay(0);
}

void HeroIncLoyalUI::Pay(int32_t cash) {
  NET_GainHeroLoyal(cash, hero_->Id(), CloseOnSuccess(*this));
}
