/*
 * Keeps a table of settable words for each class that registers some, and answers which of them
 * apply to a kind. AddProperties fills the tables. A lookup makes a throwaway example of the kind,
 * asks the test of each table whether the example belongs to it, and keeps the result. That result
 * is not gathered again, so words have to be added before the first lookup of a kind that should
 * have them.
 */
#include "platform/view/properties.h"

#include <deque>

namespace view {

namespace {

struct Table {
  const Kind* kind;
  bool (*is)(const Component&);
  std::vector<Property> properties;
};

// Made on first use, since static initialisers in other .cpp files add to it in no fixed order. A
// deque leaves its elements in place when one is appended, so pointers into it hold.
std::deque<Table>& Tables() {
  static auto* tables = new std::deque<Table>;
  return *tables;
}

// How many classes with words of their own it derives from, itself included.
size_t DepthOf(const Table& table) {
  // No example can be made of an abstract class. It counts 0 and so sorts behind those that can be
  // made, which count at least themselves.
  if (table.kind == nullptr) return 0;
  const std::unique_ptr<Component> example = table.kind->make();
  return static_cast<size_t>(std::count_if(Tables().begin(), Tables().end(),
                                           [&](const Table& one) { return one.is(*example); }));
}

// All words of a class, gathered when it is first asked for: its own before those of its bases.
const std::vector<const Property*>& WordsOf(const Kind& kind) {
  static auto* known = new std::unordered_map<const Kind*, std::vector<const Property*>>;
  const auto [found, is_new] = known->try_emplace(&kind);
  if (!is_new) return found->second;
  const std::unique_ptr<Component> example = kind.make();
  std::vector<const Table*> tables;
  for (const Table& table : Tables()) {
    if (table.is(*example)) tables.push_back(&table);
  }
  std::sort(tables.begin(), tables.end(),
            [](const Table* a, const Table* b) { return DepthOf(*a) > DepthOf(*b); });
  // A word that a class and its base both have stands here twice. FindProperty takes the first, so
  // that of the derived class wins.
  for (const Table* table : tables) {
    for (const Property& property : table->properties) found->second.push_back(&property);
  }
  return found->second;
}

}  // namespace

void AddProperties(const Kind* kind, bool (*is)(const Component&),
                   std::initializer_list<Property> properties) {
  Tables().push_back({kind, is, properties});
}

const Property* FindProperty(const Kind& kind, std::string_view word) {
  for (const Property* property : WordsOf(kind)) {
    if (property->word == word) return property;
  }
  return nullptr;
}

std::vector<std::string_view> PropertyWords(const Kind& kind) {
  std::vector<std::string_view> words;
  for (const Property* property : WordsOf(kind)) words.push_back(property->word);
  return words;
}

}  // namespace view
