#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/json/json.h"

// What the higher floors hand to the shell, which knows none of them.
namespace shell {

// Opens something in an empty world: the game itself (""), "gallery", "battle" with the words that
// followed it on the command line. True from Register, so that a static bool can call it.
using Opening = std::function<void(const std::vector<std::string>& words)>;
bool RegisterOpening(std::string_view name, Opening open);
const Opening* FindOpening(std::string_view name);
std::vector<std::string> OpeningNames();

// What `open NAME` in tools/drive opens: any screen of the running game.
struct Screens {
  std::function<std::vector<std::string>()> names;
  // Returns the name of another one that has to be open first, or nothing once it opens. Throws
  // what speaks against it.
  std::function<std::string(const std::string& name)> open;
};
bool RegisterScreens(Screens screens);
const Screens& AllScreens();

// A part of what tools/drive answers to `state`: screens, connections, the player.
using Report = std::function<json::Value()>;
bool RegisterReport(std::string_view name, Report report);
json::Value::Members AllReports();

}  // namespace shell
