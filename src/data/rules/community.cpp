/*
 * Tells how the player stands to other users and to guilds, from the lists in his communication
 * data. Friends and students share one search, IsIn.
 */
#include "data/rules/community.h"

#include "data/player/player.h"
#include "data/rules/quests.h"
#include "models/guild.h"

namespace community {
namespace {

// Compares the members' own user ids, not the keys of the map, so it walks the list until one
// matches.
bool IsIn(const SyncMapObject<models::GMember>& members, std::string_view userId) {
  for (const auto& [id, member] : members) {
    if (member.UserId() == userId) return true;
  }
  return false;
}

}  // namespace

bool IsFriend(std::string_view userId, const PlayerState& player) {
  return IsIn(player.Communication().Friends(), userId);
}

bool IsStudentOrTeacher(std::string_view userId, const PlayerState& player) {
  return player.Communication().Teacher().UserId() == userId ||
         IsIn(player.Communication().Students(), userId);
}

bool IsSentGuildRequest(int32_t guildId, const PlayerState& player) {
  return player.Communication().JoinGuildRequests().Contains(guildId);
}

// Timed quests are open to everybody, guild quests to members of a guild, and other lines are
// refused.
bool IsDelayQuestsUnlocked(int32_t questLine, const PlayerState& player) {
  return questLine == quest_line::kTimed ||
         (questLine == quest_line::kGuild && player.Communication().GuildId() > 0);
}

int32_t GetDailyBoughtGuildItem(int32_t itemId, const PlayerState& player) {
  return player.Communication().DailyBoughtGuildShop().ValueOr(itemId, 0);
}

}  // namespace community
