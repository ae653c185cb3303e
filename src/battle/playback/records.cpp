/*
 * Looks up a team's troops by their place on the map, and answers from that one lookup whether a
 * kind of soldier is present and how many soldiers or figures a troop began with.
 */
#include "battle/playback/records.h"

#include "data/texts.h"
#include "tables/heroes.h"

namespace battle {

std::string BattleTroop::LeaderName() const {
  return NPCName.empty() ? GameAssets::NameOf<tables::HeroInfo>(HeroId) : NPCName;
}

// The pointer leads into this team's own storage, so it holds only as long as the team does.
const BattleTroop* BattleTeamData::Find(SoldierGroupId group) const {
  switch (group) {
    case SoldierGroupId::TH1:
      return TH1 ? &TH1->Troop : nullptr;
    case SoldierGroupId::TH2:
      return TH2 ? &TH2->Troop : nullptr;
    case SoldierGroupId::VL:
      return VL ? &VL->Troop : nullptr;
    case SoldierGroupId::TP:
      return TP ? &*TP : nullptr;
    case SoldierGroupId::TQ1:
    case SoldierGroupId::TQ2:
    case SoldierGroupId::TQ3: {
      // The centre's three places follow one another in the enum, so TQ2 gives index 1; a new
      // value between them would break this.
      const auto& troop = TQ[static_cast<int>(group) - static_cast<int>(SoldierGroupId::TQ1)];
      return troop ? &*troop : nullptr;
    }
    case SoldierGroupId::Any:
      break;
  }
  return nullptr;
}

bool BattleTeamData::HasKind(int soldiers) const {
  for (int group = 0; group < kGroups; ++group) {
    const BattleTroop* troop = Find(static_cast<SoldierGroupId>(group));
    if (troop != nullptr && troop->SoldierType == soldiers) return true;
  }
  return false;
}

namespace BattleHelper {

int GetOrignalSoldiersOfGroup(const BattleTeamData& teamData, SoldierGroupId groupId) {
  const BattleTroop* troop = teamData.Find(groupId);
  return troop ? troop->NumUnits2 : 0;
}

int GetBattleSoldiersOfGroup(const BattleTeamData& teamData, SoldierGroupId groupId) {
  const BattleTroop* troop = teamData.Find(groupId);
  return troop ? troop->NumUnits : 0;
}

}  // namespace BattleHelper
}  // namespace battle
