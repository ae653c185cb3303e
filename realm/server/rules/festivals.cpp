/*
 * Supplies the tools the festivals share, and holds four of them in turn for each person as time
 * passes. Rounds come from the clock alone, while NewDeeds compares counters in the person's notes
 * with what a festival last saw. Below the third level none is held.
 */
#include "realm/server/rules/festivals.h"

#include <random>

#include "realm/models/activity.h"
#include "realm/models/events.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/people.h"

namespace realm {

Round RoundAt(int64_t now, int64_t days) {
  constexpr int64_t kHour = 3600, kZone = 7 * kHour, kShift = kZone + kHour + 3 * kDay;
  // With seven days, round 1 begins at 604800 - 288000 = 316800, which is Sunday, 4 January 1970,
  // 23:00 seven hours ahead of UTC.
  const int64_t length = days * kDay, number = (now + kShift) / length;
  return {number, number * length - kShift, (number + 1) * length - kShift};
}

Gift GiftOf(std::initializer_list<Reward> rewards) {
  Gift gift;
  for (const Reward& reward : rewards) Fill(gift, reward);
  return gift;
}

void Add(Gift& all, const Gift& more) {
  for (const auto& [place, cell] : more.Resources) {
    Fill(all, Reward{kResource, cell.ResourceType, cell.Quantity});
  }
  for (const auto& [place, cell] : more.Items)
    Fill(all, Reward{kItem, cell.ItemType, cell.Quantity});
  for (const auto& [place, cell] : more.Cards) Fill(all, Reward{kCard, cell.HeroId, cell.Quantity});
}

void SendGift(Player& player, int64_t now, const std::string& title, const std::string& says,
              const Gift& gift) {
  const int32_t id = ++player.Inbox->GenId;
  // The whole gift is copied first, so the letter's own fields must be set afterwards.
  Gift& letter = player.Inbox->Inbox_[id] = gift;
  letter.Id = id;
  letter.CreateAt = now;
  letter.ExpireAt = now + 14 * kDay;
  letter.Title = title;
  letter.Description = says;
  letter.IsNew = true;
  letter.SenderName = "Ban lễ hội";
}

size_t Chance(const Person& person, int64_t draw, size_t of) {
  // The seed is the draw mixed with the person's id, so people differ. Zero things would divide by
  // 0.
  return std::mt19937_64(static_cast<uint64_t>(draw) ^ std::hash<std::string>()(person.id))() % of;
}

int32_t NewDeeds(Person& person, const std::string& for_whom, const char* request) {
  const int64_t done = person.notes[fmt::format("did {}", request)];
  // The first question stores the present count and yields 0; later, 5 seen and 8 done yield 3.
  const auto seen =
      person.notes.try_emplace(fmt::format("{} saw {}", for_whom, request), done).first;
  return static_cast<int32_t>(done - std::exchange(seen->second, done));
}

namespace {

// Who has just founded his castle hears of none.
constexpr int32_t kFromLevel = 3;

const bool kPassing = RegisterPassing([](Realm& realm, Person& person, int64_t now) {
  Activity& activity = *person.player.Activity;
  const bool invited = person.player.Game->Level >= kFromLevel;
  activity.EventEnhanceSeal.Hide = activity.EventApricotBlossom.Hide = !invited;
  if (!invited) return;
  HoldGathering(realm, person, now);
  HoldKingdomsHeroes(person, now);
  HoldBlossoms(person, now);
  HoldSealFair(person, now);
});

}  // namespace
}  // namespace realm
