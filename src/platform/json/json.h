#pragma once

#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

// JSON documents. What is missing reads as empty; what is there but of another kind throws. Members
// keep the order in which they came.
namespace json {

struct Error : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Value {
 public:
  using List = std::vector<Value>;
  using Members = std::vector<std::pair<std::string, Value>>;

  Value() = default;  // null
  Value(bool value) : value_(value) {}
  Value(std::integral auto value) : value_(static_cast<int64_t>(value)) {}
  Value(double value) : value_(value) {}
  Value(std::string value) : value_(std::move(value)) {}
  Value(std::string_view value) : value_(std::string(value)) {}
  Value(const char* value) : value_(std::string(value)) {}
  Value(List value) : value_(std::move(value)) {}
  Value(Members value) : value_(std::move(value)) {}

  bool IsNull() const { return std::holds_alternative<std::monostate>(value_); }
  bool IsObject() const { return std::holds_alternative<Members>(value_); }
  bool IsList() const { return std::holds_alternative<List>(value_); }
  bool IsText() const { return std::holds_alternative<std::string>(value_); }

  // A member of an object, the last of its name; null when it is missing, also of null itself.
  const Value& operator[](std::string_view name) const;
  bool Has(std::string_view name) const { return !(*this)[name].IsNull(); }
  // Adds or replaces a member; null becomes an object.
  void Set(std::string_view name, Value value);
  // Null becomes a list.
  void Add(Value value);

  // Null gives the fallback.
  bool Bool(bool fallback = false) const;
  int Int(int fallback = 0) const;  // throws when out of range
  int64_t Int64(int64_t fallback = 0) const;
  double Number(double fallback = 0) const;
  std::string Text(std::string_view fallback = {}) const;
  const List& Items() const;
  std::vector<int> Ints() const;  // of a list
  std::vector<std::string> Texts() const;
  const Members& AllMembers() const;

 private:
  friend std::string Write(const Value& value);
  template <class T>
  const T& As(const char* wanted) const;
  void AppendTo(std::string& out) const;

  std::variant<std::monostate, bool, int64_t, double, std::string, List, Members> value_;
};

// Throws on anything that isn't one whole document, and on one of more values than that: a few
// bytes of text make a value of many.
inline constexpr size_t kMostValues = 300'000;
Value Parse(std::string_view text, size_t most_values = kMostValues);
// On one line.
std::string Write(const Value& value);

}  // namespace json
