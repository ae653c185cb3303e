#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/tables/table_file.h"
#include "sheet.h"

namespace content {

// A text by the number under which the client asks for it.
struct NumberedText {
  int id = 0;
  std::string text;
  std::string file;
  int line = 0;
};

// A file of texts by number, as the client reads it.
std::string TextTable(const std::vector<NumberedText>& texts);

// Turns sheets into the client's table files. A cell holds what its column means:
//
//   * a number, or a figure computed for the row: =nice(100 * 1.2 ^ id)
//   * the text itself, where the client has the number of a text
//   * the name of a row, where the client has its number: the row's `key` column, else its Name
//   * @Name, which is what the row's column Name has
//   * rewards such as "500 Vàng" or "2 card Yết Kiêu", separated by semicolons
//   * lists, separated by commas, in which 3..7 are five numbers; lists of lists by semicolons
//
// The id may be a run: 1..30 makes thirty rows, 5..50/5 ten. Formulas know id, i (from 0 within the
// run), prev (this column one row earlier) and the row's other columns. A row with the id * holds
// what the cells below it have when they are empty. Columns whose name begins with # are remarks.
class TableCompiler {
 public:
  TableCompiler(std::span<const tables::Table> schema, Problems& problems);
  ~TableCompiler();

  // Keeps the sheet; all sheets of one table together are the table.
  void Add(Sheet sheet);

  // Reads every cell. What follows below needs that, and that all names could be read.
  void Compile();

  // The bytes of a table's file; a table without a sheet is empty.
  std::string Bytes(std::string_view table) const;
  const std::vector<NumberedText>& Texts() const { return texts_; }

  // What the rows have in a column that only the content has, such as #art.
  std::vector<std::pair<int, std::string>> Remarks(std::string_view table, std::string_view column);

  // Reports what is wrong in a row, at its file and line; at the table's without such a row.
  void Report(std::string_view table, int id, std::string_view column, std::string text);

 private:
  struct Row;
  struct Content;
  struct Value;
  class Cell;

  void Expand(const Sheet& sheet, const SheetRow& row, Content& content);
  void IndexNames(Content& content);
  void Read(Content& content, Row& row, size_t column);
  const Content* Find(std::string_view table) const;
  int RowNamed(std::string_view table, std::string_view name, const Cell& cell);
  Value ValueOf(std::string_view written, const tables::Column& column, const Cell& cell);
  int64_t Number(std::string_view written, const tables::Column& column, const Cell& cell);
  std::vector<int> Reward(std::string_view text, const Cell& cell);
  std::vector<int> List(std::string_view text, const tables::Column& column, const Cell& cell);
  int NumberText(std::string_view table, const Row& row, std::string_view column, std::string text);

  std::span<const tables::Table> schema_;
  Problems& problems_;
  std::vector<std::unique_ptr<Sheet>> sheets_;
  std::map<std::string, std::unique_ptr<Content>, std::less<>> contents_;
  std::vector<NumberedText> texts_;
  std::unordered_map<int, std::string> text_places_;
};

}  // namespace content
