/*
 * Appends fields to one growing buffer: the key as a varint, a type byte, then the value in the
 * form that the type calls for. Texts and blocks carry their size in bytes first, arrays their
 * number of elements. Keys are not checked for repeats here; that is up to the caller.
 */
#include "protocol/wire/field_writer.h"

#include <bit>

#include "protocol/wire/texts.h"

namespace wire {
namespace {

// Moves the sign into the lowest bit so that small negative numbers stay short: 0, -1, 1, -2
// become 0, 1, 2, 3. The right shift spreads the sign over all bits, and the left one is done
// unsigned so that it cannot overflow.
uint32_t ZigZag(int32_t value) {
  return static_cast<uint32_t>(value) << 1 ^ static_cast<uint32_t>(value >> 31);
}
uint64_t ZigZag(int64_t value) {
  return static_cast<uint64_t>(value) << 1 ^ static_cast<uint64_t>(value >> 63);
}

}  // namespace

void FieldWriter::Begin(int32_t key, uint8_t type, size_t count) {
  BeginOne(key, type);
  PutVarInt(static_cast<int32_t>(count));
}

void FieldWriter::PutVar(uint64_t value) {
  // Writes seven bits at a time, lowest first: 300 becomes AC 02. Zero skips the loop and still
  // takes one byte.
  for (; value > 0x7F; value >>= 7) PutByte(static_cast<uint8_t>(value | 0x80));
  PutByte(static_cast<uint8_t>(value));
}

template <class T>
void FieldWriter::PutZigZags(std::span<const T> values) {
  // Elements share one type byte, so each must carry its own sign. Shorts are promoted to the
  // 32-bit ZigZag.
  for (const T value : values) PutVar(ZigZag(value));
}

void FieldWriter::PutBigEndian(uint64_t value, int size) {
  while (size-- > 0) PutByte(static_cast<uint8_t>(value >> (8 * size)));
}

void FieldWriter::PutText(std::string_view text) {
  // The size goes ahead of the text, so it is measured first and must equal what TextToWire
  // writes. The pointer is taken after the resize, which may move the buffer.
  const size_t size = TextSizeOnWire(text);
  PutVar(size);
  bytes_.resize(bytes_.size() + size);
  TextToWire(text, bytes_.data() + bytes_.size() - size);
}

void FieldWriter::PutBlock(BytesView block) {
  PutVar(block.size());
  bytes_.insert(bytes_.end(), block.begin(), block.end());
}

void FieldWriter::BeginOne(int32_t key, uint8_t type) {
  PutVarInt(key);
  PutByte(type);
}

void FieldWriter::Boolean(int32_t key, bool value) {
  BeginOne(key, 0);
  PutByte(value ? 1 : 0);
}

void FieldWriter::Int(int32_t key, int32_t value) {
  // The type tells the sign, so only negatives need zigzag: 5 is type 1 with 5, and -3 is type 2,
  // also with 5. A 100 thus fits in one byte, where its zigzag code 200 would take two.
  BeginOne(key, value >= 0 ? 1 : 2);
  PutVar(value >= 0 ? static_cast<uint32_t>(value) : ZigZag(value));
}

void FieldWriter::Long(int32_t key, int64_t value) {
  BeginOne(key, value >= 0 ? 3 : 4);
  PutVar(value >= 0 ? static_cast<uint64_t>(value) : ZigZag(value));
}

void FieldWriter::Float(int32_t key, float value) {
  BeginOne(key, 5);
  // The bits go out unchanged in a fixed four bytes, so every value, NaN included, keeps its exact
  // pattern.
  PutBigEndian(std::bit_cast<uint32_t>(value), 4);
}

void FieldWriter::Double(int32_t key, double value) {
  BeginOne(key, 6);
  PutBigEndian(std::bit_cast<uint64_t>(value), 8);
}

void FieldWriter::Text(int32_t key, std::string_view text) {
  BeginOne(key, 7);
  PutText(text);
}

void FieldWriter::Block(int32_t key, BytesView block) {
  BeginOne(key, 8);
  PutBlock(block);
}

void FieldWriter::Shorts(int32_t key, std::span<const int16_t> values) {
  Begin(key, 9, values.size());
  PutZigZags(values);
}

void FieldWriter::Ints(int32_t key, std::span<const int32_t> values) {
  // The values 1 and -1 are written as the count 2, then the codes 2 and 1.
  Begin(key, 10, values.size());
  PutZigZags(values);
}

void FieldWriter::Longs(int32_t key, std::span<const int64_t> values) {
  Begin(key, 11, values.size());
  PutZigZags(values);
}

void FieldWriter::Floats(int32_t key, std::span<const float> values) {
  Begin(key, 12, values.size());
  for (const float value : values) PutBigEndian(std::bit_cast<uint32_t>(value), 4);
}

void FieldWriter::Doubles(int32_t key, std::span<const double> values) {
  Begin(key, 13, values.size());
  for (const double value : values) PutBigEndian(std::bit_cast<uint64_t>(value), 8);
}

void FieldWriter::KeyOnly(int32_t key) {
  // The type byte ends the field; no value follows.
  BeginOne(key, kKeyOnly);
}

}  // namespace wire
