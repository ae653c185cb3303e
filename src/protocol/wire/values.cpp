#include "protocol/wire/values.h"

#include <algorithm>
#include <array>
#include <bit>

#include "protocol/wire/texts.h"

namespace wire {
namespace {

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

// Reads of bytes that a FieldReader has already checked.
uint64_t CheckedVar(const uint8_t*& at) {
  uint64_t result = *at & 0x7F;
  for (int shift = 7; *at++ >= 0x80; shift += 7) {
    result |= static_cast<uint64_t>(*at & 0x7F) << shift;
  }
  return result;
}

uint64_t CheckedBigEndian(const uint8_t*& at, int size) {
  uint64_t result = 0;
  while (size-- > 0) result = result << 8 | *at++;
  return result;
}

int32_t CheckedInt(Code code, const uint8_t*& at) {
  const auto value = static_cast<int32_t>(CheckedVar(at));
  if (code == Code::VarInt) return value;
  const int32_t number = VrekBinaryReader::DecodeZigZag32(value);
  return code == Code::ZigZag16 ? static_cast<int16_t>(number) : number;
}

int64_t CheckedLong(Code code, const uint8_t*& at) {
  const auto value = static_cast<int64_t>(CheckedVar(at));
  return code == Code::VarLong ? value : VrekBinaryReader::DecodeZigZag64(value);
}

bool IsIntCode(Code code) {
  return code == Code::VarInt || code == Code::ZigZag32 || code == Code::ZigZag16;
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

Value Value::View(Shape shape, Code code, int32_t count, const uint8_t* data) {
  Value value;
  if (count <= 0) return value;
  value.shape_ = shape;
  value.code_ = code;
  value.count_ = count;
  value.data_ = data;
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
  Require(IsText() || IsNone(), "text");
  return IsNone() ? std::string() : TextFromWire({data_, static_cast<size_t>(count_)});
}
BytesView Value::Block() const {
  Require(IsBlock() || IsNone(), "byte block");
  return IsNone() ? BytesView() : BytesView(data_, static_cast<size_t>(count_));
}

void Value::AppendTo(std::vector<int32_t>& target) const {
  Require(IsNone() || (shape_ == Shape::Array && IsIntCode(code_)), "array of 32-bit integers");
  if (IsNone()) return;
  const size_t before = target.size();
  target.resize(before + static_cast<size_t>(count_));
  const uint8_t* at = data_;
  for (size_t i = before; i < target.size(); ++i) target[i] = CheckedInt(code_, at);
}

void Value::AppendTo(std::vector<int64_t>& target) const {
  Require(IsNone() || IsLongArray(), "array of 64-bit integers");
  if (IsNone()) return;
  const size_t before = target.size();
  target.resize(before + static_cast<size_t>(count_));
  const uint8_t* at = data_;
  for (size_t i = before; i < target.size(); ++i) target[i] = CheckedLong(code_, at);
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
  return {code_, count_, data_};
}

Value::Entries Value::GetEntries() const {
  Require(IsNone() || IsMap(), "map");
  return {shape_, code_, count_, data_};
}

Value Value::Next(Code code, const uint8_t*& at) {
  switch (code) {
    case Code::Byte:
      return Number(code, *at++);
    case Code::VarInt:
    case Code::ZigZag16:
    case Code::ZigZag32:
      return Number(Code::VarInt, CheckedInt(code, at));
    case Code::VarLong:
    case Code::ZigZag64:
      return Number(Code::VarLong, CheckedLong(code, at));
    case Code::Float:
      return Real(code, std::bit_cast<float>(static_cast<uint32_t>(CheckedBigEndian(at, 4))));
    case Code::Double:
      return Real(code, std::bit_cast<double>(CheckedBigEndian(at, 8)));
    case Code::Text:
    case Code::Block:
      break;
  }
  const auto size = static_cast<int32_t>(CheckedVar(at));
  const uint8_t* data = at;
  at += std::max(size, 0);
  return View(Shape::One, code, size, data);
}

void Value::Entries::Iterator::Read() {
  entry_.first = CheckedInt(Code::VarInt, at_);
  if (shape_ == Shape::Map) {
    entry_.second = Next(code_, at_);
    return;
  }
  const auto count = static_cast<int32_t>(CheckedVar(at_));
  entry_.second = View(Shape::Array, code_, count, at_);
  for (int32_t passed = 0; passed < count; ++at_) passed += *at_ < 0x80;
}

bool FieldReader::Next(Field& field) {
  while (reader_.available() > 0) {
    field.key = static_cast<uint8_t>(reader_.ReadVarInt());
    field.type = reader_.ReadByte();
    if (field.type == kKeyOnly) continue;
    const ValueType& type = TypeOf(field.type);
    if (type.shape == Shape::None) throw DecodeError("unknown value type");
    if (type.shape == Shape::One) {
      field.value = ReadOne(type.code);
      return true;
    }
    const int32_t count = reader_.ReadVarInt();
    const uint8_t* data = reader_.Here();
    if (count > reader_.available()) FailAtEndOfData();
    if (type.shape == Shape::Array) {
      CheckElements(type.code, count);
    } else {
      CheckEntries(type, count, Value::View(type.shape, type.code, count, data));
    }
    field.value = Value::View(type.shape, type.code, count, data);
    return true;
  }
  return false;
}

Value FieldReader::ReadOne(Code code) {
  switch (code) {
    case Code::Byte:
      return Value::Number(code, reader_.ReadByte());
    case Code::VarInt:
      return Value::Number(code, reader_.ReadVarInt());
    case Code::ZigZag16:
    case Code::ZigZag32:
      return Value::Number(Code::VarInt, VrekBinaryReader::DecodeZigZag32(reader_.ReadVarInt()));
    case Code::VarLong:
      return Value::Number(code, reader_.ReadVarLong());
    case Code::ZigZag64:
      return Value::Number(Code::VarLong, VrekBinaryReader::DecodeZigZag64(reader_.ReadVarLong()));
    case Code::Float:
      return Value::Real(code, reader_.ReadFloatBE());
    case Code::Double:
      return Value::Real(code, reader_.ReadDoubleBE());
    case Code::Text:
    case Code::Block:
      break;
  }
  const int32_t size = reader_.ReadVarInt();
  const BytesView bytes = reader_.Take(std::max(size, 0));
  if (code == Code::Text) CheckText(bytes);
  return Value::View(Shape::One, code, size, bytes.data());
}

void FieldReader::CheckElements(Code code, int32_t count) {
  switch (code) {
    case Code::Float:
    case Code::Double:
      if (count > 0) reader_.Take(int64_t{count} * (code == Code::Float ? 4 : 8));
      return;
    case Code::VarInt:
    case Code::ZigZag16:
    case Code::ZigZag32:
      for (int32_t i = 0; i < count; ++i) reader_.ReadVarInt();
      return;
    case Code::VarLong:
    case Code::ZigZag64:
      for (int32_t i = 0; i < count; ++i) reader_.ReadVarLong();
      return;
    default:
      for (int32_t i = 0; i < count; ++i) ReadOne(code);
  }
}

void FieldReader::CheckEntries(const ValueType& type, int32_t count, const Value& map) {
  bool ascending = true;
  int64_t last = INT64_MIN;
  for (int32_t i = 0; i < count; ++i) {
    const int32_t key = reader_.ReadVarInt();
    ascending &= key > last;
    last = key;
    if (type.shape == Shape::Map) {
      ReadOne(type.code);
    } else {
      const int32_t elements = reader_.ReadVarInt();
      if (elements > reader_.available()) FailAtEndOfData();
      CheckElements(type.code, elements);
    }
  }
  if (ascending) return;
  std::vector<int32_t> keys;
  keys.reserve(static_cast<size_t>(count));
  for (const auto& [key, entry] : map.GetEntries()) keys.push_back(key);
  std::sort(keys.begin(), keys.end());
  if (std::adjacent_find(keys.begin(), keys.end()) != keys.end()) {
    throw DecodeError("a map holds the same key twice");
  }
}

}  // namespace wire
