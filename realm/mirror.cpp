/*
 * Turns a client object into text by finding out its class at run time. Show tries one
 * dynamic_cast after another and calls itself for whatever lies inside a list or map. Tables go
 * through ShowTable, which follows their layout key by key and comes back to Show for each value.
 */
#include "realm/mirror.h"

namespace realm {
namespace {

std::string ShowTable(const SyncTable& table) {
  const SyncLayout& layout = table.VTable();
  // Slot 0 is read as the struct that holds the table's plain numbers: the place of a Number key
  // is a place within it, not a slot of its own.
  const auto* numbers = static_cast<const SyncStruct*>(table.SyncObject(0));
  std::vector<std::pair<int32_t, std::string>> fields;
  for (size_t key = 0; key < layout.keys.size(); ++key) {
    const auto [kind, place] = layout.keys[key];
    std::string shown;
    if (kind == SyncLayout::Object) {
      shown = Show(*table.SyncObject(place));
    } else if (kind == SyncLayout::Number) {
      const int32_t offset = numbers->GetOffset(place);
      // The width alone picks the reader. Any other width, like any other kind of key, leaves the
      // text empty, but the field is still added.
      switch (numbers->GetSize(place)) {
        case 1:
          shown = Show(numbers->GetPropBool(offset));
          break;
        case 4:
          shown = Show(int64_t{numbers->GetPropInt(offset)});
          break;
        case 8:
          shown = Show(numbers->GetPropLong(offset));
          break;
      }
    }
    fields.emplace_back(static_cast<int32_t>(key), shown);
  }
  return ShowObject(fields);
}

}  // namespace

std::string Show(const SyncClientObject& object) {
  if (auto* text = dynamic_cast<const SyncString*>(&object)) return Quoted(text->Value());
  if (auto* ints = dynamic_cast<const SyncArrayPrimitive<int32_t>*>(&object))
    return ShowList(*ints);
  if (auto* longs = dynamic_cast<const SyncArrayPrimitive<int64_t>*>(&object))
    return ShowList(*longs);
  if (auto* map = dynamic_cast<const SyncIntMap*>(&object)) return ShowNumbers(*map);
  if (auto* table = dynamic_cast<const SyncTable*>(&object)) return ShowTable(*table);
  // An object that none of the casts knows gets no entries and is written as an empty map.
  std::vector<std::pair<int32_t, std::string>> entries;
  bool texts = false;
  if (auto* list = dynamic_cast<const SyncObjectList*>(&object)) {
    for (size_t i = 0; i < list->size(); ++i) {
      entries.emplace_back(static_cast<int32_t>(i), Show(list->Object(i)));
      texts |= dynamic_cast<const SyncString*>(&list->Object(i)) != nullptr;
    }
  } else if (auto* map = dynamic_cast<const SyncObjectMap*>(&object)) {
    for (const int32_t key : map->Keys()) {
      // The client has a place for each event, whether or not there is one.
      const auto* numbers = dynamic_cast<const SyncArrayPrimitive<int32_t>*>(&map->Object(key));
      if (numbers == nullptr || !numbers->empty())
        entries.emplace_back(key, Show(map->Object(key)));
    }
  }
  // A single text among the elements of a list has the whole list written without its indexes.
  if (!texts) return ShowMap(entries, [](const std::string& text) { return text; });
  std::vector<std::string> list;
  for (const auto& entry : entries) list.push_back(entry.second);
  return ShowList(list);
}

}  // namespace realm
