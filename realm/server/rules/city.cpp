#include <algorithm>

#include "data/rules/army.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/features.h"
#include "data/rules/heroes.h"
#include "data/rules/production.h"
#include "data/rules/stock.h"
#include "models/city.h"
#include "realm/messages/city.h"
#include "realm/models/activity.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/figures.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "realm/server/rules/strengths.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/rules.h"
#include "tables/shops.h"

// The castle: what time brings, building, workers, research.
namespace realm {
namespace {

namespace building = DataHelper::building;

void FinishWorks(Player& player, int64_t now) {
  for (auto& [id, building] : player.Castle->Buildings) {
    if (building.UpgradingLevel == 0 || building.FinishedUpgradeAt > now) continue;
    building.Level = building.UpgradingLevel;
    building.UpgradingLevel = 0;
    building.FinishedUpgradeAt = 0;
  }
  Activity& activity = *player.Activity;
  for (auto research = activity.Researching.begin(); research != activity.Researching.end();) {
    if (research->second > now) {
      ++research;
      continue;
    }
    activity.Researched[research->first] = 1;
    research = activity.Researching.erase(research);
  }
}

// What was studied counts with its highest level.
void ApplyResearch(Player& player) {
  Game& game = *player.Game;
  game.GameFeature = 0;
  if (game.Level >= 5) game.GameFeature |= feature::kBinhLoan;
  if (game.Level >= 6) game.GameFeature |= feature::kArena;
  const auto by_soldier = [](auto& quantities, int32_t type) -> auto& {
    using Quantities = std::remove_reference_t<decltype(quantities)>;
    static constexpr decltype(&Quantities::Total) kTypes[] = {
        &Quantities::Total,   &Quantities::Peasant,       &Quantities::Infantry,
        &Quantities::Archers, &Quantities::FlailElephant, &Quantities::Cavalry,
        &Quantities::Sword};
    return quantities.*kTypes[std::clamp(type, 0, 6)];
  };
  constexpr int32_t kClearingLand = 16;
  int64_t clearing = 0;
  for (const auto& [id, done] : player.Activity->Researched) {
    const tables::ResearchInfo* research = tables::ResearchInfo::mapInfo.Find(id);
    if (research == nullptr || research->Effect.size() < 2) continue;
    const tables::Ints& effect = research->Effect;
    const int32_t last = effect[effect.size() - 1];
    const auto raise = [last](auto& value) { value = std::max<int64_t>(value, last); };
    if (effect[0] == 1) {
      raise(by_soldier(player.Battle->ResearchSoldierDmg, effect[1]));
    } else if (effect[0] == 2) {
      raise(by_soldier(player.Battle->ResearchSoldierHp, effect[1]));
    } else if (effect[0] == 3) {
      raise(by_soldier(player.Battle->SoldierLevel, effect[1]));
    } else if (effect[0] == 4) {
      game.GameFeature |= last;
    } else if (effect[0] == kClearingLand) {
      raise(clearing);
    } else {
      raise(game.ResearchEffects[effect[0]]);
    }
  }
  // Land is wide here: what wits alone would clear is too little to be noticed.
  constexpr int64_t kWide = 50;
  game.ResearchEffects[kClearingLand] = static_cast<int32_t>((100 + clearing) * kWide - 100);
}

// Rates and capacities as the client's own formulas give them.
void Reckon(Player& player, int64_t now) {
  const Figures figures(player, now);
  const models::Castle& castle = figures.model.Castle();
  const auto rate = [&](DataHelper::Good good) {
    return player.Castle->Buildings[static_cast<int32_t>(good)].Level > 0
               ? DataHelper::PerHour(good, castle, figures.model)
               : 0;
  };
  // Who leads a kind whose arms he doesn't make is brought half as many as by a first workshop.
  const auto arms = [&](DataHelper::Good good, int32_t SoldierLevel::* known) {
    const auto maker = static_cast<int32_t>(good);
    const bool brought =
        player.Battle->SoldierLevel.*known > 0 && player.Castle->Buildings[maker].Level == 0;
    return brought ? int64_t{DataHelper::FindBuildingLevel(maker, 1)->brings[0]} / 2 : rate(good);
  };
  using DataHelper::Good;
  player.Castle->Profit = {.Gold = rate(Good::Gold),
                           .Food = rate(Good::Food),
                           .Shield = arms(Good::Shield, &SoldierLevel::Infantry),
                           .Bow = arms(Good::Bow, &SoldierLevel::Archers),
                           .Horse = arms(Good::Horse, &SoldierLevel::Cavalry),
                           .Elephant = arms(Good::Elephant, &SoldierLevel::FlailElephant),
                           .Sword = arms(Good::Sword, &SoldierLevel::Sword),
                           .Peasant = rate(Good::Peasant),
                           .HoaCuong = rate(Good::Stone),
                           .Pop = rate(Good::Pop)};
  const auto capacity = [&](DataHelper::Capacity which) {
    return player.Castle->Buildings[static_cast<int32_t>(which)].Level > 0
               ? DataHelper::CapacityOf(which, castle, figures.model).total
               : 0;
  };
  const auto stores = [](int64_t goods) {
    const int64_t arms = DataHelper::WarehouseCapacityEquipment(goods);
    return Resource{.Gold = goods,
                    .Food = goods,
                    .Shield = arms,
                    .Bow = arms,
                    .Horse = arms,
                    .Elephant = arms,
                    .Sword = arms,
                    .HoaCuong = DataHelper::WarehouseCapacityStone(goods)};
  };
  player.Game->MaxResource = stores(capacity(DataHelper::Capacity::Warehouse));
  player.Game->SafeResource = stores(capacity(DataHelper::Capacity::HiddenWarehouseSafe));
  player.Castle->MaxPop = DataHelper::HouseMaxPop(castle, player.Castle->Land.LandPresident);
  player.Game->MaxResource.Pop = player.Castle->MaxPop;
  player.Game->MaxResource.Peasant =
      DataHelper::TrainingGroundMaxPeasant(castle, player.Castle->Land.LandTrainingGroup);
  player.Castle->MaxPopularity =
      std::max<int64_t>(88, capacity(DataHelper::Capacity::TemplePopularity));
  const int64_t spies = capacity(DataHelper::Capacity::SpyPoints);
  player.Castle->SpyScore = {.Score = static_cast<int32_t>(spies),
                             .Level = DataHelper::SpyPointLevel(static_cast<int32_t>(spies))};
  int64_t workers = 0;
  for (const auto& [id, building] : player.Castle->Buildings) workers += building.CurWorker;
  player.Castle->FreePop = std::max<int64_t>(0, player.Castle->Pop - workers);
}

// What an hour brings, spread over its seconds. Full stores take no more.
void Harvest(Player& player, int64_t from, int64_t to) {
  // Whole hours apart: what a king earns, times the seconds since 1970, needs more than 64 bits.
  const auto earned = [](int64_t rate, int64_t until) {
    return rate * (until / 3600) + rate * (until % 3600) / 3600;
  };
  const auto grow = [&](int64_t& stock, int64_t rate, int64_t most) {
    const int64_t grown = earned(rate, to) - earned(rate, from);
    if (stock < most) stock = std::min(most, stock + grown);
  };
  Resource& stock = player.Game->Resource;
  const Resource& rate = player.Castle->Profit;
  const Resource& most = player.Game->MaxResource;
  for (int64_t Resource::* of :
       {&Resource::Gold, &Resource::Food, &Resource::Shield, &Resource::Bow, &Resource::Horse,
        &Resource::Elephant, &Resource::Sword, &Resource::Peasant, &Resource::HoaCuong}) {
    grow(stock.*of, rate.*of, most.*of);
  }
  grow(player.Castle->Pop, rate.Pop, player.Castle->MaxPop);
  stock.Pop = player.Castle->Pop;
}

void Live(Realm&, Person& person, int64_t now) {
  FinishWorks(person.player, now);
  ApplyResearch(person.player);
  Reckon(person.player, now);
  if (now - person.lived_until >= 10) {
    Harvest(person.player, person.lived_until, now);
    person.lived_until = now;
  }
}

void RequireLevel(Player& player, int32_t id, int32_t level) {
  Turn::Require(player.Castle->Buildings[id].Level >= level,
                fmt::format("Cần {} cấp {}.",
                            NameOf(tables::BuildingInfo::mapInfo.OrUnknown(id).Name), level));
}

void UpgradeBuilding(Turn& turn, const ask::UpgradeBuilding& asked) {
  Player& player = turn.player();
  Turn::Require(asked.building_id >= 1 && asked.building_id <= 18, "Không có công trình này.");
  Building& building = player.Castle->Buildings[asked.building_id];
  const int32_t level = building.Level + 1;
  const tables::BuildingInfo* info = tables::BuildingInfo::mapInfo.Find(asked.building_id);
  const auto next = DataHelper::FindBuildingLevel(asked.building_id, level);
  Turn::Require(info && next && level <= info->MaxLv, "Công trình này đã cao nhất rồi.");
  Turn::Require(asked.up_to_level == level, "Phải nâng lần lượt từng cấp.");
  Turn::Require(building.UpgradingLevel == 0, "Công trình đang được nâng cấp.");
  const auto busy = std::ranges::count_if(
      player.Castle->Buildings, [](const auto& one) { return one.second.UpgradingLevel > 0; });
  Turn::Require(busy < player.Castle->NumUpgradeSlot,
                "Thợ đang bận cả. Ngài hãy rút ngắn việc đang làm, hoặc mở thêm một đội thợ.");
  RequireLevel(player, building::kHeadquarters,
               std::max(info->RequireHQLevel, next->require_headquarters));
  RequireRank(*player.Game, next->require_lord);

  const Figures figures(player, turn.realm.Clock());
  const int64_t gold = DataHelper::CostGoldUpgradeBuilding(next->cost_gold, figures.model);
  Pay(player, resource::kGold, gold);
  Pay(player, resource::kFood, next->cost_food);
  Pay(player, resource::kHoaCuong, next->cost_stone);
  building.UpgradingLevel = level;
  building.FinishedUpgradeAt =
      turn.realm.Clock() +
      DataHelper::CostTimeUpgradeBuilding(next->seconds, figures.model.Castle(), figures.model);
}

void SkipUpgrade(Turn& turn, const ask::SkipDelayOfUpgradeBuilding& asked) {
  Player& player = turn.player();
  Building& building = player.Castle->Buildings[asked.building_id];
  Turn::Require(building.UpgradingLevel > 0, "Công trình không có gì đang làm.");
  const int64_t left = building.FinishedUpgradeAt - turn.realm.Clock();
  if (left > player.Game->FreeSkipDuration) {
    PayCash(player, DataHelper::CashToSkipUpgradeBuilding(left));
  }
  building.FinishedUpgradeAt = turn.realm.Clock();
}

void OpenSlot(Turn& turn, const ask::OpenUpgradeSlot&) {
  Player& player = turn.player();
  Turn::Require(player.Castle->NumUpgradeSlot < 2, "Đã đủ đội thợ.");
  PayCash(player, player.Price->Prices[stock::price::kBuilders]);
  player.Castle->NumUpgradeSlot = 2;
}

// Turns pay for it, by what the hero can do at once.
void EditLand(Turn& turn, const ask::EditLand& asked) {
  Player& player = turn.player();
  static constexpr int64_t LandType::* kLands[] = {
      nullptr,
      nullptr,
      &LandType::LandFarm,
      &LandType::LandWorkshop,
      &LandType::LandPresident,
      &LandType::LandTrainingGroup,
      &LandType::LandQuarry,
  };
  Turn::Require(asked.building_id >= 2 && asked.building_id <= 6, "Công trình này không có đất.");
  LandType& land = player.Castle->Land;
  int64_t& own = land.*kLands[asked.building_id];
  const int64_t change = asked.land - own;
  const Figures figures(player, turn.realm.Clock());
  const models::Hero* hero = army::GetHero(asked.executive_hero, figures.model);
  Turn::Require(hero != nullptr, "Cần một võ tướng đứng ra khai hoang.");
  Turn::Require(!DataHelper::IsHeroBusy(hero),
                "Võ tướng này đang có việc. Ngài chọn người khác, hoặc chờ người ấy về.");
  const int64_t most = DataHelper::MaxExploreLandOfHero(hero, figures.model);
  Turn::Require(asked.land >= 0 && change <= land.LandWaste, "Không còn đủ đất hoang.");
  Turn::Require(std::abs(change) <= most,
                "Một lượt võ tướng này không khai hoang nổi chừng ấy. Ngài chọn ít hơn.");
  PayTurns(player, DataHelper::TurnToExploreLand(std::abs(change), most), turn.realm.Clock());
  own += change;
  land.LandWaste -= change;
  Building& building = player.Castle->Buildings[asked.building_id];
  if (asked.building_id != building::kHouse) {
    building.MaxWorker = DataHelper::MaxWorkersOfBuilding(own);
    building.CurWorker = std::min(building.CurWorker, building.MaxWorker);
  }
}

// Nobody holds two posts. What somebody has learnt in one serves him in the next.
void TakeOffice(Player& player) {
  std::map<int32_t, int32_t> jobs;
  for (const auto& [id, building] : player.Castle->Buildings) {
    for (const int32_t hero : building.Staff) {
      if (hero == 0) continue;
      Turn::Require(jobs.emplace(hero, RowOf<tables::BuildingInfo>(id).Staff).second,
                    "Mỗi người chỉ giữ một chức. Ngài gỡ chức cũ của người ấy trước đã.");
    }
  }
  for (auto& [id, hero] : player.Heroes->Heroes_) {
    const auto job = jobs.find(id);
    hero.Job.Id = job == jobs.end() ? 0 : job->second;
  }
}

// Whoever holds a post gets to know its work, a percent each quarter of an hour.
void Practise(Realm&, Person& person, int64_t now) {
  constexpr int64_t kPercent = 900;
  for (auto& [id, hero] : person.player.Heroes->Heroes_) {
    HJob& job = hero.Job;
    if (job.Id == 0 || job.Proficiency >= 100) continue;
    if (job.LastUpdateProf == 0) job.LastUpdateProf = static_cast<int32_t>(now);
    const auto learnt = static_cast<int32_t>((now - job.LastUpdateProf) / kPercent);
    job.Proficiency = std::min(100, job.Proficiency + learnt);
    job.LastUpdateProf += learnt * kPercent;
  }
}

// An empty list leaves a post as it is, a zero empties it.
void EditStaff(Turn& turn, const ask::EditBuildingStaff& asked) {
  Player& player = turn.player();
  using Asked = ask::EditBuildingStaff;
  static constexpr std::vector<int32_t> Asked::* kPosts[] = {&Asked::tong_tran,
                                                             &Asked::dien_so,
                                                             &Asked::bao_pho,
                                                             &Asked::chu_su,
                                                             &Asked::phu_uy,
                                                             &Asked::luc_su,
                                                             &Asked::do_uy,
                                                             &Asked::vo_uy,
                                                             &Asked::dai_hoc_si,
                                                             &Asked::giam_ba,
                                                             &Asked::dien_ba,
                                                             &Asked::khu_mat_su,
                                                             &Asked::hong_lo_tu,
                                                             &Asked::giam_che_su_shield,
                                                             &Asked::giam_che_su_bow,
                                                             &Asked::giam_che_su_elephant,
                                                             &Asked::giam_che_su_horse,
                                                             &Asked::giam_che_su_sword};
  for (int32_t job = 1; job <= 18; ++job) {
    const std::vector<int32_t>& wanted = asked.*kPosts[job - 1];
    if (wanted.empty()) continue;
    const tables::JobInfo& info = RowOf<tables::JobInfo>(job);
    Building& building = player.Castle->Buildings[info.Building];
    std::vector<int32_t> staff = wanted;
    std::erase(staff, 0);
    const auto places = static_cast<size_t>(RowOf<tables::BuildingInfo>(building.Id).NumOfStaff);
    Turn::Require(staff.size() <= places, "Chức này đã đủ người. Ngài gỡ bớt một người trước đã.");
    for (const int32_t hero : staff) {
      Turn::Require(player.Heroes->Heroes_.contains(hero), "Không có võ tướng này.");
    }
    staff.resize(places);
    building.Staff = staff;
  }
  TakeOffice(player);
}

// Shortens a building's or a research's time: with owned items, one that is bought, or for nothing
// when little is left.
void ReduceCooldown(Turn& turn, const ask::BuyReduceCooldownTime& asked) {
  Player& player = turn.player();
  const int64_t now = turn.realm.Clock();
  const auto studied = player.Activity->Researching.find(asked.research_id);
  const bool study = asked.research_id > 0;
  Turn::Require(study ? studied != player.Activity->Researching.end()
                      : player.Castle->Buildings[asked.building_id].UpgradingLevel > 0,
                "Việc này đã xong rồi.");
  int64_t end =
      study ? studied->second : player.Castle->Buildings[asked.building_id].FinishedUpgradeAt;
  if (asked.shop_id > 0 || asked.item_id > 0) {
    int32_t item = asked.item_id;
    if (asked.shop_id > 0) {
      const tables::ShopInfo* offer = tables::ShopInfo::mapInfo.Find(asked.shop_id);
      Turn::Require(offer && offer->Cash > 0 && offer->Cash == asked.cash, "Giá đã thay đổi.");
      PayCash(player, offer->Cash);
      item = offer->Reward[0][1];
    } else {
      int32_t& owned = player.Inventory->Items[item];
      Turn::Require(asked.item_quantity > 0 && owned >= asked.item_quantity, "Không đủ vật phẩm.");
      owned -= asked.item_quantity;
    }
    const tables::ItemInfo* info = tables::ItemInfo::mapInfo.Find(item);
    Turn::Require(info && !info->Params.empty(), "Vật phẩm này không rút ngắn được.");
    const int64_t each = info->Params[0], free = now + player.Game->FreeSkipDuration;
    end -= each * std::max(1, asked.item_quantity);
    // Whoever holds the button down keeps those that hurry what costs nothing by then.
    int32_t spare = 0;
    while (asked.shop_id == 0 && spare < asked.item_quantity && end + each * (spare + 1) < free) {
      ++spare;
    }
    if (spare > 0) {
      player.Inventory->Items[item] += spare;
      end = now;
    }
  } else {
    Turn::Require(end - now < player.Game->FreeSkipDuration,
                  "Còn lâu quá, chưa xong miễn phí được. Ngài dùng Đồng hồ cát mà rút ngắn.");
    end = now;
  }
  end = std::max(end, now);
  if (study) {
    studied->second = static_cast<int32_t>(end);
  } else {
    player.Castle->Buildings[asked.building_id].FinishedUpgradeAt = end;
  }
}

void FillWorkers(Turn& turn, const ask::EditBuildingWorker& asked) {
  Player& player = turn.player();
  const auto found = player.Castle->Buildings.find(asked.building_id);
  Turn::Require(found != player.Castle->Buildings.end(), "Không có công trình này.");
  Building& building = found->second;
  Turn::Require(asked.worker >= 0 && asked.worker <= building.MaxWorker,
                "Đất chỉ đủ chỗ cho từng ấy người làm. Muốn thêm, ngài hãy khai hoang.");
  Turn::Require(asked.worker - building.CurWorker <= player.Castle->FreePop,
                "Dân trong thành đã có việc cả. Nâng Khu dân cư để có thêm người.");
  building.CurWorker = asked.worker;
}

void Research(Turn& turn, const ask::Research& asked) {
  Player& player = turn.player();
  Activity& activity = *player.Activity;
  const tables::ResearchInfo* research = tables::ResearchInfo::mapInfo.Find(asked.research_id);
  Turn::Require(research != nullptr, "Không có nghiên cứu này.");
  Turn::Require(
      !activity.Researched.contains(research->id) && !activity.Researching.contains(research->id),
      "Đã nghiên cứu rồi.");
  Turn::Require(static_cast<int32_t>(activity.Researching.size()) < activity.ResearchSlotNum,
                "Học sĩ đang bận cả. Ngài hãy rút ngắn việc họ đang làm, hoặc chờ họ xong.");
  const int32_t first = research->RequireOtherResearch;
  const int32_t place = DataHelper::ResearchPosIdFromResearchId(first);
  Turn::Require(first == 0 || activity.Researched.contains(first),
                fmt::format("Cần nghiên cứu {} cấp {} trước đã.",
                            NameOf(tables::ResearchPosInfo::mapInfo.OrUnknown(place).Name),
                            tables::ResearchInfo::mapInfo.OrUnknown(first).Level));
  for (size_t i = 0; i < research->RequireBuildings.size(); ++i) {
    RequireLevel(player, research->RequireBuildings[i], research->RequireBuildingLevels[i]);
  }
  Pay(player, resource::kGold, research->NeedGold);
  Pay(player, resource::kFood, research->NeedFood);
  const Figures figures(player, turn.realm.Clock());
  activity.Researching[research->id] = static_cast<int32_t>(
      turn.realm.Clock() + DataHelper::CostTimeResearch(research->Seconds, figures.model));
}

const bool kRules = Register({UpgradeBuilding, SkipUpgrade, OpenSlot, FillWorkers, Research,
                              EditLand, EditStaff, ReduceCooldown}) &&
                    RegisterPassing(Live) && RegisterPassing(Practise);

}  // namespace
}  // namespace realm
