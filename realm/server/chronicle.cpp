#include "realm/server/chronicle.h"

#include <fmt/format.h>

#include <filesystem>
#include <fstream>

#include "realm/models/fights.h"
#include "realm/server/realm.h"
#include "realm/server/to_json.h"

namespace realm::chronicle {

namespace fs = std::filesystem;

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

void Keep(const std::string& folder, std::string_view kind, const FightingScript& script) {
  const fs::path path = PathOf(folder, kind, script.Id);
  fs::create_directories(path.parent_path());
  Forget(path.parent_path());
  std::ofstream(path, std::ios::binary) << json::Write(ToJson(script));
}

bool Knows(const std::string& folder, std::string_view kind, int32_t id) {
  return fs::exists(PathOf(folder, kind, id));
}

FightingScript Recall(const std::string& folder, std::string_view kind, int32_t id) {
  std::ifstream file(PathOf(folder, kind, id), std::ios::binary);
  const std::string text{std::istreambuf_iterator<char>(file), {}};
  Turn::Require(!text.empty(), "Trận này đã lâu, không ai còn nhớ.");
  FightingScript script;
  FromJson(json::Parse(text), script);
  return script;
}

}  // namespace realm::chronicle
