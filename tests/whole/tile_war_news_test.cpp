/*
 * Follows the tile war through a whole client and a local realm: its map, its news, its items, its
 * orders and its battles. A player usually registers for a room, waits until his own data names it
 * and then enters, which fills live::ThanhDam() with the map and the news that the checks read.
 * The war goes on by itself meanwhile, so tests poll in short steps and stop at the latest when it
 * ends. Where chance decides who is struck or beaten, they repeat their move until it happens.
 */
#include <gtest/gtest.h>

#include <map>

#include "app/launch_player.h"
#include "battle/script_file.h"
#include "calls/tile_war.h"
#include "data/live/thanh_dam.h"
#include "data/player/chat_store.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/broadcast_server_msg_bar.h"
#include "messages/tile_war.h"
#include "models/tile_war.h"
#include "platform/ui/input.h"
#include "platform/view/look.h"
#include "session/requests/events.h"
#include "wars/thanhdam/tile_grid.h"
#include "wars/tiles/notify_msg.h"
#include "whole/weak_army.h"

// Several wars run at once, and their scores only grow: one that falls is another war's.
TEST(TileWarNews, IsOfTheWarOnShow) {
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // Comes back to the first room, so that news of the war left in between would show as well.
  for (const int32_t room : {5, 6, 5}) {
    bool told = false;
    NET_ViewTDCMap(room, 0, [&told](bool success) { told = success; }, true);
    ASSERT_TRUE(player.RunUntil([&told] { return told; }));
    // Taken anew after each reply, because another room may have brought another map.
    const models::TileMap& map = *live::ThanhDam().MapTDC;
    const int32_t opened = map.TeamACongHuan() + map.TeamBCongHuan();
    for (int32_t score = opened, second = 0; second < 30; ++second) {
      player.Run(1);
      const int32_t now = map.TeamACongHuan() + map.TeamBCongHuan();
      // If a score of 400 were followed by news from a war that stands at 250, the sum would fall
      // and give the mix-up away.
      ASSERT_GE(now, score) << "room " << room;
      score = now;
    }
    EXPECT_GT(map.TeamACongHuan() + map.TeamBCongHuan(), opened) << "it goes on";
  }
}

// A tile that was looked at before is shown with those who stand there now, also when nobody does.
TEST(TileWarNews, ForgetsWhoHasLeftATile) {
  constexpr int32_t kRoom = 5;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // Keeps each tile from the first pass, as a client does that has looked at it before.
  std::map<int32_t, Shared<models::Tile>> seen;
  int32_t left = 0;
  // The second pass comes a minute later, when some of the warriors have moved on.
  for (const float later : {0, 60}) {
    player.Run(later);
    for (int32_t tile = 0; tile < 91; ++tile) {
      bool told = false;
      NET_TileBattleGetTile(kRoom, tile, 0, [&](const auto& reply) {
        told = true;
        const bool first = !seen.contains(tile);
        if (first) seen[tile] = Shared<models::Tile>::Make();
        models::Tile& known = *seen[tile];
        const int32_t before = known.NumOfWarrior();
        // The same reply goes into the remembered tile and into an empty one. Both must then
        // agree; a remembered one that kept its old warriors would count more.
        known.Sync(reply->TileData, nullptr);
        models::Tile now;
        now.Sync(reply->TileData, nullptr);
        EXPECT_EQ(known.NumOfWarrior(), now.NumOfWarrior()) << tile;
        EXPECT_GE(now.CurNpcStrong(), 0) << "a boss who was beaten, on " << tile;
        EXPECT_EQ(known.ListWarriorName().size(), now.ListWarriorName().size()) << tile;
        // Counts the case this is about: a tile with two warriors at the first look and none at
        // the second adds one.
        left += before > 0 && now.NumOfWarrior() == 0 ? 1 : 0;
      });
      ASSERT_TRUE(player.RunUntil([&told] { return told; }));
    }
  }
  // If nobody had left a tile, the comparisons above would not have tried it.
  EXPECT_GT(left, 0);
}

// What comes while the player watches a battle, and is outdated when he has left it.
TEST(TileWarNews, OfAVictoryIsOverWithTheDefeatAfterIt) {
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  bool told = false;
  NET_ViewTDCMap(5, 0, [&told](bool success) { told = success; }, true);
  ASSERT_TRUE(player.RunUntil([&told] { return told; }));
  const GameFlow& game = GameFlow::Instance();
  EnterFromHome(GameFlow::ThanhDamWar);
  ASSERT_TRUE(player.RunUntil([&game] { return game.CurrentState() == GameFlow::ThanhDamWar; }));
  player.Run(2);
  // Looked up once and used across both battles, so the banner has to outlive the changes of
  // state.
  const auto* banner = player.TheWorld().Find<TileBattleNotifyMsg>();
  ASSERT_NE(banner, nullptr);

  // Watches the banner for up to ten seconds, in steps of a tenth, because a text may stand there
  // only for a while.
  const auto says = [&](const std::string& text) {
    for (int i = 0; i < 100; ++i) {
      player.Run(0.1);
      if (banner->messageNofity->Text() == text) return true;
    }
    return false;
  };
  // First a defeat follows the victory, and the victory must not be shown afterwards; then nothing
  // follows, and it must. The two texts differ so that one left from the first round cannot pass
  // for the second.
  for (const bool beaten : {true, false}) {
    const std::string victory = beaten ? "Quân ngài thắng một." : "Quân ngài thắng hai.";
    ShowBattle(battle::ReadScript("camp"), false);
    ASSERT_TRUE(player.RunUntil([&game] { return game.CurrentState() == GameFlow::Battle; }));
    player.Run(1);
    // Pushed during the battle, when the banner's screen is not the one on show.
    realm.Tell(fmt::format(R"(push 155 TdcEventNotifyResponse {{"Msg": "{}"}})", victory));
    player.Run(6);
    if (beaten) {
      realm.Tell(R"(push 155 TdcEventNotifyResponse {"Msg": "Mạc đánh tan quân ngài ở ô D4."})");
    }
    player.Run(1);
    ui::Input::Instance().PressKey(ui::Key::Back);
    ASSERT_TRUE(player.RunUntil([&game] { return game.CurrentState() == GameFlow::ThanhDamWar; }));
    // In the first round this takes the full ten seconds, since only then is it certain that the
    // text did not come.
    EXPECT_EQ(says(victory), !beaten);
  }
}

// Whoever was there hears how it ended: who is still to be told of a blow, and who had the realm
// closed.
TEST(TileWarNews, IsOfItsEnd) {
  constexpr float kLater = 1000;
  // Not const like the other realms here, because it is restarted below.
  LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  // Counts the letters by their sender's name, so that other mail does not disturb the result.
  const auto letters = [] {
    int told = 0;
    for (const auto& [id, letter] : Player().Inbox().Inbox_()) {
      if (letter.SenderName() == "Trận Thanh Đàm") ++told;
    }
    return told;
  };
  const auto own = [] { return Player().Battle().Tdc().RoomId(); };
  // In the first case only the player is away when the war ends; in the second the realm is
  // restarted too.
  for (const auto& [room, closes] : {std::pair(5, false), {1, true}}) {
    ASSERT_EQ(player.Play(), "castle");
    NET_TDCRegister(room);
    ASSERT_TRUE(player.RunUntil([&] { return own() == room; }));
    bool enters = false;
    NET_Get_TDCMap(room, 0, [&enters](bool success) { enters = success; }, true);
    ASSERT_TRUE(player.RunUntil([&enters] { return enters; }));
    // Counted after he has entered, so that the difference is the letter about the end alone.
    const int before = letters();
    if (closes) {
      realm.Restart();
      // The restarted realm gives its server list anew, and the client must have it before it logs
      // in again.
      ClientSettings::Instance().ServerListAPI = realm.ServerList();
    }
    player.Sleep(kLater);  // within the second after which he is told what has happened
    if (closes) player.Start();
    EXPECT_EQ(player.Play(), "castle");
    // Room 0 means that he belongs to no war any more.
    EXPECT_TRUE(player.RunUntil([&own] { return own() == 0; }));
    // Exactly one more: neither a lost letter nor one sent twice passes.
    EXPECT_EQ(letters(), before + 1) << room;
  }
}

// Whoever leaps to a tile on which he is beaten at once has his item back.
TEST(TileWarNews, IsOfItemsThatCameTooLate) {
  constexpr int32_t kRoom = 6, kLeap = 62, kHad = 999;  // the war that goes on longest
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::TileBattle& own = Player().Battle().Tdc();
  NET_TDCRegister(kRoom);
  ASSERT_TRUE(player.RunUntil([&] { return own.RoomId() == kRoom; }));
  // Used again after he has left, as entering is what brings him the map and the news.
  const auto enters = [&player] {
    return player.Ask([](const auto& told) { NET_Get_TDCMap(kRoom, 0, told, true); });
  };
  ASSERT_TRUE(enters());
  // A weak army makes it likely that he is beaten right where he lands.
  ASSERT_TRUE(player.Ask(
      [&own](const auto& told) { NET_SetupTileBattleForce(kRoom, WeakArmy(own), told); }));
  // Who comes back is given another.
  const auto map = []() -> const models::TileMap& { return *live::ThanhDam().MapTDC; };
  const int64_t ends = map().StopAt();
  // Sides are numbered 1 and 2, so 3 - side is the enemy: 3 - 1 = 2 and 3 - 2 = 1.
  const int32_t side = own.Team() == map().TeamAId() ? 1 : 2;
  // Finds a tile of his own side with nobody on it, next to one that the enemy holds with
  // warriors. It gives -1 when there is none at the moment, and the caller then waits for the next
  // try.
  const auto in_danger = [&] {
    for (const auto& [id, tile] : map().BriefTiles()) {
      if (tile.Owner() != side || tile.NumOfWarrior() > 0) continue;
      for (const auto& [other, near] : map().BriefTiles()) {
        const bool held = near.Owner() == 3 - side && near.NumOfWarrior() > 0;
        if (held && TileGrid::IsWithinStep(id, other)) return id;
      }
    }
    return -1;
  };
  const auto given_back = [] {
    return std::ranges::count_if(live::ThanhDam().TDCNofityMsgs, [](const std::string& news) {
      return news.find("đã trả lại") != std::string::npos;
    });
  };
  const std::string me = Player().Index().UserId();
  realm.Tell(fmt::format(R"(player {} {{"Battle": {{"Tdc": {{"Items": {{"{}": {}}}}}}}}})", me,
                         kLeap, kHad));
  int32_t used = 0;
  const auto leap = [&] {
    // Sets the item's delay to 0 before each leap, or he would have to wait between the tries.
    realm.Tell(fmt::format(R"(player {} {{"Battle": {{"Tdc": {{"UseItemsDelay": {{"{}": 0}}}}}}}})",
                           me, kLeap));
    if (const int32_t tile = in_danger(); tile >= 0) {
      // Counts only leaps that the realm has confirmed, since a refused one costs no item.
      NET_TileBattleUseItem(kLeap, {tile}, [&used](bool success) { used += success ? 1 : 0; });
    }
  };
  // It depends on the enemy whether a leap comes too late, so he leaps every three seconds until
  // one is given back or the war is over.
  while (given_back() == 0 && ServerNow() < ends) {
    leap();
    player.Run(3);
  }
  EXPECT_GT(given_back(), 0);
  // With 4 leaps made and 1 given back he must have 999 - 4 + 1 = 996.
  EXPECT_TRUE(
      player.RunUntil([&] { return own.Items().ValueOr(kLeap, 0) == kHad - used + given_back(); }));

  // Who has left the war hears in his castle that he was beaten.
  const auto hears = [] {
    // There may be no bar at all while nothing is announced.
    const auto* bar = BroadcastServerMsgBar::Shown();
    return bar != nullptr && bar->messageRunner->Text().starts_with("Trận Thanh Đàm: ");
  };
  // He stops listening to the war, leaps once more and waits up to 20 seconds for the news in his
  // castle. If none comes he enters again, which also renews the map from which the next leap
  // takes its tile.
  while (!hears() && ServerNow() < ends) {
    NET_ListenUISync(LiveScreen::ThanhDamWar, false);
    player.Run(1);
    leap();
    for (int second = 0; second < 20 && !hears(); ++second) player.Run(1);
    if (!hears()) ASSERT_TRUE(enters());
  }
  EXPECT_TRUE(hears());
  ASSERT_TRUE(enters());
  EXPECT_TRUE(player.RunUntil([] {
    return std::ranges::any_of(live::ThanhDam().TDCNofityMsgs, [](const std::string& news) {
      // The sentence about his absence itself contains the first words, so they must also stand
      // before it. Without that sentence its find gives npos, which is greater than any place
      // found.
      return news.find("quân ngài") < news.find(". Lúc ngài vắng, quân ngài lập ");
    });
  }));
  // He may have left again before he read it.
  NET_ListenUISync(LiveScreen::ThanhDamWar, false);
  ASSERT_TRUE(enters());
  EXPECT_TRUE(player.RunUntil([] {
    return std::ranges::any_of(live::ThanhDam().TDCNofityMsgs, [](const std::string& news) {
      return news.find("quân ngài") != std::string::npos &&
             news.find(" đánh tan") != std::string::npos;
    });
  }));
}

// Whoever is struck while he waits after a fight of his own hears of it at once.
TEST(TileWarNews, IsOfABlow) {
  constexpr int32_t kRoom = 5;
  constexpr int64_t kStays = 45;  // just after a victory he is left in peace
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::TileBattle& own = Player().Battle().Tdc();
  auto& news = live::ThanhDam().TDCNofityMsgs;
  NET_TDCRegister(kRoom);
  ASSERT_TRUE(player.RunUntil([&] { return own.RoomId() == kRoom; }));
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_Get_TDCMap(kRoom, 0, told, true); }));
  const models::TileMap& map = *live::ThanhDam().MapTDC;
  const int32_t side = own.Team() == map.TeamAId() ? 1 : 2;
  // Prefers a tile held by the enemy within one step. Otherwise it gives the next tile on a fixed
  // way, opposite for the two sides, so that he comes nearer to a fight with every move.
  const auto enemy_beside = [&] {
    for (const auto& [id, tile] : map.BriefTiles()) {
      const bool held = tile.Owner() == 3 - side && tile.NumOfWarrior() > 0;
      if (held && TileGrid::IsValidCellId(id, true) && TileGrid::IsWithinStep(own.Position(), id)) {
        return id;
      }
    }
    return TileGrid::Beside(own.Position(), side == 1 ? 1 : -1, side == 1 ? -1 : 1);
  };
  bool struck = false;
  for (int64_t goes_at = 0, ends = map.StopAt(); !struck && ServerNow() < ends;) {
    // He moves when his stay is over and the lock has been past for a second; goes_at starts at 0,
    // so the first move waits for the lock alone.
    if (ServerNow() >= std::max(goes_at, own.LockTo() + 1)) {
      NET_TileBattleMoveTile(kRoom, enemy_beside(), false, 0, [](const auto&) {});
      player.Run(3);
      // Drops the news of his own fight, so that the check below can only find what came after it.
      news.clear();
      if (own.LockTo() < ServerNow()) continue;  // refused, or the fight is yet to be told
      goes_at = ServerNow() + kStays;
    }
    const int32_t before = own.Strong(), place = own.Position();
    player.Run(1);
    // Less strength on the same tile means a blow: 500 and then 420 counts, while a changed place
    // or an equal strength does not.
    if (own.Position() != place || own.Strong() >= before) continue;
    struck = true;
    // Gives the news a second to follow the loss, which is as late as "at once" allows.
    player.Run(1);
    EXPECT_TRUE(std::ranges::any_of(
        news, [](const std::string& each) { return each.starts_with("Địch đánh quân ngài"); }))
        << before << " -> " << own.Strong();
  }
  EXPECT_TRUE(struck);
}

// Its room still names it for a moment, until everybody has heard.
TEST(TileWarNews, IsOfNoWarThatIsOver) {
  constexpr int32_t kRoom = 5, kTold = 4;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto opens = [&player] {
    bool told = false;
    NET_ViewTDCMap(kRoom, 0, [&told](bool success) { told = success; }, true);
    // A message also ends the wait, because a refusal does not call back with success.
    player.RunUntil([&told] { return told || LaunchPlayer::Message() != nullptr; });
    return told;
  };
  // Shows that the room can be opened while the war runs; without it the refusal at the end could
  // have another cause.
  ASSERT_TRUE(opens());
  const int64_t end = live::ThanhDam().MapTDC->StopAt();
  player.Sleep(static_cast<float>(end - ServerNow()));
  // Waits until the few seconds are over in which the room may still name the finished war.
  ASSERT_TRUE(player.RunUntil([end] { return ServerNow() >= end + kTold; }));
  EXPECT_FALSE(opens());
}

// Registers, enters and waits for the chat, in this order: the && starts a step only when the one
// before has succeeded. It returns false at the first that does not.
static bool Enter(LaunchPlayer& player, int32_t room) {
  NET_TDCRegister(room);
  return player.RunUntil([room] { return Player().Battle().Tdc().RoomId() == room; }) &&
         player.Ask([room](const auto& told) { NET_Get_TDCMap(room, 0, told, true); }) &&
         player.RunUntil([] { return GameFlow::Instance().Net().Chat().IsConnected(); });
}

// Those who fight beside him go where he sends them, and hold it.
TEST(TileWar, ObeysItsLeaders) {
  constexpr int32_t kRoom = 5, kAttack = 1;
  constexpr float kSoon = 90, kHolds = 40;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  NET_TDCRegister(kRoom);
  ASSERT_TRUE(player.RunUntil([] { return Player().Battle().Tdc().RoomId() == kRoom; }));
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_Get_TDCMap(kRoom, 0, told, true); }));
  const models::TileMap& map = *live::ThanhDam().MapTDC;
  const int32_t side = Player().Battle().Tdc().Team() == map.TeamAId() ? 1 : 2;
  const int32_t camp = side == 1 ? TileGrid::TILE_BASE_A : TileGrid::TILE_BASE_B;
  // Who passes there by himself soon goes on.
  const int32_t post = TileGrid::Beside(camp, 0, side == 1 ? 1 : -1);
  const auto held = [&] {
    const auto& tile = map.BriefTiles()[post];
    return tile.Owner() == side && tile.NumOfWarrior() > 0;
  };
  const auto order = [&] { NET_TileBattleMakeMission(kRoom, kAttack, post, [](const auto&) {}); };
  order();
  // Gives them up to 90 seconds to arrive. If nobody comes, the first turn of the next loop fails
  // with "after 0 s".
  for (float waited = 0; waited < kSoon && !held(); ++waited) player.Run(1);
  for (float holds = 0; holds < kHolds; ++holds) {
    // Asked anew each second, so that a short gap in the 40 seconds is noticed too.
    ASSERT_TRUE(held()) << "after " << holds << " s";
    player.Run(1);
  }
  // Gives the same order once more, now that the post is held, and expects the news that his own
  // men are there.
  order();
  EXPECT_TRUE(player.RunUntil([] {
    return std::ranges::any_of(live::ThanhDam().TDCNofityMsgs, [](const std::string& news) {
      return news.find("đang có quân mình") != std::string::npos;
    });
  })) << "nobody else comes";
}

using Men = std::map<int32_t, int32_t>;  // by their places
// The member function to read is passed in, so that those deployed in one battle can be compared
// with those alive after another, place by place.
static Men Count(const auto& army, int32_t (models::Troop::*counted)() const) {
  Men men;
  for (const auto& [role, troop] : army) men[role] = (troop.*counted)();
  return men;
}

// Whoever still stands at the end of a battle begins the next one, on both sides.
TEST(TileWar, GoesOnWithWhomABattleHasLeft) {
  constexpr int32_t kRoom = 5, kLeap = 62, kBosses[] = {18, 72};
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(Enter(player, kRoom));
  const models::TileBattle& own = Player().Battle().Tdc();
  const models::TileMap& map = *live::ThanhDam().MapTDC;
  const int32_t side = own.Team() == map.TeamAId() ? 1 : 2;
  int32_t compared = 0;
  // Does nothing when he already stands beside the boss. Otherwise it gives him the item without a
  // delay and leaps to a tile of his own side next to the boss; if his side has none there, he
  // stays where he is.
  const auto leap_beside = [&](int32_t boss) {
    if (TileGrid::IsWithinStep(own.Position(), boss)) return;
    realm.Tell(fmt::format(
        R"(player {} {{"Battle": {{"Tdc": {{"Items": {{"{}": 9}}, "UseItemsDelay": {{"{}": 0}}}}}}}})",
        Player().Index().UserId(), kLeap, kLeap));
    for (const auto& [id, tile] : map.BriefTiles()) {
      if (tile.Owner() != side || id == boss || !TileGrid::IsWithinStep(id, boss)) continue;
      return NET_TileBattleUseItem(kLeap, {id});
    }
  };
  using Army = models::Troop;
  // The battle before, against the same boss; empty as long as there is nothing to compare with.
  Shared<models::FightingScript> last;
  int32_t boss = kBosses[0], strong = 0;
  const auto fight = [&] {
    NET_TileBattleMoveTile(kRoom, boss, false, 0, [&](const auto& reply) {
      const auto& now = reply->Script;
      // A reply without a battle is passed over, so it neither counts nor replaces the last one.
      if (!now || now->Id() <= 0) return;
      if (last) {
        // If 30 of 50 defenders at a place were alive at the end, the next battle must begin with
        // 30 there.
        EXPECT_EQ(Count(now->DefenderArmy(), &Army::DeployedSoldiers),
                  Count(last->DefenderArmy(), &Army::AliveSoldier));
        if (now->AttStrong() == strong) {  // nobody has struck him since
          EXPECT_EQ(Count(now->AttackerArmy(), &Army::DeployedSoldiers),
                    Count(last->AttackerArmy(), &Army::AliveSoldier));
        }
        ++compared;
      }
      last = now;
    });
    player.Run(2);
    // Remembered after the reply is in; an equal strength at the next battle shows that his army
    // is unchanged since this one.
    strong = own.Strong();
  };
  for (; compared == 0 && ServerNow() < map.StopAt(); player.Run(1)) {
    if (map.BriefTiles()[boss].BossReturnAt() > ServerNow()) {  // somebody else was quicker
      boss = boss == kBosses[0] ? kBosses[1] : kBosses[0];
      // The other boss has an army of his own, so the last battle must not be compared with the
      // next.
      last = nullptr;
      continue;
    }
    leap_beside(boss);
    // Fights only when the lock is over and the leap, or his place before it, has brought him
    // within a step.
    if (own.LockTo() < ServerNow() && TileGrid::IsWithinStep(own.Position(), boss)) fight();
  }
  EXPECT_GT(compared, 0);
}
