#pragma once

#include <cstdint>
#include <string>

#include "data/sprites.h"
#include "models/forward/tile_war.h"

// The chronicles of both guild wars. The server sends codes, names and numbers; what they say
// depends on whose side the reader is on.
namespace UIHelper {

char TileBattleRow(int32_t row);             // A for the uppermost
std::string TileBattleCell(int32_t tileId);  // such as C7; ? beyond the map

// The ThanhDam war. Each guild reads of its own part in a fight.
std::string TileBattleLogText(int32_t myGuildId, const models::TileBattleLog& logData);
GameAssets::Sprite TileBattleLogIcon(int32_t myGuildId, const models::TileBattleLog& logData);

// The CoLoa war. The guild that holds the castle stands against all others.
std::string CLLogText(int32_t myGuildId, int32_t defenseGuildId,
                      const models::TileBattleLog& logData);
GameAssets::Sprite CLLogIcon(int32_t myGuildId, const models::TileBattleLog& logData);

}  // namespace UIHelper
