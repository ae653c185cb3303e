/*
 * Checks the layer that gives fields their meaning as requests and replies. NetRequest wraps a
 * command with token and number, NetMessage reads the envelope of a reply, and MessageHandler
 * makes a typed response from it before calling back. Message and Envelope build the replies for
 * these tests.
 */
#include "protocol/wire/messages.h"

#include <gtest/gtest.h>

#include "protocol/wire/hex.h"

namespace {

std::shared_ptr<const NetMessage> Message(const std::function<void(wire::FieldWriter&)>& write) {
  wire::FieldWriter writer;
  write(writer);
  MsgDecode data;
  EXPECT_TRUE(data.Decode(writer.Take()));
  return std::make_shared<NetMessage>(std::move(data));
}

void Envelope(wire::FieldWriter& writer, int32_t status) {
  writer.Long(NetMessage::ID, 9);
  writer.Int(NetMessage::CMD, 33);
  writer.Int(NetMessage::STATUS, status);
}

TEST(Messages, RequestsGoOutInTheirEnvelope) {
  // Key 7E holds the token "S", 7D the number 9 and 7F the command 105.
  EXPECT_EQ(ToHex(NetRequest::Create(9, "S", Request::CreateWithCmd(105)).ToArray()),
            "7E 07 01 53 7D 03 09 7F 01 69");
  // Without a body, only the bare ping byte goes out, with no token or number.
  EXPECT_EQ(ToHex(NetRequest::Create(9, "S", Request(1, std::nullopt)).ToArray()), "01");
}

TEST(Messages, AnErrorIsReadOnlyWhenThereIsOne) {
  const auto fine = Message([](wire::FieldWriter& writer) {
    Envelope(writer, 0);
    writer.Boolean(NetMessage::IS_DISCONNECT, true);
    writer.Text(NetMessage::ERROR_TEXT, "no");
  });
  // With status 0 the flag and the text are ignored, though both were sent.
  EXPECT_FALSE(fine->IsDisconnected);
  EXPECT_EQ(fine->MsgError, "");
  const auto refused = Message([](wire::FieldWriter& writer) {
    Envelope(writer, 230);
    writer.Boolean(NetMessage::IS_DISCONNECT, true);
    writer.Text(NetMessage::ERROR_TEXT, "no");
  });
  EXPECT_TRUE(refused->IsDisconnected);
  EXPECT_EQ(refused->MsgError, "no");
  // Status 7 comes without the flag and the text that accompany 230 above, and the message is
  // refused while it is being constructed.
  EXPECT_THROW(Message([](wire::FieldWriter& writer) { Envelope(writer, 7); }), wire::DecodeError);
}

class GoldResponse : public MsgReceiveResponse {
 public:
  int32_t Gold = 0;

 protected:
  void DecodeMsg(const MsgDecode& de) override {
    // Read only on success, since a refusal need not carry the field and getInt would throw.
    if (Success()) Gold = de.getInt(0);
  }
};

TEST(Messages, AHandlerMergesBeforeItCallsBack) {
  const auto message = Message([](wire::FieldWriter& writer) {
    writer.Int(0, 50);
    Envelope(writer, 0);
  });
  // Both callbacks write into one string, so it shows their order as well as their values.
  std::string steps;
  MessageHandler<GoldResponse> handler(
      [&](const auto& reply) { steps += fmt::format("merge {} ", reply->Gold); },
      [&](const auto& reply) { steps += fmt::format("answer {}", reply->Success()); });
  EXPECT_EQ(handler.HandleMsgReceive(message)->NetMsg, message);
  EXPECT_EQ(steps, "merge 50 answer true");
  EXPECT_TRUE(MessageHandler<MsgReceiveResponse>().HandleMsgReceive(message)->Success());
}

}  // namespace
