/*
 * Checks the tile war's board, items, dialogs, lobby, chronicle and notices against a server that
 * the fixture plays. A test changes map and own, and Tell passes on the difference from what was
 * last told and publishes it; Open does so before it brings up the screen. Touch then acts as the
 * player, Sent lists and clears the requests, and the courier answers or refuses them when the
 * test says so. Time goes by in two ways: Frames runs the screens, while clocks::Advance moves
 * only the clock, so frames must follow before a screen notices. Tiles are numbered row by row, 13
 * to a row, from 0 for A1 to 90 for G13.
 */
#include <gtest/gtest.h>

#include "data/live/thanh_dam.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "framework/ui_helper.h"
#include "framework/whereabouts.h"
#include "messages/common.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/guild.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/core/clock.h"
#include "platform/core/log.h"
#include "platform/ui/input.h"
#include "platform/view/look.h"
#include "platform/view/templates.h"
#include "realm/messages/common.h"
#include "realm/messages/tile_war.h"
#include "realm/models/battle.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/models/tile_war.h"
#include "support/feature_fixture.h"
#include "texts/wars.h"
#include "wars/thanhdam/thanh_dam_war_ui.h"
#include "wars/thanhdam/tile_battle_ui.h"
#include "wars/tiles/log_texts.h"
#include "wars/tiles/notify_msg.h"
#include "wars/tiles/tile_battle_log_ui.h"
#include "wars/tiles/tile_battle_shop_ui.h"
#include "wars/tiles/tile_dialogs.h"

namespace {

// The command numbers by which the tests tell apart looking at a tile, moving, using an item and
// giving a mission.
constexpr int32_t kTile = 146, kMove = 147, kUseItem = 149, kMission = 150;
constexpr int32_t kOwnGuild = 5, kOther = 7;
// The values run on from 61, so ThanHanh is 62, ChatDoc 63 and DongHo 64. They are the keys of
// own.Items.
enum Item { NhanSam = 61, ThanHanh, ChatDoc, DongHo };

// The war's screen above a server that answers when the test says so. The player is on side A.
struct TileWar : FeatureFixture {
  TileWar() {
    view::LoadLook();
    live::ThanhDam().SetupTDCMap(3, true, false);
    Fill(Player().Game(), realm::Game{}, realm::Game{.Level = 8, .Resource = {.Gold = 1}});
    now = ServerNow();
    // The war has run for 400 seconds and has 600 left. Several tests count on both numbers.
    map = {.TeamAId = kOwnGuild, .TeamBId = kOther, .StartAt = now - 400, .StopAt = now + 600};
    for (int32_t tile = 0; tile < TileGrid::kTiles; ++tile) map.BriefTiles[tile] = {.Id = tile};
    // Tile 66 is F2, right beside the camp in the lower left corner, so some of its neighbours are
    // closed to the figure.
    own = {.Position = 66,
           .Items = {{NhanSam, 1}, {ThanHanh, 1}, {ChatDoc, 1}, {DongHo, 1}},
           .Team = kOwnGuild};
  }

  void Tell() {
    PlayerModel& player = PlayerModel::Instance();
    // Both Fills need the state that was told last, so told_map_ and told_own_ are brought up to
    // date at the end and not before.
    Fill(*live::ThanhDam(player).MapTDC, told_map_, map);
    Fill(player.Battle(), realm::Battle{.Tdc = told_own_}, realm::Battle{.Tdc = own});
    player.PublishTrackedData();
    told_map_ = map;
    told_own_ = own;
  }
  TileBattleUI& Open() {
    Tell();
    // The callback is the only thing that sets closed, so it shows that the screen itself has
    // ended.
    screen = GameUI::Instance().OpenNow<TileBattleUI>(WhenClosed{[this] { closed = true; }});
    Frames(3);
    return *screen;
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Frame(0.1f);
  }
  void Touch(int tile) {
    // The board's signal is raised directly with the tile's number, so no pointer position is
    // involved.
    screen->mapRect->touched(tile);
    Frames(3);
  }
  // What was asked of the server since the last time, by command.
  std::vector<int32_t> Sent() {
    std::vector<int32_t> commands;
    for (const Courier::Asked& one : courier.asked) commands.push_back(one.command);
    // Clearing the list makes each check stand for itself: a second call with nothing new in
    // between gives an empty list.
    courier.asked.clear();
    return commands;
  }
  template <class Dialog>
  Dialog* Shown() {
    return GameUI::Instance().GetObject().GetBelow<Dialog>();
  }
  template <class Dialog>
  void CloseShown() {
    Dialog* dialog = Shown<Dialog>();
    // A missing dialog is a failure here, so calling this also checks that the dialog was shown.
    ASSERT_NE(dialog, nullptr);
    dialog->Close();
    Frames(5);
  }

  int64_t now = 0;
  realm::TileMap map;
  realm::TileBattle own;
  Ref<TileBattleUI> screen;
  bool closed = false;

 private:
  realm::TileMap told_map_;
  realm::TileBattle told_own_;
};

using Commands = std::vector<int32_t>;

}  // namespace

TEST_F(TileWar, TheFigureGoesOneStepAndNeverIntoACamp) {
  Open();
  Touch(68);
  EXPECT_EQ(Sent(), (Commands{kTile})) << "a tile is looked at until the figure is selected";
  Touch(66);
  // No move is answered, and the figure stays selected all the same, so each further touch asks
  // for a move again.
  for (const int tile : {67, 53, 52, 54, 80}) {
    Touch(tile);
    EXPECT_EQ(Sent(), (Commands{kMove})) << tile;
  }
  // These are F1, G1 and G2, the camp in the corner. They are within one step, yet nothing is
  // sent.
  for (const int tile : {65, 78, 79}) {
    Touch(tile);
    EXPECT_TRUE(Sent().empty()) << tile;
  }
  // Tile 68 is two columns away. With the figure selected it brings a message, while the same
  // touch at the beginning asked to look at the tile.
  Touch(68);
  EXPECT_TRUE(Sent().empty());
  EXPECT_NE(Shown<MessageUI>(), nullptr);
}

TEST_F(TileWar, ABossesTileIsAttackedAlsoWhileHeIsAway) {
  constexpr int kBoss = 45;
  // The boss is on tile 45 and the figure to the left of him. His return lies 60 seconds ahead, so
  // he is away, and the touch must still ask for a move and not for a look.
  own.Position = kBoss - 1;
  map.BriefTiles[kBoss] = {.Id = kBoss, .Owner = 2, .BossReturnAt = static_cast<int32_t>(now) + 60};
  Open();
  Touch(own.Position);
  EXPECT_TRUE(screen->mapRect->arrowRight->IsActiveSelf());
  Touch(kBoss);
  EXPECT_EQ(Sent(), (Commands{kMove}));
}

TEST_F(TileWar, ArrowsPointWhereTheFigureCanGo) {
  TileBoard& board = *Open().mapRect;
  const auto arrows = [&] {
    std::string shown;
    const std::pair<char, Ref<Object>> all[] = {
        {'l', board.arrowLeft},    {'r', board.arrowRight},   {'u', board.arrowUp},
        {'d', board.arrowDown},    {'1', board.arrowLeftTop}, {'2', board.arrowRightTop},
        {'3', board.arrowLeftBot}, {'4', board.arrowRightBot}};
    for (const auto& [name, arrow] : all) {
      if (arrow->IsActiveSelf()) shown += name;
    }
    return shown;
  };
  // From 66 the arrows left, down and left below are missing because of the camp at 65, 78 and 79.
  // At 24, which is B12, the other corner's camp at 11, 12 and 25 takes away up, right and right
  // above. Tiles 0 and 90 are corners of the board and leave three ways each.
  for (const auto& [position, expected] :
       {std::pair(66, "ru124"), {24, "ld134"}, {0, "rd4"}, {90, "lu1"}}) {
    own.Position = position;
    Tell();
    Frames(1);
    EXPECT_EQ(arrows(), expected) << position;
  }
}

TEST_F(TileWar, WhoIsInAHurryPaysByWhatHeWaitsFor) {
  struct Case {
    int32_t last;
    int64_t died;
    const char *resource, *cash;
  };
  PlayerModel& player = PlayerModel::Instance();
  Fill(player.Price(), realm::Price{}, realm::Price{.Prices = {{13, 15}, {14, 10}}});
  realm::Game rich;
  rich.Cash = 15;
  rich.Resource.Gold = 50000;
  Fill(player.Game(), realm::Game{}, rich);
  // A lock that is still running turns a touch on a neighbouring tile into the dialog with prices
  // instead of a move.
  own.LockTo = now + 120;
  Open();
  Touch(66);
  // Moved, fought, and defeated 400 seconds after the beginning, or before it.
  for (const Case& one : {Case{1, 0, "5", "15"},
                          {2, 0, "10", "10"},
                          {0, now, "50,000", "15"},
                          {0, 1, "20,000", "5"}}) {
    own.LastAction = one.last;
    own.DiedAt = one.died;
    Tell();
    Touch(67);
    const auto* dialog = Shown<TileBattleSkipMoveUI>();
    ASSERT_NE(dialog, nullptr);
    EXPECT_EQ(dialog->costResource->Quanlity->Text(), one.resource);
    EXPECT_EQ(dialog->costCash->Quanlity->Text(), one.cash);
    EXPECT_EQ(dialog->objDefeated->IsActiveSelf(), one.last == 0);
    EXPECT_EQ(dialog->purse->resource, one.last == 0 ? resource::kGold : resource::kTurns);
    EXPECT_TRUE(Sent().empty());
    CloseShown<TileBattleSkipMoveUI>();
  }
  Touch(67);
  own.LockTo = now + 125;
  Tell();
  // The dialog was opened for a lock of 120 seconds and the lock is now 125, so confirming it must
  // not send anything.
  Shown<TileBattleSkipMoveUI>()->Confirm(false);
  EXPECT_TRUE(Sent().empty()) << "that was the price of another wait";
  Frames(5);
  Touch(67);
  // The clock passes the lock of 125 seconds. The dialog has to go by itself, and the move the
  // player wanted isn't made for him.
  clocks::Advance(130);
  Frames(20);
  EXPECT_EQ(Shown<TileBattleSkipMoveUI>(), nullptr) << "the wait is over";
  EXPECT_TRUE(Sent().empty()) << "nobody marches untold";
}

TEST_F(TileWar, ItemsAreAimedAtTheirOwnKindOfTile) {
  own.Position = 39;  // the first column
  // Tile 39 is D1. Plain arithmetic would make 38, 25 and 51 its neighbours, but they are C13, B13
  // and D13 at the far end of their rows. Only 40 is beside it, and 44 is too far.
  for (const int tile : {38, 40, 25, 51, 44}) {
    map.BriefTiles[tile].Owner = 2;
    map.BriefTiles[tile].NumOfWarrior = 1;
  }
  map.BriefTiles[27].Owner = 2;  // empty
  map.BriefTiles[50].Owner = 1;
  TileBattleItems& items = *Open().items;
  EXPECT_EQ(screen->mapRect->GetNeighbourEnemyCells(39), (TileBoard::Cells{40}))
      << "the board doesn't go round";

  items.UseItem(ChatDoc);
  // NhanSam needs no tile. Used while another item is in hand, it puts that one back and is not
  // spent itself.
  items.UseItem(NhanSam);
  EXPECT_FALSE(items.IsItemSelected());
  EXPECT_TRUE(Sent().empty()) << "what was in hand goes back, and nothing is used";

  items.UseItem(ChatDoc);
  // After this second choice an item is still in hand, unlike after NhanSam above.
  items.UseItem(DongHo);
  // Tile 44 is out of reach, and 27 is next to the figure but has no warriors. A wrong target
  // leaves the item in hand, so the loop goes on without choosing it again.
  for (const int tile : {44, 27}) {
    Touch(tile);
    EXPECT_TRUE(Sent().empty());
    EXPECT_EQ(Shown<MessageUI>()->textMessage->Text(), texts::ItemNoTarget());
    CloseShown<MessageUI>();
  }
  Touch(40);
  ASSERT_EQ(courier.asked.size(), 1u);
  EXPECT_EQ(courier.asked.front().command, kUseItem);
  EXPECT_TRUE(items.IsItemSelected()) << "until the server agrees";
  courier.Answer(realm::GiftResponse{});
  EXPECT_FALSE(items.IsItemSelected());
}

TEST_F(TileWar, ShoesCarryOverAWaitButNotOverADefeat) {
  map.BriefTiles[50].Owner = 1;
  own.LockTo = now + 60;
  own.LastAction = 1;
  TileBattleItems& items = *Open().items;
  items.UseItem(ThanHanh);
  // Tile 50 is far from 66 but belongs to the player's side, and the lock has 60 seconds left;
  // neither keeps the item from being used.
  Touch(50);
  EXPECT_EQ(Sent(), (Commands{kUseItem}));
  // With 0 the lock comes from a defeat. The item is still in hand, as the first use was never
  // answered, so the missing request is due to the defeat.
  own.LastAction = 0;
  Tell();
  Touch(50);
  EXPECT_TRUE(Sent().empty());
}

TEST_F(TileWar, BeforeItBeginsNothingMovesAndAfterItsEndItCloses) {
  map.StartAt = now + 20;
  Open();
  // The figure can't be selected before the start. That is why the touch on 67 after the countdown
  // asks to look at the tile and not to move.
  Touch(66);
  Touch(67);
  EXPECT_TRUE(Sent().empty());
  EXPECT_TRUE(screen->startingCountdown->GetObject().IsActive());
  clocks::Advance(30);
  Frames(20);
  EXPECT_FALSE(screen->startingCountdown->GetObject().IsActive());
  Touch(67);
  EXPECT_EQ(Sent(), (Commands{kTile}));
  EXPECT_FALSE(closed);
  // Together with the 30 seconds before, the clock stands at 630, past the end at 600.
  clocks::Advance(600);
  Frames(20);
  EXPECT_TRUE(closed);
}

TEST_F(TileWar, GoesOnAndEndsBehindAMessage) {
  Open();
  Touch(66);
  Touch(68);
  ASSERT_NE(Shown<MessageUI>(), nullptr);
  const std::string left = screen->remainingTime->Text();
  clocks::Advance(5);
  Frames(2);
  EXPECT_NE(screen->remainingTime->Text(), left);
  // The message is still open when the war ends, and it has to go together with the screen below
  // it.
  clocks::Advance(600);
  Frames(20);
  EXPECT_TRUE(closed);
  EXPECT_EQ(Shown<MessageUI>(), nullptr);
}

TEST_F(TileWar, WatchersSeeNoFigureAndCannotAct) {
  // The player has points and strength of 80, so the zeros below come from watching and not from
  // empty data.
  own.CongHuan = own.Strong = 80;
  own.ViewOnly = true;
  Open();
  EXPECT_FALSE(screen->mapRect->objCurrentPosition->IsActive());
  EXPECT_EQ(screen->battlePoints->Text(), "0/0");
  EXPECT_EQ(screen->battleStrength->Text(), "0/0");
  Touch(67);
  EXPECT_TRUE(Sent().empty());
  CloseShown<MessageUI>();
}

TEST_F(TileWar, TilesFollowTheNews) {
  map.BriefTiles[50] = {.Id = 50, .NumOfWarrior = 2};
  map.BriefTiles[45] = {.Id = 45, .BossReturnAt = static_cast<int32_t>(now) + 90};
  TileBoard& board = *Open().mapRect;
  // The pointer is null and never read; it only carries the type of cell to be counted.
  const auto count = [&]<class T>(T*) { return board.GetObject().GetAllBelow<T>().size(); };
  EXPECT_EQ(count(static_cast<TileBattleNPCCell*>(nullptr)), 1u);
  // With an owner the tile changes from one kind of cell to another, so the old cell must go as
  // the new one comes. Without an owner and warriors neither kind may remain.
  map.BriefTiles[50] = {.Id = 50, .Owner = 1, .MissionA = 2, .MissionB = 1, .NumOfWarrior = 3};
  Tell();
  Frames(2);
  EXPECT_EQ(count(static_cast<TileBattleNPCCell*>(nullptr)), 0u);
  ASSERT_EQ(count(static_cast<TileBattleOccupiedCell*>(nullptr)), 1u);
  EXPECT_EQ(board.GetObject().GetBelow<TileBattleOccupiedCell>()->numOccupied->Text(), "3");
  map.BriefTiles[50] = {.Id = 50};
  Tell();
  Frames(2);
  EXPECT_EQ(count(static_cast<TileBattleOccupiedCell*>(nullptr)), 0u) << "nobody's again";
  const auto bosses = board.GetObject().GetAllBelow<TileBattleBossCell>();
  const auto away =
      std::ranges::count_if(bosses, [](const auto* boss) { return boss->timerGroup->IsActive(); });
  // The news about tile 50 must not disturb the boss on 45, who was told to be away at the
  // beginning.
  EXPECT_EQ(away, 1);
}

TEST_F(TileWar, NumbersCanBeReadBesideArrowsAndOrders) {
  // Tile 34 is C9, away from the edges and the camps, so all eight tiles around it exist and carry
  // a number.
  constexpr int kHere = 34;
  constexpr float kApart = 22;  // half a sign and half a number
  own.Position = kHere;
  const TileBoard& board = *Open().mapRect;
  Touch(kHere);
  // Gives the middle of a part in the board's space, so that numbers and signs with different
  // parents can be measured against each other.
  const auto place = [&](const Object& part) {
    const Transform& own_place = part.Place();
    const Rect box = own_place.LocalRect();
    return board.GetObject().Place().FromWorld(own_place.ToWorld() *
                                               Vec2{box.x + box.w / 2, box.y + box.h / 2});
  };
  // Owner 2 makes occupied cells and owner 0 cells with the same 12 warriors but no owner, each
  // without and with an order. Numbers are gathered from both kinds, so there are always eight.
  for (const auto& [owner, order] : {std::pair(2, 0), {2, 1}, {0, 0}, {0, 1}}) {
    for (int tile = 0; tile < TileGrid::kTiles; ++tile) {
      if (tile == kHere || !TileGrid::IsWithinStep(kHere, tile)) continue;
      map.BriefTiles[tile] = {.Id = tile, .Owner = owner, .MissionA = order, .NumOfWarrior = 12};
    }
    Tell();
    Frames(2);
    std::vector<const Object*> numbers, signs;
    for (const auto* cell : board.GetObject().GetAllBelow<TileBattleOccupiedCell>()) {
      numbers.push_back(&cell->numOccupied->GetObject());
    }
    for (const auto* cell : board.GetObject().GetAllBelow<TileBattleNPCCell>()) {
      numbers.push_back(&cell->npcCount->GetObject());
    }
    for (const Object* all : {board.objAnimArrows.Get(), board.orderMark->GetObject().Parent()}) {
      for (const auto* sign : all->GetAllBelow<ui::Image>()) signs.push_back(&sign->GetObject());
    }
    EXPECT_EQ(numbers.size(), 8u);
    for (const Object* number : numbers) {
      for (const Object* sign : signs) {
        const Vec2 apart = place(*number) - place(*sign);
        // It is enough to be more than 22 apart in one direction, because boxes clear of each
        // other sideways or upwards don't overlap.
        EXPECT_GT(std::max(std::abs(apart.x), std::abs(apart.y)), kApart)
            << "owner " << owner << ", order " << order;
      }
    }
  }
}

// His tile is nobody's, and no hole in the land of those around him.
TEST_F(TileWar, ABossStandsInTheLandAroundHim) {
  // The tiles above, left of, right of and below the boss, in the order in which the owners are
  // listed in the cases.
  constexpr int32_t kBoss = 45, kBeside[] = {32, 44, 46, 58};
  const TileBoard& board = *Open().mapRect;
  const auto bosses = board.GetObject().GetAllBelow<TileBattleBossCell>();
  // The cell is found by its place on the board. It is looked up once and used in every case, so
  // boss cells must last while the owners around them change.
  const auto boss = std::ranges::find_if(bosses, [](const auto* one) {
    return one->GetObject().Place().AnchoredPosition() == TileGrid::CellPlace(kBoss);
  });
  ASSERT_NE(boss, bosses.end());
  // Three of side 1 against one of side 2 give the player's land, and two against one the enemy's,
  // as does two against two. A single owned neighbour gives no land at all.
  constexpr struct {
    int32_t owners[4];
    const char* land;
  } kCases[] = {{{1, 2, 1, 1}, "LMC_PlayerTile"},
                {{1, 2, 2, 0}, "LMC_EnemyTile"},
                {{1, 2, 2, 1}, "LMC_EnemyTile"},
                {{1, 3, 1, 1}, "LMC_PlayerTile"},
                {{1, 0, 0, 0}, nullptr}};
  for (const auto& [owners, land] : kCases) {
    for (size_t i = 0; i < std::size(kBeside); ++i) map.BriefTiles[kBeside[i]].Owner = owners[i];
    Tell();
    Frames(2);
    EXPECT_EQ((*boss)->land->GetObject().IsActive(), land != nullptr);
    if (land) EXPECT_EQ((*boss)->land->GetSprite(), draw::FindSprite(land));
  }
}

TEST_F(TileWar, ABossWhoFallsWhileHeIsLookedAtIsSeenToBeAway) {
  constexpr int kBoss = 45;
  Open();
  Touch(kBoss);
  courier.Answer(realm::TdcGetTileResponse{
      .TileData = realm::Blob(
          realm::Tile{.Id = kBoss, .CurNpcStrong = 600, .MaxNpcStrong = 900, .ExcelId = kBoss})});
  Frames(3);
  const auto* page = Shown<TileBattleBossUI>();
  ASSERT_NE(page, nullptr);
  const auto expect = [&](const char* strength, bool away) {
    EXPECT_EQ(page->strength->Text(), strength);
    EXPECT_EQ(page->timerGroup->IsActive(), away);
    EXPECT_EQ(page->objHasReturned->IsActive(), !away);
  };
  expect("600/900", false);
  // Only the map is told; the open page gets no second answer. It has to take the boss's absence
  // from there and show 0 of 900 instead of the 600 it was opened with.
  map.BriefTiles[kBoss] = {.Id = kBoss, .BossReturnAt = static_cast<int32_t>(now) + 30};
  Tell();
  clocks::Advance(1);
  Frames(20);
  expect("0/900", true);
  // The clock is now past his return at 30 seconds, and he comes back with his full strength.
  clocks::Advance(31);
  Frames(20);
  expect("900/900", false);
}

// A mission stays what it was when the server refuses another.
TEST_F(TileWar, OnlyLeadersGiveMissions) {
  for (const int32_t title : {1, 3}) {
    own.Title = title;
    Open();
    Touch(67);
    courier.Answer(realm::TdcGetTileResponse{
        .TileData =
            realm::Blob(realm::Tile{.Id = 67, .OwnerId = 1, .MissionA = 2, .ExcelId = 67})});
    Frames(3);
    auto* dialog = Shown<TileBattlePlayerUI>();
    ASSERT_NE(dialog, nullptr);
    EXPECT_EQ(dialog->tileName->Text(), "(F3)");
    // The tile's mission 2 stands at place 1 of the list. Title 1 may change it, title 3 only sees
    // it.
    EXPECT_EQ(dialog->filterMission->Value(), 1);
    EXPECT_EQ(dialog->filterMission->IsInteractable(), title == 1);
    if (title == 1) {
      dialog->filterMission->SetValue(3);
      ASSERT_EQ(courier.asked.front().command, kMission);
      courier.Refuse();
      // The choice of 3 is taken back once the server refuses, so the list doesn't show a mission
      // that was never given.
      EXPECT_EQ(dialog->filterMission->Value(), 1);
    }
    CloseShown<TileBattlePlayerUI>();
    screen->Close();
    Frames(2);
  }
}

TEST_F(TileWar, WhatNoTableKnowsIsShownAllTheSame) {
  constexpr int32_t kUnknown = 999'999;
  own.Position = own.Title = kUnknown;
  // The same unknown number serves as item, delay and purchase, so that the shop and the item bar
  // come across it too.
  own.Items[kUnknown] = own.UseItemsDelay[kUnknown] = own.BoughtItems[kUnknown] = 1;
  map.BriefTiles[kUnknown] = {.Id = kUnknown};
  map.BriefTiles[50] = {.Id = 50, .Owner = kUnknown, .MissionA = kUnknown, .NumOfWarrior = -1};
  for (const int32_t code : {1, 2, 5, kUnknown}) {
    map.Logs[code] = {.Id = code,
                      .Pos = kUnknown,
                      .AttackTeam = kOwnGuild,
                      .AttackTitle = kUnknown,
                      .DefendTitle = kUnknown,
                      .ItemId = kUnknown,
                      .AttackText = code};
  }
  // Lines logged so far are taken out first; what is read at the end then comes from this test's
  // own screens.
  logging::TakeRecent();
  Open();
  screen->ShowLog();
  Frames(3);
  CloseShown<TileBattleLogUI>();
  screen->ShowShop();
  Frames(3);
  CloseShown<TileBattleShopUI>();
  // Each owner may bring up a different dialog, and CloseShown finds it by the type TileDialog.
  // The unknown owner must bring up one too.
  for (const int32_t owner : {0, 1, 2, kUnknown}) {
    Touch(50);
    courier.Answer(
        realm::TdcGetTileResponse{.TileData = realm::Blob(realm::Tile{.Id = 50,
                                                                      .OwnerId = owner,
                                                                      .MissionA = kUnknown,
                                                                      .ListWarriorName = {"Lê"},
                                                                      .ListWarlordId = {kUnknown},
                                                                      .ExcelId = kUnknown})});
    Frames(3);
    CloseShown<TileDialog>();
  }
  for (const logging::Line& line : logging::TakeRecent()) {
    // Showing unknown values may leave lesser lines in the log, but no errors.
    EXPECT_NE(line.level, logging::Level::Error) << line.text;
  }
}

// --- Before the war ---

TEST_F(TileWar, TheLobbyKnowsWhenOneMayEnter) {
  PlayerModel& player = PlayerModel::Instance();
  // Both lists go by room number and entry 0 belongs to no room: room 1 has 120 members and starts
  // in 60 seconds, room 2 has 40 and starts in two hours.
  live::ThanhDam(player).TDCMatchInfo.Sync({0, 120, 40}, {now - 86400, now + 60, now + 7200});
  own.RoomId = 1;
  Tell();
  auto* lobby = GameUI::Instance().OpenNow<ThanhDamWarUI>();
  Frames(3);
  EXPECT_TRUE(lobby->warMatches[1]->GetObject().IsActive());
  EXPECT_FALSE(lobby->warMatches[2]->GetObject().IsActive());
  EXPECT_EQ(lobby->warMatches[0]->time->GetColor(), (Color{0, 255, 0, 255})) << "though it is full";
  EXPECT_EQ(lobby->actionName->Text(), "Chưa bắt đầu");
  // One second after room 1's start one may enter. After another 1800 seconds the gate is closed,
  // and changed() is raised by hand so that the lobby looks again.
  clocks::Advance(61);
  Frames(20);
  EXPECT_EQ(lobby->actionName->Text(), "Vào trận");
  clocks::Advance(1800);
  live::ThanhDam(player).TDCMatchInfo.changed();
  Frames(2);
  EXPECT_EQ(lobby->actionName->Text(), "Đã đóng cổng");
}

TEST_F(TileWar, ARoomIsTakenByItsPlaceInTheList) {
  TDCMatchesData& rooms = live::ThanhDam().TDCMatchInfo;
  rooms.Sync({0, 120, 40}, {now - 86400, now + 60, now + 7200});
  Ref<TDCRegisterRoomUI> choice = GameUI::Instance().OpenNow<TDCRegisterRoomUI>();
  Frames(3);
  // The first place in the list is room 1, which has 120 of 120 members, so a message appears and
  // no request goes out.
  choice->Register();
  Frames(3);
  EXPECT_TRUE(courier.asked.empty()) << "it is full";
  CloseShown<MessageUI>();
  choice->filterRoom->SetValue(1);
  // The count changes while the dialog is open, and the chosen room must show 41 at once.
  rooms.Sync({0, 120, 41}, {now - 86400, now + 60, now + 7200});
  Frames(2);
  EXPECT_EQ(choice->joinedMembers->Text(), "41/120");
  choice->Register();
  ASSERT_EQ(courier.asked.size(), 1u);
  courier.Refuse();
  // The Ref turns false when the dialog is gone, so it tells that a refusal keeps the dialog open
  // and an agreement closes it.
  EXPECT_TRUE(choice) << "for another try";
  choice->Register();
  courier.Agree();
  Frames(5);
  EXPECT_FALSE(choice);
}

TEST_F(TileWar, WhoRegistersForAWarThatRunsGoesStraightThere) {
  // Room 1 began a minute ago, room 2 begins in ten. So the first place offers to enter and the
  // second only to sign up.
  live::ThanhDam().TDCMatchInfo.Sync({0, 20, 40}, {now - 86400, now - 60, now + 600});
  std::vector<int32_t> entered;
  for (const int room : {0, 1}) {
    Ref<TDCRegisterRoomUI> choice = GameUI::Instance().OpenNow<TDCRegisterRoomUI>(
        [&entered](int32_t there) { entered.push_back(there); });
    Frames(3);
    choice->filterRoom->SetValue(room);
    EXPECT_EQ(choice->actionName->Text(), room == 0 ? "Vào trận" : "Ghi danh");
    choice->Register();
    courier.Agree();
    Frames(5);
    EXPECT_FALSE(choice);
  }
  // Only the running room calls back, and it passes the room's number 1, not its place 0 in the
  // list.
  EXPECT_EQ(entered, std::vector<int32_t>{1});
}

// --- The chronicle and the notices ---

TEST_F(TileWar, TilesAreNamedByRowAndColumn) {
  // Tile 28 is two full rows of 13 and 2 more, hence row C, column 3. Numbers outside the board
  // give a question mark.
  const std::pair<int32_t, const char*> cases[] = {
      {0, "A1"}, {28, "C3"}, {90, "G13"}, {-1, "?"}, {200, "?"}};
  for (const auto& [tile, name] : cases) EXPECT_EQ(UIHelper::TileBattleCell(tile), name);
}

TEST_F(TileWar, EachSideReadsItsOwnPartOfTheChronicle) {
  struct Case {
    int32_t attack, defend, item;
    const char *own, *other;  // how the lines begin
  };
  // The attacker's side reads the line chosen by the first code, the defender's the one chosen by
  // the second. In the last case neither code has a line for its side, so both texts are empty.
  const Case cases[] = {
      {1, 4, 0, "<color=gain><b>Đô thống Lê</b>", "<color=short>Mạc (+0 công) thua trận"},
      {2, 3, 0, "<color=short>Lê (+0 công) thua", "<color=gain><b>Chưởng cơ Mạc</b>"},
      {5, 6, ChatDoc, "<color=gain><b>Lê</b> (+0 công) dùng Lá ngón",
       "<color=short><b>Mạc</b> trúng"},
      {3, 1, 0, "", ""},
  };
  for (const Case& one : cases) {
    const auto line = Shared<models::TileBattleLog>::Make();
    Fill(*line, realm::TileBattleLog{},
         realm::TileBattleLog{.AttackTeam = kOwnGuild,
                              .AttackTitle = 1,
                              .AttackName = "Lê",
                              .DefendTitle = 2,
                              .DefendName = "Mạc",
                              .ItemId = one.item,
                              .AttackText = one.attack,
                              .DefendText = one.defend});
    const std::string own_text = UIHelper::TileBattleLogText(kOwnGuild, *line);
    const std::string other_text = UIHelper::TileBattleLogText(kOther, *line);
    // Every string starts with an empty one, so the second half is needed to check that a text
    // expected to be empty really is.
    EXPECT_TRUE(own_text.starts_with(one.own) && own_text.empty() == !*one.own) << own_text;
    EXPECT_TRUE(other_text.starts_with(one.other) && other_text.empty() == !*one.other)
        << other_text;
  }
}

TEST_F(TileWar, NoticesFollowEachOther) {
  struct Queue : ITileBattleNotifyMsgDataSource {
    std::deque<std::string> texts{"một", "hai"};
    // The count returned is what remains after the message was taken: the first call gives một and
    // 1, the second hai and 0. A count of 0 can therefore still come with a message.
    size_t PopBattleNotifyMsg(std::string& msg) override {
      msg.clear();
      if (texts.empty()) return 0;
      msg = texts.front();
      texts.pop_front();
      return texts.size();
    }
  } queue;
  auto& bar =
      *view::Instantiate("UI/TileBattleNotifyMsg", world.Root())->Get<TileBattleNotifyMsg>();
  bar.SetDataSource(&queue);
  Frames(8);
  EXPECT_EQ(bar.messageNofity->Text(), "một");
  EXPECT_EQ(bar.groupBroadcast->alpha, 1);
  // The first notice has been up for 0.8 seconds; 1.3 more carry it through its time and fade to
  // the second. After 2.5 more with nothing left, the bar has faded out.
  Frames(13);
  EXPECT_EQ(bar.messageNofity->Text(), "hai") << "after a second and the fade";
  Frames(25);
  EXPECT_EQ(bar.groupBroadcast->alpha, 0);

  Whereabouts::Instance().Enter(Whereabouts::Battle);
  queue.texts = {"ba"};
  // Six seconds are longer than both earlier notices took together, so a notice shown during the
  // battle would be gone by the time the player is back.
  Frames(60);
  Whereabouts::Instance().Enter(Whereabouts::Lands);
  Frames(8);
  EXPECT_EQ(bar.messageNofity->Text(), "ba") << "it waits while nobody can see it";
  EXPECT_EQ(bar.groupBroadcast->alpha, 1);
}
