#pragma once

#include <string>
#include <vector>

#include "texts.h"

namespace content {

// The opening story as the client plays it, "Intro/steps". Its texts join those of the screens.
// Call CheckRules first, which reads the finished tables.
std::string Story(const std::vector<Sheet>& sheets, const std::string& source,
                  TableCompiler& tables, ClientTexts& texts, Problems& problems);

}  // namespace content
