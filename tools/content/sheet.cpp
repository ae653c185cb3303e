/*
 * Reads tab-separated content into sheets of cells, and writes files so that unchanged ones stay
 * untouched. ReadFolder passes each file to ReadSheets, which takes row after row off the front of
 * one view. Mistakes in the content go to `problems` with their line, while files that can't be
 * read or written throw. WriteFile notes its paths in a set that lives as long as the process;
 * RemoveOthers deletes by that set, so it must run after the last write.
 */
#include "sheet.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

#include "platform/text/unicode.h"
#include "platform/view/names.h"

namespace content {

namespace {

// A backslash before any other character stays as it is.
std::string Unescape(std::string_view text) {
  std::string plain;
  plain.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    const char next = i + 1 < text.size() ? text[i + 1] : '\0';
    if (text[i] == '\\' && (next == 'n' || next == 't' || next == 's')) {
      plain += next == 'n' ? '\n' : next == 't' ? '\t' : ' ';
      ++i;
    } else {
      plain += text[i];
    }
  }
  return plain;
}

// Spreadsheets put a cell with a comma, a quote, a tab or several lines in quotes, and double those
// within. Other quotes belong to the text.
std::optional<std::string> TakeQuoted(std::string_view& text) {
  // Moves `text` only on success, up to the separator behind the closing quote. On nullopt it is
  // untouched, so TakeRow reads the same cell plainly: "Hi" he said keeps its quotes.
  std::string cell;
  for (size_t at = 1; at < text.size() && text[0] == '"'; ++at) {
    const std::string_view after = text.substr(at + 1);
    if (text[at] != '"' || after.starts_with('"')) {
      // Skips the first of two doubled quotes, so that the second is added: "a ""b""" gives a "b".
      at += text[at] == '"' ? 1 : 0;
      if (text[at] != '\r') cell += text[at];
    } else if (after.find_first_of("\t\r\n") == 0 || after.empty()) {
      text = after;
      return cell;
    } else {
      break;
    }
  }
  return std::nullopt;
}

// The next row; `text` goes on behind it.
std::vector<std::string> TakeRow(std::string_view& text) {
  std::vector<std::string> cells;
  for (char separator = '\t'; separator == '\t';) {
    const std::optional<std::string> quoted = TakeQuoted(text);
    // Behind a quoted cell this is 0, or 1 where \r\n follows.
    const size_t end = std::min(text.find_first_of("\t\n"), text.size());
    std::string_view cell = quoted ? *quoted : text.substr(0, end);
    while (!cell.empty() && cell.front() == ' ') cell.remove_prefix(1);
    while (!cell.empty() && (cell.back() == ' ' || cell.back() == '\r')) cell.remove_suffix(1);
    // Trimming comes before Unescape, or a space written as \s would be lost again.
    cells.push_back(text::Compose(Unescape(cell)));
    // The end of the text closes a row like a line break, so a row has at least one cell and
    // cells[0] exists.
    separator = end < text.size() ? text[end] : '\n';
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return cells;
}

// Paths are compared as spelled, not as the disk resolves them.
std::set<std::filesystem::path>& Written() {
  static std::set<std::filesystem::path> written;
  return written;
}

void DropEmptyEnd(std::vector<std::string>& cells) {
  while (!cells.empty() && cells.back().empty()) cells.pop_back();
}

}  // namespace

int Sheet::Column(std::string_view name) const {
  const auto found = std::find(columns.begin(), columns.end(), name);
  return found == columns.end() ? -1 : static_cast<int>(found - columns.begin());
}

std::vector<Sheet> ReadSheets(std::string_view text, std::string_view file, Problems& problems) {
  std::vector<Sheet> sheets;
  int number = 0, next = 1;  // lines
  size_t width = 0;          // cells in the line of the columns, and so in each row
  const auto report = [&](std::string what) {
    problems.push_back({std::string(file), number, std::move(what)});
  };
  // With the mark left in, the first cell would not equal "table".
  text = view::WithoutByteOrderMark(text);
  while (!text.empty()) {
    const std::string_view from = text;
    std::vector<std::string> cells = TakeRow(text);
    const std::string_view taken = from.substr(0, from.size() - text.size());
    number = next;
    next += static_cast<int>(std::ranges::count(taken, '\n'));
    if (!view::IsUtf8(taken)) {
      report("this is no UTF-8: save the file in that form");
      return {};
    }
    if (cells[0].starts_with('#')) continue;
    // Counted before empty cells at the end are dropped, because the tabs of a row must match
    // those of the column line.
    const size_t written = cells.size();
    DropEmptyEnd(cells);
    if (cells.empty()) continue;

    if (cells[0] == "table") {
      if (cells.size() != 2) report("\"table\", a tab and one name were expected");
      sheets.push_back({std::string(file), number, cells.size() > 1 ? cells[1] : "", {}, {}});
    } else if (sheets.empty()) {
      report("a line \"table\", a tab and a name come before the first row");
      return sheets;
    } else if (Sheet& sheet = sheets.back(); sheet.columns.empty()) {
      for (size_t i = 0; i < cells.size(); ++i) {
        if (cells[i].empty()) report(fmt::format("column {} has no name", i + 1));
        if (std::count(cells.begin(), cells.end(), cells[i]) > 1 && !cells[i].empty()) {
          report(fmt::format("two columns are named {}", cells[i]));
        }
      }
      // After "id, Name, empty" there are two columns but a width of 3: rows need two tabs, and
      // their third cell must be empty.
      sheet.columns = std::move(cells);
      width = written;
    } else if (written != width || cells.size() > sheet.columns.size()) {
      report(fmt::format("{} {}, {}: the row {} here, with {} tabs in place of {}", sheet.table,
                         cells[0], sheet.columns[std::min(written, sheet.columns.size()) - 1],
                         written < width ? "ends" : "doesn't end", written - 1, width - 1));
    } else {
      // Puts back the empty cells dropped at the end, so that every column has its cell.
      cells.resize(sheet.columns.size());
      sheet.rows.push_back({number, std::move(cells)});
    }
  }
  return sheets;
}

std::vector<Sheet> ReadFolder(const std::string& folder, Problems& problems) {
  std::vector<std::filesystem::path> paths;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() == ".tsv") paths.push_back(entry.path());
  }
  // The iterator promises no order; sorting makes results the same on every machine.
  std::sort(paths.begin(), paths.end());
  std::vector<Sheet> sheets;
  for (const auto& path : paths) {
    const std::string text = ReadFile(path.string());
    for (Sheet& sheet : ReadSheets(text, path.string(), problems)) {
      sheets.push_back(std::move(sheet));
    }
  }
  return sheets;
}

// Empty text, a leading plus or space, trailing characters and overflow all give none.
std::optional<int64_t> WholeNumber(std::string_view text) {
  int64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

// For 5..50/5, dots is 1 and slash 5, so the parts are 5, 50 and 5. A lone 7 is its own end. 7/2
// gives none, as a step needs a range.
std::optional<Run> ReadRun(std::string_view text) {
  constexpr int64_t kLongest = 100'000;
  const size_t dots = std::min(text.find(".."), text.size());
  const size_t slash = std::min(text.find('/'), text.size());
  const bool is_run = dots < text.size();
  const auto from = WholeNumber(text.substr(0, dots));
  const auto to =
      is_run && slash > dots ? WholeNumber(text.substr(dots + 2, slash - dots - 2)) : from;
  const auto step = slash < text.size() ? WholeNumber(text.substr(slash + 1)) : 1;
  // The ends must fit an int before they are subtracted, so the 64-bit difference can't overflow.
  if (!from || !to || !step || *from != static_cast<int>(*from) || *to != static_cast<int>(*to) ||
      *to < *from || *step < 1 || (*to - *from) / *step > kLongest) {
    return std::nullopt;
  }
  return Run{static_cast<int>(*from), static_cast<int>(*to),
             static_cast<int>(std::min(*step, kLongest))};
}

std::string ReadFile(const std::string& path) {
  std::ifstream in(path, std::ios::binary);
  if (!in) throw std::runtime_error(fmt::format("{} can't be read", path));
  std::ostringstream bytes;
  bytes << in.rdbuf();
  return std::move(bytes).str();
}

void WriteFile(const std::string& path, std::string_view bytes) {
  // Noted before the comparison, or RemoveOthers would delete files that were already up to date.
  Written().insert(path);
  std::error_code missing;
  // The size is compared first to spare reading; the error code keeps an absent file from
  // throwing.
  if (std::filesystem::file_size(path, missing) == bytes.size() && !missing &&
      ReadFile(path) == bytes) {
    return;
  }
  const std::filesystem::path folder = std::filesystem::path(path).parent_path();
  if (!folder.empty()) std::filesystem::create_directories(folder);
  std::ofstream out(path, std::ios::binary | std::ios::trunc);
  out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  // Flushing here brings out errors that the destructor would swallow.
  if (!out.flush()) throw std::runtime_error(fmt::format("{} can't be written", path));
}

void RemoveOthers(const std::string& out) {
  std::set<std::filesystem::path> folders;
  for (const auto& path : Written()) folders.insert(path.parent_path());
  // Files directly in `out` are spared, provided it is spelled as in the written paths.
  folders.erase(out);
  for (const auto& folder : folders) {
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
      if (!Written().contains(entry.path())) std::filesystem::remove(entry.path());
    }
  }
}

}  // namespace content
