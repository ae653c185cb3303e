#pragma once

#include <map>
#include <string>
#include <string_view>
#include <variant>

// What the player has set, kept between runs as whole numbers and texts by key. Never for tokens:
// those go into the ProtectedStore. Main thread.
class SavedSettings {
 public:
  // Kept in this file; with an empty path only in memory.
  explicit SavedSettings(std::string path = {});

  // The fallback when nothing, or something of the other kind, is stored under `key`.
  int GetInt(std::string_view key, int fallback = 0) const;
  std::string GetText(std::string_view key, std::string_view fallback = {}) const;
  bool Has(std::string_view key) const { return entries_.contains(key); }

  void SetInt(std::string_view key, int value);
  void SetText(std::string_view key, std::string_view value);
  void Delete(std::string_view key);

  // On the disk when it returns true. A failure or a crash in the middle leaves what was saved
  // before; what has been set stays in memory for the next try.
  bool Save();

 private:
  using Entry = std::variant<int, std::string>;
  using Entries = std::map<std::string, Entry, std::less<>>;

  void Set(std::string_view key, Entry value);
  static bool Parse(std::string_view text, Entries& entries);

  std::string path_;
  Entries entries_;
  bool changed_ = false;
  bool damaged_ = false;  // the file, when it was read
};
