#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>
#include <vector>

// Lines for whoever looks after the client. Any thread may write; a tag can be switched off and on
// while the game runs. Never pass payloads, tokens, passwords or e-mail addresses.
namespace logging {

enum class Level { Info, Warning, Error };

struct Line {
  Level level;
  std::string tag;
  std::string text;
};

void Write(Level level, std::string_view tag, std::string text);

// A tag is on until it is switched off. Errors are always written.
void SetEnabled(std::string_view tag, bool on);
bool IsEnabled(std::string_view tag);

// The lines since the last call, for tests and tools; at most the latest 10,000 are kept.
std::vector<Line> TakeRecent();

template <class... Args>
void Info(std::string_view tag, fmt::format_string<Args...> format, Args&&... args) {
  if (IsEnabled(tag)) Write(Level::Info, tag, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Warning(std::string_view tag, fmt::format_string<Args...> format, Args&&... args) {
  if (IsEnabled(tag)) Write(Level::Warning, tag, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Error(std::string_view tag, fmt::format_string<Args...> format, Args&&... args) {
  Write(Level::Error, tag, fmt::format(format, std::forward<Args>(args)...));
}

}  // namespace logging
