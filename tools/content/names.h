#pragma once

#include <set>
#include <string>
#include <vector>

#include "tables.h"

namespace content {

// Reports names of things that are written out: they stand in their tables alone, templates say
// "@AttibuteInfo/0" and code asks NameOf. Call CheckRules first, which reads the finished tables.
// The rows that templates name are given back.
std::set<std::string> CheckNames(const std::string& templates,
                                 const std::vector<Sheet>& client_texts,
                                 const TableCompiler& compiler, Problems& problems);

}  // namespace content
