/*
 * Breaks sample scripts at random and plays them without a screen, to see that each battle still
 * comes to its end. One seed decides the sample, the damage and the battle's own luck, so a seed
 * named by a failure brings the same battle back. The end is known by the call of Skip.
 */
#include <random>

#include "battle/loaded.h"
#include "battle/playback/battle_controller.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/random.h"
#include "realm/models/fights.h"

using namespace battle;

namespace {

struct DamagedBattle : Loaded {};

struct Silent : Hud {
  void Announce(const std::string&) override {}
  void ShowLog(const std::string&) override {}
  void TakeDamge(int, int, int) override {}
  void Skip() override { over = true; }
  bool over = false;
};

// Breaks a few things in a script, as a server's fault or a bad line might.
void Damage(realm::FightingScript& script, std::mt19937& random) {
  // A number from 0 up to, but not including, end. An empty range gives 0 instead of a division by
  // zero, so callers check for empty maps before they pick from one.
  const auto below = [&](size_t end) {
    return static_cast<int>(random() % std::max<size_t>(end, 1));
  };
  const auto number = [&] {
    constexpr int32_t kNumbers[] = {-1, 0, 1, 7, 9, 25, 300, 1'000'000, INT32_MAX, INT32_MIN};
    return kNumbers[below(std::size(kNumbers))];
  };
  std::map<int32_t, std::map<int32_t, int32_t>>* steps[] = {
      &script.Step1, &script.Step2, &script.Step3, &script.Step4, &script.Step5};
  std::map<int32_t, realm::Troop>* armies[] = {&script.AttackerArmy, &script.DefenderArmy};
  // One to five faults, which may hit the same place twice.
  for (int i = 1 + below(5); i > 0; --i) {
    auto& step = *steps[below(5)];
    auto& army = *armies[below(2)];
    const auto any = [&](auto& map) { return std::next(map.begin(), below(map.size())); };
    switch (below(8)) {
      case 0:
        step.clear();
        break;
      case 1:
        if (!step.empty()) {
          auto& turn = any(step)->second;
          if (!turn.empty()) turn.erase(any(turn));
        }
        break;
      case 2:
      case 3:
        // Two of the eight draws lead here, so a wrong value is twice as likely as any other
        // fault.
        if (!step.empty()) {
          auto& turn = any(step)->second;
          if (!turn.empty()) any(turn)->second = number();
        }
        break;
      case 4:
        // The turn is filed a second time under an odd number, or replaces the turn that has this
        // number.
        if (!step.empty()) step[number()] = any(step)->second;
        break;
      case 5:
        if (!army.empty()) army.erase(any(army));
        break;
      case 6: {
        if (army.empty()) break;
        realm::Troop& troop = any(army)->second;
        int32_t* fields[] = {&troop.LeaderId, &troop.SoldierType, &troop.DeployedSoldiers,
                             &troop.Role, &troop.Tactic};
        *fields[below(5)] = number();
        break;
      }
      case 7:
        std::swap(*steps[below(5)], step);
        break;
    }
  }
}

}  // namespace

// Each ends at its result, whatever it names. DAMAGED=10000 tries more of them.
TEST_F(DamagedBattle, EndsAtItsResult) {
  const char* wanted = std::getenv("DAMAGED");
  const int count = wanted ? std::atoi(wanted) : 24;
  constexpr std::string_view kNames[] = {"raid", "ambush-won", "ambush-lost",
                                         "camp", "assault",    "roles"};
  World world;  // one for all, as it reads all sounds anew
  logging::SetEnabled("Battle", false);
  for (int seed = 0; seed < count; ++seed) {
    SCOPED_TRACE(seed);
    std::mt19937 random(static_cast<uint32_t>(seed));
    // Seeds 5, 17, 29 and so on play "roles", as 17 % 6 = 5; the others share the first five
    // names, so seed 7 plays "ambush-lost".
    realm::FightingScript damaged = realm::Fight(kNames[seed % (seed % 12 == 5 ? 6 : 5)]).script;
    Damage(damaged, random);
    chance::Seed(static_cast<uint64_t>(seed));
    Silent hud;
    const auto script = AsSent(damaged);
    auto& controller = Object::Create("battle", world.Root()).Add<BattleController>();
    controller.Init(*script, hud);
    // At most 400 seconds of battle; a script that hangs fails below.
    for (int frame = 0; !hud.over && frame < 2000; ++frame) world.Frame(0.2f);
    EXPECT_TRUE(hud.over);
    // The controller goes, and gets a frame for it, while its script and hud still exist.
    controller.GetObject().Destroy();
    world.Frame(0.2f);
  }
  logging::SetEnabled("Battle", true);
}
