/*
 * Writes a fought battle as text in the form of JSON, with one member to a line and the entries of
 * each map on lines of their own. WriteBattle collects the finished members in a list and joins
 * them with commas, so their order there is the order in the text. Lines lays out a map and leaves
 * each value to the function it is given, such as Numbers for the turns of a step.
 */
#include <fmt/format.h>

#include <algorithm>

#include "realm/battles.h"
#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"

namespace realm {
namespace {

std::string Numbers(const std::map<int32_t, int32_t>& turn) {
  std::string text;
  for (const auto& [key, value] : turn) {
    // Text that is still empty marks the first entry, which takes no comma: 1 with 5 and 2 with 7
    // give {"1": 5, "2": 7}.
    text += fmt::format("{}\"{}\": {}", text.empty() ? "" : ", ", key, value);
  }
  return "{" + text + "}";
}

// A member whose entries stand on a line each.
template <class Map, class Write>
std::string Lines(std::string_view name, const Map& map, const Write& write) {
  std::string text;
  for (const auto& [key, value] : map) {
    text += fmt::format("{}\n    \"{}\": {}", text.empty() ? "" : ",", key, write(value));
  }
  // Doubled braces stand for single ones. An empty map closes on the same line, as in "Step1": {}.
  return fmt::format("  \"{}\": {{{}{}}}", name, text, text.empty() ? "" : "\n  ");
}

}  // namespace

std::string WriteBattle(const Fought& battle) {
  const FightingScript& script = battle.script;
  const auto person = [](const Index& index) {
    return fmt::format(
        "{{\"UserId\": \"{}\", \"UserName\": \"{}\", \"Level\": {}, \"Warlord\": {}}}",
        index.UserId, index.UserName, index.Level, index.Warlord);
  };
  const auto troops_of = [](const std::vector<Hero>& heroes) {
    // The inner function keeps a reference to the heroes, so it may not outlive the script that
    // holds them.
    return [&heroes](const Troop& t) {
      const auto leader = std::ranges::find(heroes, t.LeaderId, &Hero::Id);
      // A troop whose leader is not among the heroes is still written, with the values of a
      // default Hero.
      const Hero hero = leader == heroes.end() ? Hero() : *leader;
      return fmt::format(
          "{{\"LeaderId\": {}, \"HeroLevel\": {}, \"Strategy\": {}, \"SoldierType\": {}, "
          "\"SoldierLevel\": {}, \"DeployedSoldiers\": {}, \"AliveSoldier\": {}, \"Tactic\": {}}}",
          t.LeaderId, hero.Level, hero.Strategy.Slot1, t.SoldierType, t.SoldierLevel,
          t.DeployedSoldiers, t.AliveSoldier, t.Tactic);
    };
  };
  std::vector<std::string> lines = {
      fmt::format("  \"Id\": {}", script.Id),
      fmt::format("  \"IsAttacker\": {}", script.IsAttacker),
      fmt::format("  \"IsAttackerWin\": {}", script.IsAttackerWin),
      fmt::format("  \"Attacker\": {}", person(script.Attacker)),
      fmt::format("  \"Defender\": {}", person(script.Defender)),
      Lines("AttackerArmy", script.AttackerArmy, troops_of(script.AttackerHeroes)),
      Lines("DefenderArmy", script.DefenderArmy, troops_of(script.DefenderHeroes)),
      Lines("Step1", script.Step1, Numbers),
      Lines("Step2", script.Step2, Numbers),
      Lines("Step3", script.Step3, Numbers),
      Lines("Step4", script.Step4, Numbers),
      Lines("Step5", script.Step5, Numbers),
      Lines("Resources", script.Reward.Resources,
            [](const ResourceCell& cell) {
              return fmt::format("[{}, {}]", cell.ResourceType, cell.Quantity);
            }),
      Lines("UpdatedHeroes", script.Reward.UpdatedHeroes,
            [](const UpdateHeroCell& cell) {
              return fmt::format("[{}, {}, {}, {}]", cell.HeroType, cell.GainExp, cell.GainLoyal,
                                 cell.BeforeExp);
            }),
  };
  return fmt::format("{{\n{}\n}}\n", fmt::join(lines, ",\n"));
}

}  // namespace realm
