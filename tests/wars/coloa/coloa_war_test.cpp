/*
 * Plays the server of the Co Loa war and checks what the map, its items and the battle screen make
 * of each step. Stand and Leave change only the session held by the fixture; Tell then sends the
 * difference from the last told session, together with moves, through the real message format into
 * the live data. Open shows the map and Pass lets it run, so a test usually goes Stand, Tell,
 * Open, Pass, and then repeats Leave, Stand, Tell and Pass for later steps. The order matters,
 * since a change to the session is unknown to the map until the next Tell.
 */
#include <gtest/gtest.h>

#include "data/live/coloa.h"
#include "data/player/chat_store.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/message_ui.h"
#include "framework/ui_helper.h"
#include "messages/chat.h"
#include "messages/coloa_war.h"
#include "models/battle.h"
#include "models/coloa_war.h"
#include "models/fights.h"
#include "models/guild.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/view/templates.h"
#include "realm/messages/chat.h"
#include "realm/messages/coloa_war.h"
#include "realm/models/battle.h"
#include "realm/models/coloa_war.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "texts/wars.h"
#include "wars/coloa/coloa_battle_data_source.h"
#include "wars/coloa/coloa_war_battle_ui.h"
#include "wars/coloa/coloa_war_items.h"
#include "wars/coloa/coloa_war_register_ui.h"

namespace {

constexpr int32_t kDefends = 1, kAttacks = 2;

struct CoLoaWar : FeatureFixture {
  CoLoaWar() {
    live::CoLoa().SetupColoaBattle(1, true);
    now = ServerNow();
    for (int32_t cell = 0; cell < CoLoaWarMap::CELL_NUM; ++cell) session.Cells[cell].Id = cell;
    session.HealOfCastle = session.MaxHp = 1000;
    // The war began 10 seconds ago and has 600 to go, so tests are in the middle of it unless they
    // set the times themselves.
    session.StartTime = {now - 10, now + 600};
    map = view::Instantiate("UI/CoLoaWarMap", world.Root())->Get<CoLoaWarMap>();
    // Each castle strength the map shows is kept in order, so castle.back() is the latest one.
    map->castle_hp_shown.Add(nullptr, [this](int32_t hp) { castle.push_back(hp); });
  }

  void Stand(int32_t cell, int32_t id, int32_t side) {
    // The whole cell is overwritten, so whoever stood there is gone without a Leave. Ids must not
    // be 0, because At uses 0 for an empty cell.
    session.Cells[cell] = {
        .Id = cell, .CurWarrior = "Ai đó", .Owner = side, .NumOfWarrior = 1, .OwnerId = id};
  }
  void Leave(int32_t cell) { session.Cells[cell] = {.Id = cell}; }

  // The server's next step. `NextStepAt` is three seconds away.
  void Tell(realm::ColoaGetMapResponse message, int32_t step) {
    session.MoveStep = message.MoveStep = step;
    // The blob is made from the last told session and the present one, so told may be brought up
    // to date only after it.
    message.Map = realm::Blob(told, session);
    told = session;
    message.NextStepAt = ServerNow() + 3;
    wire::FieldWriter fields;
    realm::Write(fields, message);
    const auto reply = std::make_shared<ColoaGetMapResponse>();
    reply->Init(Envelope(0, std::move(fields)));
    live::SyncCoLoaBattle(reply);
  }
  void Open() { map->Show(live::CoLoa().CoLoaBattleData, false); }
  void Pass(float seconds) {
    // Refresh is called by hand before each frame of 0.05 seconds; Pass(2.9f) ends just short of
    // the three seconds after which the next step falls due.
    for (float passed = 0; passed < seconds; passed += 0.05f) {
      map->Refresh();
      world.Frame(0.05f);
    }
  }
  int32_t At(int cell) const {
    const auto player = map->cells[cell]->Player;
    return player ? player->PlayerId : 0;
  }

  realm::CoLoaSession session, told;
  int64_t now = 0;
  Ref<CoLoaWarMap> map;
  std::vector<int32_t> castle;
};

}  // namespace

TEST_F(CoLoaWar, WarriorsGoAsTheServerSays) {
  Stand(3, 7, kAttacks);
  Stand(5, 8, kDefends);
  Stand(16, 9, kAttacks);
  // The first two numbers of a move are the cells it goes from and to. These are announced moves,
  // so the figure walks ahead of the step that settles them.
  Tell({.NextMoveInfo = {{3, {3, 4, 6}}, {16, {16, 17, 6}}}}, 4);
  Open();
  EXPECT_EQ(At(3), 7);
  const float begin = map->cells[3]->Player->GetObject().Place().WorldPosition().x;
  Pass(2.9f);
  const auto place = [&](int cell) {
    return map->cells[cell]->GetObject().Place().WorldPosition().x;
  };
  EXPECT_FLOAT_EQ(begin, place(3));
  // The figure already stands at cell 4 but still belongs to cell 3; the cells change hands only
  // with the next step.
  EXPECT_FLOAT_EQ(map->cells[3]->Player->GetObject().Place().WorldPosition().x, place(4))
      << "arrived before the step falls due";

  Leave(3), Leave(16), Stand(4, 7, kAttacks);
  session.HealOfCastle = 900;
  Tell({.MoveInfo = {{3, {3, 4, 1}}, {16, {16, 17, 3}}},
        .DecHpOfCastle = {100},
        .NextMoveInfo = {{4, {4, 5, 7}}}},
       5);
  Pass(2.9f);
  EXPECT_EQ(At(3), 0);
  EXPECT_EQ(At(4), 7);
  EXPECT_EQ(At(16), 0) << "who has struck the castle goes home";
  EXPECT_EQ(castle.back(), 900);

  // Standing in cell 5 replaces defender 8, who has lost it, so only cell 4 needs a Leave.
  Leave(4), Stand(5, 7, kAttacks);
  Tell({.MoveInfo = {{4, {4, 5, 2}}}}, 6);
  Pass(1);
  EXPECT_EQ(At(4), 0);
  EXPECT_EQ(At(5), 7) << "the winner takes the cell";
}

TEST_F(CoLoaWar, BlowsFromSeveralRoadsAreToldBesideEachOther) {
  Tell({}, 4);
  Open();
  // The session's own castle strength stays at 1000 here; the three numbers come from
  // DecHpOfCastle, one for each road in the order of the moves.
  Tell({.MoveInfo = {{17, {17, 18, 3}}, {36, {36, 37, 3}}, {55, {55, 56, 3}}},
        .DecHpOfCastle = {120, 110, 70}},
       5);
  Pass(0.1f);
  // Keyed by horizontal place, so the map lists the blows from left to right, and two at the same
  // place would leave fewer than three entries. It hides the fixture's member of the same name.
  std::map<float, std::string> told;
  for (const auto* blow : map->GetObject().GetAllBelow<CoLoaCastleLostHpEffect>()) {
    told[blow->GetObject().Place().AnchoredPosition().x] = blow->hp->Text();
  }
  EXPECT_EQ(told, (std::map<float, std::string>{{-90, "-120"}, {0, "-110"}, {90, "-70"}}));
}

TEST_F(CoLoaWar, AMessageWaitsUntilEverybodyHasArrived) {
  Stand(3, 7, kAttacks);
  Tell({.NextMoveInfo = {{3, {3, 4, 6}}}}, 4);
  Open();
  Pass(0.5f);
  Leave(3), Stand(4, 7, kAttacks);
  // Step 5 comes after 0.5 of the 3 seconds. One second in, the figure is still on its way and
  // cell 3 keeps it; after three more it has arrived and the waiting message has been applied.
  Tell({.MoveInfo = {{3, {3, 4, 1}}}}, 5);
  Pass(0.5f);
  EXPECT_EQ(At(3), 7);
  Pass(3);
  EXPECT_EQ(At(4), 7);
}

TEST_F(CoLoaWar, ACampCountsWhoComesWhileTheLastStepIsStillShown) {
  constexpr int kCamp = 0;
  Stand(3, 7, kAttacks), Stand(4, 8, kDefends);
  Tell({}, 4);
  Open();
  Leave(3), Stand(4, 7, kAttacks);
  const realm::ColoaGetMapResponse won{.MoveInfo = {{3, {3, 4, 2}}}};
  Tell(won, 5);
  Pass(0.2f);
  Stand(kCamp, 9, kAttacks);
  // The same step is told twice, the second time with a warrior in the camp. The count has to be
  // right both 0.1 seconds later, while the fight is still being shown, and after a further
  // second.
  Tell(won, 5);
  for (const float seconds : {0.1f, 1.0f}) {
    Pass(seconds);
    EXPECT_EQ(map->cells[kCamp]->numPlayers->Text(), "1") << seconds;
  }
}

TEST_F(CoLoaWar, WhoLeavesWithoutAMoveIsSeenNoMore) {
  Stand(3, 7, kAttacks), Stand(4, 8, kAttacks), Stand(9, 9, kDefends);
  Tell({}, 4);
  Open();
  Leave(9);  // felled by arrows between two steps
  // The step number stays 4, so this is news within a step and not a new one. The cell must still
  // be emptied.
  Tell({}, 4);
  Pass(0.2f);
  EXPECT_EQ(At(9), 0);
  // At gives 0 both for no figure and for a figure with id 0, so the missing figure is checked
  // apart.
  EXPECT_FALSE(map->cells[9]->Player);
  EXPECT_EQ(At(4), 8);
  Leave(4);  // for the one behind him, who goes on at once
  Stand(12, 6, kDefends);
  Tell({.MoveInfo = {{13, {13, 12, 1}}}, .NextMoveInfo = {{3, {3, 4, 6}}}}, 5);
  Pass(0.7f);
  EXPECT_FALSE(map->cells[4]->Player);
  EXPECT_EQ(At(3), 7);
}

TEST_F(CoLoaWar, AfterAGapEverybodyStandsWhereHeIsNow) {
  Stand(3, 7, kAttacks);
  Tell({}, 4);
  Open();
  Leave(3), Stand(9, 7, kAttacks), Stand(10, 8, kDefends);
  // Going from step 4 to 9 leaves steps out. The move from 8 to 9 is not played, and 0.1 seconds
  // are enough for all to stand where the session has them.
  Tell({.MoveInfo = {{8, {8, 9, 1}}}}, 9);
  Pass(0.1f);
  EXPECT_EQ(At(3), 0);
  EXPECT_EQ(At(9), 7);
  EXPECT_EQ(At(10), 8);
}

TEST_F(CoLoaWar, ACampCountsWhoComesAndShowsNoFigure) {
  Stand(1, 7, kAttacks);
  Tell({}, 4);
  Open();
  Leave(1);
  Tell({.MoveInfo = {{1, {1, 0, 1}}}}, 5);
  Pass(1);
  EXPECT_FALSE(map->cells[0]->Player);
  EXPECT_FALSE(map->cells[1]->Player);
}

TEST_F(CoLoaWar, OneGoesOutFromHisOwnSidesCampsOnceItHasBegun) {
  constexpr int kTheirs = 0, kOwn = 18;
  // The player's guild 5 owns the session and so defends, which makes cell 18 his camp and cell 0
  // the other side's.
  session.OwnerGuildId = 5;
  session.StartTime = {now + 60, now + 600};
  session.Cells[kTheirs].Owner = kAttacks;
  session.Cells[kOwn].Owner = kDefends;
  Tell({}, 1);
  realm::Battle battle;
  battle.Coloa = {.Position = -1, .RoomId = 1};
  ::Fill(Player().Battle(), realm::Battle(), battle);
  ::Fill(Player().Game(), realm::Game(), realm::Game{.Resource = {.Gold = 1}});
  ::Fill(Player().Communication(), realm::Communication(), realm::Communication{.GuildId = 5});
  auto* war = ui_->OpenNow<CoLoaWarBattleUI>();
  ASSERT_TRUE(war);
  // First the start lies 60 seconds ahead and neither camp leads to a request; then it is a second
  // past and only his own camp does, with exactly one.
  for (const bool begun : {false, true}) {
    session.StartTime[0] = now + (begun ? -1 : 60);
    Tell({}, begun ? 3 : 2);
    Frames(120);
    war->Go(kTheirs);
    EXPECT_TRUE(courier.asked.empty());
    war->Go(kOwn);
    EXPECT_EQ(courier.asked.size(), begun ? 1U : 0U);
  }
}

// A guild at war must be able to begin to talk, and to read what was said before it.
TEST_F(CoLoaWar, TheChatIsOpenAtAnyTimeAndKeepsItsLatestLine) {
  Tell({}, 1);
  ::Fill(Player().Battle(), realm::Battle(), realm::Battle{.Coloa = {.RoomId = 1}});
  ::Fill(Player().Game(), realm::Game(), realm::Game{.Resource = {.Gold = 1}});
  const auto* war = ui_->OpenNow<CoLoaWarBattleUI>();
  ASSERT_TRUE(war);
  EXPECT_TRUE(war->latestChat->GetObject().IsActive());
  EXPECT_EQ(war->latestChat->textLine->Text(), "");

  wire::FieldWriter fields;
  // The line is an hour old, from long before the war, and still has to appear as the latest one.
  Write(fields, realm::PrivateChatResponse{.ChatRecord = {.CreateAt = now - 3600,
                                                          .UserId = "7",
                                                          .UserName = "Bảo",
                                                          .ChatContent = "giữ cổng"}});
  PrivateChatResponse line;
  line.Init(Envelope(0, std::move(fields)));
  Player().Chat().ReceivePrivateChat("", "", line);
  Frames(120);
  EXPECT_EQ(war->latestChat->textLine->Text(),
            UIHelper::ChatLineContent(*Player().Chat().LatestChat(), false));
}

// Defenders have each third step; nobody steps into the other side's camp.
TEST_F(CoLoaWar, AStepWithoutMovesIsGuessed) {
  Stand(3, 7, kAttacks);
  Stand(17, 9, kAttacks);
  Stand(10, 8, kDefends);
  Tell({}, 3);
  Open();
  // Tells how far a figure has gone from the middle of its cell: attackers go to the right and
  // give a positive number, defenders a negative one.
  const auto goes = [&](int cell) {
    const Vec2 from = map->cells[cell]->GetObject().Place().WorldPosition();
    return map->cells[cell]->Player->GetObject().Place().WorldPosition().x - from.x;
  };
  // At step 4 the attacker in cell 3 sets out, while the one in 17 stays because camp 18 is next.
  // At step 5 it is the defender's turn. The session never changes, so attacker 7 is back at the
  // middle of cell 3 by then.
  Tell({}, 4);
  Pass(1);
  EXPECT_GT(goes(3), 1);
  EXPECT_EQ(goes(17), 0);
  EXPECT_EQ(goes(10), 0);
  Pass(2);
  Tell({}, 5);
  Pass(1);
  EXPECT_EQ(goes(3), 0);
  EXPECT_LT(goes(10), -1);
}

TEST_F(CoLoaWar, ATroopHasOneName) {
  // The empty cells 6, 21 and 22 don't split a troop. The name belongs to the foremost one, which
  // is the highest cell for attackers and the lowest for defenders, with the others counted: 7 has
  // 4 and 5 behind him, hence +2.
  Stand(4, 1, kAttacks), Stand(5, 2, kAttacks), Stand(7, 3, kAttacks);
  Stand(8, 4, kDefends), Stand(9, 5, kDefends);
  Stand(18 + 2, 6, kAttacks), Stand(18 + 5, 7, kAttacks);  // another road
  Tell({}, 4);
  Open();
  const auto names = [this] {
    Pass(0.1f);
    std::map<int, std::string> named;
    for (int cell = 0; cell < CoLoaWarMap::CELL_NUM; ++cell) {
      const auto player = map->cells[cell]->Player;
      if (!player || !player->namePlate->IsActive()) continue;
      named[cell] = player->followers->Text();
    }
    return named;
  };
  using Names = std::map<int, std::string>;
  EXPECT_EQ(names(), (Names{{7, "+2"}, {8, "+1"}, {23, "+1"}})) << "of who rides in front";
  map->Name(*map->cells[4]->Player);
  EXPECT_EQ(names(), (Names{{4, "+2"}, {8, "+1"}, {23, "+1"}})) << "of who was touched";
}

TEST_F(CoLoaWar, NamesCoverNeitherEachOtherNorACamp) {
  Stand(15, 1, kAttacks), Stand(16, 2, kDefends), Stand(17, 3, kDefends);
  Tell({}, 4);
  Open();
  Pass(0.1f);
  const auto edges = [this](int cell) {
    const Transform& plate = map->cells[cell]->Player->namePlate->Place();
    const Rect name = plate.LocalRect();
    // Each plate has its own space, so its edges are taken to world coordinates before they are
    // compared with another plate or the camp.
    return std::pair(plate.ToWorld() * Vec2{name.x, 0}, plate.ToWorld() * Vec2{name.x + name.w, 0});
  };
  const float camp = map->cells[18]->GetObject().Place().WorldPosition().x;
  EXPECT_LE(edges(15).second.x, edges(16).first.x);
  EXPECT_LT(edges(16).second.x, camp - 40);
}

// A move that makes no sense must not hold back what comes later.
TEST_F(CoLoaWar, MovesThatCannotBeShownAreLeftOut) {
  Stand(3, 7, kAttacks);
  Tell({}, 4);
  Open();
  // The first move differs from the good one of step 6 only in its last number, 12 instead of 1,
  // and the last one leads to cell -1. As nothing of this step is shown, step 6 need not wait for
  // it.
  Tell({.MoveInfo = {{3, {3, 4, 12}}, {70, {70, 71, 1}}}, .NextMoveInfo = {{5, {5, -1, 6}}}}, 5);
  Pass(0.5f);
  Leave(3), Stand(4, 7, kAttacks);
  Tell({.MoveInfo = {{3, {3, 4, 1}}}}, 6);
  Pass(0.5f);
  EXPECT_EQ(At(4), 7);
}

TEST_F(CoLoaWar, TargetsStayMarkedWhileTheyGoOn) {
  Stand(3, 7, kAttacks);
  Stand(10, 8, kDefends);
  Tell({}, 3);
  Open();
  const auto marked = [&](int cell) {
    const Object* mark = map->cells[cell]->Player->GetObject().FindChild("selectedEffect");
    return mark != nullptr && mark->IsActive();
  };
  map->HighLightAllies();
  EXPECT_TRUE(marked(3));
  map->HighLightEnemies();
  EXPECT_FALSE(marked(3));
  EXPECT_TRUE(marked(10));
  // The defender changes his cell without a move in the message, and the mark has to go with him
  // to cell 9.
  Leave(10), Stand(9, 8, kDefends);
  Tell({}, 4);
  Pass(0.1f);
  EXPECT_TRUE(marked(9));
}

TEST_F(CoLoaWar, AimedItemsAreReadyNowAndThen) {
  constexpr int32_t kArrows = 80, kGinseng = 83;
  PlayerModel& player = PlayerModel::Instance();
  Stand(3, 7, kAttacks);
  Stand(4, 8, kDefends);
  Stand(30, 9, kAttacks);
  Tell({}, 4);
  Open();
  auto& items = *view::Instantiate("UI/CoLoaWarItems", world.Root())->Get<CoLoaWarItems>();
  CoLoaBattleDataSource source(player);
  // Each call starts over from a reset battle, so only the named item has a time set against it.
  const auto lock = [&](int32_t item, int64_t until) {
    const realm::Battle before;
    realm::Battle battle;
    battle.Coloa.Items = {{kArrows, 2}, {kGinseng, 1}};
    battle.Coloa.UseItemsDelay = {{item, static_cast<int32_t>(until)}};
    player.Battle().Reset();
    Fill(player.Battle(), before, battle);
  };
  lock(kArrows, now);
  items.Show(source, *map);
  items.Start();

  // Ready for 60 seconds, then 30 of rest; and while it was never used.
  struct Case {
    int64_t since;
    bool ready;
  };
  // The numbers are seconds since the item's time: 60 is still ready, 61 to 89 is the rest, and at
  // 90 it is ready again. With -1 the time lies ahead, and with now it becomes 0, which counts as
  // never used.
  for (const Case& one : {Case{-1, false},
                          {0, true},
                          {60, true},
                          {61, false},
                          {89, false},
                          {90, true},
                          {now, true}}) {
    lock(kArrows, now - one.since);
    items.UseItem(kArrows);
    EXPECT_EQ(items.objSelectedItem->IsActiveSelf(), one.ready) << one.since;
    // Using the chosen item again puts it back, so the next case begins with nothing in hand.
    if (one.ready) items.UseItem(kArrows);
    EXPECT_FALSE(items.objSelectedItem->IsActiveSelf());
  }
  // Whoever is touched is meant; the server decides.
  items.UseItem(kArrows);
  for (const int cell : {30, 4}) {
    items.CastItemOnPlayer(*map->cells[cell]->Player);
    ASSERT_EQ(courier.asked.size(), 1U);
    EXPECT_EQ(courier.asked.front().command, 163);
    // After a refusal the arrows stay in hand, which lets the second round aim at the other side
    // without choosing them anew.
    Answer(false);
  }

  items.UseItem(kGinseng);
  EXPECT_FALSE(items.IsItemSelected());
  EXPECT_TRUE(courier.asked.empty()) << "that only puts the arrows back";
  lock(kGinseng, ServerNow());
  items.UseItem(kGinseng);
  EXPECT_TRUE(courier.asked.empty()) << "still locked at that second";
  lock(kGinseng, ServerNow() - 1);
  for (const size_t uses : {1U, 2U}) {
    items.UseItem(kGinseng);
    EXPECT_EQ(courier.asked.size(), uses) << "as often as the server lets him";
  }
}
