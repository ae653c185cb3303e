/*
 * Checks the bytes that requests write, what responses make of a reply, and how a request is
 * printed. Requests are compared byte by byte or read back through Decoded. Replies go the other
 * way: Answer writes a payload, decodes it and hands it to the response's Init, so a test supplies
 * just the fields that matter to it.
 */
#include <gmock/gmock.h>

#include "messages/account.h"
#include "messages/common.h"
#include "messages/fights.h"
#include "messages/inventory.h"
#include "messages/shops.h"
#include "models/mail.h"
#include "models/player.h"
#include "protocol/messages/catalogue.h"
#include "protocol/wire/field_writer.h"

using testing::ElementsAre;
using testing::IsEmpty;
using wire::Bytes;

namespace {

MsgDecode Decoded(wire::BytesView payload) {
  MsgDecode message;
  // A payload that can't be decoded marks the test as failed but doesn't stop it, and the message
  // is returned all the same.
  EXPECT_TRUE(message.Decode({payload.begin(), payload.end()}));
  return message;
}

// The fields from write come first, then those that all replies here share. Status 0 stands for
// success; any exception from Init reaches the test.
template <class Response>
std::shared_ptr<Response> Answer(const std::function<void(wire::FieldWriter&)>& write,
                                 int32_t status = 0) {
  wire::FieldWriter fields;
  write(fields);
  fields.Boolean(NetMessage::IS_DISCONNECT, false);
  fields.Int(NetMessage::STATUS, status);
  fields.Text(NetMessage::ERROR_TEXT, "");
  fields.Long(NetMessage::ID, 1);
  fields.Int(NetMessage::CMD, 1);
  auto response = std::make_shared<Response>();
  response->Init(std::make_shared<NetMessage>(Decoded(fields.Take())));
  return response;
}

TEST(Requests, WriteTheirFieldsInOrder) {
  const Request rename = RenameRequest::Create("é");
  EXPECT_EQ(rename.Cmd, 56);
  // The text is two bytes long in UTF-8, 0xC3 0xA9, and the 2 before them is that length.
  EXPECT_THAT(rename.Data->View(), ElementsAre(0, 7, 2, 0xC3, 0xA9));

  // The first key of this one is 1.
  EXPECT_THAT(RoleCreateRequest::Create(300).Data->View(), ElementsAre(1, 1, 0xAC, 2));
  // Nothing given is written as nothing.
  EXPECT_THAT(UseItemRequest::Create(-1, {}, 2).Data->View(),
              ElementsAre(0, 2, 1, 1, 10, 0, 2, 1, 2));
}

TEST(Requests, FormationsHaveAKeyForEachRole) {
  const ForceData force = {{1, {0, 7, 0, 2, 1, 50, 50, 1, 1, 0}}};
  const MsgDecode pvp = Decoded(PvpRequest::Create(force, "enemy", 9).Data->View());
  // Just role 1 is given, yet keys 0 and 6 can be read as none, while key 7 isn't there. The enemy
  // and the number follow at 50 and 51.
  EXPECT_TRUE(pvp.getObject(0).IsNone());
  EXPECT_THAT(pvp.getObject(1).Ints(), ElementsAre(0, 7, 0, 2, 1, 50, 50, 1, 1, 0));
  EXPECT_TRUE(pvp.getObject(6).IsNone());
  EXPECT_EQ(pvp.getString(50), "enemy");
  EXPECT_EQ(pvp.getInt(51), 9);
  EXPECT_FALSE(pvp.ContainKey(7));

  const MsgDecode three = Decoded(BoPhong2Request::Create({}, force, {}, 1).Data->View());
  // The second formation is packed as bytes that form a message of their own, so it is decoded
  // once more before role 1 can be read.
  const wire::BytesView second = three.getBinary(2);
  EXPECT_THAT(Decoded(Bytes(second.begin(), second.end())).getObject(1).Count(), 10);
  EXPECT_EQ(three.getInt(4), 1);
}

TEST(Replies, ReadNothingWhenRefused) {
  // No field of the reward is written, and still nothing is thrown: a refused reply isn't read
  // that far.
  const auto refused = Answer<UseItemResponse>([](auto&) {}, 7);
  EXPECT_FALSE(refused->Success());
  EXPECT_FALSE(refused->Reward);
}

TEST(Replies, MakeEmptyObjectsOfNothing) {
  // The key is present but its block is empty. UseItemResponse makes an object with default values
  // of it, GiftResponse leaves the reward null.
  const auto nothing = [](wire::FieldWriter& fields) { fields.Block(0, {}); };
  const auto item = Answer<UseItemResponse>(nothing);
  ASSERT_TRUE(item->Reward);
  EXPECT_EQ(item->Reward->Version(), 0);
  EXPECT_FALSE(Answer<GiftResponse>(nothing)->Reward);  // this one says that there is no reward
}

TEST(Replies, OptionalKeysMayBeMissingAndOthersNot) {
  const auto login = Answer<LoginResponse>([](wire::FieldWriter& fields) {
    fields.Text(1, "master");
    fields.Text(2, "token");
  });
  // Characters was never written, yet it can be dereferenced and is an empty list.
  EXPECT_THAT(*login->Characters, IsEmpty());
  EXPECT_THROW(Answer<LoginResponse>([](auto& fields) { fields.Text(2, "token"); }),
               wire::DecodeError);
  EXPECT_THROW(Answer<BuyJackpotResponse>([](auto& fields) { fields.Long(0, 1); }),
               wire::DecodeError);
}

TEST(Catalogue, PrintsRequestsWithoutTheirSecrets) {
  const Request request = LoginRequest::Create("guest", "a@b.vn", "hunter2", "", "", "", false, 1,
                                               "1.0", "device", "", 0, "", "", "", "");
  // FindCommand gives null for a command it doesn't know, as 2 shows below, so its result may be
  // dereferenced only for one in the catalogue.
  const std::string line =
      messages::Print(*messages::FindCommand(request.Cmd), Decoded(request.Data->View()));
  EXPECT_THAT(line,
              testing::StartsWith("LoginRequest prop_user_id \"guest\", prop_email (secret)"));
  EXPECT_THAT(line, testing::Not(testing::HasSubstr("hunter2")));
  EXPECT_EQ(messages::FindCommand(2), nullptr);
}

}  // namespace
