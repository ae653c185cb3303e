/*
 * Raises the decode errors and reads fixed-width numbers, highest byte first, through the reader's
 * checked Take.
 */
#include "protocol/wire/bytes.h"

#include <algorithm>
#include <bit>

namespace wire {

void Fail(const char* why) {
  throw DecodeError(why);
}
void FailAtEndOfData() {
  Fail("end of data");
}

}  // namespace wire

namespace {

template <class T>
T ReadBigEndian(VrekBinaryReader& reader) {
  // Built up unsigned, then cast to the signed type: the bytes 01 02 give 258, and FF FF give -1.
  std::make_unsigned_t<T> value = 0;
  for (const uint8_t byte : reader.Take(sizeof(T))) {
    value = static_cast<decltype(value)>(value << 8 | byte);
  }
  return static_cast<T>(value);
}

}  // namespace

wire::BytesView VrekBinaryReader::ReadBytes(int64_t count) {
  // Clamping means that Take cannot fail here: asking for 10 with 3 left gives 3, and a negative
  // count gives none.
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
