/*
 * Keeps what other code registers under a name, so that the shell can start a game, open a screen
 * or collect reports without knowing who provides them. Registering a name again replaces the
 * earlier entry.
 */
#include "platform/shell/openings.h"

#include <map>
#include <stdexcept>

#include "platform/core/guard.h"

namespace shell {
namespace {

// Made at first use, so a static initializer in another file can register whatever the order in
// which files are initialized.
std::map<std::string, Opening, std::less<>>& Openings() {
  static std::map<std::string, Opening, std::less<>> openings;
  return openings;
}

std::map<std::string, Report, std::less<>>& Reports() {
  static std::map<std::string, Report, std::less<>> reports;
  return reports;
}

// Until screens are registered, the list of names is empty and opening one throws.
Screens& TheScreens() {
  static Screens screens = {[] { return std::vector<std::string>(); },
                            [](const std::string&) -> std::string {
                              throw std::runtime_error("there are no screens here");
                            }};
  return screens;
}

}  // namespace

bool RegisterOpening(std::string_view name, Opening open) {
  Openings()[std::string(name)] = std::move(open);
  return true;
}

const Opening* FindOpening(std::string_view name) {
  const auto found = Openings().find(name);
  return found == Openings().end() ? nullptr : &found->second;
}

std::vector<std::string> OpeningNames() {
  std::vector<std::string> names;
  // The empty name stands for the game itself and is no word to offer in a message.
  for (const auto& [name, open] : Openings()) {
    if (!name.empty()) names.push_back(name);
  }
  return names;
}

bool RegisterScreens(Screens screens) {
  TheScreens() = std::move(screens);
  return true;
}

const Screens& AllScreens() {
  return TheScreens();
}

bool RegisterReport(std::string_view name, Report report) {
  Reports()[std::string(name)] = std::move(report);
  return true;
}

json::Value::Members AllReports() {
  json::Value::Members all;
  for (const auto& report : Reports()) {
    Guarded("report", [&] { all.emplace_back(report.first, report.second()); });
  }
  return all;
}

}  // namespace shell
