#pragma once

#include <bitset>
#include <vector>

#include "protocol/wire/values.h"

// A received payload: its bytes, and the fields found in them by key.
//
// A getter raises wire::DecodeError when the key is missing; getInt, getLong and getBoolean also
// when it holds another kind (a 32-bit integer is no 64-bit one). Texts and blocks of another kind
// read as none, which is empty.
class MsgDecode {
 public:
  MsgDecode() = default;
  MsgDecode(MsgDecode&&) = default;
  MsgDecode& operator=(MsgDecode&&) = default;

  // Takes the payload over. False when it is malformed; the fields before the fault stay.
  bool Decode(wire::Bytes payload);

  bool ContainKey(int32_t key) const { return Find(key) != nullptr; }
  bool getBoolean(int32_t key) const { return Get(key).Boolean(); }
  int32_t getInt(int32_t key) const { return Get(key).Int(); }
  int64_t getLong(int32_t key) const { return Get(key).Long(); }
  std::string getString(int32_t key) const;
  wire::BytesView getBinary(int32_t key) const;  // lives as long as this message
  wire::Value getObject(int32_t key) const { return Get(key); }

  // Every field once, in the order of arrival.
  const std::vector<wire::Field>& Fields() const { return fields_; }
  size_t Size() const { return payload_.size(); }

 private:
  const wire::Value* Find(int32_t key) const;
  const wire::Value& Get(int32_t key) const;

  wire::Bytes payload_;
  std::vector<wire::Field> fields_;
  std::bitset<256> keys_;
};

// Getters for keys that may be missing.
namespace MsgDecodeExt {
bool tryGetBoolean(const MsgDecode& msgDecode, int32_t key);
int32_t tryGetInt(const MsgDecode& msgDecode, int32_t key);
wire::Value tryGetObject(const MsgDecode& msgDecode, int32_t key);
}  // namespace MsgDecodeExt
