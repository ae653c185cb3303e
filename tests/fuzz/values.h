/*
 * Lets the fuzzers compare and re-encode decoded values without knowing their types. Describe
 * turns a value into text, going down into arrays and maps, and Write passes it to the FieldWriter
 * method that suits its shape and code. Both must cover the same shapes, since a round trip is
 * judged by comparing descriptions before and after.
 */
#pragma once

#include <fmt/format.h>

#include <string>
#include <utility>
#include <vector>

#include "protocol/wire/field_writer.h"

// What the fuzzers do with any value: say what it holds, and write it anew.

inline std::string Describe(const wire::Value& value) {
  using wire::Code;
  std::string text;
  switch (value.GetShape()) {
    case wire::Shape::None:
      return "none";
    case wire::Shape::One:
      switch (value.GetCode()) {
        case Code::Byte:
          return value.Boolean() ? "true" : "false";
        case Code::Float:
          // The letters after numbers keep types apart: 1 is an int, 1l a long, 1f a float and 1d
          // a double, so a value that comes back as another type is noticed.
          return fmt::format("{}f", value.Float());
        case Code::Double:
          return fmt::format("{}d", value.Double());
        case Code::Text:
          return fmt::format("'{}'", value.Text());
        case Code::Block:
          // Two digits a byte, so that 1 and 171 give 01ab and no two blocks look alike.
          return fmt::format("{:02x}", fmt::join(value.Block(), ""));
        default:
          return value.IsInt() ? std::to_string(value.Int()) : std::to_string(value.Long()) + "l";
      }
    case wire::Shape::Array:
      // Each element ends with a comma, so 1 and 2 give [1,2,] and an empty array [].
      for (const wire::Value& element : value.GetElements()) text += Describe(element) + ",";
      return "[" + text + "]";
    // Maps of both shapes end up here; arrays within them are described by the recursion, as in
    // {5:[1,2,],}.
    default:
      for (const auto& [key, entry] : value.GetEntries()) {
        text += fmt::format("{}:{},", key, Describe(entry));
      }
      return "{" + text + "}";
  }
}

// `get` is the getter to call on each element. The cast narrows where the writer wants less than
// the getter gives, as with shorts read through Int. With BytesView the result owns no bytes, so
// `array` has to outlive it.
template <class T, class Get>
std::vector<T> All(const wire::Value& array, Get get) {
  std::vector<T> all;
  for (const wire::Value& element : array.GetElements())
    all.push_back(static_cast<T>((element.*get)()));
  return all;
}

// The same for the entries of a map, each with its key and in the map's order, but without a cast.
template <class T, class Get>
std::vector<std::pair<int32_t, T>> AllEntries(const wire::Value& map, Get get) {
  std::vector<std::pair<int32_t, T>> all;
  for (const auto& [key, entry] : map.GetEntries()) all.emplace_back(key, (entry.*get)());
  return all;
}

inline void Write(wire::FieldWriter& writer, int32_t key, const wire::Value& value) {
  using wire::Code;
  using wire::Value;
  const Code code = value.GetCode();
  switch (value.GetShape()) {
    case wire::Shape::None:
      // A value of no shape is written as empty text, which has to be read back as no shape again:
      // otherwise its description would change from none to a pair of quotes.
      return writer.Text(key, "");
    case wire::Shape::One:
      if (code == Code::Byte) return writer.Boolean(key, value.Boolean());
      if (code == Code::Float) return writer.Float(key, value.Float());
      if (code == Code::Double) return writer.Double(key, value.Double());
      if (code == Code::Text) return writer.Text(key, value.Text());
      if (code == Code::Block) return writer.Block(key, value.Block());
      // What is left are the integer codes, told apart by the value itself.
      return value.IsInt() ? writer.Int(key, value.Int()) : writer.Long(key, value.Long());
    case wire::Shape::Array:
      // For arrays and maps the code is that of what they hold.
      if (code == Code::ZigZag16) return writer.Shorts(key, All<int16_t>(value, &Value::Int));
      if (code == Code::ZigZag32) return writer.Ints(key, value.Ints());
      if (code == Code::ZigZag64) return writer.Longs(key, value.Longs());
      if (code == Code::Float) return writer.Floats(key, All<float>(value, &Value::Float));
      if (code == Code::Double) return writer.Doubles(key, All<double>(value, &Value::Double));
      if (code == Code::Text) return writer.TextArray(key, All<std::string>(value, &Value::Text));
      // Any code not named above is taken for blocks, so a new kind of array needs its own line
      // before this one.
      return writer.BlockArray(key, All<wire::BytesView>(value, &Value::Block));
    case wire::Shape::Map:
      if (code == Code::Block) {
        return writer.BlockMap(key, AllEntries<wire::BytesView>(value, &Value::Block));
      }
      return writer.IntMap(key, AllEntries<int32_t>(value, &Value::Int));
    case wire::Shape::MapOfArrays:
      if (code == Code::VarLong) {
        return writer.LongArrayMap(key, AllEntries<std::vector<int64_t>>(value, &Value::Longs));
      }
      return writer.IntArrayMap(key, AllEntries<std::vector<int32_t>>(value, &Value::Ints));
  }
}
