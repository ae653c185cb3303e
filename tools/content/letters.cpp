#include "letters.h"

#include <fmt/format.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include <utf8proc.h>

#include <filesystem>
#include <set>
#include <stdexcept>

#include "platform/text/unicode.h"

namespace content {

namespace {

constexpr std::string_view kTextFont = "NotoSans-Regular.ttf";

using Set = std::set<char32_t>;

Set LettersOf(FT_Library library, const std::filesystem::path& font) {
  FT_Face face = nullptr;
  if (FT_New_Face(library, font.c_str(), 0, &face) != 0) {
    throw std::runtime_error(fmt::format("{} can't be read as a font", font.string()));
  }
  Set letters;
  FT_UInt glyph = 0;
  for (FT_ULong code = FT_Get_First_Char(face, &glyph); glyph != 0;
       code = FT_Get_Next_Char(face, code, &glyph)) {
    letters.insert(static_cast<char32_t>(code));
  }
  FT_Done_Face(face);
  return letters;
}

// Marks alone could be piled up without end; controls and foreign blanks have no place in a name.
bool StandsAlone(char32_t letter) {
  if (letter == ' ') return true;
  switch (utf8proc_category(static_cast<utf8proc_int32_t>(letter))) {
    case UTF8PROC_CATEGORY_CN:
    case UTF8PROC_CATEGORY_CC:
    case UTF8PROC_CATEGORY_CF:
    case UTF8PROC_CATEGORY_CO:
    case UTF8PROC_CATEGORY_CS:
    case UTF8PROC_CATEGORY_MN:
    case UTF8PROC_CATEGORY_MC:
    case UTF8PROC_CATEGORY_ME:
    case UTF8PROC_CATEGORY_ZS:
    case UTF8PROC_CATEGORY_ZL:
    case UTF8PROC_CATEGORY_ZP:
      return false;
    default:
      return letter <= 0xFFFF;
  }
}

}  // namespace

std::string Letters(const std::string& fonts, const std::vector<std::string_view>& texts,
                    Problems& problems) {
  FT_Library library = nullptr;
  if (FT_Init_FreeType(&library) != 0) throw std::runtime_error("no fonts can be read");
  Set shown, others;
  for (const auto& entry : std::filesystem::directory_iterator(fonts)) {
    const std::string ending = entry.path().extension().string();
    if (ending != ".ttf" && ending != ".otf") continue;
    const bool is_text = entry.path().filename() == kTextFont;
    (is_text ? shown : others).merge(LettersOf(library, entry.path()));
  }
  FT_Done_FreeType(library);

  for (const std::string_view text : texts) {
    for (size_t at = 0; at < text.size();) {
      const char32_t letter = text::Next(text, at);
      if (letter == '\n' || !shown.insert(letter).second) continue;
      if (others.contains(letter)) continue;
      problems.push_back({"", 0,
                          fmt::format("no font has U+{:04X}, in \"{}\"",
                                      static_cast<uint32_t>(letter), text.substr(0, 60))});
    }
  }
  std::string letters;
  for (const char32_t letter : shown) {
    if (StandsAlone(letter)) text::Append(letters, letter);
  }
  return letters;
}

}  // namespace content
