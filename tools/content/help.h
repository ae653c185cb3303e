#pragma once

#include "tables.h"

namespace content {

// The help pages as the client has them: texts by number, and which belong together.
struct Help {
  std::string topics;  // JSON
  std::vector<NumberedText> texts;
};
Help ReadHelp(const Sheet& sheet, Problems& problems);

}  // namespace content
