#pragma once

#include <set>
#include <string>
#include <string_view>

#include "texts.h"

namespace content {

// The form of the content: all that the game's code and screens are built against, a line each.
// Rows, figures and wording may change within a form. A game would misread content of another one:
// tools/publish and the phones keep each apart, by the hash of this text. The guide is JSON.
std::string Form(TableCompiler& compiler, const std::set<std::string>& rows_of_templates,
                 const ClientTexts& texts, std::string_view story, std::string_view help,
                 std::string_view guide);

}  // namespace content
