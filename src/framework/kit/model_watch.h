#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "data/player/player.h"
#include "platform/core/object.h"
#include "protocol/sync/sync_object.h"

// Redraws a screen when the server has changed what it shows: at most once a frame, not while
// another screen covers it or it waits for an answer of its own, and then as soon as that has
// passed. It goes on with the player's new state after another login.
//
//   ModelWatch::On(*this).Watch(
//       [](PlayerState& player) { return ModelWatch::Objects{&player.Game(), &player.Castle()}; },
//       [this] { Refresh(); });
class ModelWatch : public Component {
 public:
  struct Part {
    Part(const SyncClientObject* model, std::vector<int32_t> keys = {})
        : model(model), keys(std::move(keys)) {}

    const SyncClientObject* model;
    std::vector<int32_t> keys;  // of the fields that matter; all when none is named
  };
  using Objects = std::vector<Part>;
  using Choose = std::function<Objects(PlayerState&)>;

  static ModelWatch& On(const Component& screen) {
    return screen.GetObject().GetOrAdd<ModelWatch>();
  }

  // Replaces what it watched before, and redraws at the next frame.
  void Watch(Choose objects, std::function<void()> redraw);
  // Watches more, without a first redraw: the screen has just drawn it.
  void Also(Choose objects, std::function<void()> redraw);

  void OnFrame() override;
  int FrameOrder() const override { return 50; }  // after the server's news of this frame

 private:
  struct Drawn {
    Choose objects;
    std::function<void()> redraw;
    bool changed = false;
  };

  void Subscribe(const std::shared_ptr<Drawn>& drawn);

  std::vector<std::shared_ptr<Drawn>> drawn_;
  SharedBase player_;  // a root of the state; held, so that no newer one comes to lie at its place
};
