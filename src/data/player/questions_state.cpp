/*
 * Answers questions about the player's state from the merged roots and the tables, without
 * changing them. Stock questions go through kResources, research questions build on what is
 * finished and what is running, and times are compared with ServerNow. Missing entries mostly
 * become 0, false or null, so callers needn't look first. TDCMatchesData::Sync is the exception:
 * it rebuilds a list of its own.
 */
#include "data/player/player_model.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/rules/turns.h"
#include "models/activity.h"
#include "models/arena.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/fights.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"
#include "tables/equipment.h"
#include "tables/rules.h"

namespace {

// Where the amount of a resource stands: in the stock, whose capacity is known, or elsewhere.
struct ResourceRule {
  int32_t type;
  int32_t stock;                                    // index in Resource; -1 for none
  int64_t (*available)(const PlayerModel& player);  // none: not spent in dialogs
};
// The two ways to an amount are independent. Cash has no stock index, so GetResource gives 0 for
// it and GetResourceAvailable the amount; with peasants it is the other way round.
constexpr ResourceRule kResources[] = {
    {resource::kFood, models::Resource::KEY_FOOD,
     [](const PlayerModel& p) { return p.GetResource(resource::kFood); }},
    {resource::kGold, models::Resource::KEY_GOLD,
     [](const PlayerModel& p) { return p.GetResource(resource::kGold); }},
    {resource::kCash, -1, [](const PlayerModel& p) { return p.Game().Cash(); }},
    {resource::kPeasants, models::Resource::KEY_PEASANT, nullptr},
    {resource::kShields, models::Resource::KEY_SHIELD, nullptr},
    {resource::kBows, models::Resource::KEY_BOW, nullptr},
    {resource::kElephants, models::Resource::KEY_ELEPHANT, nullptr},
    {resource::kHorses, models::Resource::KEY_HORSE, nullptr},
    {resource::kSwords, models::Resource::KEY_SWORD, nullptr},
    {resource::kGuildCoins, -1,
     [](const PlayerModel& p) {
       // The points can be empty, so this is checked before Coin is read.
       const auto& points = p.Communication().GuildPoint();
       return points.empty() ? int64_t{0} : int64_t{points.Coin()};
     }},
    {resource::kArenaCoins, -1, [](const PlayerModel& p) { return int64_t{p.Game().ArenaCoin()}; }},
    {resource::kHoaCuong, models::Resource::KEY_HOA_CUONG, nullptr},
    {resource::kChieuHienCoins, -1,
     [](const PlayerModel& p) { return int64_t{p.Game().ChieuHienCoin()}; }},
    {resource::kHungBao, -1, [](const PlayerModel& p) { return p.Game().HungBao(); }},
    {resource::kBinhLoanCoins, -1,
     [](const PlayerModel& p) { return int64_t{p.Game().BinhLoanCoin()}; }},
};

const ResourceRule* FindResource(int32_t type) {
  for (const ResourceRule& rule : kResources) {
    if (rule.type == type) return &rule;
  }
  return nullptr;
}

// Serves both the stock and its capacity, which share their indices. An unknown type, one kept
// outside the stock and a row too short for the index all give 0.
int64_t AmountIn(const models::Resource& amounts, int32_t type) {
  const ResourceRule* rule = FindResource(type);
  if (rule == nullptr || rule->stock < 0) return 0;
  const auto index = static_cast<size_t>(rule->stock);
  return index < amounts.size() ? amounts[index] : 0;
}

// Compares the member's own UserId, not the map's key, and so goes through the whole map when
// there is no match.
bool IsIn(const SyncMapObject<models::GMember>& members, std::string_view userId) {
  for (const auto& [id, member] : members) {
    if (member.UserId() == userId) return true;
  }
  return false;
}

// The level that a place of research has reached; none before the first one is begun.
std::optional<int32_t> BegunLevel(const PlayerModel& player, int32_t pos) {
  const auto* place = tables::ResearchPosInfo::mapInfo.Find(pos);
  if (place == nullptr) return std::nullopt;
  // From the highest level down, so the furthest one begun decides. The test comes before the
  // decrement, so the unsigned k can't wrap, and a place without children gives none.
  for (size_t k = place->Child.size(); k-- > 0;) {
    // With children a, b and c: b finished gives 2. If c is running, the answer is also 2, since
    // its level isn't reached yet. If a is running, it is 0, which is not the same as none.
    if (player.IsReseached(place->Child[k])) return static_cast<int32_t>(k) + 1;
    if (player.IsResearching(place->Child[k])) return static_cast<int32_t>(k);
  }
  return std::nullopt;
}

}  // namespace

// --- Features, troops, heroes -------------------------------------------------------------------

bool PlayerModel::IsGameFeatureLocked(int32_t feature) const {
  constexpr int32_t kAlwaysOpen = 512;
  // One shared bit is enough: with GameFeature 6, feature 4 is open and feature 8 locked. Feature
  // 0 shares no bit and is locked.
  return feature != kAlwaysOpen && (feature & Game().GameFeature()) == 0;
}

// Counts the entries that aren't 0: 1, 0, 1 gives 2.
int32_t PlayerModel::GetTroopSize() const {
  const auto& roles = Battle().UnlockRole();
  return static_cast<int32_t>(
      std::count_if(roles.begin(), roles.end(), [](int32_t open) { return open != 0; }));
}

// A choice made on this client goes before the one the server has stored, for as long as it
// exists.
int32_t PlayerModel::AttackForceFormationIndex() const {
  return LocalAttackForceFormation.Exists() ? LocalAttackForceFormation
                                            : Battle().SelectedPvpForce();
}

const SyncMapObject<models::FormationTroop>& PlayerModel::GetSelectedDenfendForce() const {
  // The stored number counts from 0 while the names count from 1: 1 is the second force. Anything
  // but 1 and 2, out of range or not, falls back to the first. GetPVPForce does the same.
  switch (Battle().SelectedDefForce()) {
    case 1:
      return Battle().DefendForce2();
    case 2:
      return Battle().DefendForce3();
    default:
      return Battle().DefendForce1();
  }
}

const SyncMapObject<models::FormationTroop>& PlayerModel::GetPVPForce(int32_t forceIdx) const {
  switch (forceIdx) {
    case 1:
      return Battle().PvpAtkForce2();
    case 2:
      return Battle().PvpAtkForce3();
    default:
      return Battle().PvpAtkForce1();
  }
}

// Looks at the selected defence alone; a hero who leads in another one gives false.
bool PlayerModel::IsHeroInDefense(int32_t heroId) const {
  for (const auto& [role, troop] : GetSelectedDenfendForce()) {
    // The empty check has to come first, before LeaderId is read from the troop.
    if (!troop.empty() && troop.LeaderId() == heroId) return true;
  }
  return false;
}

const models::Hero* PlayerModel::GetHero(int32_t id) const {
  return Heroes().Heroes_().Find(id);
}

// --- Stock --------------------------------------------------------------------------------------

int64_t PlayerModel::GetResource(int32_t resourceType) const {
  return AmountIn(Game().Resource(), resourceType);
}
// 0 also stands for a type without a known capacity, such as cash, so it must not be read as a
// full store.
int64_t PlayerModel::GetMaxResource(int32_t resourceType) const {
  return AmountIn(Game().MaxResource(), resourceType);
}
// 0 for types that have no function in the table, even when there is stock of them.
int64_t PlayerModel::GetResourceAvailable(int32_t resourceType) const {
  const ResourceRule* rule = FindResource(resourceType);
  return rule && rule->available ? rule->available(*this) : 0;
}

int64_t PlayerModel::GetMilitaryEquip(int32_t soldierType) const {
  constexpr int32_t kEquipment[] = {30, 31, 32, 33, 34};  // of types 2 to 6
  // The range is checked before the index is formed: type 2 reads resource 30, type 6 reads 34,
  // and 1 or 7 gives 0.
  return soldierType < 2 || soldierType > 6 ? 0 : GetResource(kEquipment[soldierType - 2]);
}

int32_t PlayerModel::GetItemCount(int32_t itemId) const {
  return Inventory().Items().ValueOr(itemId, 0);
}
int32_t PlayerModel::GetGemCount(int32_t gemId) const {
  return Inventory().Gems().ValueOr(gemId, 0);
}
int32_t PlayerModel::GetHeroCardCount(int32_t heroId) const {
  return Inventory().Cards().ValueOr(heroId, 0);
}

// Counts kinds, not pieces: 50 of one item fill one slot. Items used up, missing from the table,
// not visible or without a Slot take none.
int32_t PlayerModel::NumItemSlots() const {
  int32_t slots = 0;
  for (const auto& [id, count] : Inventory().Items()) {
    const auto* item = count > 0 ? tables::ItemInfo::mapInfo.Find(id) : nullptr;
    if (item != nullptr && item->Slot > 0 && item->Visible > 0) ++slots;
  }
  return slots;
}

int32_t PlayerModel::NumGemSlots() const {
  int32_t slots = 0;
  // No table is asked here, unlike for items: a gem counts as soon as there is one of it.
  for (const auto& [id, count] : Inventory().Gems()) slots += count > 0 ? 1 : 0;
  return slots;
}

const models::Attributes* PlayerModel::GetEquipAttributes(int32_t equipId) const {
  return Inventory().EquipAttributes().Find(equipId);
}

const models::Equip* PlayerModel::GetEquip(int32_t id, int32_t heroId) const {
  // Hero 0 means the inventory. For another hero, just the seven pieces worn are searched, so an
  // id lying in the inventory gives null.
  if (heroId == 0) return Inventory().Equips().Find(id);
  const models::Hero* hero = GetHero(heroId);
  if (hero == nullptr) return nullptr;
  for (const models::Equip* worn :
       {&hero->Armor(), &hero->Weapon(), &hero->Helmet(), &hero->Gloves(), &hero->Riding(),
        &hero->Boots(), &hero->Seal()}) {
    // A place with nothing worn is an empty object, not a null pointer, so it is skipped before
    // its Id is read.
    if (!worn->empty() && worn->Id() == id) return worn;
  }
  return nullptr;
}

int32_t PlayerModel::GetPrice(int32_t priceId) const {
  return Price().Prices()[priceId];
}

// --- Production, upgrades, research -------------------------------------------------------------

int64_t PlayerModel::RealTurns() const {
  const int64_t stored = Game().Turn();
  // A stock at or above the limit is returned as it is, so that turns beyond kMost aren't cut off
  // by the clamp below.
  if (stored >= turns::kMost) return stored;
  const int64_t passed = ServerNow() - Game().LastUpdateTurn();
  // Whole turns alone count: 3 stored and two and a half intervals passed give 5, if kMost allows
  // it. The lower bound matters when LastUpdateTurn lies ahead of ServerNow and the difference is
  // negative.
  return std::clamp<int64_t>(stored + passed / turns::kSecondsForOne, 0, turns::kMost);
}

// True when at least one type has a level and none of those is being recruited. A single busy type
// makes the answer false for the rest too.
bool PlayerModel::IsNotifyRecruitSoldiers() const {
  const auto& levels = Battle().SoldierLevel();
  const auto& busy = Castle().RecruitSoldierTime();
  bool any = false;
  for (size_t type = 2; type <= 6 && type < levels.size(); ++type) {
    if (levels[type] == 0) continue;
    // A type beyond the end of the times counts as idle.
    if (type < busy.size() && busy[type] > ServerNow()) return false;
    any = true;
  }
  return any;
}

// Adds to the list without clearing it. An upgrade that ends at this very second still counts as
// running.
void PlayerModel::FillUpgradingIds(std::vector<int32_t>& buildingIds) const {
  for (const auto& [id, building] : Castle().Buildings()) {
    if (building.FinishedUpgradeAt() >= ServerNow()) buildingIds.push_back(building.Id());
  }
}

int32_t PlayerModel::AvailableUpgradeSlot() const {
  std::vector<int32_t> running;
  FillUpgradingIds(running);
  // Can fall below 0 if more upgrades run than there are slots: 1 slot and 2 running give -1.
  return Castle().NumUpgradeSlot() - static_cast<int32_t>(running.size());
}

bool PlayerModel::IsReseached(int32_t researchId) const {
  return Activity().Researched().ContainsKey(researchId);
}

// 0 covers three cases: finished, not begun, and run out. An end equal to the present is still
// returned.
int64_t PlayerModel::ResearchingTime(int32_t researchId) const {
  // Asked first, because an entry for a finished research may still stand in Researching.
  if (IsReseached(researchId)) return 0;
  // The wire has 32 bits; as an unsigned number they last until 2106.
  const int64_t end = static_cast<uint32_t>(Activity().Researching().ValueOr(researchId, 0));
  return end < ServerNow() ? 0 : end;
}

void PlayerModel::FillResearchingIds(std::vector<int32_t>& researchingIds) const {
  for (const auto& [id, end] : Activity().Researching()) {
    if (IsResearching(id)) researchingIds.push_back(id);
  }
}

int32_t PlayerModel::AvailableResearchSlot() const {
  int32_t free = Activity().ResearchSlotNum();
  for (const auto& [id, end] : Activity().Researching()) {
    // A research whose time has run out goes on taking its slot until it is listed as researched.
    // With 2 slots and one such research, 1 is free.
    if (end != 0 && !IsReseached(id)) --free;
  }
  return free;
}

int32_t PlayerModel::ResearchingId(int32_t posId) const {
  const auto* place = tables::ResearchPosInfo::mapInfo.Find(posId);
  if (place == nullptr) return 0;
  // The first running one in the order of Child is returned; 0 means none, or an unknown place.
  for (const int32_t research : place->Child) {
    if (IsResearching(research)) return research;
  }
  return 0;
}

// Gives -1 for locked, 0 for open or for a first level still under way, and otherwise the level
// reached.
int32_t PlayerModel::ResearchLevel(int32_t pos) const {
  constexpr int32_t kLocked = -1;
  const auto* place = tables::ResearchPosInfo::mapInfo.Find(pos);
  if (place == nullptr) return kLocked;
  // What is begun skips the conditions below, so a place in use can't turn locked.
  if (const auto level = BegunLevel(*this, pos)) return *level;

  const auto* first =
      place->Child.empty() ? nullptr : tables::ResearchInfo::mapInfo.Find(place->Child[0]);
  // The first child's requirement stands for the whole place; 0 or less means there is none.
  if (first != nullptr && first->RequireOtherResearch > 0 &&
      !IsReseached(first->RequireOtherResearch)) {
    return kLocked;
  }
  const auto& others = place->NeedAtleastOne;
  // One of the named places at level 1 or more is enough; one whose first level is still running
  // doesn't count. BegunLevel is asked instead of ResearchLevel, so places that name each other
  // cause no endless recursion.
  const bool open = others.empty() || std::any_of(others.begin(), others.end(), [&](int32_t other) {
                      return BegunLevel(*this, other).value_or(0) > 0;
                    });
  return open ? 0 : kLocked;
}

int32_t PlayerModel::GetReserchEffect(int32_t effectId) const {
  return Game().ResearchEffects().ValueOr(effectId, 0);
}

int32_t PlayerModel::GetVIPBonus(int32_t bonusId) const {
  const models::Vip& vip = Game().Vip();
  // The bonuses may still be stored after the end, so the time decides. At the very second of
  // ExpireAt they no longer count.
  if (vip.empty() || static_cast<uint32_t>(vip.ExpireAt()) <= ServerNow()) return 0;
  return Game().VipBonus().ValueOr(bonusId, 0);
}

// --- Others -------------------------------------------------------------------------------------

bool PlayerModel::IsFriend(std::string_view userId) const {
  return IsIn(Communication().Friends(), userId);
}
bool PlayerModel::IsStudentOrTeacher(std::string_view userId) const {
  // The teacher is a single member and is compared directly; the students are searched.
  return Communication().Teacher().UserId() == userId || IsIn(Communication().Students(), userId);
}
bool PlayerModel::IsSentGuildRequest(int32_t guildId) const {
  return Communication().JoinGuildRequests().Contains(guildId);
}
bool PlayerModel::IsDelayQuestsUnlocked(int32_t questLine) const {
  constexpr int32_t kTimed = 5, kGuild = 6;
  return questLine == kTimed || (questLine == kGuild && Communication().GuildId() > 0);
}
int32_t PlayerModel::GetDailyBoughtGuildItem(int32_t itemId) const {
  return Communication().DailyBoughtGuildShop().ValueOr(itemId, 0);
}
int32_t PlayerModel::GetDailyBoughtArenaItem(int32_t itemId) const {
  return Battle().Arena().DailyBoughtItems().ValueOr(itemId, 0);
}

// Gives the round of today's vote for this warrior, 0 if there is none, and -1 for an empty id.
int32_t PlayerModel::FindVotedRound(std::string_view warriorId) const {
  if (warriorId.empty()) return -1;
  const auto& voted = Battle().Arena().DailyVoteUserId();
  const auto& rounds = Battle().Arena().DailyVoteRound();
  // The two rows belong together by index, and the shorter one sets the end. With votes for a and
  // b and rounds 1 and 3, b gives 3.
  for (size_t i = 0; i < voted.size() && i < rounds.size(); ++i) {
    if (voted[i].Value() == warriorId) return rounds[i];
  }
  return 0;
}

bool PlayerModel::CanVote(std::string_view warriorId) const {
  // Counts of 0, 1 and 2 leave room for a vote, so the third is the last. An empty id is refused,
  // because its -1 isn't 0.
  return Battle().Arena().DailyVoteCount() <= 2 && FindVotedRound(warriorId) == 0;
}

bool PlayerModel::IsNotifyMailBox() const {
  // There are two inboxes, in different roots; a new gift in either is enough.
  return DataHelper::InboxGotNewGift(Msg().Inbox()) ||
         DataHelper::InboxGotNewGift(Inbox().Inbox_());
}

bool PlayerModel::IsNotifyCampaignReward() const {
  constexpr size_t kFirst = models::CampaignPack::KEY_CHEST_1,
                   kLast = models::CampaignPack::KEY_CHEST_5;
  for (const auto& [castle, pack] : Castle().Campaign()) {
    // The size is checked for each chest, since a pack may be too short to hold them all. 1 marks
    // a chest that can be had.
    for (size_t chest = kFirst; chest <= kLast && chest < pack.size(); ++chest) {
      if (pack[chest] == 1) return true;
    }
  }
  return false;
}

bool PlayerModel::IsNotifyFriends() const {
  return !Communication().Requests().empty();
}

// Pairs the two lists by index; what the longer one has beyond the other is dropped.
void TDCMatchesData::Sync(const std::vector<int64_t>& members, const std::vector<int64_t>& start) {
  Matches.clear();
  for (size_t i = 0; i < std::min(members.size(), start.size()); ++i) {
    // The index is kept with the match because sorting loses the place: starts of 300 and 100 end
    // up as index 1, then 0.
    Matches.push_back({static_cast<int32_t>(members[i]), start[i], static_cast<int32_t>(i)});
  }
  // Matches with the same start may come in either order, as std::sort doesn't keep it.
  std::sort(Matches.begin(), Matches.end(),
            [](const auto& a, const auto& b) { return a.StartAt < b.StartAt; });
  // Goes up at each call, even when the matches are the same as before.
  ++Version;
}
