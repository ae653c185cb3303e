/*
 * Shares soldiers out among the leaders of an army. Filled does so in one go for a given plan,
 * while ForceDraft holds several armies open to change, each with its own stock of men in `free`.
 * In a draft, Release puts a troop's men back into that stock and Take draws them out, so the two
 * must stay paired whenever a kind or number changes. New places or kinds can lead on to
 * UniteCentre, which brings the centre to one kind or sets the supply to guard its camp. Finished
 * turns the drafts back into plans.
 */
#include "battle/formation/force_draft.h"

#include <algorithm>
#include <numeric>

#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/heroes.h"
#include "models/battle.h"
#include "models/heroes.h"
#include "models/player.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace battle {

using namespace DataHelper::troop;

namespace {

constexpr int32_t kPeasants = 1;

bool IsCentre(const Troop& troop) {
  return troop[kRole] >= kCentre && troop[kRole] <= kLastCentre;
}

// What the player's kingdom is known for.
int32_t KingdomSoldiers() {
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(Player().Index().KingdomId());
  return kingdom && !kingdom->SoldierBonus.empty() ? kingdom->SoldierBonus[0] : kPeasants;
}

// A kind that is missing counts as 0, and looking it up this way adds no entry, as operator[]
// would.
int64_t In(const Soldiers& soldiers, int32_t type) {
  const auto found = soldiers.find(type);
  return found == soldiers.end() ? 0 : found->second;
}

// Of those that are free.
int64_t Most(const Soldiers& free, const models::Hero& hero, int32_t type) {
  // The stock may be below zero, since Muster can lower it after men were taken; the clamp turns
  // that into 0.
  return std::clamp<int64_t>(In(free, type), 0, DataHelper::SoldiersLedBy(hero, type));
}

// Counts the supply whatever its tactic, for questions about what would happen if all marched
// together. FightsInCentre leaves out a supply that guards its camp.
bool MayFightInCentre(const Troop& troop) {
  return IsCentre(troop) || troop[kRole] == kSupply;
}

bool FightsInCentre(const Troop& troop) {
  return IsCentre(troop) || (troop[kRole] == kSupply && troop[kTactic] != kDefendCamp);
}

int64_t SoldiersLedBy(const Heroes& together, int32_t type) {
  int64_t men = 0;
  for (const auto& hero : together) men += DataHelper::SoldiersLedBy(*hero, type);
  return men;
}

std::vector<int64_t> RoomFor(const Heroes& together, int32_t type) {
  std::vector<int64_t> room;
  for (const auto& hero : together) room.push_back(DataHelper::SoldiersLedBy(*hero, type));
  return room;
}

// When there are too few, everybody gets his part: nobody marches without soldiers.
std::vector<int32_t> ShareOut(const std::vector<int64_t>& room, int64_t free) {
  // Each gets his share of what is left by his room among the rooms left, so the parts add up to
  // `free` with nothing lost to rounding. Rooms of 100, 50 and 50 with 10 men: 10*100/200 = 5,
  // then 5*50/100 = 2, then 3*50/50 = 3.
  std::vector<int32_t> parts;
  int64_t left = std::accumulate(room.begin(), room.end(), int64_t{0});
  // More men than there is room for are cut off here, so no part exceeds its room. Below zero
  // counts as none.
  free = std::clamp<int64_t>(free, 0, left);
  for (const int64_t most : room) {
    // The test also keeps the division from a zero: `left` includes this room, so it is above 0
    // whenever `most` is.
    const int64_t part = most > 0 ? free * most / left : 0;
    parts.push_back(static_cast<int32_t>(part));
    free -= part;
    left -= most;
  }
  return parts;
}

// Null for a troop without a kind or a place. Filled drops those, which is why Supply can
// dereference the result unchecked.
const models::Hero* LeaderOf(const Troop& troop) {
  const bool placed = troop[kSoldierType] > 0 && troop[kRole] >= 0;
  return placed ? army::GetHero(troop[kLeaderId]) : nullptr;
}

// The most numerous kind; this one when all are gone.
int32_t MostFree(const Soldiers& free, int32_t type) {
  int64_t most = 0;
  for (const auto& [other, count] : free) {
    // Only a larger count replaces the one before, so the lowest type wins a tie and kinds with
    // nobody free are passed over.
    if (count <= most) continue;
    most = count;
    type = other;
  }
  return type;
}

// Gives them as many soldiers as they can lead and takes those out of `free`. Who fights as one
// keeps to one kind: another only when nobody of theirs is left.
void Supply(const std::vector<Troop*>& together, Soldiers& free) {
  // First the troops' own men go back into `free`, so that the choice of kind below sees all that
  // this group could have.
  Heroes leaders;
  for (const Troop* troop : together) {
    leaders.emplace_back(*LeaderOf(*troop));
    free[(*troop)[kSoldierType]] += (*troop)[kDeployedSoldiers];
  }
  // In a shared group the kind comes from the first of the centre, not from the supply that stands
  // before him.
  const bool supply_first = together.size() > 1 && (*together[0])[kRole] == kSupply;
  int32_t type = (*together[supply_first ? 1 : 0])[kSoldierType];
  // What the supply's leader has is not left for the centre.
  const Troop& first = *together[0];
  // If `free` holds 30 of the kind and the supply's leader brought all 30, the centre has none of
  // its own: 30 <= 30, and the most numerous kind is taken instead.
  const int64_t kept = supply_first && first[kSoldierType] == type ? first[kDeployedSoldiers] : 0;
  if (free[type] <= kept) type = MostFree(free, type);
  // Those of that kind stay with whom they serve.
  std::vector<int64_t> room = RoomFor(leaders, type);
  // Those who already have the chosen kind keep their men and only their remaining room is shared
  // out below. The others start from 0; their old men are already back in `free`.
  for (size_t i = 0; i < together.size(); ++i) {
    Troop& troop = *together[i];
    if (troop[kSoldierType] != type) troop[kDeployedSoldiers] = 0;
    troop[kSoldierType] = type;
    room[i] -= troop[kDeployedSoldiers];
    free[type] -= troop[kDeployedSoldiers];
  }
  const std::vector<int32_t> more = ShareOut(room, free[type]);
  for (size_t i = 0; i < together.size(); ++i) {
    (*together[i])[kDeployedSoldiers] += more[i];
    free[type] -= more[i];
  }
}

}  // namespace

int32_t SoldierLevel(int32_t type) {
  const auto& levels = Player().Battle().SoldierLevel();
  // A negative type becomes a huge index in the cast, so this one comparison catches it as well as
  // a type beyond the end.
  return static_cast<size_t>(type) < levels.size() ? levels[static_cast<size_t>(type)] : 0;
}

bool IsRoleOpen(int32_t role) {
  const auto& open = Player().Battle().UnlockRole();
  return static_cast<size_t>(role) < open.size() && open[static_cast<size_t>(role)] != 0;
}

// A supply that has others than the centre keeps them, and guards its camp.
static void LetSupplyKeepItsKind(ForceData& force, const Soldiers& free) {
  // Must run before Filled forms its groups: with kDefendCamp the supply no longer passes
  // FightsInCentre and gets a group of its own, so Supply won't change its kind to the centre's.
  const auto supply = force.find(kSupply);
  const auto centre = std::ranges::find_if(force, [](const auto& entry) {
    return IsCentre(entry.second) && LeaderOf(entry.second) != nullptr;
  });
  if (supply == force.end() || centre == force.end()) return;
  Troop& troop = supply->second;
  const int32_t type = troop[kSoldierType];
  const bool has_men = troop[kDeployedSoldiers] > 0 && In(free, type) > 0;
  if (has_men && type != centre->second[kSoldierType]) troop[kTactic] = kDefendCamp;
}

ForceData Filled(ForceData force, Soldiers free) {
  LetSupplyKeepItsKind(force, free);
  // The pointers lead into `force`, the function's own copy. Nothing may be inserted or erased
  // there until Supply is done with them.
  std::vector<std::vector<Troop*>> groups;  // the centre's troops follow one another
  for (const int32_t role : DataHelper::kServingOrder) {
    const auto found = force.find(role);
    if (found == force.end() || LeaderOf(found->second) == nullptr) continue;
    const bool joins =
        !groups.empty() && FightsInCentre(*groups.back().front()) && FightsInCentre(found->second);
    if (!joins) groups.emplace_back();
    groups.back().push_back(&found->second);
    Troop& troop = found->second;  // nobody loses his soldiers to another
    // Everybody's present men are set aside in this first pass, before Supply hands out more in
    // the second. Otherwise an early group could fill up with men whom a later one already has.
    troop[kDeployedSoldiers] = static_cast<int32_t>(std::min<int64_t>(
        troop[kDeployedSoldiers], Most(free, *LeaderOf(troop), troop[kSoldierType])));
    free[troop[kSoldierType]] -= troop[kDeployedSoldiers];
  }
  for (const auto& together : groups) Supply(together, free);
  return force;
}

ForceDraft::ForceDraft(const std::vector<ForceData>& forces, int force, Heroes heroes,
                       const Soldiers& soldiers)
    : heroes_(std::move(heroes)),
      armies_(forces.size()),
      soldiers_(soldiers),
      force_(static_cast<size_t>(force)),
      size_(army::GetTroopSize()) {
  // Power is negated to put the strongest first, and the id settles ties so that the order is the
  // same each time. Auto and Those rely on this order.
  std::ranges::sort(heroes_, {},
                    [](const auto& hero) { return std::pair(-hero->Power(), hero->Id()); });
  for (size_t i = 0; i < forces.size(); ++i) {
    Army& army = armies_[i];
    army.planned = forces[i];
    army.free = soldiers;
    for (const int32_t role : DataHelper::kServingOrder) {
      const auto found = forces[i].find(role);
      if (found == forces[i].end()) continue;
      Troop troop = found->second;
      const int32_t type = troop[kSoldierType];
      const models::Hero* leader = Candidate(troop[kLeaderId]);
      // Unknown leaders, troops without a kind and a leader's second troop are not taken on, nor
      // do they wait. They survive only through `planned`, if Finished finds the army unchanged.
      if (leader == nullptr || type <= 0 || army.troops.Find(leader->Id()) != nullptr) continue;
      const int64_t count =
          std::min<int64_t>(troop[kDeployedSoldiers], Most(army.free, *leader, type));
      if (count <= 0) {
        // He has a kind, but nobody of it is free. Finished may put him back.
        army.waiting.push_back(troop);
        continue;
      }
      troop[kDeployedSoldiers] = static_cast<int32_t>(count);
      army.free[type] -= count;
      army.troops.Add(leader->Id(), troop);
    }
    // Copied after the counts were cut to the stock, so that this cut alone does not look like a
    // change to Finished.
    army.begun = army.troops;
  }
}

const models::Hero* ForceDraft::Candidate(int32_t id) const {
  const auto found =
      std::ranges::find(heroes_, id, [](const auto& candidate) { return candidate->Id(); });
  return id <= 0 || found == heroes_.end() ? nullptr : found->Get();
}

ForceData ForceDraft::Counted() const {
  ForceData counted;
  // The running size serves as key, because troops without a place share the role kNowhere and
  // would overwrite each other.
  for (const auto& [hero, troop] : Chosen()) counted[static_cast<int32_t>(counted.size())] = troop;
  return counted;
}

// --- Soldiers -----------------------------------------------------------------------------------

void ForceDraft::Release(const Troop& troop) {
  // Leaves the troop's own count as it was. Call Take or erase the troop afterwards, or its men
  // are counted twice.
  if (troop[kSoldierType] > 0)
    armies_[force_].free[troop[kSoldierType]] += troop[kDeployedSoldiers];
}

// Doesn't give back what the troop had before: Release comes first, unless the troop is new. The
// count is not checked against stock or leader.
void ForceDraft::Take(Troop& troop, int32_t type, int64_t count) {
  troop[kSoldierType] = type;
  troop[kDeployedSoldiers] = static_cast<int32_t>(count);
  armies_[force_].free[type] -= count;
}

Soldiers ForceDraft::FreeFor(int32_t hero) const {
  Soldiers free = armies_[force_].free;
  const Troop* troop = Chosen().Find(hero);
  if (troop && (*troop)[kSoldierType] > 0)
    free[(*troop)[kSoldierType]] += (*troop)[kDeployedSoldiers];
  return free;
}

ForceDraft::Follows ForceDraft::SetSoldiers(int32_t hero, int32_t type, int32_t count) {
  // Noted before the change. If the supply guarded its camp with kind 2 and the centre had kind 3,
  // giving the supply kind 3 ends the difference, so it marches again and SupplyMarches is
  // reported in place of what UniteCentre found.
  const bool apart = IsSupplyApart();
  Troop& troop = At(hero);
  Release(troop);
  Take(troop, type, count);
  const Follows follows = FightsInCentre(troop) ? UniteCentre(hero) : Follows::Nobody;
  if (!apart || IsSupplyApart()) return follows;
  At((*Serving(kSupply))[kLeaderId])[kTactic] = kMarch;
  return Follows::SupplyMarches;
}

bool ForceDraft::IsSupplyApart() const {
  const Troop* supply = Serving(kSupply);
  const Troop* centre = FirstOfCentre();
  return supply != nullptr && centre != nullptr &&
         (*supply)[kSoldierType] != (*centre)[kSoldierType];
}

// What his first command is good for, or his kingdom when he has none.
int32_t ForceDraft::Preferred(const models::Hero& hero) const {
  const auto* command =
      tables::GeneralissimoInfo::mapInfo.Find(DataHelper::InPlace(hero.Generalissimo(), 0));
  const int32_t type = command ? command->SoldierType : KingdomSoldiers();
  return SoldierLevel(type) >= 1 ? type : kPeasants;
}

// Everyone gets the kind, even with a part of 0, so the group stays uniform. The men they had must
// be released beforehand.
void ForceDraft::Equip(const Heroes& together, int32_t type, int64_t free) {
  const std::vector<int32_t> parts = ShareOut(RoomFor(together, type), free);
  for (size_t i = 0; i < together.size(); ++i) Take(At(together[i]->Id()), type, parts[i]);
}

const Troop* ForceDraft::FirstOfCentre() const {
  const Troop* first = nullptr;
  for (const auto& [hero, troop] : Chosen()) {
    if (!IsCentre(troop) || troop[kSoldierType] <= 0) continue;
    if (first == nullptr || troop[kRole] < (*first)[kRole]) first = &troop;
  }
  return first;
}

ForceDraft::Follows ForceDraft::UniteCentre() {
  const Troop* first = FirstOfCentre();
  return first != nullptr ? UniteCentre((*first)[kLeaderId]) : Follows::Nobody;
}

// The kind of `leader` prevails over the others who fight in the centre. A supply with men of
// another kind isn't converted but guards its camp; one without men takes the new kind.
ForceDraft::Follows ForceDraft::UniteCentre(int32_t leader) {
  const int32_t type = At(leader)[kSoldierType];
  Follows follows = Follows::Nobody;
  Heroes others;
  for (const auto& [hero, chosen] : Chosen()) {
    if (!FightsInCentre(chosen) || chosen[kSoldierType] == type) continue;
    if (chosen[kRole] == kSupply && chosen[kDeployedSoldiers] > 0) {
      At(hero)[kTactic] = kDefendCamp;
      follows = Follows::SupplyGuards;
    } else if (At(leader)[kRole] == kSupply && chosen[kDeployedSoldiers] > 0) {
      // Here the supply itself was given a kind that differs from the centre's. It steps aside and
      // the centre keeps its men, so nobody is re-equipped.
      At(leader)[kTactic] = kDefendCamp;
      return Follows::SupplyGuards;
    } else {
      others.emplace_back(*Candidate(hero));
    }
  }
  if (follows == Follows::Nobody && !others.empty()) follows = Follows::OthersTakeThatKind;
  Join(others, type);
  return follows;
}

// Who leads soldiers of that kind keeps them, unless the others would go nearly without.
void ForceDraft::Join(Heroes others, int32_t type) {
  constexpr int64_t kLeast = 5;  // a fifth of what they can lead
  const std::vector<int64_t> room = RoomFor(others, type);
  const int64_t free = In(armies_[force_].free, type);
  // If the others can lead 1000 and 150 are free, 150*5 = 750 is below 1000 and all who fight in
  // the centre share anew. With 200 free, only the others are equipped.
  if (free * kLeast < std::accumulate(room.begin(), room.end(), int64_t{0})) {
    others = Those(FightsInCentre);
  }
  // All are released before the stock is read again, so it includes the men of those who already
  // had this kind.
  for (const auto& hero : others) Release(At(hero->Id()));
  Equip(others, type, In(armies_[force_].free, type));
}

// Men of this kind whom the centre and supply already have count too. With 300 free, 200 already
// led and room for 800, the answer is 500.
std::optional<int64_t> ForceDraft::TooFewToMarch(int32_t type) const {
  const Heroes together = Those(MayFightInCentre);
  int64_t there = In(armies_[force_].free, type);
  for (const auto& hero : together) {
    const Troop& troop = *Chosen().Find(hero->Id());
    if (troop[kSoldierType] == type) there += troop[kDeployedSoldiers];
  }
  const std::vector<int64_t> room = RoomFor(together, type);
  if (there >= std::accumulate(room.begin(), room.end(), int64_t{0})) return std::nullopt;
  return there;
}

Heroes ForceDraft::WhoMustChangeTo(int32_t type) const {
  Heroes others = Those(MayFightInCentre);
  std::erase_if(
      others, [&](const auto& hero) { return (*Chosen().Find(hero->Id()))[kSoldierType] == type; });
  return others;
}

void ForceDraft::MarchTogether(int32_t type) {
  // The tactic comes first: Join may gather everybody by FightsInCentre, which would miss a supply
  // still guarding its camp.
  if (const Troop* supply = Serving(kSupply)) At((*supply)[kLeaderId])[kTactic] = kMarch;
  Join(WhoMustChangeTo(type), type);
}

// --- Troops -------------------------------------------------------------------------------------

void ForceDraft::Muster(const Soldiers& soldiers) {
  for (const auto& [type, count] : soldiers) {
    // Only the difference is added, so men already taken stay taken: of 500 with 300 taken, 200
    // are free; when the total rises to 650, 350 are.
    for (Army& army : armies_) army.free[type] += count - In(soldiers_, type);
  }
  soldiers_ = soldiers;
}

bool ForceDraft::Add(const models::Hero& hero) {
  Selection& troops = armies_[force_].troops;
  if (troops.size() >= static_cast<size_t>(size_)) return false;
  Troop troop{};
  troop[kLeaderId] = hero.Id();
  troop[kRole] = kNowhere;
  const int32_t type = Preferred(hero);
  // With none free this takes 0: the hero is still chosen, but counts as incomplete.
  Take(troop, type, Most(armies_[force_].free, hero, type));
  troops.Add(hero.Id(), troop);
  std::erase_if(armies_[force_].waiting,
                [&](const Troop& waiting) { return waiting[kLeaderId] == hero.Id(); });
  return true;
}

void ForceDraft::Remove(int32_t hero) {
  Release(At(hero));
  armies_[force_].troops.Erase(hero);
}

// With few heroes the front stays empty: nobody marches without supply and centre.
std::vector<int32_t> ForceDraft::RolesToFill() const {
  std::vector<int32_t> roles;
  // Two heroes are held back for supply and centre. With four, two may go to the front; with two
  // or fewer, none.
  int spare = static_cast<int>(heroes_.size()) - 2;
  for (const int32_t role : {kVanguard, kLeftWing, kRightWing}) {
    if (spare < 1 || !IsRoleOpen(role)) continue;
    roles.push_back(role);
    --spare;
  }
  // Auto needs this order: supply after the front and directly before the centre, whose leaders
  // join the supply's group.
  roles.push_back(kSupply);
  for (int32_t role = kCentre; role <= kLastCentre; ++role) {
    if (IsRoleOpen(role)) roles.push_back(role);
  }
  return roles;
}

// What the first of them prefers, unless more of another kind can serve: the best trained first,
// then those whom the kingdom is known for. Who prefers peasants gets them while there are any.
int32_t ForceDraft::KindFor(const Heroes& together, const Soldiers& free) const {
  const auto places = [&](int32_t type) {
    const int64_t men = std::clamp<int64_t>(In(free, type), 0, SoldiersLedBy(together, type));
    return men * tables::SoldierInfo::mapInfo.OrUnknown(type).Unit;
  };
  // The supply's leader follows those of the centre.
  int32_t best = Preferred(*together[together.size() > 1 ? 1 : 0]);
  // One peasant for each leader is enough to stay with them; the comparison below is then skipped.
  if (best == kPeasants && In(free, best) >= std::ssize(together)) return best;
  std::vector<int32_t> kinds;
  for (const auto& [type, count] : free) kinds.push_back(type);
  std::ranges::stable_sort(kinds, {}, [own = KingdomSoldiers()](int32_t type) {
    return std::pair(-SoldierLevel(type), type != own);
  });
  for (const int32_t type : kinds) {
    // A tie changes nothing, so the preferred kind stays, and among the others the one sorted
    // first wins.
    if (places(type) > places(best)) best = type;
  }
  return best;
}

// Starts the chosen army afresh: the strongest heroes get the roles in the order of RolesToFill,
// then each group in turn is equipped with one kind.
void ForceDraft::Auto() {
  Army& army = armies_[force_];
  for (const auto& [hero, troop] : army.troops) Release(troop);
  army.troops.Clear();
  army.waiting.clear();
  const std::vector<int32_t> roles = RolesToFill();
  const size_t count = std::min({roles.size(), heroes_.size(), static_cast<size_t>(size_)});
  std::vector<Heroes> groups;  // with one kind each: who fights alone, then supply and centre
  for (size_t i = 0; i < count; ++i) {
    const models::Hero& hero = *heroes_[i];
    Troop troop{};
    troop[kLeaderId] = hero.Id();
    troop[kRole] = roles[i];
    if (roles[i] >= kLeftWing && roles[i] <= kSupply) troop[kTactic] = kMarch;
    army.troops.Add(hero.Id(), troop);
    if (roles[i] <= kSupply) groups.emplace_back();
    groups.back().push_back(heroes_[i]);
  }

  const Soldiers all = army.free;
  std::map<int32_t, Heroes> leaders;  // by kind
  for (const Heroes& group : groups) {
    int32_t type = KindFor(group, army.free);
    // Fewer men than leaders. The kind is then chosen as if nothing had been given out, and all
    // who have it share again: if a first leader took all 1000 and two more with equal room
    // follow, they end with 333, 333 and 334.
    const bool too_few = In(army.free, type) < std::ssize(group);
    if (too_few) type = KindFor(group, all);  // and all who lead them share
    Heroes& together = leaders[type];
    together.insert(together.end(), group.begin(), group.end());
    const Heroes& served = too_few ? together : group;
    for (const auto& hero : served) Release(At(hero->Id()));
    Equip(served, type, In(army.free, type));
  }
}

ForceDraft::Follows ForceDraft::Place(const ForceData& roles) {
  // All places are cleared first, so whoever is missing from `roles` ends without one. Kinds are
  // united only once everybody stands.
  for (const auto& [hero, chosen] : Chosen()) At(hero)[kRole] = kNowhere;
  for (const auto& [role, placed] : roles) {
    Troop* troop = armies_[force_].troops.Find(placed[kLeaderId]);
    if (troop == nullptr) continue;
    (*troop)[kRole] = role;
    (*troop)[kTactic] = placed[kTactic];
  }
  return UniteCentre();
}

const Troop* ForceDraft::Serving(int32_t role) const {
  for (const auto& [hero, troop] : Chosen()) {
    if (troop[kRole] == role) return &troop;
  }
  return nullptr;
}

bool ForceDraft::IsFree(int32_t role) const {
  return IsRoleOpen(role) && Serving(role) == nullptr;
}

ForceDraft::Follows ForceDraft::Stand(int32_t hero, int32_t role) {
  // Nobody is also the answer when the place is closed or taken, and then nothing has changed.
  if (!IsFree(role)) return Follows::Nobody;
  At(hero)[kRole] = role;
  At(hero)[kTactic] = kMarch;
  return UniteCentre();
}

// --- The result ---------------------------------------------------------------------------------

namespace {
bool IsReady(const Troop& troop) {
  return troop[kSoldierType] > 0 && troop[kRole] >= 0 && troop[kDeployedSoldiers] > 0;
}
}  // namespace

ForceDraft::Lack ForceDraft::FindLack() const {
  const auto any = [this](auto test) {
    return std::ranges::any_of(Chosen(), [&](const auto& entry) { return test(entry.value); });
  };
  // The order decides what is reported: a missing supply before a missing centre, and both before
  // troops without place or men.
  if (!any([](const Troop& troop) { return troop[kRole] == kSupply; })) return Lack::Supply;
  if (!any(IsCentre)) return Lack::Centre;
  return any([](const Troop& troop) { return !IsReady(troop); }) ? Lack::Incomplete : Lack::None;
}

Heroes ForceDraft::Those(bool (*are)(const Troop& troop)) const {
  Heroes those;
  for (const auto& hero : heroes_) {
    const Troop* troop = Chosen().Find(hero->Id());
    if (troop != nullptr && are(*troop)) those.push_back(hero);
  }
  return those;
}

Heroes ForceDraft::Incomplete() const {
  return Those([](const Troop& troop) { return !IsReady(troop); });
}

std::vector<ForceData> ForceDraft::Finished() const {
  std::vector<ForceData> finished;
  for (const Army& army : armies_) {
    const auto same = [](const auto& a, const auto& b) {
      return a.key == b.key && a.value == b.value;
    };
    ForceData& force = finished.emplace_back();
    // Order counts as well as content. An untouched army returns its plan whole, including leaders
    // who were not taken on and counts above the stock.
    if (std::ranges::equal(army.troops, army.begun, same)) {
      force = army.planned;
      continue;
    }
    for (const auto& [hero, troop] : army.troops) {
      if (IsReady(troop)) force[troop[kRole]] = troop;
    }
    for (const Troop& troop : army.waiting) {
      // Who waited returns only while there is room, and try_emplace leaves a role alone that a
      // chosen troop already has.
      if (force.size() < static_cast<size_t>(size_)) force.try_emplace(troop[kRole], troop);
    }
  }
  return finished;
}

}  // namespace battle
