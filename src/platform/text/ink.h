#pragma once

#include <vector>

#include "platform/text/layout.h"

namespace text {

// What can be seen of a line, for programs that look at the screen.
struct InkLine {
  Rect ink;                // around the letters themselves
  bool cuts_word = false;  // the next line begins inside a word or number
  bool shortened = false;  // ends with "…"
};

// The lines of a text in its box. Works everything out anew.
std::vector<InkLine> InkOf(std::string_view text, const Style& style, const Rect& box);

}  // namespace text
