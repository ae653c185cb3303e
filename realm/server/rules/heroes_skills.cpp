/*
 * Answers players' requests to train, prefer, forget or better what a hero knows and to reroll an
 * ability, and teaches a hero from a used item. Each handler finds the hero, finds the place of
 * the id asked for, checks the rules by Turn::Require and then changes the hero's slots directly.
 * Strategies keep their levels in a parallel list, so whatever moves a strategy must move its
 * level too. A slot holding 0 is empty. Teach is the way in from the stores, while the other
 * requests arrive through the handlers registered in kRules.
 */
#include <algorithm>
#include <array>

#include "data/rules/books.h"
#include "data/rules/heroes.h"
#include "data/rules/rewards.h"
#include "data/rules/stock.h"
#include "realm/messages/heroes.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/quests.h"
#include "realm/server/armies.h"
#include "realm/server/people.h"
#include "realm/server/rules/heroes.h"
#include "tables/equipment.h"
#include "tables/heroes.h"

// What heroes learn: strategies and commands of soldiers from items, abilities by luck.
namespace realm {
namespace {

constexpr int32_t kStrategyLevels = 6;  // above the first

// The three places of strategies, their levels or commands.
template <class List>
std::array<int32_t*, 3> Places(List& list) {
  // These point into the list itself, so writing through them changes the hero. They hold only as
  // long as the list does.
  return {&list.Slot1, &list.Slot2, &list.Slot3};
}

// Where it stands, from 0.
template <class List>
size_t PlaceOf(List& list, int32_t id) {
  const auto places = Places(list);
  for (size_t i = 0; i < places.size(); ++i) {
    // The test for a positive id keeps a request for 0 from matching an empty slot. An id that
    // isn't found throws, so callers may index with the result unchecked.
    if (id > 0 && *places[i] == id) return i;
  }
  throw Refusal{"Võ tướng không còn biết điều này."};
}

const tables::RebornInfo& OpenTo(const Hero& hero) {
  // Rebirths beyond 6 read row 6, the last that is asked for here.
  return RowOf<tables::RebornInfo>(std::min(hero.RebornCount, 6));
}

// Takes a place counted from 1 and returns the slot itself for the caller to fill. The range is
// checked first because the place becomes an index below. A filled slot is refused, never
// overwritten.
int32_t& FreePlace(std::array<int32_t*, 3> places, int32_t place, const Hero& hero) {
  Turn::Require(place >= 1 && place <= 3, "Không có chỗ này.");
  const int32_t needed = DataHelper::RebirthsForPlace(place);
  Turn::Require(hero.RebornCount >= needed,
                fmt::format("Võ tướng chuyển sinh lần {} mới mở chỗ này.", needed));
  int32_t& free = *places[static_cast<size_t>(place - 1)];
  Turn::Require(free == 0, "Chỗ này đã có rồi.");
  return free;
}

// --- Strategies ---

void LearnStrategy(Hero& hero, int32_t strategy, int32_t place) {
  // All three slots are searched, so a strategy can't be learned twice, whatever place is asked
  // for.
  for (const int32_t* known : Places(hero.Strategy)) {
    Turn::Require(*known != strategy, "Võ tướng đã biết kế sách này.");
  }
  FreePlace(Places(hero.Strategy), place, hero) = strategy;
  *Places(hero.StrategyLevel)[static_cast<size_t>(place - 1)] = 0;
}

// What it was trained by goes with it.
void ForgetStrategy(Turn& turn, const ask::DestroyStrategy& asked) {
  // The first strategy can't be forgotten, and both others must be filled. After one is gone the
  // third slot is empty, so no other can go until it is filled again.
  Hero& hero = HeroOf(turn.player(), asked.hero_id);
  const size_t place = PlaceOf(hero.Strategy, asked.strategy_id);
  Turn::Require(place > 0 && hero.Strategy.Slot2 > 0 && hero.Strategy.Slot3 > 0,
                "Chưa thể bỏ kế sách này.");
  // Points left are the total less all levels, so the total must fall by the level that is lost.
  // With a total of 10 and levels 3, 2, 4 one point is left; forgetting the second gives 8 and 3,
  // 4, 0, still one. It has to come before the shift below overwrites that level.
  hero.StrategyLevel.TotalPoints -= *Places(hero.StrategyLevel)[place];
  // The third moves down with its level, so that no gap stays between filled slots.
  if (place == 1) {
    hero.Strategy.Slot2 = hero.Strategy.Slot3;
    hero.StrategyLevel.Slot2 = hero.StrategyLevel.Slot3;
  }
  hero.Strategy.Slot3 = hero.StrategyLevel.Slot3 = 0;
}

// Brings a strategy to the first slot and puts the former first in its place. Asking for the one
// already first swaps it with itself and changes nothing.
void PreferStrategy(Turn& turn, const ask::SwapSlotOfBinhphap& asked) {
  Hero& hero = HeroOf(turn.player(), asked.hero_id);
  const size_t place = PlaceOf(hero.Strategy, asked.strategy_id);
  std::swap(hero.Strategy.Slot1, *Places(hero.Strategy)[place]);
  std::swap(hero.StrategyLevel.Slot1, *Places(hero.StrategyLevel)[place]);
}

void TrainStrategy(Turn& turn, const ask::LevelUpBinhphap& asked) {
  Hero& hero = HeroOf(turn.player(), asked.hero_id);
  const size_t place = PlaceOf(hero.Strategy, asked.strategy_id);
  int32_t& level = *Places(hero.StrategyLevel)[place];
  // The request names the slot from 0 and the level wanted, counted from 1, whereas levels are
  // stored from 0. A stored 0 is thus level 1 and must ask for 2. A request made before the slots
  // or the level changed fails here instead of training something else.
  Turn::Require(static_cast<int32_t>(place) == asked.slot_idx && asked.stategy_level == level + 2,
                "Kế sách đã khác đi.");
  Turn::Require(level < kStrategyLevels, "Kế sách đã luyện tới cấp cao nhất.");
  // Unspent points aren't stored but reckoned from the total each time, so raising the level is
  // all it takes to spend one.
  int32_t left = hero.StrategyLevel.TotalPoints;
  for (const int32_t* spent : Places(hero.StrategyLevel)) left -= *spent;
  Turn::Require(left > 0, "Võ tướng hết điểm luyện. Chuyển sinh thì có thêm.");
  ++level;
}

// --- Commands of soldiers ---

const tables::GeneralissimoInfo& Command(int32_t id) {
  const auto* command = tables::GeneralissimoInfo::mapInfo.Find(id);
  Turn::Require(command != nullptr, "Không có phép dùng binh này.");
  return *command;
}

// Commands are compared by Type, not by id, so a hero can't hold two levels of the same kind.
// Empty slots are passed over before Command would refuse their 0.
void LearnCommand(Hero& hero, int32_t id, int32_t place) {
  for (const int32_t* known : Places(hero.Generalissimo)) {
    Turn::Require(*known == 0 || Command(*known).Type != Command(id).Type,
                  "Võ tướng đã biết phép dùng binh này.");
  }
  FreePlace(Places(hero.Generalissimo), place, hero) = id;
}

void BetterCommand(Turn& turn, const ask::UpgradeGeneralissimo& asked) {
  Player& player = turn.player();
  Hero& hero = HeroOf(player, asked.hero_id);
  // A reference to the slot: the assignment at the end betters the command where it stands.
  int32_t& known = *Places(hero.Generalissimo)[PlaceOf(hero.Generalissimo, asked.generalissimo_id)];
  Turn::Require(Command(known).NextLevel > 0, "Phép dùng binh đã tới cấp cao nhất.");
  const tables::GeneralissimoInfo& next = Command(Command(known).NextLevel);
  // Finds the first row of rebirths that allows the next level. It serves only the words of the
  // refusal, which are put together even when the check passes, hence the fallback when no row is
  // found.
  const auto opens = std::ranges::find_if(tables::RebornInfo::mapInfo, [&next](const auto& info) {
    return info.LevelOfGeneralissimo >= next.Level;
  });
  Turn::Require(next.Level <= OpenTo(hero).LevelOfGeneralissimo,
                fmt::format("Võ tướng chuyển sinh lần {} mới dùng binh giỏi hơn.",
                            opens == tables::RebornInfo::mapInfo.end() ? DataHelper::kMostRebirths
                                                                       : (*opens).id));
  Take(player, &Inventory::Items, next.Receipt, next.NeedReceipt);
  known = next.id;
}

// Gives back the books named in the command's own row, in the number set by ReceiveReceipt, and
// tells the player what came back. Unlike strategies, a command in the second place may go while
// the third is empty.
void ForgetCommand(Turn& turn, const ask::DestroyGeneralissimo& asked) {
  Player& player = turn.player();
  Hero& hero = HeroOf(player, asked.hero_id);
  const size_t place = PlaceOf(hero.Generalissimo, asked.generalissimo_id);
  Turn::Require(place > 0, "Không thể bỏ phép dùng binh đầu tiên.");
  const tables::GeneralissimoInfo& command = Command(asked.generalissimo_id);
  Gift gift;
  const int32_t books[] = {reward::kItem, command.Receipt, command.ReceiveReceipt};
  Fill(gift, books);
  Give(player, gift);
  // Forgetting the second moves the third down; forgetting the third only clears it.
  if (place == 1) hero.Generalissimo.Slot2 = hero.Generalissimo.Slot3;
  hero.Generalissimo.Slot3 = 0;
  turn.Answer(DestroyGeneralissimoResponse{gift});
}

// Commands have no separate list of levels, so one swap is enough.
void PreferCommand(Turn& turn, const ask::SwapSlotOfGeneralissimo& asked) {
  Hero& hero = HeroOf(turn.player(), asked.hero_id);
  const size_t place = PlaceOf(hero.Generalissimo, asked.generalissimo_id);
  std::swap(hero.Generalissimo.Slot1, *Places(hero.Generalissimo)[place]);
}

// --- Abilities ---

void ChangeAbility(Turn& turn, const ask::ChangeHeroAbility& asked) {
  constexpr int32_t kFreeChange = 52, kAbilities = 32;
  Player& player = turn.player();
  HAbilities& has = HeroOf(player, asked.hero).Ability;
  const std::array<int32_t*, 6> places = {&has.Slot1, &has.Slot2, &has.Slot3,
                                          &has.Slot4, &has.Slot5, &has.Slot6};
  Turn::Require(asked.slot >= 1 && asked.slot <= 6, "Không có chỗ này.");
  // The slot is indexed only after the range check above. A value of 0 marks an ability not yet
  // opened, which can't be changed.
  int32_t& place = *places[static_cast<size_t>(asked.slot - 1)];
  Turn::Require(place > 0, "Chỗ này chưa mở.");
  // A charm is spent before cash, and then the price in the request isn't looked at. Without one,
  // the price the player saw must equal the present one.
  if (int32_t& charms = player.Inventory->Items[kFreeChange]; charms > 0) {
    --charms;
  } else {
    Turn::Require(asked.cash == player.Price->Prices[stock::price::kHeroAbility], "Giá đã đổi.");
    PayCash(player, asked.cash);
  }
  // Abilities run from 1 to 32. If Luck gives 0 to 30, an ability of 5 becomes 6 for 0 and 35 % 32
  // + 1 = 4 for 30, so the step around the ring never comes back to 5.
  place = (place + turn.Luck(kAbilities - 1)) % kAbilities + 1;  // always another one
  turn.Answer(ChangeHeroAbilityResponse{place});
}

// Initialising this constant registers the handlers at program start, so nothing has to call them
// by name.
const bool kRules = Register({ForgetStrategy, PreferStrategy, TrainStrategy, BetterCommand,
                              ForgetCommand, PreferCommand, ChangeAbility});

}  // namespace

// Returns false for an item that teaches nothing, which leaves it to the caller to use in another
// way. For a book or tally, option holds the hero's id and then the place from 1 to 3, and any
// broken rule throws instead of returning false.
bool Teach(Player& player, const tables::ItemInfo& item, const std::vector<int32_t>& option) {
  const bool book = std::ranges::count(DataHelper::StrategyBooks(), item.id) > 0;
  const bool tally = item.id >= 87 && item.id <= 91;
  if (!book && !tally) return false;
  Turn::Require(option.size() == 2, "Chưa chọn võ tướng.");
  (book ? LearnStrategy : LearnCommand)(HeroOf(player, option[0]), item.Params[0], option[1]);
  return true;
}

}  // namespace realm
