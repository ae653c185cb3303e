#pragma once

#include <optional>
#include <string>

#include "platform/core/component.h"
#include "platform/draw/sprite.h"

namespace ui {

// Pictures that are in memory only while a screen is that shows them: `+ Atlas pictures=wars`.
class Atlas : public Component {
 public:
  std::string pictures;
  void OnCreated() override;

 private:
  std::optional<draw::SharedAtlases> loaded_;
};

}  // namespace ui
