/*
 * Gathers the characters that fonts can draw, using FreeType, and compares them with the game's
 * texts. The text font's characters are taken whole; those of other fonts join them only where a
 * text uses them. The result comes from a sorted set, so it doesn't depend on the order in which
 * the folder lists its fonts.
 */
#include "letters.h"

#include <fmt/format.h>
#include <ft2build.h>
#include FT_FREETYPE_H

#include <filesystem>
#include <set>
#include <stdexcept>

#include "platform/text/fonts.h"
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
  // FreeType tells the end of the character map by glyph 0, not by the character code.
  for (FT_ULong code = FT_Get_First_Char(face, &glyph); glyph != 0;
       code = FT_Get_Next_Char(face, code, &glyph)) {
    letters.insert(static_cast<char32_t>(code));
  }
  FT_Done_Face(face);
  return letters;
}

}  // namespace

std::string Letters(const std::string& fonts, const std::vector<NumberedText>& texts,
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

  for (const auto& [id, text, file, line] : texts) {
    for (size_t at = 0; at < text.size();) {
      const char32_t letter = text::Next(text, at);
      // The insertion also marks the letter as seen, so a missing one is reported once, with the
      // first text that has it.
      if (letter == '\n' || !shown.insert(letter).second) continue;
      if (others.contains(letter)) continue;
      problems.push_back({file, line,
                          fmt::format("no font has U+{:04X}, in \"{}\"",
                                      static_cast<uint32_t>(letter), text.substr(0, 60))});
    }
  }
  std::string letters;
  for (const char32_t letter : shown) {
    // Characters beyond U+FFFF and those that don't stand alone are left out of the result, though
    // a font must still have them.
    if (letter <= 0xFFFF && text::StandsAlone(letter)) text::Append(letters, letter);
  }
  return letters;
}

}  // namespace content
