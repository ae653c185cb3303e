/*
 * Reads a guild's level and its members' posts from the synced data.
 */
#include "models/guild.h"

namespace models {
namespace {

constexpr int32_t kGuildLevelResearch = 1;
enum GuildFunc : int32_t { Member = 1, VicePresident = 2, ThePresident = 3 };

}  // namespace

int32_t Guild::Level() const {
  return ResearchLevel()[kGuildLevelResearch];
}

int32_t Guild::GetFuncOfMember(const std::string& userId) const {
  // The president is checked first and so outranks an entry among the vice presidents. An id found
  // in neither place counts as Member.
  if (userId == President()) return ThePresident;
  for (const SyncString& vice : VicePresidents()) {
    if (userId == vice.Value()) return VicePresident;
  }
  return Member;
}

const GMember* Guild::GetMember(const std::string& userId) const {
  for (const auto& [id, member] : Members()) {
    // Compares the member's own UserId, not the map's key.
    if (member.UserId() == userId) return &member;
  }
  return nullptr;
}

}  // namespace models
