/*
 * Gathers sheets into the rows of their tables, has the cells read and writes the result as bytes.
 * The order of calls is Add for every sheet, then Compile, then Bytes; Compile first indexes the
 * names of all rows, so a cell may refer to a row added later. Rows hold pointers to each other
 * and to their sheets, which therefore must not move once added. Slips go to the shared list of
 * problems together with the file and line they stand in.
 */
#include "tables.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "table_rows.h"

namespace content {

using tables::Column;

std::string TextTable(const std::vector<NumberedText>& texts) {
  tables::Writer out;
  for (const NumberedText& text : texts) {
    out.Int(text.id);
    out.String(text.text);
  }
  return out.Bytes();
}

TableCompiler::TableCompiler(std::span<const tables::Table> schema, Problems& problems)
    : schema_(schema), problems_(problems) {}

// Defined here because destroying a Content needs its full type, which table_rows.h gives.
TableCompiler::~TableCompiler() = default;

void TableCompiler::Add(Sheet added) {
  const auto table = std::find_if(schema_.begin(), schema_.end(), [&](const tables::Table& known) {
    return known.name == added.table;
  });
  if (table == schema_.end()) {
    std::vector<std::string_view> known;
    for (const tables::Table& each : schema_) known.push_back(each.name);
    problems_.push_back(
        {added.file, added.line,
         fmt::format("there is no table {}{}", added.table, Hint(added.table, known))});
    return;
  }
  // Each sheet has its own allocation, since rows point to the sheet and its cells while sheets_
  // goes on growing. The move comes after the last use of added.
  const Sheet& sheet = *sheets_.emplace_back(std::make_unique<Sheet>(std::move(added)));
  auto& content = contents_[sheet.table];
  if (!content) {
    content = std::make_unique<Content>();
    content->table = &*table;
  }
  const auto has = [&](std::string_view column) {
    return std::any_of(table->columns.begin(), table->columns.end(),
                       [&](const Column& each) { return each.name == column; });
  };
  for (const std::string& column : sheet.columns) {
    // "id" and "key" belong to any table without being in its schema, and a column behind "#" is
    // ignored.
    if (column == "id" || column == "key" || column.starts_with('#')) continue;
    if (has(column)) continue;
    std::vector<std::string_view> known{"id", "key"};
    for (const Column& each : table->columns) known.push_back(each.name);
    problems_.push_back(
        {sheet.file, sheet.line + 1,
         fmt::format("{} has no column {}{}", table->name, column, Hint(column, known))});
  }
  if (sheet.columns.empty() || sheet.columns[0] != "id") {
    problems_.push_back({sheet.file, sheet.line, "the first column of a table is id"});
    return;
  }
  const SheetRow* defaults = nullptr;
  for (const SheetRow& row : sheet.rows) {
    if (row.cells[0] == "*") {
      // A row "*" fills the empty cells of the rows below it, up to the next "*" or the end of the
      // sheet. Rows above it don't get its values.
      defaults = &row;
      continue;
    }
    const size_t first = content->rows.size();
    Expand(sheet, row, *content);
    for (size_t i = first; i < content->rows.size(); ++i) content->rows[i].defaults = defaults;
  }
}

// "5..50/5" makes ten rows with the ids 5, 10 and so on to 50 and the indexes 0 to 9, all sharing
// one line of cells.
void TableCompiler::Expand(const Sheet& sheet, const SheetRow& cells, Content& content) {
  const auto run = ReadRun(cells.cells[0]);
  if (!run) {
    problems_.push_back(
        {sheet.file, cells.line,
         fmt::format("\"{}\" is no id; 7, 1..30, 5..50/5 or * were expected", cells.cells[0])});
    return;
  }
  // Starts anew for each line, so a formula's prev never reaches into another run.
  const Row* before = nullptr;
  for (int id = run->from, index = 0; id <= run->to; id += run->step, ++index) {
    if (const auto taken = content.by_id.find(id); taken != content.by_id.end()) {
      problems_.push_back({sheet.file, cells.line,
                           fmt::format("row {} of {} stands already in {}:{}", id, sheet.table,
                                       taken->second->sheet->file, taken->second->cells->line)});
      // Gives up the rest of the run, which would likely repeat the same report; the rows made
      // before it stay.
      return;
    }
    // The deque keeps its elements in place when it grows at the end. by_id and before rely on
    // that.
    Row& row = content.rows.emplace_back();
    row.id = id;
    row.index = index;
    row.sheet = &sheet;
    row.cells = &cells;
    row.before = before;
    // One place for each column of the schema, whether or not the sheet has it. An empty optional
    // means not read yet.
    row.values.resize(content.table->columns.size());
    row.reading.resize(content.table->columns.size());
    content.by_id[id] = &row;
    before = &row;
  }
}

void TableCompiler::Compile() {
  const size_t known = problems_.size();
  for (auto& [name, content] : contents_) IndexNames(*content);
  // The cells then stay unread. Bytes needs their values, so it must not be called after this.
  if (problems_.size() > known) return;  // whoever names these rows would be reported, too
  for (auto& [name, content] : contents_) {
    for (Row& row : content->rows) {
      // Rows are read in the order they were added, because prev takes its value from the row
      // before.
      for (size_t i = 0; i < content->table->columns.size(); ++i) Read(*content, row, i);
    }
  }
  std::sort(texts_.begin(), texts_.end(),
            [](const NumberedText& a, const NumberedText& b) { return a.id < b.id; });
}

void TableCompiler::IndexNames(Content& content) {
  const auto& columns = content.table->columns;
  for (Row& row : content.rows) {
    // The key goes before the Name, and a row with neither can be referred to only by its number.
    // Rows of the same name are collected here without complaint; RowNamed reports them when the
    // name is used.
    std::string name(row.Written("key"));
    for (size_t i = 0; i < columns.size() && name.empty(); ++i) {
      const bool readable = columns[i].meaning == Column::Text || columns[i].kind == Column::String;
      if (columns[i].name != "Name" || !readable) continue;
      // Reads this cell ahead of the others. The value is kept, and Compile finds it done.
      Read(content, row, i);
      name = row.values[i]->text;
    }
    if (!name.empty()) content.names[name].push_back(row.id);
  }
}

const TableCompiler::Content* TableCompiler::Find(std::string_view table) const {
  const auto found = contents_.find(table);
  return found == contents_.end() ? nullptr : found->second.get();
}

// Gives the texts of a column that the schema needn't know, such as "key", with their [formulas]
// computed. Empty cells are left out.
std::vector<std::pair<int, std::string>> TableCompiler::Remarks(std::string_view table,
                                                                std::string_view column) {
  std::vector<std::pair<int, std::string>> remarks;
  const auto found = contents_.find(table);
  if (found == contents_.end()) return remarks;
  for (Row& row : found->second->rows) {
    const std::string_view written = row.Written(column);
    if (written.empty()) continue;
    try {
      // The 0 is the column in which prev would look; nothing else in the cell's formulas depends
      // on it.
      remarks.emplace_back(row.id, Cell(*this, *found->second, row, 0).Text(written));
    } catch (const std::runtime_error& error) {
      Report(table, row.id, column, error.what());
    }
  }
  return remarks;
}

// Writes each row as its id and then every column in the order of the schema, whatever the order
// in the sheet. A table without sheets gives no bytes.
std::string TableCompiler::Bytes(std::string_view table) const {
  tables::Writer out;
  const Content* content = Find(table);
  if (!content) return {};
  for (const Row& row : content->rows) {
    out.Int(row.id);
    for (size_t i = 0; i < row.values.size(); ++i) {
      const Value& value = *row.values[i];
      switch (content->table->columns[i].kind) {
        case Column::Int:
          // The cast loses nothing: Number has checked that it fits. In a column of numbered texts
          // this is the text's number.
          out.Int(static_cast<int>(value.whole));
          break;
        case Column::Long:
          out.Long(value.whole);
          break;
        case Column::Float:
          out.Float(static_cast<float>(value.number));
          break;
        case Column::String:
          out.String(value.text);
          break;
        case Column::Ints:
          out.Ints(value.list);
          break;
        case Column::IntLists:
          // The number of lists goes first, then each list.
          out.Count(value.lists.size());
          for (const auto& list : value.lists) out.Ints(list);
          break;
      }
    }
  }
  return out.Bytes();
}

void TableCompiler::Report(std::string_view table, int id, std::string_view column,
                           std::string text) {
  view::Problem problem{std::string(table), 0, {}};
  if (const Content* content = Find(table)) {
    if (const auto found = content->by_id.find(id); found != content->by_id.end()) {
      problem.file = found->second->sheet->file;
      problem.line = found->second->cells->line;
    } else if (!content->rows.empty()) {
      problem.file = content->rows.front().sheet->file;
      problem.line = content->rows.front().sheet->line;
    }
  }
  // A run of rows makes one slip many times.
  const auto same = [&](const view::Problem& known) {
    // The rows of a run share file and line, so a bad formula in 1..30 is reported once and not
    // thirty times. Problems without a line are never taken for the same.
    return known.file == problem.file && known.line == problem.line && known.line > 0 &&
           known.text.find(fmt::format(", {}: ", column)) != std::string::npos;
  };
  if (std::any_of(problems_.begin(), problems_.end(), same)) return;
  // The search above looks for ", column: " in this wording, so both have to change together.
  problem.text = fmt::format("{} {}, {}: {}", table, id, column, text);
  problems_.push_back(std::move(problem));
}

}  // namespace content
