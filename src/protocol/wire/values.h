#pragma once

#include <iterator>
#include <string>
#include <utility>
#include <vector>

#include "protocol/wire/bytes.h"

// Payloads and the blobs inside them are fields in a row: a key, a type byte, a value. Reader,
// writer and fuzzers work from one table of the types (see ValueTypes).
namespace wire {

// How one value, or each element of an array or map, lies in the bytes. A value that was read alone
// says Byte, VarInt, VarLong, Float, Double, Text or Block, however it came.
enum class Code : uint8_t {
  Byte,
  VarInt,
  ZigZag16,
  ZigZag32,
  VarLong,
  ZigZag64,
  Float,
  Double,
  Text,
  Block,
};

enum class Shape : uint8_t { None, One, Array, Map, MapOfArrays };  // map keys are plain varints

enum class Repeated : uint8_t { Fails, Replaces };  // a key that occurs again in one payload

struct ValueType {
  Shape shape = Shape::None;  // None: no such type
  Code code = Code::Byte;
  Repeated repeated = Repeated::Fails;
};

inline constexpr uint8_t kKeyOnly = 255;  // a field without a value
const ValueType& TypeOf(uint8_t type_byte);

// What a field holds, as a view into the message's bytes: nothing is copied until somebody asks.
// What was empty on the wire is none. Asking for another kind raises DecodeError; none gives an
// empty text, block or list, but no number.
class Value {
 public:
  class Elements;
  class Entries;

  Value() = default;
  explicit Value(BytesView block)
      : Value(View(Shape::One, Code::Block, static_cast<int32_t>(block.size()), block)) {}
  static Value Number(Code code, int64_t number);
  static Value Real(Code code, double real);
  static Value View(Shape shape, Code code, int32_t count, BytesView data);

  bool IsNone() const { return shape_ == Shape::None; }
  bool IsBoolean() const { return Is(Shape::One, Code::Byte); }
  bool IsInt() const { return Is(Shape::One, Code::VarInt); }
  bool IsLong() const { return Is(Shape::One, Code::VarLong); }
  bool IsText() const { return Is(Shape::One, Code::Text); }
  bool IsBlock() const { return Is(Shape::One, Code::Block); }
  bool IsIntArray() const {
    return Is(Shape::Array, Code::VarInt) || Is(Shape::Array, Code::ZigZag32);
  }
  bool IsLongArray() const {
    return Is(Shape::Array, Code::VarLong) || Is(Shape::Array, Code::ZigZag64);
  }
  bool IsTextArray() const { return Is(Shape::Array, Code::Text); }
  bool IsBlockArray() const { return Is(Shape::Array, Code::Block); }
  bool IsMap() const { return shape_ == Shape::Map || shape_ == Shape::MapOfArrays; }
  bool IsIntMap() const { return Is(Shape::Map, Code::VarInt); }
  Shape GetShape() const { return shape_; }
  Code GetCode() const { return code_; }

  bool Boolean() const { return Byte() != 0; }
  uint8_t Byte() const;  // a boolean as it was sent
  int32_t Int() const;
  int64_t Long() const;
  float Float() const;
  double Double() const;
  std::string Text() const;
  BytesView Block() const;

  // Elements of an array, entries of a map.
  int32_t Count() const { return shape_ == Shape::One ? 0 : count_; }
  std::vector<int32_t> Ints() const;
  std::vector<int64_t> Longs() const;
  void AppendTo(std::vector<int32_t>& target) const;
  void AppendTo(std::vector<int64_t>& target) const;

  // for (Value element : value.GetElements()); an array's elements in order.
  Elements GetElements() const;
  // for (auto [key, entry] : value.GetEntries()); a map's entries in the order of arrival. An entry
  // is a number, a block, or an array of numbers; what was empty on the wire is none.
  Entries GetEntries() const;

 private:
  bool Is(Shape shape, Code code) const { return shape_ == shape && code_ == code; }
  void Require(bool fits, const char* wanted) const;
  BytesView Data() const { return {data_, size_}; }

  Shape shape_ = Shape::None;
  Code code_ = Code::Byte;
  int32_t count_ = 0;  // elements or entries
  uint32_t size_ = 0;  // of the data
  union {
    const uint8_t* data_ = nullptr;
    int64_t number_;
    double real_;
  };
};

// The value at the reader's place, alone or as an array with its count; checked whole.
Value ReadOne(VrekBinaryReader& reader, Code code);
Value ReadArray(VrekBinaryReader& reader, Code code);

// Elements and Entries can be walked once.
class Value::Elements {
 public:
  class Iterator {
   public:
    using value_type = Value;
    using difference_type = std::ptrdiff_t;

    const Value& operator*() const { return element_; }
    const Value* operator->() const { return &element_; }
    Iterator& operator++() {
      if (--left_ > 0) element_ = ReadOne(reader_, code_);
      return *this;
    }
    void operator++(int) { ++*this; }
    bool operator==(std::default_sentinel_t) const { return left_ <= 0; }

   private:
    friend class Elements;
    explicit Iterator(const Value& array)
        : reader_(array.Data()), code_(array.code_), left_(array.count_) {
      if (left_ > 0) element_ = ReadOne(reader_, code_);
    }
    VrekBinaryReader reader_;
    Code code_;
    int32_t left_;
    Value element_;
  };
  Iterator begin() const { return Iterator(array_); }
  std::default_sentinel_t end() const { return {}; }

 private:
  friend class Value;
  explicit Elements(const Value& array) : array_(array) {}
  Value array_;
};

class Value::Entries {
 public:
  using Entry = std::pair<int32_t, Value>;

  class Iterator {
   public:
    using value_type = Entry;
    using difference_type = std::ptrdiff_t;

    const Entry& operator*() const { return entry_; }
    const Entry* operator->() const { return &entry_; }
    Iterator& operator++() {
      if (--left_ > 0) Read();
      return *this;
    }
    void operator++(int) { ++*this; }
    bool operator==(std::default_sentinel_t) const { return left_ <= 0; }

   private:
    friend class Entries;
    explicit Iterator(const Value& map)
        : reader_(map.Data()), shape_(map.shape_), code_(map.code_), left_(map.count_) {
      if (left_ > 0) Read();
    }
    void Read() {
      entry_.first = reader_.ReadVarInt();
      entry_.second = shape_ == Shape::Map ? ReadOne(reader_, code_) : ReadArray(reader_, code_);
    }
    VrekBinaryReader reader_;
    Shape shape_;
    Code code_;
    int32_t left_;
    Entry entry_;
  };
  Iterator begin() const { return Iterator(map_); }
  std::default_sentinel_t end() const { return {}; }

 private:
  friend class Value;
  explicit Entries(const Value& map) : map_(map) {}
  Value map_;
};

struct Field {
  uint8_t key = 0;
  uint8_t type = 0;  // the type byte
  Value value;
};

// Walks the fields of a payload or blob in order. A field is checked whole, to the last character
// and inner key, before it is handed out. Fields without a value are skipped.
class FieldReader {
 public:
  explicit FieldReader(BytesView bytes) : reader_(bytes) {}

  // False at the end of the data; raises DecodeError at the first field that is malformed, of an
  // unknown type, or longer than the data.
  bool Next(Field& field);

 private:
  Value ReadMap(const ValueType& type);

  VrekBinaryReader reader_;
};

}  // namespace wire
