#pragma once

#include <string_view>

namespace ui {

// Beside a widget: what plays its states, "normal" and "pressed", as clips.
class Clips {
 public:
  virtual ~Clips() = default;
  virtual bool HasClip(std::string_view name) const = 0;
  virtual std::string_view State() const = 0;
  virtual void PlayState(std::string_view state) = 0;
};

}  // namespace ui
