/*
 * Cuts the connection in many situations and checks that the player comes back to the same place
 * with the same data as the realm. Each test starts its own realm and plays to the castle or into
 * the intro, then steers the realm with short commands: `cut` breaks the line, `late` and `delay`
 * hold answers back, and `player` changes what he owns. Most waits answer the message about the
 * lost line inside their polled condition, since without that nobody would press its button. What
 * must not happen, such as old news, doubled talk or a leftover dialog, is checked after some
 * further running time.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>
#include <cstdlib>
#include <random>

#include "app/intro/intro.h"
#include "app/launch_player.h"
#include "calls/city.h"
#include "city/home_ui.h"
#include "data/player/chat_store.h"
#include "data/player/news.h"
#include "data/player/player_model.h"
#include "data/rules/army.h"
#include "data/rules/forces.h"
#include "events/activity_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/receive_reward_ui.h"
#include "framework/dialogs.h"
#include "framework/windows.h"
#include "messages/fights.h"
#include "models/activity.h"
#include "platform/shell/finder.h"
#include "platform/ui/input.h"
#include "platform/view/look.h"
#include "realm/models/mail.h"
#include "session/requests/events.h"
#include "session/requests/fights.h"
#include "session/requests/guild.h"
#include "wars/coloa/coloa_war_register_ui.h"

// The line breaks at any moment while somebody plays. SONHA_CUTS=1000 for a long trial.
TEST(LostConnections, LeaveThePlayerWhereHeWas) {
  const char* wanted = std::getenv("SONHA_CUTS");
  const int cuts = wanted ? std::atoi(wanted) : 12;
  // A fixed seed gives the same sequence of draws in each run, so a failing cut, named by the
  // trace, can be reached again.
  std::mt19937 random(7);
  // Draws from 0 to `end` - 1: `draw(2)` is true half of the time, and `draw(3) == 0` one time in
  // three.
  const auto draw = [&random](int end) {
    return std::uniform_int_distribution(0, end - 1)(random);
  };
  const auto top = [] {
    const auto& frame = GameUI::Instance().TopFrame(UIManager::UI_LAYER_NORMAL);
    return frame.ActiveControllers.empty() ? nullptr
                                           : frame.ActiveControllers.back().Controller.Get();
  };

  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const std::string id = Player().Index().UserId();
  auto* home = dynamic_cast<HomeUI*>(top());
  ASSERT_NE(home, nullptr);

  // Back is pressed only when something lies over the castle, as on the castle itself it would not
  // be closing a page.
  const auto close = [&] {
    if (top() != home) ui::Input::Instance().PressKey(ui::Key::Back);
    return player.RunUntil([&] { return top() == home; });
  };
  constexpr int kBuildings = 18;
  for (int building = 1; building <= kBuildings; ++building) {  // what is kept is there then
    home->ShowBuilding(building);
    player.Run(1);
    ASSERT_TRUE(close()) << building;
  }

  std::array<size_t, 3> first{};
  for (int cut = 1; cut <= cuts; ++cut) {
    SCOPED_TRACE(cut);
    const int building = 1 + draw(kBuildings);
    if (draw(2)) home->ShowBuilding(building);
    // These two exist only to be taken away after the cut. A client that merely adds what it is
    // told on its return would keep the old cash and the removed piece.
    realm.Tell(fmt::format(
        R"(player {} {{"Game": {{"Cash": 9}}, "Inventory": {{"Equips": {{"900": {{"Id": 900}}}}}}}})",
        id));
    player.Run(0.5 + draw(12) * 0.1);
    player.Play();  // he can't enter every building
    player.Run(0.5);
    // Remembered as a pointer, so the check after the return asks for the very same page and not
    // for a new one of its kind.
    const UIController* shown = top();
    // Up to three requests go out, and the cut follows after 0 to 0.15 seconds, so it may strike
    // before, between or after their answers.
    for (int asked = draw(4); asked > 0; --asked) NET_FillWorkers(building, draw(20));
    if (draw(3) == 0) GameFlow::Instance().Net().Chat().CHAT_SendWorld("ai ở đó?");
    player.Run(draw(4) * 0.05);
    realm.Tell("cut");
    // Meanwhile some of what he has falls to nothing, and some goes.
    realm.Tell(fmt::format(
        R"(player {} {{"Game": {{"Cash": 0}}, "Inventory": {{"Equips": {{"900": null}}}}}})", id));
    // The line stays broken for 0 to 2.9 seconds before anybody reacts, so some rounds have the
    // message up already and others don't.
    player.Run(draw(30) * 0.1);

    const auto back = [&] {
      player.Play(1);
      // Being in the castle is not enough: his figures must equal the realm's, which shows that
      // the changes made during the break have arrived.
      return player.InCastle() && LaunchPlayer::Figures() == player.RealmsFigures();
    };
    ASSERT_TRUE(player.RunUntil(back)) << LaunchPlayer::Figures() << "\n" << player.RealmsFigures();
    EXPECT_EQ(top(), shown);
    EXPECT_FALSE(LaunchPlayer::IsWaiting());

    ASSERT_TRUE(close());
    player.Run(3);
    const std::array now = {player.TheWorld().ObjectCount(), player.TheWorld().Tasks().Count(),
                            PlayerModel::Instance().TrackedCount()};
    // Later rounds are measured against the first and not against the one before, so even a small
    // leak per cut adds up until it fails.
    if (cut == 1) first = now;
    constexpr size_t kNotice = 4;  // the objects of its row, which is kept once there was one
    // One more task and the few objects of the notice are allowed, but what is listened to must
    // not grow at all.
    EXPECT_LE(now[0], first[0] + kNotice) << "objects";
    EXPECT_LE(now[1], first[1] + 1) << "tasks";
    EXPECT_EQ(now[2], first[2]) << "objects listened to";
  }
}

// The line may break again before the answer has come that would have brought him back.
TEST(LostConnections, InARowLeaveThePlayerWhereHeWas) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  EnterFromHome(GameFlow::Fighting);
  player.Run(2);
  // Kept to check at the end that this same page is still active.
  const UIController* opponents = GameUI::Instance().GetLoadedUI("UI/FightingUI");
  ASSERT_NE(opponents, nullptr);
  // Answers now take longer than the two seconds that the loop runs after each reply, so the
  // second cut comes while the first return is still unanswered.
  realm.Tell("late 3");
  for (int i = 0; i < 2; ++i) {
    realm.Tell("cut");
    ASSERT_TRUE(player.RunUntil([] { return LaunchPlayer::Message() != nullptr; }));
    player.AnswerWhatIsShown();
    player.Run(2);  // he has been heard, and waits
  }
  realm.Tell("late 0");
  // More messages may come up on the way, so the condition answers them and then asks for a
  // connection with no request pending.
  ASSERT_TRUE(player.RunUntil([&player] {
    player.AnswerWhatIsShown();
    return GameFlow::Instance().Net().NetClient()->Connected() && !LaunchPlayer::IsWaiting();
  }));
  // Leaves time for anything belated to throw him out of the page before it is checked.
  player.Run(5);
  EXPECT_EQ(GameFlow::Instance().CurrentState(), GameFlow::Fighting);
  EXPECT_TRUE(GameUI::Instance().IsActive(*opponents));
}

// Guild talk and private talk must both be whole after a cut, with no line missing or doubled, and
// what was read must not turn new again.
TEST(LostConnections, LeaveEveryTalkAsItWas) {
  const LocalRealm realm(REALM_PROGRAM, "president");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto lines = [] {
    return Player().Chat().FindChannel(ChatStore::CHAT_CHANNEL_GUILD)->ChatRecords.size();
  };
  // The chat has a connection of its own, which may not be up yet when the castle is.
  ASSERT_TRUE(player.RunUntil([] { return GameFlow::Instance().Net().Chat().IsConnected(); }));
  GameFlow::Instance().Net().Chat().CHAT_SendGuild("Chào cả hội");
  // What he says himself is the first line and the reply to it the second.
  constexpr size_t kAndAnswer = 2;
  ASSERT_TRUE(player.RunUntil([&] { return lines() == kAndAnswer; }));
  std::string pal;
  // Looks for a friend whose status is 0; with several of them the last one is taken.
  for (const auto& [id, known] : Player().Communication().Friends()) {
    if (known.Status() == 0) pal = known.UserId();
  }
  ASSERT_NE(pal, "") << "friends are known from the start";
  GameFlow::Instance().Net().Chat().CHAT_SendPrivate("Chào bác", pal, "Bác", nullptr);
  const auto private_lines = [&pal] {
    const ChatChannel* talk = Player().Chat().FindChannel(pal);
    return talk ? talk->ChatRecords.size() : 0;
  };
  ASSERT_TRUE(player.RunUntil([&] { return private_lines() == kAndAnswer; }));
  Player().Chat().ReadChatChannel(pal);
  realm.Tell("cut");
  // Waits until the guild's lines have been cleared. Otherwise the next check would be met by the
  // lines from before the cut.
  ASSERT_TRUE(player.RunUntil([&] {
    player.Play(1);
    return lines() == 0;
  }));
  EXPECT_TRUE(player.RunUntil([&] { return lines() == kAndAnswer; }));
  player.Run(2);
  // Neither lost nor added a second time by the return.
  EXPECT_EQ(private_lines(), kAndAnswer);
  EXPECT_FALSE(Player().Chat().FindChannel(pal)->IsNew) << "read stays read";
}

// The battle would play on behind the next login, and show its result in the castle.
TEST(LostConnections, ThatEndTheLoginEndItsBattle) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const GameFlow& game = GameFlow::Instance();

  // Enough soldiers of three kinds to fill the places of his present formation.
  std::map<int32_t, int64_t> soldiers{{2, 100'000}, {3, 100'000}, {5, 100'000}};
  std::vector<Shared<const models::Hero>> heroes;
  for (const auto& [key, hero] : Player().Heroes().Heroes_()) {
    heroes.emplace_back(hero);
  }
  // Turns to fight with and a campaign set back to its start, so that camp 0 can be attacked
  // below.
  realm.Tell(fmt::format(
      R"(player {} {{"Game": {{"Turn": 300}}, "Castle": {{"Campaign": {{"1": {{"FightingIndex": 0}}}}}}}})",
      Player().Index().UserId()));
  NET_PvE(1,
          DataHelper::MakeForceData(DataHelper::RecordsOf(army::GetPVPForce(0)), heroes, soldiers),
          0, 0, [](const auto& reply) { ShowBattle(reply->Script, false); });
  ASSERT_TRUE(player.RunUntil([&] { return game.CurrentState() == GameFlow::Battle; }));
  player.Run(2);
  // Comes in the middle of the battle, so its reward is one more thing that could turn up after
  // the next login.
  realm.Tell(R"(push 196 BinhLoanFinishedResponse {"IsWin": true, "Reward": {"Title": "Thắng"}})");
  player.Run(1);
  // With the return refused, the cut costs him his login, and `Play` has to lead him in anew. Its
  // answer may then name more than the castle, so only the end is compared.
  realm.Tell("at 206 refuse 5 Không được");
  realm.Tell("cut");
  EXPECT_TRUE(player.Play().ends_with("castle"));
  EXPECT_EQ(player.TheWorld().FindScene("battle"), nullptr);
  // Two minutes are time enough for a battle left running to end and show its result.
  player.Run(120);
  EXPECT_TRUE(player.InCastle());
  for (const char* left : {"UI/BattleRewardUI", "UI/BinhLoanAttackBossRewardUI"}) {
    EXPECT_EQ(GameUI::Instance().GetLoadedUI(left), nullptr) << left;
  }

  // Rewards wait for each other, but not for whoever logs in next.
  const auto gift = Shared<models::Gift>::Make();
  // Built as the realm's type and turned into a wire value, from which the client's gift is filled
  // just as from an answer.
  const realm::Gift gold{.Resources = {{0, {.ResourceType = 4, .Quantity = 10}}}};
  gift->Sync(wire::Value(realm::Blob(gold)), nullptr);
  for (const char* title : {"Một", "Hai"}) ShowRewards(gift, title);
  player.Run(0.1);
  EXPECT_TRUE(GameUI::Instance().rewardsUI->GetObject().IsActive());
  realm.Tell("at 206 refuse 5 Không được");
  realm.Tell("cut");
  // He must have left the castle first, or `Play` could find him still there under the old login.
  ASSERT_TRUE(player.RunUntil([&player] { return !player.InCastle(); }));
  EXPECT_TRUE(player.Play().ends_with("castle"));
  // The second reward was still waiting behind the first, and must not be shown to the next login
  // either.
  EXPECT_FALSE(GameUI::Instance().rewardsUI->GetObject().IsActive());
}

// All that the player has is told again then, as if it were new.
TEST(LostConnections, BringNoNews) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  struct : Watched {
  } listener;
  std::vector<int32_t> won;
  int others = 0;
  news::great_prize_won.Add(&listener, [&](int32_t cash) { won.push_back(cash); });
  news::level_reached.Add(&listener, [&](int32_t) { ++others; });
  news::questDone.Add(&listener, [&](int32_t) { ++others; });
  // Sets the prize in the realm and waits until the client shows it, answering the message about
  // the lost line if there is one.
  const auto becomes = [&](int32_t prize) {
    realm.Tell(fmt::format(R"(player {} {{"Activity": {{"Jackpot": {{"CurCashReward": {}}}}}}})",
                           Player().Index().UserId(), prize));
    return player.RunUntil([&] {
      player.AnswerWhatIsShown();
      return Player().Activity().Jackpot().CurCashReward() == prize;
    });
  };
  // A prize that falls has been won, and the news tells how much it was before. From 90,000 to
  // 80,000 reports 90,000.
  ASSERT_TRUE(becomes(90'000));
  ASSERT_TRUE(becomes(80'000));
  realm.Tell("cut");
  // This fall is learnt only through the return, so 80,000 must not be reported.
  ASSERT_TRUE(becomes(70'000));
  // Lets the return come to its end, so that the next change counts as happening now.
  player.Run(1);
  ASSERT_TRUE(becomes(60'000));
  // The fall from 70,000 to 60,000 is seen live again, so 70,000 follows 90,000 and the 80,000
  // between them is left out.
  EXPECT_EQ(won, (std::vector{90'000, 70'000}));
  EXPECT_EQ(others, 0);
}

// Nor need a server tell anything again: who has lost no answer plays on at once.
TEST(LostConnections, NeedNoRoleToldAnew) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto is_covered = [] { return GameUI::Instance().returningUI->GetObject().IsActive(); };
  // The first round cuts the line with no request open, the second with one whose answer never
  // came.
  for (const bool loses : {false, true}) {
    SCOPED_TRACE(loses);
    // Keeps the request below from being answered before the cut, so that it is truly lost.
    realm.Tell("at any silence");
    if (loses) NET_FillWorkers(1, 1);
    player.Run(0.5);
    // The general silence ends before the cut, so that he can return, but 41 stays without an
    // answer in both rounds.
    realm.Tell("at any nothing");
    realm.Tell("at 41 silence");
    realm.Tell("cut");
    ASSERT_TRUE(player.RunUntil([] { return LaunchPlayer::Message() != nullptr; }));
    player.AnswerWhatIsShown();
    ASSERT_TRUE(
        player.RunUntil([&player] { return player.InCastle() && !LaunchPlayer::IsWaiting(); }));
    // The cover hides the game only from a player who has lost an answer; the other goes on at
    // once.
    EXPECT_EQ(is_covered(), loses);
    // Even he isn't kept waiting for good: the cover goes after some seconds although 41 is never
    // answered.
    player.Run(11);
    EXPECT_FALSE(is_covered());
  }
  std::vector<int32_t> won;
  struct : Watched {
  } listener;
  news::great_prize_won.Add(&listener, [&](int32_t cash) { won.push_back(cash); });
  for (const int prize : {90'000, 80'000}) {
    realm.Tell(fmt::format(R"(push 93 BroadcastJackpotResponse {{"Cash": {}}})", prize));
    ASSERT_TRUE(player.RunUntil(
        [prize] { return Player().Activity().Jackpot().CurCashReward() == prize; }));
  }
  // Contained, not equal, because the step up or down to the first prize depends on what he had
  // before.
  EXPECT_THAT(won, testing::Contains(90'000)) << "what happens now is news";
}

// What the server did before the line broke isn't asked for again by whoever doesn't know of it.
TEST(LostConnections, LeaveNoDialogThatWouldDoItAgain) {
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  realm.Tell(
      fmt::format(R"(player {} {{"Game": {{"HungBao": 9}}, "Castle": {{"Popularity": 50}}}})",
                  Player().Index().UserId()));
  // A failed ASSERT leaves only this lambda, so the caller wraps it in ASSERT_NO_FATAL_FAILURE to
  // stop the test as well.
  const auto tap = [&player](const char* what) {
    const shell::Spot spot = shell::SpotFor(what);
    ASSERT_EQ(spot.trouble, "") << what;
    ui::Input::Instance().PointerDown(0, spot.position);
    player.Run(0.1);
    ui::Input::Instance().PointerUp(0, spot.position);
    player.Run(0.5);
  };
  const struct {
    const char* screen;
    std::vector<const char*> taps;  // the last one asks the server
    const char* command;
    const char* left;  // what can be seen then; none when the dialog has closed
  } cases[] = {
      {"PhatChanUI", {"plus", "confirm"}, "79", nullptr},
      {"HungBaoCashExchangeUI", {"plus", "agree", "agree"}, "190", nullptr},  // with its question
      {"SystemUI", {"btnFb"}, "24", "objDoneFB"},                             // it follows
      {"SetupBattleFormationUI", {"auto", "save"}, "178", "save"},            // it holds work
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.screen);
    ASSERT_EQ(player.Open(c.screen), "");
    // The result is dropped: what was heard until now must not be taken for the command that the
    // taps send.
    realm.Tell("heard");
    // Holds the answer back for four seconds, so the cut comes after the server has heard the
    // command and before the client knows of it.
    realm.Tell(fmt::format("at {} delay 4", c.command));
    for (const char* what : c.taps) ASSERT_NO_FATAL_FAILURE(tap(what));
    ASSERT_THAT(realm.Tell("heard"), testing::HasSubstr(c.command));
    ASSERT_TRUE(LaunchPlayer::IsWaiting()) << "the answer is yet to come";
    realm.Tell("cut");
    ASSERT_TRUE(player.RunUntil([] { return LaunchPlayer::Message() != nullptr; }));
    player.AnswerWhatIsShown();
    // Equal figures show that he has learnt on his return what the server did, though its answer
    // never came.
    ASSERT_TRUE(player.RunUntil(
        [&] { return player.InCastle() && LaunchPlayer::Figures() == player.RealmsFigures(); }));
    player.Run(1);
    EXPECT_EQ(shell::FindVisible(c.screen) != nullptr, c.left != nullptr);
    // A dialog that has closed leaves nothing to check. One that stays must show its remaining
    // part, and is closed by Back so that the next case starts from the castle.
    if (c.left == nullptr) continue;
    EXPECT_TRUE(shell::FindVisible(c.left));
    ui::Input::Instance().PressKey(ui::Key::Back);
    player.Run(1);
  }
}

// The server tells news only to those who have asked since they joined.
TEST(LostConnections, AreNotTheEndOfNews) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto is_open = [&](const char* screen) {
    return player.RunUntil([&] { return GameUI::Instance().GetLoadedUI(screen) != nullptr; });
  };
  // Cuts the line and waits until the realm hears the given command again. What it heard earlier
  // is read and dropped first, so the request that opened the page doesn't count.
  const auto asks_again = [&](const char* command) {
    realm.Tell("heard");
    realm.Tell("cut");
    return player.RunUntil([&] {
      player.AnswerWhatIsShown();
      return realm.Tell("heard").find(command) != std::string::npos;
    });
  };
  const auto leave = [&] {
    player.Run(1);  // no window closes while an answer is awaited
    ui::Input::Instance().PressKey(ui::Key::Back);
    player.Run(1);
  };
  // The window opens only in the callback, once its data has been fetched.
  NET_FetchChieuHien(0, [](bool) { OpenWindow("ChieuHienEventUI"); }, true);
  ASSERT_TRUE(is_open("UI/ChieuHienEventUI"));
  EXPECT_TRUE(asks_again("139"));
  leave();

  // Only a member can enter the guild, so he is put into one and given a second to learn of it.
  realm.Tell(
      fmt::format(R"(player {} {{"Communication": {{"GuildId": 4}}}})", Player().Index().UserId()));
  player.Run(1);
  NET_FetchGuildData([](bool) { EnterFromHome(GameFlow::Guild); });
  ASSERT_TRUE(is_open("UI/GuildSceneUI"));
  EXPECT_TRUE(asks_again("99"));
  leave();
  // The guild is a state of its own and not just a window, so the castle must be back before the
  // next page is entered from it.
  ASSERT_TRUE(
      player.RunUntil([] { return GameFlow::Instance().CurrentState() == GameFlow::Home; }));

  EnterFromHome(GameFlow::Activity);
  ASSERT_TRUE(is_open("UI/ActivityUI"));
  player.TheWorld().Find<ActivityUI>()->BinhLoan();
  ASSERT_TRUE(is_open("UI/BinhLoanUI"));
  EXPECT_TRUE(asks_again("194"));
  leave();

  // The lobby stays open below the war, with news of its own.
  player.TheWorld().Find<ActivityUI>()->ColoaWar();
  ASSERT_TRUE(is_open("UI/ColoaWarRegisterUI"));
  EXPECT_TRUE(asks_again("167"));
  // Opened without leaving the lobby, so each of the two has its own command to repeat after a
  // cut.
  player.TheWorld().Find<ColoaWarRegisterUI>()->View();
  ASSERT_TRUE(is_open("UI/CoLoaWarBattleUI"));
  EXPECT_TRUE(asks_again("180"));
}

// The story goes on behind a message, and takes the player's touches where it asks the server.
TEST(LostConnections, InTheStoryCanBeAnswered) {
  const LocalRealm realm(REALM_PROGRAM, "stranger");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_TRUE(player.RunUntil(Intro::Find));
  const auto steps = ReadIntroSteps();
  // Finds the step just before the one that sets up a battle, by following each step's `NextStep`.
  // Looking it up in the data keeps the test free of a fixed step number.
  const auto before = std::ranges::find_if(steps, [&](const auto& entry) {
    const auto next = steps.find(entry.second.NextStep);
    return next != steps.end() && next->second.Type == IntroStepType::SetupBattle;
  });
  ASSERT_NE(before, steps.end());
  player.Run(8);  // until it waits for a tap
  // Jumps straight there, so the cut below falls just before the story needs an answer from the
  // server.
  Intro::Find()->PlayIntroStep(before->first);
  realm.Tell("cut");
  player.Run(8);
  // The message must take touches even though the story has reached the point where it blocks
  // them.
  EXPECT_TRUE(GameUI::Instance().IsUIInteractable());
  // Once the message is answered, the story has to go on to the setup of the battle by itself.
  EXPECT_TRUE(player.RunUntil([&] {
    player.AnswerWhatIsShown();
    return GameUI::Instance().GetLoadedUI("UI/SetupAttackUI") != nullptr;
  }));
}
