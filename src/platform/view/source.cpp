/*
 * Turns the text of a template into a tree of Line records, without asking whether the kinds and
 * words in it exist. Reader goes through the text line by line: the indentation decides where an
 * object belongs, then its head is read, then its settings. PartBefore finds where a word ends,
 * and SplitList uses the same rules for lists inside values. Problems go to the caller's list and
 * reading continues, so one run can report several; a line that is no UTF-8 ends it with an empty
 * result.
 */
#include "platform/view/source.h"

#include <fmt/format.h>
#include <utf8proc.h>

#include <charconv>

namespace view {

namespace {

bool IsNameChar(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
         c == '-';
}

bool IsName(std::string_view text) {
  return !text.empty() && std::all_of(text.begin(), text.end(), IsNameChar);
}

// Words that say yes by themselves, also where a name could stand. An object that has to be called
// so says name=fill.
constexpr std::string_view kFlags[] = {"fill", "grow",  "hidden", "on",         "fit",
                                       "bold", "plain", "tiled",  "keep-shape", "greyed"};

bool IsFlag(std::string_view word) {
  return std::find(std::begin(kFlags), std::end(kFlags), word) != std::end(kFlags);
}

std::string_view Trim(std::string_view text) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  return text;
}

// What comes before the next separator: quotes and brackets hold others in.
struct Part {
  size_t length = 0;
  bool quoted = false;  // to the end: the closing one is missing
  int open = 0;         // brackets
};
// With ',' and " Take(this, 2), b" the length is 14: the comma after "this" stands at bracket
// depth 1 and is passed over, the one after ")" ends the part. Without a separator the part is the
// whole text.
Part PartBefore(char separator, std::string_view text) {
  Part part;
  size_t i = 0;
  for (; i < text.size(); ++i) {
    const char c = text[i];
    if (part.quoted) {
      // The character after a backslash is skipped, so \" does not close the quotes.
      if (c == '\\') ++i;
      if (c == '"') part.quoted = false;
      continue;
    }
    // A stray ) takes the count below 0, which must not hide the separators after it.
    if (c == separator && part.open <= 0) break;
    if (c == '"') part.quoted = true;
    if (c == '(') ++part.open;
    if (c == ')') --part.open;
  }
  // A backslash as the very last character moves i one past the end.
  part.length = std::min(i, text.size());
  return part;
}

class Reader {
 public:
  Reader(std::string_view file, std::vector<Problem>& problems)
      : file_(file), problems_(problems) {}

  std::vector<Line> Run(std::string_view text) {
    text = WithoutByteOrderMark(text);
    std::vector<Line> top;
    Lists lists{&top};
    int unread_depth = -1;  // what stands below a line that could not be read is left out with it
    while (!text.empty()) {
      ++number_;
      const size_t end = text.find('\n');
      std::string_view line = text.substr(0, end);
      text = end == std::string_view::npos ? std::string_view() : text.substr(end + 1);
      if (!line.empty() && line.back() == '\r') line.remove_suffix(1);
      // Checked before comments are skipped, so a comment has to be UTF-8 as well. What was read
      // up to here is dropped too.
      if (!IsUtf8(line)) {
        Report("this is no UTF-8: save the file in that form");
        return {};
      }

      const size_t indent = std::min(line.find_first_not_of(' '), line.size());
      line = Trim(line);
      // Blank lines and comments leave before the depth is looked at, so they may be indented in
      // any way and don't end a stretch that is being left out.
      if (line.empty() || line.front() == '#') continue;
      if (line.front() == '\t') {
        Report("two spaces for each level were expected, not a tab");
        continue;
      }
      const int depth = static_cast<int>(indent / 2);
      // After a failure at depth 1, lines at depth 2 and more are passed over without a report of
      // their own; the next one at depth 1 or 0 is tried again.
      if (unread_depth >= 0 && depth > unread_depth) continue;
      unread_depth = ReadLine(line, indent, lists) ? -1 : depth;
    }
    return top;
  }

 private:
  // Where the next object of each depth goes: what is deeper belongs to the last one above.
  using Lists = std::vector<std::vector<Line>*>;

  void Report(std::string text) {
    problems_.push_back({std::string(file_), number_, std::move(text)});
  }

  // False when what stands below it can't be read either.
  bool ReadLine(std::string_view line, size_t indent, Lists& lists) {
    const size_t depth = indent / 2;
    if (indent % 2 != 0) {
      Report(fmt::format("two spaces for each level were expected, here are {}", indent));
      return false;
    }
    // There is one list more than the depth of the last object, so a line may go one level deeper.
    // After an object at depth 0 there are two lists, and a line at depth 3 is 3 - 2 + 1 = 2
    // levels too deep.
    if (depth >= lists.size()) {
      Report(fmt::format("this line is {} levels too deep for the one above",
                         depth - lists.size() + 1));
      return false;
    }
    // Forgets the lists of deeper objects. It has to come before the push_back below: that may
    // move the siblings in memory, and a pointer kept to the children of one of them would dangle.
    lists.resize(depth + 1);
    if (BeginsWithSetting(line)) {
      if (depth == 0) {
        Report("a line begins with the kind of an object");
      } else {
        // The list at `depth` was added together with the object that is last in the one before,
        // so back() has an object to give. Children may stand in between: a setting at depth 1
        // still goes to the object at depth 0.
        ReadSettings(line, lists[depth - 1]->back());
      }
      return true;
    }
    Line read;
    read.place = {file_, number_};
    if (!ReadHead(line, read)) return false;
    ReadSettings(line, read);
    lists.back()->push_back(std::move(read));
    lists.push_back(&lists.back()->back().children);
    return true;
  }

  // Tells "text=Hi" from "Label text=Hi": in the second, the space comes before any '='.
  static bool BeginsWithSetting(std::string_view line) {
    size_t i = 0;
    while (i < line.size() && IsNameChar(line[i])) ++i;
    return i > 0 && i < line.size() && line[i] == '=';
  }

  // The next word up to a space.
  std::string_view TakeWord(std::string_view& line) {
    while (!line.empty() && line.front() == ' ') line.remove_prefix(1);
    // Quotes and brackets keep their spaces, so text="two words" is one word. When a closing sign
    // is missing, the word reaches to the end of the line and is still handed on after the report.
    const Part part = PartBefore(' ', line);
    if (part.quoted) Report("a closing \" is missing");
    if (part.open > 0) Report("a closing ) is missing");
    const std::string_view word = line.substr(0, part.length);
    line.remove_prefix(part.length);
    return word;
  }

  // Looks ahead without taking the word and without reporting, as TakeWord will do that when it is
  // read.
  static std::string_view PeekWord(std::string_view line) {
    line = Trim(line);
    return line.substr(0, line.find(' '));
  }

  // Takes the head off `line`, so that ReadSettings can go on with what remains.
  bool ReadHead(std::string_view& line, Line& read) {
    std::string_view kind = TakeWord(line);
    if (kind == "in" || kind == "+") {
      read.role = kind == "in" ? Line::Role::Change : Line::Role::Component;
      const std::string_view name = TakeWord(line);
      (kind == "in" ? read.name : read.kind) = name;
      if (!IsName(name)) Report(fmt::format("a name was expected after \"{}\"", kind));
      return IsName(name);
    }
    if (kind == "sample") {
      read.sample = true;
      kind = TakeWord(line);
    }
    const size_t dot = kind.find('.');
    read.kind = kind.substr(0, dot);
    if (dot != std::string_view::npos) read.style = kind.substr(dot + 1);
    // "Label." is refused: a dot needs a style after it.
    if (!IsName(read.kind) || (dot != std::string_view::npos && !IsName(read.style))) {
      Report(fmt::format("a kind was expected, such as Label or Label.small, not \"{}\"", kind));
      return false;
    }
    // The name may be left out. In "Label hidden" the next word is a flag and stays in the line as
    // a setting, while "Label title" is an object named title.
    const std::string_view next = PeekWord(line);
    const bool unnamed = next.empty() || next.find('=') != std::string_view::npos ||
                         next.front() == '#' || IsFlag(next);
    return unnamed || ReadName(TakeWord(line), read);
  }

  // "hint", or "hint*3".
  bool ReadName(std::string_view word, Line& read) {
    const size_t star = word.find('*');
    read.name = word.substr(0, star);
    if (!IsName(read.name)) {
      Report(fmt::format("a name was expected, not \"{}\"", word));
      return false;
    }
    if (star == std::string_view::npos) return true;
    const std::string_view count = word.substr(star + 1);
    const auto [end, error] =
        std::from_chars(count.data(), count.data() + count.size(), read.count);
    // The digits must fill the rest of the word: "hint*3x", "hint*0" and "hint*1001" all fail.
    // "hint*1" is fine and still counts as many.
    read.many = error == std::errc() && end == count.data() + count.size() && read.count >= 1 &&
                read.count <= 1000;
    if (!read.many) {
      Report(fmt::format("a number from 1 to 1000 was expected after \"{}*\"", read.name));
    }
    return read.many;
  }

  void ReadSettings(std::string_view line, Line& read) {
    while (!Trim(line).empty()) {
      // A # begins a comment only at the start of a word, so color=#F0C765 keeps its value.
      if (Trim(line).front() == '#') return;
      const std::string_view token = TakeWord(line);
      // The first '=' divides; later ones belong to the value.
      const size_t equals = token.find('=');
      const std::string_view word = token.substr(0, equals);
      if (!IsName(word)) {
        Report(fmt::format("word=value was expected, not \"{}\"", token));
        continue;
      }
      // On a change or a component, name= is a setting like others.
      if (word == "name" && equals != std::string_view::npos && read.role == Line::Role::Object) {
        read.name = token.substr(equals + 1);
        continue;
      }
      Setting setting{std::string(word), "yes", true, {file_, number_}};
      if (equals != std::string_view::npos) {
        setting.alone = false;
        setting.value = Unquote(token.substr(equals + 1));
      }
      read.settings.push_back(std::move(setting));
    }
  }

  // A whole value in quotes loses them; quotes inside, as in Say("no"), stay for who reads on.
  static std::string Unquote(std::string_view text) {
    if (text.size() < 2 || text.front() != '"' || text.back() != '"') return std::string(text);
    text = text.substr(1, text.size() - 2);
    std::string plain;
    plain.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
      // A backslash followed by n becomes a line break, before another character it just goes
      // away, and as the last one it stays.
      if (text[i] == '\\' && i + 1 < text.size()) {
        ++i;
        plain += text[i] == 'n' ? '\n' : text[i];
      } else {
        plain += text[i];
      }
    }
    return plain;
  }

  // Each Place holds this same view, so the text behind it has to outlive the lines, not just the
  // reader.
  std::string_view file_;
  std::vector<Problem>& problems_;
  int number_ = 0;
};

}  // namespace

std::string Problem::Line() const {
  return line > 0 ? fmt::format("{}:{}: {}", file, line, text) : fmt::format("{}: {}", file, text);
}

std::string_view WithoutByteOrderMark(std::string_view text) {
  constexpr std::string_view kMark = "\xEF\xBB\xBF";
  return text.substr(text.starts_with(kMark) ? kMark.size() : 0);
}

bool IsUtf8(std::string_view text) {
  const auto* at = reinterpret_cast<const utf8proc_uint8_t*>(text.data());
  for (auto left = static_cast<utf8proc_ssize_t>(text.size()); left > 0;) {
    utf8proc_int32_t letter = 0;
    const utf8proc_ssize_t length = utf8proc_iterate(at, left, &letter);
    // An error comes back as a negative length. Stopping at 0 as well keeps the loop from standing
    // still.
    if (length <= 0) return false;
    at += length;
    left -= length;
  }
  return true;
}

std::vector<Line> Read(std::string_view text, std::string_view file,
                       std::vector<Problem>& problems) {
  return Reader(file, problems).Run(text);
}

std::vector<std::string_view> NamedTexts(std::string_view value) {
  constexpr std::string_view kLetters =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_/";
  std::vector<std::string_view> names;
  for (size_t at = value.find('@'); at != value.npos; at = value.find('@', at + 1)) {
    const std::string_view rest = value.substr(at + 1);
    const std::string_view name = rest.substr(0, rest.find_first_not_of(kLetters));
    // Without a slash it is no name of a text: "a@b" gives nothing. In "@heroes/might: 3" the
    // colon ends the name.
    if (name.find('/') != name.npos) names.push_back(name);
  }
  return names;
}

// Blank text has no parts, but "a," has two, the second one empty. The parts are views into
// `text`, which must outlive them.
std::vector<std::string_view> SplitList(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  if (Trim(text).empty()) return parts;
  for (;;) {
    const size_t length = PartBefore(separator, text).length;
    parts.push_back(Trim(text.substr(0, length)));
    if (length == text.size()) return parts;
    text.remove_prefix(length + 1);
  }
}

}  // namespace view
