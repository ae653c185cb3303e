#pragma once

#include <cstdint>

// What a member is in his guild, as models::Guild::GetFuncOfMember tells it: the higher, the more
// he may do.
namespace guild_office {

inline constexpr int32_t kNone = 0, kMember = 1, kVicePresident = 2, kPresident = 3;

}  // namespace guild_office
