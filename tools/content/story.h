#pragma once

#include <string>
#include <vector>

#include "texts.h"

namespace content {

// The opening story as the client plays it, "Intro/steps". Its texts join those of the screens.
// Asks the finished tables, so the rules must have read them.
std::string Story(const std::vector<Sheet>& sheets, const std::string& source,
                  TableCompiler& tables, ClientTexts& texts, Problems& problems);

}  // namespace content
