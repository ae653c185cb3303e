/*
 * Declares yes-or-no questions about friends, teachers, students, guild requests and delay quests,
 * and a count of guild shop purchases that is 0 for an item not bought.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "data/player/player.h"

// The player among others: friends, teachers, the guild.
namespace community {

bool IsFriend(std::string_view userId, const PlayerState& player = Player());
bool IsStudentOrTeacher(std::string_view userId, const PlayerState& player = Player());

bool IsSentGuildRequest(int32_t guildId, const PlayerState& player = Player());
bool IsDelayQuestsUnlocked(int32_t questLine, const PlayerState& player = Player());
int32_t GetDailyBoughtGuildItem(int32_t itemId, const PlayerState& player = Player());

}  // namespace community
