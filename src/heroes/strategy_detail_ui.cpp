/*
 * Draws a strategy's card, either as it is learnt or as a hero knows it, and sends the requests to
 * forget, move or raise it. Both ways of showing pass through Draw, which keeps the strategy and
 * its level for the buttons. The requests also need the hero, which is set by the overload that
 * takes one; the other overload hides those buttons. StrategyInfoUI is a shorter card that keeps
 * no state.
 */
#include "heroes/strategy_detail_ui.h"

#include <algorithm>

#include "calls/heroes.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/dialogs.h"
#include "heroes/follow_hero.h"
#include "models/heroes.h"
#include "platform/core/while_alive.h"
#include "tables/heroes.h"
#include "tables/shops.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(StrategyFigure, what, figure)
UI_BIND(StrategyDetailUI, Name, Difficulty, Description, Effect, TargetInfo, chance, damage, now,
        highest, AvailablePointsText, Icon, ObjRemove, ObjPriority, ObjLevelUp, objClose, Remove,
        SetPriority, LevelUp)
UI_BIND(StrategyInfoUI, Name, Difficulty, Effect, Icon)

namespace {

using DataHelper::TenThousandths;

constexpr int32_t kOfMind = 2;  // HeroClazz
constexpr int32_t kTopLevel = 7;

// Takes ten-thousandths and drops the remainder: 7500 gives 75, and so does 7550.
int32_t Percent(int32_t part) {
  return part / 100;
}

// What the levels above the first have brought.
std::string Gained(const tables::StrategyInfo& info, int32_t level) {
  // The first level gains nothing. With a factor of 500 ten-thousandths, level 4 gains 3 * 500 =
  // 1500, shown as 15. The chance case leaves this aside and gives the whole chance at that level.
  const int32_t gain = TenThousandths(info.BonusFactor) * (level - 1);
  switch (info.LevelBonus) {
    case DataHelper::kBetterChance:
      return texts::StrategyBonusChance(DataHelper::StrategyChance(info.id, level));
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

void StrategyFigure::Show(std::string_view line) {
  constexpr std::string_view kBetween = ": ";
  // "Damage: 75%" is cut at 6, and its figure starts at 8. Without a separator find returns npos,
  // which min brings down to the line's length, so the whole line becomes the label.
  const size_t end = std::min(line.find(kBetween), line.size());
  what->SetText(std::string(line.substr(0, end)));
  // The start is held to the line's length because substr throws beyond it; the figure is then
  // empty.
  figure->SetText(std::string(line.substr(std::min(end + kBetween.size(), line.size()))));
}

void StrategyDetailUI::Show(int32_t strategyId) {
  Draw(strategyId, 1);
  for (const Ref<Object>& change : {ObjRemove, ObjPriority, ObjLevelUp}) change->SetActive(false);
  objClose->SetActive(true);
  AvailablePointsText->GetObject().Parent()->SetActive(false);
}

void StrategyDetailUI::Show(HeroPtr hero, int slot, bool viewOnly) {
  using DataHelper::InPlace;
  hero_ = std::move(hero);
  slot_ = slot;
  // hero_ has to be set before this. Stored levels count from 0, so a stored 3 is drawn as level
  // 4, and level_ holds the 4.
  Draw(InPlace(hero_->Strategy(), slot), InPlace(hero_->StrategyLevel(), slot) + 1);
  const bool full = std::ranges::all_of(
      std::array{0, 1, 2}, [this](int place) { return InPlace(hero_->Strategy(), place) > 0; });
  const bool changes = !viewOnly;
  objClose->SetActive(viewOnly);
  // Forgetting is offered when all three places are filled, and not for the first place, which
  // cannot be moved forward either.
  ObjRemove->SetActive(changes && full && slot > 0);
  ObjPriority->SetActive(changes && slot > 0);
  // At level 7 there is nothing further to ask for, so the button goes.
  ObjLevelUp->SetActive(changes && level_ < kTopLevel);
  AvailablePointsText->GetObject().Parent()->SetActive(changes);
  AvailablePointsText->SetText(fmt::format("{}", DataHelper::AvailableBinhPhapPoints(*hero_)));
  if (changes) FollowHero(*this, hero_);
}

void StrategyDetailUI::Draw(int32_t strategyId, int32_t level) {
  strategy_ = strategyId;
  level_ = level;
  const tables::StrategyInfo& info = tables::StrategyInfo::mapInfo.OrUnknown(strategyId);
  Name->SetText(GameAssets::GetLocalizeText(info.Name));
  Icon->SetSprite(GameAssets::GetStrategyIcon(info.id));
  Difficulty->SetText(DifficultyOf(info));
  Description->SetText(GameAssets::GetLocalizeText(info.Description));
  Effect->SetText(GameAssets::GetLocalizeText(info.ActiveEffectDesc));
  TargetInfo->SetText(GameAssets::GetLocalizeText(info.EffectTarget));

  // At its first level the present chance is this one.
  chance->SetShown(info.LevelBonus != DataHelper::kBetterChance || level > 1);
  // This line gives the chance at level 1 whatever level is drawn; the chance at the present level
  // stands in the line for now.
  chance->Show(texts::StrategyChance(DataHelper::StrategyChance(strategyId, 1)));
  // A strategy with no damage factor shows no damage line.
  damage->SetShown(info.DmgFactor > 0);
  const int32_t harm = Percent(TenThousandths(info.DmgFactor));
  damage->Show(info.HeroClazz == kOfMind ? texts::StrategyDamageMind(harm)
                                         : texts::StrategyDamageSword(harm));
  now->Show(texts::StrategyNow(level, Gained(info, level)));
  // The same reckoning as for the present level, taken at 7: a factor of 500 gives 6 * 500 = 3000,
  // shown as 30.
  highest->Show(texts::StrategyHighest(kTopLevel, Gained(info, kTopLevel)));
  FitBoard(*this);
}

void StrategyDetailUI::Remove() {
  // The answer comes later and reads hero_ and strategy_ at that time, so the callback is tied to
  // the life of this card.
  AskGravely(texts::ForgetStrategyTitle(), texts::ForgetStrategyQuestion(), texts::Remove(),
             WhileAlive(this, [this] {
               NET_DestroyBinhPhap(hero_->Id(), strategy_, CloseOnSuccess(*this));
             }));
}

void StrategyDetailUI::SetPriority() {
  // Unlike forgetting and raising, this is sent at once without a question.
  NET_SwapBinhPhap(hero_->Id(), strategy_, CloseOnSuccess(*this));
}

void StrategyDetailUI::LevelUp() {
  const std::string name = GameAssets::NameOf<tables::StrategyInfo>(strategy_);
  AskGravely(texts::StrategyUpgradeTitle(), texts::StrategyUpgradeQuestion(name, level_ + 1),
             texts::UpgradeLevelTitle(), WhileAlive(this, [this] {
               // The level sent is the one to be reached, the same as in the question: from level
               // 3 both say 4. The slot goes out counted from 0.
               NET_LevelUpPhap(hero_->Id(), slot_, strategy_, level_ + 1, CloseOnSuccess(*this));
             }));
}

void StrategyInfoUI::Show(int32_t strategyId) {
  const tables::StrategyInfo& info = tables::StrategyInfo::mapInfo.OrUnknown(strategyId);
  Name->SetText(GameAssets::GetLocalizeText(info.Name));
  Icon->SetSprite(GameAssets::GetStrategyIcon(strategyId));
  Difficulty->SetText(DifficultyOf(info));
  Effect->SetText(GameAssets::GetLocalizeText(info.ActiveEffectDesc));
}
