#include "tables.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <deque>
#include <limits>
#include <optional>
#include <set>
#include <stdexcept>

#include "formula.h"
#include "platform/text/unicode.h"
#include "platform/view/names.h"

namespace content {

using tables::Column;

namespace {

constexpr size_t kLongestList = 255;
constexpr size_t kLongestText = 32767;

[[noreturn]] void Fail(std::string text) {
  throw std::runtime_error(std::move(text));
}

std::string_view Trim(std::string_view text) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  return text;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  while (true) {
    const size_t end = text.find(separator);
    parts.push_back(Trim(text.substr(0, end)));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

int Narrow(int64_t number) {
  if (number != static_cast<int>(number)) Fail(fmt::format("{} does not fit 32 bits", number));
  return static_cast<int>(number);
}

// "gao" for "gạo": marks are the first thing that a hurried hand leaves out.
std::string WithoutMarks(std::string_view name) {
  std::string plain;
  for (const char c : text::Decompose(name)) {
    if (static_cast<uint8_t>(c) < 0x80) plain += c;
  }
  return plain;
}

std::string Hint(std::string_view written, std::vector<std::string_view> known) {
  std::sort(known.begin(), known.end());
  std::vector<std::string> plain;
  for (const std::string_view name : known) plain.push_back(WithoutMarks(name));
  const std::vector<std::string_view> views(plain.begin(), plain.end());
  const std::string_view nearest = view::Nearest(WithoutMarks(written), views);
  if (nearest.empty()) return "";
  const auto at = std::find(views.begin(), views.end(), nearest) - views.begin();
  return fmt::format(", did you mean \"{}\"?", known[static_cast<size_t>(at)]);
}

uint32_t Hash(std::string_view text) {
  uint32_t hash = 2166136261u;
  for (const char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
  return hash;
}

}  // namespace

std::string TextTable(const std::vector<NumberedText>& texts) {
  tables::Writer out;
  for (const NumberedText& text : texts) {
    out.Int(text.id);
    out.String(text.text);
  }
  return out.Bytes();
}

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

// Where something is being read: whose values formulas see.
class TableCompiler::Cell {
 public:
  Cell(TableCompiler& compiler, Content& content, Row& row, size_t column)
      : compiler_(compiler), content_(content), row_(row), column_(column) {}

  double Figure(std::string_view formula) const {
    return Evaluate(formula, [this](std::string_view name) { return Named(name); });
  }
  int64_t Whole(std::string_view text) const {
    if (!text.starts_with('=')) {
      if (const auto number = WholeNumber(text)) return *number;
      Fail(fmt::format("\"{}\" is no whole number", text));
    }
    const double figure = std::round(Figure(text.substr(1)));
    if (std::abs(figure) > 9e15) Fail(fmt::format("{} is too large", figure));
    return static_cast<int64_t>(figure);
  }
  std::string Text(std::string_view text) const {
    if (text.find('[') == std::string_view::npos) return std::string(text);
    return FillBrackets(text, [this](std::string_view name) { return Named(name); });
  }

 private:
  std::optional<double> Named(std::string_view name) const {
    if (name == "id") return row_.id;
    if (name == "i") return row_.index;
    if (name == "prev") return row_.before ? row_.before->values[column_]->number : 0;
    const auto& columns = content_.table->columns;
    for (size_t i = 0; i < columns.size(); ++i) {
      if (columns[i].name != name) continue;
      compiler_.Read(content_, row_, i);
      return row_.values[i]->number;
    }
    return std::nullopt;
  }

  TableCompiler& compiler_;
  Content& content_;
  Row& row_;
  size_t column_;
};

TableCompiler::TableCompiler(std::span<const tables::Table> schema, Problems& problems)
    : schema_(schema), problems_(problems) {}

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
      defaults = &row;
      continue;
    }
    const size_t first = content->rows.size();
    Expand(sheet, row, *content);
    for (size_t i = first; i < content->rows.size(); ++i) content->rows[i].defaults = defaults;
  }
}

void TableCompiler::Expand(const Sheet& sheet, const SheetRow& cells, Content& content) {
  const auto run = ReadRun(cells.cells[0]);
  if (!run) {
    problems_.push_back(
        {sheet.file, cells.line,
         fmt::format("\"{}\" is no id; 7, 1..30, 5..50/5 or * were expected", cells.cells[0])});
    return;
  }
  const Row* before = nullptr;
  for (int id = run->from, index = 0; id <= run->to; id += run->step, ++index) {
    if (const auto taken = content.by_id.find(id); taken != content.by_id.end()) {
      problems_.push_back({sheet.file, cells.line,
                           fmt::format("row {} of {} stands already in {}:{}", id, sheet.table,
                                       taken->second->sheet->file, taken->second->cells->line)});
      return;
    }
    Row& row = content.rows.emplace_back();
    row.id = id;
    row.index = index;
    row.sheet = &sheet;
    row.cells = &cells;
    row.before = before;
    row.values.resize(content.table->columns.size());
    row.reading.resize(content.table->columns.size());
    content.by_id[id] = &row;
    before = &row;
  }
}

void TableCompiler::Compile() {
  for (auto& [name, content] : contents_) IndexNames(*content);
  for (auto& [name, content] : contents_) {
    for (Row& row : content->rows) {
      for (size_t i = 0; i < content->table->columns.size(); ++i) Read(*content, row, i);
    }
  }
  std::sort(texts_.begin(), texts_.end(),
            [](const NumberedText& a, const NumberedText& b) { return a.id < b.id; });
}

void TableCompiler::IndexNames(Content& content) {
  const auto& columns = content.table->columns;
  for (Row& row : content.rows) {
    std::string name(row.Written("key"));
    for (size_t i = 0; i < columns.size() && name.empty(); ++i) {
      const bool readable = columns[i].meaning == Column::Text || columns[i].kind == Column::String;
      if (columns[i].name != "Name" || !readable) continue;
      Read(content, row, i);
      name = row.values[i]->text;
    }
    if (!name.empty()) content.names[name].push_back(row.id);
  }
}

void TableCompiler::Read(Content& content, Row& row, size_t at) {
  if (row.values[at]) return;
  const Column& column = content.table->columns[at];
  if (row.reading[at]) Fail(fmt::format("{} is computed from itself", column.name));
  row.reading[at] = true;
  Value value;
  try {
    const Cell cell(*this, content, row, at);
    const std::string_view written = row.Written(column.name);
    if (written.empty()) {
      // zero, empty or absent
    } else if (column.meaning == Column::Text) {
      value.text = cell.Text(written);
      value.whole = NumberText(content.table->name, row, column.name, value.text);
    } else {
      switch (column.kind) {
        case Column::Int:
        case Column::Long: {
          const bool names =
              !column.refers_to.empty() && !written.starts_with('=') && !WholeNumber(written);
          value.whole = names ? RowNamed(column.refers_to, written, cell) : cell.Whole(written);
          if (column.kind == Column::Int) Narrow(value.whole);
          if (!column.refers_to.empty() && value.whole > 0) {
            RowNamed(column.refers_to, fmt::format("{}", value.whole), cell);
          }
          value.number = static_cast<double>(value.whole);
          break;
        }
        case Column::Float:
          value.number = cell.Figure(written.starts_with('=') ? written.substr(1) : written);
          break;
        case Column::String:
          value.text = cell.Text(written);
          if (value.text.size() > kLongestText) {
            Fail(fmt::format("a text has at most {} bytes, this one has {}", kLongestText,
                             value.text.size()));
          }
          break;
        case Column::Ints:
          value.list = List(written, column, cell);
          break;
        case Column::IntLists:
          for (const std::string_view part : Split(written, ';')) {
            value.lists.push_back(List(part, column, cell));
          }
          if (value.lists.size() > kLongestList) {
            Fail(fmt::format("a list has at most {} entries, this one has {}", kLongestList,
                             value.lists.size()));
          }
          break;
      }
    }
  } catch (const std::runtime_error& error) {
    Report(content.table->name, row.id, column.name, error.what());
  }
  row.values[at] = std::move(value);
}

std::vector<int> TableCompiler::List(std::string_view text, const Column& column,
                                     const Cell& cell) {
  std::vector<int> list;
  if (text.empty()) return list;
  if (column.meaning == Column::Reward && text.find_first_not_of("0123456789-, ") != text.npos) {
    return Reward(text, cell);
  }
  for (const std::string_view part : view::SplitList(text)) {
    if (const auto run = ReadRun(part); run && run->to > run->from) {
      for (int value = run->from; value <= run->to; value += run->step) {
        list.push_back(column.refers_to.empty()
                           ? value
                           : RowNamed(column.refers_to, fmt::format("{}", value), cell));
      }
    } else if (!column.refers_to.empty() && !part.starts_with('=')) {
      list.push_back(RowNamed(column.refers_to, part, cell));
    } else {
      list.push_back(Narrow(cell.Whole(part)));
    }
  }
  if (list.size() > kLongestList) {
    Fail(fmt::format("a list has at most {} entries, this one has {}", kLongestList, list.size()));
  }
  return list;
}

const TableCompiler::Content* TableCompiler::Find(std::string_view table) const {
  const auto found = contents_.find(table);
  return found == contents_.end() ? nullptr : found->second.get();
}

int TableCompiler::RowNamed(std::string_view table, std::string_view name, const Cell& cell) {
  const Content* content = Find(table);
  if (const auto number = WholeNumber(name)) {
    const int id = Narrow(*number);
    if (id > 0 && (!content || !content->by_id.contains(id))) {
      Fail(fmt::format("{} has no row {}", table, id));
    }
    return id;
  }
  const std::string wanted = cell.Text(name);
  if (content) {
    const auto found = content->names.find(wanted);
    if (found != content->names.end()) {
      if (found->second.size() == 1) return found->second[0];
      Fail(fmt::format("{} rows of {} are named {}: write the number, such as {}",
                       found->second.size(), table, wanted, found->second[0]));
    }
  }
  std::vector<std::string_view> known;
  if (content) {
    for (const auto& [each, ids] : content->names) known.push_back(each);
  }
  Fail(fmt::format("{} has no row named {}{}", table, wanted, Hint(wanted, known)));
}

std::vector<int> TableCompiler::Reward(std::string_view text, const Cell& cell) {
  struct Kind {
    int number;
    std::string_view word;
    std::string_view table;
  };
  static constexpr Kind kKinds[] = {{1, "resource", "ResourceTypeInfo"},
                                    {2, "item", "ItemInfo"},
                                    {3, "equip", "EquipInfo"},
                                    {5, "gem", "GemInfo"},
                                    {11, "card", "HeroSubIDInfo"}};
  const auto word = [&] { return text.substr(0, text.find(' ')); };
  const auto drop = [&](std::string_view taken) { text = Trim(text.substr(taken.size())); };

  int count = 1;
  if (const std::string_view first = word(); WholeNumber(first)) {
    count = Narrow(*WholeNumber(first));
    drop(first);
  } else if (const size_t end = text.find(']'); text.starts_with('[') && end != text.npos) {
    count = Narrow(cell.Whole(fmt::format("={}", text.substr(1, end - 1))));
    drop(text.substr(0, end + 1));
  }
  const Kind* kind = nullptr;
  for (const Kind& each : kKinds) {
    if (word() == each.word) kind = &each;
  }
  if (kind) drop(kind->word);

  // "equip Nón trận q3 l10 s2": quality, level, stars.
  int quality = 1, level = 1, star = 0;
  while (text.rfind(' ') != std::string_view::npos) {
    const std::string_view last = text.substr(text.rfind(' ') + 1);
    const auto number = last.size() > 1 ? WholeNumber(last.substr(1)) : std::nullopt;
    if (!number || (last[0] != 'q' && last[0] != 'l' && last[0] != 's')) break;
    (last[0] == 'q' ? quality : last[0] == 'l' ? level : star) = Narrow(*number);
    text = Trim(text.substr(0, text.size() - last.size()));
  }
  if (!kind) {
    for (const Kind& each : kKinds) {
      const Content* content = Find(each.table);
      if (each.number == 11 || !content || !content->names.contains(cell.Text(text))) continue;
      if (kind) {
        Fail(fmt::format("{} can be a row of {} or {}: write \"{} {} {}\"", text, kind->table,
                         each.table, count, each.word, text));
      }
      kind = &each;
    }
  }
  if (!kind) {
    std::vector<std::string_view> known;
    for (const Kind& each : kKinds) {
      if (const Content* content = Find(each.table)) {
        for (const auto& [name, ids] : content->names) known.push_back(name);
      }
    }
    Fail(fmt::format("nothing that can be given is named {}{}", text, Hint(text, known)));
  }
  const int id = RowNamed(kind->table, text, cell);
  if (kind->number == 3) return {3, id, quality, level, star};
  return {kind->number, id, count};
}

int TableCompiler::NumberText(std::string_view table, const Row& row, std::string_view column,
                              std::string text) {
  if (text.size() > kLongestText) {
    Fail(fmt::format("a text has at most {} bytes, this one has {}", kLongestText, text.size()));
  }
  // The number comes from the text's place: other rows and other words don't move it, so servers
  // may keep it.
  std::string place = fmt::format("{}.{}.{}", table, column, row.id);
  const std::string own = place;
  int id = 0;
  do {
    id = 1'000'000 + static_cast<int>(Hash(place) % 2'000'000'000u);
    place += '+';
  } while (!text_places_.try_emplace(id, own).second);
  texts_.push_back({id, std::move(text), row.sheet->file, row.cells->line});
  return id;
}

std::vector<std::pair<int, std::string>> TableCompiler::Remarks(std::string_view table,
                                                                std::string_view column) {
  std::vector<std::pair<int, std::string>> remarks;
  const auto found = contents_.find(table);
  if (found == contents_.end()) return remarks;
  for (Row& row : found->second->rows) {
    const std::string_view written = row.Written(column);
    if (written.empty()) continue;
    try {
      remarks.emplace_back(row.id, Cell(*this, *found->second, row, 0).Text(written));
    } catch (const std::runtime_error& error) {
      Report(table, row.id, column, error.what());
    }
  }
  return remarks;
}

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
    return known.file == problem.file && known.line == problem.line && known.line > 0 &&
           known.text.find(fmt::format(", {}: ", column)) != std::string::npos;
  };
  if (std::any_of(problems_.begin(), problems_.end(), same)) return;
  problem.text = fmt::format("{} {}, {}: {}", table, id, column, text);
  problems_.push_back(std::move(problem));
}

}  // namespace content
