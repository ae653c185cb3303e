#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/geometry.h"

namespace text {

// What the tags around a letter say.
struct Look {
  Color color;
  bool bold = false;
  bool italic = false;
  bool underline = false;
  float size = 0;
  float line_height = 1;  // of the font's own; below 0: so many units
  int link = -1;          // in Marked::links
  friend bool operator==(const Look&, const Look&) = default;
};

// From `begin` to the next span, letters of one look; or a sprite, which stands for one letter.
struct Span {
  size_t begin = 0;
  Look look;
  int sprite = -1;
};

struct Marked {
  std::string text;  // without tags; a sprite is U+FFFC
  std::vector<Span> spans;
  std::vector<std::string> links;
};

// Pure red and green mean a loss and a gain: the game has its own for both, and lighter ones for
// outlined letters.
Color OwnColor(const Color& given, bool outlined = false);

// What sentences call a colour, "<color=gain>": the theme's names.
void SetColorNames(std::map<std::string, Color, std::less<>> names);
// Whether texts can say it: a name or #RRGGBB.
bool IsColor(std::string_view value);
// For readers who don't know the theme: its names of colours become #RRGGBB.
std::string WithColorFigures(std::string rich);

// `size` is that of the text around, which relative sizes count from.
Marked ReadMarkup(std::string_view rich, const Look& base);
Marked WithoutMarkup(std::string_view plain, const Look& base);

}  // namespace text
