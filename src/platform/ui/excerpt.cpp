/*
 * Only binds Excerpt, a mark without any code of its own.
 */
#include "platform/ui/excerpt.h"

#include "platform/view/bind.h"

namespace ui {

UI_BIND(Excerpt)

}  // namespace ui
