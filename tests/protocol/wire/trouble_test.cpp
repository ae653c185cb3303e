/*
 * Runs real clients against scripted peers on loopback that hang up, send garbage, stay silent or
 * vanish, over TCP for the game and UDP for the chat. A test drives both ends from its own thread:
 * the player asks, the peer hears the request, something goes wrong, and the player's words tell
 * what came of it. The clock is frozen and moves only when told to, so long time-outs pass at
 * once. After each test the fixture waits for the threads to end and compares the open descriptors
 * with those before.
 */
#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "platform/core/log.h"
#include "platform/core/random.h"
#include "platform/net/threads.h"
#include "protocol/wire/frames.h"
#include "protocol/wire/hex.h"
#include "protocol/wire/peers.h"
#include "protocol/wire/player.h"

// Peers that misbehave. Whatever they do, the next connection works, and threads and descriptors
// are as before.
namespace {

// The iterator holds a descriptor of its own and counts it too, the same in each call, so two
// results can be compared.
size_t Descriptors() {
  const std::filesystem::directory_iterator open("/proc/self/fd");
  return static_cast<size_t>(std::distance(begin(open), end(open)));
}

class Trouble : public testing::Test {
 protected:
  void TearDown() override {
    EXPECT_TRUE(threads::WaitForAll(5));
    EXPECT_EQ(Descriptors(), descriptors_);
  }

  // Members are initialised in the order of declaration: threads left over from before end first,
  // then the descriptors are counted. Otherwise a late thread could close one after the count.
  // TearDown keeps the same order.
  const bool quiet_ = threads::WaitForAll(5);
  const size_t descriptors_ = Descriptors();
};

using GamePlayer = Player<NetTCPClient2>;
using ChatPlayer = Player<NetUDPClient2>;

// Each case starts with request 33 under way and must end in the given error. The same player then
// connects again and gets an answer, so nothing of the broken connection may linger in the client.
TEST_F(Trouble, WithTheGameServer) {
  const struct {
    const char* trouble;
    const char* error;
    std::function<void(GamePeer&, GamePlayer&)> happens;
  } cases[] = {
      {"it hangs up in the middle of a frame", "2 Closed by server!",
       [](GamePeer& server, GamePlayer&) {
         server.Sends(FromHex("01 20 01 01 05"));
         server.HangsUp();
       }},
      {"it sends garbage", "5 (Cmd=33)",
       [](GamePeer& server, GamePlayer& player) {
         server.Sends(FromHex("FF D8 FF E0 00 10"));
         server.Answers(1, 33, "too late");
         // These frames last 0 seconds: the threads get 50 ms, but the frozen clock stands still
         // and the time-out comes no nearer.
         EXPECT_FALSE(player.Until([&] { return !player.heard.empty(); }, 50));
         // 31 frames of one second, not one of 31, since a single long frame is treated as a
         // pause.
         player.Waits(31);
       }},
      {"it announces far more than ever comes", "5 (Cmd=33)",
       [](GamePeer& server, GamePlayer& player) {
         server.Sends(FromHex("04 7F FF FF FF 01 02 03"));
         player.Waits(31);
       }},
      {"it answers after the time-out", "5 (Cmd=33)",
       [](GamePeer& server, GamePlayer& player) {
         player.Waits(31);
         server.Answers(1, 33, "too late");
         EXPECT_FALSE(player.Until([&] { return !player.heard.empty(); }, 50));
       }},
      {"it sends a message without an envelope", "5 (Cmd=33)",
       [](GamePeer& server, GamePlayer& player) {
         server.Sends(FromHex("01 03 05 01 07"));
         // Only the message before it is dropped; the connection stays up. Request 33 still has no
         // answer and times out.
         server.Pushes(4, "goes on");
         EXPECT_EQ(player.Hears(), "push 4 goes on");
         player.Waits(31);
       }},
  };
  for (const auto& [trouble, error, happens] : cases) {
    SCOPED_TRACE(trouble);
    GamePeer server;
    GamePlayer player(server.Port());
    player.ListensTo(4);
    EXPECT_EQ(player.Connects(), "connected");
    server.Accepts();
    player.Asks(33);
    EXPECT_EQ(server.Hears(), "33 #1 by token");
    happens(server, player);
    EXPECT_EQ(player.Loses(), error);
    player.client->Disconnect();
    EXPECT_EQ(player.Hears(), "the end");

    EXPECT_EQ(player.Connects(), "connected");
    server.Accepts();
    player.Asks(34);
    std::string asked = server.Hears();
    while (asked == "ping") asked = server.Hears();  // the time-out took a while
    ASSERT_TRUE(asked.starts_with("34 #")) << asked;
    const int id = std::stoi(asked.substr(4));
    for (const uint8_t byte : NetworkSend::CreateSendBytes(MessageBytes(id, 34, "byte by byte"))) {
      server.Sends({&byte, 1});
    }
    EXPECT_EQ(player.Hears(), "answer 34 byte by byte");
  }
}

TEST_F(Trouble, NobodyListens) {
  GamePeer server;
  server.GoesAway();
  GamePlayer player(server.Port());
  EXPECT_EQ(player.Connects(), "1 Connection refused");
  // The callback tells the end of a connection that was made; a refused attempt is told by the
  // error alone.
  EXPECT_TRUE(player.heard.empty());
  server.ComesBack();
  EXPECT_EQ(player.Connects(), "connected");

  GamePlayer lost(1, "no.such.host.invalid");
  EXPECT_EQ(lost.Connects().substr(0, 2), "1 ");
}

TEST_F(Trouble, AServerThatNeverReadsHoldsNobodyUp) {
  constexpr int kRequests = 60;
  GamePeer server;
  GamePlayer player(server.Port());
  EXPECT_EQ(player.Connects(), "connected");
  server.Accepts();
  for (int i = 0; i < kRequests; ++i) {
    FBEncode fields;
    fields.addString(0, std::string(10'000, 'x'));
    player.client->SendRequest(Request(33, std::move(fields)), "token", player.Listener("answer"));
  }
  player.Waits(31);
  EXPECT_EQ(player.Loses(), "5 (Cmd=33)");
  player.client->Disconnect();

  // What had no room goes out on the next connection, in order.
  EXPECT_EQ(player.Connects(), "connected");
  server.Accepts();
  std::string request = server.Hears();
  // What left on the first connection is lost with it, so the first request heard now may have a
  // higher number. If it is #14, then #15 to #60 must follow without a gap.
  int id = std::stoi(request.substr(request.find('#') + 1));
  EXPECT_GE(id, 1);  // nothing may have left yet
  for (; id < kRequests; ++id) EXPECT_EQ(server.Hears(), fmt::format("33 #{} by token", id + 1));
}

TEST_F(Trouble, ABurstBecomesSeveralFrames) {
  GamePeer server;
  GamePlayer player(server.Port());
  player.ListensTo(4);
  EXPECT_EQ(player.Connects(), "connected");
  server.Accepts();
  wire::Bytes burst;
  for (int i = 0; i < 3000; ++i) {
    const wire::Bytes push = NetworkSend::CreateSendBytes(MessageBytes(0, 4, std::to_string(i)));
    burst.insert(burst.end(), push.begin(), push.end());
  }
  EXPECT_TRUE(server.Sends(burst));
  // Until stops after the first frame that brings something, so the deque holds the haul of one
  // frame, 256 at most, and 3000 pushes take at least 12. Emptying it runs no further frame,
  // because Hears returns at once while something is there.
  for (size_t heard = 0; heard < 3000;) {
    player.Until([&] { return !player.heard.empty(); });
    ASSERT_LE(player.heard.size(), 256u);
    for (; !player.heard.empty(); ++heard) {
      ASSERT_EQ(player.Hears(), fmt::format("push 4 {}", heard));
    }
  }
}

TEST_F(Trouble, WithTheChatServer) {
  const wire::Bytes push = NetworkSend::CreateSendBytes(MessageBytes(0, 6, "line"));
  const wire::BytesView half = wire::BytesView(push).first(push.size() / 2);
  const struct {
    const char* trouble;
    std::function<void(ChatPeer&, ChatPlayer&)> happens;
  } cases[] = {
      {"a datagram is garbage",
       [](ChatPeer& server, ChatPlayer&) { server.Sends(FromHex("09 09")); }},
      {"a datagram is doubled",
       [&](ChatPeer& server, ChatPlayer& player) {
         server.Sends(push);
         server.Sends(push);
         EXPECT_EQ(player.Hears(), "push 6 line");
         EXPECT_EQ(player.Hears(), "push 6 line");
       }},
      {"everybody talks at once",
       [&](ChatPeer& server, ChatPlayer& player) {
         constexpr size_t kLines = 50;
         for (size_t i = 0; i < kLines; ++i) server.Sends(push);
         EXPECT_TRUE(player.Until([&] { return player.heard.size() == kLines; }, 2000));
         player.heard.clear();
       }},
      {"half a frame is lost",
       [&](ChatPeer& server, ChatPlayer& player) {
         server.Sends(half);
         EXPECT_FALSE(player.Until([&] { return !player.heard.empty(); }, 50));
         // The other half never comes. With the clock 11 s on, the answer sent next must be read
         // as a frame of its own, not as the rest of this one.
         clocks::Advance(11);
       }},
      {"a frame comes in two datagrams",
       [&](ChatPeer& server, ChatPlayer& player) {
         server.Sends(half);
         server.Sends(wire::BytesView(push).subspan(half.size()));
         EXPECT_EQ(player.Hears(), "push 6 line");
       }},
      {"a stranger sends",
       [&](ChatPeer& server, ChatPlayer&) {
         ChatPeer stranger;
         // The stranger knows the client's port but sends from its own. That its push is dropped
         // shows below, where the next thing heard must be the answer.
         server.IsImitatedBy(stranger);
         stranger.Pushes(6, "free gold at my address");
       }},
  };
  for (const auto& [trouble, happens] : cases) {
    SCOPED_TRACE(trouble);
    ChatPeer server;
    ChatPlayer player(server.Port());
    player.ListensTo(6);
    EXPECT_EQ(player.Connects(), "connected");
    // The request must come first: the server learns from the client's datagrams where to send.
    player.Asks(9);
    EXPECT_EQ(server.Hears(), "9 #1 by token");
    happens(server, player);
    server.Answers(1, 9, "still there");
    EXPECT_EQ(player.Hears(), "answer 9 still there");
    EXPECT_TRUE(player.client->Connected());
  }
}

TEST_F(Trouble, TheChatServerGoesAway) {
  ChatPeer server;
  ChatPlayer player(server.Port());
  EXPECT_EQ(player.Connects(), "connected");
  server.GoesAway();
  player.Asks(9);
  EXPECT_EQ(player.Loses().substr(1), " Connection refused");
  player.client->Disconnect();
  EXPECT_EQ(player.Hears(), "the end");
  server.ComesBack();
  EXPECT_EQ(player.Connects(), "connected");
  player.Asks(9);
  // Requests are numbered on across connections, so this one is #2. Whatever is heard before it,
  // such as a ping, is skipped.
  while (server.Hears() != "9 #2 by token") {
  }

  player.Waits(31);
  EXPECT_EQ(player.Trouble(), "5 (Cmd=9)");
}

// A phone that was put away takes what has come before it gives anything up.
TEST_F(Trouble, APauseIsNoDelayOfTheServers) {
  GamePeer server;
  GamePlayer player(server.Port());
  EXPECT_EQ(player.Connects(), "connected");
  server.Accepts();
  player.Asks(33);
  player.Asks(34);
  server.Hears();
  server.Answers(1, 33, "long ago");
  // The answer that lies ready must be handed out before the requests are judged by their age, and
  // 34 gets a few seconds more instead of ending the connection at once.
  player.Frame(600);
  EXPECT_EQ(player.Hears(), "answer 33 long ago");
  EXPECT_FALSE(player.client->Disconnected());
  player.Waits(6);  // but the line may be dead
  EXPECT_EQ(player.Trouble(), "5 (Cmd=34)");
}

TEST_F(Trouble, AHandlerMayEndItsConnection) {
  // Answer and push go out in one piece, so the push is already behind the answer when the handler
  // ends the connection. It must not be heard in any of the blocks below.
  const auto hears = [](GamePeer& server, GamePlayer& player, std::function<void()> act) {
    EXPECT_EQ(player.Connects(), "connected");
    server.Accepts();
    player.Asks(33, std::make_shared<MessageHandler<MsgReceiveResponse>>(
                        nullptr, [act = std::move(act)](const auto&) { act(); }));
    EXPECT_EQ(server.Hears(), "33 #1 by token");
    wire::Bytes both = NetworkSend::CreateSendBytes(MessageBytes(1, 33, ""));
    const wire::Bytes push = NetworkSend::CreateSendBytes(MessageBytes(0, 4, "never heard"));
    both.insert(both.end(), push.begin(), push.end());
    server.Sends(both);
  };
  {
    SCOPED_TRACE("by disconnecting");
    GamePeer server;
    GamePlayer player(server.Port());
    player.ListensTo(4);
    hears(server, player, [&] { player.client->Disconnect("enough"); });
    EXPECT_EQ(player.Hears(), "the end");
    EXPECT_EQ(player.Trouble(), "4 enough");
    EXPECT_FALSE(player.Until([&] { return !player.heard.empty(); }, 50));
  }
  {
    SCOPED_TRACE("by connecting again");
    GamePeer server;
    GamePlayer player(server.Port());
    player.ListensTo(4);
    hears(server, player, [&] {
      player.client->Disconnect();
      player.client->Connect(nullptr);
    });
    EXPECT_EQ(player.Hears(), "the end");
    server.Accepts();
    server.Pushes(4, "heard");
    EXPECT_EQ(player.Hears(), "push 4 heard");
  }
  {
    SCOPED_TRACE("by dropping the client");
    GamePeer server;
    GamePlayer player(server.Port());
    player.ListensTo(4);
    // Destroys the client while its own ProcessMessages is running, which must not touch it after
    // the handler returns. Frame skips a player that has no client.
    hears(server, player, [&] { player.client.reset(); });
    EXPECT_EQ(player.Hears(), "the end");
    EXPECT_EQ(server.Hears(), "gone");
  }
}

// How often the threads of the program were woken, apart from `others`.
std::map<std::string, long> WakeUps(const std::map<std::string, long>& others) {
  // The kernel counts in each thread's status file how often it gave up the processor to wait; a
  // thread that sleeps through keeps its number. The keys are thread ids, and a thread whose file
  // can't be read yields no entry.
  std::map<std::string, long> wake_ups;
  for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
    const std::string id = thread.path().filename();
    std::ifstream status(thread.path() / "status");
    for (std::string word; !others.contains(id) && status >> word;) {
      if (word == "voluntary_ctxt_switches:") status >> wake_ups[id];
    }
  }
  return wake_ups;
}

TEST_F(Trouble, AnIdleConnectionWakesNoThread) {
  // The threads from before the connections, this one among them: its own short sleeps in Until
  // would spoil the comparison.
  const auto others = WakeUps({});
  GamePeer game;
  ChatPeer chat;
  GamePlayer player(game.Port());
  ChatPlayer talker(chat.Port());
  EXPECT_EQ(player.Connects(), "connected");
  EXPECT_EQ(talker.Connects(), "connected");
  EXPECT_TRUE(player.Until([] { return threads::Running() == 4; }));
  // On a busy machine the threads need a moment to fall asleep.
  const bool asleep = [&] {
    // Each try runs frames for 300 ms and then wants the same four threads with the same counts.
    // The frames move the clock by 0, so nothing falls due meanwhile. One quiet try in ten is
    // enough.
    for (int tries = 0; tries < 10; ++tries) {
      const auto before = WakeUps(others);
      player.Until([] { return false; }, 300);
      if (before.size() == 4 && WakeUps(others) == before) return true;
    }
    return false;
  }();
  EXPECT_TRUE(asleep);
}

TEST_F(Trouble, AConnectThatHangsEndsWithItsOwner) {
  GamePeer server;
  server.LeavesCallersWaiting();
  GamePlayer player(server.Port());
  player.client->Connect(nullptr);
  EXPECT_FALSE(player.Until([&] { return player.client->Connected(); }, 50));
  player.client->Connect(nullptr);  // a second try replaces the first
  EXPECT_FALSE(player.Until([&] { return player.client->Connected(); }, 50));
  // Only the second attempt may still have a thread; the replaced one must have ended by now.
  EXPECT_LE(threads::Running(), 1);
  // The text is merely handed through to Trouble; nobody waits 10 s here.
  player.client->Disconnect("waited for 10 s");
  EXPECT_TRUE(threads::WaitForAll(1));
  EXPECT_EQ(player.Trouble(), "4 waited for 10 s");
}

TEST_F(Trouble, AThousandConnectionsEndAtAnyMoment) {
  // The seed fixes the choices, while the timing of the threads stays real. The body expects
  // nothing itself: a failure is a crash, a hang, or something left over in TearDown.
  chance::Seed(20261223);
  for (const char* tag : {"TCP", "UDP", "Net"}) logging::SetEnabled(tag, false);
  GamePeer game;
  ChatPeer chat;
  const auto ends = [&](auto& server, auto& player) {
    auto& client = player.client;
    client->Connect([&] {
      // unique_ptr::reset stores null before it deletes, so an end brought on by the handler below
      // finds no client and doesn't connect again.
      if (client && chance::Int(0, 4) == 0) client->Connect(nullptr);
    });
    const auto drops = std::make_shared<MessageHandler<MsgReceiveResponse>>(
        nullptr, [&](const auto&) { client.reset(); });
    if (chance::Int(0, 2) == 0) player.Until([&] { return client->Connected(); });
    std::this_thread::sleep_for(std::chrono::microseconds(chance::Int(0, 300)));
    switch (chance::Int(0, 6)) {
      case 0:
        break;
      case 1:
        client->Disconnect();
        client->Connect(nullptr);
        break;
      case 2:
        player.Asks(33);
        client->Disconnect("enough");
        break;
      case 3:
        client->Connect(nullptr);
        player.Waits(31);
        break;
      default:
        player.Asks(33, drops);
        // `server` is declared auto&, so its decltype is a reference. Only TCP has callers to
        // accept, and an earlier attempt may stand in the queue before the present one, so all are
        // taken.
        if constexpr (std::is_same_v<decltype(server), GamePeer&>) {
          server.Accepts();
          while (server.AcceptsIfAnybodyCame()) {
          }
        }
        server.Hears();
        server.Answers(1, 33, "");
        // With 0 ms not one frame runs and the answer is left lying; otherwise the handler may
        // drop the client in the middle of a frame.
        player.Until([&] { return !client; }, chance::Int(0, 2));
    }
  };
  for (int i = 0; i < 1000; ++i) {
    if (i % 2 == 0) {
      GamePlayer player(game.Port());
      ends(game, player);
      while (game.AcceptsIfAnybodyCame()) {
      }
    } else {
      ChatPlayer player(chat.Port());
      ends(chat, player);
    }
  }
  for (const char* tag : {"TCP", "UDP", "Net"}) logging::SetEnabled(tag, true);
}

}  // namespace
