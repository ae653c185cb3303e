#pragma once

#include "tables.h"

namespace content {

// What no single cell can show, asked of the finished files through the client's own reader:
// nothing may lead to a dead end, and rows that the client takes for granted must be there.
void CheckRules(TableCompiler& compiler);

// Formats of the tables get as many arguments as their places ask for.
void CheckTexts(TableCompiler& compiler);

}  // namespace content
