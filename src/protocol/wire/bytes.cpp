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
