/*
 * Plays whole conversations between a client and a peer that acts as its server, one over TCP and
 * one over UDP, and then searches the log for secrets. Each step is a call on the player or on the
 * peer, and what the other side noticed is compared as a short text. The order of the steps
 * matters: the game peer must accept after each connect, and the chat peer must hear something
 * before it can answer.
 */
#include <gtest/gtest.h>

#include "platform/core/log.h"
#include "protocol/wire/peers.h"
#include "protocol/wire/player.h"

namespace {

TEST(Conversation, WithTheGameServer) {
  GamePeer server;
  Player<NetTCPClient2> player(server.Port());
  player.ListensTo(4);

  EXPECT_EQ(player.Connects(), "connected");
  server.Accepts();
  player.Asks(33);
  player.Asks(105);
  EXPECT_EQ(server.Hears(), "33 #1 by token");
  EXPECT_EQ(server.Hears(), "105 #2 by token");
  // The second request is answered first, so replies must find their requests by number and not by
  // order.
  server.Answers(2, 105, "second");
  server.Refuses(1, 33, 230, "not enough gold");
  EXPECT_EQ(player.Hears(), "answer 105 second");
  EXPECT_EQ(player.Hears(), "answer 33 not enough gold");

  // Nobody listens to 9; the next thing the player hears must be the push after it.
  server.Pushes(9, "nobody listens to this");
  server.Pushes(4, "mail has come");
  EXPECT_EQ(player.Hears(), "push 4 mail has come");

  player.Frame(11);
  EXPECT_EQ(server.Hears(), "ping");

  server.HangsUp();
  EXPECT_EQ(player.Loses(), "2 Closed by server!");
  player.client->Disconnect();
  EXPECT_EQ(player.Hears(), "the end");

  // Asked without a connection, the request waits and goes out after the next connect. Its number
  // is 4 because 1 and 2 were the requests above, with one ping in between.
  player.Asks(34);
  EXPECT_EQ(player.Connects(), "connected");
  server.Accepts();
  EXPECT_EQ(player.Trouble(), "0 Closed by server!");
  EXPECT_EQ(server.Hears(), "34 #4 by token");
  server.Answers(4, 34, "welcome back");
  EXPECT_EQ(player.Hears(), "answer 34 welcome back");

  player.client->Disconnect("signing in again");
  EXPECT_EQ(player.Trouble(), "4 signing in again");
  EXPECT_EQ(server.Hears(), "gone");
}

TEST(Conversation, WithTheChatServer) {
  ChatPeer server;
  Player<NetUDPClient2> player(server.Port());
  player.client->SetEnablePingPong(true);
  player.ListensTo(6);

  EXPECT_EQ(player.Connects(), "connected");
  player.Asks(9);
  // Hearing the request also tells the peer the client's port, without which the answer below
  // would have nowhere to go.
  EXPECT_EQ(server.Hears(), "9 #1 by token");
  server.Answers(1, 9, "in");
  server.Pushes(6, "chào cả nhà");
  EXPECT_EQ(player.Hears(), "answer 9 in");
  EXPECT_EQ(player.Hears(), "push 6 chào cả nhà");

  player.Frame(11);
  EXPECT_EQ(server.Hears(), "ping");
  server.Pongs();
  // Sent after the pong, so once the player hears it the pong should be in as well, and the next
  // frame must not count that ping as lost.
  server.Pushes(6, "after the pong");
  EXPECT_EQ(player.Hears(), "push 6 after the pong");
  player.Frame(3);
  EXPECT_TRUE(player.client->Connected());

  // The client still counts as connected before each of three unanswered pings; only after the
  // third does it give up.
  for (int lost = 0; lost < 3; ++lost) {
    EXPECT_TRUE(player.client->Connected());
    player.Frame(11);
    EXPECT_EQ(server.Hears(), "ping");
    player.Frame(3);
  }
  EXPECT_EQ(player.Hears(), "the end");
  EXPECT_EQ(player.Trouble(), "4 LOST PING!");

  EXPECT_EQ(player.Connects(), "connected");
  player.Asks(6);
  // Number 6: one request and four pings came before it.
  EXPECT_EQ(server.Hears(), "6 #6 by token");
}

TEST(Conversation, LeavesNoSecretInTheLog) {
  // The result is dropped, as the lines wanted below are those of this conversation.
  logging::TakeRecent();
  {
    // Peer and player live in a block of their own, so that whatever is logged while they are torn
    // down is searched too.
    GamePeer server;
    Player<NetTCPClient2> player(server.Port());
    EXPECT_EQ(player.Connects(), "connected");
    server.Accepts();
    FBEncode login;
    login.addString(1, "an@example.vn");
    login.addString(2, "mat-khau");
    player.client->SendRequest(Request(1, std::move(login)), "secret-token",
                               player.Listener("answer"));
    EXPECT_EQ(server.Hears(), "1 #1 by secret-token");
    // A reply that nobody can read, with the new token inside, and a proper one.
    wire::FieldWriter broken;
    // This field stands alone, without the number, command and status that a reply needs.
    broken.Text(0, "secret-token");
    server.Sends(NetworkSend::CreateSendBytes(broken.View()));
    server.Answers(1, 1, "secret-token");
    EXPECT_EQ(player.Hears(), "answer 1 secret-token");
    server.HangsUp();
    EXPECT_EQ(player.Loses(), "2 Closed by server!");
  }
  const std::vector<logging::Line> lines = logging::TakeRecent();
  // Without this check an empty log would pass the search below.
  EXPECT_GT(lines.size(), 2u);
  for (const logging::Line& line : lines) {
    for (const char* secret : {"an@example.vn", "mat-khau", "secret-token"}) {
      EXPECT_EQ(line.text.find(secret), std::string::npos) << line.text;
    }
  }
}

}  // namespace
