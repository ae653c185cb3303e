#pragma once

#include <span>
#include <string_view>

namespace content {

// What a column holds, and what its numbers mean to the writer of the content.
struct Column {
  enum class Type { Int, Long, Float, String, IntList, IntLists };

  std::string_view name;
  Type type = Type::Int;
  bool is_text = false;        // number of a localized text; the content has the text itself
  std::string_view refers_to;  // table whose rows the numbers name; empty when they are plain
};

struct Table {
  std::string_view name;
  std::span<const Column> columns;

  const Column* Find(std::string_view column) const;
};

// All tables of the schema, in the order in which the client loads them.
std::span<const Table> Tables();
const Table* FindTable(std::string_view name);

}  // namespace content
