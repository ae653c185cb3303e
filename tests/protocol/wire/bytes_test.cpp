/*
 * Checks how single numbers and texts are read from raw bytes, and how texts are written for the
 * wire. Try runs one read over bytes given as hex and returns either the printed value or the
 * message of the DecodeError, so successes and failures can stand in the same tables. The last
 * test sends texts both ways.
 */
#include "protocol/wire/bytes.h"

#include <gtest/gtest.h>

#include "protocol/wire/hex.h"
#include "protocol/wire/texts.h"
#include "protocol/wire/values.h"

namespace {

// What `read` gives for these bytes, or the text of its failure.
template <class Read>
std::string Try(const char* hex, Read read) {
  const wire::Bytes bytes = FromHex(hex);
  VrekBinaryReader reader(bytes);
  try {
    // std::invoke takes member functions of the reader as well as free functions such as ReadText.
    return fmt::format("{}", std::invoke(read, reader));
  } catch (const wire::DecodeError& error) {
    return error.what();
  }
}

TEST(Bytes, VarIntsKeepTheirBitsAndRefuseAnEndlessOne) {
  const auto ints = &VrekBinaryReader::ReadVarInt;
  EXPECT_EQ(Try("01", ints), "1");
  // Seven bits a byte, lowest first: AC gives 0x2C = 44, and 02 gives 2 << 7 = 256, together 300.
  EXPECT_EQ(Try("AC 02", ints), "300");
  EXPECT_EQ(Try("FF FF FF FF 0F", ints), "-1");
  // The fifth byte still announces another one, which is malformed. In "80 80" the data stop
  // first, and that is a different error.
  EXPECT_EQ(Try("FF FF FF FF FF", ints), "Malformed VarInt");
  EXPECT_EQ(Try("80 80", ints), "end of data");
  const auto longs = &VrekBinaryReader::ReadVarLong;
  EXPECT_EQ(Try("FF FF FF FF FF FF FF FF FF 01", longs), "-1");
  EXPECT_EQ(Try("FF FF FF FF FF FF FF FF FF FF", longs), "Malformed VarLong");
}

TEST(Bytes, NumbersAreBigEndian) {
  EXPECT_EQ(Try("00 00 01 00", &VrekBinaryReader::ReadInt32BE), "256");
  EXPECT_EQ(Try("FF FE", &VrekBinaryReader::ReadInt16BE), "-2");
  EXPECT_EQ(Try("80 00 00 00 00 00 00 01", &VrekBinaryReader::ReadInt64BE), "-9223372036854775807");
  EXPECT_EQ(Try("3F C0 00 00", &VrekBinaryReader::ReadFloatBE), "1.5");
  EXPECT_EQ(Try("BF F8 00 00 00 00 00 00", &VrekBinaryReader::ReadDoubleBE), "-1.5");
}

TEST(Bytes, PlainReadsEndWithTheData) {
  const wire::Bytes bytes = FromHex("01 02 03");
  VrekBinaryReader reader(bytes);
  // Asking for 9 bytes of 3 gives those 3 without an error, so a caller must look at the size. A
  // single byte has no such short form and throws.
  EXPECT_EQ(reader.ReadBytes(9).size(), 3u);
  EXPECT_EQ(reader.available(), 0);
  EXPECT_THROW(reader.ReadByte(), wire::DecodeError);
}

std::string ReadText(VrekBinaryReader& reader) {
  return wire::ReadOne(reader, wire::Code::Text).Text();
}

TEST(Bytes, TextsComeAsModifiedUtf8) {
  // The first byte is the length of the text in bytes, not in characters. Zero may come as C0 80
  // or as 00, the emoji as two halves of three bytes each, and a lone half stays as it is. The
  // usual four-byte form is refused.
  const struct {
    const char* hex;
    std::string text;
  } cases[] = {
      {"00", ""},
      {"02 C3 A9", "é"},
      {"02 C0 80", std::string(1, '\0')},
      {"01 00", std::string(1, '\0')},
      {"03 E2 82 AC", "€"},
      {"06 ED A0 BD ED B8 80", "😀"},
      {"09 4C C3 AA 20 4C E1 BB A3 69", "Lê Lợi"},
      {"03 ED A0 BD", "\xED\xA0\xBD"},
      {"01 C3", "malformed input: partial character at end"},
      {"02 C3 41", "malformed input around byte 2"},
      {"01 80", "malformed input around byte 0"},
      {"04 F0 9F 98 80", "malformed input around byte 0"},
      {"05 41 42", "end of data"},
  };
  for (const auto& [hex, text] : cases) {
    EXPECT_EQ(Try(hex, ReadText), text) << hex;
  }
}

std::string SentAndReceived(const std::string& text) {
  // The size has to be known first, because TextToWire gets a bare pointer and no limit.
  wire::Bytes sent(wire::TextSizeOnWire(text));
  wire::TextToWire(text, sent.data());
  wire::CheckText(sent);
  return wire::TextFromWire(sent);
}

TEST(Bytes, TextsSurviveTheWayThereAndBack) {
  // The length 3 is given because the text would otherwise end at its zero. In the last one a lone
  // half stands before a whole pair and must not be joined with it.
  for (const std::string& text :
       {std::string("a\0b", 3), std::string("Trần Hưng Đạo 😀"), std::string("\xED\xB8\x80 half"),
        std::string("\xED\xA0\xBD") + "😀"}) {
    EXPECT_EQ(SentAndReceived(text), text);
  }
  // Not UTF-8: still something that a server can read.
  EXPECT_EQ(SentAndReceived("ok\xFF\xC3"), "ok\uFFFD\uFFFD");
}

}  // namespace
