#pragma once

#include <functional>
#include <string>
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

// The sprites of <sprite=n>, by number.
void SetInlineSprites(std::vector<std::string> names);

}  // namespace text
