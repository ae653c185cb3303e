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

// Whether he is one whom the player may fight, or what speaks against it. A shield is another
// matter: it passes.
enum class Match : uint8_t { Fair, TooYoung, SameGuild, OtherLevel };
Match MatchWith(const models::Index& opponent);

// A friend, the teacher or a student of the player, and which of them; none for all others.
const models::GMember* TieTo(const std::string& userId);
std::string TieName(const models::GMember& member);

// A typed id that can be another player's; says so when it can't.
bool IsSomebodyElse(const std::string& userId);

// Opens his card, once the server has told who he is.
void ShowWho(const std::string& userId, std::function<void()> told = nullptr);

void AskForFriendship(const std::string& userId);

// A letter whose receiver stands fixed.
void WriteMail(const std::string& userId, const std::string& name);

}  // namespace people
