/*
 * Finds the named colours and times of the theme in the Library and reads their text as values.
 * ReadText tells its caller of a failure, while ThemeColor and ThemeTime log it and return what
 * they started with.
 */
#include "platform/view/theme.h"

#include "platform/core/log.h"
#include "platform/view/library.h"
#include "platform/view/value.h"

namespace view {

// "gold-light", "#F0C765", "#F0C76580", or a name with its opacity in percent: "ink/62".
bool ReadText(std::string_view text, Color& value) {
  if (const std::optional<Color> plain = Color::Parse(text)) {
    value = *plain;
    return true;
  }
  const size_t slash = text.find('/');
  const std::string* named = Library::Instance().FindValue("Colors", text.substr(0, slash));
  // The text behind a name must be a plain colour; it can't be another name.
  const std::optional<Color> color = named ? Color::Parse(*named) : std::nullopt;
  if (!color) return false;
  int percent = 100;
  if (slash != std::string_view::npos && !ReadText(text.substr(slash + 1), percent)) return false;
  value = *color;
  // The percentage scales the opacity that the named colour already has: at 255, "ink/62" gives 62
  // * 255 / 100 = 158.
  value.a = static_cast<uint8_t>(std::clamp(percent, 0, 100) * value.a / 100);
  return true;
}

Color ThemeColor(std::string_view name) {
  Color color;
  if (!ReadText(name, color)) logging::Error("UI", "the theme has no colour \"{}\"", name);
  return color;
}

float ThemeTime(std::string_view name) {
  float seconds = 0;
  const std::string* text = Library::Instance().FindValue("Times", name);
  if (text == nullptr || !ReadText(*text, seconds)) {
    logging::Error("UI", "the theme has no time \"{}\"", name);
  }
  return seconds;
}

}  // namespace view
