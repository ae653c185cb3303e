#pragma once

#include <optional>

#include "platform/core/component.h"
#include "platform/core/geometry.h"

namespace ui {

// Keeps a page from being stretched: where its place is larger than `largest`, it takes so much of
// it, in the middle or where its pivot stands. 0 is no limit. Its place is what its margins leave
// of its parent.
class AtMost : public Component {
 public:
  Vec2 largest{0, 0};

  void OnEnabled() override { Fit(); }
  void OnLateFrame() override { Fit(); }

 private:
  void Fit();

  std::optional<std::pair<Vec2, Vec2>> margins_;  // as the template has them
};

// Leaves out an ornament whose place is smaller than that.
class AtLeast : public Component {
 public:
  Vec2 smallest{0, 0};

  void OnLateFrame() override;
};

}  // namespace ui
