#include "battle/screens/battle_reward_ui.h"

#include "models/heroes.h"
#include "models/mail.h"
#include "platform/core/object.h"

UI_BIND(BattleRewardUI, heroTemplate, giftItem, objWin, objLose, btnReport, nothing, ShowReport,
        Exit)

void BattleRewardUI::Show(const models::FightingScript& results, std::function<void()> onReport,
                          std::function<void()> onExit) {
  dialogAnim->ShowInstantlyAndHideNoAnim(std::move(onExit));
  _onReport = std::move(onReport);
  const bool won = results.IsAttackerWin() == results.IsAttacker();
  objWin->GetObject().SetActive(won);
  objLose->GetObject().SetActive(!won);

  nothing->SetActive(results.Reward().UpdatedHeroes().empty() &&
                     (!won || results.Reward().Resources().empty()));
  Object& heroes = *heroTemplate->GetObject().Parent();
  for (const auto& [key, gained] : results.Reward().UpdatedHeroes()) {
    Object& row = heroTemplate->GetObject().Clone(heroes);
    row.SetActive(true);
    row.Get<RewardHeroExpView>()->Show(gained);
  }
  if (won) {
    Object& resources = *giftItem->GetObject().Parent();
    resources.SetActive(!results.Reward().Resources().empty());
    for (const auto& [key, cell] : results.Reward().Resources()) {
      Object& item = giftItem->GetObject().Clone(resources);
      item.SetActive(true);
      item.Get<ItemView>()->ShowResource(cell.ResourceType(), cell.Quantity());
    }
  }
  const Ref<anim::SkeletalAnimation> shown = won ? objWin : objLose;
  shown->Play(1);
  StartTask(WaitAnimEnd(shown));
}

Task BattleRewardUI::WaitAnimEnd(Ref<anim::SkeletalAnimation> animation) {
  while (!animation->IsCompleted()) co_await NextFrame();
  animation->Play("idle", anim::SkeletalAnimation::kForever);
}

void BattleRewardUI::ShowReport() {
  if (_onReport) _onReport();
}

void BattleRewardUI::Exit() {
  dialogAnim->Close();
}
