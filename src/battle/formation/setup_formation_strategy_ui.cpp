/*
 * Lists the strategies that a hero knows and lets the player choose another one to use. Show
 * gathers them from the hero and binds a row to each; Select sends the choice with the hero's id,
 * and Detail opens a screen about it.
 */
#include "battle/formation/setup_formation_strategy_ui.h"

#include "calls/heroes.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/kit/fit_list.h"
#include "framework/opening.h"
#include "heroes/strategy_detail_ui.h"
#include "models/heroes.h"
#include "tables/heroes.h"

UI_BIND(SetupFormationStrategyCell, Icon, Name, Effect, TargetInfo, btnSelect, used)
UI_BIND(SetupFormationStrategyUI, m_tableView, m_cellTemplate, empty, everywhere, Select, Detail,
        Close)

void SetupFormationStrategyCell::Show(int32_t strategyId, bool is_used, bool may_change) {
  strategy = strategyId;
  used->SetActive(is_used);
  btnSelect->SetActive(may_change);
  const tables::StrategyInfo& info = tables::StrategyInfo::mapInfo.OrUnknown(strategyId);
  Icon->SetSprite(GameAssets::GetStrategyIcon(strategyId));
  Name->SetText(GameAssets::GetLocalizeText(info.Name));
  Effect->SetText(GameAssets::GetLocalizeText(info.ActiveEffectDesc));
  TargetInfo->SetText(GameAssets::GetLocalizeText(info.EffectTarget));
}

void SetupFormationStrategyUI::Show(const models::Hero& hero, bool may_change) {
  everywhere->SetActive(may_change);
  hero_ = hero.Id();
  // The first place holds the strategy in use; the loop below lists it together with the others.
  used_ = DataHelper::InPlace(hero.Strategy(), 0);
  std::vector<int32_t> known;
  for (int place = 0; place < 3; ++place) {
    const int32_t strategy = DataHelper::InPlace(hero.Strategy(), place);
    // Places with 0 or less are empty and get no row.
    if (strategy > 0) known.push_back(strategy);
  }
  rows_.Bind(
      *m_tableView, *m_cellTemplate,
      [this, may_change](SetupFormationStrategyCell& cell, int32_t strategy) {
        cell.Show(strategy, strategy == used_, may_change);
      },
      empty.Get());
  constexpr float kRow = 140;
  // The size must be read before known is moved into the rows below.
  FitList(*this, *m_tableView->GetObject().Parent(), static_cast<int>(known.size()), kRow);
  rows_.Show(std::move(known));
}

// He takes it into every army that he serves in.
void SetupFormationStrategyUI::Select(SetupFormationStrategyCell& cell) {
  // The strategy is already in use, so no call is made.
  if (cell.strategy == used_) return Close();
  NET_SwapBinhPhap(hero_, cell.strategy, CloseOnSuccess(*this));
}

void SetupFormationStrategyUI::Detail(SetupFormationStrategyCell& cell) {
  OpenScreen<StrategyDetailUI>(cell.strategy);
}
