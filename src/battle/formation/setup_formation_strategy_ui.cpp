#include "battle/formation/setup_formation_strategy_ui.h"

#include "data/sprites.h"
#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "framework/kit/fit_list.h"
#include "heroes/strategy_detail_ui.h"
#include "tables/heroes.h"

UI_BIND(SetupFormationStrategyCell, Icon, Name, Effect, TargetInfo, btnSelect, used)
UI_BIND(SetupFormationStrategyUI, m_tableView, m_cellTemplate, empty, Detail, Close)

void SetupFormationStrategyCell::Show(int32_t strategyId, bool is_used) {
  strategy = strategyId;
  used->SetActive(is_used);
  const tables::StrategyInfo& info = tables::StrategyInfo::mapInfo.OrUnknown(strategyId);
  Icon->SetSprite(GameAssets::GetStrategyIcon(strategyId));
  Name->SetText(GameAssets::GetLocalizeText(info.Name));
  Effect->SetText(GameAssets::GetLocalizeText(info.ActiveEffectDesc));
  TargetInfo->SetText(GameAssets::GetLocalizeText(info.EffectTarget));
}

void SetupFormationStrategyUI::Show(std::vector<int32_t> items, int32_t used) {
  rows_.Bind(
      *m_tableView, *m_cellTemplate,
      [used](SetupFormationStrategyCell& cell, int32_t strategy) {
        cell.Show(strategy, strategy == used);
      },
      empty.Get());
  constexpr float kRow = 140;
  FitList(*this, *m_tableView->GetObject().Parent(), static_cast<int>(items.size()), kRow);
  rows_.Show(std::move(items));
}

void SetupFormationStrategyUI::Detail(SetupFormationStrategyCell& cell) {
  GameUI::Instance().Open<StrategyDetailUI>(cell.strategy);
}
