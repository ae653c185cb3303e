/*
 * Collects model changes as flags and turns them into redraws in OnFrame. Subscribe attaches
 * listeners that do no more than set changed on their Drawn, so many messages within a frame cost
 * one redraw. OnFrame first moves over to a new player state, then waits while the screen is
 * inactive or awaits answers; the flags stay set meanwhile.
 */
#include "framework/kit/model_watch.h"

#include <algorithm>

#include "data/player/player_model.h"
#include "framework/ui_controller.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/view/bind.h"

UI_BIND(ModelWatch)

namespace {

bool Concerns(const std::vector<int32_t>& keys, const SyncedNetObjectData& data) {
  const auto* changed = dynamic_cast<const SyncedNetTableData*>(&data);
  return keys.empty() || changed == nullptr ||
         std::ranges::any_of(keys, [&](int32_t key) { return changed->Keys.Contains(key); });
}

}  // namespace

void ModelWatch::Watch(Choose objects, std::function<void()> redraw) {
  drawn_.clear();
  PlayerModel::Instance().UnsubscribeAllOf(this);
  Also(std::move(objects), std::move(redraw));
  drawn_.back()->changed = true;
}

void ModelWatch::Also(Choose objects, std::function<void()> redraw) {
  if (drawn_.empty()) player_ = SharedBase(&Player().Index());
  drawn_.push_back(std::make_shared<Drawn>(std::move(objects), std::move(redraw)));
  Subscribe(drawn_.back());
}

void ModelWatch::Subscribe(const std::shared_ptr<Drawn>& drawn) {
  PlayerState& player = Player();
  for (const Part& part : drawn->objects(player)) {
    PlayerModel::Instance().SubscribeTrackingListener(
        *part.model, this,
        [keys = part.keys, heard = std::weak_ptr(drawn)](const auto&, const auto& data) {
          // The weak pointer keeps a listener from touching an entry that Watch has since dropped.
          const auto there = heard.lock();
          if (there && Concerns(keys, data)) there->changed = true;
        });
  }
}

void ModelWatch::OnFrame() {
  if (drawn_.empty()) return;
  // Another root means another player state, whose models have no listeners yet, so the entries
  // subscribe again and redraw.
  if (player_.Object() != &Player().Index()) {
    player_ = SharedBase(&Player().Index());
    for (const auto& drawn : drawn_) {
      drawn->changed = true;
      Subscribe(drawn);
    }
  }
  const auto* screen = GetObject().GetAbove<UIController>();
  if (screen != nullptr && (!screen->IsActive || screen->AwaitedAnswers > 0)) return;
  const Ref<ModelWatch> self = this;
  // Goes by index because a redraw may call Also and make drawn_ grow; self is tested first, since
  // a redraw may destroy this component.
  for (size_t i = 0; self && i < drawn_.size(); ++i) {
    const auto drawn = drawn_[i];  // a redraw may watch something else, or end the screen
    // The flag is cleared before the call, so a change heard during the redraw isn't lost.
    if (std::exchange(drawn->changed, false)) drawn->redraw();
  }
}
