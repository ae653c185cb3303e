/*
 * Checks the figures that the game rules work out: production, land shares, costs, armies,
 * equipment, turns, quest chests and staff bonuses. A test fills the fixture's realm structs,
 * calls Show to bring them into the PlayerModel, and compares the answers with numbers worked out
 * beforehand. Table rows are global and outlast a test, so most are added under ids set apart for
 * them. The last test clears all tables and builds the lookups made from them twice.
 */
#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/army.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/equipment.h"
#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/offers.h"
#include "data/rules/production.h"
#include "data/rules/turns.h"
#include "data/tables/table_file.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/device/device.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/guild.h"
#include "tables/heroes.h"
#include "tables/rules.h"

using namespace DataHelper;

namespace {

// Rows of their own for these tests, out of the way of the game's.
constexpr int32_t kLevel = 900, kKingdom = 900;

// Tests change these structs first and then call Show, again after each change. Battle and
// inventory are not part of Show; tests that need them fill them in themselves.
struct Rules : testing::Test {
  void Show() {
    Fill(player.Castle(), castle);
    Fill(player.Game(), game);
    Fill(player.Heroes(), heroes);
    Fill(player.Index(), index);
  }
  // A hero at work whose bonus in this building comes out at `bonus` per mille.
  void Employ(int32_t building, int32_t id, realm::Attributes has) {
    castle.Buildings[building].Staff = {id};
    // A Proficiency of 100 gives the full effect; the test on proficiency shows what less does.
    heroes.Heroes_[id] = {.Id = id, .Attributes = has, .Job = {.Id = 1, .Proficiency = 100}};
  }

  PlayerModel player;
  realm::Castle castle;
  realm::Game game;
  realm::Heroes heroes;
  realm::Index index;
};

}  // namespace

TEST_F(Rules, AFarmYieldsWhatTheServerCredits) {
  tables::FarmInfo::mapInfo.Add({.id = kLevel, .IncFoodProfit = 15});
  tables::KingdomInfo::mapInfo.Add({.id = kKingdom, .BonusIds = {2, 9}, .BonusValues = {5, 1}});
  // Must come before Employ, which sets only the staff of a building; assigning the whole building
  // afterwards would wipe it.
  castle.Buildings[2] = {.Id = 2, .Level = kLevel, .CurWorker = 1234};
  Employ(1, 7, {.Strength = 100, .Intelligence = 85});  // 37 per mille
  Employ(2, 8, {.Intelligence = 316});                  // 211 per mille
  castle.Popularity = 93;
  game.ResearchEffects[7] = 7;
  game.VipBonus[2] = 10;
  game.Vip = {.Level = 1, .ExpireAt = 2'000'000'000};
  index.KingdomId = kKingdom;
  Show();
  const Production food = ProductionOf(Good::Food, player.Castle(), player);
  EXPECT_EQ(food.chief.bonus, 37);
  EXPECT_EQ(food.staff.bonus, 211);
  // Each share is taken of the 1234 workers' yield and rounded up by itself: 37 per mille is 45.7,
  // so 46, and 15 per cent is 185.1, so 186. The six shares make 766, with the base 2000, and a
  // popularity of 93 leaves 1860.
  EXPECT_EQ(food.chief.amount, 46);
  EXPECT_EQ(food.staff.amount, 261);
  EXPECT_EQ(food.level.amount, 186);
  EXPECT_EQ(food.research.amount, 87);
  EXPECT_EQ(food.vip.amount, 124);
  EXPECT_EQ(food.other.amount, 62);
  EXPECT_EQ(food.per_hour, 1860);
  EXPECT_EQ(PerHour(Good::Food, player.Castle(), player, 0), 0);
}

TEST_F(Rules, SharesOfTheLandAlwaysMakeAHundred) {
  const struct {
    int64_t farm, workshop, house, waste;
    int64_t farm_percent, waste_percent;
  } cases[] = {{333, 333, 334, 0, 34, 0}, {300, 300, 300, 100, 30, 10}};
  // In the first case each third is 33 and a bit, which would add up to 99; the farm takes the
  // missing one and shows 34. The second case divides evenly.
  for (const auto& c : cases) {
    castle.Land = {.LandTotal = 1000,
                   .LandFarm = c.farm,
                   .LandWorkshop = c.workshop,
                   .LandPresident = c.house,
                   .LandWaste = c.waste};
    Show();
    EXPECT_EQ(PercentBuildingLands(player.Castle(), 2), c.farm_percent);
    EXPECT_EQ(PercentBuildingLands(player.Castle(), 0), c.waste_percent);
    int64_t sum = 0;
    for (const int type : {0, 2, 3, 4, 5, 6}) sum += PercentBuildingLands(player.Castle(), type);
    EXPECT_EQ(sum, 100);
  }
}

TEST_F(Rules, CostsAndTimesRoundWhereTheServerDoes) {
  tables::HQBuildingInfo::mapInfo.Add({.id = kLevel, .ReduceBuildTime = 25});
  castle.Buildings[1] = {.Id = 1, .Level = kLevel};
  // Reductions are added up before they are applied: 25 from the headquarters and 10 from research
  // leave 65 per cent of 1000, so 650. One after the other they would leave 675. The gold loses 10
  // per cent, 899.1, and is rounded down.
  game.ResearchEffects = {{24, 10}, {25, 10}, {5, 3}};
  heroes.Heroes_[7] = {.Id = 7, .Attributes = {.Strength = 123, .Intelligence = 1500}};
  Show();
  const models::Hero* hero = army::GetHero(7, player);
  const std::pair<int64_t, int64_t> figures[] = {
      {CostTimeUpgradeBuilding(1000, player.Castle(), player), 650},
      {CostGoldUpgradeBuilding(999, player), 899},
      {CashToSkipUpgradeBuilding(0), 1},
      {CashToSkipUpgradeBuilding(301), 2},
      {TileBattleCostRebornGold(400, 5), 50'000},
      {TileBattleCostRebornGold(400, 9), 60'000},
      {CoLoa_CostRebornCash(1), 11},
      {MaxRecruitSoldiersOfHero(hero, 5000), 1230},
      {CostGoldUpgradeSeal(10, player), 8730},
      {TurnToExploreLand(5, 0), 0},
  };
  for (size_t i = 0; i < std::size(figures); ++i) {
    EXPECT_EQ(figures[i].first, figures[i].second) << "figure " << i;
  }
  EXPECT_EQ(PopularityEffectCostFoodOfHero(hero), 0.5f);
  // A rich player's products don't fit 32 bits.
  EXPECT_EQ(CostGoldUpgradeSeal(10'000'000, player), 8'730'000'000);
}

TEST_F(Rules, SoldiersGoToTheCentreFirst) {
  tables::SoldierInfo::mapInfo.Add({.id = 2, .Unit = 1});
  tables::SoldierInfo::mapInfo.Add({.id = 4, .Unit = 5});
  // The hero's limit of 800 holds for each force separately: he leads three of them here, and a
  // soldier type with Unit 5 uses it up five times as fast, 800 / 5 = 160.
  heroes.Heroes_[7] = {.Id = 7, .Attributes = {.Soldiers = 800}};
  realm::Battle battle;
  battle.DefendForce1[3] = {.LeaderId = 7, .SoldierType = 2, .DeployedSoldiers = 600};
  battle.DefendForce1[0] = {.LeaderId = 7, .SoldierType = 2, .DeployedSoldiers = 600};
  battle.DefendForce1[1] = {.LeaderId = 9, .SoldierType = 2, .DeployedSoldiers = 5};
  battle.DefendForce1[2] = {.LeaderId = 7, .SoldierType = 4, .DeployedSoldiers = 200};
  Fill(player.Battle(), battle);
  Show();
  // MakeForceData takes what it hands out from this map. Place 3 is served first and gets its 600,
  // place 0 gets the 400 that are left, and nothing of type 2 remains.
  std::map<int32_t, int64_t> soldiers = {{2, 1000}, {4, 500}};
  const ForceData forces = MakeForceData(RecordsOf(army::GetSelectedDenfendForce(player)),
                                         player.Heroes().Heroes_().Values(), soldiers);
  EXPECT_EQ(forces.at(3)[5], 600);
  EXPECT_EQ(forces.at(0)[5], 400);
  EXPECT_EQ(forces.at(1)[5], 0) << "whose leader has left";
  EXPECT_EQ(forces.at(2)[5], 160) << "an elephant counts for five men";
  EXPECT_FALSE(forces.contains(4)) << "a role without a record";
  EXPECT_EQ(soldiers[2], 0);
  // Counts places with soldiers, not different heroes: 0, 2 and 3 are all led by hero 7, and place
  // 1 is empty.
  EXPECT_EQ(NumDeployHeroes(forces, &player), 3);
}

TEST_F(Rules, EquipmentGrowsBeyondFiftyByExperience) {
  for (const auto& [level, exp] : {std::pair(56, 100), std::pair(57, 200), std::pair(58, 300)}) {
    // Rows that are already there are kept, so the experience for level 57 is read back below and
    // not taken to be 200.
    if (!tables::BreakthroughInfo::mapInfo.Contains(level)) {
      tables::BreakthroughInfo::mapInfo.Add({.id = level, .Exp = exp});
    }
  }
  const int32_t enough = tables::BreakthroughInfo::mapInfo[57].Exp;
  // Exactly the experience of row 57 reaches 57, but not 58, which asks for more.
  EXPECT_EQ(EquipmentLevelMax(55, 1, enough), 57);
  EXPECT_EQ(EquipmentLevelMax(60, 1, 1'000'000'000), 60);
  EXPECT_EQ(EquipmentAttribute(0, 5.5f, 10, 20), 0);
  EXPECT_EQ(EquipmentAttribute(10, 1.5f, 11, 3), 28);
  // With the flag the ten per cent is applied twice, 100 to 110 to 121; without it, once.
  EXPECT_EQ(SealAttribute(100, 0, 10, 1, 0, true), 121);
  EXPECT_EQ(SealAttribute(100, 0, 10, 1, 0, false), 110);
  EXPECT_EQ(GetFilterSortEquipmentTypeWeight(2, 5), 8);
}

TEST_F(Rules, OfEqualPiecesTheLastOneNamesTheSetThatAHeroPutsOn) {
  constexpr int32_t kHero = 7, kFirst = 901, kLast = 902, kHelmet = 0, kArmour = 1;
  realm::Inventory inventory;
  for (const int32_t set : {kFirst, kLast}) {
    tables::StarInfo::mapInfo.Add({.id = set * 6 - 6});
    for (const int32_t type : {kHelmet, kArmour}) {
      const int32_t id = set * 10 + type;
      // The later set has the lower Strength, 97 against 98, and is still the one expected, so
      // this difference doesn't decide.
      tables::EquipInfo::mapInfo.Add({.id = id, .Type = type, .Strength = 999 - set, .Kind = set});
      inventory.Equips[id] = {.Id = id, .EquipId = id, .Quality = 1, .Level = 1};
    }
  }
  Fill(player.Inventory(), inventory);
  heroes.Heroes_[kHero].Id = kHero;
  Show();
  std::vector<int32_t> found;
  for (const auto& piece : FastHeroEquip(*army::GetHero(kHero, player), player.Inventory())) {
    found.push_back(piece->EquipId());
  }
  // The helmet comes before the armour, and both belong to the same set: 9020 and 9021.
  EXPECT_EQ(found, (std::vector<int32_t>{kLast * 10, kLast * 10 + 1}));
}

// Whatever servers and players send: no figure turns round at the end of its range, and no computed
// id becomes that of another row.
TEST_F(Rules, HugeNumbersStayHuge) {
  // kRound is 2 to the power of 29, so eight times it is 2 to the power of 32, which is 0 in 32
  // bits. An id computed that way could come round to 907, and the price of 5 in that row would
  // give it away.
  constexpr int32_t kMost = std::numeric_limits<int32_t>::max(), kRound = 536'870'912;
  tables::DacCheMinPriceInfo::mapInfo.Add({.id = 907, .MinPrice = 5});
  heroes.Heroes_[7] = {
      .Id = 7, .Helmet = {.PerHeroId = 1, .PerEffectId = kRound - 1, .PerEffectValue = 907}};
  Show();
  const std::pair<int64_t, int64_t> figures[] = {
      {SealAttribute(kMost, 0, 50, 1, 0, true), kMost},
      {TileBattleCostRebornCash(int64_t{kMost} * 100), kMost},
      {CoLoa_CostRebornCash(int64_t{kMost} * 100), kMost},
      {GoldUpgradeLevelEquipment(kMost, kMost), 0},
      {EquipmentMinPrice(army::GetHero(7, player)->Helmet()), 0},
  };
  for (size_t i = 0; i < std::size(figures); ++i) {
    EXPECT_EQ(figures[i].first, figures[i].second) << "figure " << i;
  }
}

TEST_F(Rules, TurnsGrowWithTimeUpToTheirLimit) {
  const int64_t now = ServerNow();
  for (const auto& [stored, expected] :
       {std::pair(595, 600), std::pair(700, 700), std::pair(10, 15)}) {
    game.Turn = stored;
    // 1000 seconds bring five turns. Growth stops at 600, but a stored 700 is above that limit and
    // is neither raised nor cut.
    game.LastUpdateTurn = now - 1000;
    Show();
    EXPECT_EQ(turns::RealTurns(player), expected);
  }
}

TEST_F(Rules, QuestChestsWaitForDifferentQuests) {
  const struct {
    std::vector<int32_t> finished, opened;
    bool waits;
  } cases[] = {
      {{1, 2, 3, 4, 5, 6, 7, 7, 7, 7}, {}, true},
      {{1, 2, 3, 4, 5, 6, 7, 7, 7, 7}, {1}, false},
      {{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}, {1}, true},
      {{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}, {1, 2}, false},
  };
  // Finished quests count once each: the ten entries ending in four 7s are only seven different
  // quests. Seven are enough for the first chest but not the second; twelve are enough for the
  // second but not a third.
  for (const auto& c : cases) {
    models::QuestLine line;
    Fill(line, realm::QuestLine{.ListFinishedQuestId = c.finished, .ListOpenedChestId = c.opened});
    EXPECT_EQ(CheckGotDailyDone(line), c.waits);
    EXPECT_FALSE(CheckGotQuestDone(line));  // other lines have no chests
  }
}

TEST_F(Rules, StaffBonusesGrowWithProficiency) {
  // Without any proficiency half of the effect is left, rounded up from 3.5 to 4, and it grows
  // evenly to the whole at 100, so 50 gives three quarters.
  EXPECT_EQ(RealFuncEffect(7, 0), 4);
  EXPECT_EQ(RealFuncEffect(7, 100), 7);
  EXPECT_EQ(RealFuncEffect(100, 50), 75);
  Employ(2, 8, {.Intelligence = 316});
  // Takes away the proficiency that Employ gave, so the 211 per mille of this hero falls to 105.5,
  // rounded up to 106.
  heroes.Heroes_[8].Job = {};  // the first day at work
  Show();
  EXPECT_EQ(StaffBonus(2, player.Castle(), player), 106);
  // Handing over the staff as a list must give the same as reading it from the castle.
  EXPECT_EQ(StaffBonus(2, {8}, player), 106);
  EXPECT_EQ(HeroBaseSoldiers(1), 50);
  EXPECT_EQ(HeroBaseSoldiers(5), 400);
  EXPECT_EQ(CostGoldIncHeroLoyal(60), 40'000);
  EXPECT_EQ(CostCashIncHeroLoyal(0), 11);
  EXPECT_EQ(StaffBonusText(17), 99);
  EXPECT_EQ(StaffBonusText(16), 100);
}

TEST_F(Rules, NewContentRenewsWhatWasMadeOfTheOld) {
  // Replaces the whole content and then calls Init, which has to come last because it builds its
  // lookups from these rows.
  const auto read = [](int32_t exp, int32_t glory, int32_t companion) {
    tables::ForgetAll();
    tables::HeroExpInfo::mapInfo.Add({.id = 1});
    tables::HeroExpInfo::mapInfo.Add({.id = 2, .Exp = exp});
    tables::HeroExpInfo::mapInfo.Add({.id = 3, .Exp = exp * 2});
    tables::WarlordTitleInfo::mapInfo.Add({.id = 1});
    tables::WarlordTitleInfo::mapInfo.Add({.id = 5, .NeedGlory = glory});
    for (const int32_t id : {1, 2, 3}) {
      tables::HeroInfo::mapInfo.Add({.id = id, .SubID = id, .Kingdom = 1});
    }
    tables::HeroInfo::mapInfo.Add({.id = 4, .SubID = 4, .Kingdom = 9});  // of no kingdom
    // Hero 4 is required as well but belongs to no valid kingdom, so the bond comes out as the
    // companion's id and the one hero left, {7, 2}.
    tables::CompanionInfo::mapInfo.Add({.id = 7, .Hero = 1, .RequireHeroes = {companion, 4}});
    tables::LMResearchInfo::mapInfo.Add({.id = 8, .Type = 2, .Level = companion, .TotalExp = exp});
    tables::LMResearchInfo::mapInfo.Add({.id = 9, .Type = 99, .Level = 99});  // fits nowhere
    Init();
  };
  using Bonds = std::vector<Ids>;
  read(100, 50, 2);
  EXPECT_EQ(HeroLevelFromExp(150), 2);
  EXPECT_EQ(GloryLevel(60), 5);
  EXPECT_EQ(GetHeroCompanionInfo(1), (Bonds{{7, 2}}));
  EXPECT_EQ(FindLMRId(2, 2), 8);
  // The same questions now get other answers: 150 experience no longer reaches the 200 for level
  // 2, and 60 glory falls short of 70. Research of type 2 has moved from level 2 to 3, so the old
  // place must be empty again.
  read(200, 70, 3);
  EXPECT_EQ(HeroLevelFromExp(150), 1);
  EXPECT_EQ(GloryLevel(60), 1);
  EXPECT_EQ(GetHeroCompanionInfo(1), (Bonds{{7, 3}}));
  EXPECT_EQ(FindLMRId(2, 2), 0);
  EXPECT_EQ(FindLMRExpTree(2)[3], 200);
  EXPECT_EQ(FindLMRId(99, 99), 0);
  EXPECT_TRUE(GetHeroesBySubId(9, 4).empty());
}
