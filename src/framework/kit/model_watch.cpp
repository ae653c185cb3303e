#include "framework/kit/model_watch.h"

#include "framework/ui_controller.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/view/bind.h"

UI_BIND(ModelWatch)

void ModelWatch::Watch(std::function<Objects(PlayerModel&)> objects, std::function<void()> redraw) {
  objects_ = std::move(objects);
  redraw_ = std::move(redraw);
  Subscribe();
}

void ModelWatch::Subscribe() {
  PlayerModel& player = PlayerModel::Instance();
  player.UnsubscribeAllOf(this);
  watched_ = SharedBase(&player.Index());
  changed_ = true;
  for (const SyncClientObject* object : objects_(player)) {
    player.SubscribeTrackingListener(*object, this,
                                     [this](const auto&, const auto&) { changed_ = true; });
  }
}

void ModelWatch::OnFrame() {
  if (!redraw_) return;
  if (watched_.Object() != &PlayerModel::Instance().Index()) Subscribe();
  if (!changed_) return;
  const auto* screen = GetObject().GetAbove<UIController>();
  if (screen != nullptr && !screen->IsActive) return;
  changed_ = false;
  const auto redraw = redraw_;
  redraw();
}
