/*
 * Changes a hero's ability again and again until the wanted one comes up, the cash or the allowed
 * number of rolls runs out, or the player stops it. DoIt starts and stops the run through
 * isRunning; AutoSpin looks in each frame whether a roll is due and leaves the request to Spin.
 * The answer adds a row and sets the time of the next roll, while answer_ keeps a second request
 * from going out before it. A refused or lost answer ends the run as well.
 */
#include "heroes/skills/auto_change_hero_ability_ui.h"

#include "calls/heroes.h"
#include "data/player/player.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "heroes/follow_hero.h"
#include "heroes/skills/ability_dialogs.h"
#include "messages/heroes.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/while_alive.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(AbilityRollRow, result)
UI_BIND(AutoChangeHeroAbilityUI, currentSkillIcon, selectedSkillIcon, currentSkillName,
        btnActionName, selectedSkillFilter, m_tableView, rowTemplate, emptyText, DoIt,
        OnFilterValueChanged)

namespace {

std::string NameOf(int32_t ability) {
  return GameAssets::NameOf<tables::HAbilityInfo>(ability);
}

}  // namespace

void AutoChangeHeroAbilityUI::Show(HeroPtr hero, int slotIdx) {
  _hero = std::move(hero);
  _slotIdx = slotIdx;
  std::vector<std::string> names;
  // The ids are followed from 1 without a gap, so that entry 0 is ability 1 and Wanted need only
  // add 1. A gap in the table would end the list there.
  for (int32_t id = 1; tables::HAbilityInfo::mapInfo.Contains(id); ++id) {
    names.push_back(NameOf(id));
  }
  selectedSkillFilter->SetEntries(std::move(names));
  rows_.Bind(
      *m_tableView, *rowTemplate,
      [](AbilityRollRow& row, const Roll& roll, int index) {
        row.result->SetText(text::Format("{0}. {1}", index + 1,
                                         texts::AbilityRolled(NameOf(roll.skill), roll.cash)));
      },
      emptyText.Get());
  rows_.Show({});
  // Called by hand so that the icon and the button are right before the player touches the list.
  OnFilterValueChanged();
  RefreshCurrent();
  FollowHero(*this, _hero, [this] { RefreshCurrent(); });
}

void AutoChangeHeroAbilityUI::OnFilterValueChanged() {
  selectedSkillIcon->SetSprite(GameAssets::GetHeroAbilityIcon(Wanted()));
  RefreshAction(false);
}

void AutoChangeHeroAbilityUI::RefreshCurrent() {
  const int32_t ability = AbilityIn(*_hero, _slotIdx);
  currentSkillIcon->SetSprite(GameAssets::GetHeroAbilityIcon(ability));
  currentSkillName->SetText(NameOf(ability));
}

void AutoChangeHeroAbilityUI::RefreshAction(bool notEnoughCash) {
  btnActionName->SetText(isRunning       ? texts::Stop()
                         : notEnoughCash ? texts::CashRanOut()
                                         : texts::Begin());
  // AutoSpin reads the wanted ability anew in each frame, so it must not change during a run.
  selectedSkillFilter->SetInteractable(!isRunning);
}

void AutoChangeHeroAbilityUI::DoIt() {
  // Stopping only clears the flag, which the task sees when it next wakes. A roll already sent
  // still gets its row.
  isRunning = !isRunning;
  RefreshAction(false);
  if (isRunning) StartTask(AutoSpin());
}

Task AutoChangeHeroAbilityUI::AutoSpin() {
  constexpr int kMostRolls = 30;
  bool ran_out = false;
  int rolls = 0;
  if (answer_.IsLost()) answer_.Forget();  // of an earlier run
  // The hero himself is compared, not the answer. If he has the wanted ability from the start,
  // nothing is rolled or paid.
  while (isRunning && Wanted() != AbilityIn(*_hero, _slotIdx)) {
    if (answer_.IsLost()) {  // it went with its connection: paid, perhaps
      ShowMessage(texts::RollsEndedTitle(), texts::RollsUnknownMessage());
      break;
    }
    // The time is a member, so stopping and starting again does not shorten the pause.
    if (!answer_.IsAwaited() && clocks::GameSeconds() >= next_roll_at_) {
      // Reached only when no answer is awaited, so the thirtieth roll is still judged before the
      // run ends.
      if (rolls == kMostRolls) break;
      // Asked before each roll, because the price rises from 0 once the last ticket is used.
      const int32_t cost = AbilityChangePrice();
      if (cost > Player().Game().Cash()) {
        ran_out = true;
        break;
      }
      ++rolls;
      Spin(cost);
    }
    co_await NextFrame();
  }
  isRunning = false;
  RefreshAction(ran_out);
  if (ran_out) {
    ShowMessage(texts::RollsEndedTitle(), texts::RollsEndedMessage());
  }
}

void AutoChangeHeroAbilityUI::Spin(int32_t cost) {
  constexpr double kBetweenRolls = 2;
  NET_ChangeHeroAbility(_hero->Id(), _slotIdx + 1, cost,
                        WhileAlive(this,
                                   [this, cost, held = answer_.Await()](
                                       const std::shared_ptr<ChangeHeroAbilityResponse>& reply) {
                                     answer_.Forget();
                                     if (!reply->Success()) {
                                       isRunning = false;
                                       return RefreshAction(false);
                                     }
                                     // The pause counts from the answer, not from the request: one
                                     // that comes at 12.5 allows the next roll at 14.5.
                                     next_roll_at_ = clocks::GameSeconds() + kBetweenRolls;
                                     results_.push_back({reply->NewAbility, cost});
                                     rows_.Show(results_, true);
                                     m_tableView->ReloadAtScroll(1);
                                   }),
                        false);
}
