/*
 * Loads the configuration tables from their files and builds what is derived from them.
 * ReadAllExcels starts the reads together and waits for them. Then QuestInfo2::ReadAll walks the
 * finished quest table, so it must not run earlier.
 */
#include "data/tables.h"

#include "data/named_texts.h"
#include "data/rules/indexes.h"
#include "data/tables/table_file.h"
#include "platform/core/log.h"
#include "platform/files/files.h"
#include "platform/view/named_texts.h"

QuestInfo2::Map QuestInfo2::mapInfo;

const QuestInfo2* QuestInfo2::Map::Find(int id) const {
  const auto found = by_id_.find(id);
  return found == by_id_.end() ? nullptr : &rows_[found->second];
}

void QuestInfo2::ReadAll() {
  // Starting afresh drops the old entries, so a pointer that Find gave before is no longer valid.
  mapInfo = {};
  for (const tables::QuestInfo& quest : tables::QuestInfo::mapInfo) {
    // The size before the push is the index of the new quest, 0 for the first. Unlike a pointer,
    // an index stays right when rows_ grows and moves.
    mapInfo.by_id_[quest.id] = mapInfo.rows_.size();
    mapInfo.rows_.push_back({&quest, {quest.DesParams.begin(), quest.DesParams.end()}});
  }
}

namespace GameAssets {

Task ReadAllExcels() {
  std::vector<std::shared_ptr<const Operation>> loads;
  for (const tables::Table& table : tables::All()) {
    if (!table.loaded) continue;
    const std::string path = fmt::format("Excels/{}.bytes", table.name);
    loads.push_back(files::ReadAsync(path, [path, &table](std::optional<std::string> bytes) {
      const std::string_view file = bytes ? std::string_view(*bytes) : std::string_view();
      const bool whole =
          tables::ReadFile(table, {reinterpret_cast<const uint8_t*>(file.data()), file.size()});
      if (!whole) logging::Error("Tables", "{} ends inside a row; those before it stay", path);
      // ReadFile calls an empty file whole, so a missing one counts as failed only through this
      // second condition.
      return whole && !file.empty();
    }));
  }
  co_await files::All(std::move(loads));
  QuestInfo2::ReadAll();
  DataHelper::Init();
  view::SetNamedTexts(TextNamed);
}

}  // namespace GameAssets
