/*
 * Shows the outcome of a finished fight and then reveals its rewards one after another. Show
 * settles at once who won and which texts appear, then hands booty cells and hero rows to tasks,
 * each with its own delay counted from the opening. Those tasks share hurried_: once Hurry sets
 * it, waits end and growth stops at full size. The script is kept for ShowReport, which opens the
 * detailed report on top of this screen.
 */
#include "battle/screens/battle_reward_ui.h"

#include "battle/screens/battle_report_ui.h"
#include "battle/texts/ending.h"
#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/tween.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/text/unicode.h"
#include "platform/ui/canvas.h"
#include "platform/ui/movements.h"
#include "platform/view/theme.h"
#include "session/sound/scene_sound.h"
#include "texts/battle.h"

UI_BIND(BattleRewardUI, heroTemplate, giftItem, objWin, objLose, nothing, reason, ways, ShowReport,
        Exit, Hurry)

namespace {

// Delays in seconds, added up along the way. With two booty cells these start at 0.57 and 0.69,
// and the first hero row at 0.69 + 0.12 + 0.06 = 0.87; without booty that row starts at 0.63.
constexpr float kFirst = 0.45f;  // after the title
constexpr float kNext = 0.12f, kRow = 0.06f;

// "60.480 vàng, 79.680 lương thực"; empty when nothing was taken.
std::string Listed(const models::Gift& reward) {
  std::string goods;
  for (const auto& [key, cell] : reward.Resources()) {
    // Merit is not listed among the goods; Show reads it separately through MeritOf.
    if (cell.ResourceType() == resource::kMerit) continue;
    goods += fmt::format("{}<b>{}</b> {}", goods.empty() ? "" : ", ",
                         StringHelper::FormatNumberDecimal(cell.Quantity()),
                         text::Lower(UIHelper::ResourceName(cell.ResourceType())));
  }
  return goods;
}

}  // namespace

void BattleRewardUI::Show(Shared<models::FightingScript> script,
                          std::function<void()> take_revenge) {
  script_ = std::move(script);
  take_revenge_ = std::move(take_revenge);
  const models::FightingScript& results = *script_;
  auto& screen = GetObject().GetOrAdd<ui::CanvasGroup>();
  ui::Movements::Instance().Run(screen, view::ThemeTime("dialog-open"),
                                [&screen](float part) { screen.alpha = part; });
  // Equal flags mean victory for the player's side: a defender has won when the attacker has not,
  // false == false.
  const bool won = results.IsAttackerWin() == results.IsAttacker();
  objWin->SetShown(won);
  objLose->SetShown(!won);

  reason->SetText(battle::TellEnding(results));
  const models::Gift& reward = results.Reward();
  const bool booty = !reward.Resources().empty() || !reward.Items().empty();
  // Gained hero experience alone keeps this label hidden, even if a text is set below. Resources
  // in a lost fight do not count as booty here.
  nothing->SetShown(reward.UpdatedHeroes().empty() && (!won || !booty) &&
                    !battle::IsOfOthers(results));  // what those got stands in their war's log
  const int32_t merit = won ? 0 : MeritOf(reward);
  // Only a defender who lost gets this list. It is set after the merit text and so replaces it
  // when both apply.
  const std::string taken = won || results.IsAttacker() ? "" : Listed(reward);
  if (merit > 0) nothing->SetText(texts::MeritOfLoser(merit));
  if (!taken.empty()) nothing->SetText(texts::TakenByRaiders(taken));
  const float delay = won && booty ? ShowBooty(reward, kFirst) : kFirst;
  ShowHeroes(reward, delay + kNext);
  const Ref<anim::SkeletalAnimation> shown = won ? objWin : objLose;
  shown->Play(1);
  StartTask(WaitAnimEnd(shown));
  StartTask(OpenWays());
  SceneSound::Instance().PlaySfx(sound::Find(won ? "Sounds/won" : "Sounds/lost"));
}

// Returns when the last of it is there.
float BattleRewardUI::ShowBooty(const models::Gift& reward, float delay) {
  Object& row = *giftItem->GetObject().Parent();
  row.SetActive(true);
  // Captures delay by reference, so each cell pushes back the next one and the final value is what
  // ShowBooty returns.
  const auto add = [&]() -> ItemView& {
    Object& item = giftItem->GetObject().Clone(row);
    item.SetActive(true);
    StartTask(Arrive(&item, delay += kNext));
    return *item.Get<ItemView>();
  };
  for (const auto& [key, cell] : reward.Resources()) {
    add().ShowResource(cell.ResourceType(), cell.Quantity());
  }
  for (const auto& [key, cell] : reward.Items()) add().ShowItem(cell.ItemType(), cell.Quantity());
  return delay;
}

void BattleRewardUI::ShowHeroes(const models::Gift& reward, float delay) {
  Object& heroes = *heroTemplate->GetObject().Parent();
  for (const auto& [key, gained] : reward.UpdatedHeroes()) {
    Object& row = heroTemplate->GetObject().Clone(heroes);
    row.SetActive(true);
    StartTask(Learn(row.Get<RewardHeroExpView>(), gained, delay += kRow));
  }
}

// Not at once: whoever skipped the battle may still touch the place where they appear.
Task BattleRewardUI::OpenWays() {
  ways->SetActive(false);
  // Counts down one second and ignores hurried_, so Hurry does not bring the buttons sooner.
  for (float left = 1; left > 0; left -= clocks::FrameSeconds()) co_await NextFrame();
  ways->SetActive(true);
}

Task BattleRewardUI::WaitAnimEnd(Ref<anim::SkeletalAnimation> animation) {
  while (!animation->IsCompleted()) co_await NextFrame();
  animation->Play("idle", anim::SkeletalAnimation::kForever);
}

Task BattleRewardUI::Wait(Ref<Object> thing, float delay) {
  thing->GetOrAdd<ui::CanvasGroup>().alpha = 0;
  // Checks hurried_ every frame, so a running wait ends early; with a delay of 0 it hides the
  // thing and goes on without losing a frame.
  for (; delay > 0 && !hurried_; delay -= clocks::FrameSeconds()) co_await NextFrame();
}

// A cell or row turns in, gold dust rises from it.
Task BattleRewardUI::Arrive(Ref<Object> thing, float delay) {
  constexpr float kSeconds = 0.35f, kSmall = 0.5f;
  co_await Wait(thing, delay);
  thing->Get<ui::CanvasGroup>()->alpha = 1;
  if (auto* dust = thing->GetBelow<anim::SkeletalAnimation>()) dust->Play(1);
  ActionEaseInverval growth(kSeconds, TweenFunc::Back_EaseOut);
  while (!growth.IsFinished() && !hurried_) {
    // Grows from half size: an eased step of 0.5 gives a scale of 0.75.
    thing->Place().SetScale(kSmall + (1 - kSmall) * growth.Step(clocks::FrameSeconds()));
    co_await NextFrame();
  }
  // Sets the exact size, also when Hurry broke off the loop midway.
  thing->Place().SetScale(1);
}

void BattleRewardUI::Hurry() {
  hurried_ = true;
  // Reaches rows still waiting as well; Learn finishes those again once they have their data.
  for (RewardHeroExpView* hero : GetObject().GetAllBelow<RewardHeroExpView>()) hero->Finish();
}

// His bar begins to run when it can be seen.
Task BattleRewardUI::Learn(Ref<RewardHeroExpView> hero, const models::UpdateHeroCell& gained,
                           float delay) {
  // The gained cell is a reference used after this wait, so the reward must outlive it.
  co_await Wait(&hero->GetObject(), delay);
  hero->Show(gained);
  hero->avatar->SetSprite(GameAssets::GetHeroCaller(static_cast<int>(gained.HeroType())));
  // Hurry may have called Finish before Show filled this row, so it is repeated here.
  if (hurried_) hero->Finish();
  co_await Arrive(&hero->GetObject(), 0);
}

void BattleRewardUI::ShowReport() {
  // Leaving the report this way closes this screen too, if it still exists by then.
  const LeavesBy leaves{[result = Ref(this)](UIController&) {
    if (result) result->Close();
  }};
  // Roles are offered only if the player's own combat reports contain this fight.
  const bool raid = Player().Battle().CombatReports().Find(script_->Id()) != nullptr;
  OpenScreen<BattleReportUI>(
      ClosesWith(this), leaves, !script_->IsAttacker(), script_,
      BattleReportUI::Offers{
          .roles = raid, .revenge = take_revenge_ != nullptr, .take_revenge = take_revenge_});
}
