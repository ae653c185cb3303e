#pragma once

#include <string>
#include <string_view>

// What a battle's lines, reports and cells call things.
namespace battle {

// The colours of what a strength loses and gains.
inline constexpr std::string_view kLess = "missing", kMore = "white";

}  // namespace battle

namespace UIHelper {

std::string GetBattleRole(int role);  // for the log: "Tiên Phong"
// For hero cells, with the troop's tactic on a second line; empty for an unknown role.
std::string GetBattleRole(int role, int actionType);
std::string GetBattleActionType(int actionType);

// What rises over a troop whose strength has changed.
std::string BattleEffectSinhLuc(int amount);
std::string BattleEffectGiapChien(int amount);
std::string BattleEffectChienPhap(int amount);
std::string BattleEffectMuuLuoc(int amount);
std::string BattleEffectKCP(int amount);
std::string BattleEffectKML(int amount);
std::string BattleEffectNeTranh(int amount);
std::string BattleEffectChinhXac(int amount);
std::string BattleEffectTacticsProbability(int amount);

}  // namespace UIHelper
