#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "protocol/wire/field_writer.h"

// Writes the payload of one request. A negative or repeated key raises std::invalid_argument, and
// the request isn't sent.
class FBEncode {
 public:
  static constexpr size_t BUFFER_SIZE = 1024;

  FBEncode() { writer_.Reserve(BUFFER_SIZE); }

  // What is absent (no text, no elements, an encoder without fields) is written as empty.
  void addBoolean(int32_t key, bool value);
  void addInt(int32_t key, int32_t value);
  void addLong(int32_t key, int64_t value);  // not below -2^62
  void addString(int32_t key, std::string_view value);
  void addBinary(int32_t key, wire::BytesView value);
  void AddFbEncode(int32_t key, const FBEncode& encode);
  void addArrayInt(int32_t key, std::span<const int32_t> value);

  wire::BytesView View() const { return writer_.View(); }
  wire::Bytes toByteArray() const { return {View().begin(), View().end()}; }

 private:
  void checkKey(int32_t key);

  wire::FieldWriter writer_;
  std::vector<int32_t> keys_;
};
