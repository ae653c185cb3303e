#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace text {

// A font file and what it serves. Letters that a family lacks are taken from the others, in order.
struct FontFile {
  std::string family;  // "title", "body"
  bool bold = false;
  bool italic = false;
  std::string path;  // as `read` takes it
};

// In place of all earlier ones. A file that is no font is logged and left out.
void LoadFonts(const std::vector<FontFile>& files,
               const std::function<std::string(const std::string&)>& read);

// Sprites for <sprite=n>, by number.
void SetInlineSprites(std::vector<std::string> names);

// How many pixels of the screen a unit of the labels takes: letters are drawn sharp at that size.
void SetPixelsPerUnit(float scale);
float PixelsPerUnit();

}  // namespace text
