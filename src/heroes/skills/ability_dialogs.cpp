/*
 * Shows the ability in one of a hero's places and lets the player change it for one that the
 * server's answer names. Change sends the price last shown, and the answer starts an animation
 * that runs the frame over the choices and stops at the new ability. Ability ids count from 1,
 * choices and places from 0. While _runningRandom is set, previews and redraws from model changes
 * are held back, and the end of the animation catches up with them.
 */
#include "heroes/skills/ability_dialogs.h"

#include "calls/heroes.h"
#include "data/player/player.h"
#include "data/rules/heroes.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "heroes/follow_hero.h"
#include "heroes/skills/auto_change_hero_ability_ui.h"
#include "messages/heroes.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroAbilityUI, skillIcon, skillName, skillDescription)
UI_BIND(AbilityChoice, icon, name, focus, tick)
UI_BIND(HeroLearnAbilityUI, tweenType, skillIcon, skillName, skillDescription, costFree,
        skillContainers, buttonChange, buttonAuto, costCash, Preview, Change, ShowAutoChange,
        ShowHelp)

namespace {

constexpr int kSkillCount = 32, kSlots = 6;

void ShowIcon(ui::Image& image, int32_t ability) {
  if (const auto* icon = GameAssets::GetHeroAbilityIcon(ability)) return image.SetSprite(icon);
  image.SetSprite("skill_bg_lock");
}

}  // namespace

int32_t AbilityIn(const models::Hero& hero, int slotIdx) {
  return DataHelper::InPlace(hero.Ability(), slotIdx);
}

int32_t FreeAbilityChanges() {
  constexpr int32_t kTicket = 52;
  return stock::GetItemCount(kTicket);
}
int32_t AbilityChangePrice() {
  // A single ticket makes the change free, whatever the price; the automatic changes ask here too.
  return FreeAbilityChanges() > 0 ? 0 : stock::GetPrice(stock::price::kHeroAbility);
}

void HeroAbilityUI::Show(const HeroPtr& hero, int slotIdx) {
  const tables::HAbilityInfo& ability =
      tables::HAbilityInfo::mapInfo.OrUnknown(AbilityIn(*hero, slotIdx));
  ShowIcon(*skillIcon, ability.id);
  skillName->SetText(GameAssets::GetLocalizeText(ability.Name));
  skillDescription->SetText(GameAssets::GetLocalizeText(ability.Description));
}

// --- To learn another ---

void HeroLearnAbilityUI::Show(HeroPtr hero, int slotIdx) {
  _hero = std::move(hero);
  _slotIdx = slotIdx;
  for (int i = 0; i < skillContainers.Count(); ++i) {
    ShowIcon(*skillContainers[i]->icon, i + 1);
    skillContainers[i]->name->SetText(GameAssets::NameOf<tables::HAbilityInfo>(i + 1));
  }
  ShowCurrent(AbilityIn(*_hero, _slotIdx));
  // ShowCurrent has to run first, as it sets currentSkillId. Ability 5 rests at choice 4; an id of
  // 0 gives -1, just before the first choice.
  currentSelectedIdx = currentSkillId - 1;
  Refresh();
  FollowHero(*this, _hero, [this] {
    if (!_runningRandom) Refresh();
  });
  // The rolls of the other dialog change the hero, too.
  ModelWatch::On(*this).Also([this](PlayerState&) { return ModelWatch::Objects{_hero.Get()}; },
                             [this] { ShowWhatHeHas(); });
}

void HeroLearnAbilityUI::ShowCurrent(int32_t skillId) {
  // The animation calls this in each frame, often with the same id, and then no text needs to be
  // set again.
  if (skillId == currentSkillId) return;
  currentSkillId = skillId;
  const tables::HAbilityInfo& ability = tables::HAbilityInfo::mapInfo.OrUnknown(skillId);
  ShowIcon(*skillIcon, skillId);
  skillName->SetText(GameAssets::GetLocalizeText(ability.Name));
  skillDescription->SetText(text::Format("{0}\n{1}",
                                         GameAssets::GetLocalizeText(ability.Description),
                                         texts::AbilityStrength(ability.BuffPercent)));
  for (int i = 0; i < skillContainers.Count(); ++i) {
    skillContainers[i]->focus->SetActive(i == skillId - 1);
  }
}

void HeroLearnAbilityUI::Refresh() {
  const int32_t free = FreeAbilityChanges();
  // The price is kept for Change, so that the request names the one that was on the screen.
  cashChange = AbilityChangePrice();
  costFree->SetShown(free > 0);
  costFree->SetText(texts::FreeTimes(free));
  costCash->SetShown(free == 0);
  costCash->ShowResourceCost(resource::kCash, cashChange, Player().Game().Cash());

  const int32_t present = AbilityIn(*_hero, _slotIdx);
  for (const Ref<AbilityChoice> choice : skillContainers) choice->tick->SetActive(false);
  for (int slot = 0; slot < kSlots; ++slot) {
    const int32_t other = AbilityIn(*_hero, slot);
    const Ref<AbilityChoice> choice = other > 0 ? skillContainers[other - 1] : nullptr;
    // Ticks mark what the hero has in his other places. If they hold abilities 7 and 9 and this
    // one holds 3, choices 6 and 8 are ticked and choice 2 is not.
    if (choice && other != present) choice->tick->SetActive(true);
  }
}

void HeroLearnAbilityUI::ShowWhatHeHas() {
  // The hero may already have the new ability while the frame still runs; showing it now would
  // give away the result.
  if (_runningRandom) return;
  ShowCurrent(AbilityIn(*_hero, _slotIdx));
  currentSelectedIdx = currentSkillId - 1;
  Refresh();
}

void HeroLearnAbilityUI::Preview(int index) {
  // A preview leaves currentSelectedIdx alone, so the next run starts where the frame last rested
  // and not at the ability looked at.
  if (!_runningRandom) ShowCurrent(index + 1);
}

void HeroLearnAbilityUI::Change() {
  const auto changed = [this, held = lost_answers::Await(this)](const auto& reply) {
    if (reply->Success()) ShowRandomSkill(reply->NewAbility);
  };
  // The request counts places from 1, so place 0 goes out as 1. The answer uses this dialog and is
  // therefore tied to its life.
  NET_ChangeHeroAbility(_hero->Id(), _slotIdx + 1, cashChange, WhileAlive(this, changed));
}

void HeroLearnAbilityUI::ShowRandomSkill(int32_t skillId) {
  StartTask(ShowRandomAnim(skillId));
}

// Two rounds and on to the new one, however near it is.
Task HeroLearnAbilityUI::ShowRandomAnim(int32_t skillId) {
  constexpr float kSeconds = 3;
  _runningRandom = true;
  EnableButtons(false);
  // The two rounds keep the count positive even if the new ability lies before the frame. From
  // choice 20 to ability 3 it is 2 - 20 + 64 = 46 steps, and (20 + 46) % 32 = 2, the choice of
  // ability 3.
  const int steps = skillId - 1 - currentSelectedIdx + 2 * kSkillCount;
  ActionEaseInverval interval(kSeconds, static_cast<TweenFunc::TweenType>(tweenType));
  while (!interval.IsFinished()) {
    const float progress = interval.Step(clocks::FrameSeconds());
    const int passed = static_cast<int>(progress * static_cast<float>(steps));
    // Each position is reckoned from the resting place, which must therefore not move before the
    // loop is over.
    ShowCurrent((currentSelectedIdx + passed) % kSkillCount + 1);
    co_await NextFrame();
  }
  // The steps are rounded down, so the loop need not have shown the last one.
  ShowCurrent(skillId);
  currentSelectedIdx = skillId - 1;
  _runningRandom = false;
  EnableButtons(true);
  Refresh();
}

void HeroLearnAbilityUI::EnableButtons(bool enabled) {
  // Both buttons lead to new rolls, and a second run would move the same frame.
  for (ui::Button* button : {buttonChange.Get(), buttonAuto.Get()}) {
    button->SetInteractable(enabled);
  }
}

void HeroLearnAbilityUI::ShowAutoChange() {
  OpenScreen<AutoChangeHeroAbilityUI>(_hero, _slotIdx);
}

void HeroLearnAbilityUI::ShowHelp() {
  constexpr float kWidth = 700;
  ShowInfo(texts::Help(), texts::AbilitiesHelp(), text::Side::Start, kWidth);
}
