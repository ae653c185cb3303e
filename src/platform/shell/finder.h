#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/object.h"
#include "platform/json/json.h"

// How a person, or a test that plays like one, finds things on the screen.
namespace shell {

// The names of an object and of those above it: "page/HomeUI/menu/settings".
std::string PathOf(const Object& object);

// The first that can be seen by its name, its path ("HomeUI/menu/settings") or its text; the
// front-most one wins. "cells #3" is the third of all so named that can be tapped, in the order of
// the tree. None when nothing matches.
Object* FindVisible(std::string_view what);

// The whole screen in pixels.
Rect WholeScreen();

// Whether an object can be seen: active, not transparent, at least partly on the screen.
bool IsVisible(const Object& object);

// Where a finger would touch `what`, or why it can't. Of several the first that can be touched.
struct Spot {
  Vec2 position;
  std::string trouble;
};
Spot SpotFor(std::string_view what);

// All that can be seen below an object, or everywhere.
json::Value::List Describe(const Object* below);

}  // namespace shell
