/*
 * Reads from the battle settings how soldiers move, stand and sound, and hands it out by kind of
 * soldier. The settings are read once, when somebody first asks for the shared instance, and later
 * callers get the same copy. Reading starts from the defaults of the config types, so each number
 * has its fallback at hand.
 */
#include "battle/playback/config.h"

#include "platform/files/settings.h"

namespace battle {
namespace {

std::vector<sound::ClipPtr> Clips(const resources::Settings& names) {
  std::vector<sound::ClipPtr> clips;
  for (const std::string& name : names.Texts()) clips.push_back(sound::Find(name));
  return clips;
}

}  // namespace

const BattleConfigs& BattleConfigs::Instance() {
  static const BattleConfigs configs = Read();
  return configs;
}

BattleConfigs BattleConfigs::Read() {
  BattleConfigs configs;
  const resources::Settings file("Settings/BattleConfigs");
  configs.speedCharge = file["speedCharge"].Number(configs.speedCharge);
  configs.speedRunAway = file["speedRunAway"].Number(configs.speedRunAway);
  configs.speedBuildCamp = file["speedBuildCamp"].Number(configs.speedBuildCamp);
  configs.combatClips = Clips(file["combatClips"]);
  for (const auto& [kind, values] : file["FormationSoldiers"].AllMembers()) {
    // The member's name is the key: "4" becomes 4, and a name that doesn't begin with a number
    // becomes 0.
    SoldierFormationConfig& formation = configs.FormationSoldiers[std::atoi(kind.c_str())];
    // At least one lane, also when the settings say 0 or less.
    formation.Lanes = std::max(values["Lanes"].Int(formation.Lanes), 1);
    formation.Size = values["Size"].Point(formation.Size);
    // Falls back to the Size just read, not to Room's own default, so Size has to be read first.
    formation.Room = values["Room"].Point(formation.Size);
    formation.Pace = values["Pace"].Number(formation.Pace);
    formation.ColliderOffset = values["ColliderOffset"].Point(formation.ColliderOffset);
    formation.ColliderRadius = values["ColliderRadius"].Number(formation.ColliderRadius);
    formation.clipsMove = Clips(values["clipsMove"]);
    formation.clipsMoveFast = Clips(values["clipsMoveFast"]);
  }
  return configs;
}

const SoldierFormationConfig& BattleConfigs::GetFormation(int soldierType) const {
  // Static, since a reference to it is returned and must outlive the call.
  static const SoldierFormationConfig plain;
  const auto found = FormationSoldiers.find(soldierType);
  return found == FormationSoldiers.end() ? plain : found->second;
}

}  // namespace battle
