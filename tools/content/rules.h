#pragma once

#include "tables.h"

namespace content {

// Reads the finished tables as the client does, and reports what no single cell shows: what leads
// nowhere, and missing rows that the client takes for granted.
void CheckRules(TableCompiler& compiler);

// Reports texts of tables that ask for more arguments than the client gives them, or for fewer.
void CheckTexts(TableCompiler& compiler);

// The rows that code names, and what it gives to their texts.
std::string RowsOfCode();

}  // namespace content
