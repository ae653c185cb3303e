#pragma once

#include <string>
#include <vector>

#include "tables.h"

namespace content {

// Names of things stand in their tables alone: templates say "@AttibuteInfo/0", code asks NameOf.
// Asks the finished tables, so the rules must have read them.
void CheckNames(const std::string& templates, const std::vector<Sheet>& client_texts,
                const TableCompiler& compiler, Problems& problems);

}  // namespace content
