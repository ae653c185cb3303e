#pragma once

#include <functional>
#include <vector>

#include "data/player/player_model.h"
#include "platform/core/object.h"

// Redraws a screen when the server has changed what it shows: at most once a frame, not while
// another screen covers it, and then as soon as it is uncovered. It goes on with the player's new
// state after another login.
//
//   watch->Watch([](PlayerModel& player) { return Objects{&player.Game(), &player.Castle()}; },
//                [this] { Refresh(); });
class ModelWatch : public Component {
 public:
  using Objects = std::vector<const SyncClientObject*>;
  static ModelWatch& On(const Component& screen) {
    return screen.GetObject().GetOrAdd<ModelWatch>();
  }

  // Replaces what it watched before, and redraws at the next frame.
  void Watch(std::function<Objects(PlayerModel&)> objects, std::function<void()> redraw);

  void OnFrame() override;
  int FrameOrder() const override { return 50; }  // what this frame brought has been applied

 private:
  void Subscribe();

  std::function<Objects(PlayerModel&)> objects_;
  std::function<void()> redraw_;
  SharedBase watched_;  // a root of the state; held, so that no newer one comes to lie at its place
  bool changed_ = false;
};
