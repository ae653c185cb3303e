/*
 * Lists the ways to open the screens of heroes: their profiles, abilities, strategies, recruiting
 * and cards. The helpers find a hero, card or item that suits the screen, and throw Lack when
 * there is none. They are mostly passed uncalled, so that the choice is made when the way is taken
 * and follows the player's state at that time. Heroes are drawn from HeroesByPower, while items
 * and heroes to compose are looked up in the game's tables, whether or not the player owns them.
 */
#include <algorithm>

#include "app/driving/ways.h"
#include "data/player/player.h"
#include "data/rules/books.h"
#include "data/rules/heroes.h"
#include "data/rules/stock.h"
#include "heroes/add_hero_exp_ui.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/hero_execute_list.h"
#include "heroes/hero_inc_loyal_ui.h"
#include "heroes/hero_job_management.h"
#include "heroes/hero_pickers.h"
#include "heroes/hero_profile_ui.h"
#include "heroes/hero_reborn_ui.h"
#include "heroes/hero_retire_ui.h"
#include "heroes/recruit/hero_compose_dialogs.h"
#include "heroes/recruit/hero_recruit_ui.h"
#include "heroes/recruit/open_chest_hero_card_ui.h"
#include "heroes/recruit/patrol.h"
#include "heroes/skills/ability_dialogs.h"
#include "heroes/skills/auto_change_hero_ability_ui.h"
#include "heroes/skills/generalissimo_dialogs.h"
#include "heroes/skills/hero_learn_strategy_ui.h"
#include "heroes/strategy_detail_ui.h"
#include "heroes/titles/general_title_info_ui.h"
#include "heroes/titles/general_title_ui.h"
#include "models/inventory.h"
#include "models/player.h"
#include "tables/equipment.h"
#include "tables/heroes.h"

namespace ways {
namespace {

// The strongest of those who have it.
template <class Has>
HeroPtr HeroWith(const char* what, const Has& has) {
  // The list is ordered by power, so the first match is the strongest and no comparing is needed
  // here.
  const std::vector<HeroPtr> heroes = HeroesByPower();
  const auto found = std::ranges::find_if(heroes, [&](const HeroPtr& hero) { return has(*hero); });
  // `what` ends the sentence: "knows a strategy" gives "no hero knows a strategy".
  if (found == heroes.end()) throw Lack(fmt::format("no hero {}", what));
  return *found;
}
// The test accepts everybody, so this throws only when the player has no heroes.
HeroPtr AHero() {
  return HeroWith("is there", [](const auto&) { return true; });
}
HeroPtr AStrategist() {
  return HeroWith("knows a strategy", [](const models::Hero& hero) {
    // Only place 0 is looked at, and zero there means that it is empty. A hero whose sole strategy
    // lies in a later place is passed over, because the screens below are opened on place 0.
    return DataHelper::InPlace(hero.Strategy(), 0) > 0;
  });
}
HeroPtr ACommander() {
  return HeroWith("knows a command", [](const models::Hero& hero) {
    return DataHelper::InPlace(hero.Generalissimo(), 0) > 0;
  });
}
int32_t IdOfAHero() {
  return AHero()->Id();
}
// Taken from the same hero and place that StrategyDetailUI is opened with, so the id is above
// zero.
int32_t HisStrategy() {
  return DataHelper::InPlace(AStrategist()->Strategy(), 0);
}

int32_t Cards() {
  // An entry may stay with a count of zero, so being listed is not enough to have a card.
  for (const auto& [hero, count] : Player().Inventory().Cards()) {
    if (count > 0) return hero;
  }
  throw Lack("there are no cards");
}

// Searches the table of all heroes, not those of the player. The first whose SubID leads to a row
// with a MaterialID will do.
int32_t SomebodyMadeOfCards() {
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    if (!tables::HeroSubIDInfo::mapInfo.OrUnknown(hero.SubID).MaterialID.empty()) return hero.id;
  }
  throw Lack("nobody is made of others' cards");
}

// A fixed list of ids, not compared with what the inventory holds.
std::vector<int32_t> Tallies() {
  return {87, 88, 89, 90, 91};
}

// Goes through the item table and returns the first item with this UseHandler. The player need not
// own it, so the chest screen can be shown without a chest.
int32_t ItemUsedBy(int32_t handler) {
  for (const tables::ItemInfo& item : tables::ItemInfo::mapInfo) {
    if (item.UseHandler == handler) return item.id;
  }
  throw Lack("there is no such item");
}

}  // namespace

// AHero gives the strongest, but the way to retire takes the last of HeroesByPower, the weakest.
// HeroLearnStrategyUI is listed twice, as one class serves two templates.
Ways HeroWays() {
  // Matches the place that AStrategist and ACommander test, so that their screens open on a place
  // that is filled. Changing one without the other could open them on an empty place.
  constexpr int kFirst = 0;
  constexpr bool kOwn = false;
  return {
      FromCastle("HeroListUI", "ShowListHeroes"),
      To<AddHeroExpUI>(AHero),
      To<HeroDetailUI>(
          &HeroDetailUI::ShowHeroInfo, HeroesByPower, kFirst, kOwn,
          [] { return Player().Game().PeakLevel(); }, [] { return Player().Game().Glory(); }),
      To<HeroIncLoyalUI>(AHero),
      To<HeroJobManagementUI>(),
      To<HeroSelectListUI>(HeroesByPower, HeroExecuteList::FILTER_POWER, std::string(), Nothing()),
      To<SelectHeroListUI>(Nothing()),
      To<HeroProfileUI>(&HeroProfileUI::ShowHero, IdOfAHero),
      {"HeroRebornUI", [] { OpenHeroReborn(AHero(), Nothing()); }},
      {"HeroRetireUI", [] { OpenHeroRetire(HeroesByPower().back()); }},
      To<HeroRemovePropertiesUI>(AHero),
      To<HeroTitleDetailUI>([] { return AHero()->Title(); },
                            [] { return DataHelper::GloryLevel(Player().Game().Glory()); }),
      To<GeneralTitleInfoUI>(),
      To<GeneralTitleUI>(),

      To<HeroAbilityUI>(AHero, kFirst),
      To<HeroLearnAbilityUI>(AHero, kFirst),
      To<AutoChangeHeroAbilityUI>(AHero, kFirst),
      To<StrategyDetailUI>(AStrategist, kFirst, kOwn),
      To<StrategyInfoUI>(HisStrategy),
      To<HeroLearnStrategyUI>(DataHelper::StrategyBooks, Nothing()),
      To<HeroLearnStrategyUI>(Template{"UseManualStrategyItemPackUI"}, DataHelper::StrategyBooks,
                              Nothing()),
      To<GeneralissimoDetailUI>(ACommander, kFirst, kOwn),
      To<GeneralissimoUpgradeUI>(ACommander, kFirst),
      To<HeroLearnGeneralissimoUI>(Tallies, Nothing()),

      To<HeroRecruitUI>(),
      To<PatrolAssignHeroUI>(),
      To<HeroComposeChartUI>(),
      To<HeroComposeCardUI>(SomebodyMadeOfCards),
      To<HeroDecomposeCardUI>(Cards),
      To<OpenChestHeroCardUI>([] { return ItemUsedBy(32); }, 1),
  };
}

}  // namespace ways
