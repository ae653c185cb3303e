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
  static Value Number(Code code, int64_t number);
  static Value Real(Code code, double real);
  static Value View(Shape shape, Code code, int32_t count, const uint8_t* data);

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
  // Steps over the checked element at `at`.
  static Value Next(Code code, const uint8_t*& at);

  Shape shape_ = Shape::None;
  Code code_ = Code::Byte;
  int32_t count_ = 0;  // elements, entries, or the bytes of a text or block
  union {
    const uint8_t* data_ = nullptr;
    int64_t number_;
    double real_;
  };
};

class Value::Elements {
 public:
  class Iterator {
   public:
    using value_type = Value;
    using difference_type = std::ptrdiff_t;

    const Value& operator*() const { return element_; }
    const Value* operator->() const { return &element_; }
    Iterator& operator++() {
      if (--left_ > 0) element_ = Next(code_, at_);
      return *this;
    }
    void operator++(int) { ++*this; }
    bool operator==(std::default_sentinel_t) const { return left_ <= 0; }

   private:
    friend class Elements;
    Iterator(Code code, int32_t left, const uint8_t* at) : code_(code), left_(left), at_(at) {
      if (left_ > 0) element_ = Next(code_, at_);
    }
    Code code_;
    int32_t left_;
    const uint8_t* at_;
    Value element_;
  };
  Iterator begin() const { return {code_, count_, data_}; }
  std::default_sentinel_t end() const { return {}; }

 private:
  friend class Value;
  Elements(Code code, int32_t count, const uint8_t* data)
      : code_(code), count_(count), data_(data) {}
  Code code_;
  int32_t count_;
  const uint8_t* data_;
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
    Iterator(Shape shape, Code code, int32_t left, const uint8_t* at)
        : shape_(shape), code_(code), left_(left), at_(at) {
      if (left_ > 0) Read();
    }
    void Read();
    Shape shape_;
    Code code_;
    int32_t left_;
    const uint8_t* at_;
    Entry entry_;
  };
  Iterator begin() const { return {shape_, code_, count_, data_}; }
  std::default_sentinel_t end() const { return {}; }

 private:
  friend class Value;
  Entries(Shape shape, Code code, int32_t count, const uint8_t* data)
      : shape_(shape), code_(code), count_(count), data_(data) {}
  Shape shape_;
  Code code_;
  int32_t count_;
  const uint8_t* data_;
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
  Value ReadOne(Code code);
  void CheckElements(Code code, int32_t count);
  void CheckEntries(const ValueType& type, int32_t count, const Value& map);

  VrekBinaryReader reader_;
};

}  // namespace wire
