#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace text {

// A font file and what it serves. Letters that a family lacks are taken from the others, in order;
// a missing bold or italic cut is made from the one that is there.
struct FontFile {
  std::string family;  // "title", "body"
  bool bold = false;
  bool italic = false;
  std::string path;  // as `read` takes it
};

// Replaces all fonts; texts are set anew. A file that is no font is logged and left out.
void LoadFonts(const std::vector<FontFile>& files,
               const std::function<std::string(const std::string&)>& read);

// Whether a letter says something by itself: no mark, no control, no blank but the space.
bool StandsAlone(char32_t letter);
// Whether it can be seen: a font has more than a gap for it. Spaces and the ends of lines count.
bool IsDrawn(char32_t letter);
// What of a typed text can be seen. A mark counts with the letter that it joins, which may be the
// last one of `before`. Blanks of other widths become spaces.
std::string Drawn(std::string_view typed, std::string_view before = {});

// The sprites of <sprite=n>, by number.
void SetInlineSprites(std::vector<std::string> names);

}  // namespace text
