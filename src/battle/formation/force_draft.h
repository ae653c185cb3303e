#pragma once

#include <optional>
#include <vector>

#include "data/rules/forces.h"
#include "models/forward/heroes.h"
#include "platform/core/ordered_map.h"

namespace battle {

using Troop = ForceData::mapped_type;
using Heroes = std::vector<Shared<const models::Hero>>;
using Soldiers = std::map<int32_t, int64_t>;  // by type

int32_t SoldierLevel(int32_t type);  // the player's; 0: he may not have them yet
bool IsRoleOpen(int32_t role);       // to the player

// Gives an army as many of the free soldiers as its leaders can have. Nobody gets another kind
// while there are any of his own. The centre and a supply that marches with it fight as one and
// keep to one kind.
ForceData Filled(ForceData force, Soldiers free);

// Armies while a player draws them up: who serves in each, with which soldiers and in which place.
// Only one of them ever marches, so each may have all the soldiers there are.
class ForceDraft {
 public:
  using Selection = OrderedMap<Troop>;  // by leader, in the order chosen
  static constexpr int kNowhere = -1;   // the role of a troop that has no place yet

  ForceDraft() = default;
  // `soldiers`: all that each army may have. Who gets none of them is not taken on, but keeps what
  // is planned for him until he or his place is needed.
  ForceDraft(const std::vector<ForceData>& forces, int force, Heroes heroes,
             const Soldiers& soldiers);

  const Heroes& Candidates() const { return heroes_; }  // the strongest first
  const models::Hero* Candidate(int32_t hero) const;
  int Size() const { return size_; }  // the most troops that an army may have

  // Chooses the army on which all functions below work.
  void Turn(int force) { force_ = static_cast<size_t>(force); }
  int Force() const { return static_cast<int>(force_); }
  const Selection& Chosen() const { return armies_[force_].troops; }
  ForceData Counted() const;  // for the counts of DataHelper; its keys mean nothing

  void Muster(const Soldiers& soldiers);  // tells it how many soldiers there are by now
  bool Add(const models::Hero& hero);     // false when there is no room
  void Remove(int32_t hero);
  // The strongest heroes, whoever served before. Nobody goes without men while there are any.
  void Auto();
  // What this hero's troop could have, its own soldiers included.
  Soldiers FreeFor(int32_t hero) const;
  // The centre and a supply that marches with it fight as one, with one kind of soldiers. A supply
  // that has others guards its camp with them, until it is told to march together or has that kind.
  enum class Follows { Nobody, OthersTakeThatKind, SupplyGuards, SupplyMarches };
  Follows SetSoldiers(int32_t hero, int32_t type, int32_t count);
  Follows Place(const ForceData& roles);      // takes over places and tactics, and nothing else
  Follows Stand(int32_t hero, int32_t role);  // unless somebody else has that place
  Follows UniteCentre();
  void MarchTogether(int32_t type);  // all of the centre and the supply, with this kind
  std::optional<int64_t> TooFewToMarch(int32_t type) const;  // how many, if they can't fill all
  Heroes WhoMustChangeTo(int32_t type) const;                // so that all march with this kind
  const Troop* Serving(int32_t role) const;                  // null: nobody
  const Troop* FirstOfCentre() const;  // the troop whose kind the others of the centre take

  enum class Lack { None, Supply, Centre, Incomplete };
  Lack FindLack() const;
  Heroes Incomplete() const;  // who has no place or no soldiers
  // All armies, as they were planned where nothing was changed; elsewhere troops without place or
  // soldiers are left out.
  std::vector<ForceData> Finished() const;

 private:
  Troop& At(int32_t hero) { return *armies_[force_].troops.Find(hero); }
  bool IsFree(int32_t role) const;
  void Release(const Troop& troop);
  void Take(Troop& troop, int32_t type, int64_t count);
  Follows UniteCentre(int32_t leader);
  bool IsSupplyApart() const;  // has another kind than the centre
  void Join(Heroes others, int32_t type);
  Heroes Those(bool (*are)(const Troop& troop)) const;  // of the chosen
  int32_t Preferred(const models::Hero& hero) const;
  void Equip(const Heroes& together, int32_t type, int64_t free);
  int32_t KindFor(const Heroes& together, const Soldiers& free) const;
  std::vector<int32_t> RolesToFill() const;

  struct Army {
    ForceData planned;
    Selection begun;  // how the troops were before anything was changed
    Selection troops;
    Soldiers free;
    std::vector<Troop> waiting;  // for soldiers of their kind
  };
  Heroes heroes_;
  std::vector<Army> armies_;
  Soldiers soldiers_;
  size_t force_ = 0;
  int size_ = 0;
};

}  // namespace battle
