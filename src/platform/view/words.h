#pragma once

#include <string_view>
#include <vector>

#include "platform/core/object.h"

// What templates can say of every object, and of widgets beside the fields that they bind.
namespace view {

enum class Fit { Set, Unfit, Unknown };

Fit SetObjectWord(Object& object, std::string_view word, std::string_view value);
std::vector<std::string_view> ObjectWords();
// Render layers: "Default", "UI", "ScreenOverlay", "Reveal". -1 when there is none.
int LayerNamed(std::string_view name);

Fit SetWidgetWord(Component& component, std::string_view word, std::string_view value);
std::vector<std::string_view> WidgetWords(const Kind& kind);

}  // namespace view
