#pragma once

#include "platform/json/json.h"

namespace shell {

// What an eye would call a mistake of the screen as it stands now: a broken word, a text that hangs
// out of its frame, is cut, or lies on another. The list is empty on a finished screen.
json::Value::List FindFaults();

}  // namespace shell
