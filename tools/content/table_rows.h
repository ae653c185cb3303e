#pragma once

#include <deque>
#include <optional>

#include "tables.h"

// What the compiler holds of a table while it reads it: for tables.cpp, which puts rows together,
// and table_cells.cpp, which reads what stands in them.
namespace content {

struct TableCompiler::Value {
  int64_t whole = 0;
  double number = 0;  // what formulas see
  std::string text;   // also that of a numbered text
  std::vector<int> list;
  std::vector<std::vector<int>> lists;
};

struct TableCompiler::Row {
  int id = 0;
  int index = 0;  // within its run
  const Sheet* sheet = nullptr;
  const SheetRow* cells = nullptr;
  const SheetRow* defaults = nullptr;
  const Row* before = nullptr;
  std::vector<std::optional<Value>> values;
  std::vector<bool> reading;

  std::string_view Written(std::string_view column) const {
    const int at = sheet->Column(column);
    if (at < 0) return {};
    std::string_view own = cells->cells[static_cast<size_t>(at)];
    if (own.empty() && defaults) own = defaults->cells[static_cast<size_t>(at)];
    return own.starts_with('@') && own.substr(1) != column ? Written(own.substr(1)) : own;
  }
};

struct TableCompiler::Content {
  const tables::Table* table = nullptr;
  std::deque<Row> rows;
  std::unordered_map<int, Row*> by_id;
  std::unordered_map<std::string, std::vector<int>> names;
};

// The cell that is being read. Its formulas see the values of its row.
class TableCompiler::Cell {
 public:
  Cell(TableCompiler& compiler, Content& content, Row& row, size_t column)
      : compiler_(compiler), content_(content), row_(row), column_(column) {}

  double Figure(std::string_view formula) const;
  int64_t Whole(std::string_view text) const;     // a number, or a formula behind "="
  std::string Text(std::string_view text) const;  // with [formulas] computed

 private:
  std::optional<double> Named(std::string_view name) const;

  TableCompiler& compiler_;
  Content& content_;
  Row& row_;
  size_t column_;
};

// ", did you mean ...?", or nothing when no known name is near.
std::string Hint(std::string_view written, std::vector<std::string_view> known);

}  // namespace content
