#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace realm {
struct Player;

// What somebody advises a player who asks what to do: from how far the player himself is.
namespace advice {

std::string NextTask(const Player& player);  // the one that his castle shows
struct Task {
  std::string name, asks;
  std::string brings;  // empty when it is told nowhere
};
std::vector<Task> Tasks(const Player& player);  // all that he is at
std::string Reward(const Player& player);       // of the one that his castle shows
std::string WayToGuild(const Player& player);   // empty while he is in one
// What he could do besides, or that there is nothing.
std::string Chances(const Player& player, int64_t now);
std::string Lessons(const Player& player);      // what heroes learn from, as far as he has it
std::string Invitations(const Player& player);  // for heroes, as far as he has them
std::string Haste(const Player& player);        // what shortens works, as far as he has it
enum class Stores { Told, Kept };  // where his rivals listen, nobody says what he has in store
std::string Growth(const Player& player, Stores stores);  // what makes his army stronger at once
// The quickest way to more of a resource: a chest that he has, or an offer of the market.
std::string Supply(const Player& player, int32_t resource, Stores stores);
// What of it he can still take as a newcomer; empty when nothing waits.
std::string WaitingGift(const Player& player, int32_t resource);
std::string OneOf(const Player& player, int32_t building, int32_t other);  // to raise first
std::string NextBuilding(const Player& player, Stores stores);
// What a building's next level costs and what stands in its way; and what holds up any work.
std::string NextLevel(const Player& player, int32_t building, int64_t now, Stores stores);
std::string HeldUp(const Player& player, int64_t now, Stores stores);
std::string NextCamp(const Player& player);   // of the campaign
int64_t MenAtNextCamp(const Player& player);  // 0 when he has beaten all
// Whom he can invite next; empty while he has nobody's cards.
std::string NextHero(const Player& player);
// What a rank opens, as a clause; empty if that is nothing.
std::string OpenedBy(int32_t rank);
// What it takes, and what it opens; or a later one, if that is named.
std::string NextRank(const Player& player, int32_t level = 0);
std::string Builders(const Player& player);  // how he comes by more of them
std::string BestHero(const Player& player);  // of his own; empty while he has none

}  // namespace advice
}  // namespace realm
