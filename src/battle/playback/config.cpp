#include "battle/playback/config.h"

#include "platform/core/log.h"
#include "platform/files/resources.h"

namespace battle {
namespace {

Vec2 Point(const json::Value& pair, Vec2 fallback) {
  if (pair.IsNull()) return fallback;
  return {static_cast<float>(pair.Items().at(0).Number()),
          static_cast<float>(pair.Items().at(1).Number())};
}

float Real(const json::Value& number, float fallback) {
  return static_cast<float>(number.Number(fallback));
}

std::vector<sound::ClipPtr> Clips(const json::Value& names) {
  std::vector<sound::ClipPtr> clips;
  for (const json::Value& name : names.Items()) clips.push_back(sound::Find(name.Text()));
  return clips;
}

}  // namespace

const BattleConfigs& BattleConfigs::Instance() {
  static const BattleConfigs configs = Read();
  return configs;
}

BattleConfigs BattleConfigs::Read() {
  BattleConfigs configs;
  try {
    const json::Value file = resources::Json(fmt::format("Settings/{}", SettingsAssetName));
    configs.speedCharge = Real(file["speedCharge"], configs.speedCharge);
    configs.speedRunAway = Real(file["speedRunAway"], configs.speedRunAway);
    configs.speedBuildCamp = Real(file["speedBuildCamp"], configs.speedBuildCamp);
    configs.combatClips = Clips(file["combatClips"]);
    for (const auto& [kind, values] : file["FormationSoldiers"].AllMembers()) {
      SoldierFormationConfig& formation = configs.FormationSoldiers[std::stoi(kind)];
      formation.Lanes = std::max(values["Lanes"].Int(formation.Lanes), 1);
      formation.Size = Point(values["Size"], formation.Size);
      formation.Room = Point(values["Room"], formation.Size);
      formation.Pace = Real(values["Pace"], formation.Pace);
      formation.ColliderOffset = Point(values["ColliderOffset"], formation.ColliderOffset);
      formation.ColliderRadius = Real(values["ColliderRadius"], formation.ColliderRadius);
      formation.clipsMove = Clips(values["clipsMove"]);
      formation.clipsMoveFast = Clips(values["clipsMoveFast"]);
    }
  } catch (const std::exception& error) {
    logging::Error("Battle", "{}: {}", SettingsAssetName, error.what());
  }
  return configs;
}

const SoldierFormationConfig& BattleConfigs::GetFormation(int soldierType) const {
  static const SoldierFormationConfig plain;
  const auto found = FormationSoldiers.find(soldierType);
  return found == FormationSoldiers.end() ? plain : found->second;
}

}  // namespace battle
