// What the player's state costs those who use it: merging it while screens listen, the questions
// behind the dots of the home screen, filtering a chat line, and the indexes of the tables.

#include <cstdio>

#include "data/announcements.h"
#include "data/player/player_model.h"
#include "data/player/word_filter.h"
#include "data/player_settings.h"
#include "data/rules/army.h"
#include "data/rules/events.h"
#include "data/rules/forces.h"
#include "data/rules/indexes.h"
#include "data/rules/notices.h"
#include "data/rules/offers.h"
#include "data/tables.h"
#include "data/texts.h"
#include "late_player.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "realm/player.h"
#include "tables/events.h"
#include "tables/heroes.h"

namespace {

// Starts both reading tasks in a world of their own and steps it until neither is running. The
// tables and texts outlive that world, and the measurements below depend on them.
void ReadContent() {
  World world;
  const TaskHandle texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
  const TaskHandle tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
  while (texts.IsRunning() || tables.IsRunning()) world.Frame(0.001f);
}

// Turns a player into the response a model is synced from, by encoding and decoding it as a real
// message would be. The state is written as a change from an empty Player, and the three message
// fields are added beside it.
MsgReceiveResponse Message(const realm::Player& player) {
  wire::FieldWriter fields;
  realm::Write(fields, realm::Player{}, player);
  fields.Int(NetMessage::STATUS, 0);
  fields.Long(NetMessage::ID, 0);
  fields.Int(NetMessage::CMD, 5);
  MsgDecode decoded;
  // Aborts in release builds too, as figures taken from a half-read message would mean nothing.
  if (!decoded.Decode(fields.Take())) std::abort();
  MsgReceiveResponse response;
  response.Init(std::make_shared<NetMessage>(std::move(decoded)));
  return response;
}

void Listeners(const MsgReceiveResponse& whole) {
  // Declared before the models, as is the counter, so both outlive the models whose listeners
  // refer to them.
  struct Screen : Watched {
  } screen;
  int heard = 0;
  PlayerModel quiet, heeded;
  // Both models are filled before anything is timed. The buildings, heroes and equipment to be
  // listened to exist only after this first merge, and the timed ones then all work on existing
  // objects.
  quiet.Sync(whole);
  heeded.Sync(whole);
  int listeners = 0;
  const auto listen = [&](const auto& object) {
    // Only the first 200 objects offered get a listener. With main's player these are the 4 roots
    // and maps, 18 buildings, 120 heroes and the first 58 pieces of equipment.
    if (listeners++ < 200) {
      heeded.SubscribeTrackingListener(object, &screen, [&](const auto&, const auto&) { ++heard; });
    }
  };
  listen(heeded.Game());
  listen(heeded.Heroes());
  listen(heeded.Castle());
  listen(heeded.Inventory().Items());
  for (const auto& [id, building] : heeded.Castle().Buildings()) listen(building);
  for (const auto& [id, hero] : heeded.Heroes().Heroes_()) listen(hero);
  for (const auto& [id, equip] : heeded.Inventory().Equips()) listen(equip);
  // In turns, so that whatever else the machine does troubles both.
  Cost without, with;
  for (int i = 0; i < 400; ++i) {
    // One run at a time, with the minimum kept here, because a single Measure of 400 runs would
    // not alternate between the two models.
    without.microseconds =
        std::min(without.microseconds, Measure(1, [&] { quiet.Sync(whole); }).microseconds);
    with.microseconds =
        std::min(with.microseconds, Measure(1, [&] { heeded.Sync(whole); }).microseconds);
  }
  std::printf("A late player's whole state merged\n");
  std::printf("  without listeners        %8.1f us\n", without.microseconds);
  // The total divided by the 400 rounds gives the calls of one merge, 200 if each listener is
  // called once.
  std::printf("  with 200, all called     %8.1f us, %d calls\n", with.microseconds, heard / 400);
  std::printf("  ratio %.2f (aim: at most 1.10)\n", with.microseconds / without.microseconds);
}

void Dots(const MsgReceiveResponse& whole) {
  PlayerModel& player = PlayerModel::Renew();
  player.Sync(whole);
  int lit = 0;
  const Cost cost = Measure(2000, [&] {
    // Assigned, not added to, so lit ends as the count of one run and not of 2,000. Summing with +
    // asks every question, where || would stop at the first that says yes. Printing the sum also
    // keeps the calls from being optimized away.
    lit = events::IsNotifyGetRewards(player) + events::IsNotifyGetRewardEvents(player) +
          events::IsNotifyGetPaidEvents(player) + events::IsNotifyGetMonthlyEvents(player) +
          notices::IsNotifyMailBox(player) + notices::IsNotifyCampaignReward(player) +
          notices::IsNotifyFriends(player) + notices::IsNotifyRecruitSoldiers(player) +
          announcements::IsNotifyNews();
    const models::Activity& activity = player.Activity();
    // Pointers, so that the braced list does not copy the quest lines inside the timed work.
    for (const models::QuestLine* line :
         {&activity.QuestTutor(), &activity.QuestMain(), &activity.QuestAchievement(),
          &activity.QuestDaily(), &activity.QuestDelay(), &activity.QuestGuild()}) {
      lit += DataHelper::CheckGotQuestDone(*line);
    }
    // Compared with 0 so that the forces add at most 1, whatever number comes back.
    lit += DataHelper::CheckNotifyForces(army::GetSelectedDenfendForce(player)) != 0;
    for (const auto& event : tables::EventInfo::mapInfo) {  // the icons and their times
      // The time is asked only for events that are not deactivated, as && stops at the first
      // false.
      lit += !events::IsEventDeactived(event.id, player) &&
             events::EventExpiredTime(event.id, player) > 0;
    }
  });
  // A frame at 60 a second is about 16,667 us, so the aim of 2 % allows some 333 us.
  constexpr double kFrame = 1e6 / 60;
  std::printf("All questions behind the home screen's dots\n");
  std::printf("  %.1f us, %ld allocations, %d lit\n", cost.microseconds,
              static_cast<long>(cost.allocations), lit);
  std::printf("  %.2f %% of a frame (aim: under 2)\n", cost.microseconds / kFrame * 100);
}

void BadWords() {
  const std::string line =
      "Chúa công nào còn lính xin gửi giúp một tay, quân địch đã tới chân thành Thăng Long rồi!";
  // One generator with the default seed serves both lists. The words are the same on each run, and
  // the long list continues where the short one stopped instead of containing it.
  std::mt19937 random;
  const auto filtered = [&](int count) {
    std::string words;
    for (int i = 0; i < count; ++i) {
      // Words have 3 to 10 letters from a to z, one word to a line: a remainder of 7 gives 3 + 7 =
      // 10 letters.
      for (size_t letters = 3 + random() % 8; letters > 0; --letters) {
        words += static_cast<char>('a' + random() % 26);
      }
      words += '\n';
    }
    // The words must be in the settings before InitFilterChat is called, as it is not handed a
    // list.
    PlayerSettings::ChatBadWords = words;
    word_filter::InitFilterChat(true);
    size_t size = 0;
    const Cost cost =
        Measure(5000, [&] { size += word_filter::GetFilteredInputString(line).size(); });
    // Using the total length makes the filtered texts count as needed, so the compiler cannot drop
    // the work.
    return size > 0 ? cost.microseconds : 0;
  };
  const double few = filtered(10), many = filtered(5000);
  std::printf("A chat line of %zu bytes filtered\n", line.size());
  std::printf("  10 bad words             %8.2f us\n", few);
  std::printf("  5,000 bad words          %8.2f us\n", many);
  // The second list has 500 times as many words, so a ratio under 2 means the cost hardly depends
  // on their number.
  std::printf("  ratio %.2f (aim: under 2)\n", many / few);
}

// Everybody once more, as other people of the same kingdoms with bonds of their own.
void DoubleHeroes(int32_t ahead) {
  // Copied out first, because adding to mapInfo while walking through it could upset the loop.
  std::vector<tables::HeroInfo> heroes;
  for (const auto& hero : tables::HeroInfo::mapInfo) heroes.push_back(hero);
  for (tables::HeroInfo& hero : heroes) {
    hero.id += ahead;
    // 0 stays 0. Shifted like the others, it would become 10,000 and look like a reference to
    // another hero.
    if (hero.SubID != 0) hero.SubID += ahead;
    tables::HeroInfo::mapInfo.Add(hero);
  }
  std::vector<tables::CompanionInfo> bonds;
  for (const auto& bond : tables::CompanionInfo::mapInfo) bonds.push_back(bond);
  for (tables::CompanionInfo& bond : bonds) {
    std::vector<int32_t> people(bond.RequireHeroes.begin(), bond.RequireHeroes.end());
    for (int32_t& person : people) person += ahead;
    // RequireHeroes only points at its numbers, and the vector people ends with this turn of the
    // loop. The numbers therefore need storage that lasts as long as the table.
    const void* kept = tables::KeepForEver(people.data(), people.size() * sizeof(int32_t));
    bond.RequireHeroes = {static_cast<const int32_t*>(kept), static_cast<uint32_t>(people.size())};
    bond.id += ahead;
    bond.Hero += ahead;
    tables::CompanionInfo::mapInfo.Add(bond);
  }
}

// Measures the building of the indexes at 1, 2, 4 and 8 times the original number of heroes. A
// ratio near 2 at each doubling means the cost grows in step with the tables.
void Indexes() {
  std::printf("The indexes of the tables\n");
  double before = 0;
  // The shift doubles along with the table to keep ids apart, provided the original ones are below
  // 10,000. Hero 5 gains 10,005, and the next shift of 20,000 adds 20,005 and 30,005.
  for (int32_t ahead = 10'000; ahead <= 80'000; ahead *= 2) {
    const double time = Measure(500, DataHelper::Init).microseconds;
    std::printf("  %4zu heroes              %8.1f us", tables::HeroInfo::mapInfo.size(), time);
    // The first round has nothing to compare with. Its format has no place for the ratio, and
    // printf ignores the surplus argument.
    std::printf(before > 0 ? ", ratio %.2f (aim: about 2)\n" : "\n", time / before);
    before = time;
    DoubleHeroes(ahead);
  }
}

}  // namespace

// The folders are set before the content is read, and the content is read before anything asks
// about it. Indexes has to stay last, since it enlarges the hero and companion tables and does not
// restore them.
int main() {
  Device::Use(Device::InMemory());
  files::SetFolders({CONTENT_FOLDER});
  ReadContent();
  const MsgReceiveResponse whole = Message(LatePlayer::Make(120));
  Listeners(whole);
  Dots(whole);
  BadWords();
  Indexes();
}
