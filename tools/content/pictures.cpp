/*
 * Builds the map from the names the client asks for to the pictures in the atlases. Pictures
 * collects what the art has; PictureNames then goes through the remarks of the tables, the places
 * of research and the sheets, checking each picture against that set. Names are entered even when
 * their picture is unknown, as the problem is reported beside it. Where a name comes up twice, the
 * later source wins, so sheets can replace what tables say.
 */
#include "pictures.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "formula.h"
#include "platform/view/names.h"
#include "tables/events.h"
#include "tables/rules.h"

namespace content {

namespace {

// The pattern's {} takes the row's number: row 11 of ItemInfo becomes item11.
struct Family {
  std::string_view table;
  std::string_view name;
};
constexpr Family kFamilies[] = {
    {"ResourceTypeInfo", "resource{}"},
    {"KingdomInfo", "kingdom{}"},
    {"StrategyInfo", "cp{}"},
    {"SoldierInfo", "soldier{}"},
    {"HAbilityInfo", "s{}"},
    {"AttibuteInfo", "attribute{}"},
    {"ItemInfo", "item{}"},
    {"GemInfo", "gem{}"},
    {"EquipInfo", "equip{}"},
    {"EventInfo", "event{}"},
};

std::set<std::string, std::less<>> Pictures(const std::string& art, Problems& problems) {
  // The comparison std::less<> lets the set be searched with a string_view, without making a
  // string for it.
  std::set<std::string, std::less<>> pictures;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(art)) {
    if (entry.path().extension() != ".json") continue;
    try {
      const auto json = nlohmann::json::parse(ReadFile(entry.path().string()));
      // Those in folders are asked for by the folder, not by name.
      if (!json.contains("sprites") || entry.path().parent_path() != art) continue;
      for (const auto& [name, place] : json["sprites"].items()) pictures.insert(name);
    } catch (const nlohmann::json::exception& error) {
      problems.push_back({entry.path().string(), 0, error.what()});
    }
  }
  return pictures;
}

}  // namespace

std::string PictureNames(TableCompiler& tables, const std::vector<Sheet>& sheets,
                         const std::string& art, Problems& problems) {
  const size_t before = problems.size();
  const auto pictures = Pictures(art, problems);
  if (problems.size() > before) return {};  // whoever names its pictures would be reported, too
  // Gives an empty string for a picture that exists, else the message, with a hint drawn from the
  // known names.
  const auto unknown = [&](std::string_view picture) -> std::string {
    if (pictures.contains(picture)) return "";
    const std::vector<std::string_view> known(pictures.begin(), pictures.end());
    return fmt::format("there is no picture {}{}", picture, view::Hint(picture, known));
  };
  std::map<std::string, std::string> names;

  for (const Family& family : kFamilies) {
    for (auto& [id, picture] : tables.Remarks(family.table, "#art")) {
      if (const std::string wrong = unknown(picture); !wrong.empty()) {
        tables.Report(family.table, id, "#art", wrong);
      }
      // The picture is moved out here, so the check against the atlases has to come first.
      names[fmt::format(fmt::runtime(family.name), id)] = std::move(picture);
    }
  }
  for (const tables::EventInfo& event : tables::EventInfo::mapInfo) {
    // This needs the loop over the families to be done: only then does a missing name mean that
    // the event has no picture.
    if (event.ShowIcon != 0 && !names.contains(fmt::format("event{}", event.id))) {
      tables.Report("EventInfo", event.id, "#art", "the castle shows its icon: name a picture");
    }
  }
  // A research has the picture of its place: category, column, row.
  for (auto& [id, picture] : tables.Remarks("ResearchPosInfo", "#art")) {
    if (const std::string wrong = unknown(picture); !wrong.empty()) {
      tables.Report("ResearchPosInfo", id, "#art", wrong);
    }
    const tables::ResearchPosInfo& cell = tables::ResearchPosInfo::mapInfo.OrUnknown(id);
    names[fmt::format("{}_{}_{}", cell.Type, cell.Column, cell.Row)] = std::move(picture);
  }

  for (const Sheet& sheet : sheets) {
    const int name = sheet.Column("name"), picture = sheet.Column("picture");
    if (name < 0 || picture < 0) {
      problems.push_back(
          {sheet.file, sheet.line + 1, "the columns name and picture were expected"});
      continue;
    }
    const SheetRow* defaults = nullptr;
    for (const SheetRow& row : sheet.rows) {
      if (row.cells[0] == "*") {
        // Defaults hold for the rows below them, until another row "*" takes their place.
        defaults = &row;
        continue;
      }
      const auto cell = [&](int column) {
        const auto at = static_cast<size_t>(column);
        return row.cells[at].empty() && defaults ? defaults->cells[at] : row.cells[at];
      };
      const auto run = ReadRun(row.cells[0]);
      const std::string wrong = run ? unknown(cell(picture)) : "no number";
      if (!wrong.empty()) problems.push_back({sheet.file, row.line, wrong});
      // A cell that is no run skips the loop. For a run of 1 to 3, the name "item[id + 10]" gives
      // item11, item12 and item13. The lookup ignores what it is asked, so any name in the
      // brackets stands for the number.
      for (int id = run ? run->from : 1; run && id <= run->to; id += run->step) {
        names[FillBrackets(cell(name), [id](std::string_view) { return id; })] = cell(picture);
      }
    }
  }
  // The map is sorted by name, so the same content gives the same file.
  return nlohmann::json(names).dump(1) + "\n";
}

}  // namespace content
