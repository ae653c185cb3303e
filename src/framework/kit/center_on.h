#pragma once

#include "platform/core/geometry.h"

class Object;
namespace ui {
class ScrollView;
}

// Where a view has to stand for this object to be in its middle, as far as the content reaches.
Vec2 OffsetToCenter(const ui::ScrollView& view, const Object& object);
