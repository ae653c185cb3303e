/*
 * Fills one row of the list of strategy books and opens the card of the strategy that a row's book
 * teaches. The base list hands each row its index, the strategy's id and the stock.
 */
#include "heroes/skills/hero_learn_strategy_ui.h"

#include "data/rules/books.h"
#include "data/sprites.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "heroes/strategy_detail_ui.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroLearnStrategyCell, Icon, Name, Type, Effect, Quanlity)
UI_BIND(HeroLearnStrategyUI, m_tableView, rowTemplate, emptyText, hint, Learn, ShowDetail)

void HeroLearnStrategyCell::Show(int index, int32_t strategyId, int32_t quanlity) {
  // The type is shown by an attribute's name: HeroClazz 2 takes row 10, and other values take row
  // 9.
  constexpr int32_t kOfMind = 2, kStratagem = 10, kBattleSkill = 9;
  Index = index;
  const tables::StrategyInfo& strategy = tables::StrategyInfo::mapInfo.OrUnknown(strategyId);
  Icon->SetSprite(GameAssets::GetStrategyIcon(strategyId));
  Name->SetText(GameAssets::GetLocalizeText(strategy.Name));
  Type->SetText(GameAssets::NameOf<tables::AttibuteInfo>(
      strategy.HeroClazz == kOfMind ? kStratagem : kBattleSkill));
  Effect->SetText(GameAssets::GetLocalizeText(strategy.ActiveEffectDesc));
  Quanlity->SetText(texts::InStock(StringHelper::FormatNumberDecimal(quanlity)));
}

void HeroLearnStrategyUI::ShowDetail(HeroLearnStrategyCell& cell) {
  // The card opens by id alone, at level 1 and without buttons for changes.
  OpenScreen<StrategyDetailUI>(TaughtBy(listItems.At(cell.Index)));
}
