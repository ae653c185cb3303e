/*
 * Tests the castle: its home screen, the windows of its buildings, research, recruits, land and
 * the posts of heroes. The fixture keeps the server's state in plain realm structs; a test changes
 * these, calls Show to bring them to the client, and then looks at widgets. What the player does
 * is called on the windows directly, the courier records the requests, and Answer accepts or
 * refuses them. Frames move the time, and a single long frame stands for a phone that slept.
 */
#include <gtest/gtest.h>

#include "city/building_rows.h"
#include "city/building_screens.h"
#include "city/building_ui.h"
#include "city/building_views.h"
#include "city/errands.h"
#include "city/home_entry.h"
#include "city/home_resources_view.h"
#include "city/home_ui.h"
#include "city/research_categories_ui.h"
#include "city/research_dialogs.h"
#include "city/send_hero_ui.h"
#include "city/skip_time_item_ui.h"
#include "data/live/thanh_dam.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/features.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/hero_job_management.h"
#include "heroes/hero_list_ui.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/ui/screen.h"
#include "platform/ui/scroll_view.h"
#include "platform/view/look.h"
#include "platform/view/templates.h"
#include "realm/messages/heroes.h"
#include "realm/models/activity.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "tables/city.h"
#include "tables/rules.h"
#include "texts/city.h"
#include "texts/heroes.h"
#include "wars/binhloan/binh_loan_inform_boss_ui.h"

namespace {

// A castle with 18 buildings, three heroes and enough of everything, already shown to the client
// when a test begins.
struct City : FeatureFixture {
  City() {
    view::LoadLook();  // the city is laid out by the sizes of its pictures
    now = ServerNow();
    for (int32_t id = 1; id <= 18; ++id) {
      // Each building has three places on its staff, all empty, as 0 stands for nobody.
      castle.Buildings[id] = {.Id = id, .Staff = {0, 0, 0}, .Level = 8};
    }
    castle.Buildings[1].Level = 12;
    castle.Buildings[3].CurWorker = 300;
    castle.Land = {.LandTotal = 20000, .LandFarm = 5000, .LandWorkshop = 6000, .LandWaste = 4000};
    castle.FreePop = 200;
    castle.Popularity = 100;
    castle.NumUpgradeSlot = 1;
    game.Resource = {.Gold = 900000, .Food = 900000, .HoaCuong = 9000};
    game.Level = 7;
    game.Turn = 600;
    game.Cash = 500;
    game.FreeSkipDuration = 300;
    // Strength of mind and power rise with the id, so lists have a known order: hero 3, with an
    // intelligence of 1500, comes before 2 and 1.
    for (const int32_t id : {1, 2, 3}) {
      heroes.Heroes_[id] = {
          .Id = id, .Level = 10, .Power = 1000 * id, .Attributes = {.Intelligence = 500 * id}};
    }
    Show();
  }

  // What a message of the server brings.
  void Show() {
    PlayerModel& player = PlayerModel::Instance();
    // Fill gets the state shown last and the new one. The copies are taken after all the fills, so
    // that the next call compares with what the client really has.
    Fill(player.Castle(), shown_castle_, castle);
    Fill(player.Game(), shown_game_, game);
    Fill(player.Heroes(), shown_heroes_, heroes);
    Fill(player.Inventory(), shown_inventory_, inventory);
    Fill(player.Activity(), shown_activity_, activity);
    player.PublishTrackedData();
    shown_castle_ = castle;
    shown_game_ = game;
    shown_heroes_ = heroes;
    shown_inventory_ = inventory;
    shown_activity_ = activity;
    Frames(1);
  }

  // Waits for a window to open and returns it. It throws when the window is missing, because an
  // ASSERT can't be used in a function that returns a value. The reference holds until that window
  // is closed.
  template <class T>
  T& Shown() {
    Frames(40);
    T* found = world.Find<T>();
    if (found == nullptr) throw std::runtime_error("the screen is not there");
    return *found;
  }

  int64_t now = 0;
  realm::Castle castle;
  realm::Game game;
  realm::Heroes heroes;
  realm::Inventory inventory;
  realm::Activity activity;

 private:
  realm::Castle shown_castle_;
  realm::Game shown_game_;
  realm::Heroes shown_heroes_;
  realm::Inventory shown_inventory_;
  realm::Activity shown_activity_;
};

}  // namespace

TEST_F(City, EveryBuildingKnowsAllItsLevels) {
  ASSERT_EQ(buildings::All().size(), 18u);
  for (const buildings::Row& row : buildings::All()) {
    // The address is compared: Find has to return the row of the table itself.
    EXPECT_EQ(buildings::Find(row.id), &row);
    EXPECT_TRUE(view::Prepare(std::string("UI/") + row.screen)) << row.screen;
    for (int level = 1; level <= tables::BuildingInfo::mapInfo.OrUnknown(row.id).MaxLv; ++level) {
      EXPECT_TRUE(DataHelper::FindBuildingLevel(row.id, level))
          << "building " << row.id << " level " << level;
    }
    if (row.research_pos_id > 0) {
      EXPECT_NE(tables::ResearchPosInfo::mapInfo.Find(row.research_pos_id), nullptr) << row.id;
    }
  }
  // 0 and 19 lie just outside the ids from 1 to 18.
  EXPECT_EQ(buildings::Find(0), nullptr);
  EXPECT_EQ(buildings::Find(19), nullptr);
}

TEST_F(City, AllBuildingsOpenAndBreakTheirFiguresDown) {
  for (const buildings::Row& row : buildings::All()) {
    building_screens::ShowBuilding(row.id);
    BuildingUI& building = Shown<BuildingUI>();
    EXPECT_FALSE(building.ProduceValue->Text().empty()) << row.id;
    building.ShowInfoDetail();
    BuildingInfoDetailUI& detail = Shown<BuildingInfoDetailUI>();
    detail.Close();
    // Closing takes some frames too, and the next building must not find the old window.
    Frames(40);
    building.Close();
    Frames(40);
    EXPECT_EQ(world.Find<BuildingUI>(), nullptr) << row.id;
  }
}

TEST_F(City, ShowsTheWaysToWhatIsThere) {
  const HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  // Entries that are switched off are included, as they can be shown later and have to be known
  // then as well.
  for (const HomeEntry* entry :
       home.GetObject().GetAllBelow<HomeEntry>(Object::Inactive::Include)) {
    EXPECT_TRUE(entry->IsKnown()) << entry->GetObject().Name();
  }
  EXPECT_TRUE(home.GetObject().FindBelow("ShowHelp")->IsActiveSelf());
}

TEST_F(City, StandsInEverySeason) {
  HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  draw::TexturePtr ground, houses;
  // The second 2 comes after 4, so a season that was shown before has to change the pictures
  // again.
  for (const int season : {1, 2, 3, 4, 2}) {
    game.Season = season;
    Show();
    // The exchange stores the new picture and returns the earlier one. In the first round that is
    // empty, so the comparison then proves that there is a picture at all.
    const draw::TexturePtr earlier_ground =
        std::exchange(ground, home.backgroundWorld->ground->GetTexture());
    EXPECT_NE(ground, earlier_ground) << "season " << season;
    const draw::Sprite* house = draw::FindSprite("building1");
    ASSERT_NE(house, nullptr) << "season " << season;
    const draw::TexturePtr earlier_houses = std::exchange(houses, house->texture);
    EXPECT_NE(houses, earlier_houses) << "season " << season;
  }
}

TEST_F(City, MilitiaWithoutRoomGrowsNoMore) {
  castle.Profit.Peasant = 100;
  game.MaxResource.Peasant = 500;
  HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  const auto* purse = home.GetObject().GetBelow<HomeResourcesView>();
  ASSERT_NE(purse, nullptr);
  // One below the limit there is still room and the growth is shown; at 500 of 500 the text says
  // that it is full.
  game.Resource.Peasant = 499;
  Show();
  EXPECT_EQ(purse->PeasantInc->Text(), "+100/h");
  game.Resource.Peasant = 500;
  Show();
  EXPECT_EQ(purse->PeasantInc->Text(), texts::PeasantsFull());
}

TEST_F(City, WorkersAreTheServersAgainAfterARefusal) {
  building_screens::ShowBuilding(3);
  BuildingUI& workshop = Shown<BuildingUI>();
  const std::string made = workshop.ProduceValue->Text();
  workshop.workers->field->SetValue("1.00");  // a hundred, with a separator on its way
  EXPECT_NE(workshop.ProduceValue->Text(), made);
  // The 300 at work and the 200 free can be divided anew: 500 - 100 leaves 400. With 250 free the
  // same choice leaves 450 further down.
  EXPECT_EQ(workshop.FreePop->Text(), "400");

  // The city goes on growing: his choice stays.
  castle.FreePop = 250;
  castle.Buildings[3].BaseProfit = 1;
  Show();
  EXPECT_EQ(workshop.workers->Value(), 100);
  EXPECT_EQ(workshop.FreePop->Text(), "450");

  // The callback end hands the number over; until then the choice stays on the screen and nothing
  // is asked.
  workshop.workers->end(workshop.workers->Value());
  ASSERT_EQ(courier.asked.size(), 1u);
  EXPECT_EQ(courier.asked[0].command, 76);
  Answer(false);
  EXPECT_EQ(workshop.workers->Value(), 300);
  EXPECT_EQ(workshop.ProduceValue->Text(), made);

  // With less land than they had, the first touch lets those go who have no room.
  castle.Land.LandWorkshop = 1000;
  // 1000 of land have room for 100 workers, one for each 10. The 300 stay on display until the
  // player touches the number.
  Show();
  EXPECT_EQ(workshop.workers->Value(), 300);
  workshop.workers->field->SetValue("3000");  // goes back to those that are there
  workshop.workers->end(workshop.workers->Value());
  EXPECT_EQ(workshop.workers->Value(), 100);
  Answer(false);
  workshop.workers->Minus();
  EXPECT_EQ(workshop.workers->Value(), 100);

  // With more people than a request can count, it asks for what is shown.
  castle.FreePop = castle.Land.LandWorkshop = 50'000'000'000;
  Show();
  courier.asked.clear();
  workshop.workers->field->SetValue("4000000000");
  // Land and people would allow more than the 4,000,000,000 that were typed, so the bound here is
  // the largest number of 32 bits with a sign.
  EXPECT_EQ(workshop.workers->Value(), 2'147'483'647);
  workshop.workers->end(workshop.workers->Value());
  ASSERT_EQ(courier.asked.size(), 1u);
}

TEST_F(City, ANumberIsHandedOverBeforeItsWindowFallsApart) {
  building_screens::ShowBuilding(3);
  BuildingUI& workshop = Shown<BuildingUI>();
  workshop.workers->field->Focus();
  // The log is taken once beforehand, so that the loop below sees just the lines written while the
  // window closed. The field still has the focus then and has to give its number away in time.
  logging::TakeRecent();
  workshop.Close();
  Frames(40);
  for (const logging::Line& line : logging::TakeRecent()) {
    EXPECT_NE(line.level, logging::Level::Error) << line.text;
  }
}

// Follows one building from the request over the running timer to the new level, and then to a
// second growth.
TEST_F(City, ABuildingGrowsAndItsTimersEndTogether) {
  HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  // The list counts from 0 and the ids from 1, so index 2 is building 3.
  EXPECT_TRUE(home.listBuildings[2]->upgrade->GetObject().IsActiveSelf());
  building_screens::ShowBuilding(3);
  BuildingUI& workshop = Shown<BuildingUI>();
  workshop.ShowUpgradeBuilding();
  Shown<BuildingUpgradeUI>().Confirm();
  ASSERT_EQ(courier.asked.size(), 1u);
  EXPECT_EQ(courier.asked[0].command, 77);
  castle.Buildings[3].UpgradingLevel = 9;
  castle.Buildings[3].FinishedUpgradeAt = now + 3600;
  // The new state arrives before the answer here, and the dialog has to close with the answer all
  // the same.
  Show();
  Answer(true);
  EXPECT_EQ(world.Find<BuildingUpgradeUI>(), nullptr);
  EXPECT_TRUE(workshop.GroupTimer->IsActiveSelf());

  // The phone lies in the pocket for more than an hour.
  world.Frame(3700);
  Frames(1);
  EXPECT_FALSE(workshop.GroupTimer->IsActiveSelf());
  workshop.GetObject().Get<WorkCountdown>()->Hurry();
  Frames(40);
  EXPECT_EQ(world.Find<SkipTimeItemUI>(), nullptr) << "there is nothing to speed up";
  castle.Buildings[3].Level = 9;
  castle.Buildings[3].UpgradingLevel = 0;
  castle.Buildings[3].FinishedUpgradeAt = 0;
  Show();
  EXPECT_EQ(workshop.Level->Text(), "Lv.9");

  // Another is growing when the player comes back to the castle.
  castle.Buildings[3].UpgradingLevel = 10;
  // The clock has moved on by more than an hour since the fixture read it, so an end counted from
  // now would already be past.
  castle.Buildings[3].FinishedUpgradeAt = ServerNow() + 3600;
  Show();
  workshop.Close();
  Frames(60);
  EXPECT_TRUE(static_cast<bool>(home.listBuildings[2]->upgradingIcon));
  // The castle has one team, and building 3 keeps it busy.
  EXPECT_FALSE(home.listBuildings[1]->upgrade->GetObject().IsActiveSelf()) << "nobody is free";
}

TEST_F(City, ABuildingNeedsItsPriceAndBuilders) {
  constexpr int kBarracks = 7;
  building_screens::ShowBuilding(kBarracks);
  Shown<BuildingUI>().ShowUpgradeBuilding();
  auto& dialog = Shown<BuildingUpgradeUI>();
  // Sets food, teams and how many of them work, presses the button and returns the number of
  // requests. Building 2 is busy from one team at work, building 4 from two, as id / 2 gives 1 and
  // 2.
  const auto asked = [&](int32_t food, int32_t slots, int32_t at_work) {
    game.Resource.Food = food;
    castle.NumUpgradeSlot = slots;
    for (const int id : {2, 4}) {
      castle.Buildings[id].UpgradingLevel = id / 2 <= at_work ? 9 : 0;
      castle.Buildings[id].FinishedUpgradeAt = id / 2 <= at_work ? now + 3600 : 0;
    }
    Show();
    courier.asked.clear();
    dialog.Confirm();
    Frames(5);
    return courier.asked.size();
  };
  EXPECT_EQ(asked(10, 1, 0), 0u);
  EXPECT_TRUE(world.Find<MessageUI>()) << "there is too little food";
  // The message of the last attempt has to go, or the next one would be looked for beneath it.
  GameUI::Instance().ReleaseAbove(dialog);
  EXPECT_EQ(asked(900000, 1, 1), 0u);
  EXPECT_TRUE(world.Find<ConfirmCostUI>()) << "a second team can be hired";
  GameUI::Instance().ReleaseAbove(dialog);
  // With both teams at work the request goes out all the same, where one busy team led to an offer
  // to hire another.
  EXPECT_EQ(asked(900000, 2, 2), 1u) << "the server decides";
}

TEST_F(City, AHeldButtonSendsOneRequest) {
  inventory.Items = {{11, 5}};  // five minutes each
  castle.Buildings[3].UpgradingLevel = 9;
  castle.Buildings[3].FinishedUpgradeAt = now + 3600;
  Show();
  OpenSpeedUp({.building_id = 3});
  SkipTimeItemUI& dialog = Shown<SkipTimeItemUI>();
  auto& hold = *dialog.GetObject().Get<FastUseTimeItemsUI>();
  const auto* row = dynamic_cast<SkipTimeItemRow*>(dialog.m_tableView->GetCellAtRow(0));
  ASSERT_NE(row, nullptr);
  hold.UseStart(*row->objBtnUse);
  Frames(60);
  EXPECT_TRUE(courier.asked.empty());
  // Three of the five are used on the screen during the hold, while nothing is asked yet. Letting
  // go sends them together in one request.
  EXPECT_EQ(dialog.GetItemCount(11), 2) << "one at once, then one each 0.2 s after half a second";
  hold.UseEnd();
  ASSERT_EQ(courier.asked.size(), 1u);
  Answer(false);
  // The items were taken off before the server agreed, so a refusal has to restore both their
  // count and the end of the work.
  EXPECT_EQ(dialog.GetItemCount(11), 5) << "a refusal gives them back";
  EXPECT_EQ(dialog.FinishedAt(), now + 3600);
}

TEST_F(City, LandMovesWithinWhatAHeroCanDo) {
  building_screens::ShowBuilding(2);
  Shown<BuildingUI>().ShowExploreLand();
  BuildingExploreLandUI& dialog = Shown<BuildingExploreLandUI>();
  // The list begins with the cleverest, who is hero 3. His intelligence of 1500 is also the most
  // land he can move in either direction.
  const HeroPtr cleverest = dialog.heroSelectList->GetHero(0);
  EXPECT_EQ(dialog.heroSelectList->Chosen(), cleverest) << "the page begins with him";
  EXPECT_EQ(dialog.amount->Value(), 0);
  dialog.SelectHeroCell(*dialog.heroSelectList->GetHeroCellAtIndex(0, 3));
  EXPECT_EQ(dialog.heroSelectList->Chosen(), cleverest) << "a touch agrees to who was proposed";
  // The typed number is a change of the 5000 there are. 9000 is cut to 1500 and gives 6500, -9000
  // gives 3500. A lone minus or a letter counts as 0, and a separator is passed over.
  const struct {
    const char* typed;
    int64_t land;
  } cases[] = {{"100", 5100},  {"-", 5000},     {"-1,200", 3800},
               {"9000", 6500}, {"-9000", 3500}, {"x", 5000}};
  for (const auto& c : cases) {
    dialog.amount->field->SetValue(c.typed);
    EXPECT_EQ(5000 + dialog.amount->Value(), c.land) << c.typed;
  }
  dialog.SelectHeroCell(*dialog.heroSelectList->GetHeroCellAtIndex(0, 3));
  EXPECT_EQ(dialog.amount->Value(), 0);
  EXPECT_FALSE(dialog.heroSelectList->Chosen()) << "a second touch takes him back";
}

// Another phone of the player has sent somebody meanwhile.
TEST_F(City, AnErrandBeginsWithWhatThereIsNow) {
  auto& land = *GameUI::Instance().OpenNow<BuildingExploreLandUI>(2);
  Frames(2);
  land.amount->field->SetValue("-1200");
  castle.Land.LandFarm = 5500;
  castle.Land.LandWaste = 3500;
  Show();
  Frames(1);
  EXPECT_EQ(land.amount->Value(), -1200);
  // The choice of -1200 stays and is applied to the new land: 5500 - 1200 = 4300, not the 3800 of
  // before.
  EXPECT_EQ(land.buildingLand->Text(), "4,300");
  GameUI::Instance().ReleaseUI(&land, true);

  // The window is opened with 60 of 100, but the castle's 70 arrives afterwards and wins: 70 + 5 =
  // 75.
  auto& relief = *GameUI::Instance().OpenNow<PhatChanUI>(60, 100);
  Frames(2);
  relief.amount->field->SetValue("5");
  castle.Popularity = 70;
  Show();
  Frames(1);
  EXPECT_EQ(relief.poppularity->Text(), "75/100");
}

// Each case makes one thing scarce and leaves plenty of the others. The dialog has to propose the
// most that is possible and to name what bounds it.
TEST_F(City, RecruitsAreBoundByArmsPeopleAndTurns) {
  heroes.Heroes_[1].Attributes.Strength = 100;
  const struct {
    int64_t shields, peasants;
    int32_t turns;
    int64_t preset;
    const char* bound;
  } cases[] = {{100, 100000, 600, 100, "khiên cho 100"},
               {100000, 50, 600, 50, "dân binh cho 50"},
               {100000, 100000, 0, 0, "Mỗi đợt tới"}};
  for (const auto& c : cases) {
    game.Resource.Shield = c.shields;
    game.Soldiers.Peasant = c.peasants;
    game.Turn = c.turns;
    // Turns also grow with the time since the last one. Setting it to now keeps that growth out,
    // so the case with 0 turns really has none.
    game.LastUpdateTurn = static_cast<int32_t>(now);
    Show();
    auto& dialog = *GameUI::Instance().OpenNow<RecruitSoldierUI>(2, 5000);
    const auto& confirm = *dialog.confirm->GetObject().Get<ui::Button>();
    Frames(2);
    EXPECT_EQ(dialog.amount->Value(), c.preset) << c.shields << " " << c.peasants;
    EXPECT_EQ(confirm.IsInteractable(), c.preset > 0);
    EXPECT_THAT(dialog.ableToDo->Text(), testing::HasSubstr(c.bound));
    GameUI::Instance().ReleaseUI(&dialog, true);
    Frames(2);
  }
}

// Peasants are born and rice grows while he reads.
TEST_F(City, TheNumberOfRecruitsIsTheOneThatWasRead) {
  game.Resource.Shield = 100;
  game.Soldiers.Peasant = 9000;
  Show();
  auto& dialog = *GameUI::Instance().OpenNow<RecruitSoldierUI>(2, 5000);
  Frames(2);
  // 70 is typed once and stays while there are shields for it. 40 shields force it down to 40, and
  // the 41st must not raise it again, as the player has read 40.
  for (const auto& [shields, count] : {std::pair{900, 70}, {40, 40}, {41, 40}, {40, 40}}) {
    if (count == 70) dialog.amount->SetValue(count);
    game.Resource.Shield = shields;
    // One peasant more in each round makes sure that an update arrives even where the bound does
    // not move.
    ++game.Soldiers.Peasant;
    Show();
    Frames(2);
    EXPECT_EQ(dialog.amount->Value(), count) << shields;
  }
  dialog.amount->field->Focus();
  dialog.amount->field->SetValue("");
  ++game.Soldiers.Peasant;
  Show();
  Frames(2);
  // An update must not fill a field that was emptied to be typed in, though its value counts as 0
  // meanwhile.
  EXPECT_EQ(dialog.amount->field->Value(), "") << "he is about to type";
  EXPECT_EQ(dialog.amount->Value(), 0);
}

TEST_F(City, RecruitsAreOfOneKindAtATime) {
  auto& dialog = *GameUI::Instance().OpenNow<RecruitSoldierUI>(2, 5000);
  Frames(2);
  const auto& tabs = dialog.tabStrip->tabs;
  // Going to 3 and back to 1 shows that the tab left behind is switched off in both directions.
  for (const int shown : {3, 1}) {
    dialog.tabStrip->Show(shown);
    for (int i = 0; i < tabs.Count(); ++i) EXPECT_EQ(tabs[i]->IsOn(), i == shown) << i;
  }
}

TEST_F(City, WhoHasGoneRecruitingStandsLast) {
  auto& dialog = *GameUI::Instance().OpenNow<RecruitSoldierUI>(2, 5000);
  // The hero in the first place is sent away, so that he has to move; index 2 is the last of the
  // three.
  const int32_t gone = dialog.heroSelectList->GetHero(0)->Id();
  heroes.Heroes_[gone].TaskId = 1;
  heroes.Heroes_[gone].TaskFinishedAt = now + 600;
  // While recruits of this kind are on their way the button is hidden, and it returns when their
  // 600 seconds are over.
  castle.RecruitSoldierTime = {.Infantry = now + 600};
  Show();
  Frames(1);
  EXPECT_EQ(dialog.heroSelectList->GetHero(2)->Id(), gone);
  EXPECT_FALSE(dialog.objBtnRecruit->IsActiveSelf());

  // Who is chosen meanwhile stays when the recruits are there, and all else in its place.
  Frames(2);
  const Vec2 arms = dialog.armsIcon->GetObject().Place().WorldPosition();
  dialog.SelectHeroCell(*dialog.heroSelectList->GetHeroCellAtIndex(0, 3));
  world.Frame(700);
  Frames(1);
  EXPECT_TRUE(dialog.objBtnRecruit->IsActiveSelf());
  EXPECT_TRUE(dialog.heroSelectList->Chosen());
  // Comparing the place of one icon before and after shows that the change from timer to button
  // moved nothing.
  EXPECT_EQ(dialog.armsIcon->GetObject().Place().WorldPosition(), arms);
}

TEST_F(City, ANameOnAnothersPictureOpensItsOwnBuilding) {
  const HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  Frames(40);  // names that lie on each other have made room
  for (const Ref<CastleBuilding> named : home.listBuildings) {
    const Object& plate = *named->buildingName->GetObject().Parent();
    // A name that found no room is faded out completely, and nobody can touch what he can't see.
    if (plate.Get<ui::CanvasGroup>()->alpha == 0) continue;
    const Vec2 name = plate.Place().ToWorld() * plate.Place().LocalRect().Center();
    for (const Ref<CastleBuilding> building : home.listBuildings) {
      // The middle of the name has to lie within its own building and in no other, so each is
      // compared with all of them.
      EXPECT_EQ(building->Contains(building->GetObject().Place().FromWorld(name)),
                building.Get() == named.Get());
    }
  }
}

TEST_F(City, TheSignOfTheArenaComesInTime) {
  realm::Battle battle;
  battle.Arena.FinishedRegisterAt = now + 3700;
  battle.Arena.FinishedRound2At = now + 7300;
  // The fixture doesn't keep the battle state, so it is filled here from an empty one.
  Fill(Player().Battle(), realm::Battle(), battle);
  const HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  const auto seen = [&home] { return home.arenaTimer->GetObject().IsActiveSelf(); };
  Frames(2);
  EXPECT_FALSE(seen()) << "it is more than an hour away";
  // 3700 - 200 leaves 3500 seconds, less than the hour from which the sign is shown. No Show is
  // called: the screen has to notice by its clock. A further 7200 go past the end at 7300.
  world.Frame(200);
  Frames(1);
  EXPECT_TRUE(seen()) << "though nothing new has come from the server";
  world.Frame(7200);
  Frames(1);
  EXPECT_FALSE(seen());
}

TEST_F(City, EveryContestHasItsClock) {
  game.Level = 5;
  game.GameFeature = feature::kCoLoaWar | feature::kBinhLoan | feature::kThanhDamWar;
  Show();
  realm::Battle battle;
  battle.Arena.FinishedRegisterAt = now + 600;  // he is still too low to enter
  battle.Arena.FinishedRound2At = now + 1000;
  battle.Coloa.Time = {now + 900, now + 1500};  // his own
  battle.Binhloan = {.SpawnedAt = now - 90, .StartAt = now - 60, .ExpiredAt = now + 800};
  battle.Tdc.ViewOnly = true;
  live::ThanhDam().TDCMatchInfo.Sync({0, 0}, {now - 86400, now - 1700});  // ends soon
  Fill(Player().Battle(), realm::Battle(), battle);
  const HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  const auto seen = [](const Ref<HomeActivityTimer>& one) {
    return one->GetObject().IsActiveSelf();
  };
  Frames(2);
  for (const auto& one : {home.arenaTimer, home.binhloanTimer, home.coloaTimer, home.tdcViewTimer})
    EXPECT_TRUE(seen(one));
  // A contest has one clock for those who take part and one for those who watch; these are the
  // counterparts of two that are shown.
  for (const auto& one : {home.tdcTimer, home.coloaViewTimer}) EXPECT_FALSE(seen(one));
  world.Frame(850);
  Frames(1);
  EXPECT_FALSE(seen(home.binhloanTimer));
  EXPECT_FALSE(seen(home.tdcViewTimer));
  // After 850 seconds the rebels, who end at 800, are gone, while this contest runs from 900 to
  // 1500.
  EXPECT_TRUE(seen(home.coloaTimer));
}

TEST_F(City, ADotTellsOfAFreePatrol) {
  const HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  const auto seen = [&](const realm::Summon& patrols) {
    activity.Summon = patrols;
    Show();
    Frames(2);
    return home.objNotifyRecruit->IsActiveSelf();
  };
  // The dot needs two things: the waiting time is over and fewer than ten patrols were ridden
  // today. So 9 shows it, 10 doesn't, and neither does 1 with a minute still to wait.
  EXPECT_TRUE(seen({})) << "nobody has ridden out yet";
  EXPECT_FALSE(seen({.PatrolDailyCount = 1, .PatrolFreeAt = now + 60}));
  EXPECT_TRUE(seen({.PatrolDailyCount = 9, .PatrolFreeAt = now - 60}));
  EXPECT_FALSE(seen({.PatrolDailyCount = 10, .PatrolFreeAt = now - 60}));
}

TEST_F(City, TheSealOfTheRebelsStaysInTheCastle) {
  GameUI& ui = GameUI::Instance();
  game.GameFeature = feature::kBinhLoan;
  Show();
  ui.OpenNow<HomeUI>(Stays{.alone = true});
  BinhLoanInformBossUI::Announce(now + 600);
  auto& news = *world.Find<BinhLoanInformBossUI>();
  // Once the news has drawn back its seal remains, but just as long as the castle itself is in
  // front.
  news.DrawBack();
  Frames(1);
  EXPECT_TRUE(news.seal->IsActive());
  building_screens::ShowBuilding(buildings::All()[0].id);
  Shown<BuildingUI>();
  Frames(1);
  EXPECT_FALSE(news.seal->IsActive());
}

TEST_F(City, ANameGivesWayToAButton) {
  const HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  const Object& plate = *home.listBuildings[0]->buildingName->GetObject().Parent();
  const auto seen = [&plate] { return plate.Get<ui::CanvasGroup>()->alpha; };
  Frames(40);
  EXPECT_EQ(seen(), 1);
  Transform& button = home.festivals->GetObject().Place();
  // With the pivot in the middle, the position set below is the button's centre, which then covers
  // the name.
  button.SetPivot({0.5f, 0.5f});
  const Vec2 hangs = plate.Place().WorldPosition();
  button.SetWorldPosition(hangs);
  Frames(60);
  EXPECT_EQ(seen(), 1);
  // The name first tries to move up and stays fully visible; it fades out when the button is too
  // large for that.
  EXPECT_GT(plate.Place().WorldPosition().y, hangs.y);
  button.SetSize({400, 400});  // it can't rise over that
  Frames(60);
  EXPECT_EQ(seen(), 0);
}

TEST_F(City, BuildingsComeClearOfTheBarsAndBuildersOfNames) {
  for (auto& [id, building] : castle.Buildings) {
    // With all of them growing, each building carries the sign of its builders, and each pair of a
    // sign and a name can be checked.
    building.UpgradingLevel = building.Level + 1;
    building.FinishedUpgradeAt = static_cast<int32_t>(now) + 9000;
  }
  Show();
  const HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  const auto place = [](const Object& object) {
    const std::array<Vec2, 4> corners = object.Place().WorldCorners();
    // Corners 0 and 2 lie opposite each other, so they are enough for the whole rectangle.
    return Rect{corners[0].x, corners[0].y, corners[2].x - corners[0].x,
                corners[2].y - corners[0].y};
  };
  const auto overlap = [&](const Object& one, const Object& other) {
    const Rect shared = place(one).Intersect(place(other));
    // Up to 2 units in one direction are allowed, so neighbours that merely touch don't count as
    // overlapping.
    return shared.w > 2 && shared.h > 2;
  };
  const auto buttons = home.GetObject().FindBelow("safe")->GetAllBelow<ui::Selectable>();
  for (const auto& [width, height] : {std::pair{1280, 720}, {1024, 768}, {2400, 1080}}) {
    ui::Screen::Instance().Set(width, height);
    Frames(40);
    // Collects the buildings that were free of buttons at one of the scroll positions at least.
    // The player can scroll, so it need not be the same position for all, but in the end each of
    // the 18 has to be among them.
    std::set<int> clear;
    for (const float part : {0.0f, 0.1f, 1.0f}) {
      home.scrollRect->SetOffset({0, part * home.scrollRect->Room().y});
      Frames(40);
      for (int i = 0; i < home.listBuildings.Count(); ++i) {
        const Object& building = home.listBuildings[i]->GetObject();
        if (std::ranges::none_of(buttons, [&](const ui::Selectable* button) {
              return button->GetObject().IsActive() && overlap(button->GetObject(), building);
            }))
          clear.insert(i + 1);
        const Object& sign = *building.FindBelow("hammer")->Parent();
        for (const Ref<CastleBuilding> named : home.listBuildings) {
          const Object& plate = *named->buildingName->GetObject().Parent();
          // A name that is faded out may lie on a sign, since it isn't seen.
          EXPECT_FALSE(plate.Get<ui::CanvasGroup>()->alpha > 0 && overlap(plate, sign))
              << named->buildingName->Text() << " on " << i + 1;
        }
      }
    }
    EXPECT_EQ(clear.size(), 18u) << width << ": " << testing::PrintToString(clear);
  }
}

TEST_F(City, LooksTheSameAfterTheScreenWasUnfoldedForAWhile) {
  const HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  Frames(40);
  // The right end is the hardest place to keep, as the room to scroll differs with each width.
  home.scrollRect->SetOffset({home.scrollRect->Room().x, 0});
  Frames(2);
  const Vec2 before = home.scrollRect->Offset();
  // The last size is the one to return to; the offset may differ by less than one unit after it.
  for (const auto& [width, height] : {std::pair{1024, 768}, {2400, 1080}, {1280, 720}}) {
    ui::Screen::Instance().Set(width, height);
    Frames(3);
  }
  EXPECT_LT((home.scrollRect->Offset() - before).Length(), 1);
}

TEST_F(City, PostsChangeTogether) {
  castle.Buildings[2].Staff = {1, 0, 0};
  heroes.Heroes_[1].Job = {.Id = 2, .Proficiency = 50};
  Show();
  auto& dialog = *GameUI::Instance().OpenNow<HeroJobManagementUI>();
  HeroJobManagementView::Staffs sent;
  // Takes the place of the request: what Confirm would send is kept in sent.
  dialog.jobView->Init([&](const HeroJobManagementView::Staffs& staffs) { sent = staffs; },
                       nullptr);
  dialog.jobView->Switch(true);
  Frames(2);
  // The rows follow the order of the heroes, so row 0 is hero 3 and row 2 is hero 1. The job has
  // to be translated into its place in the dropdown first.
  const auto choose = [&](int row, int job) {
    auto& cell = dynamic_cast<HeroJobCell&>(*dialog.jobView->m_tableView->GetCellAtRow(row));
    cell.Job->SetValue(dialog.jobView->GetDropdownIndexOfJob(job));
  };
  dialog.jobView->Confirm();
  EXPECT_TRUE(sent.empty()) << "nothing was changed";
  choose(0, 1);  // hero 3 leads; there is one such post
  choose(1, 1);  // hero 2 finds it taken
  choose(2, 0);  // hero 1 leaves the fields
  dialog.jobView->Confirm();
  // The changes are listed by post with the new staff of each. Hero 3 takes post 1, a 0 empties
  // the place of hero 1, and the vain choice of hero 2 leaves no trace.
  const HeroJobManagementView::Staffs expected = {{1, {3}}, {2, {0}}};
  EXPECT_EQ(sent, expected);

  EXPECT_EQ(dialog.jobView->how->Text(), texts::PostsToConfirm());
  // The server's state shows the change although no answer came, and this alone has to end the
  // request to confirm.
  castle.Buildings[1].Staff = {3, 0, 0};
  castle.Buildings[2].Staff = {0, 0, 0};
  Show();
  EXPECT_EQ(dialog.jobView->how->Text(), texts::BonusInBrackets()) << "the answer was lost";
}

TEST_F(City, ChosenPostsOutlastAnExplanationButNoHerosWindow) {
  auto& list = *GameUI::Instance().OpenNow<HeroListUI>(Stays{.alone = true});
  list.toggleJob->SetOn(true);
  Frames(2);
  HeroJobManagementView& posts = *list.tabJob;
  // The cell is looked up anew each time, as the table may have built its rows again behind a
  // window.
  const auto first = [&]() -> HeroJobCell& {
    return dynamic_cast<HeroJobCell&>(*posts.m_tableView->GetCellAtRow(0));
  };
  const int governor = posts.GetDropdownIndexOfJob(1);
  first().Job->SetValue(governor);
  first().crafts->Explain();
  Shown<MessageUI>().Close();
  Frames(40);
  EXPECT_EQ(first().Job->Value(), governor);
  posts.ShowHeroDetail(first());
  Shown<HeroDetailUI>().Close();
  Frames(40);
  // Reading an explanation keeps the choice, but a visit to the hero's own window gives it up, and
  // the row is back at the first entry.
  EXPECT_EQ(first().Job->Value(), 0);
}

TEST_F(City, TheTreeHasACellForEveryPosition) {
  Object& place = Object::Create("research", world.Root());
  auto& research = *view::Instantiate<ResearchCategoriesUI>("UI/ResearchCategoriesUI", place);
  for (const Ref<ResearchCategoryView> tab : research.tabs) {
    std::set<int32_t> cells;
    for (const Ref<ResearchCell> cell : tab->allCells) cells.insert(cell->cellId);
    const tables::Ints& wanted = tables::ResearchTypeInfo::mapInfo.OrUnknown(tab->type).Cells;
    // Comparing sets finds a missing cell as well as one too many, whatever their order.
    EXPECT_EQ(cells, std::set<int32_t>(wanted.begin(), wanted.end())) << "tab " << tab->type;
  }
}

TEST_F(City, TheLastMinutesOfAResearchAreFree) {
  activity.ResearchSlotNum = 1;
  // 200 seconds are left, and the fixture allows 300 to be skipped for free, so the free button
  // takes the place of the other.
  activity.Researching = {{101, static_cast<int32_t>(now) + 200}};
  Show();
  const HomeUI& home = *GameUI::Instance().OpenNow<HomeUI>(Stays{.alone = true});
  building_screens::ShowResearch(1);
  const auto& tree = Shown<ResearchCategoriesUI>();
  // The same research has a timer on the home screen and one in the tree, and both have to offer
  // it.
  const WorkCountdown* const timers[] = {home.researchSlots[0].Get(),
                                         tree.tabs[0]->allCells[0]->progressTimer.Get()};
  for (const WorkCountdown* timer : timers) {
    ASSERT_TRUE(timer->btnFreeSkip->IsActiveSelf());
    EXPECT_FALSE(timer->btnSkip->IsActiveSelf());
    timer->btnFreeSkip->Get<ui::Button>()->click();
    ASSERT_EQ(courier.asked.size(), 1u);
    EXPECT_EQ(courier.asked[0].command, 90);
    // The request is answered before the next timer is tried, which again expects exactly one to
    // be open.
    Answer(true);
  }
}

TEST_F(City, AResearchEndsWithItsLastLevel) {
  activity.Researched = {{3101, 1}};  // its only level
  Show();
  building_screens::ShowResearch(3);
  const auto& tree = Shown<ResearchCategoriesUI>();
  // Tab 2 holds the research of type 3, as tabs count from 0.
  tree.tabs[2]->ShowCellDetail(*tree.tabs[2]->allCells[0]);
  const auto& dialog = Shown<ResearchUpgradeDetailUI>();
  EXPECT_TRUE(dialog.requireNone->IsActiveSelf());
  EXPECT_FALSE(dialog.study->IsActiveSelf()) << "there is nothing to pay for";
}

TEST_F(City, OnlyGoldAndFoodHoldAResearchBack) {
  constexpr int kLab = 9;
  castle.Buildings[kLab].Level = 0;  // too low, and nobody is free: the server says so
  activity.ResearchSlotNum = 0;
  // The round without gold comes first: nothing may have been asked by then, and the second round
  // brings the one request.
  for (const int64_t gold : {0, 900000}) {
    game.Resource.Gold = gold;
    Show();
    OpenResearch(1);
    auto& dialog = Shown<ResearchUpgradeDetailUI>();
    dialog.DoResearch();
    ASSERT_EQ(courier.asked.size(), gold > 0 ? 1u : 0u);
    dialog.Close();
    Frames(40);
  }
  EXPECT_EQ(courier.asked[0].command, 82);
}

TEST_F(City, WhoIsSentToAResearchFindsItMarked) {
  constexpr int32_t kSpies = 2, kStudy = 201;
  building_screens::OfferSpies();
  Shown<MessageActionUI>().OnAction(0);
  auto& tree = Shown<ResearchCategoriesUI>();
  for (const Ref<ResearchCell> cell : tree.tabs[0]->allCells) {
    // The marked cell has to be the one wanted, and all others must stay unmarked.
    EXPECT_EQ(cell->wanted->IsActiveSelf(), cell->cellId == kSpies) << cell->cellId;
  }
  tree.Close();
  Frames(40);

  activity.Researching = {{kStudy, static_cast<int32_t>(now) + 200}};
  Show();
  building_screens::OfferSpies();
  Shown<MessageActionUI>().OnAction(0);
  // Shown throws if this window is missing, so the call is the check itself: a research that is
  // under way leads to its progress instead of the tree.
  Shown<ResearchUpgradeProgressUI>();
}

TEST_F(City, AnEmptyPlaceOnTheStaffAsksWhoShallHaveIt) {
  constexpr int kBarracks = 7;
  castle.Buildings[kBarracks].Staff = {1, 0, 0};
  Show();
  building_screens::ShowBuilding(kBarracks);
  auto& building = Shown<BuildingUI>();
  // Hero 1 stands in place 0, so a touch there must not ask for a new one; place 1 is empty and
  // does.
  building.TouchStaff(0);
  Frames(5);
  EXPECT_FALSE(world.Find<HeroJobManagementUI>());
  building.TouchStaff(1);
  Frames(5);
  EXPECT_TRUE(world.Find<HeroJobManagementUI>());
}

// What is missing is said at once, and the way leads to what has to grow first.
TEST_F(City, SoldiersThatCantBeStudiedYetNameTheBuildings) {
  constexpr int kHeadquarters = 1, kBarracks = 7, kLab = 9, kSwords = 6;
  // In the first case the laboratory is missing too, but the headquarters are named, since they
  // have to grow first. Each further case meets one more need, until the last leads to the
  // research itself; its empty text fits any message.
  const struct {
    int headquarters, lab, barracks;
    const char *told, *way;
  } kCases[] = {{2, 0, 1, "Tướng phủ đạt cấp 3", "Đến tướng phủ"},
                {3, 0, 1, "Viện nghiên cứu cấp 1", "Đến viện nghiên cứu"},
                {3, 1, 0, "Doanh trại cấp 1", "Đến doanh trại"},
                {3, 1, 1, "", "Đi nghiên cứu"}};
  for (const auto& test : kCases) {
    SCOPED_TRACE(test.way);
    castle.Buildings[kHeadquarters].Level = test.headquarters;
    castle.Buildings[kLab].Level = test.lab;
    castle.Buildings[kBarracks].Level = test.barracks;
    Show();
    OpenRecruiting(kSwords);
    Frames(5);
    auto* question = world.Find<MessageActionUI>();
    ASSERT_TRUE(question);
    EXPECT_THAT(question->textMessage->Text(), testing::HasSubstr(test.told));
    EXPECT_EQ(question->btnAction->GetObject().GetBelow<ui::Label>()->Text(), test.way);
    // The question has to be gone before the next case looks for its own.
    question->Cancel();
    Frames(60);
  }
}
