/*
 * Looks for mistakes in the templates and in the headers of their classes, and returns them as
 * lists instead of stopping at the first. One check gathers what the library says of each template
 * and adds unbalanced markup. Another compares the reference fields declared in headers with the
 * bound members, and a third lists operations that no template names. The last two compare plain
 * text and names, so they depend on how a line is spelled. All three read the shared Library, and
 * none needs another to have run before.
 */
#include "platform/view/check.h"

#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "platform/view/bind.h"
#include "platform/view/library.h"

namespace view {

namespace {

// Tags that need a closing partner. MarkupProblem passes over any other tag, so one missing here
// is not reported.
constexpr std::string_view kPairedTags[] = {"b", "i", "u", "color", "size", "link", "line-height"};

bool IsPaired(std::string_view tag) {
  return std::find(std::begin(kPairedTags), std::end(kPairedTags), tag) != std::end(kPairedTags);
}

void CheckMarkup(const std::vector<Line>& lines, std::vector<Problem>& problems) {
  for (const Line& line : lines) {
    for (const Setting& setting : line.settings) {
      // Values are checked whatever their word is. Each gives one problem at most, as
      // MarkupProblem stops at its first.
      const std::string problem = MarkupProblem(setting.value);
      if (problem.empty()) continue;
      problems.push_back({std::string(setting.place.file), setting.place.line, problem});
    }
    CheckMarkup(line.children, problems);
  }
}

void CollectCalls(const std::vector<Line>& lines, std::set<std::string, std::less<>>& called) {
  for (const Line& line : lines) {
    for (const Setting& setting : line.settings) {
      // Settings are not told apart: any value is read as a list of calls, so a plain text equal
      // to an operation's name also makes it count as called. "Take(this, 2)" leaves "Take".
      for (const std::string_view call : SplitList(setting.value, ';')) {
        called.emplace(call.substr(0, call.find('(')));
      }
    }
    CollectCalls(line.children, called);
  }
}

const Line* FindNamed(const std::vector<Line>& lines, std::string_view name) {
  for (const Line& line : lines) {
    if (line.name == name) return &line;
    if (const Line* found = FindNamed(line.children, name)) return found;
  }
  return nullptr;
}

bool IsWordChar(char c) {
  // The cast matters: isalnum is undefined for a negative char, which bytes outside ASCII can be.
  return std::isalnum(static_cast<unsigned char>(c)) != 0 || c == '_';
}

// The names that "Ref<Label> count, hint;" declares; others give none.
std::vector<std::string> DeclaredReferences(std::string_view line) {
  std::vector<std::string> names;
  const size_t begin = line.find_first_not_of(' ');
  if (begin == std::string_view::npos) return names;
  line.remove_prefix(begin);
  if (!line.starts_with("Ref<") && !line.starts_with("Refs<") && !line.starts_with("Maybe<")) {
    return names;
  }
  // Takes the last > up to the first space, so a nested type like Ref<List<Row>> is passed as a
  // whole.
  const size_t type_end = line.rfind('>', line.find(' '));
  const size_t end = line.find(';');
  if (type_end == std::string_view::npos || end == std::string_view::npos) return names;
  // A bracket before the semicolon means a function that returns a reference, not a field.
  if (line.find('(') < end) return names;
  std::string name;
  // The piece includes the semicolon, since a name is only stored when a character that is not
  // part of a word follows it. " count, hint;" gives count at the comma and hint at the semicolon.
  for (const char c : line.substr(type_end + 1, end - type_end)) {
    if (IsWordChar(c)) {
      name += c;
    } else if (!name.empty()) {
      names.push_back(std::exchange(name, ""));
    }
  }
  return names;
}

const Binding* FindBinding(std::string_view name) {
  for (const Binding& binding : AllBindings()) {
    if (binding.name == name) return &binding;
  }
  return nullptr;
}

}  // namespace

std::string MarkupProblem(std::string_view text) {
  std::vector<std::string_view> open;
  // Goes on right after the <, not after the >. In "a < b <b>" the first < reaches to the only >,
  // gives no known tag, and the real <b> inside is still found.
  for (size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<', at + 1)) {
    const size_t end = text.find('>', at);
    // With no > left, the rest is plain text.
    if (end == std::string_view::npos) break;
    std::string_view tag = text.substr(at + 1, end - at - 1);
    const bool closes = tag.starts_with('/');
    if (closes) tag.remove_prefix(1);
    // Cuts off the value, so <color=red> is matched by </color>.
    tag = tag.substr(0, tag.find_first_of("= "));
    if (!IsPaired(tag)) continue;
    if (!closes) {
      open.push_back(tag);
    } else if (open.empty() || open.back() != tag) {
      return fmt::format("</{}> closes nothing that is open there", tag);
    } else {
      open.pop_back();
    }
  }
  // Of several open tags the innermost is named: "<b><i>" reports <i>.
  return open.empty() ? "" : fmt::format("<{}> is never closed", open.back());
}

std::vector<Problem> CheckTemplates() {
  Library& library = Library::Instance();
  std::vector<Problem> found;
  for (const std::string& name : library.AllNames()) {
    for (Problem& problem : library.Check(name)) found.push_back(std::move(problem));
    CheckMarkup(*library.Find(name), found);
  }
  // A fault in a base shows in all that build on it.
  std::vector<Problem> problems;
  std::set<std::string> seen;
  for (Problem& problem : found) {
    // Equal lines of text are kept once. The text is made before the problem is moved away.
    if (seen.insert(problem.Line()).second) problems.push_back(std::move(problem));
  }
  std::sort(problems.begin(), problems.end(), [](const Problem& a, const Problem& b) {
    return std::tie(a.file, a.line) < std::tie(b.file, b.line);
  });
  return problems;
}

std::vector<Problem> CheckForgottenFields(const std::string& headers) {
  namespace fs = std::filesystem;
  Library& library = Library::Instance();
  std::vector<Problem> problems;
  std::error_code error;
  // With the error code, a folder that can't be opened gives no entries and so no problems,
  // instead of an exception.
  for (const auto& entry : fs::recursive_directory_iterator(headers, error)) {
    if (entry.path().extension() != ".h") continue;
    std::ifstream file(entry.path());
    const Binding* binding = nullptr;
    const std::vector<Line>* lines = nullptr;
    int number = 0;
    for (std::string line; std::getline(file, line);) {
      ++number;
      // Only a class at the left edge changes the current one; an indented, nested class leaves
      // it, so its fields count for the outer class.
      if (line.starts_with("class ") || line.starts_with("struct ")) {
        const size_t begin = line.find(' ') + 1;
        binding = FindBinding(line.substr(begin, line.find_first_of(" :{;", begin) - begin));
        // Null for a class without a binding or a template, which skips its lines until the next
        // class.
        lines = binding == nullptr ? nullptr : library.Find(binding->name);
      }
      if (lines == nullptr) continue;
      for (const std::string& name : DeclaredReferences(line)) {
        const bool bound = std::any_of(binding->members.begin(), binding->members.end(),
                                       [&](const Member& member) { return member.name == name; });
        // An unbound field is reported only if the class's own template has an object of that
        // name; otherwise it may well be filled by code.
        const Line* object = bound ? nullptr : FindNamed(*lines, name);
        if (object == nullptr) continue;
        problems.push_back(
            {entry.path().generic_string(), number,
             fmt::format("UI_BIND({}) forgot \"{}\", which {}:{} has an object for", binding->name,
                         name, object->place.file, object->place.line)});
      }
    }
  }
  return problems;
}

std::vector<std::string> UncalledOperations() {
  Library& library = Library::Instance();
  std::set<std::string, std::less<>> called;
  const std::vector<std::string> names = library.AllNames();
  for (const std::string& name : names) CollectCalls(*library.Find(name), called);
  std::vector<std::string> uncalled;
  for (const Binding& binding : AllBindings()) {
    // Classes without a template of their own name are left out.
    if (std::find(names.begin(), names.end(), binding.name) == names.end()) continue;
    for (const Member& member : binding.members) {
      // Calls are compared by name only, so a call of one class's operation counts for every class
      // with an operation of that name.
      if (member.signature == nullptr || called.contains(member.name)) continue;
      uncalled.push_back(fmt::format("{}::{}", binding.name, member.name));
    }
  }
  return uncalled;
}

}  // namespace view
