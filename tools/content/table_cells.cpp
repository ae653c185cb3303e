/*
 * Reads what is written in the cells of a table: numbers, formulas, texts, lists, names of other
 * rows and rewards. Read is the entrance and works each cell out once; a formula that names
 * another column of its row comes back to Read through Cell::Named, so columns are computed in the
 * order in which they need each other. The helpers below it throw on a slip, and Read turns that
 * into a report with the place and keeps an empty value. Names of rows can be resolved only after
 * the tables' names have been indexed.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "data/rules/rewards.h"
#include "formula.h"
#include "platform/text/unicode.h"
#include "platform/view/names.h"
#include "table_rows.h"

namespace content {

using tables::Column;

namespace {

// Ends the reading of one cell; its place is added to the report.
[[noreturn]] void Fail(std::string text) {
  throw std::runtime_error(std::move(text));
}

std::string_view Trim(std::string_view text) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  return text;
}

// Empty parts are kept, and there is always at least one: "1;;2" gives three parts, the middle one
// empty.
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
  // The cast changes a number that doesn't fit, so the comparison finds it: 3000000000 fails,
  // 2147483647 passes.
  if (number != static_cast<int>(number)) Fail(fmt::format("{} does not fit 32 bits", number));
  return static_cast<int>(number);
}

template <class List>
void CheckLength(const List& list) {
  constexpr size_t kLongest = 255;
  if (list.size() <= kLongest) return;
  Fail(fmt::format("a list has at most {} entries, this one has {}", kLongest, list.size()));
}

// Counts bytes, not letters, so a letter with marks takes more than one in UTF-8.
void CheckText(std::string_view text) {
  constexpr size_t kLongest = 32767;
  if (text.size() <= kLongest) return;
  Fail(fmt::format("a text has at most {} bytes, this one has {}", kLongest, text.size()));
}

// For a list, empty means no entries. A number or text needs or_none, since a forgotten cell would
// otherwise pass for 0 or nothing.
bool MayBeEmpty(const Column& column) {
  return column.or_none || column.kind == Column::Ints || column.kind == Column::IntLists;
}

// This is 32-bit FNV-1a. The cast to uint8_t keeps bytes above 127 the same whether char is signed
// or not. The numbers of texts come from this hash, so a change here would move them.
uint32_t Hash(std::string_view text) {
  uint32_t hash = 2166136261u;
  for (const char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
  return hash;
}

}  // namespace

std::string Hint(std::string_view written, std::vector<std::string_view> known) {
  // The known names often come from a hash map; sorting makes the hint the same in each run.
  std::sort(known.begin(), known.end());
  std::vector<std::string> plain;
  for (const std::string_view name : known) plain.push_back(text::WithoutMarks(name));
  const std::vector<std::string_view> views(plain.begin(), plain.end());
  const std::string_view nearest = view::Nearest(text::WithoutMarks(written), views);
  if (nearest.empty()) return "";
  // The plain names stand in the same order as the sorted ones, so the position leads back to the
  // spelling with its marks.
  const auto at = std::find(views.begin(), views.end(), nearest) - views.begin();
  return fmt::format(", did you mean \"{}\"?", known[static_cast<size_t>(at)]);
}

double TableCompiler::Cell::Figure(std::string_view formula) const {
  return Evaluate(formula, [this](std::string_view name) { return Named(name); });
}

int64_t TableCompiler::Cell::Whole(std::string_view text) const {
  if (!text.starts_with('=')) {
    if (const auto number = WholeNumber(text)) return *number;
    Fail(fmt::format("\"{}\" is no whole number", text));
  }
  // Rounds to the nearest whole number, halves away from zero: 2.5 gives 3. The limit below stays
  // under 2^53, up to which a double holds every whole number exactly.
  const double figure = std::round(Figure(text.substr(1)));
  if (std::abs(figure) > 9e15) Fail(fmt::format("{} is too large", figure));
  return static_cast<int64_t>(figure);
}

std::string TableCompiler::Cell::Text(std::string_view text) const {
  if (text.find('[') == std::string_view::npos) return std::string(text);
  return FillBrackets(text, [this](std::string_view name) { return Named(name); });
}

std::optional<double> TableCompiler::Cell::Named(std::string_view name) const {
  if (name == "id") return row_.id;
  if (name == "i") return row_.index;
  // The value of this same column in the row before, within one run; the first row sees 0. A
  // formula that adds 10 to prev gives 10, 20 and 30 over three rows. The row before must have
  // been read already, which is why rows are gone through in order.
  if (name == "prev") return row_.before ? row_.before->values[column_]->number : 0;
  const auto& columns = content_.table->columns;
  for (size_t i = 0; i < columns.size(); ++i) {
    if (columns[i].name != name) continue;
    // The other cell may not have been read yet. After this call it has a value in any case: where
    // reading failed, the slip is reported there and the formula sees 0.
    compiler_.Read(content_, row_, i);
    return row_.values[i]->number;
  }
  return std::nullopt;
}

void TableCompiler::Read(Content& content, Row& row, size_t at) {
  // A cell is read once. A second reading of a numbered text would find its own place taken and
  // give it another number.
  if (row.values[at]) return;
  const Column& column = content.table->columns[at];
  // Thrown outside the try, so it reaches the cell whose formula asked. If A needs B and B needs
  // A, reading A starts B, B asks for A again, and the report goes to B. B is then 0, and A is
  // finished with that.
  if (row.reading[at]) Fail(fmt::format("{} is computed from itself", column.name));
  row.reading[at] = true;
  Value value;  // without a text in the cell: zero, empty or absent
  try {
    const Cell cell(*this, content, row, at);
    const std::string_view written = row.Written(column.name);
    if (!written.empty() && column.meaning == Column::Text) {
      value.text = cell.Text(written);
      // The text itself goes to the list of texts; the cell keeps its number in whole.
      value.whole = NumberText(content.table->name, row, column.name, value.text);
    } else if (!written.empty()) {
      // A column that the sheet lacks is silently zero or empty. One that it has must be filled in
      // unless it may be empty.
      value = ValueOf(written, column, cell);
    } else if (row.sheet->Column(column.name) >= 0 && !MayBeEmpty(column)) {
      Fail(column.meaning == Column::Text || column.kind == Column::String
               ? "has no text"
               : "is empty: write 0 for none");
    }
  } catch (const std::runtime_error& error) {
    Report(content.table->name, row.id, column.name, error.what());
  }
  row.values[at] = std::move(value);
}

TableCompiler::Value TableCompiler::ValueOf(std::string_view written, const Column& column,
                                            const Cell& cell) {
  Value value;
  switch (column.kind) {
    case Column::Int:
    case Column::Long:
      value.whole = Number(written, column, cell);
      // Formulas see only number, so it is kept beside whole. Strings and lists leave it at 0.
      value.number = static_cast<double>(value.whole);
      break;
    case Column::Float:
      value.number = cell.Figure(written.starts_with('=') ? written.substr(1) : written);
      break;
    case Column::String:
      value.text = cell.Text(written);
      CheckText(value.text);
      break;
    case Column::Ints:
      value.list = List(written, column, cell);
      break;
    case Column::IntLists:
      for (const std::string_view part : Split(written, ';')) {
        value.lists.push_back(List(part, column, cell));
      }
      CheckLength(value.lists);
      break;
  }
  return value;
}

int64_t TableCompiler::Number(std::string_view written, const Column& column, const Cell& cell) {
  const bool refers = !column.refers_to.empty();
  // What is neither a formula nor a number must be the name of a row.
  if (refers && !written.starts_with('=') && !WholeNumber(written)) {
    return RowNamed(column.refers_to, written, cell);
  }
  const int64_t number = cell.Whole(written);
  // Called for its check alone; only a Long may be wider than 32 bits.
  if (column.kind != Column::Long) Narrow(number);
  // A number must be that of an existing row, too. With or_none, 0 and less pass as they are;
  // without it, even 0 has to be a row.
  if (refers && (number > 0 || !column.or_none)) {
    RowNamed(column.refers_to, fmt::to_string(number), cell);
  }
  // A price of -2 keeps an offer out of the shop's tabs.
  if (!refers && number < 0 && !(number == -2 && column.name == "Cash")) {
    Fail(fmt::format("{} is less than nothing", number));
  }
  return number;
}

std::vector<int> TableCompiler::List(std::string_view text, const Column& column,
                                     const Cell& cell) {
  std::vector<int> list;
  if (text.empty()) return list;
  if (column.meaning == Column::Reward) return Reward(text, cell);
  const auto add = [&](std::string_view part) {
    list.push_back(static_cast<int>(Number(part, column, cell)));
  };
  for (const std::string_view part : view::SplitList(text)) {
    // "1..3" adds 1, 2 and 3. Each goes through add as text, so it meets the same checks as a
    // number written alone. Names and formulas are no run and are added as they stand.
    const auto run = ReadRun(part);
    if (!run) add(part);
    for (int value = run ? run->from : 1; run && value <= run->to; value += run->step) {
      add(fmt::to_string(value));
    }
  }
  CheckLength(list);
  return list;
}

int TableCompiler::RowNamed(std::string_view table, std::string_view name, const Cell& cell) {
  const Content* content = Find(table);
  if (const auto number = WholeNumber(name)) {
    const int id = Narrow(*number);
    if (!content || !content->by_id.contains(id)) Fail(fmt::format("{} has no row {}", table, id));
    return id;
  }
  // The name may hold [formulas], so the rows of a run can each refer to a different name.
  const std::string wanted = cell.Text(name);
  if (content) {
    const auto found = content->names.find(wanted);
    if (found != content->names.end()) {
      // Several rows may share a name as long as nobody refers to it; here the choice would be
      // open, so the number is asked for.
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

// --- Rewards ---

namespace {

// "500 ", or "[100 * id] " for a computed count; 1 when there is none.
template <class Cell>
int TakeCount(std::string_view& text, const Cell& cell) {
  // "500 wood" gives 500 and leaves "wood". Only a count in brackets is computed, and without a
  // count the text stays untouched.
  const std::string_view first = text.substr(0, text.find(' '));
  if (const auto number = WholeNumber(first)) {
    text = Trim(text.substr(first.size()));
    return Narrow(*number);
  }
  const size_t end = text.find(']');
  if (!text.starts_with('[') || end == std::string_view::npos) return 1;
  const int count = Narrow(cell.Whole(fmt::format("={}", text.substr(1, end - 1))));
  text = Trim(text.substr(end + 1));
  return count;
}

struct RewardKind {
  int number;
  std::string_view word;
  std::string_view table;
};
constexpr RewardKind kRewardKinds[] = {{reward::kResource, "resource", "ResourceTypeInfo"},
                                       {reward::kItem, "item", "ItemInfo"},
                                       {reward::kEquipment, "equip", "EquipInfo"},
                                       {reward::kGem, "gem", "GemInfo"},
                                       {reward::kCard, "card", "HeroSubIDInfo"}};

const RewardKind* TakeKind(std::string_view& text) {
  const std::string_view word = text.substr(0, text.find(' '));
  // Without one of these words the text is left as it is, and the name alone has to tell the kind.
  const auto* kind = std::ranges::find(kRewardKinds, word, &RewardKind::word);
  if (kind == std::end(kRewardKinds)) return nullptr;
  text = Trim(text.substr(word.size()));
  return kind;
}

// "q3 l10 s2" behind a piece of equipment.
struct Grade {
  int quality = 1, level = 1, star = 0;
};
Grade TakeGrade(std::string_view& text) {
  Grade grade;
  // Works from the end towards the name: from "Iron Sword q3 l10 s2" it takes s2, l10 and q3 and
  // stops at "Sword", as "word" is no number. The order of the marks doesn't matter. A blank must
  // stand before each, so the first word always stays.
  for (size_t blank = text.rfind(' '); blank != std::string_view::npos; blank = text.rfind(' ')) {
    const std::string_view last = text.substr(blank + 1);
    const auto number = last.size() > 1 ? WholeNumber(last.substr(1)) : std::nullopt;
    int* part = last.starts_with('q')   ? &grade.quality
                : last.starts_with('l') ? &grade.level
                : last.starts_with('s') ? &grade.star
                                        : nullptr;
    if (!number || part == nullptr) break;
    *part = Narrow(*number);
    text = Trim(text.substr(0, blank));
  }
  return grade;
}

// The kind of thing that this is the name of, by the tables that have it.
template <class Has>
const RewardKind* KindNamed(std::string_view text, int count, const Has& has) {
  const RewardKind* kind = nullptr;
  for (const RewardKind& each : kRewardKinds) {
    // A card is given only with the word "card" before it, so a hero's name never competes with
    // other things.
    if (each.number == reward::kCard || !has(each.table)) continue;
    // If "Jade" were both an item and a gem, "5 Jade" would fail with the advice to write "5 gem
    // Jade".
    if (kind != nullptr) {
      Fail(fmt::format("{} can be a row of {} or {}: write \"{} {} {}\"", text, kind->table,
                       each.table, count, each.word, text));
    }
    kind = &each;
  }
  return kind;
}

}  // namespace

std::vector<int> TableCompiler::Reward(std::string_view text, const Cell& cell) {
  // Count and kind are taken from the front and the grade from the back, each shortening text.
  // What remains is the name or number of the row, so these steps have to come before any search.
  const int count = TakeCount(text, cell);
  const RewardKind* kind = TakeKind(text);
  const Grade grade = TakeGrade(text);
  if (kind == nullptr) {
    kind = KindNamed(text, count, [&](std::string_view table) {
      const Content* content = Find(table);
      return content != nullptr && content->names.contains(cell.Text(text));
    });
  }
  if (kind == nullptr) {
    std::vector<std::string_view> known;
    for (const RewardKind& each : kRewardKinds) {
      const Content* content = Find(each.table);
      if (content == nullptr) continue;
      for (const auto& [name, ids] : content->names) known.push_back(name);
    }
    Fail(fmt::format("nothing that can be given is named {}{}", text, Hint(text, known)));
  }
  const int id = RowNamed(kind->table, text, cell);
  // Equipment has five entries, with its quality, level and star; all else has three, with the
  // count last.
  if (kind->number == reward::kEquipment) {
    return {kind->number, id, grade.quality, grade.level, grade.star};
  }
  return {kind->number, id, count};
}

// --- Texts ---

int TableCompiler::NumberText(std::string_view table, const Row& row, std::string_view column,
                              std::string text) {
  CheckText(text);
  // The number comes from the text's place: other rows and other words don't move it, so servers
  // may keep it.
  std::string place = fmt::format("{}.{}.{}", table, column, row.id);
  const std::string own = place;
  int id = 0;
  do {
    // The result lies between 1000000 and 2000999999, which fits an int. If two places meet on one
    // number, the later one is hashed again with a "+" behind it until a free number is found.
    id = 1'000'000 + static_cast<int>(Hash(place) % 2'000'000'000u);
    place += '+';
  } while (!text_places_.try_emplace(id, own).second);
  texts_.push_back({id, std::move(text), row.sheet->file, row.cells->line});
  return id;
}

}  // namespace content
