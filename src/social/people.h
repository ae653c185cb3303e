#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "models/forward/guild.h"
#include "models/forward/player.h"

// What screens about other players have in common.
namespace people {

std::string Title(int level);  // "Bộ tướng (4)"
std::string Kingdom(int id);

// Whether the player may fight this opponent, or why not. Truces, which pass, don't count.
enum class Match : uint8_t { Fair, TooYoung, SameGuild, OtherLevel };
Match MatchWith(const models::Index& opponent);

// The player's friend, teacher or student with this id. Null: the two have no tie.
const models::GMember* TieTo(const std::string& userId);
std::string TieName(const models::GMember& member);  // such as "Sư phụ"

// Whether a typed id can be another player's. If not, a message says so.
bool IsSomebodyElse(const std::string& userId);

// Opens the card of this player, once the server has told who he is.
void ShowWho(const std::string& userId, std::function<void()> told = nullptr);

void AskForFriendship(const std::string& userId);

// Opens a new letter to this player.
void WriteMail(const std::string& userId, const std::string& name);

}  // namespace people
