#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/view/source.h"

// The form of content files: tab-separated lines, several tables to a file.
//
//   # a remark
//   table	FarmInfo
//   id	HQLevel	CostGold
//   1	1	500
//
// The line after `table` names the columns, every further line is a row with as many tabs. In texts
// \n is a line break, \t a tab and \s a space at the end, which would else be dropped. A cell that
// a spreadsheet has put in quotes is read without them, and ế is one letter, however it was typed.
namespace content {

using Problems = std::vector<view::Problem>;

struct SheetRow {
  int line = 0;
  std::vector<std::string> cells;  // as many as the sheet has columns
};

struct Sheet {
  std::string file;
  int line = 0;
  std::string table;
  std::vector<std::string> columns;
  std::vector<SheetRow> rows;

  // -1 when there is no such column.
  int Column(std::string_view name) const;
};

std::vector<Sheet> ReadSheets(std::string_view text, std::string_view file, Problems& problems);

// All *.tsv below a folder, in the order of their paths.
std::vector<Sheet> ReadFolder(const std::string& folder, Problems& problems);

// The ids of a row: 7, 1..30 or 5..50/5.
struct Run {
  int from = 0;
  int to = 0;
  int step = 1;
};
std::optional<Run> ReadRun(std::string_view text);

// None unless the whole text is such a number.
std::optional<int64_t> WholeNumber(std::string_view text);

std::string ReadFile(const std::string& path);
// Leaves a file that already holds these bytes as it is, so that nothing is built anew for it.
void WriteFile(const std::string& path, std::string_view bytes);
// Removes what stands beside the files written so far, below `out`: what it was made of is gone.
void RemoveOthers(const std::string& out);

}  // namespace content
