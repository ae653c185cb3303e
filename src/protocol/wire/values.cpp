/*
 * Decodes typed fields from a message into views on its bytes. FieldReader takes a key and a type
 * byte, looks the type up in one table, and has ReadOne, ReadArray or ReadMap run over the whole
 * value before handing it out. Arrays and maps keep just their range and count; their contents are
 * decoded again when someone walks or copies them. The message's bytes must therefore outlive each
 * view taken from them.
 */
#include "protocol/wire/values.h"

#include <algorithm>
#include <array>
#include <bit>

#include "protocol/wire/texts.h"

namespace wire {
namespace {

// Type bytes not listed keep Shape::None, which FieldReader refuses as unknown. kKeyOnly isn't
// listed either, so it has to be handled before the lookup.
constexpr std::array<ValueType, 256> kTypes = [] {
  using enum Shape;
  using enum Repeated;
  std::array<ValueType, 256> types{};
  types[0] = {One, Code::Byte, Fails};
  types[1] = {One, Code::VarInt, Fails};
  types[2] = {One, Code::ZigZag32, Fails};
  types[3] = {One, Code::VarLong, Fails};
  types[4] = {One, Code::ZigZag64, Fails};
  types[5] = {One, Code::Float, Fails};
  types[6] = {One, Code::Double, Fails};
  types[7] = {One, Code::Text, Fails};
  types[8] = {One, Code::Block, Replaces};
  types[9] = {Array, Code::ZigZag16, Replaces};
  types[10] = {Array, Code::ZigZag32, Replaces};
  types[11] = {Array, Code::ZigZag64, Replaces};
  types[12] = {Array, Code::Float, Replaces};
  types[13] = {Array, Code::Double, Replaces};
  types[14] = {Array, Code::Text, Replaces};
  types[15] = {Array, Code::Block, Replaces};
  types[17] = {Map, Code::VarInt, Replaces};
  types[18] = {MapOfArrays, Code::VarInt, Fails};
  types[19] = {MapOfArrays, Code::VarLong, Fails};
  types[21] = {Map, Code::Block, Fails};
  return types;
}();

bool IsIntCode(Code code) {
  return code == Code::VarInt || code == Code::ZigZag32 || code == Code::ZigZag16;
}

// Hands over `count` whole numbers in a row, the most of what the wire brings.
template <class Take>
void ReadNumbers(VrekBinaryReader& reader, Code code, int32_t count, Take take) {
  using Reader = VrekBinaryReader;
  // The code is chosen once, outside the loop, so that long arrays don't go through the switch for
  // each number.
  const auto each = [&](auto read) {
    for (int32_t i = 0; i < count; ++i) take(read());
  };
  switch (code) {
    case Code::VarInt:
      return each([&] { return reader.ReadVarInt(); });
    case Code::ZigZag16:
      // Keeps the low 16 bits of the decoded number: 70000 would arrive as 4464.
      return each(
          [&] { return static_cast<int16_t>(Reader::DecodeZigZag32(reader.ReadVarInt())); });
    case Code::ZigZag32:
      return each([&] { return Reader::DecodeZigZag32(reader.ReadVarInt()); });
    case Code::VarLong:
      return each([&] { return reader.ReadVarLong(); });
    // Stands for ZigZag64. A none value comes here too, as its code is Byte, but its count of 0
    // reads nothing.
    default:
      return each([&] { return Reader::DecodeZigZag64(reader.ReadVarLong()); });
  }
}

}  // namespace

const ValueType& TypeOf(uint8_t type_byte) {
  return kTypes[type_byte];
}

Value Value::Number(Code code, int64_t number) {
  Value value;
  value.shape_ = Shape::One;
  value.code_ = code;
  value.number_ = number;
  return value;
}

Value Value::Real(Code code, double real) {
  Value value;
  value.shape_ = Shape::One;
  value.code_ = code;
  value.real_ = real;
  return value;
}

Value Value::View(Shape shape, Code code, int32_t count, BytesView data) {
  Value value;
  // This is where empty and negative counts become none, for texts and blocks as well as arrays
  // and maps.
  if (count <= 0) return value;
  value.shape_ = shape;
  value.code_ = code;
  value.count_ = count;
  value.size_ = static_cast<uint32_t>(data.size());
  value.data_ = data.data();
  return value;
}

void Value::Require(bool fits, const char* wanted) const {
  if (!fits) throw DecodeError(std::string("the field holds no ") + wanted);
}

uint8_t Value::Byte() const {
  Require(IsBoolean(), "boolean");
  return static_cast<uint8_t>(number_);
}
int32_t Value::Int() const {
  Require(IsInt(), "32-bit integer");
  return static_cast<int32_t>(number_);
}
int64_t Value::Long() const {
  Require(IsLong(), "64-bit integer");
  return number_;
}
float Value::Float() const {
  Require(Is(Shape::One, Code::Float), "float");
  return static_cast<float>(real_);
}
double Value::Double() const {
  Require(Is(Shape::One, Code::Double), "double");
  return real_;
}
std::string Value::Text() const {
  // The kind is checked before Data() is used, because a single number shares its storage with the
  // data pointer.
  Require(IsText() || IsNone(), "text");
  return TextFromWire(Data());
}
BytesView Value::Block() const {
  Require(IsBlock() || IsNone(), "byte block");
  return Data();
}

void Value::AppendTo(std::vector<int32_t>& target) const {
  Require(IsNone() || (shape_ == Shape::Array && IsIntCode(code_)), "array of 32-bit integers");
  // The count can be trusted as a size here: ReadArray has refused counts larger than the bytes
  // that were left. What the target already holds stays in front.
  target.reserve(target.size() + static_cast<size_t>(count_));
  VrekBinaryReader reader(Data());
  ReadNumbers(reader, code_, count_,
              [&](int64_t number) { target.push_back(static_cast<int32_t>(number)); });
}

void Value::AppendTo(std::vector<int64_t>& target) const {
  Require(IsNone() || IsLongArray(), "array of 64-bit integers");
  target.reserve(target.size() + static_cast<size_t>(count_));
  VrekBinaryReader reader(Data());
  ReadNumbers(reader, code_, count_, [&](int64_t number) { target.push_back(number); });
}

std::vector<int32_t> Value::Ints() const {
  std::vector<int32_t> ints;
  AppendTo(ints);
  return ints;
}

std::vector<int64_t> Value::Longs() const {
  std::vector<int64_t> longs;
  AppendTo(longs);
  return longs;
}

Value::Elements Value::GetElements() const {
  Require(IsNone() || shape_ == Shape::Array, "array");
  // The walk holds a copy of this view, so it may outlive the Value but not the message's bytes.
  return Elements(*this);
}

Value::Entries Value::GetEntries() const {
  Require(IsNone() || IsMap(), "map");
  return Entries(*this);
}

// Numbers are stored decoded under VarInt or VarLong, so that Int() and Long() needn't know how
// they travelled. A ZigZag32 byte 3, for example, becomes -2 with the code VarInt.
Value ReadOne(VrekBinaryReader& reader, Code code) {
  switch (code) {
    case Code::Byte:
      return Value::Number(code, reader.ReadByte());
    case Code::VarInt:
      return Value::Number(code, reader.ReadVarInt());
    case Code::ZigZag16:
      return Value::Number(
          Code::VarInt,
          static_cast<int16_t>(VrekBinaryReader::DecodeZigZag32(reader.ReadVarInt())));
    case Code::ZigZag32:
      return Value::Number(Code::VarInt, VrekBinaryReader::DecodeZigZag32(reader.ReadVarInt()));
    case Code::VarLong:
      return Value::Number(code, reader.ReadVarLong());
    case Code::ZigZag64:
      return Value::Number(Code::VarLong, VrekBinaryReader::DecodeZigZag64(reader.ReadVarLong()));
    case Code::Float:
      return Value::Real(code, reader.ReadFloatBE());
    case Code::Double:
      return Value::Real(code, reader.ReadDoubleBE());
    case Code::Text:
    case Code::Block:
      break;
  }
  const int32_t size = reader.ReadVarInt();
  // A negative size takes no bytes, and View then turns the value into none.
  const BytesView bytes = reader.Take(std::max(size, 0));
  if (code == Code::Text) CheckText(bytes);
  return Value::View(Shape::One, code, size, bytes);
}

Value ReadArray(VrekBinaryReader& reader, Code code) {
  const int32_t count = reader.ReadVarInt();
  // An element takes at least one byte, so a count of 1000 with 20 bytes left is refused before
  // the loop starts.
  if (count > reader.available()) FailAtEndOfData();
  const uint8_t* begin = reader.Here();
  if (IsIntCode(code)) {
    // At seven bits a byte, a 32-bit varint needs up to 5 bytes and a 64-bit one up to 10.
    reader.SkipVars(count, 5);
  } else if (code == Code::VarLong || code == Code::ZigZag64) {
    reader.SkipVars(count, 10);
  } else {
    // The values are dropped; reading them checks texts and inner lengths and finds where the
    // array ends.
    for (int32_t i = 0; i < count; ++i) ReadOne(reader, code);
  }
  return Value::View(Shape::Array, code, count, {begin, reader.Here()});
}

bool FieldReader::Next(Field& field) {
  while (reader_.available() > 0) {
    field.key = static_cast<uint8_t>(reader_.ReadVarInt());
    field.type = reader_.ReadByte();
    // A field without a value is passed over, and the loop goes on to the next key.
    if (field.type == kKeyOnly) continue;
    const ValueType& type = TypeOf(field.type);
    switch (type.shape) {
      case Shape::None:
        throw DecodeError("unknown value type");
      case Shape::One:
        field.value = ReadOne(reader_, type.code);
        return true;
      case Shape::Array:
        field.value = ReadArray(reader_, type.code);
        return true;
      case Shape::Map:
      case Shape::MapOfArrays:
        field.value = ReadMap(type);
        return true;
    }
  }
  return false;
}

Value FieldReader::ReadMap(const ValueType& type) {
  const int32_t count = reader_.ReadVarInt();
  if (count > reader_.available()) FailAtEndOfData();
  const uint8_t* begin = reader_.Here();
  // Keys that strictly rise can't repeat, so such a map needs no sorting. The 64-bit start value
  // lies below any 32-bit key, which lets the first key pass.
  bool ascending = true;
  int64_t last = INT64_MIN;
  for (int32_t i = 0; i < count; ++i) {
    const int32_t key = reader_.ReadVarInt();
    ascending &= key > last;
    last = key;
    type.shape == Shape::Map ? ReadOne(reader_, type.code) : ReadArray(reader_, type.code);
  }
  const Value map = Value::View(type.shape, type.code, count, {begin, reader_.Here()});
  if (ascending) return map;

  // Reached with two or more entries. Keys 4, 1, 9 are sorted and accepted, while 4, 1, 4 puts
  // equal neighbours together and fails. Only this list is sorted; the map keeps its order of
  // arrival.
  std::vector<int32_t> keys;
  keys.reserve(static_cast<size_t>(count));
  for (const auto& [key, entry] : map.GetEntries()) keys.push_back(key);
  std::sort(keys.begin(), keys.end());
  if (std::adjacent_find(keys.begin(), keys.end()) != keys.end()) {
    throw DecodeError("a map holds the same key twice");
  }
  return map;
}

}  // namespace wire
