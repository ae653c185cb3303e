#include "heroes/strategy_detail_ui.h"

#include "data/rules/numbers.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "tables/heroes.h"
#include "tables/shops.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(StrategyDetailUI, Name, Difficulty, Description, Effect, TargetInfo, LevelBonusInfo,
        AvailablePointsText, Icon, ObjRemove, ObjPriority, ObjLevelUp, ObjClose, Remove,
        SetPriority, LevelUp, Close)
UI_BIND(StrategyInfoUI, Name, Difficulty, Effect, Icon, Close)

namespace {

constexpr int32_t kOfMind = 2;  // HeroClazz

int32_t Percent(float part) {
  return DataHelper::Whole<int32_t>(part * 100);
}
int32_t Chance(float difficulty) {
  return Percent(1 - difficulty / 3);
}

// What the levels above the first have brought.
std::string Gained(const tables::StrategyInfo& info, float difficulty, int32_t level) {
  const float gain = info.BonusFactor * static_cast<float>(level - 1);
  switch (info.LevelBonus) {
    case 1:
      return texts::StrategyBonusChance(Chance(difficulty - gain));
    case 2:
      return info.HeroClazz == kOfMind ? texts::StrategyBonusMind(Percent(gain))
                                       : texts::StrategyBonusSword(Percent(gain));
    default:
      return texts::StrategyBonus(Percent(gain));
  }
}

std::string DifficultyOf(const tables::StrategyInfo& info) {
  return texts::StrategyDifficulty(GameAssets::NameOf<tables::CPDifficultInfo>(info.Difficult));
}

void AskGravely(const std::string& title, const std::string& question, const std::string& yes,
                std::function<void()> then) {
  Ask({.title = title, .message = question, .yes = yes, .no = texts::Keep(), .grave = true},
      std::move(then));
}

}  // namespace

void StrategyDetailUI::ShowReadOnly(int32_t strategyId) {
  GameUI::Instance().Open<StrategyDetailUI>(
      "UI/StrategyDetailUI", [strategyId](StrategyDetailUI& card, std::function<void()> close) {
        card.Show({.strategyId = strategyId}, std::move(close));
      });
}

void StrategyDetailUI::Show(Card card, std::function<void()> onClose) {
  constexpr int32_t kTopLevel = 7;
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  card_ = std::move(card);
  const int32_t level = card_.level;
  const tables::StrategyInfo& info = tables::StrategyInfo::mapInfo.OrUnknown(card_.strategyId);
  const tables::CPDifficultInfo& grade = tables::CPDifficultInfo::mapInfo.OrUnknown(info.Difficult);
  Name->SetText(GameAssets::GetLocalizeText(info.Name));
  Icon->SetSprite(GameAssets::GetStrategyIcon(info.id));
  Difficulty->SetText(DifficultyOf(info));
  Description->SetText(GameAssets::GetLocalizeText(info.Description));
  Effect->SetText(GameAssets::GetLocalizeText(info.ActiveEffectDesc));
  TargetInfo->SetText(GameAssets::GetLocalizeText(info.EffectTarget));
  AvailablePointsText->SetText(fmt::format("{}", card_.availablePoints));

  std::string bonus = texts::StrategyChance(Chance(grade.Factor));
  if (info.DmgFactor > 0) {
    bonus +=
        "\n" + (info.HeroClazz == kOfMind ? texts::StrategyDamageMind(Percent(info.DmgFactor))
                                          : texts::StrategyDamageSword(Percent(info.DmgFactor)));
  }
  bonus += "\n" + texts::StrategyNow(level, Gained(info, grade.Factor, level));
  bonus += "\n" + texts::StrategyHighest(kTopLevel, Gained(info, grade.Factor, kTopLevel));
  LevelBonusInfo->SetText(bonus);

  const bool changes = !card_.isViewOnly;
  ObjClose->SetActive(!changes);
  ObjRemove->SetActive(changes && card_.slotsAreFull && card_.slot > 0);
  ObjPriority->SetActive(changes && card_.slot > 0);
  ObjLevelUp->SetActive(changes && level < kTopLevel);
  AvailablePointsText->GetObject().Parent()->SetActive(changes);
}

void StrategyDetailUI::Remove() {
  AskGravely(texts::ForgetStrategyTitle(), texts::ForgetStrategyQuestion(), texts::Remove(),
             card_.onRemove);
}

void StrategyDetailUI::SetPriority() {
  const auto prefer = card_.onPriority;
  if (prefer) prefer();
}

void StrategyDetailUI::LevelUp() {
  const tables::StrategyInfo& info = tables::StrategyInfo::mapInfo.OrUnknown(card_.strategyId);
  AskGravely(
      texts::StrategyUpgradeTitle(),
      texts::StrategyUpgradeQuestion(GameAssets::GetLocalizeText(info.Name), card_.level + 1),
      texts::UpgradeLevelTitle(), card_.onLevelUp);
}

void StrategyInfoUI::Open(int32_t strategyId) {
  GameUI::Instance().Open<StrategyInfoUI>(
      "UI/StrategyInfoUI", [strategyId](StrategyInfoUI& card, std::function<void()> close) {
        card.Show(strategyId, std::move(close));
      });
}

void StrategyInfoUI::Show(int32_t strategyId, std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  const tables::StrategyInfo& info = tables::StrategyInfo::mapInfo.OrUnknown(strategyId);
  Name->SetText(GameAssets::GetLocalizeText(info.Name));
  Icon->SetSprite(GameAssets::GetStrategyIcon(strategyId));
  Difficulty->SetText(DifficultyOf(info));
  Effect->SetText(GameAssets::GetLocalizeText(info.ActiveEffectDesc));
}
