#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

#include "platform/core/task.h"
#include "platform/text/format.h"

enum class Language { VI, EN, TW, TL };

// The texts that the client shows. Code asks for those of its screens by name, through
// "data/client_texts.h"; texts that come with data have numbers. A text that is missing shows its
// number or key, so that it can be seen and found.
namespace GameAssets {

// Texts of screens, messages and formats.
std::string GetClientText(int id);
// Names and descriptions of the configuration tables.
std::string GetLocalizeText(int id);
// The few texts that are there before any content: loading, failed downloads, notifications.
std::string GetExtraText(std::string_view key);

template <class... Args>
std::string GetClientText(int id, const Args&... args) {
  return text::Format(GetClientText(id), args...);
}
template <class... Args>
std::string GetLocalizeText(int id, const Args&... args) {
  return text::Format(GetLocalizeText(id), args...);
}
template <class... Args>
std::string GetExtraText(std::string_view key, const Args&... args) {
  return text::Format(GetExtraText(key), args...);
}

// UTF-16 units of all characters that the fonts have; typed texts lose the others.
const std::unordered_set<char16_t>& SupportedCharacters();

using TextMap = std::unordered_map<int, std::string>;

// Reads a file of texts by number; a later text replaces an earlier one of its number. Damaged ends
// are logged, what stands before them is kept.
void ReadTexts(std::string_view path, std::string_view bytes, TextMap& texts);
// The same for a file of the content, such as the help texts. `texts` must outlive the task.
Task ReadAsync(std::string path, TextMap& texts);

// The chosen language: extra texts follow at once, the others when they are read next.
void SetLanguage(Language language);

// At every entry to the first state.
void ReadInitialTexts();
// Once a run, and after new content has come.
Task ReadAllTexts();

}  // namespace GameAssets
