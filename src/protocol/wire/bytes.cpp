#include "protocol/wire/bytes.h"

#include <algorithm>
#include <bit>
#include <limits>

namespace wire {

void FailAtEndOfData() {
  throw DecodeError("end of data");
}

}  // namespace wire

namespace {

template <class T>
T ReadBigEndian(VrekBinaryReader& reader) {
  std::make_unsigned_t<T> value = 0;
  for (const uint8_t byte : reader.Take(sizeof(T))) {
    value = static_cast<decltype(value)>(value << 8 | byte);
  }
  return static_cast<T>(value);
}

// Seven bits to a byte, the lowest first; the top bit says that more follow.
template <class T>
T ReadVar(VrekBinaryReader& reader, const char* malformed) {
  using Bits = std::make_unsigned_t<T>;
  Bits result = 0;
  for (int shift = 0; shift < std::numeric_limits<Bits>::digits; shift += 7) {
    const uint8_t byte = reader.ReadByte();
    result |= static_cast<Bits>(byte & 0x7F) << shift;
    if (byte < 0x80) return static_cast<T>(result);
  }
  throw wire::DecodeError(malformed);
}

}  // namespace

wire::BytesView VrekBinaryReader::ReadBytes(int64_t count) {
  return Take(std::clamp<int64_t>(count, 0, available()));
}

int16_t VrekBinaryReader::ReadInt16BE() {
  return ReadBigEndian<int16_t>(*this);
}
int32_t VrekBinaryReader::ReadInt32BE() {
  return ReadBigEndian<int32_t>(*this);
}
int64_t VrekBinaryReader::ReadInt64BE() {
  return ReadBigEndian<int64_t>(*this);
}
float VrekBinaryReader::ReadFloatBE() {
  return std::bit_cast<float>(ReadInt32BE());
}
double VrekBinaryReader::ReadDoubleBE() {
  return std::bit_cast<double>(ReadInt64BE());
}

int32_t VrekBinaryReader::ReadLongVarInt() {
  return ReadVar<int32_t>(*this, "Malformed VarInt");
}
int64_t VrekBinaryReader::ReadVarLong() {
  return ReadVar<int64_t>(*this, "Malformed VarLong");
}
