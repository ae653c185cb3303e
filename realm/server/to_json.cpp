/*
 * Turns objects into JSON and applies JSON to them, led by the field list of a Type rather than by
 * code for each class. ToJson and FromJson walk that list, pass each field to a switch on its
 * kind, and are called again from there for nested models. What is written is only the difference
 * from the type's blank object, so reading it back in full has to start from an object like that
 * blank. Reading touches only the fields the document names.
 */
#include "realm/server/to_json.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

namespace realm {
namespace {

using json::Value;
using Members = Value::Members;
using Ints = std::vector<int32_t>;
using IntMap = std::map<int32_t, int32_t>;

template <class List>
Value ListOf(const List& list) {
  Value::List values;
  for (const auto& value : list) values.push_back(value);
  return Value(std::move(values));
}
// JSON names are text, so the integer keys are written in decimal; Key turns them back when
// reading.
template <class Map, class Convert>
Value MapOf(const Map& map, Convert convert) {
  Members members;
  for (const auto& [key, value] : map) members.emplace_back(fmt::to_string(key), convert(value));
  return Value(std::move(members));
}
Value NumbersOf(const IntMap& map) {
  return MapOf(map, [](int32_t value) { return Value(value); });
}

int32_t Key(const std::string& text) {
  int32_t key = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
  // Parsing stops at the first character that doesn't fit, so "12a" would pass as 12 without the
  // check of the end. Empty text and numbers too large for int32_t set the error instead.
  if (error != std::errc() || end != text.data() + text.size()) {
    throw json::Error("\"" + text + "\" is no number");
  }
  return key;
}

void Read(const Value& value, bool& out) {
  out = value.Bool();
}
void Read(const Value& value, uint8_t& out) {
  out = static_cast<uint8_t>(value.Int());
}
void Read(const Value& value, int32_t& out) {
  out = value.Int();
}
void Read(const Value& value, int64_t& out) {
  out = value.Int64();
}
void Read(const Value& value, std::string& out) {
  out = value.Text();
}
// Replaces the whole vector: nothing of the old content survives, unlike in the map overload
// below.
template <class T>
void Read(const Value& value, std::vector<T>& out) {
  out.clear();
  for (const Value& item : value.Items()) Read(item, out.emplace_back());
}
// The size is fixed, so a shorter list changes only the first places and leaves the rest as they
// were, and items beyond N are ignored.
template <size_t N>
void Read(const Value& value, std::array<int32_t, N>& out) {
  for (size_t i = 0; i < std::min(N, value.Items().size()); ++i) Read(value.Items()[i], out[i]);
}
// Merges into the map: keys not named stay, and null erases one. With maps inside maps this works
// at each depth: {"3": {"5": null}} removes 5 from the map under 3 and leaves its other keys
// alone. The overloads for the values must be declared above this one to be found.
template <class T>
void Read(const Value& value, std::map<int32_t, T>& out) {
  for (const auto& [key, item] : value.AllMembers()) {
    if (item.IsNull()) {
      out.erase(Key(key));
    } else {
      Read(item, out[Key(key)]);
    }
  }
}

Value FieldToJson(const Field& field, const void* object) {
  switch (field.kind) {
    case Field::Bool:
      return Value(Of<bool>(object, field));
    case Field::Int:
      return Value(Of<int32_t>(object, field));
    case Field::Long:
      return Value(Of<int64_t>(object, field));
    case Field::Text:
      return Value(Of<std::string>(object, field));
    case Field::Bytes:
      return ListOf(Of<wire::Bytes>(object, field));
    case Field::Ints:
      return ListOf(Of<Ints>(object, field));
    case Field::Longs:
      return ListOf(Of<std::vector<int64_t>>(object, field));
    case Field::Texts:
      return ListOf(Of<std::vector<std::string>>(object, field));
    case Field::IntMap:
      return NumbersOf(Of<IntMap>(object, field));
    case Field::MapOfInts:
      return MapOf(Of<std::map<int32_t, Ints>>(object, field), ListOf<Ints>);
    case Field::MapOfPairs:
      return MapOf(Of<std::map<int32_t, IntMap>>(object, field), NumbersOf);
    // Both kinds hold the same type in memory, so they share one form here, as they do in
    // FieldFromJson.
    case Field::Formation:
    case Field::Nested:
      return MapOf(Of<Formation>(object, field), ListOf<std::array<int32_t, 10>>);
    case Field::Model:
      return ToJson(*field.model, Place(object, field));
    case Field::ModelList: {
      Value::List list;
      for (const auto& [place, element] : field.many->entries(Place(object, field))) {
        // An element equal to its blank becomes {} and is still added, so the list keeps its
        // length and order.
        list.push_back(ToJson(*field.model, element));
      }
      return Value(std::move(list));
    }
    case Field::ModelMap: {
      Members members;
      for (const auto& [key, element] : field.many->entries(Place(object, field))) {
        members.emplace_back(fmt::to_string(key), ToJson(*field.model, element));
      }
      return Value(std::move(members));
    }
  }
  return {};
}

void FieldFromJson(const Value& value, const Field& field, void* object) {
  switch (field.kind) {
    case Field::Bool:
      return Read(value, Of<bool>(object, field));
    case Field::Int:
      return Read(value, Of<int32_t>(object, field));
    case Field::Long:
      return Read(value, Of<int64_t>(object, field));
    case Field::Text:
      return Read(value, Of<std::string>(object, field));
    case Field::Bytes:
      return Read(value, Of<wire::Bytes>(object, field));
    case Field::Ints:
      return Read(value, Of<Ints>(object, field));
    case Field::Longs:
      return Read(value, Of<std::vector<int64_t>>(object, field));
    case Field::Texts:
      return Read(value, Of<std::vector<std::string>>(object, field));
    case Field::IntMap:
      return Read(value, Of<IntMap>(object, field));
    case Field::MapOfInts:
      return Read(value, Of<std::map<int32_t, Ints>>(object, field));
    case Field::MapOfPairs:
      return Read(value, Of<std::map<int32_t, IntMap>>(object, field));
    case Field::Formation:
    case Field::Nested:
      return Read(value, Of<Formation>(object, field));
    case Field::Model:
      return FromJson(value, *field.model, Place(object, field));
    case Field::ModelList:
      field.many->clear(Place(object, field));
      // Items are appended in document order to the list just cleared, so a document can't change
      // a single element: it has to bring the whole list.
      for (const Value& item : value.Items()) {
        FromJson(item, *field.model, field.many->add(Place(object, field), 0));
      }
      return;
    case Field::ModelMap:
      for (const auto& [key, item] : value.AllMembers()) {
        if (item.IsNull()) {
          field.many->erase(Place(object, field), Key(key));
        } else {
          FromJson(item, *field.model, field.many->add(Place(object, field), Key(key)));
        }
      }
      return;
  }
}

// False, zero and empty text don't count as empty. ToJson drops those only when the blank has the
// same value, so a 0 is still written where the blank holds 3.
bool IsEmpty(const Value& value) {
  return value.IsNull() || (value.IsObject() && value.AllMembers().empty()) ||
         (value.IsList() && value.Items().empty());
}

}  // namespace

Value ToJson(const Type& type, const void* object) {
  Value document{Members()};
  for (const Field& field : type.fields) {
    Value value = FieldToJson(field, object);
    // Values are compared by their written text, which covers nested content too. A nested model
    // without differences comes back as {} and is left out by the first test.
    if (IsEmpty(value) || json::Write(value) == json::Write(FieldToJson(field, type.blank))) {
      continue;
    }
    document.Set(field.name, std::move(value));
  }
  return document;
}

// Members are applied in the order of the document, so when an unknown name or a bad key throws,
// the fields before it have already been changed in the object.
void FromJson(const Value& document, const Type& type, void* object) {
  for (const auto& [name, value] : document.AllMembers()) {
    const auto field = std::ranges::find(type.fields, name, &Field::name);
    if (field == type.fields.end()) {
      throw json::Error(fmt::format("{} has no \"{}\"", type.name, name));
    }
    FieldFromJson(value, *field, object);
  }
}

}  // namespace realm
