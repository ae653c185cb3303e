/*
 * Checks each key, and for longs the value, before the field writer appends anything, so a refused
 * field leaves no bytes behind.
 */
#include "protocol/wire/fb_encode.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

void FBEncode::checkKey(int32_t key) {
  if (key < 0) throw std::invalid_argument(fmt::format("Not support negative key: {}", key));
  if (std::find(keys_.begin(), keys_.end(), key) != keys_.end()) {
    throw std::invalid_argument(fmt::format("Duplicate key: {}", key));
  }
  // Noted here, so every add method must call this exactly once per field.
  keys_.push_back(key);
}

void FBEncode::addBoolean(int32_t key, bool value) {
  checkKey(key);
  writer_.Boolean(key, value);
}

void FBEncode::addInt(int32_t key, int32_t value) {
  checkKey(key);
  writer_.Int(key, value);
}

void FBEncode::addLong(int32_t key, int64_t value) {
  // The servers read no code above 63 bits.
  if (value < -(int64_t{1} << 62)) {
    // A negative value v is written as the code -2v-1, so -2^62 gives 2^63-1, the largest that
    // fits in 63 bits. This comes before checkKey, so a refused value does not use up its key.
    throw std::invalid_argument(fmt::format("Not support negative value: {}", value));
  }
  checkKey(key);
  writer_.Long(key, value);
}

void FBEncode::addString(int32_t key, std::string_view value) {
  checkKey(key);
  writer_.Text(key, value);
}

void FBEncode::addBinary(int32_t key, wire::BytesView value) {
  checkKey(key);
  writer_.Block(key, value);
}

void FBEncode::AddFbEncode(int32_t key, const FBEncode& encode) {
  // Copies the bytes written so far; fields added to `encode` later are not included.
  addBinary(key, encode.View());
}

void FBEncode::addArrayInt(int32_t key, std::span<const int32_t> value) {
  checkKey(key);
  writer_.Ints(key, value);
}
