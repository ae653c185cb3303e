#pragma once

#include "platform/core/component.h"

namespace ui {

// On a text that is only the beginning of what is read elsewhere: it may end where its place does.
class Excerpt : public Component {};

}  // namespace ui
