/*
 * Compares a hero before and after a rebirth, takes the cost and plays the effect. OpenHeroReborn
 * first asks the server for the level, experience and power to expect, and opens the dialog only
 * if that succeeds. Confirm sends the request, and its success starts an animation whose end
 * closes the dialog and runs the caller's callback. Two coroutines share the drum, with IsPlaying
 * deciding which of them turns it.
 */
#include "heroes/hero_reborn_ui.h"

#include "calls/heroes.h"
#include "data/player/player.h"
#include "data/rules/heroes.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/tween.h"
#include "framework/ui_helper.h"
#include "heroes/follow_hero.h"
#include "heroes/hero_figures.h"
#include "messages/heroes.h"
#include "models/heroes.h"
#include "platform/core/clock.h"
#include "platform/core/while_alive.h"
#include "platform/view/theme.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroRebonInfo, hero, StatDevInt, StatDevStr, StatDevAgi, Soldiers, Strategy, Generalissimo,
        Skill)
UI_BIND(RebornEffect, transRotateObject, content, groupOverlay, SpeedIdle, Acc)
UI_BIND(HeroRebornUI, CurrentInfo, NextInfo, costHeroCard, costGold, costGoldCard, figure, confirm,
        rebornEffect, asks, happens, Confirm)

namespace {

constexpr int32_t kKimBai = 55;

// Entries are keyed by the count that a rebirth leads to: a hero reborn twice pays what entry 3
// asks. The costs shown, the button and Confirm all read them here, so they agree.
const tables::RebornInfo& NextRebirth(const models::Hero& hero) {
  return tables::RebornInfo::mapInfo.OrUnknown(hero.RebornCount() + 1);
}

}  // namespace

void HeroRebonInfo::Show(const tables::HeroInfo& heroInfo, int power, int level, int64_t exp,
                         int rebornCount) {
  hero->Show(heroInfo, power, level, exp, rebornCount);
  ShowGrowth(*StatDevInt, heroInfo.DevIntel, rebornCount);
  ShowGrowth(*StatDevStr, heroInfo.DevStr, rebornCount);
  ShowGrowth(*StatDevAgi, heroInfo.DevAgi, rebornCount);
  const tables::RebornInfo& gives = tables::RebornInfo::mapInfo.OrUnknown(rebornCount);
  // The order must match the labels in MarkChanges, which pairs them by index. Level 0 counts as
  // level 1 for the soldiers.
  figures_ = {DataHelper::HeroLevelSoldiers(heroInfo, std::max(level, 1), rebornCount),
              DataHelper::StrategyPoints(heroInfo, rebornCount), gives.LevelOfGeneralissimo,
              gives.NumOfSkill};
  Soldiers->SetText(texts::SoldiersLed(StringHelper::FormatNumberDecimal(figures_[0])));
  Strategy->SetText(texts::StrategyPoints(figures_[1]));
  Generalissimo->SetText(texts::CommandLevel(figures_[2]));
  Skill->SetText(texts::StrategySlots(figures_[3]));
}

// Both sides must have been shown before, since this compares their stored figures. With 1200
// soldiers before and 1500 now, the difference of 300 turns the label jade-light; equal figures
// give it parchment-light, which also clears an earlier mark.
void HeroRebonInfo::MarkChanges(const HeroRebonInfo& before) {
  const Ref<ui::Label> labels[] = {Soldiers, Strategy, Generalissimo, Skill};
  for (size_t i = 0; i < figures_.size(); ++i) {
    const int64_t more = figures_[i] - before.figures_[i];
    labels[i]->SetColor(view::ThemeColor(more > 0   ? "jade-light"
                                         : more < 0 ? "short"
                                                    : "parchment-light"));
  }
}

// --- The effect ---

void RebornEffect::Rotate(float dt, float speed) {
  Transform& turned = transRotateObject->Place();
  // Scaled by the frame time, so the pace does not depend on the frame rate: at 6 degrees a
  // second, a frame of 0.02 seconds adds 0.12 degrees.
  turned.SetTurn(turned.Turn() + dt * speed);
}

// Ends by itself at the first frame after Play has set IsPlaying, so the two never keep turning
// the drum together.
Task RebornEffect::Idle() {
  while (!IsPlaying) {
    Rotate(clocks::FrameSeconds(), SpeedIdle);
    co_await NextFrame();
  }
}

Task RebornEffect::Play(float duration, std::function<void()> onFinished) {
  constexpr float kCovers = 0.65f, kHolds = 0.5f;
  IsPlaying = true;
  groupOverlay->SetShown(true);
  groupOverlay->alpha = 0;
  // Starting from the idle speed avoids a jump. With the default values, 3.5 seconds bring it from
  // 6 to about 6 + 3.5 * 240 = 846 degrees a second.
  PlayingSpeed = SpeedIdle;
  for (float t = 0; t < duration; t += clocks::FrameSeconds()) {
    PlayingSpeed += clocks::FrameSeconds() * Acc;
    Rotate(clocks::FrameSeconds(), PlayingSpeed);
    co_await NextFrame();
  }
  // The drum keeps its final speed while the overlay fades in over it.
  ActionEaseInverval cover(kCovers, TweenFunc::Cubic_EaseOut);
  while (!cover.IsFinished()) {
    groupOverlay->alpha = cover.Step(clocks::FrameSeconds());
    Rotate(clocks::FrameSeconds(), PlayingSpeed);
    co_await NextFrame();
  }
  // Hidden only now, when the overlay covers it, so that nobody sees it vanish.
  content->SetActive(false);
  groupOverlay->alpha = 1;
  co_await Seconds(kHolds);
  // Must be cleared before Idle starts, or its loop would end at once and the drum would stand
  // still.
  IsPlaying = false;
  StartTask(Idle());
  groupOverlay->SetShown(false);
  // Comes last, because the dialog's callback closes the screen that this effect belongs to.
  onFinished();
}

// --- The dialog ---

void HeroRebornUI::Show(HeroPtr hero, int rebornLevel, int64_t rebornExp, int rebornPower,
                        std::function<void()> reborn) {
  _hero = std::move(hero);
  reborn_ = std::move(reborn);
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(_hero->Id());
  figure->SetSprite(GameAssets::GetHeroFigure(_hero->Id()));
  CurrentInfo->Show(info, _hero->Power(), _hero->Level(), _hero->Exp(), _hero->RebornCount());
  NextInfo->Show(info, rebornPower, rebornLevel, rebornExp, _hero->RebornCount() + 1);
  // Needs both columns filled, so it follows the two Show calls.
  NextInfo->MarkChanges(*CurrentInfo);
  const PlayerState& player = Player();
  const tables::RebornInfo& takes = NextRebirth(*_hero);
  costHeroCard->ShowCost(_hero->Id(), takes.NeedHeroCard,
                         stock::GetHeroCardCount(_hero->Id(), player));
  costGold->ShowResourceCost(resource::kGold, takes.NeedGold,
                             stock::GetResource(resource::kGold, player));
  costGoldCard->ShowItemCost(kKimBai, takes.NeedKimBai, stock::GetItemCount(kKimBai, player));
  confirm->SetEnableButton(_hero->Level() >= takes.NeedLevel && HasMeansToBeReborn(*_hero));
  // The count is captured as it is now. Once the hero's count differs, the columns and costs
  // describe a rebirth that is already past.
  FollowHero(*this, _hero, [this, before = _hero->RebornCount()] {
    if (_hero->RebornCount() != before) Close();
  });
}

void HeroRebornUI::OnUIStart() {
  rebornEffect->StartTask(rebornEffect->Idle());
}

void HeroRebornUI::Confirm() {
  const tables::RebornInfo& takes = NextRebirth(*_hero);
  if (_hero->Level() < takes.NeedLevel) {
    return ShowMessage(texts::RebornTitle(), texts::RebornNeedsLevel(takes.NeedLevel));
  }
  const int64_t gold = stock::GetResource(resource::kGold);
  if (!UIHelper::CheckRequireResources(takes.NeedGold, gold, resource::kGold, true)) return;
  // The request names the count to reach, the same number by which NextRebirth found the costs.
  NET_HeroReborn(_hero->Id(), _hero->RebornCount() + 1,
                 WhileAlive(this, [this, held = lost_answers::Await(this)](bool success) {
                   if (success) PlayResult();
                 }));
}

// Nobody leaves before the light has covered all.
void HeroRebornUI::PlayResult() {
  constexpr float kTurns = 3.5f;
  asks->SetActive(false);
  happens->SetActive(true);
  DialogAnim::Of(*this).SetClose(true);
  rebornEffect->StartTask(rebornEffect->Play(kTurns, [this] {
    DialogAnim::Of(*this).SetClose(false);
    // Copied to a local first, because reborn_ belongs to the screen being closed. The caller's
    // callback runs after Close and so does not depend on the dialog any more.
    const auto reborn = reborn_;
    Close();
    reborn();
  }));
}

bool HasMeansToBeReborn(const models::Hero& hero) {
  const tables::RebornInfo& takes = NextRebirth(hero);
  // Holding exactly what is needed is enough: 20 cards meet a NeedHeroCard of 20.
  return stock::GetHeroCardCount(hero.Id()) >= takes.NeedHeroCard &&
         stock::GetResource(resource::kGold) >= takes.NeedGold &&
         stock::GetItemCount(kKimBai) >= takes.NeedKimBai;
}

void OpenHeroReborn(const HeroPtr& hero, std::function<void()> reborn) {
  // The callback keeps its own copies of the hero and of `reborn`, since the reply arrives after
  // this function has returned.
  NET_ReviewHeroReborn(hero->Id(), hero->RebornCount() + 1, [hero, reborn](const auto& reply) {
    if (!reply->Success()) return;
    // The order here is level, experience, power, while HeroRebonInfo::Show takes the power first.
    // All are numbers, so a mix-up would still compile.
    OpenScreen<HeroRebornUI>(hero, reply->Level, reply->Exp, reply->Power, reborn);
  });
}
