/*
 * Shows the level reached, its title and a row for each feature the title unlocks. OnUIRefresh
 * counts how long the screen has been seen, and Tap closes it through the caller's callback once
 * that is long enough.
 */
#include "framework/common_ui/level_up_ui.h"

#include "data/player/player_model.h"
#include "data/sprites.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "tables/rules.h"
#include "texts/common.h"

UI_BIND(LevelUpUI, Effect, Level, GroupUnlock, UnlockItemSample, DelayDuration, Tap)

void LevelUpUI::Show(std::function<void()> onClose) {
  on_close_ = std::move(onClose);
  showing_time_ = 0;
  // Rows of an earlier showing go back to the pool first, to be taken again below.
  for (const Ref<Object>& item : shown_) {
    if (item) items_.Store(*item);
  }
  shown_.clear();
  if (Effect) StartTask(PlayEffect());

  const int32_t level = Player().Game().Level();
  const auto* title = tables::WarlordTitleInfo::mapInfo.Find(level);
  Level->SetText(texts::PlayerLevel(level, title ? GameAssets::GetLocalizeText(title->Name) : ""));
  for (const int32_t id : title ? title->UnlockFeature : tables::Ints()) {
    const auto* feature = tables::TitleUnlockInfo::mapInfo.Find(id);
    // A feature missing from the table gets no row; without any row the whole group is hidden.
    if (feature == nullptr) continue;
    Object& item = items_.Get();
    item.SetSiblingIndex(-1);
    item.GetBelow<ui::Image>()->SetSprite(fmt::format("leveup_unlock{}", feature->ICON));
    item.GetBelow<ui::Label>()->SetText(GameAssets::GetLocalizeText(feature->Name));
    shown_.emplace_back(&item);
  }
  GroupUnlock->SetActive(!shown_.empty());
}

Task LevelUpUI::PlayEffect() {
  Effect->Play("appear", 1);
  while (!Effect->IsCompleted()) co_await NextFrame();
  Effect->Play("idle", anim::SkeletalAnimation::kForever);
}

void LevelUpUI::Tap() {
  if (showing_time_ < DelayDuration) return;
  // A copy is called, because closing may replace or destroy the member while it runs.
  const auto close = on_close_;
  if (close) close();
}

void LevelUpUI::OnUIRefresh() {
  showing_time_ += clocks::FrameSeconds();
}
