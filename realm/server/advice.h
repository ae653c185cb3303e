#pragma once

#include <cstdint>
#include <string>

namespace realm {
struct Player;

// What somebody advises a player who asks what to do: from how far the player himself is.
namespace advice {

std::string NextTask(const Player& player);  // the one that his castle shows
// What he could do besides, or that there is nothing.
std::string Chances(const Player& player, int64_t now);
std::string Lessons(const Player& player);  // what heroes learn from, as far as he has it
enum class Stores { Told, Kept };  // where his rivals listen, nobody says what he has in store
std::string Growth(const Player& player, Stores stores);  // what makes his army stronger at once
// The quickest way to more of a resource: a chest that he has, or an offer of the market.
std::string Supply(const Player& player, int32_t resource, Stores stores);
// What of it he can still take as a newcomer; empty when nothing waits.
std::string WaitingGift(const Player& player, int32_t resource);
std::string NextBuilding(const Player& player, Stores stores);
std::string NextRank(const Player& player);  // what it takes, and what it opens
std::string Builders(const Player& player);  // how he comes by more of them
std::string BestHero(const Player& player);  // of his own; empty while he has none

}  // namespace advice
}  // namespace realm
