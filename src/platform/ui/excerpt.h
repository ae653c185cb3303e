#pragma once

#include "platform/core/component.h"

namespace ui {

// On a text of which a part is shown, as it runs past or is read elsewhere: it may end where its
// place does.
class Excerpt : public Component {};

}  // namespace ui
