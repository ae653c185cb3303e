/*
 * Builds a payload field by field in one growing byte buffer. The container templates call Begin
 * with the key, a type number and the item count, then pass the items to the private Put helpers,
 * so items go out in the container's own iteration order. When the fields are written, View lends
 * the bytes and Take moves them out.
 */
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "protocol/wire/values.h"

namespace wire {

// Writes fields of every type: what a server sends, and with FBEncode what the client does. A key
// may come again, as in a blob of changes. Maps are any range of (key, value) pairs with a size.
class FieldWriter {
 public:
  // The view points into the buffer, so it holds only until the next write, Reserve or Take.
  BytesView View() const { return bytes_; }
  // Leaves an empty buffer behind, so the same writer can start another payload.
  Bytes Take() { return std::exchange(bytes_, {}); }
  void Reserve(size_t size) { bytes_.reserve(size); }

  void Boolean(int32_t key, bool value);
  void Int(int32_t key, int32_t value);
  void Long(int32_t key, int64_t value);
  void Float(int32_t key, float value);
  void Double(int32_t key, double value);
  void Text(int32_t key, std::string_view text);
  void Block(int32_t key, BytesView block);
  void Shorts(int32_t key, std::span<const int16_t> values);
  void Ints(int32_t key, std::span<const int32_t> values);
  void Longs(int32_t key, std::span<const int64_t> values);
  void Floats(int32_t key, std::span<const float> values);
  void Doubles(int32_t key, std::span<const double> values);

  template <class Texts>
  void TextArray(int32_t key, const Texts& texts) {
    // The count is given ahead of the items, so size() has to match what the loop visits.
    Begin(key, 14, texts.size());
    for (const auto& text : texts) PutText(text);
  }
  template <class Blocks>
  void BlockArray(int32_t key, const Blocks& blocks) {
    Begin(key, 15, blocks.size());
    for (const auto& block : blocks) PutBlock(block);
  }
  template <class Map>  // int to int
  void IntMap(int32_t key, const Map& map) {
    Begin(key, 17, map.size());
    for (const auto& [inner, value] : map) {
      PutVarInt(inner);
      PutVarInt(value);
    }
  }
  template <class Map>  // int to ints
  void IntArrayMap(int32_t key, const Map& map) {
    Begin(key, 18, map.size());
    for (const auto& [inner, values] : map) {
      PutVarInt(inner);
      // Each inner list carries its own count, which tells where it ends and the next key begins:
      // {5: {7, 8}} puts 5, 2, 7, 8.
      PutVarInt(static_cast<int32_t>(values.size()));
      for (const int32_t value : values) PutVarInt(value);
    }
  }
  template <class Map>  // int to longs
  void LongArrayMap(int32_t key, const Map& map) {
    Begin(key, 19, map.size());
    for (const auto& [inner, values] : map) {
      PutVarInt(inner);
      PutVarInt(static_cast<int32_t>(values.size()));
      for (const int64_t value : values) PutVarLong(value);
    }
  }
  template <class Map>  // int to blocks
  void BlockMap(int32_t key, const Map& map) {
    Begin(key, 21, map.size());
    for (const auto& [inner, block] : map) {
      PutVarInt(inner);
      PutBlock(block);
    }
  }
  void KeyOnly(int32_t key);

 private:
  void BeginOne(int32_t key, uint8_t type);
  void Begin(int32_t key, uint8_t type, size_t count);
  void PutByte(uint8_t value) { bytes_.push_back(value); }
  void PutVar(uint64_t value);
  template <class T>
  void PutZigZags(std::span<const T> values);
  // Going through uint32_t keeps a negative value within 32 bits: -1 reaches PutVar as 4294967295
  // and not sign-extended to 64 bits.
  void PutVarInt(int32_t value) { PutVar(static_cast<uint32_t>(value)); }
  void PutVarLong(int64_t value) { PutVar(static_cast<uint64_t>(value)); }
  void PutBigEndian(uint64_t value, int size);
  void PutText(std::string_view text);
  void PutBlock(BytesView block);

  Bytes bytes_;
};

}  // namespace wire
