/*
 * Feeds hand-made server messages to a PlayerModel and checks what its listeners hear, which
 * subscriptions remain, and what the guild data, the server clock and the chat store hold
 * afterwards. Messages are written field by field, encoded and decoded again before Sync merges
 * them, so the wire format is exercised too. Listeners subscribe to one part of the model under a
 * Screen as owner, and several tests destroy screens, subscribe or call Sync from inside a
 * callback. Folders, device, clock and the model behind Renew are shared by the whole process, so
 * tests set them up or put them back.
 */
#include "data/player/player_model.h"

#include <gtest/gtest.h>

#include <random>
#include <set>

#include "data/player/chat_store.h"
#include "data/player/server_clock.h"
#include "messages/chat.h"
#include "models/activity.h"
#include "models/events.h"
#include "models/guild.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "protocol/wire/field_writer.h"

namespace {

using wire::FieldWriter;

// Owner of subscriptions: its address is given on subscribing, and the tests expect its
// destruction to end what was subscribed under it.
struct Screen : Watched {};

// Builds the body of one root: each pair becomes an integer field, with the first number as the
// key.
wire::Bytes Numbers(std::initializer_list<std::pair<int, int>> numbers) {
  FieldWriter blob;
  for (const auto& [key, number] : numbers) blob.Int(key, number);
  return blob.Take();
}

// A message of the server as the client gets it.
template <class Response = MsgReceiveResponse>
Response Message(const std::function<void(FieldWriter&)>& write) {
  // The caller's fields come first and the envelope's status, id and command are added here, so a
  // test writes only the part it is about.
  FieldWriter fields;
  write(fields);
  fields.Int(NetMessage::STATUS, 0);
  fields.Long(NetMessage::ID, 0);
  fields.Int(NetMessage::CMD, 5);
  MsgDecode decoded;
  // An ASSERT macro needs a function that returns void, so this one can only record the failure
  // and go on.
  EXPECT_TRUE(decoded.Decode(fields.Take()));
  Response response;
  // The decoded message moves into a shared pointer, so the response can be used after the locals
  // here are gone.
  response.Init(std::make_shared<NetMessage>(std::move(decoded)));
  return response;
}

// A chat record with a time and a sender only. The same arguments give the same bytes, which the
// history test uses for a man who says a thing twice.
wire::Bytes Line(const char* sender, int at) {
  FieldWriter line;
  line.Long(models::ChatRecord::KEY_CREATE_AT, at);
  line.Text(models::ChatRecord::KEY_USER_ID, sender);
  return line.Take();
}

struct PlayersState : testing::Test {
  PlayersState() {
    files::SetFolders({CONTENT_FOLDER});
    // Each test starts with a device of its own, so nothing saved by an earlier one is found.
    Device::Use(Device::InMemory());
  }
  ~PlayersState() override { files::SetFolders({}); }
  // As a member it is built before the constructor's body runs, so the player exists before the
  // folders and the device are set.
  PlayerModel player;
};

}  // namespace

// The index is written before the guild id, yet its listener already reads guild 5. That holds
// only if Sync merges every root before it tells anybody. Two calls in all mean one for each
// listener.
TEST_F(PlayersState, TellsEachListenerOnceAfterTheWholeMessage) {
  Screen castle, battle;
  int heard = 0, seen_guild = 0;
  player.SubscribeTrackingListener(player.Index(), &castle, [&](const auto&, const auto&) {
    ++heard;
    seen_guild = player.Communication().GuildId();
  });
  player.SubscribeTrackingListener(player.Communication(), &battle,
                                   [&](const auto&, const auto&) { ++heard; });
  player.Sync(Message([](FieldWriter& fields) {
    fields.Block(models::Index::ROOT, Numbers({{models::Index::KEY_GLORY, 7}}));
    fields.Block(models::Communication::ROOT, Numbers({{models::Communication::KEY_GUILD_ID, 5}}));
  }));
  EXPECT_EQ(heard, 2);
  EXPECT_EQ(seen_guild, 5);
  EXPECT_EQ(player.Index().Glory(), 7);
}

// Whichever listener is called first destroys both screens, so the other must not be called any
// more and `heard` stays at 1. The one subscription left over at the end of Sync is the one made
// for `third` during the callback.
TEST_F(PlayersState, ListenersMayEndEachOtherAndNothingIsLeftOver) {
  // Later counts are compared with this one, so subscriptions that the model holds by itself don't
  // matter.
  const size_t own = player.TrackedCount();
  auto first = std::make_unique<Screen>(), second = std::make_unique<Screen>();
  Screen third;
  int heard = 0;
  const auto close = [&](std::unique_ptr<Screen>& mine, std::unique_ptr<Screen>& other) {
    return [&](const auto&, const auto&) {
      ++heard;
      other.reset();
      // Ends the subscription whose callback is running. The next line still uses what the lambda
      // captured, so the model has to keep the callback alive until it returns.
      mine.reset();
      player.SubscribeTrackingListener(player.Price(), &third, [](const auto&, const auto&) {});
    };
  };
  player.SubscribeTrackingListener(player.Index(), first.get(), close(first, second));
  player.SubscribeTrackingListener(player.Index(), second.get(), close(second, first));
  player.Sync(Message([](FieldWriter& fields) {
    fields.Block(models::Index::ROOT, Numbers({{models::Index::KEY_GLORY, 7}}));
  }));
  EXPECT_EQ(heard, 1);
  EXPECT_EQ(player.TrackedCount(), own + 1);
  player.UnsubscribeAllOf(&third);
  EXPECT_EQ(player.TrackedCount(), own);
}

// The first listener merges a second message while the first is still being told. The listener
// that stays must learn of glory from the outer message and of level from the inner one, in
// however many calls, so a set of keys is compared and not a count. The rank has to end at the
// inner 8, not the outer 7.
TEST_F(PlayersState, AListenerMayMergeMoreAndNoChangeGoesUntold) {
  const auto index = [](int key, int number) {
    return Message([&](FieldWriter& fields) {
      fields.Block(models::Index::ROOT, Numbers({{key, number}}));
      fields.Block(models::Game::ROOT, Numbers({{models::Game::KEY_RANK, number}}));
    });
  };
  auto closing = std::make_unique<Screen>();
  Screen staying;
  player.SubscribeTrackingListener(player.Index(), closing.get(), [&](const auto&, const auto&) {
    // Has to come before the nested Sync, which changes the index again and would otherwise call
    // this listener over and over.
    closing.reset();
    player.Sync(index(models::Index::KEY_LEVEL, 8));
  });
  std::set<int> told;
  int rank = 0;
  player.SubscribeTrackingListener(player.Index(), &staying, [&](const auto&, const auto& data) {
    // The change arrives as a base type; the cast gives access to Keys, which tells the fields
    // that this change touched.
    const SyncedKeys& keys = static_cast<const SyncedNetTableData&>(data).Keys;
    for (const int key : {models::Index::KEY_GLORY, models::Index::KEY_LEVEL}) {
      if (keys.Contains(key)) told.insert(key);
    }
  });
  player.SubscribeTrackingListener(player.Game(), &staying,
                                   [&](const auto&, const auto&) { rank = player.Game().Rank(); });
  player.Sync(index(models::Index::KEY_GLORY, 7));
  EXPECT_EQ(told, (std::set<int>{models::Index::KEY_GLORY, models::Index::KEY_LEVEL}));
  EXPECT_EQ(rank, 8);
}

// The good root is written after both bad ones, so a Sync that stopped at the first error would
// never reach it.
TEST_F(PlayersState, AnUnreadableRootHoldsBackNoneOfTheOthers) {
  const MsgReceiveResponse broken = Message([](FieldWriter& fields) {
    fields.Int(models::Index::ROOT, 7);                        // no model at all
    fields.Block(models::Game::ROOT, wire::Bytes{1, 99, 99});  // cut off
    fields.Block(models::Communication::ROOT, Numbers({{models::Communication::KEY_GUILD_ID, 5}}));
  });
  int heard = 0;
  Screen guild;
  player.SubscribeTrackingListener(player.Communication(), &guild,
                                   [&](const auto&, const auto&) { ++heard; });
  // The error may reach the caller only after the other roots are merged and their listeners told,
  // as the next two checks show.
  EXPECT_ANY_THROW(player.Sync(broken));
  EXPECT_EQ(player.Communication().GuildId(), 5);
  EXPECT_EQ(heard, 1);
}

// Screens come and go in every order, also while others hear of a change; the game connects anew.
TEST_F(PlayersState, NoSubscriptionIsLeftOverWhateverScreensDo) {
  // Works on the shared model, not on the fixture's player. The pointer is set again at each
  // renewal, so that new screens subscribe to the new model.
  PlayerModel* model = &PlayerModel::Renew();
  const size_t own = model->TrackedCount();
  std::vector<std::unique_ptr<Screen>> screens;
  // A fixed seed makes a failure repeatable. The plain remainder in `pick` helps: the output of
  // mt19937 is laid down by the standard, while that of the library's distributions is not.
  std::mt19937 random(7);
  int heard = 0, glory = 0;
  const auto pick = [&](size_t count) { return random() % count; };
  const auto close = [&] {
    if (screens.empty()) return;
    // Any screen may be hit, also the one whose listener is running at this moment.
    std::swap(screens[pick(screens.size())], screens.back());
    screens.pop_back();
  };
  // Held in a std::function because the listeners call it again by name.
  const std::function<void()> open = [&] {
    // Kept by pointer, so a screen's address, under which it subscribes, stays the same when the
    // vector grows.
    Screen& screen = *screens.emplace_back(std::make_unique<Screen>());
    const SyncClientObject* parts[] = {&model->Index(), &model->Game(), &model->Communication()};
    // Starts at a random part and goes on to the last: 0 subscribes to all three, 2 only to
    // Communication.
    for (size_t i = pick(3); i < 3; ++i) {
      model->SubscribeTrackingListener(*parts[i], &screen, [&](const auto&, const auto&) {
        ++heard;
        if (pick(8) == 0) open();
        if (pick(8) == 0) close();
      });
    }
  };
  for (int step = 0; step < 1000; ++step) {
    switch (pick(6)) {
      case 0:
      case 1:
        open();
        break;
      case 2:
        close();
        break;
      case 3:
        // Needs both a step divisible by ten and one draw in six, so about 17 of the 1000 steps
        // connect anew.
        if (step % 10 == 0) model = &PlayerModel::Renew();
        break;
      default:
        model->Sync(Message([&](FieldWriter& fields) {
          // Counting up means that no message repeats a value the model already has.
          const wire::Bytes changed = Numbers({{models::Index::KEY_GLORY, ++glory}});
          fields.Block(models::Index::ROOT, changed);
          fields.Block(models::Communication::ROOT,
                       Numbers({{models::Communication::KEY_GUILD_ID, glory}}));
        }));
    }
  }
  // Without this, a model that told nobody anything would pass the count below.
  EXPECT_GT(heard, 1000);
  screens.clear();
  EXPECT_EQ(model->TrackedCount(), own);
  PlayerModel::Renew();
}

TEST_F(PlayersState, LeavingAGuildForgetsIt) {
  const auto join = [&](int guild) {
    player.Sync(Message([&](FieldWriter& fields) {
      fields.Block(models::Communication::ROOT,
                   Numbers({{models::Communication::KEY_GUILD_ID, guild}}));
    }));
  };
  join(5);
  // Takes the version to 1, which is kept when guild 5 becomes guild 7. Only id 0, which stands
  // for no guild, brings it back to 0.
  player.GuildData().SyncNothing();
  join(7);
  EXPECT_EQ(player.GuildData().Version(), 1);
  join(0);
  EXPECT_EQ(player.GuildData().Version(), 0);
}

TEST_F(PlayersState, WhatAScreenHoldsOutlivesTheModel) {
  Shared<const models::Index> held;
  {
    PlayerModel old;
    old.Sync(Message([](FieldWriter& fields) {
      fields.Block(models::Index::ROOT, Numbers({{models::Index::KEY_GLORY, 7}}));
    }));
    // Made from the plain reference that Index() returns; it has to keep the index readable when
    // the model ends at the closing brace.
    held = Shared<const models::Index>(old.Index());
  }
  EXPECT_EQ(held->Glory(), 7);
}

TEST_F(PlayersState, ThePhonesDateDoesNotMoveTheServersClock) {
  clocks::Freeze(100, 1'000'090.5);
  EXPECT_EQ(ServerNow(), 1'000'090) << "before anybody has joined";
  server_clock::TimeZoneShiftSeconds = 7 * 3600;
  // From here on only elapsed time counts: three steps of 10.25 seconds give 1'000'030.75,
  // whatever date the phone shows. With the shift of seven hours the hour is (277 + 7) % 24 = 20,
  // and the second is 10.
  server_clock::SetServerTime(1'000'000);
  for (const double date : {1'000'100.5, 5'000'000'000.0, 0.0}) {  // late, after 2038, set back
    clocks::SetDeviceUtc(date);
    clocks::Advance(10.25);  // the phone may have slept
  }
  EXPECT_EQ(ServerNow(), 1'000'030);
  EXPECT_EQ(ServerNow2(), 1'000'030.75);
  EXPECT_EQ(server_clock::Hour(), (1'000'030 / 3600 + 7) % 24);
  EXPECT_EQ(server_clock::Second(), 1'000'030 % 60);
  clocks::Unfreeze();
  // The server's time outlives the fixture, so later tests must not be left with the one set
  // above.
  server_clock::SetServerTime(0);
}

TEST_F(PlayersState, ChatsFindTheirChannelAndKeepTheLatestLine) {
  std::string told;
  player.Chat().chat_content_updated.Add(nullptr, [&](const std::string& id) { told += id + " "; });
  player.Chat().chat_channels_updated.Add(nullptr, [&] { told += "channels "; });
  const auto say = [](const char* sender, int at) {
    return Message<PrivateChatResponse>([&](FieldWriter& fields) {
      fields.Long(0, 0);
      fields.Block(1, Line(sender, at));
    });
  };
  player.Chat().ReceivePrivateChat("", "", say("an", 10));
  player.Chat().ReceivePrivateChat("", "", say("an", 20));
  // The first line opens the channel, named after its sender, and is then told as content. The
  // second finds the channel there and tells only its content.
  EXPECT_EQ(told, "channels an an ");
  const ChatChannel* channel = player.Chat().FindChannel("an");
  ASSERT_NE(channel, nullptr);
  EXPECT_TRUE(channel->IsNew);
  EXPECT_EQ(player.Chat().LatestChat()->CreateAt(), 20);
  player.Chat().ReadChatChannel("an");
  EXPECT_FALSE(channel->IsNew);
  player.Chat().ReceivePrivateChat("", "", say("an", 30));
  EXPECT_TRUE(channel->IsNew) << "what came later has not been read";

  player.Chat().ReadChatChannel("an");
  player.Chat().StartAnew();  // the line was lost for a moment
  // Looked up again, as the pointer from before StartAnew need not hold any more. The three lines
  // and the read mark must survive.
  channel = player.Chat().FindChannel("an");
  ASSERT_NE(channel, nullptr);
  EXPECT_EQ(channel->ChatRecords.size(), 3);
  EXPECT_FALSE(channel->IsNew) << "read stays read";
  EXPECT_EQ(player.Chat().LatestChat()->CreateAt(), 30);
  // Unlike StartAnew, this drops the channels altogether.
  player.Chat().SetupChat();
  EXPECT_EQ(player.Chat().FindChannel("an"), nullptr);
  player.Chat().ReadChatChannel("an");  // its screen may still be open
}

// After a login that was sent twice.
TEST_F(PlayersState, AHistoryThatIsToldAgainStandsOnce) {
  const auto tell = [&](const std::vector<wire::Bytes>& lines) {
    player.Chat().ReceiveChatHistory(
        ChatStore::CHAT_CHANNEL_GUILD,
        Message<FetchWorldChatHistoryResponse>(
            [&](FieldWriter& fields) { fields.BlockArray(0, lines); }));
    return player.Chat().FindChannel(ChatStore::CHAT_CHANNEL_GUILD)->ChatRecords.size();
  };
  EXPECT_EQ(tell({Line("an", 10), Line("an", 20), Line("an", 20)}), 3) << "he may repeat himself";
  EXPECT_EQ(tell({Line("an", 10), Line("an", 20), Line("an", 20)}), 3);
  // Only two lines are new: "binh" at 20 differs from "an" at 20 by its sender, and "an" at 30 by
  // its time. So 3 + 2 = 5, and both equal lines of the first history still stand.
  EXPECT_EQ(tell({Line("an", 20), Line("binh", 20), Line("an", 30)}), 5);
}
