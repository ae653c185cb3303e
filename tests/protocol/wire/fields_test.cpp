/*
 * Checks the keyed fields that messages are made of, in both directions. FBEncode is compared byte
 * for byte with written-out hex and must refuse what cannot be sent, while FieldWriter fills a
 * message with further types for MsgDecode to read back. The remaining tests feed hand-made bytes
 * to MsgDecode, to pin down where it stops, what it keeps and how its getters treat absent or
 * unfitting fields.
 */
#include <gtest/gtest.h>

#include "protocol/wire/fb_encode.h"
#include "protocol/wire/hex.h"
#include "protocol/wire/msg_decode.h"

namespace {

// Decode returns whether the payload was read to its end. The message is returned in either case,
// because after a fault it still holds the fields before it.
MsgDecode Decoded(std::string_view hex, bool whole = true) {
  MsgDecode message;
  EXPECT_EQ(message.Decode(FromHex(hex)), whole) << hex;
  return message;
}

std::string Encoded(const std::function<void(FBEncode&)>& add) {
  FBEncode encode;
  add(encode);
  return ToHex(encode.toByteArray());
}

TEST(Fields, RequestsAreWrittenByteForByte) {
  // A row reads as key, type, value: "05 01 AC 02" is key 5, type 1 and 300 as a VarInt.
  const auto row = [](const char* hex, const std::function<void(FBEncode&)>& add) {
    EXPECT_EQ(Encoded(add), hex);
  };
  row("05 01 AC 02", [](FBEncode& en) { en.addInt(5, 300); });
  // Negative numbers have a type of their own and are folded so that small ones stay short: -1
  // becomes 1, -2 becomes 3, and INT32_MIN fills all 32 bits.
  row("05 02 01", [](FBEncode& en) { en.addInt(5, -1); });
  row("05 02 FF FF FF FF 0F", [](FBEncode& en) { en.addInt(5, INT32_MIN); });
  row("7D 03 07", [](FBEncode& en) { en.addLong(125, 7); });
  row("00 04 03", [](FBEncode& en) { en.addLong(0, -2); });
  row("00 00 01", [](FBEncode& en) { en.addBoolean(0, true); });
  row("01 07 00", [](FBEncode& en) { en.addString(1, ""); });
  row("01 07 02 C3 A9", [](FBEncode& en) { en.addString(1, "é"); });
  row("01 07 02 C0 80", [](FBEncode& en) { en.addString(1, std::string_view("\0", 1)); });
  // In an array every number is folded, as the elements share one type: 1 becomes 2 and -2 becomes
  // 3.
  row("00 0A 02 02 03", [](FBEncode& en) { en.addArrayInt(0, std::vector{1, -2}); });
  row("00 0A 00", [](FBEncode& en) { en.addArrayInt(0, {}); });
  // A nested encoder is a block with its length in front: 3 bytes "01 01 05" under key 0, then an
  // empty block of length 0 under key 1.
  row("00 08 03 01 01 05 01 08 00", [](FBEncode& en) {
    FBEncode inner;
    inner.addInt(1, 5);
    en.AddFbEncode(0, inner);
    en.AddFbEncode(1, FBEncode());
  });
}

TEST(Fields, AnEncoderRefusesWhatTheServersCannotRead) {
  const auto failure = [](const std::function<void(FBEncode&)>& add) -> std::string {
    try {
      return Encoded(add);
    } catch (const std::invalid_argument& error) {
      return error.what();
    }
  };
  EXPECT_EQ(failure([](FBEncode& en) { en.addInt(-1, 0); }), "Not support negative key: -1");
  // A key counts as used whatever its type, so a boolean cannot follow a number under 3.
  EXPECT_EQ(failure([](FBEncode& en) {
              en.addInt(3, 0);
              en.addBoolean(3, true);
            }),
            "Duplicate key: 3");
  // The lowest long accepted lies no deeper than -(1 << 62); this is one below that. FieldWriter
  // has no such limit, as the next test writes INT64_MIN.
  EXPECT_EQ(failure([](FBEncode& en) { en.addLong(0, -(int64_t{1} << 62) - 1); }),
            "Not support negative value: -4611686018427387905");
}

TEST(Fields, EveryTypeComesBackAsItWasWritten) {
  using Map = std::vector<std::pair<int32_t, int32_t>>;
  wire::FieldWriter writer;
  writer.Float(1, 1.5f);
  writer.Double(2, -0.25);
  writer.Shorts(3, std::vector<int16_t>{-1, 300});
  writer.Ints(4, std::vector<int32_t>{INT32_MIN, 0, INT32_MAX});
  writer.Longs(5, std::vector<int64_t>{INT64_MIN, -1, INT64_MAX});
  writer.Floats(6, std::vector<float>{0.5f});
  writer.Doubles(7, std::vector<double>{0.5, 2});
  writer.TextArray(8, std::vector<std::string>{"Thăng Long", "", "x"});
  writer.BlockArray(9, std::vector<wire::Bytes>{{1, 2}, {}});
  // Map is a vector of pairs, so 7 can be written before -3. The entries must come back in that
  // order, not sorted.
  writer.IntMap(10, Map{{7, -70}, {-3, 30}});
  writer.IntArrayMap(11,
                     std::map<int32_t, std::vector<int32_t>>{{1, {-5, 500}}, {2, {}}, {3, {9}}});
  writer.LongArrayMap(12, std::map<int32_t, std::vector<int64_t>>{{1, {-5, INT64_MAX}}});
  writer.BlockMap(13, std::map<int32_t, wire::Bytes>{{4, {8}}, {5, {}}});
  writer.KeyOnly(14);
  writer.Long(15, INT64_MIN);
  MsgDecode message;
  ASSERT_TRUE(message.Decode(writer.Take()));

  EXPECT_EQ(message.getObject(1).Float(), 1.5f);
  EXPECT_EQ(message.getObject(2).Double(), -0.25);
  // Shorts have no getter of their own here; they are read widened, as Ints.
  EXPECT_EQ(message.getObject(3).Ints(), (std::vector{-1, 300}));
  EXPECT_EQ(message.getObject(4).Ints(), (std::vector{INT32_MIN, 0, INT32_MAX}));
  EXPECT_EQ(message.getObject(5).Longs(), (std::vector<int64_t>{INT64_MIN, -1, INT64_MAX}));
  EXPECT_EQ(message.getObject(6).GetElements().begin()->Float(), 0.5f);
  EXPECT_EQ(message.getObject(7).Count(), 2);
  std::vector<std::string> texts;
  for (const wire::Value& text : message.getObject(8).GetElements()) texts.push_back(text.Text());
  EXPECT_EQ(texts, (std::vector<std::string>{"Thăng Long", "", "x"}));
  std::vector<size_t> sizes;
  for (const wire::Value& block : message.getObject(9).GetElements()) {
    sizes.push_back(block.Block().size());
  }
  // An empty block in an array is still an element, of size 0. In the map below, an empty block
  // reads as none, though its key is there.
  EXPECT_EQ(sizes, (std::vector<size_t>{2, 0}));
  Map pairs;
  for (const auto& [key, value] : message.getObject(10).GetEntries()) {
    pairs.emplace_back(key, value.Int());
  }
  EXPECT_EQ(pairs, (Map{{7, -70}, {-3, 30}}));
  std::vector<std::vector<int32_t>> lists;
  for (const auto& [key, value] : message.getObject(11).GetEntries()) lists.push_back(value.Ints());
  EXPECT_EQ(lists, (std::vector<std::vector<int32_t>>{{-5, 500}, {}, {9}}));
  EXPECT_EQ(message.getObject(12).GetEntries().begin()->second.Longs(),
            (std::vector<int64_t>{-5, INT64_MAX}));
  std::vector<bool> none;
  for (const auto& [key, value] : message.getObject(13).GetEntries())
    none.push_back(value.IsNone());
  EXPECT_EQ(none, (std::vector<bool>{false, true}));
  // A key written without a value counts as absent.
  EXPECT_FALSE(message.ContainKey(14));
  EXPECT_EQ(message.getLong(15), INT64_MIN);
}

TEST(Fields, AFaultEndsThePayloadAndKeepsWhatCameBefore) {
  // Each fault follows the sound field "01 01 05", key 1 with the number 5. In the fourth to
  // seventh groups of sizes, FF FF FF FF 07 is 2147483647, a count that must be held against the
  // bytes left before anything is reserved for it.
  const char* faults[] = {
      "02 10",                          // no such type
      "02 14 00",                       // nor this
      "01 01 06",                       // a repeated number
      "02 07 05 41",                    // a text longer than the data
      "02 08 FF FF FF FF 07",           // a block of 2 GB
      "02 0A FF FF FF FF 07 02",        // as many elements
      "02 12 01 05 FF FF FF FF 07 01",  // as many in a map's entry
      "02 11 02 05 01 05 02",           // a map with one key twice
      "02 11 03 05 01 04 01 05 02",     // also when others lie between
      "02 07 01 80",                    // no text
      "02 0E 01 01 C3",                 // nor in an array
      "02 05 00 00",                    // half a float
      "02",                             // a key alone
  };
  for (const char* fault : faults) {
    const MsgDecode message = Decoded(std::string("01 01 05 ") + fault, false);
    EXPECT_EQ(message.getInt(1), 5) << fault;
    // One field exactly: nothing of the faulty one may be left, not even its key.
    EXPECT_EQ(message.Fields().size(), 1u) << fault;
  }
}

TEST(Fields, KeysFollowTheRulesOfTheirTypes) {
  // A repeated array is no fault, unlike a repeated number: the later one counts. Its 04 unfolds
  // to 2.
  EXPECT_EQ(Decoded("01 0A 01 02 01 0A 01 04").getObject(1).Ints(), std::vector{2});
  // Keys keep their low eight bits: 81 02 is 1 + (2 << 7) = 257, which is 1 again.
  EXPECT_EQ(Decoded("81 02 01 05").getInt(1), 5);
  // Type FF carries no data, so the field for key 2 starts right behind it.
  EXPECT_TRUE(Decoded("01 FF 02 01 05").ContainKey(2));

  // Key 1 is the long 5, key 2 an empty text, key 3 a boolean sent as 2, and key 4 the text "A".
  const MsgDecode message = Decoded("01 03 05 02 07 00 03 00 02 04 07 01 41");
  // A long is not narrowed to an int, even when its value would fit.
  EXPECT_THROW(message.getInt(1), wire::DecodeError);
  EXPECT_THROW(message.getLong(9), wire::DecodeError);
  EXPECT_THROW(message.getString(9), wire::DecodeError);
  EXPECT_TRUE(message.ContainKey(2));
  // An empty text is present and none at once, so ContainKey and IsNone answer different
  // questions.
  EXPECT_TRUE(message.getObject(2).IsNone());
  // With another type under the key, getString gives an empty text; it throws only when the key is
  // absent.
  EXPECT_EQ(message.getString(1), "");
  EXPECT_TRUE(message.getBinary(4).empty());
  EXPECT_TRUE(message.getBoolean(3));
  // The tryGet functions turn an absent key into 0, false or none where the plain getters throw.
  EXPECT_EQ(MsgDecodeExt::tryGetInt(message, 9), 0);
  EXPECT_FALSE(MsgDecodeExt::tryGetBoolean(message, 9));
  EXPECT_TRUE(MsgDecodeExt::tryGetObject(message, 9).IsNone());
}

}  // namespace
