/*
 * Changes single heroes at a player's request: experience from items, rebirth, loyalty, and the
 * way out of office or out of the player's service. Level is reckoned from experience each time,
 * so Exp is what the code alters. Both rebirth and farewell have a review that shares its
 * reckoning with the real deed, through Reborn and Farewell. GoHome turns away a hero who still
 * wears or holds something, and Release is what strips him of it first.
 */
#include <algorithm>

#include "data/rules/heroes.h"
#include "data/rules/rewards.h"
#include "realm/messages/common.h"
#include "realm/messages/heroes.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/server/armies.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "realm/server/rules/heroes.h"
#include "realm/server/rules/strengths.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/shops.h"

// How heroes grow: they learn, are born again, are cheered up; and how they leave.
namespace realm {
namespace {

constexpr int32_t kKimBai = 55, kWarlord = 13;

void Learn(Hero& hero, int64_t exp) {
  // A hero at the top is refused, so an item is not wasted on him; one just below may still get
  // more than he needs.
  Turn::Require(hero.Level < DataHelper::kHighestHeroLevel, "Võ tướng đã đạt cấp cao nhất.");
  hero.Exp += exp;
  // Reckoned from the whole sum, so one lesson can bring several levels.
  hero.Level = DataHelper::HeroLevelFromExp(hero.Exp);
}

int64_t ExpOf(int32_t item) {
  const auto* info = tables::ItemInfo::mapInfo.Find(item);
  Turn::Require(info != nullptr && !info->Params.empty(), "Không có vật phẩm này.");
  return info->Params[0];
}

void BuyExperience(Turn& turn, const ask::BuyHeroItem& asked) {
  const auto* offer = tables::ShopInfo::mapInfo.Find(asked.shop_id);
  Turn::Require(offer != nullptr && offer->Cash >= 0 && !offer->Reward.empty(),
                "Vật phẩm này không bán.");
  // The price that the player has seen must still be the one in the table, or nothing is bought.
  Turn::Require(asked.cash == offer->Cash, "Giá đã đổi.");
  PayCash(turn.player(), offer->Cash);
  // The first row of the reward names the item in its second number. The item does not pass
  // through the inventory: its experience goes straight to the hero.
  Learn(HeroOf(turn.player(), asked.hero), ExpOf(offer->Reward[0][1]));
}

// --- Rebirth: he forgets what it took to get there ---

Hero Reborn(const Hero& hero, int32_t count) {
  // Rebirths go one at a time: the count asked for must be the next one and have a row. Level is
  // not checked here, so that a review can be had before he is ready.
  const auto* takes = tables::RebornInfo::mapInfo.Find(count);
  Turn::Require(takes != nullptr && count == hero.RebornCount + 1, "Không chuyển sinh được nữa.");
  const int64_t forgets = RowOf<tables::HeroExpInfo>(takes->NeedLevel).Exp;
  Hero next = hero;
  // He loses what the needed level takes and keeps the surplus: with 62000, and 50000 for that
  // level, 12000 remain. Below that level it would go negative, hence the least of 1.
  next.Exp = std::max<int64_t>(1, hero.Exp - forgets);
  next.Level = DataHelper::HeroLevelFromExp(next.Exp);
  next.RebornCount = count;
  const auto& info = RowOf<tables::HeroInfo>(hero.Id);
  // Adds only what this rebirth brings over the one before, so points he has from elsewhere
  // remain.
  next.StrategyLevel.TotalPoints +=
      DataHelper::StrategyPoints(info, count) - DataHelper::StrategyPoints(info, count - 1);
  return next;
}

void ReviewRebirth(Turn& turn, const ask::ReviewReborn& asked) {
  Player as_if = turn.player();
  Hero& hero = HeroOf(as_if, asked.hero_id);
  hero = Reborn(hero, asked.next_reborn_count);
  // Power must be reckoned after the hero has been replaced, or the answer would show the old one.
  Reckon(as_if);
  turn.Answer(ReviewRebornResponse{hero.Level, hero.Exp, hero.Power});
}

void Rebirth(Turn& turn, const ask::RebornHero& asked) {
  Player& player = turn.player();
  Hero& hero = HeroOf(player, asked.hero_id);
  // Worked out beforehand but put in place only as the last step, when level, gold, cards and
  // tokens have all been seen to.
  const Hero next = Reborn(hero, asked.next_reborn_count);
  const tables::RebornInfo& takes = RowOf<tables::RebornInfo>(asked.next_reborn_count);
  Turn::Require(hero.Level >= takes.NeedLevel,
                fmt::format("Võ tướng cần đạt cấp {} mới chuyển sinh được.", takes.NeedLevel));
  Pay(player, resource::kGold, takes.NeedGold);
  Take(player, &Inventory::Cards, hero.Id, takes.NeedHeroCard);
  // Reckoned apart from Take so that the player can be told how many he lacks: 20 needed and 14 at
  // hand leave 6. Zero or less means that he has enough.
  const int32_t missing = takes.NeedKimBai - player.Inventory->Items[kKimBai];
  Turn::Require(missing <= 0,
                fmt::format("Còn thiếu {} Kim bài. Chợ, Võ đài và Bang hội đều có bán.", missing));
  Take(player, &Inventory::Items, kKimBai, takes.NeedKimBai);
  hero = next;
}

void CheerUp(Turn& turn, const ask::GainLoyalOfHero& asked) {
  Player& player = turn.player();
  Hero& hero = HeroOf(player, asked.hero);
  Turn::Require(hero.TotalLoyal < DataHelper::kMostLoyal, "Lòng trung đã trọn.");
  // Any cash offered chooses that way, and it must match the price for his present loyalty.
  // Otherwise gold is paid, and a price of zero means that gold no longer works. Either way one
  // payment fills his loyalty completely.
  if (asked.cash > 0) {
    Turn::Require(asked.cash == DataHelper::CostCashIncHeroLoyal(hero.TotalLoyal), "Giá đã đổi.");
    PayCash(player, asked.cash);
  } else {
    const int32_t gold = DataHelper::CostGoldIncHeroLoyal(hero.TotalLoyal);
    Turn::Require(gold > 0, "Vàng không còn làm xiêu lòng người này.");
    Pay(player, resource::kGold, gold);
  }
  hero.Loyal = hero.TotalLoyal = DataHelper::kMostLoyal;
}

// --- Leaving ---

bool Leads(const std::map<int32_t, FormationTroop>& army, int32_t hero) {
  return std::ranges::any_of(army,
                             [hero](const auto& entry) { return entry.second.LeaderId == hero; });
}

void Release(Turn& turn, const ask::FastUnassignHero& asked) {
  Player& player = turn.player();
  Hero& hero = HeroOf(player, asked.hero_id);
  Turn::Require(hero.Title != kWarlord, "Đại nguyên soái không thể thôi việc.");
  for (const Worn& worn : kWorn) TakeOff(player, hero, worn);
  // Called while hero.Title still holds the title; it is cleared only afterwards.
  TakeTitle(player, hero.Id);
  hero.Title = 0;
  hero.Job = {};
  for (auto& [id, building] : player.Castle->Buildings) {
    // The place is emptied and not removed, so the others on the staff keep theirs.
    std::ranges::replace(building.Staff, hero.Id, 0);
  }
  Battle& battle = *player.Battle;
  // The calls with -1 and 1 belong together around the change to the armies; a return between them
  // would leave the first without its counterpart.
  Watch(player, -1);
  for (auto* army : {&battle.DefendForce1, &battle.DefendForce2, &battle.DefendForce3,
                     &battle.PvpAtkForce1, &battle.PvpAtkForce2, &battle.PvpAtkForce3,
                     &battle.Arena.Force, &battle.Tdc.Force, &battle.Coloa.Force}) {
    for (auto& [role, troop] : *army) {
      // The troop keeps its role, which is also its key, and loses its leader and everything else.
      if (troop.LeaderId == hero.Id) troop = {.Role = role, .Tactic = 1};
    }
  }
  Watch(player, 1);
}

// His own cards, tokens for his rebirths, and what he learnt as peaches.
Gift Farewell(const Hero& hero) {
  constexpr int32_t kTea = 15, kPeach = 18;
  Gift gift;
  const int32_t talent = RowOf<tables::HeroInfo>(hero.Id).Talent;
  // With talent 3 and two rebirths he leaves 2 * 3 + 5 * 2 = 16 cards and 3 + 8 * 2 = 19 tokens.
  const int32_t cards[] = {reward::kCard, hero.Id, 2 * talent + 5 * hero.RebornCount};
  const int32_t tokens[] = {reward::kItem, kKimBai, talent + 8 * hero.RebornCount};
  Fill(gift, cards);
  Fill(gift, tokens);
  // A quarter of his experience is paid out in items, from 18 down to 15, as many of each as fit
  // into what is left. What is less than one of the last is lost. Each item must be worth more
  // than zero, as it divides.
  int64_t left = hero.Exp / 4;
  for (int32_t item = kPeach; item >= kTea; --item) {
    const auto count = static_cast<int32_t>(left / ExpOf(item));
    left -= count * ExpOf(item);
    const int32_t lessons[] = {reward::kItem, item, count};
    if (count > 0) Fill(gift, lessons);
  }
  return gift;
}

void ReviewFarewell(Turn& turn, const ask::ReviewQuyanGift& asked) {
  turn.Answer(GiftResponse{Farewell(HeroOf(turn.player(), asked.hero_id))});
}

void GoHome(Turn& turn, const ask::QuyAn& asked) {
  Player& player = turn.player();
  const Hero& hero = HeroOf(player, asked.hero_id);
  Turn::Require(hero.Id != player.Heroes->WarlordId,
                "Đây là chân dung của ngài, không thể về quê.");
  Turn::Require(hero.TaskFinishedAt <= turn.realm.Clock(),
                "Võ tướng này đang có việc. Ngài chọn người khác, hoặc chờ người ấy về.");
  const bool wears =
      std::ranges::any_of(kWorn, [&hero](const Worn& worn) { return (hero.*worn.piece).Id > 0; });
  Battle& battle = *player.Battle;
  // Defending armies stand in the way here, while the attacking ones are simply cleared of him
  // below.
  Turn::Require(
      !wears && hero.Title == 0 && hero.Job.Id == 0 && !Leads(battle.DefendForce1, hero.Id) &&
          !Leads(battle.DefendForce2, hero.Id) && !Leads(battle.DefendForce3, hero.Id),
      "Võ tướng còn trang bị, hàm hay chức vụ, hoặc đang canh thành. Hãy gỡ ràng buộc trước.");
  // Must be reckoned before he is erased, since `hero` refers to the entry in the map; after that
  // only the id from the request is used.
  const Gift gift = Farewell(hero);
  for (auto* army : {&battle.PvpAtkForce1, &battle.PvpAtkForce2, &battle.PvpAtkForce3,
                     &battle.Arena.Force, &battle.Tdc.Force, &battle.Tdc.ForceInCombat,
                     &battle.Coloa.Force, &battle.Coloa.ForceInCombat}) {
    for (auto& [role, troop] : *army) {
      if (troop.LeaderId == asked.hero_id) troop = {.Role = role, .Tactic = 1};
    }
  }
  player.Heroes->Heroes_.erase(asked.hero_id);
  Give(player, gift);
  turn.Answer(GiftResponse{gift});
}

const bool kRules =
    Register({BuyExperience, ReviewRebirth, Rebirth, CheerUp, Release, ReviewFarewell, GoHome});

}  // namespace

// Takes the same four items that Farewell gives. Nothing is taken from the inventory here, so that
// is for the caller to do.
void UseOnHero(Player& player, const tables::ItemInfo& item, int32_t hero, int32_t count) {
  constexpr int32_t kTea = 15, kPeach = 18;
  Turn::Require(item.id >= kTea && item.id <= kPeach, "Vật phẩm này không dùng ở đây.");
  Learn(HeroOf(player, hero), ExpOf(item.id) * count);
}

}  // namespace realm
