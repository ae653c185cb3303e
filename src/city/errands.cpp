/*
 * Runs three sheets on which a hero is sent out: recruiting soldiers, raising their morale, and
 * winning popularity with relief. In each, Show takes the figures, chooses a list of heroes and
 * sets watches that renew the sheet when the player's data change. LimitsOf says how much can be
 * done, Turns and Food price an amount, ShowResult previews it and Send makes the call to the
 * server. For soldiers and morale, LimitsOf also leaves figures in fields that other methods read,
 * so it has to run before them.
 */
#include "city/errands.h"

#include <algorithm>
#include <cmath>

#include "calls/city.h"
#include "city/building_views.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/rules/turns.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/text/unicode.h"
#include "tables/city.h"
#include "tables/rules.h"
#include "texts/city.h"

UI_BIND(RecruitSoldierUI, title, materialName, soldierName, shiedls, peasants, totalSoldiers,
        armsIcon, soldierIcon, recruitTimer, timerGroup, objBtnRecruit, tabStrip, objLocks, costMen,
        costArms, price, SkipMobinh)
UI_BIND(TrainSoldierMoraleUI, morale, before)
UI_BIND(PhatChanUI, poppularity)

using StringHelper::FormatNumber;

namespace {

constexpr int kFirstSoldier = 2;  // peasants need no recruiting

int32_t RealTurns() {
  return static_cast<int32_t>(turns::RealTurns());
}

}  // namespace

// --- Soldiers ---

void RecruitSoldierUI::Show(int soldierType, int64_t range) {
  barrackRange = range;
  soldierInfo = &tables::SoldierInfo::mapInfo.OrUnknown(soldierType);
  // Tab 0 is soldier type 2. A type beyond the end of the list has level 0 and so stays locked.
  const auto level = [](int tab) {
    const auto& levels = Player().Battle().SoldierLevel();
    const auto at = static_cast<size_t>(tab) + kFirstSoldier;
    return at < levels.size() ? levels[at] : 0;
  };
  for (int i = 0; i < objLocks.Count(); ++i) objLocks[i]->SetActive(level(i) < 1);
  tabStrip->SetRule([level](int tab) { return level(tab) > 0; });
  Choose(HeroExecuteList::FILTER_STR);
  tabStrip->shown.Add(this, [this](int tab) { ShowTab(tab + kFirstSoldier); });
  recruitTimer->finished.Add(this, [this] {
    ShowRecruiting(false);
    ShowAssignHero();
  });
  tabStrip->Show(soldierType - kFirstSoldier);
  // Called outright, so the sheet is filled even if the strip reports nothing for its first tab.
  ShowTab(soldierType);
  ModelWatch::On(*this).Also(  // the last batch has joined the others, or peasants were born
      [](PlayerState& player) { return ModelWatch::Objects{&player.Game().Soldiers()}; },
      [this] { ShowChangedStocks(); });
  ModelWatch::On(*this).Also(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Castle().RecruitSoldierTime()};
      },
      [this] {
        // None in training gives an end of 0, far below the present, hence the floor. When the
        // time left is unchanged, as after news of another soldier type, the sheet is left as it
        // is.
        const int64_t left = std::max<int64_t>(RecruitEnd(type_) - ServerNow(), 0);
        if (left == recruitTimer->Left()) return;
        // The heroes are listed first, because ShowTab ends by suggesting one.
        ListHeroes();
        ShowTab(type_);
      });
}

void RecruitSoldierUI::ShowRecruiting(bool running) {
  timerGroup->SetActive(running);
  objBtnRecruit->SetActive(!running);
  price->SetActive(!running);
}

void RecruitSoldierUI::ShowTab(int soldierType) {
  type_ = soldierType;
  soldierInfo = &tables::SoldierInfo::mapInfo.OrUnknown(soldierType);
  const std::string name = GameAssets::GetLocalizeText(soldierInfo->Name);
  title->SetText(texts::RecruitKind(text::Lower(name)));
  soldierName->SetText(name + ":");
  armsIcon->SetSprite(GameAssets::GetResourceIcon(soldierInfo->MaterialType));
  soldierIcon->SetSprite(GameAssets::GetSoldierIcon(soldierType));
  const int64_t end = RecruitEnd(soldierType);
  const bool running = end > ServerNow();
  recruitTimer->SetEnd(running ? end : 0);
  ShowRecruiting(running);
  SuggestHero();
}

// A range of 300 peasants with a Unit of 5 allows 60 soldiers; with 80 arms and 200 peasants at
// hand, most is min(60, 80, 40) = 40. Turns and food lower only the preset, not most.
SendHeroUI::Limits RecruitSoldierUI::LimitsOf(const models::Hero* hero) {
  numShields = stock::GetMilitaryEquip(soldierInfo->id);
  const models::SoldierQuantity& owned = Player().Game().Soldiers();
  numPeasants = owned.empty() ? 0 : owned.Peasant();
  const auto at = static_cast<size_t>(soldierInfo->id);
  numInfantries = at < owned.size() ? owned[at] : 0;
  // At least 1, as it divides the range and the peasants below.
  const int64_t unit = std::max(1, soldierInfo->Unit);
  const int64_t staff =
      DataHelper::CapacityOf(DataHelper::Capacity::BarrackSoliders, Player().Castle(), Player())
          .staff_bonus;
  // The staff's bonus is in thousandths, rounded up: 250 with 30 gives 8499 / 1000 = 8 more. The
  // hero's share is worked out on the plain range, without that bonus.
  const int64_t range = barrackRange + (barrackRange * staff + 999) / 1000 +
                        DataHelper::MaxRecruitSoldiersOfHero(hero, barrackRange);
  // The stocks are read before this return, so that ShowResult has them while a batch is in
  // training.
  if (RecruitEnd(type_) > ServerNow()) return {};  // one batch after the other
  Limits limits{.ability = range / unit};
  ability_ = limits.ability;
  if (hero == nullptr) return limits;
  limits.most = std::min({limits.ability, numShields, numPeasants / unit});
  limits.why = WhyNoMore(limits.most);
  limits.preset = limits.most;
  // Food is tested after turns, on the preset that they may already have lowered.
  if (RealTurns() < Turns(limits.preset, limits.ability)) {
    limits.preset = DataHelper::NumRecruitSoldiersFromTurns(RealTurns(), limits.ability);
  }
  const int64_t food = stock::GetResource(resource::kFood);
  if (food < Food(limits.preset, hero)) {
    limits.preset = DataHelper::NumRecruitSoldiersFromFood(food, *soldierInfo, Player());
  }
  return limits;
}

// The barracks count peasants, of whom a rider needs two and an elephant five.
std::string RecruitSoldierUI::WhyNoMore(int64_t most) const {
  const std::string full = FormatNumber(ability_);
  if (most < ability_) {
    // If arms and peasants run short at the same number, the arms are named.
    const int32_t scarce = most == numShields ? soldierInfo->MaterialType : resource::kPeasants;
    return texts::RecruitsShort(full, text::Lower(UIHelper::ResourceName(scarce)),
                                FormatNumber(most));
  }
  const std::string kind = text::Lower(GameAssets::GetLocalizeText(soldierInfo->Name));
  return soldierInfo->Unit > 1 ? texts::RecruitsWeigh(full, kind, soldierInfo->Unit)
                               : texts::RecruitsFull(full);
}

int64_t RecruitSoldierUI::Turns(int64_t chosen, int64_t ability) {
  return ability <= 0 ? 0 : DataHelper::TurnToRecruitSoldiers(chosen, ability);
}
int64_t RecruitSoldierUI::Food(int64_t chosen, const models::Hero*) {
  return DataHelper::FoodCostRecruitSoldiers(chosen, *soldierInfo, Player());
}

void RecruitSoldierUI::ShowResult(int64_t chosen) {
  materialName->SetText(GameAssets::NameOf<tables::ResourceTypeInfo>(soldierInfo->MaterialType) +
                        ":");
  shiedls->SetText(FormatNumber(numShields - chosen));
  // Each soldier takes one piece of arms but Unit peasants: 10 with a Unit of 5 cost 10 and 50.
  const int64_t men = chosen * soldierInfo->Unit;
  peasants->SetText(FormatNumber(numPeasants - men));
  costMen->ShowResource(resource::kPeasants, men);
  costArms->ShowResource(soldierInfo->MaterialType, chosen);
  totalSoldiers->SetText(FormatNumber(chosen + numInfantries));
}

void RecruitSoldierUI::Send(int64_t chosen, int32_t heroId, int64_t) {
  // No closing is passed along here, unlike in the two sheets below; the watch on the training
  // time switches this one to its timer.
  NET_RecruitSoldier(soldierInfo->id, static_cast<int32_t>(chosen), heroId);
}

void RecruitSoldierUI::SkipMobinh() {
  SkipRecruiting(type_);
}

// --- Morale ---

void TrainSoldierMoraleUI::Show(int32_t nhiethuyet, int64_t range) {
  numMorale = nhiethuyet;
  barrackRange = range;
  Choose(HeroExecuteList::FILTER_STR);
  ModelWatch::On(*this).Also(
      [](PlayerState& player) {
        return ModelWatch::Objects{{&player.Game(), {models::Game::KEY_NHIET_HUYET}}};
      },
      [this] {
        // Renewed before ShowChangedStocks, since the limits are reckoned from it.
        numMorale = Player().Game().NhietHuyet();
        ShowChangedStocks();
      });
}

SendHeroUI::Limits TrainSoldierMoraleUI::LimitsOf(const models::Hero* hero) {
  constexpr int64_t kFull = 100;
  // Kept in a field because Turns reads it, already a few lines below.
  executeRange = DataHelper::MoraleInOneGo(hero, barrackRange, Player());
  // Morale stops at 100: at 90, a hero good for 20 can add 10.
  Limits limits{.ability = std::min(executeRange, kFull - numMorale)};
  if (hero == nullptr) return limits;
  limits.most = limits.preset = limits.ability;
  if (RealTurns() < Turns(limits.preset, 0)) {
    limits.preset = DataHelper::NumMoraleIncreasedFromTurn(RealTurns(), executeRange);
  }
  return limits;
}

int64_t TrainSoldierMoraleUI::Turns(int64_t chosen, int64_t) {
  // Reads executeRange, not the ability it is given, which the cap of 100 may have cut.
  return DataHelper::TurnToIncreaseMorale(chosen, executeRange);
}
void TrainSoldierMoraleUI::ShowResult(int64_t chosen) {
  before->SetText(std::to_string(numMorale));
  morale->SetText(fmt::format("{}", numMorale + chosen));
}
void TrainSoldierMoraleUI::Send(int64_t chosen, int32_t heroId, int64_t) {
  NET_EncourageSoldierMorale(static_cast<int32_t>(chosen), heroId, CloseOnSuccess(*this));
}

// --- Relief ---

void PhatChanUI::Show(int32_t popularity, int32_t popularityMax) {
  numPopularity = popularity;
  maxPopularity = popularityMax;
  Choose(HeroExecuteList::FILTER_INT);
  ModelWatch::On(*this).Also(
      [](PlayerState& player) {
        return ModelWatch::Objects{{&player.Castle(), {models::Castle::KEY_POPULARITY}}};
      },
      [this] {
        numPopularity = Player().Castle().Popularity();
        ShowChangedStocks();
      });
}

SendHeroUI::Limits PhatChanUI::LimitsOf(const models::Hero* hero) {
  // Not below 0, should the popularity stand above its maximum.
  const int64_t missing = std::max<int64_t>(0, int64_t{maxPopularity} - numPopularity);
  // Without a hero the ability is still told, but most is 0.
  return {.ability = missing, .most = hero != nullptr ? missing : 0};
}

int64_t PhatChanUI::Turns(int64_t chosen, int64_t) {
  return DataHelper::TurnToIncreasePopularity(static_cast<int32_t>(chosen));
}
// A clever hero spends less on each point; in whole numbers, as reals would add a bushel or two.
int64_t PhatChanUI::Food(int64_t chosen, const models::Hero* hero) {
  // A saving of 0.15 leaves 850 thousandths. At 37 food a point that is 31450, rounded up to 32;
  // ten points cost 320. Rounding comes before the multiplying, so each point costs the same.
  const int64_t spent =
      1000 - std::llround(DataHelper::PopularityEffectCostFoodOfHero(hero) * 1000);
  return chosen * ((spent * DataHelper::FoodCostIncreasePoppularity(Player()) + 999) / 1000);
}
void PhatChanUI::ShowResult(int64_t chosen) {
  poppularity->SetText(fmt::format("{}/{}", numPopularity + chosen, maxPopularity));
}
void PhatChanUI::Send(int64_t chosen, int32_t heroId, int64_t) {
  NET_PhatChan(static_cast<int32_t>(chosen), heroId, CloseOnSuccess(*this));
}
