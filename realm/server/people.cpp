#include "realm/server/people.h"

#include <algorithm>

#include "battle/strategies/strategies.h"
#include "data/player/server_clock.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/offers.h"
#include "data/rules/rewards.h"
#include "data/rules/turns.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/text/format.h"
#include "platform/text/unicode.h"
#include "realm/messages/chat.h"
#include "realm/models/activity.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/guild.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/figures.h"
#include "realm/server/rules/equipment.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"
#include "tables/shops.h"

namespace realm {
int64_t NextMidnight(int64_t now) {
  return DataHelper::secondsOfDay(DataHelper::findServerDay(now) + 1);
}

void RequireName(const Realm& realm, const std::string& name) {
  constexpr const char* kTaken = "Tên này đã có người dùng.";
  const size_t letters = text::ToUtf16(name).size();
  Turn::Require(letters >= 4 && letters <= 12, "Tên dài từ 4 đến 12 ký tự, kể cả dấu cách.");
  for (const auto& [id, person] : realm.people) {
    Turn::Require(person.player.Index->UserName != name, kTaken);
  }
  for (const auto& [id, guild] : realm.guilds) {
    for (const auto& [number, member] : guild.Members) {
      Turn::Require(member.UserName != name || realm.people.contains(member.UserId), kTaken);
    }
  }
}

void RequireRank(const Game& game, int32_t level) {
  const auto* rank = tables::WarlordTitleInfo::mapInfo.Find(level);
  if (game.Level >= level || rank == nullptr) return;
  throw Refusal{text::Format("Cần ngài đạt cấp {0}, còn thiếu {1:#,0} uy danh.", level,
                             rank->NeedGlory - game.Glory)};
}

void RequireArmy(const std::map<int32_t, Troop>& army) {
  Turn::Require(!army.empty(), "Chưa có tướng nào dẫn quân. Ngài hãy xếp đội hình trước đã.");
}

[[noreturn]] static void Lack(const std::string& what, int64_t missing) {
  throw Refusal{text::Format("Không đủ {0}, còn thiếu {1:#,0}.", what, missing)};
}

void Take(Player& player, Shelf shelf, int32_t id, int32_t count) {
  int32_t& owned = ((*player.Inventory).*shelf)[id];
  Turn::Require(count >= 0, "Chưa chọn số lượng.");
  if (owned < count) {
    Lack(shelf == &Inventory::Cards
             ? "thẻ " + NameOf(tables::HeroInfo::mapInfo.OrUnknown(id).Name)
             : NameOf(shelf == &Inventory::Gems ? tables::GemInfo::mapInfo.OrUnknown(id).Name
                                                : tables::ItemInfo::mapInfo.OrUnknown(id).Name),
         count - owned);
  }
  owned -= count;
}

int32_t NextEquipId(const Player& player) {
  int32_t last = player.Inventory->Equips.empty() ? 0 : player.Inventory->Equips.rbegin()->first;
  for (const auto& [id, hero] : player.Heroes->Heroes_) {
    for (const Worn& worn : kWorn) last = std::max(last, (hero.*worn.piece).Id);
  }
  return last + 1;
}

Hero& HeroOf(Player& player, int32_t id) {
  const auto hero = player.Heroes->Heroes_.find(id);
  if (hero == player.Heroes->Heroes_.end()) throw Refusal{"Không có võ tướng này."};
  return hero->second;
}

int32_t PowerOf(const Attributes& of_hero) {
  return 2 * (of_hero.Strength + of_hero.Intelligence + of_hero.Agility) + of_hero.Soldiers;
}

void LearnAbilities(Hero& hero) {
  const int32_t id = hero.Id;
  HAbilities& has = hero.Ability;
  const auto learn = [&hero](int32_t from_level, int32_t& ability, int32_t learnt) {
    if (ability == 0 && hero.Level >= from_level) ability = learnt;
  };
  learn(1, has.Slot1, 1 + id % 19);
  learn(1, has.Slot2, 20 + id % 13);
  learn(40, has.Slot3, 1 + (id + 6) % 19);
  learn(70, has.Slot4, 1 + (id + 11) % 19);
  learn(100, has.Slot5, 20 + (id + 5) % 13);
  learn(115, has.Slot6, 1 + (id + 15) % 19);
}

Hero MakeHero(int32_t id, int32_t level, int32_t loyal, int32_t reborn) {
  Hero hero{.Id = id,
            .Loyal = loyal,
            .TotalLoyal = loyal,
            .Level = level,
            .RebornCount = reborn,
            .IsSameKingdom = true};
  const tables::HeroInfo* info = tables::HeroInfo::mapInfo.Find(id);
  if (info == nullptr) return hero;
  using DataHelper::Stat;
  const auto stat = [&](Stat which) {
    return DataHelper::HeroLevelStat(*info, which, level, reborn, loyal);
  };
  hero.Attributes.Strength = stat(Stat::Strength);
  hero.Attributes.Intelligence = stat(Stat::Intelligence);
  hero.Attributes.Agility = stat(Stat::Agility);
  hero.Attributes.Soldiers = DataHelper::HeroLevelSoldiers(*info, level, reborn);
  hero.Attributes.Heal = 100 + hero.Attributes.Strength * 2;
  if (const auto* exp = tables::HeroExpInfo::mapInfo.Find(level)) hero.Exp = exp->Exp + 1;
  if (const auto* next = tables::HeroExpInfo::mapInfo.Find(level + 1); next && level > 1) {
    hero.Exp += (next->Exp - hero.Exp) * (id * 37 % 90) / 100;
  }
  LearnAbilities(hero);
  const int strategies = battle::CountStrategies();
  hero.Strategy = {.Slot1 = 1 + id % strategies,
                   .Slot2 = level < 30 ? 0 : 1 + (id + 7) % strategies};
  hero.StrategyLevel.TotalPoints = DataHelper::StrategyPoints(*info, reborn);
  if (level >= 30)
    hero.Generalissimo = {.Slot1 = 11 + id % 5 * 10};  // others lead their land's men
  hero.Power = PowerOf(hero.Attributes);
  return hero;
}

void OpenQuest(const Player& player, QuestLine& line, int32_t id, int32_t done) {
  const tables::QuestInfo* quest = tables::QuestInfo::mapInfo.Find(id);
  if (quest == nullptr) return;
  line.ActiveGroups[quest->Group] = {.QuestId = id, .Done = done, .Need = quest->Need};
  line.Rewards.push_back(Promised(player, quest->Reward));
  line.Rewards.back().Id = id;
}

void Fill(Gift& gift, std::span<const int32_t> reward, int32_t times) {
  const auto at = [&](size_t place) { return place < reward.size() ? reward[place] : 0; };
  const auto next = [](const auto& map) { return map.empty() ? 0 : map.rbegin()->first + 1; };
  const int32_t count = at(2) * times;
  switch (at(0)) {
    case reward::kResource:
      gift.Resources[next(gift.Resources)] = {.ResourceType = at(1), .Quantity = count};
      break;
    case reward::kItem:
      gift.Items[next(gift.Items)] = {.ItemType = at(1), .Quantity = count};
      break;
    case reward::kEquipment:
      for (int32_t i = 0; i < times; ++i) {
        gift.Equips[next(gift.Equips)] = {
            .EquipId = at(1), .Quality = at(2), .Star = at(4), .Level = at(3)};
      }
      break;
    case reward::kGem:
      gift.Gems[next(gift.Gems)] = {.GemId = at(1), .Quantity = count};
      break;
    case reward::kHero:
      for (int32_t i = 0; i < times; ++i) gift.Heroes.push_back(MakeHero(at(1), 1));
      break;
    case reward::kCard:
      gift.Cards[next(gift.Cards)] = {.HeroId = at(1), .Quantity = count};
      break;
    default:
      break;
  }
}

Gift Promised(const Player& player, const tables::IntLists& rewards, int32_t count) {
  Gift gift;
  for (const tables::Ints& entry : rewards) {
    std::vector<int32_t> reward(entry.begin(), entry.end());
    if (reward[0] == reward::kCard) {
      reward[1] = DataHelper::HeroOnCard(player.Index->KingdomId, reward[1]);
      Turn::Require(reward[1] != 0, "Người này không ở đất của ngài.");
    }
    Fill(gift, reward, count);
  }
  return gift;
}

void Give(Player& player, const Gift& gift) {
  for (const auto& [place, cell] : gift.Resources) {
    if (int64_t* stock = Stock(player, cell.ResourceType)) *stock += cell.Quantity;
    if (cell.ResourceType == resource::kTurns) player.Game->Turn += cell.Quantity;
    if (cell.ResourceType == resource::kCash) player.Game->Cash += cell.Quantity;
    if (cell.ResourceType == resource::kBinhLoanCoins) player.Game->BinhLoanCoin += cell.Quantity;
    if (cell.ResourceType == resource::kChieuHienCoins) player.Game->ChieuHienCoin += cell.Quantity;
    if (cell.ResourceType == resource::kInvitations) player.Game->ChieuHienCard += cell.Quantity;
  }
  for (const auto& [place, cell] : gift.Items)
    player.Inventory->Items[cell.ItemType] += cell.Quantity;
  for (const auto& [place, cell] : gift.Gems) player.Inventory->Gems[cell.GemId] += cell.Quantity;
  for (const auto& [place, cell] : gift.Cards)
    player.Inventory->Cards[cell.HeroId] += cell.Quantity;
  for (const auto& [place, equip] : gift.Equips) {
    const int32_t id = NextEquipId(player);
    Equip& owned = player.Inventory->Equips[id] = equip;
    owned.Id = id;
    // Of a new seal the tables tell only the level.
    if (tables::EquipInfo::mapInfo.OrUnknown(equip.EquipId).Type == 6 && equip.SealKingdom == 0) {
      owned.SealKingdom = player.Index->KingdomId;
      owned.BreakThroughExp = tables::SealExpTreeInfo::mapInfo.OrUnknown(equip.Level).Exp;
    }
  }
  for (const Hero& hero : gift.Heroes) player.Heroes->Heroes_.try_emplace(hero.Id, hero);
}

int64_t* Stock(Player& player, int32_t id) {
  Resource& stock = player.Game->Resource;
  switch (id) {
    case resource::kFood:
      return &stock.Food;
    case resource::kGold:
      return &stock.Gold;
    case resource::kPeasants:
      return &stock.Peasant;
    case resource::kShields:
      return &stock.Shield;
    case resource::kBows:
      return &stock.Bow;
    case resource::kElephants:
      return &stock.Elephant;
    case resource::kHorses:
      return &stock.Horse;
    case resource::kSwords:
      return &stock.Sword;
    case resource::kHoaCuong:
      return &stock.HoaCuong;
    case resource::kHungBao:
      return &player.Game->HungBao;
    default:
      return nullptr;
  }
}

void Pay(Player& player, int32_t id, int64_t amount) {
  int64_t* stock = id == resource::kCash ? &player.Game->Cash : Stock(player, id);
  if (stock == nullptr || amount < 0) throw Refusal{"Không trả bằng thứ này được."};
  if (*stock < amount) {
    Lack(NameOf(tables::ResourceTypeInfo::mapInfo.OrUnknown(id).Name), amount - *stock);
  }
  *stock -= amount;
}

void PayCoins(int32_t& purse, int32_t coin, int64_t amount) {
  const int64_t left = purse;
  if (left < amount) {
    Lack(NameOf(tables::ResourceTypeInfo::mapInfo.OrUnknown(coin).Name), amount - left);
  }
  purse = static_cast<int32_t>(left - amount);
}

void PayCash(Player& player, int64_t cash) {
  Pay(player, resource::kCash, cash);
}

void PayTurns(Player& player, int64_t turns, int64_t now) {
  const int64_t left = turns::RealTurns(Figures(player, now).model);
  if (turns > left) {
    throw Refusal{fmt::format("Cần {} lượt hành quân, ngài còn {}.", turns, left)};
  }
  // The next turn is on its way already, unless there was room for none.
  const int64_t waited = left < turns::kMost ? now - player.Game->LastUpdateTurn : 0;
  player.Game->Turn = static_cast<int32_t>(left - turns);
  player.Game->LastUpdateTurn = now - waited % turns::kSecondsForOne;
}

Figures::Figures(const Player& player, int64_t now) {
  Fill(model.Index(), *player.Index);
  Fill(model.Game(), *player.Game);
  Fill(model.Heroes(), *player.Heroes);
  Fill(model.Castle(), *player.Castle);
  Fill(model.Battle(), *player.Battle);
  Fill(model.Activity(), *player.Activity);
  Fill(model.Inventory(), *player.Inventory);
  Fill(model.Communication(), *player.Communication);
  const int32_t guild = player.Communication->GuildId;
  if (const auto studies = GuildStudies().find(guild); studies != GuildStudies().end()) {
    Fill(model.GuildData(),
         Guild{.Id = guild, .DataVersion = 1, .ResearchEffects = studies->second});
  }
  server_clock::SetServerTime(now);
}

std::map<int32_t, LMResearchType>& GuildStudies() {
  static std::map<int32_t, LMResearchType> studies;
  return studies;
}

GameAssets::TextMap& Names() {
  static GameAssets::TextMap names;
  return names;
}

std::string NameOf(int32_t text) {
  return std::string(Names().Find(text).value_or(""));
}

std::string Plain(std::string_view name) {
  std::string plain;
  for (const char letter : name) {
    if (letter == '<' || letter == '>') {  // no tag
      plain += letter == '<' ? "‹" : "›";
    } else {
      plain += letter;
    }
  }
  return plain;
}

}  // namespace realm
