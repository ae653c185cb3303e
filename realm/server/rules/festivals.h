#pragma once

#include "data/rules/rewards.h"
#include "realm/models/mail.h"
#include "realm/server/realm.h"

// What the rules of the festivals share.
namespace realm {

using reward::kCard, reward::kItem, reward::kResource;
using Reward = std::vector<int32_t>;
constexpr int64_t kDay = 86400;

// A round of a festival ends at eleven in the evening, one of a week on Sunday; then the next
// begins.
struct Round {
  int64_t number, begin, end;
};
Round RoundAt(int64_t now, int64_t days);

Gift GiftOf(std::initializer_list<Reward> rewards);
void Add(Gift& all, const Gift& more);
void SendGift(Player& player, int64_t now, const std::string& title, const std::string& says,
              const Gift& gift);

// Which of `of` things a draw brings: by chance, but always the same for the same draw.
size_t Chance(const Person& person, int64_t draw, size_t of);
// How often a request was granted since this was last asked.
int32_t NewDeeds(Person& person, const std::string& for_whom, const char* request);

// Begin a new round for somebody when the last one is over, and count what he has done.
void HoldGathering(Realm& realm, Person& person, int64_t now);
void HoldKingdomsHeroes(Person& person, int64_t now);
void HoldBlossoms(Person& person, int64_t now);
void HoldSealFair(Person& person, int64_t now);

}  // namespace realm
