/*
 * Splits a received payload into fields and finds them again by key. Decode fills the field list
 * and marks each key in a bitset; the getters go through Get and Find, which ask the bitset before
 * they search the list. The tryGet functions replace a missing key by a default instead of
 * raising.
 */
#include "protocol/wire/msg_decode.h"

#include <fmt/format.h>

#include <algorithm>

bool MsgDecode::Decode(wire::Bytes payload) {
  // The reader works on the member, not the parameter, as block fields are views that must stay
  // valid while the message lives.
  payload_ = std::move(payload);
  fields_.clear();
  keys_.reset();
  wire::FieldReader reader(payload_);
  wire::Field field;
  try {
    while (reader.Next(field)) {
      // A repeated key of a replacing type overwrites the earlier field in its old place; any
      // other repeat makes the payload malformed.
      if (!keys_.test(field.key)) {
        keys_.set(field.key);
        fields_.push_back(field);
      } else if (wire::TypeOf(field.type).repeated == wire::Repeated::Replaces) {
        *std::find_if(fields_.begin(), fields_.end(),
                      [&](const wire::Field& other) { return other.key == field.key; }) = field;
      } else {
        return false;
      }
    }
  } catch (const wire::DecodeError&) {
    return false;
  }
  return true;
}

const wire::Value* MsgDecode::Find(int32_t key) const {
  // The range is checked first because bitset::test throws std::out_of_range for a key beyond 255.
  if (key < 0 || key > 255 || !keys_.test(static_cast<size_t>(key))) return nullptr;
  for (const wire::Field& field : fields_) {
    if (field.key == key) return &field.value;
  }
  return nullptr;
}

const wire::Value& MsgDecode::Get(int32_t key) const {
  const wire::Value* value = Find(key);
  if (!value) throw wire::DecodeError(fmt::format("the message has no key {}", key));
  return *value;
}

std::string MsgDecode::getString(int32_t key) const {
  const wire::Value& value = Get(key);
  return value.IsText() ? value.Text() : std::string();
}

wire::BytesView MsgDecode::getBinary(int32_t key) const {
  const wire::Value& value = Get(key);
  return value.IsBlock() ? value.Block() : wire::BytesView();
}

bool MsgDecodeExt::tryGetBoolean(const MsgDecode& msgDecode, int32_t key) {
  return msgDecode.ContainKey(key) && msgDecode.getBoolean(key);
}

int32_t MsgDecodeExt::tryGetInt(const MsgDecode& msgDecode, int32_t key) {
  return msgDecode.ContainKey(key) ? msgDecode.getInt(key) : 0;
}

wire::Value MsgDecodeExt::tryGetObject(const MsgDecode& msgDecode, int32_t key) {
  return msgDecode.ContainKey(key) ? msgDecode.getObject(key) : wire::Value();
}
