/*
 * Checks the frames that carry messages over a stream: one byte says how many bytes the length
 * has, then come the length and the payload. CreateSendBytes builds such frames, and
 * NetworkReceiver gathers them from pieces of whatever size until an invalid length stops it for
 * good.
 */
#include "protocol/wire/frames.h"

#include <gtest/gtest.h>

#include "protocol/wire/hex.h"

namespace {

TEST(Frames, TheLengthTakesAsFewBytesAsItNeeds) {
  const auto header = [](size_t length) {
    const wire::Bytes frame = NetworkSend::CreateSendBytes(wire::Bytes(length));
    // What precedes the payload is the header: 300 is 0x012C, so "02 01 2C".
    return ToHex(wire::BytesView(frame).first(frame.size() - length));
  };
  EXPECT_EQ(header(5), "01 05");
  EXPECT_EQ(header(255), "01 FF");
  EXPECT_EQ(header(300), "02 01 2C");
  EXPECT_EQ(header(65536), "03 01 00 00");
  EXPECT_EQ(header(16777216), "04 01 00 00 00");
}

TEST(Frames, MessagesComeOutWhereverTheStreamIsCut) {
  // A field, nothing, the bytes of a ping, a length wider than needed, a long text.
  wire::Bytes stream = FromHex("01 03 05 01 07 01 00 01 01 01 04 00 00 00 03 06 01 08");
  wire::FieldWriter writer;
  writer.Text(7, std::string(300, 'x'));
  const wire::Bytes last = NetworkSend::CreateSendBytes(writer.View());
  stream.insert(stream.end(), last.begin(), last.end());

  // Every size of piece is tried, from single bytes to the whole stream, so cuts also fall inside
  // lengths and payloads.
  for (size_t step = 1; step <= stream.size(); ++step) {
    NetworkReceiver receiver;
    std::vector<MsgDecode> messages;
    for (size_t at = 0; at < stream.size(); at += step) {
      receiver.Receive({&stream[at], std::min(step, stream.size() - at)}, messages);
    }
    ASSERT_EQ(messages.size(), 5u) << step;
    EXPECT_EQ(messages[0].getInt(5), 7);
    EXPECT_TRUE(messages[1].Fields().empty());
    EXPECT_TRUE(messages[2].Fields().empty());
    EXPECT_EQ(messages[3].getInt(6), 8);
    EXPECT_EQ(messages[4].getString(7).size(), 300u);
    // An unfinished frame here would mean that the receiver had miscounted.
    EXPECT_FALSE(receiver.IsInsideFrame());
  }
}

TEST(Frames, AfterAnInvalidSizeTheRestIsDropped) {
  // Five length bytes, none at all, a huge length, and 0x01000001, one more than the largest frame
  // built above.
  for (const char* fault : {"05", "00", "04 FF FF FF FF", "04 01 00 00 01"}) {
    NetworkReceiver receiver;
    std::vector<MsgDecode> messages;
    receiver.Receive(FromHex("01 00"), messages);
    receiver.Receive(FromHex(fault), messages);
    // Two proper frames after the fault add nothing; the one message is from before it.
    receiver.Receive(FromHex("01 00 01 00"), messages);
    EXPECT_TRUE(receiver.IsError()) << fault;
    EXPECT_EQ(messages.size(), 1u) << fault;
  }
}

}  // namespace
