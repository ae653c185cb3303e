#pragma once

#include <string>
#include <vector>

#include "tables.h"

namespace content {

// Every character that the game may show, each once: those of the text font, and those that our
// texts use and another font has. Typed and received words keep them and whatever else a font
// draws. A character of our texts that no font has is reported.
std::string Letters(const std::string& fonts, const std::vector<NumberedText>& texts,
                    Problems& problems);

}  // namespace content
