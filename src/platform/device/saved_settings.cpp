/*
 * Keeps settings in a sorted map and writes them out as one text file. The constructor parses the
 * file and, when that fails, lays the lines it could read over the copy from the save before. Set
 * and Delete touch only memory and mark a change; Save writes the whole map through
 * durable::Write, and only when something changed. `damaged_` carries the state of the file from
 * reading to the next save, which then doesn't keep it as the previous copy.
 */
#include "platform/device/saved_settings.h"

#include <charconv>

#include "platform/core/log.h"
#include "platform/device/durable_file.h"

// The file has a line for each entry, "i KEY NUMBER" or "t KEY TEXT", and a last line "end", by
// which a cut file is known. Line breaks, blanks in keys and backslashes are escaped.

namespace {

constexpr std::string_view kEnd = "end\n";

// Values keep their blanks, as a line is split at the first blank after the key; the key "a b" is
// written as a\sb.
void AppendEscaped(std::string& line, std::string_view text, bool key) {
  for (const char c : text) {
    if (c == '\\') {
      line += "\\\\";
    } else if (c == '\n') {
      line += "\\n";
    } else if (key && c == ' ') {
      line += "\\s";
    } else {
      line += c;
    }
  }
}

std::string Unescaped(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '\\' || i + 1 == text.size()) {
      plain += text[i];
      continue;
    }
    const char c = text[++i];
    plain += c == 'n' ? '\n' : c == 's' ? ' ' : c;
  }
  return plain;
}

}  // namespace

SavedSettings::SavedSettings(std::string path) : path_(std::move(path)) {
  if (path_.empty()) return;
  const std::optional<std::string> text = durable::Read(path_);
  Entries newest;
  if (text && Parse(*text, newest)) {
    entries_ = std::move(newest);
    return;
  }
  // Cut or lost: what was saved before, and over it the lines that are still whole.
  if (const auto previous = durable::Read(durable::Previous(path_))) Parse(*previous, entries_);
  for (auto& [key, entry] : newest) entries_[key] = std::move(entry);
  damaged_ = true;
  if (text) logging::Warning("Settings", "{} is damaged; {} settings kept", path_, entries_.size());
}

// Fills `entries` as it goes, so what was read before a bad line stays there when it returns
// false; the constructor relies on that.
bool SavedSettings::Parse(std::string_view text, Entries& entries) {
  while (!text.empty()) {
    const size_t end = text.find('\n');
    if (end == text.npos) return false;
    const std::string_view line = text.substr(0, end);
    text.remove_prefix(end + 1);
    if (line == "end") return text.empty();

    // In "i volume 7" the key starts at 2 and the blank is at 8. A line of fewer than two
    // characters finds no blank, so line[1] isn't read.
    const size_t blank = line.find(' ', 2);
    if (blank == line.npos || line[1] != ' ') return false;
    std::string key = Unescaped(line.substr(2, blank - 2));
    const std::string_view value = line.substr(blank + 1);
    if (line[0] == 't') {
      entries.insert_or_assign(std::move(key), Unescaped(value));
    } else {
      int number = 0;
      // The whole value must be a number that fits: "7x" stops early and 99999999999 is out of
      // range, and both count as damage.
      const auto read = std::from_chars(value.data(), value.data() + value.size(), number);
      if (line[0] != 'i' || read.ec != std::errc() || read.ptr != value.data() + value.size()) {
        return false;
      }
      entries.insert_or_assign(std::move(key), number);
    }
  }
  return false;
}

int SavedSettings::GetInt(std::string_view key, int fallback) const {
  const auto found = entries_.find(key);
  const int* value = found == entries_.end() ? nullptr : std::get_if<int>(&found->second);
  return value ? *value : fallback;
}

std::string SavedSettings::GetText(std::string_view key, std::string_view fallback) const {
  const auto found = entries_.find(key);
  const auto* value = found == entries_.end() ? nullptr : std::get_if<std::string>(&found->second);
  return value ? *value : std::string(fallback);
}

void SavedSettings::SetInt(std::string_view key, int value) {
  Set(key, value);
}

void SavedSettings::SetText(std::string_view key, std::string_view value) {
  Set(key, std::string(value));
}

// Setting the same value again marks no change, so it gives Save nothing to write. The kind counts
// as well: the number 1 and the text "1" differ.
void SavedSettings::Set(std::string_view key, Entry value) {
  const auto found = entries_.find(key);
  if (found == entries_.end()) {
    entries_.emplace(key, std::move(value));
  } else if (found->second != value) {
    found->second = std::move(value);
  } else {
    return;
  }
  changed_ = true;
}

void SavedSettings::Delete(std::string_view key) {
  const auto found = entries_.find(key);
  if (found == entries_.end()) return;
  entries_.erase(found);
  changed_ = true;
}

bool SavedSettings::Save() {
  if (path_.empty() || !changed_) return true;
  std::string text;
  for (const auto& [key, entry] : entries_) {
    const int* number = std::get_if<int>(&entry);
    text += number ? "i " : "t ";
    AppendEscaped(text, key, true);
    text += ' ';
    if (number) {
      text += fmt::to_string(*number);
    } else {
      AppendEscaped(text, std::get<std::string>(entry), false);
    }
    text += '\n';
  }
  text += kEnd;
  // A damaged file must not take the place of the whole one before it.
  if (!durable::Write(path_, text, !damaged_)) return false;
  // Only after a successful write, so a failed one is tried again by the next Save.
  changed_ = false;
  damaged_ = false;
  return true;
}
