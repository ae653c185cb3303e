/*
 * Keeps reports of fights and of spies as JSON, one file each, in the folder "battles". PathOf
 * builds the name from kind and number, and Write and Read do the work for both sorts of report.
 * Each Write also clears out files older than 14 days, so a report may be gone when somebody asks
 * for it.
 */
#include "realm/server/chronicle.h"

#include <fmt/format.h>

#include <filesystem>
#include <fstream>

#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/server/realm.h"
#include "realm/server/to_json.h"

namespace realm::chronicle {

namespace fs = std::filesystem;

// The kind is part of the name, so equal numbers of different kinds don't collide. Writing the
// same kind and number again replaces the file.
static fs::path PathOf(const std::string& folder, std::string_view kind, int32_t id) {
  return fs::path(folder) / "battles" / fmt::format("{}-{}.json", kind, id);
}

// Reports of older ones are nobody's news.
static void Forget(const fs::path& folder) {
  constexpr std::chrono::hours kKept{14 * 24};
  const auto oldest = fs::file_time_type::clock::now() - kKept;
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (entry.last_write_time() < oldest) fs::remove(entry.path());
  }
}

template <class Report>
static void Write(const fs::path& path, const Report& report) {
  // The folder has to exist before Forget, as listing a missing one throws.
  fs::create_directories(path.parent_path());
  Forget(path.parent_path());
  std::ofstream(path, std::ios::binary) << json::Write(ToJson(report));
}

template <class Report>
static std::optional<Report> Read(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  const std::string text{std::istreambuf_iterator<char>(file), {}};
  // A file that can't be opened reads as empty text, so a missing report and an empty one both
  // give nothing.
  if (text.empty()) return std::nullopt;
  Report report;
  FromJson(json::Parse(text), report);
  return report;
}

void Keep(const std::string& folder, std::string_view kind, const FightingScript& script) {
  Write(PathOf(folder, kind, script.Id), script);
}

bool Knows(const std::string& folder, std::string_view kind, int32_t id) {
  return fs::exists(PathOf(folder, kind, id));
}

FightingScript Recall(const std::string& folder, std::string_view kind, int32_t id) {
  const auto script = Read<FightingScript>(PathOf(folder, kind, id));
  Turn::Require(script.has_value(), "Trận này đã lâu, không ai còn nhớ.");
  return *script;
}

// With the person in the name, two people can have reports of the same number.
void KeepFindings(const std::string& folder, const std::string& person, const ScoutResult& found) {
  Write(PathOf(folder, "spies-" + person, found.Id), found);
}

std::optional<ScoutResult> Findings(const std::string& folder, const std::string& person,
                                    int32_t report) {
  return Read<ScoutResult>(PathOf(folder, "spies-" + person, report));
}

}  // namespace realm::chronicle
