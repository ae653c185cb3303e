/*
 * Turns JSON text into a tree of values and back. The nlohmann parser only reports what it reads;
 * Builder makes the tree from these reports on a stack of open containers, where a finished value
 * goes into the container on top, or becomes the root when none is open. Readers then ask the tree
 * by kind: As checks it and throws on a mismatch, while null passes for a missing value. Writing
 * walks the tree recursively and appends to one string.
 */
#include "platform/json/json.h"

#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>
#include <optional>
#include <ranges>

namespace json {
namespace {

// Lists and objects that may be open at once: the 201st is refused. AppendTo calls itself once per
// level, so this bounds its recursion for parsed values, too.
constexpr size_t kDeepest = 200;

// Builds values from what the parser reports.
class Builder {
 public:
  using Library = nlohmann::json;

  explicit Builder(size_t most_values) : left_(most_values) {}

  bool null() { return Put({}); }
  bool boolean(bool value) { return Put(value); }
  bool number_integer(int64_t value) { return Put(value); }
  bool number_unsigned(uint64_t value) {
    // Larger numbers are kept as a double: 9223372036854775808 loses exactness and is no longer a
    // whole number to Int64.
    if (value > static_cast<uint64_t>(std::numeric_limits<int64_t>::max())) {
      return Put(static_cast<double>(value));
    }
    return Put(static_cast<int64_t>(value));
  }
  bool number_float(double value, const std::string&) { return Put(value); }
  bool string(std::string& value) { return Put(std::move(value)); }
  bool binary(Library::binary_t&) { return false; }
  bool start_object(size_t) { return Open(); }
  bool start_array(size_t) { return Open(); }
  bool key(std::string& name) {
    open_.back().name = std::move(name);
    return true;
  }
  bool end_object() { return Close(&Container::members); }
  bool end_array() { return Close(&Container::items); }
  bool parse_error(size_t, const std::string&, const Library::exception& error) {
    throw Error(error.what());
  }

  Value root;

 private:
  // What is being read: an object's members, or a list's items.
  struct Container {
    // Put tells an object from a list by whether this is set. It is optional because an empty name
    // is a valid one.
    std::optional<std::string> name;  // of the member whose value comes next
    Value::Members members;
    Value::List items;
  };

  bool Put(Value value) {
    // A container counts when it closes, after its contents: [1, 2] takes three values.
    if (left_-- == 0) throw Error("JSON has too many values");
    if (open_.empty()) {
      root = std::move(value);
    } else if (Container& top = open_.back(); top.name) {
      top.members.emplace_back(std::move(*top.name), std::move(value));
    } else {
      top.items.push_back(std::move(value));
    }
    return true;
  }
  bool Open() {
    if (open_.size() == kDeepest) throw Error("JSON is nested too deeply");
    open_.emplace_back();
    return true;
  }
  template <class Content>
  bool Close(Content Container::* content) {
    // The contents must be out before pop_back destroys them, and the container must be gone
    // before Put, which looks for the parent on top.
    Value value = std::move(open_.back().*content);
    open_.pop_back();
    return Put(std::move(value));
  }

  std::vector<Container> open_;
  size_t left_;
};

const Value& Null() {
  static const Value null;
  return null;
}

void AppendText(std::string& out, std::string_view text) {
  out += '"';
  for (const char c : text) {
    if (c == '"' || c == '\\') {
      out += '\\';
      out += c;
    } else if (c == '\n') {
      out += "\\n";
    } else if (static_cast<unsigned char>(c) < 0x20) {
      out += fmt::format("\\u{:04x}", c);
    } else {
      out += c;
    }
  }
  out += '"';
}

// In the order of the variant's alternatives, since As picks the word by index().
const char* const kKinds[] = {"null",   "yes or no", "a whole number", "a number",
                              "a text", "a list",    "an object"};

}  // namespace

template <class T>
const T& Value::As(const char* wanted) const {
  if (const T* value = std::get_if<T>(&value_)) return *value;
  throw Error(fmt::format("expected {}, found {}", wanted, kKinds[value_.index()]));
}

const Value& Value::operator[](std::string_view name) const {
  if (IsNull()) return Null();
  // Backwards, so that the last of equal names wins: {"a": 1, "a": 2} gives 2 for a.
  for (const auto& [key, value] : As<Members>("an object") | std::views::reverse) {
    if (key == name) return value;
  }
  return Null();
}

void Value::Set(std::string_view name, Value value) {
  if (IsNull()) value_ = Members();
  // Called only for its check, which throws before a value of another kind is touched.
  As<Members>("an object");
  auto& members = std::get<Members>(value_);
  for (auto& [key, old] : members | std::views::reverse) {
    if (key == name) {
      old = std::move(value);
      return;
    }
  }
  members.emplace_back(name, std::move(value));
}

void Value::Add(Value value) {
  if (IsNull()) value_ = List();
  As<List>("a list");
  std::get<List>(value_).push_back(std::move(value));
}

bool Value::Bool(bool fallback) const {
  return IsNull() ? fallback : As<bool>("yes or no");
}

int64_t Value::Int64(int64_t fallback) const {
  return IsNull() ? fallback : As<int64_t>("a whole number");
}

int Value::Int(int fallback) const {
  // Read as 64 bits first, so that 3000000000 is refused instead of cut to fit.
  const int64_t value = Int64(fallback);
  if (value < std::numeric_limits<int>::min() || value > std::numeric_limits<int>::max()) {
    throw Error(fmt::format("{} is too large", value));
  }
  return static_cast<int>(value);
}

double Value::Number(double fallback) const {
  if (IsNull()) return fallback;
  // A number written without a fraction, such as 3, is stored as int64_t and must pass here, too.
  if (const int64_t* whole = std::get_if<int64_t>(&value_)) return static_cast<double>(*whole);
  return As<double>("a number");
}

std::string Value::Text(std::string_view fallback) const {
  return IsNull() ? std::string(fallback) : As<std::string>("a text");
}

const Value::List& Value::Items() const {
  static const List none;
  return IsNull() ? none : As<List>("a list");
}

std::vector<int> Value::Ints() const {
  std::vector<int> ints;
  // A null item counts as 0: [1, null, 3] gives 1, 0, 3.
  for (const Value& item : Items()) ints.push_back(item.Int());
  return ints;
}

std::vector<std::string> Value::Texts() const {
  std::vector<std::string> texts;
  for (const Value& item : Items()) texts.push_back(item.Text());
  return texts;
}

const Value::Members& Value::AllMembers() const {
  static const Members none;
  return IsNull() ? none : As<Members>("an object");
}

Value Parse(std::string_view text, size_t most_values) {
  Builder builder(most_values);
  nlohmann::json::sax_parse(text, &builder);
  return std::move(builder.root);
}

void Value::AppendTo(std::string& out) const {
  if (const auto* members = std::get_if<Members>(&value_)) {
    out += '{';
    for (const auto& [name, value] : *members) {
      // The text ends in an opening brace only before the first member, as no written value ends
      // in one.
      if (out.back() != '{') out += ", ";
      AppendText(out, name);
      out += ": ";
      value.AppendTo(out);
    }
    out += '}';
  } else if (const auto* items = std::get_if<List>(&value_)) {
    out += '[';
    for (const Value& value : *items) {
      if (out.back() != '[') out += ", ";
      value.AppendTo(out);
    }
    out += ']';
  } else if (const auto* text = std::get_if<std::string>(&value_)) {
    AppendText(out, *text);
  } else if (const auto* whole = std::get_if<int64_t>(&value_)) {
    out += fmt::to_string(*whole);
  } else if (const auto* number = std::get_if<double>(&value_)) {
    // JSON has no infinity or NaN, so these become null and read back as missing.
    out += std::isfinite(*number) ? fmt::format("{}", *number + 0.0) : "null";  // no -0
  } else if (const auto* flag = std::get_if<bool>(&value_)) {
    out += *flag ? "true" : "false";
  } else {
    out += "null";
  }
}

std::string Write(const Value& value) {
  std::string out;
  value.AppendTo(out);
  return out;
}

}  // namespace json
