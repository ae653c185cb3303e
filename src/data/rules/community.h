#pragma once

#include <cstdint>
#include <string_view>

#include "data/player/player.h"

// The player among others: friends, teachers, the guild.
namespace community {

bool IsFriend(std::string_view userId, const PlayerModel& player = Player());
bool IsStudentOrTeacher(std::string_view userId, const PlayerModel& player = Player());

bool IsSentGuildRequest(int32_t guildId, const PlayerModel& player = Player());
bool IsDelayQuestsUnlocked(int32_t questLine, const PlayerModel& player = Player());
int32_t GetDailyBoughtGuildItem(int32_t itemId, const PlayerModel& player = Player());

}  // namespace community
