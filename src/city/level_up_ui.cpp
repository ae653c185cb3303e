/*
 * Queues, fills and closes the window for a new level. Announce puts the opening in line, Show
 * starts the effect and watches the level, and Refresh rebuilds the content from the title tables
 * whenever the level changes. The time shown adds up frame by frame and decides when a tap may
 * close the window.
 */
#include "city/level_up_ui.h"

#include "data/player/player.h"
#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "framework/kit/model_watch.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "tables/rules.h"
#include "texts/common.h"

UI_BIND(LevelUpUI, Effect, Level, GroupUnlock, UnlockItemSample, gains, might, wits, men,
        DelayDuration, Tap)

void LevelUpUI::Announce() {
  if (World::Instance().Find<LevelUpUI>()) return;  // it follows the player's level
  // The level is captured when queued and compared when its turn comes. If levels 5 and 6 are both
  // queued before either is shown, the entry for 5 yields nothing and the one for 6 opens.
  GameUI::Instance().SeeNext([level = Player().Game().Level()]() -> UIController* {
    if (level != Player().Game().Level()) return nullptr;  // a later one is told, too
    return GameUI::Instance().OpenNow<LevelUpUI>(OnLayer{GameUI::UI_LAYER_POPUP});
  });
}

void LevelUpUI::Show() {
  if (Effect) StartTask(PlayEffect());
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{{&player.Game(), {models::Game::KEY_LEVEL}}};
      },
      [this] { Refresh(); });
  Refresh();
}

void LevelUpUI::Refresh() {
  const int32_t level = Player().Game().Level();
  const auto* title = tables::WarlordTitleInfo::mapInfo.Find(level);
  Level->SetText(texts::PlayerLevel(level, title ? GameAssets::GetLocalizeText(title->Name) : ""));
  // The rows of the previous level go first, or a second Refresh would list them beside the new
  // ones.
  for (const Ref<Object>& item : unlocked_) item->Destroy();
  unlocked_.clear();
  // A level without a title row gives an empty list, which hides the whole group below.
  for (const int32_t id : title ? title->UnlockFeature : tables::Ints()) {
    const auto* feature = tables::TitleUnlockInfo::mapInfo.Find(id);
    if (feature == nullptr) continue;
    Object& item = UnlockItemSample->Clone(*UnlockItemSample->Parent());
    item.SetActive(true);
    item.GetBelow<ui::Image>()->SetSprite(fmt::format("leveup_unlock{}", feature->ICON));
    item.GetBelow<ui::Label>()->SetText(GameAssets::GetLocalizeText(feature->Name));
    unlocked_.emplace_back(&item);
  }
  GroupUnlock->SetActive(!unlocked_.empty());
  ShowGains(level);
}

// Gains are the difference between two neighbouring rows: Strength 12 after 10 reads "+2". If
// either row is absent, as for the first level in the table, the group is hidden.
void LevelUpUI::ShowGains(int32_t level) {
  const auto* now = tables::WarlordTitleInfo::mapInfo.Find(level);
  const auto* before = tables::WarlordTitleInfo::mapInfo.Find(level - 1);
  if (gains) gains->SetActive(now != nullptr && before != nullptr);
  if (now == nullptr || before == nullptr) return;
  for (const auto& [label, more] : {std::pair(might.Get(), now->Strength - before->Strength),
                                    {wits.Get(), now->Intelligence - before->Intelligence},
                                    {men.Get(), now->Soldiers - before->Soldiers}}) {
    if (label != nullptr) label->SetText(fmt::format("+{}", more));
  }
}

Task LevelUpUI::PlayEffect() {
  Effect->Play("appear", 1);
  while (!Effect->IsCompleted()) co_await NextFrame();
  Effect->Play("idle", anim::SkeletalAnimation::kForever);
}

// With a DelayDuration of 1, a tap after 0.4 seconds does nothing.
void LevelUpUI::Tap() {
  if (showing_time_ >= DelayDuration) Close();
}

void LevelUpUI::OnUIRefresh() {
  showing_time_ += clocks::FrameSeconds();
}
