/*
 * Launches the client against a local realm and follows it to the castle through guest and service
 * logins, the story, lost lines, refusals, maintenance and downloaded content. A test usually
 * makes a LocalRealm, then a Newcomer on it; realm.Tell orders faults by command number or
 * document name, while Play and RunUntil run frames until something holds. The realm is declared
 * first because the player keeps a reference to it. The constructor of the player already launches
 * the game, and the frames that follow carry it on, so a fault has to be told before the step it
 * is meant for.
 */
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>

#include "app/account_sign_in.h"
#include "app/intro/intro.h"
#include "app/launch_player.h"
#include "app/screens/account_dialogs.h"
#include "app/screens/earlier/sign_in.h"
#include "app/screens/select_kingdom_ui.h"
#include "calls/account.h"
#include "calls/city.h"
#include "data/player/chat_store.h"
#include "data/player/player.h"
#include "data/player/word_filter.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "models/guild.h"
#include "platform/core/log.h"
#include "platform/device/desktop_services.h"
#include "platform/device/downloads.h"
#include "platform/device/sealed_store.h"
#include "platform/text/markup.h"
#include "platform/text/unicode.h"
#include "protocol/wire/hex.h"
#include "session/identity.h"
#include "session/requests/account.h"
#include "session/world_chat.h"
#include "tables/heroes.h"
#include "texts/common.h"

namespace {

// The castle is not this test's.
class Newcomer : public LaunchPlayer {
 public:
  // The base constructor launches at once and calls the callback in each new world, so the plain
  // HomeUI has to be passed through it: the body of this constructor would come too late, and
  // would miss the worlds that Start() makes later. The caller's own `prepare` runs last and can
  // still change what was set here.
  explicit Newcomer(
      const LocalRealm& realm, std::function<void()> prepare = [] {})
      : LaunchPlayer(realm, CONTENT_FOLDER, [prepare = std::move(prepare)] {
          view::Prepare("UI/HomeUI");  // the text comes after the file, which it replaces
          view::SetTemplateText("HomeUI", "UIController HomeUI");
          prepare();
        }) {}
};

// What the services vouch for, and how their buttons sign in.
struct Service {
  const char* name;
  // A pointer to a member, called on what AccountSignIn::Find() returns at that moment, so no test
  // holds on to one from an earlier visit to the sign-in screen.
  void (AccountSignIn::*sign_in)();
  // Dereferences the result without a check: a name in the table below must be one that
  // FindDesktopAccount knows.
  DesktopAccount& Account() const { return *FindDesktopAccount(name); }
};
// The order counts, as AServiceThatAnswersTooLateIsNotHeard takes its services by index.
constexpr Service kServices[] = {{"facebook", &AccountSignIn::Account_LoginFB},
                                 {"google", &AccountSignIn::Account_LoginGoogle},
                                 {"apple", &AccountSignIn::Account_LoginApple}};

}  // namespace

TEST(Launch, AGuestSoonStandsInTheCastleAndComesBackToIt) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  EXPECT_EQ(player.Play(), "castle");
  const std::string id = Player().Index().UserId();
  EXPECT_FALSE(id.empty());
  // Destroys the world and launches anew on the same device and realm, so the same id afterwards
  // shows that the login was remembered.
  player.Start();
  EXPECT_EQ(player.Play(), "castle");
  EXPECT_EQ(Player().Index().UserId(), id);
  EXPECT_EQ(realm.Tell("heard").find("1 206 9 1 "), std::string::npos);  // the session was enough
  realm.Tell("at version cut");
  player.Start();
  // Play writes down the title of a question and, as `tries_again` is false, cancels it. The
  // title, a comma and "castle" make up the end that is expected here.
  const std::string warned = player.Play();  // who skips it still gets there
  EXPECT_TRUE(warned.ends_with("VERSION!!, castle")) << warned;
}

// The old login would go on beside the new one, and cover the castle in the end.
TEST(Launch, ALineLostBehindAQuestionEndsItsLogin) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  // A screen can be loaded without being on top, so both are asked.
  const auto asks = [] {
    const UIController* question = GameUI::Instance().GetLoadedUI("UI/MessageActionUI");
    return question != nullptr && GameUI::Instance().IsActive(*question);
  };
  realm.Tell("at version cut");
  player.Start();
  ASSERT_TRUE(player.RunUntil(asks));
  // Falls while the question is still open, so the first login is left halfway.
  realm.Tell("cut");
  ASSERT_TRUE(player.RunUntil([] { return Newcomer::Message() != nullptr; }));
  // The first cut has been used up; this one makes the new login stop at the same question.
  realm.Tell("at version cut");
  // Answers the message about the lost line and not the question, because AnswerWhatIsShown looks
  // for messages first.
  player.AnswerWhatIsShown();
  ASSERT_TRUE(player.RunUntil(asks));
  const std::string story = player.Play();
  EXPECT_TRUE(story.ends_with("castle")) << story;
  // 120 frames of half a second, in which anything left of the first login would have come up.
  player.Run(60, 0.5f);
  EXPECT_TRUE(player.InCastle());
  EXPECT_FALSE(Newcomer::IsWaiting());
}

// What has come meanwhile counts, however long it was.
TEST(Launch, APhoneMayBePutAwayOnTheWay) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  const GameFlow& game = GameFlow::Instance();
  // Holds back the role for a second, which leaves a moment when the account is known but the
  // login isn't done. The loop below stops in that moment.
  realm.Tell("at 41 delay 1");
  ASSERT_TRUE(player.RunUntil([&] {
    return game.CurrentState() == GameFlow::Login && !Player().Index().UserId().empty();
  }));
  // Moves the realm's clock 600 seconds on and then gives the game one single frame of that
  // length. The answer has been due for 599 seconds when the client next looks, and must not be
  // taken for a timeout.
  player.Sleep(600);
  EXPECT_EQ(player.Play(), "castle");

  // Empty means that no answer came at all, which a plain bool couldn't tell from a refusal. The
  // test asks for an answer, whichever it is.
  std::optional<bool> filled;
  realm.Tell("at 77 delay 1");
  NET_FillWorkers(1, 0, [&](bool success) { filled = success; });
  // Lets the request leave before the phone sleeps, but stays below the second by which its answer
  // is delayed.
  player.Run(0.2);
  player.Sleep(600);
  EXPECT_TRUE(player.RunUntil([&] { return filled.has_value(); }));
  EXPECT_EQ(Newcomer::Message(), nullptr);
}

// Its login is a datagram: when it is lost, nobody says so.
TEST(Launch, TheChatIsAskedUntilItAnswers) {
  const LocalRealm realm(REALM_PROGRAM);
  // Told before the player exists, since the chat logs in on the way to the castle. It swallows
  // one login, so a chat line can come only if the client asks again.
  realm.Tell("at 9 silence");
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  EXPECT_TRUE(player.RunUntil([] { return Player().Chat().LatestChat() != nullptr; }));
}

// One message stands for both, and one touch answers it.
TEST(Launch, TwoRequestsMayBeRefusedAtOnce) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  // Counts refusals alone: a success would add 0 and leave the sum short of 2.
  int heard = 0;
  // Without "always" the fault would be spent on the first of the two requests.
  realm.Tell("at 76 always refuse 5 Không được");
  for (int i = 0; i < 2; ++i) {
    NET_FillWorkers(1, i, [&](bool success) { heard += success ? 0 : 1; });
  }
  player.Run(3);
  ASSERT_NE(Newcomer::Message(), nullptr);
  Newcomer::Message()->Confirm();
  player.Run(1);
  EXPECT_EQ(heard, 2);
  // A message queued for the second request would have come up in the second that has just run.
  EXPECT_EQ(Newcomer::Message(), nullptr);
}

// Client and realm come from one schema and would agree on a mistake; these bytes are written out
// by hand.
TEST(Launch, TheRealmSpeaksTheServersBytes) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");

  sockaddr_in address{};
  address.sin_family = AF_INET;
  // The port is known once the launch has read the server list, which is why the player goes to
  // the castle first.
  address.sin_port = htons(PlayerSettings::AccountServerPort);
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  const int line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  ASSERT_EQ(connect(line, reinterpret_cast<sockaddr*>(&address), sizeof(address)), 0);
  // Request 7, command 999, no token; before it a ping.
  const wire::Bytes asked = FromHex("01 01 01 01 0A 7D 03 07 7F 01 E7 07 7E 07 00");
  ASSERT_EQ(write(line, asked.data(), asked.size()), static_cast<ssize_t>(asked.size()));
  wire::Bytes answer(41);
  // TCP may deliver the answer in pieces; MSG_WAITALL makes recv wait for the whole 41 bytes.
  ASSERT_EQ(recv(line, answer.data(), answer.size(), MSG_WAITALL), 41);
  close(line);
  EXPECT_EQ(ToHex(answer),
            "01 27 7D 03 07 7F 01 E7 07 7A 01 F4 03 7B 00 00 79 07 16 "
            "4B 68 C3 B4 6E 67 20 63 C3 B3 20 6C E1 BB 87 6E 68 20 39 39 39 2E");
}

TEST(Launch, EachServiceSignsInAndSaysWhenItDoesNot) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  // Starts with the guest's id. A later insert succeeds only for an id that isn't there yet, so it
  // proves that each service led to a player of its own.
  std::set<std::string> people = {Player().Index().UserId()};
  for (const Service& service : kServices) {
    player.GoToSignIn();
    // Both ways of not signing in must end in a message. It is confirmed before the next round,
    // which would otherwise find the old one still standing.
    for (const auto answer : {DesktopAccount::Cancels, DesktopAccount::Fails}) {
      service.Account().answer = answer;
      (AccountSignIn::Find()->*service.sign_in)();
      ASSERT_TRUE(player.RunUntil([] { return Newcomer::Message() != nullptr; })) << service.name;
      Newcomer::Message()->Confirm();
    }
    // Sets the account back to accepting, or the last answer of the loop would stay in force.
    service.Account().answer = DesktopAccount::Accepts;
    (AccountSignIn::Find()->*service.sign_in)();
    EXPECT_EQ(player.Play(), "castle") << service.name;
    EXPECT_TRUE(people.insert(Player().Index().UserId()).second) << service.name;
  }
}

// The player has tried again, gone to another service or on as a guest: what the first one says
// then must not take him away.
TEST(Launch, AServiceThatAnswersTooLateIsNotHeard) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  constexpr double kLate = 20;
  // Late success with another service used instead, late cancel with the same service tried again,
  // and late success with a guest login instead.
  const std::tuple<Service, DesktopAccount::Answer, void (AccountSignIn::*)()> cases[] = {
      {kServices[0], DesktopAccount::Accepts, &AccountSignIn::Account_LoginGoogle},
      {kServices[1], DesktopAccount::Cancels, &AccountSignIn::Account_LoginGoogle},
      {kServices[2], DesktopAccount::Accepts, &AccountSignIn::Account_LoginDevice}};
  for (const auto& [late, answer, instead] : cases) {
    player.GoToSignIn();
    late.Account().answer = answer;
    late.Account().seconds = kLate;
    (AccountSignIn::Find()->*late.sign_in)();
    // Set back before the second attempt because in the second case both attempts share one
    // account: the first is to answer after 20 seconds, the second at once.
    late.Account().answer = DesktopAccount::Accepts;
    late.Account().seconds = 0;
    (AccountSignIn::Find()->*instead)();
    // Gives up after 20 seconds of game time, so the castle is reached before the late answer is
    // due.
    ASSERT_EQ(player.Play(kLate), "castle") << late.name;
    const std::string id = Player().Index().UserId();
    // Runs past the moment of the late answer; the two checks after it show that neither the place
    // nor the player has changed.
    player.Run(kLate);
    EXPECT_EQ(player.Play(), "castle") << late.name;
    EXPECT_EQ(Player().Index().UserId(), id);
  }
}

// Collects what must not be logged, from typed account data to sessions and a chat line, then
// looks for each piece in each line of the log. The steps in between are there to make the client
// log: a login, three services, two requests, a chat line and a lost connection.
TEST(Launch, LogsTellNoSecrets) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  // Drops what has been logged so far, so the search covers the lines from here on.
  logging::TakeRecent();
  std::set<std::string> secrets = {"0123456789012", "+84 90 555 0199", "an@example.vn", "Lê Bí Mật",
                                   "hẹn ở bến sông"};
  // A new login can bring another session, so this runs again after each one. The set keeps what
  // hasn't changed just once.
  const auto remember = [&] {
    secrets.insert({identity::AccountSession(), GameFlow::Instance().Net().NetSession().Value(),
                    ClientSettings::Instance().DeviceID(), Device::Instance().identity->Id()});
  };
  ClientSettings::Instance().AccEmail = "tester@example.vn";
  ClientSettings::Instance().AccPassword = "mat khau 1";
  secrets.insert({"tester@example.vn", "mat khau 1"});
  ASSERT_EQ(player.Play(), "castle");
  ClientSettings::Instance().AccEmail = ClientSettings::Instance().AccPassword = "";
  remember();
  for (const Service& service : kServices) {
    secrets.insert({service.Account().token, service.Account().email, service.Account().user_id});
    player.GoToSignIn();
    (AccountSignIn::Find()->*service.sign_in)();
    ASSERT_EQ(player.Play(), "castle");
    remember();
  }
  NET_UpdateAccInfo("Lê Bí Mật", "0123456789012", "+84 90 555 0199", "an@example.vn");
  NET_OpenUpgradeSlot(5);
  // The line below can be sent to the world only over a chat that is connected.
  player.RunUntil([] { return GameFlow::Instance().Net().Chat().IsConnected(); });
  GameFlow::Instance().Net().Chat().CHAT_SendWorld("hẹn ở bến sông");
  player.Play(10);
  realm.Tell("cut");
  player.Run(1);
  EXPECT_TRUE(player.Play().ends_with("castle"));
  remember();
  const std::vector<logging::Line> lines = logging::TakeRecent();
  // An empty log would pass the search without proving anything.
  EXPECT_GT(lines.size(), 30U);
  for (const logging::Line& line : lines) {
    for (const std::string& secret : secrets) {
      // An empty text is found at position 0 of any line and would blame the log for a secret that
      // was never there.
      ASSERT_FALSE(secret.empty());
      EXPECT_EQ(line.text.find(secret), std::string::npos) << line.text;
    }
  }
}

namespace {

// Right before the step of the story that asks for a name.
void StandBeforeTheName(Newcomer& player) {
  const auto steps = ReadIntroSteps();
  const auto before = std::ranges::find_if(steps, [&](const auto& entry) {
    const IntroStepInfo& step = entry.second;
    // `contains` has to come first: `at` throws for a next step that isn't in the table.
    return step.NeedSave && steps.contains(step.NextStep) &&
           steps.at(step.NextStep).Type == IntroStepType::SelectRoleName;
  });
  ASSERT_NE(before, steps.end());
  // Waits until the server has granted it; a restart before that could resume at an older step.
  ASSERT_TRUE(player.Ask([&](auto done) { NET_SaveIntroStep(before->first, done); }));
  player.Start();
  ASSERT_TRUE(player.RunUntil([] { return Intro::Find() != nullptr; }));
  player.Run(5);
  Intro::Find()->NextIntroStep();
  player.Run(1);
}

// Null when the dialog isn't loaded. Looked up anew each time, because StandBeforeTheName destroys
// the world, and an older pointer with it.
InputDialogUI* NameDialog() {
  return dynamic_cast<InputDialogUI*>(GameUI::Instance().GetLoadedUI("UI/InputDialogUI"));
}

}  // namespace

// The line broke after his name was given, and before the story knew it.
TEST(Launch, NobodyWhoHasBeenNamedIsAskedAgain) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  const std::string id = Player().Index().UserId(), name = Player().Index().UserName();
  // The note is a number, a user id and a name. The question is skipped just in the second case,
  // where number and id fit and the name differs from the present one: he has been renamed since.
  // The same name, a longer id, which is another player's, or another number all lead to the
  // question.
  const std::pair<std::string, bool> cases[] = {{"1 " + id + " " + name, true},
                                                {"1 " + id + " Khách", false},
                                                {"1 " + id + "0 Khách", true},
                                                {"2 " + id + " Khách", true}};
  for (const auto& [before, is_asked] : cases) {
    SCOPED_TRACE(before);
    Device::Instance().settings->SetText("IntroNameBefore", before);
    StandBeforeTheName(player);
    EXPECT_EQ(NameDialog() != nullptr, is_asked);
  }
}

// He need not guess which of his names the server has taken.
TEST(Launch, TheStoryGoesOnWhenTheAnswerToAFirstNameIsLost) {
  const LocalRealm realm(REALM_PROGRAM, "stranger");
  Newcomer player(realm);
  ASSERT_TRUE(player.RunUntil([] { return Intro::Find() != nullptr; }));
  // A stranger has no role yet, and the name is asked for only later in the story.
  ASSERT_TRUE(player.Ask([](auto done) { NET_CreateRole(1, done); }));
  StandBeforeTheName(player);
  ASSERT_NE(NameDialog(), nullptr);
  // Swallows the answer to the first try; the next one is answered again.
  realm.Tell("at 123 silence");
  NameDialog()->inputField->SetValue("Anh Ba");
  NameDialog()->Confirm();
  // The answering is part of the condition: each round confirms whatever message the lost answer
  // has brought, until the dialog has closed.
  EXPECT_TRUE(player.RunUntil([&] {
    player.AnswerWhatIsShown();
    return NameDialog() == nullptr;
  }));
  EXPECT_EQ(Player().Index().UserName(), "Anh Ba");

  // On another phone his own name leads on.
  Device::Instance().settings->SetText("IntroNameBefore", "");
  // With the note emptied, nothing on the device tells that he has been named, so he is asked
  // although the server knows his name.
  StandBeforeTheName(player);
  ASSERT_NE(NameDialog(), nullptr);
  NameDialog()->inputField->SetValue("Anh Ba");
  NameDialog()->Confirm();
  EXPECT_TRUE(player.RunUntil([&] {
    player.AnswerWhatIsShown();
    return NameDialog() == nullptr;
  }));
}

// It begins before the role has come.
TEST(Launch, TheStoryNamesTheLandAndItsHeroesOnceTheyAreKnown) {
  const LocalRealm realm(REALM_PROGRAM, "stranger");
  Newcomer player(realm);
  ASSERT_TRUE(player.RunUntil([] { return Intro::Find() != nullptr; }));
  player.Run(5);
  const auto steps = ReadIntroSteps();
  // Finds the first step with this kind of message by projecting on MsgType, so the test doesn't
  // depend on step numbers.
  const auto talk = std::ranges::find(steps, IntroMsgType::Kingdom,
                                      [](const auto& entry) { return entry.second.MsgType; });
  Intro::Find()->PlayIntroStep(talk->first);
  const auto* page = dynamic_cast<IntroUI*>(GameUI::Instance().GetLoadedUI("UI/IntroUI"));
  EXPECT_EQ(page->nameRight->Text(), "");
  // A copy, as the text of the label is about to change.
  const std::string before = page->TextTalk->Text();
  // Doubled braces stand for single ones in fmt: for a user 7 the realm is told player 7 {"Index":
  // {"KingdomId": 1}}.
  realm.Tell(
      fmt::format(R"(player {} {{"Index": {{"KingdomId": 1}}}})", Player().Index().UserId()));
  // Nobody taps here, so the page has to rewrite its text by itself when the news arrives.
  EXPECT_TRUE(player.RunUntil([&] { return page->TextTalk->Text() != before; }));
  EXPECT_NE(page->nameRight->Text(), "");
}

// Some servers tell it only after the end. Who asks again after a lost answer is refused there.
TEST(Launch, TheStoryNeverWaitsForTheRole) {
  const LocalRealm realm(REALM_PROGRAM, "stranger");
  Newcomer player(realm);
  // Questions get their first action instead of being cancelled.
  player.tries_again = true;
  realm.Tell("at 41 always silence");
  ASSERT_TRUE(player.RunUntil([] { return Intro::Find() != nullptr; }));
  player.Run(5);
  // Orders the fault, confirms the screen and then gives the client 60 rounds of half a second,
  // answering what comes up after each. True means that the screen has gone within those 30
  // seconds.
  const auto leads_on = [&](const char* fault, const char* screen, const auto& confirm) {
    realm.Tell(fault);
    confirm();
    for (int i = 0; i < 60; ++i) player.Run(0.5), player.AnswerWhatIsShown();
    return GameUI::Instance().GetLoadedUI(screen) == nullptr;
  };
  const auto steps = ReadIntroSteps();
  const auto choice = std::ranges::find(steps, IntroStepType::SelectKingdom,
                                        [](const auto& entry) { return entry.second.Type; });
  Intro::Find()->PlayIntroStep(choice->first);
  constexpr const char* kChoice = "UI/SelectKingdomUI";
  const auto choose = [] {
    dynamic_cast<SelectKingdomUI&>(*GameUI::Instance().GetLoadedUI(kChoice)).Confirm();
  };
  // The order matters: the first two tries have to leave the screen open, since `choose`
  // dereferences it, and the third closes it.
  EXPECT_FALSE(leads_on("at 3 refuse 1", kChoice, choose)) << "he has none";
  EXPECT_FALSE(leads_on("at 3 silence", kChoice, choose));
  // Lifts the fault at 3, while 41 stays silent: the choice alone leads on, without the role.
  EXPECT_TRUE(leads_on("at 3 nothing", kChoice, choose));

  StandBeforeTheName(player);
  ASSERT_NE(NameDialog(), nullptr);
  NameDialog()->inputField->SetValue("Anh Ba");
  // Looks the dialog up at each call, under the same condition as `choose`: it must still be open
  // from the try before.
  const auto name = [] { NameDialog()->Confirm(); };
  EXPECT_FALSE(leads_on("at 123 refuse 1", "UI/InputDialogUI", name)) << "it is another's";
  EXPECT_FALSE(leads_on("at 123 silence", "UI/InputDialogUI", name));
  EXPECT_TRUE(leads_on("at 123 nothing", "UI/InputDialogUI", name));
}

// Whatever he was called at the end of the last story.
TEST(Launch, AStoryBegunAnewAsksForTheName) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  // Names him as somebody else under his own id, which is the one kind of note that skips the
  // question.
  const std::string before = "1 " + Player().Index().UserId() + " Khách";
  const auto is_asked = [&player] {
    StandBeforeTheName(player);
    return NameDialog() != nullptr;
  };
  Device::Instance().settings->SetText("IntroNameBefore", before);
  ASSERT_FALSE(is_asked());
  // The note isn't written again between the two checks, so it is the end of the story that has to
  // make it void.
  Intro::Find()->PlayIntroStep(GameFlow::INTRO_STEP_END);
  EXPECT_TRUE(player.RunUntil([] { return GameFlow::Instance().IsIntroFinished(); }));
  EXPECT_TRUE(is_asked());

  // Now the same for a story that begins again at the choice of a kingdom instead of one that has
  // ended.
  Device::Instance().settings->SetText("IntroNameBefore", before);
  // Changes the kingdom on the realm and waits until the client has heard of it, so that the steps
  // below can't overtake the news.
  const auto belongs_to = [&](int kingdom) {
    realm.Tell(fmt::format(R"(player {} {{"Index": {{"KingdomId": {}}}}})",
                           Player().Index().UserId(), kingdom));
    return player.RunUntil([=] { return Player().Index().KingdomId() == kingdom; });
  };
  ASSERT_TRUE(belongs_to(0));
  const auto steps = ReadIntroSteps();
  const auto choice = std::ranges::find(steps, IntroStepType::SelectKingdom,
                                        [](const auto& entry) { return entry.second.Type; });
  Intro::Find()->PlayIntroStep(choice->first);
  ASSERT_TRUE(belongs_to(1));
  EXPECT_TRUE(is_asked());
}

// He goes on as at the next start, and need not sign in again.
TEST(Launch, WhatTheServerHasEndedIsNotPlayedOn) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  const std::string id = Player().Index().UserId();
  // True if a message came, answering it dropped the login, and the player got back to the castle.
  // The final count is taken after Play, so a second drop on the way there makes it false.
  const auto begins_anew = [&] {
    int dropped = 0;
    // The handler writes to a counter that ends with this lambda, so it is added under an object
    // that ends with it too.
    const struct : Watched {
    } here;
    GameFlow::Instance().login_dropped.Add(&here, [&dropped] { ++dropped; });
    if (!player.RunUntil([] { return Newcomer::Message() != nullptr; })) return false;
    player.AnswerWhatIsShown();
    return player.RunUntil([&dropped] { return dropped > 0; }) && player.Play() == "castle" &&
           dropped == 1;
  };
  auto* dialog = GameUI::Instance().OpenNow<DeleteAccountUI>();
  dialog->inputConfirm->SetValue("DONG Y");
  // Told before the confirmation, so the line breaks on the request itself and the client doesn't
  // learn whether it was carried out.
  realm.Tell("at 182 cut");
  dialog->Confirm();
  EXPECT_TRUE(begins_anew()) << "nobody knows whether his castle still stands";

  StandBeforeTheName(player);
  // The server gets the end of the story directly while the client still stands before the name,
  // so the two disagree until the line breaks.
  ASSERT_TRUE(player.Ask([](auto done) { NET_SaveIntroStep(GameFlow::INTRO_STEP_END, done); }));
  realm.Tell("cut");
  EXPECT_TRUE(begins_anew()) << "another phone has played the story to its end";
  EXPECT_EQ(Intro::Find(), nullptr);
  EXPECT_EQ(Player().Index().UserId(), id);

  realm.Tell("cut");
  // Follows the cut, so the change meets a client that has just lost its line and has to find it
  // out when it comes back.
  realm.Tell(fmt::format(R"(player {} {{"Index": {{"KingdomId": 0}}}})", id));
  EXPECT_TRUE(begins_anew()) << "another phone has begun anew";
}

// The story goes on there, and a server may tell the role only after it.
TEST(Launch, ALineLostInTheStoryOverTheCastleComesBack) {
  const LocalRealm realm(REALM_PROGRAM, "stranger");
  Newcomer player(realm);
  realm.Tell("at 41 always silence");
  ASSERT_TRUE(player.RunUntil([] { return Intro::Find() != nullptr; }));
  // Puts the castle under a story that is still running, with a role that isn't going to come.
  GameFlow::Instance().States().ChangeState(GameFlow::Home);
  realm.Tell("cut");
  ASSERT_TRUE(player.RunUntil([] { return Newcomer::Message() != nullptr; }));
  player.AnswerWhatIsShown();
  // Asks for the connection alone: InCastle() also wants the role to be loaded, and 41 stays
  // silent.
  EXPECT_TRUE(player.RunUntil([] { return GameFlow::Instance().Net().NetClient()->Connected(); }));
}

TEST(Launch, AServerThatHasMovedIsFound) {
  LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  const auto moves = [&] {
    realm.Restart();
    // The old address stays in place until the lost line is noticed. The new list is set while the
    // message is still unanswered, so the return has to look it up.
    ASSERT_TRUE(player.RunUntil([] { return Newcomer::Message() != nullptr; }));
    ClientSettings::Instance().ServerListAPI = realm.ServerList();
  };
  moves();
  std::string story = player.Play();
  EXPECT_TRUE(story.ends_with("castle")) << story;
  EXPECT_EQ(story.find("sign-in"), std::string::npos) << "he never left it";
  player.Start();
  // The second move comes right after a launch, before any frame has run, and not in the castle.
  moves();
  story = player.Play();
  EXPECT_TRUE(story.ends_with("castle")) << story;
}

// In a maintenance the list says "closed", and nothing tells when that has passed.
TEST(Launch, AServerThatWasClosedIsLookedUpAgain) {
  const LocalRealm realm(REALM_PROGRAM, "traveller");
  Newcomer player(realm);
  // Null also while a wait covers the page, so what it returns can be used at once.
  const auto page = [] {
    auto* found =
        dynamic_cast<SelectCharacterUI*>(GameUI::Instance().GetLoadedUI("UI/SelectCharacterUI"));
    return Newcomer::IsWaiting() ? nullptr : found;
  };
  ASSERT_TRUE(player.RunUntil([&] { return page() != nullptr; }));
  // Plants a closed server in the client alone; the realm itself is open.
  PlayerSettings::ParseRemoteServerList(
      R"({"game_servers": [{"server_id": "1", "status": 1, "message": "Đang bảo trì"}]})");
  // Refuses the list once, so the first choice falls back on the planted entry and shows its
  // message. The second choice gets the real list and leads to the castle.
  realm.Tell("at servers refuse 500");
  page()->OnSelectCharacter("1", 0);
  ASSERT_TRUE(player.RunUntil([] { return Newcomer::Message() != nullptr; }));
  EXPECT_EQ(player.AnswerWhatIsShown(), "\"Đang bảo trì\"");
  ASSERT_TRUE(player.RunUntil([&] { return page() != nullptr; }));
  page()->OnSelectCharacter("1", 0);
  EXPECT_TRUE(player.RunUntil([&] { return player.InCastle(); }));
}

// Not into the last castle, nor before an empty page.
TEST(Launch, WhoSignsInAgainIsShownHisCharacters) {
  const LocalRealm realm(REALM_PROGRAM, "traveller");
  Newcomer player(realm);
  // Opens the sign-in screen, lets `meanwhile` disturb things there, and signs in through
  // AnswerWhatIsShown. True once the page of characters stands there with no wait over it.
  const auto signs_in = [&](const std::function<void()>& meanwhile) {
    GameFlow::Instance().account._forceShowAccountLogin = true;
    player.GoToSignIn();
    meanwhile();
    player.AnswerWhatIsShown();
    return player.RunUntil([] {
      const auto* page = GameUI::Instance().GetLoadedUI("UI/SelectCharacterUI");
      return page != nullptr && !Newcomer::IsWaiting();
    });
  };
  ASSERT_TRUE(player.RunUntil([&] {
    player.AnswerWhatIsShown();
    return player.InCastle();
  }));
  const std::string session = GameFlow::Instance().Net().NetSession().Value();
  // Written back after the sign-in screen has come, so an old session lies there when he signs in.
  EXPECT_TRUE(signs_in([&] { Session(*Device::Instance().secrets).SetValue(session); }))
      << "it is kept where his server was closed at the start";
  EXPECT_TRUE(signs_in([] {
    // Copied first and put back after the list is emptied, so the account server can still be
    // reached and just the list of servers is missing.
    const std::string address = PlayerSettings::AccountServerIP;
    const auto port = PlayerSettings::AccountServerPort;
    PlayerSettings::ParseRemoteServerList("{}");
    PlayerSettings::AccountServerIP = address;
    PlayerSettings::AccountServerPort = port;
  })) << "a maintenance has begun, and ended";
  EXPECT_FALSE(PlayerSettings::RemoteServerInfoList().empty());
}

// In colours that every client knows.
TEST(Launch, SharedLinesWaitForEachOtherByThePhonesClock) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  // 168, 112 and 28 are A8, 70 and 1C in hex, hence the #A8701C below: the name of the colour is
  // known to this client and must not go out.
  text::SetColorNames({{"quality-5", {168, 112, 28}}});
  // A message within half a second counts as a refusal, and is confirmed so that the next call
  // doesn't find it again.
  const auto is_sent = [&player] {
    SayToWorld("<link=\"equip|13|5\">[<color=quality-5>Gươm</color>]</link>");
    player.Run(0.5);
    MessageUI* refused = Newcomer::Message();
    if (refused != nullptr) refused->Confirm();
    return refused == nullptr;
  };
  EXPECT_TRUE(is_sent());
  EXPECT_TRUE(player.RunUntil([] {
    const models::ChatRecord* heard = Player().Chat().LatestChat();
    return heard != nullptr &&
           heard->FillteredContent == "<link=\"equip|13|5\">[<color=#A8701C>Gươm</color>]</link>";
  }));
  // The phone's clock jumps instead of the game's running on: 595 seconds are too few, and 5 more
  // are enough. The refused try between them must not start the wait anew, or those 5 would not
  // do.
  clocks::SetDeviceUtc(clocks::DeviceUtc() + 595);
  EXPECT_FALSE(is_sent());
  clocks::SetDeviceUtc(clocks::DeviceUtc() + 5);
  EXPECT_TRUE(is_sent());
}

TEST(Launch, ANewRoleHasTheNameThatWasTyped) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  std::string role;
  auto* screen =
      GameUI::Instance().OpenNow<CreateRoleUI>([&role](const std::string& name, int kingdom) {
        role = fmt::format("{} {}", name, kingdom);
      });
  ASSERT_NE(screen, nullptr);
  // The test types a name and chooses no kingdom; the 1 in the result is what the screen starts
  // with.
  screen->roleName->SetValue("An");
  player.Run(0.5);
  screen->Confirm();
  EXPECT_EQ(role, "An 1");
}

TEST(Launch, TheNextPlayerOfThePhoneAgreesToNothingAndHearsNoOldNews) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  constexpr int kAction = 44;
  // Stores that this action needs no more confirmation. ForceLoginAccount has to forget that,
  // along with the message queued below.
  PlayerSettings::SetActionNeedShowConfirmCash(kAction, 50, false);
  SystemMessages::Instance().PushSytemMsg("Tin cũ", 1, 3);
  player.Run(1);
  GameFlow::Instance().ForceLoginAccount();
  EXPECT_TRUE(PlayerSettings::ActionNeedShowConfirmCash(kAction, 50));
  EXPECT_EQ(SystemMessages::Instance().PopSystemMsg(), nullptr);
}

// First where the fault strikes, as the realm is told it, then the name of the step for the
// printout.
struct Fault : testing::TestWithParam<std::pair<const char*, const char*>> {};
INSTANTIATE_TEST_SUITE_P(Launch, Fault,
                         testing::Values(std::pair("servers", "server list"),
                                         std::pair("1", "account"), std::pair("206", "join"),
                                         std::pair("41", "role")));

// Whatever goes wrong on the way, the player reads what it was and gets there.
TEST_P(Fault, LeadsOn) {
  const auto [at, step] = GetParam();
  const LocalRealm realm(REALM_PROGRAM);
  std::vector<const char*> faults = {"refuse 500 Không được", "cut", "silence", "garbage"};
  // Compared as a string_view, since `step` is a plain pointer and == would compare addresses.
  if (step == std::string_view("role")) faults = {"cut", "delay 75"};  // it is waited for
  for (const char* fault : faults) {
    realm.Tell(fmt::format("at {} {}", at, fault));
    // Made after the fault is told, and anew for each fault: its constructor sets up an empty
    // device, so the way is gone from the very start.
    Newcomer player(realm);
    const std::string story = player.Play();
    std::cout << fmt::format("{:12} {:32} {}\n", step, fault, story);
    EXPECT_TRUE(story.ends_with("castle")) << step << ", " << fault << ": " << story;
    // Lifts a fault that may not have struck, or the next round would meet two.
    realm.Tell(fmt::format("at {} nothing", at));
  }
}

TEST(Launch, AFullDiskKeepsNobodyOut) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  // Has to come after the constructor, which sets up the device, and before Play, which runs the
  // first frames. No file can be made under /proc, so what is stored there fails to be written.
  Device::Instance().secrets = std::make_unique<SealedStore>("/proc/nowhere");
  EXPECT_EQ(player.Play(), "castle");
}

// Meanwhile nothing goes on behind the message, and one answer to it leads back.
TEST(Launch, AServerThatRefusesWhoComesBackIsToldOfOnce) {
  const LocalRealm realm(REALM_PROGRAM);
  // Declared before the player and so destroyed after him: the handler refers to it and is added
  // without an owner.
  int dropped = 0;
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  GameFlow::Instance().login_dropped.Add(nullptr, [&dropped] { ++dropped; });
  // Once the server hangs up after refusing and once it leaves the line open; both must come to
  // the same.
  for (const char* fault : {"refuse 5 disconnect Không được", "refuse 5 Không được"}) {
    dropped = 0;
    realm.Tell(fmt::format("at 206 {}", fault));
    realm.Tell("cut");
    ASSERT_TRUE(player.RunUntil([] { return Newcomer::Message() != nullptr; }));
    // This message is about the lost line. Confirming it leads to the return, which the realm
    // refuses, and that brings the second message.
    Newcomer::Message()->Confirm();
    ASSERT_TRUE(player.RunUntil([] { return Newcomer::Message() != nullptr; }));
    player.Run(5);
    // Five seconds with the message unanswered must not move him from the castle.
    EXPECT_EQ(GameFlow::Instance().CurrentState(), GameFlow::Home);
    EXPECT_TRUE(player.AnswerWhatIsShown().starts_with("\"Không được")) << fault;
    player.Run(0.1);
    realm.Tell("cut");  // what he is leaving already
    EXPECT_EQ(player.Play(), "castle") << fault;
    // The cut during his leaving must not drop the login a second time.
    EXPECT_EQ(dropped, 1) << fault;
  }
}

// What it has studied counts in his stores and soldiers before he opens it.
TEST(Launch, AMemberKnowsHisGuild) {
  const LocalRealm realm(REALM_PROGRAM, "president");
  Newcomer player(realm);
  ASSERT_EQ(player.Play(), "castle");
  // The id in Communication and the guild's own data are held apart, so one can be there before
  // the other. Both have to fit.
  const auto knows = [](int guild) {
    return Player().Communication().GuildId() == guild && Player().GuildData().Id() == guild;
  };
  const int own = Player().Communication().GuildId();
  ASSERT_GT(own, 0);
  EXPECT_TRUE(player.RunUntil([&] { return knows(own); }));

  realm.Tell("cut");
  ASSERT_TRUE(player.RunUntil([] { return Newcomer::Message() != nullptr; }));
  // Changed while the message is unanswered, so the client can learn of it only by asking again
  // after it comes back.
  realm.Tell(
      fmt::format(R"(player {} {{"Communication": {{"GuildId": 2}}}})", Player().Index().UserId()));
  player.AnswerWhatIsShown();
  EXPECT_TRUE(player.RunUntil([&] { return knows(2); })) << "he has changed it elsewhere";
}

// Without the new client there is nothing to go on with.
TEST(Launch, WhoMustUpdateIsToldSoAgain) {
  const LocalRealm realm(REALM_PROGRAM);
  realm.Tell("at 206 refuse 230 disconnect Cũ quá");
  Newcomer player(realm);
  // The refusal is ordered once, yet the message has to stand there again after it was confirmed.
  for (int back = 0; back < 2; ++back) {
    ASSERT_TRUE(player.RunUntil([] { return Newcomer::Message() != nullptr; }));
    EXPECT_EQ(Newcomer::Message()->textTitle->Text(), "UPDATE CLIENT!!");
    Newcomer::Message()->Confirm();
  }
}

// The word list, the news and the packs are fetched beside all else.
TEST(Launch, DocumentsOfAServerMayComeWhenItIsNoLongerChosen) {
  const LocalRealm realm(REALM_PROGRAM);
  realm.Tell("at words delay 1");
  // Keeps the client waiting at the account login until the test lifts it, while the word list is
  // on its way beside it.
  realm.Tell("at 1 always silence");
  Newcomer player(realm);
  PlayerSettings::SelectedRemoteServerId = "1";
  const GameFlow& game = GameFlow::Instance();
  ASSERT_TRUE(player.RunUntil([&] { return game.CurrentState() == GameFlow::AccountLogin; }));
  // Lets the requests leave, well within the second by which the words are delayed.
  player.Run(0.1);
  realm.Tell("at servers refuse 500");
  GameFlow::Instance().States().ChangeState(GameFlow::Init);
  // More than the delay of one second, so the words arrive after the client has gone back to the
  // start and while the list is refused.
  player.Run(1.2);  // it has come
  realm.Tell("at 1 nothing");
  EXPECT_TRUE(player.Play().ends_with("castle"));
}

TEST(Launch, TheBadWordsAreFetchedOnce) {
  const LocalRealm realm(REALM_PROGRAM);
  Newcomer player(realm);
  ASSERT_TRUE(player.Play().ends_with("castle"));
  // The castle doesn't wait for the words, so they may come after it.
  ASSERT_TRUE(player.RunUntil([] { return !PlayerSettings::ChatBadWords.Get().empty(); }));
  // Eight stars for eight characters, the space among them; the letter with its accents takes
  // several bytes and still gets one star.
  EXPECT_EQ(word_filter::GetFilteredInputString("thô, ngu ngốc"), "thô, ********");
  // A mark: a second fetch would overwrite it with the realm's list, so finding it at the end
  // shows that there was none.
  PlayerSettings::ChatBadWords = "thô";
  player.Start();
  ASSERT_TRUE(player.Play().ends_with("castle"));
  player.Run(1);
  EXPECT_EQ(PlayerSettings::ChatBadWords.Get(), "thô");
}

// Content that is published after the game was built, and what can go wrong with it.
TEST(Launch, NewerContentIsFetchedCheckedAndUsed) {
  namespace fs = std::filesystem;
  // The process id keeps test runs at the same time out of each other's folder.
  const fs::path folder = fs::temp_directory_path() / fmt::format("newer{}", getpid());
  constexpr const char* kTexts = "Texts/ClientText_VI.bytes";
  std::ifstream built(std::string(CONTENT_FOLDER) + "/" + kTexts, std::ios::binary);
  const std::string texts{std::istreambuf_iterator<char>(built), {}};
  // Writes a changed text file and has tools/publish turn it into a site. "Thông báo" takes 11
  // bytes in UTF-8, as does "Tin moi so1", so the rest of the file stays where it was. An empty
  // title publishes a file that can't be read as texts.
  const auto publish = [&](const std::string& title) {  // as long as the one that it replaces
    std::string changed = texts;
    const std::string_view old = "Thông báo";
    if (!title.empty()) changed.replace(changed.find(old), old.size(), title);
    if (title.empty()) changed = "no texts";
    fs::create_directories((folder / "content" / kTexts).parent_path());
    std::ofstream(folder / "content" / kTexts, std::ios::binary) << changed;
    const std::ofstream empty(folder / "content/Texts/Empty.bytes");  // comes with the others
    const std::ofstream form(folder / "content/form.txt"), made(folder / "content/tables.made");
    const std::string command = fmt::format("tools/publish {0}/content {0}/site", folder.string());
    ASSERT_EQ(std::system(command.c_str()), 0);
  };
  // Before the realm starts, which is given the folder of the site.
  publish("Tin moi so1");
  const LocalRealm realm(REALM_PROGRAM, "newcomer", folder / "site");
  // Swaps the last part of the list's path: a/b/servers becomes a/b/updates.
  const std::string site = [&] {
    const std::string servers = realm.ServerList();
    return servers.substr(0, servers.rfind('/')) + "/updates";
  }();
  // Goes through `prepare` because each Start() launches anew and has to be set up for downloads
  // before that.
  Newcomer player(realm, [&] { downloads::Setup(site, folder / "client", ""); });
  const std::string failed = text::Upper(GameAssets::GetExtraText("error")) + ", ";
  const std::string slow = text::Upper(GameAssets::GetExtraText("download_update")) + ", ";

  struct Case {
    const char* published;
    const char* fault;
    bool tries_again;  // or plays with what he has
    std::string story;
    const char* title;  // that the player reads then
  };
  // The rows build on each other, since the client's folder outlives the launches. So3 is fetched
  // at the second try, stays in use while so4 fails twice and is declined, and gives way to so4 in
  // the last row, which has no fault.
  const Case cases[] = {
      {"Tin moi so1", "", false, "castle", "Tin moi so1"},
      {"Tin moi so2", "at updates/catalogs.json silence", false, "castle", "Tin moi so1"},
      {"Tin moi so2", "at updates/files garbage", true, failed + "castle", "Tin moi so2"},
      {"Tin moi so3", "at updates/catalogs cut", true, failed + "castle", "Tin moi so3"},
      {"Tin moi so4", "at updates/catalogs cut", false, failed + "castle", "Tin moi so3"},
      {"Tin moi so4", "at updates/files silence", false, slow + "castle", "Tin moi so3"},
      {"Tin moi so4", "", false, "castle", "Tin moi so4"},
  };
  for (const Case& one : cases) {
    publish(one.published);
    if (*one.fault != 0) realm.Tell(one.fault);
    player.tries_again = one.tries_again;
    player.Start();
    EXPECT_EQ(player.Play(), one.story) << one.fault;
    EXPECT_EQ(texts::Notice(), one.title) << one.fault;
  }

  // Texts that nobody can read: those of the game serve.
  for (const char* published : {"", "", "Tin moi so5"}) {
    publish(published);
    player.Start();
    EXPECT_EQ(player.Play(), "castle");
    EXPECT_EQ(texts::Notice(), *published == 0 ? "Thông báo" : published);
  }
  fs::remove_all(folder);
}

// Whether its publisher has damaged it or a phone that ran out of power.
TEST(Launch, NothingThatWasDownloadedKeepsTheGameFromStarting) {
  namespace fs = std::filesystem;
  const fs::path folder = fs::temp_directory_path() / fmt::format("damaged{}", getpid());
  // For each kind of damage, the path of a content file and the file that takes its place.
  std::map<std::string, std::map<std::string, std::string, std::less<>>> damaged;
  std::string other;
  for (const auto& file : fs::recursive_directory_iterator(
           CONTENT_FOLDER, fs::directory_options::follow_directory_symlink)) {
    if (!file.is_regular_file()) continue;
    const std::string path = file.path().lexically_relative(CONTENT_FOLDER);
    // Gives each file the one found before it: of A, B and C, B gets the content of A and C that
    // of B, whole files in the wrong places.
    damaged["exchanged"][path] = std::exchange(other, file.path());
    for (const char* damage : {"cut", "zeroed", "emptied", "renamed"}) {
      // "renamed" is entered here like the others, but no file is written for it, so its entry
      // leads nowhere.
      damaged[damage][path] = folder / damage / path;
      fs::create_directories((folder / damage / path).parent_path());
    }
    const size_t size = file.file_size();
    fs::copy_file(file, damaged["cut"][path]);
    // Half the length, rounded down: 5 bytes become 2. The zeroed file below keeps its length and
    // loses its content instead.
    fs::resize_file(damaged["cut"][path], size / 2);
    std::ofstream(damaged["zeroed"][path]) << std::string(size, '\0');
    std::ofstream(damaged["emptied"][path]).flush();
  }
  const LocalRealm realm(REALM_PROGRAM);
  for (const auto& [damage, downloaded] : damaged) {
    SCOPED_TRACE(damage);
    // Set in `prepare`, which runs after the constructor has chosen the content folder and before
    // the game is launched.
    Newcomer player(realm, [&] { files::SetNewer(downloaded); });
    EXPECT_EQ(player.Play(), "castle");
    // The texts and the hero's name below have to come from the content the game was built with.
    EXPECT_EQ(texts::Notice(), "Thông báo");
    EXPECT_EQ(GameAssets::GetLocalizeText(tables::HeroInfo::mapInfo[25].Name), "Trần Hưng Đạo");
  }
  // The replacements are not the player's but global, so they are taken back before their files
  // are deleted and before another test runs.
  files::SetNewer({});
  fs::remove_all(folder);
}
