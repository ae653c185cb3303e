/*
 * Goes through the theme's lines once, gathers fonts, atlases and the pictures used within texts,
 * and hands them to the text and draw libraries. The names of sprites come from the "pictures"
 * resource instead of the theme. NameColors stands apart because it needs nothing but the lines.
 */
#include "platform/view/look.h"

#include "platform/draw/sprite.h"
#include "platform/files/files.h"
#include "platform/files/resources.h"
#include "platform/text/fonts.h"
#include "platform/text/markup.h"
#include "platform/view/library.h"

namespace view {

void LoadLook() {
  std::vector<text::FontFile> fonts;
  std::vector<std::string> atlases, in_text;
  for (const Line& line : Library::Instance().ThemeLines()) {
    const auto says = [&](std::string_view word, std::string_view value) {
      return std::any_of(line.settings.begin(), line.settings.end(), [&](const Setting& setting) {
        return setting.word == word && setting.value == value;
      });
    };
    if (line.kind == "Pictures") atlases.push_back("art/" + line.name);
    if (line.kind == "InText") {
      in_text.push_back(line.name);
      // The line's name is the first picture and the words after it are the others: the name
      // "coin" with the words "gem" and "key" gives three.
      for (const Setting& next : line.settings) in_text.push_back(next.word);
    }
    if (line.kind != "Font") continue;
    text::FontFile font{line.name, says("bold", "yes"), says("italic", "yes"), {}};
    for (const Setting& setting : line.settings) {
      // A font without a "file" word is still passed on, with an empty path.
      if (setting.word == "file") font.path = "fonts/" + setting.value;
    }
    fonts.push_back(std::move(font));
  }
  const auto read = [](const std::string& path) { return files::Read(path); };
  text::LoadFonts(fonts, read);
  text::SetInlineSprites(std::move(in_text));
  NameColors(Library::Instance().ThemeLines());
  draw::LoadAtlases(atlases, read);

  std::map<std::string, std::string, std::less<>> names;
  const json::Value pictures = resources::Json("pictures");
  for (const auto& [name, picture] : pictures.AllMembers()) names[name] = picture.Text();
  draw::NameSprites(std::move(names));
}

void NameColors(const std::vector<Line>& theme) {
  std::map<std::string, Color, std::less<>> colors;
  for (const Line& line : theme) {
    if (line.kind != "Colors") continue;
    for (const Setting& named : line.settings) {
      // A value that can't be read as a colour is left out, and of two with the same name the
      // later one stays.
      if (const auto color = Color::Parse(named.value)) colors[named.word] = *color;
    }
  }
  text::SetColorNames(std::move(colors));
}

}  // namespace view
