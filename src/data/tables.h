#pragma once

#include <vector>

#include "platform/core/task.h"
#include "platform/text/format.h"
#include "tables/quests.h"

// A quest with the arguments of its description ready for formatting.
struct QuestInfo2 {
  const tables::QuestInfo* Info = nullptr;
  std::vector<text::Argument> DesParams;  // empty when the description takes none

  // In the order of the quest table.
  class Map {
   public:
    const QuestInfo2* Find(int id) const;
    std::vector<QuestInfo2>::const_iterator begin() const { return rows_.begin(); }
    std::vector<QuestInfo2>::const_iterator end() const { return rows_.end(); }
    size_t size() const { return rows_.size(); }

   private:
    friend struct QuestInfo2;
    std::vector<QuestInfo2> rows_;
    std::unordered_map<int, size_t> by_id_;
  };
  static Map mapInfo;
  static void ReadAll();
};

namespace GameAssets {

// Reads all tables that the client uses, then what is derived from them. Once a run, and after new
// content has come. A missing or damaged file is logged and leaves its table empty or short.
Task ReadAllExcels();

}  // namespace GameAssets
