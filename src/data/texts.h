#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "platform/core/task.h"
#include "platform/text/format.h"

enum class Language { VI, EN, TW, TL };
inline constexpr std::string_view kLanguages[] = {"VI", "EN", "TW", "TL"};  // as content names them

// The texts that the client shows. Code asks for those of its screens by name, through
// "texts/SUBJECT.h"; texts that come with data have numbers. A text that is missing shows its
// number or key, so that it can be seen and found. Extra texts follow the player's language at
// once, the others when they are read next.
namespace GameAssets {

// Texts of screens, messages and formats.
std::string GetClientText(int id);
// Names and descriptions of the configuration tables.
std::string GetLocalizeText(int id);
// The few texts that are there before any content: loading, failed downloads, notifications.
std::string GetExtraText(std::string_view key);

// The name of a table's row. What has none, because a server or a player knows more than these
// tables, is called "unknown": GameAssets::NameOf<tables::SoldierInfo>(type).
template <class Row>
std::string NameOf(int id) {
  return GetLocalizeText(Row::mapInfo.OrUnknown(id).Name);
}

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

// UTF-16 units that typed texts keep, beside whatever else a font draws.
const std::unordered_set<char16_t>& SupportedCharacters();

// Texts by number, as a file of the content has them.
class TextMap {
 public:
  // Replaces all texts. A later text replaces an earlier one of its number. False when the
  // end is damaged, which is logged; what stands before it is kept.
  bool Read(std::string_view path, std::string bytes);
  void Clear();
  // None when there is no such text.
  std::optional<std::string_view> Find(int id) const;

 private:
  struct Entry {
    int id;
    uint32_t begin;
    uint32_t size;
  };
  std::string bytes_;
  std::vector<Entry> entries_;  // by number, equal ones in the order of the file
};

// For texts that belong to a screen, such as those of help: "HelpText" in the player's language.
// `texts` must outlive the task.
std::string GetTextPathLocalize(std::string_view table);
Task ReadAsync(std::string path, TextMap& texts);

// Reads the extra texts, at every entry to the first state.
void ReadInitialTexts();
// Reads all texts, once a run and after new content has come.
Task ReadAllTexts();

}  // namespace GameAssets
