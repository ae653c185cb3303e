#include "protocol/wire/bytes.h"

#include <algorithm>
#include <bit>

#include "protocol/wire/texts.h"

namespace wire {

void FailAtEndOfData() {
  throw DecodeError("end of data");
}

}  // namespace wire

namespace {

template <class T>
T Swap(T value) {
  uint8_t bytes[sizeof(T)];
  std::memcpy(bytes, &value, sizeof(T));
  std::reverse(bytes, bytes + sizeof(T));
  std::memcpy(&value, bytes, sizeof(T));
  return value;
}

template <class T>
T BigEndian(wire::BytesView bytes) {
  T value = 0;
  for (const uint8_t byte : bytes) value = static_cast<T>(value << 8 | byte);
  return value;
}

}  // namespace

bool Endian::IsBigEndian() {
  return std::endian::native == std::endian::big;
}
int16_t Endian::SwapInt16(int16_t value) {
  return Swap(value);
}
int32_t Endian::SwapInt32(int32_t value) {
  return Swap(value);
}
int64_t Endian::SwapInt64(int64_t value) {
  return Swap(value);
}

wire::BytesView VrekBinaryReader::ReadBytes(int64_t count) {
  return Take(std::clamp<int64_t>(count, 0, available()));
}

int64_t VrekBinaryReader::Read(std::span<uint8_t> target) {
  const wire::BytesView bytes = ReadBytes(static_cast<int64_t>(target.size()));
  std::copy(bytes.begin(), bytes.end(), target.begin());
  return static_cast<int64_t>(bytes.size());
}

int16_t VrekBinaryReader::ReadInt16BE() {
  return static_cast<int16_t>(BigEndian<uint16_t>(Take(2)));
}
int32_t VrekBinaryReader::ReadInt32BE() {
  return static_cast<int32_t>(BigEndian<uint32_t>(Take(4)));
}
int64_t VrekBinaryReader::ReadInt64BE() {
  return static_cast<int64_t>(BigEndian<uint64_t>(Take(8)));
}
float VrekBinaryReader::ReadFloatBE() {
  return std::bit_cast<float>(ReadInt32BE());
}
double VrekBinaryReader::ReadDoubleBE() {
  return std::bit_cast<double>(ReadInt64BE());
}

int32_t VrekBinaryReader::ReadLongerVarInt() {
  uint32_t result = 0;
  for (int shift = 0; shift < 32; shift += 7) {
    const uint8_t byte = ReadByte();
    result |= static_cast<uint32_t>(byte & 0x7F) << shift;
    if (byte < 0x80) return static_cast<int32_t>(result);
  }
  throw wire::DecodeError("Malformed VarInt");
}

int64_t VrekBinaryReader::ReadLongerVarLong() {
  uint64_t result = 0;
  for (int shift = 0; shift < 64; shift += 7) {
    const uint8_t byte = ReadByte();
    result |= static_cast<uint64_t>(byte & 0x7F) << shift;
    if (byte < 0x80) return static_cast<int64_t>(result);
  }
  throw wire::DecodeError("Malformed VarLong");
}

namespace {

constexpr uint64_t kTopBits = 0x8080808080808080u;

// Eight bytes, the first one lowest.
uint64_t WordAt(const uint8_t* at) {
  uint64_t word;
  std::memcpy(&word, at, 8);
  return Endian::IsBigEndian() ? static_cast<uint64_t>(Swap(static_cast<int64_t>(word))) : word;
}

// Whether `flags` has `length` set bits in a row.
bool HasRun(uint32_t flags, int length) {
  for (; length > 1; --length) flags &= flags >> 1;
  return flags != 0;
}

}  // namespace

void VrekBinaryReader::ReadVarInts(std::span<int32_t> target) {
  size_t i = 0;
  for (; i < target.size() && end_ - at_ >= 8; ++i) {
    const uint64_t word = WordAt(at_);
    const int size = std::countr_zero(~word & kTopBits) / 8 + 1;
    if (size > 5) break;
    const uint64_t bits = word & (~uint64_t{0} >> (64 - 8 * size));
    target[i] = static_cast<int32_t>((bits & 0x7F) | (bits >> 1 & 0x3F80) | (bits >> 2 & 0x1FC000) |
                                     (bits >> 3 & 0xFE00000) | (bits >> 4 & 0xF0000000));
    at_ += size;
  }
  for (; i < target.size(); ++i) target[i] = ReadVarInt();
}

// Eight bytes at a time: a number ends where a byte's top bit is clear. Stops near the end of the
// data, at the start of a number, and tells how many are left.
template <int kMostBytes>
int32_t VrekBinaryReader::SkipWords(int32_t count) {
  constexpr int kKept = kMostBytes - 1;
  uint32_t flags = 0;  // of the last bytes before the word, whether their number goes on
  while (count > 0 && end_ - at_ >= 8) {
    const uint64_t word = WordAt(at_);
    uint64_t ends = ~word & kTopBits;
    int bytes = 8;
    if (std::popcount(ends) >= count) {
      for (int32_t i = 1; i < count; ++i) ends &= ends - 1;
      bytes = std::countr_zero(ends) / 8 + 1;
      count = 0;
    } else {
      count -= std::popcount(ends);
    }
    const auto packed = static_cast<uint32_t>(((word & kTopBits) >> 7) * 0x0102040810204080u >> 56);
    flags |= (packed & ((1u << bytes) - 1)) << kKept;
    if (HasRun(flags, kMostBytes)) throw wire::DecodeError("Malformed VarInt");
    flags = flags >> 8 & ((1u << kKept) - 1);
    at_ += bytes;
  }
  if (count > 0) at_ -= std::countl_one(flags << (32 - kKept));
  return count;
}

void VrekBinaryReader::SkipVarInts(int32_t count) {
  for (count = SkipWords<5>(count); count > 0; --count) ReadVarInt();
}

void VrekBinaryReader::SkipVarLongs(int32_t count) {
  for (count = SkipWords<10>(count); count > 0; --count) ReadVarLong();
}

std::string VrekBinaryReader::ReadStringUTF8() {
  const wire::BytesView text = Take(ReadVarInt());
  wire::CheckText(text);
  return wire::TextFromWire(text);
}

void VrekBinaryWriter::WriteInt16BE(int32_t value) {
  WriteByte(value >> 8);
  WriteByte(value);
}

void VrekBinaryWriter::WriteInt32BE(int32_t value) {
  WriteInt16BE(value >> 16);
  WriteInt16BE(value);
}
