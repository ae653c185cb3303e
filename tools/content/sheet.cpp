#include "sheet.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "platform/view/names.h"

namespace content {

namespace {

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

std::vector<std::string> Cells(std::string_view line) {
  std::vector<std::string> cells;
  while (true) {
    const size_t tab = line.find('\t');
    std::string_view cell = line.substr(0, tab);
    while (!cell.empty() && cell.front() == ' ') cell.remove_prefix(1);
    while (!cell.empty() && cell.back() == ' ') cell.remove_suffix(1);
    cells.push_back(Unescape(cell));
    if (tab == std::string_view::npos) return cells;
    line.remove_prefix(tab + 1);
  }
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
  int number = 0;
  size_t width = 0;  // cells in the line of the columns, and so in each row
  const auto report = [&](std::string what) {
    problems.push_back({std::string(file), number, std::move(what)});
  };
  text = view::WithoutByteOrderMark(text);
  while (!text.empty()) {
    ++number;
    const size_t end = text.find('\n');
    std::string_view line = text.substr(0, end);
    text = end == std::string_view::npos ? std::string_view() : text.substr(end + 1);
    if (!line.empty() && line.back() == '\r') line.remove_suffix(1);
    if (!view::IsUtf8(line)) {
      report("this is no UTF-8: save the file in that form");
      return {};
    }
    if (line.starts_with('#')) continue;
    std::vector<std::string> cells = Cells(line);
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
      sheet.columns = std::move(cells);
      width = written;
    } else if (written != width || cells.size() > sheet.columns.size()) {
      report(fmt::format("{} {}, {}: the row {} here, with {} tabs in place of {}", sheet.table,
                         cells[0], sheet.columns[std::min(written, sheet.columns.size()) - 1],
                         written < width ? "ends" : "doesn't end", written - 1, width - 1));
    } else {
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

std::optional<int64_t> WholeNumber(std::string_view text) {
  int64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

std::optional<Run> ReadRun(std::string_view text) {
  constexpr int64_t kLongest = 100'000;
  const size_t dots = std::min(text.find(".."), text.size());
  const size_t slash = std::min(text.find('/'), text.size());
  const bool is_run = dots < text.size();
  const auto from = WholeNumber(text.substr(0, dots));
  const auto to =
      is_run && slash > dots ? WholeNumber(text.substr(dots + 2, slash - dots - 2)) : from;
  const auto step = slash < text.size() ? WholeNumber(text.substr(slash + 1)) : 1;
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
  std::error_code missing;
  if (std::filesystem::file_size(path, missing) == bytes.size() && !missing &&
      ReadFile(path) == bytes) {
    return;
  }
  const std::filesystem::path folder = std::filesystem::path(path).parent_path();
  if (!folder.empty()) std::filesystem::create_directories(folder);
  std::ofstream out(path, std::ios::binary | std::ios::trunc);
  out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  if (!out.flush()) throw std::runtime_error(fmt::format("{} can't be written", path));
}

}  // namespace content
