/*
 * Turns a battle written as JSON into a fighting script. ReadScript loads the file, the helpers
 * each write one part of it as wire fields under the models' keys, and the finished bytes are then
 * synced into a new Script. Keys of JSON objects are numbers written as text; a bad one ends the
 * reading with json::Error.
 */
#include "battle/script_file.h"

#include <charconv>

#include "models/fights.h"
#include "models/heroes.h"
#include "platform/files/resources.h"
#include "protocol/wire/field_writer.h"

namespace battle {
namespace {

using wire::FieldWriter;
using Script = models::FightingScript;

int KeyOf(std::string_view text) {
  int key = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
  // The first test catches empty text, text with no number in front and numbers too big for an
  // int; the second catches leftovers, as in "12a".
  if (error != std::errc() || end != text.data() + text.size()) {
    throw json::Error(fmt::format("\"{}\" is no number", text));
  }
  return key;
}

void WritePerson(FieldWriter& script, int key, const json::Value& person) {
  FieldWriter index;
  index.Text(models::Index::KEY_USER_ID, person["UserId"].Text());
  index.Text(models::Index::KEY_USER_NAME, person["UserName"].Text());
  index.Int(models::Index::KEY_LEVEL, person["Level"].Int(1));
  index.Int(models::Index::KEY_WARLORD, person["Warlord"].Int());
  script.Block(key, index.View());
}

// One pass fills two lists in the same order, so each troop has its hero at the same place.
void WriteArmy(FieldWriter& script, int army_key, int heroes_key, const json::Value& army) {
  using models::Troop;
  std::vector<std::pair<int, std::vector<int32_t>>> troops;
  std::vector<wire::Bytes> heroes;
  for (const auto& [role, troop] : army.AllMembers()) {
    // All slots start at 0, so keys not set below are sent as 0.
    std::vector<int32_t> numbers(Troop::KEY_LENGTH);
    // Ids count from 1 and roles from 0: role "3" gets id 4.
    numbers[Troop::KEY_ID] = KeyOf(role) + 1;
    numbers[Troop::KEY_ROLE] = KeyOf(role);
    numbers[Troop::KEY_LEADER_ID] = troop["LeaderId"].Int();
    numbers[Troop::KEY_SOLDIER_TYPE] = troop["SoldierType"].Int();
    numbers[Troop::KEY_SOLDIER_LEVEL] = troop["SoldierLevel"].Int(1);
    numbers[Troop::KEY_DEPLOYED_SOLDIERS] = troop["DeployedSoldiers"].Int();
    numbers[Troop::KEY_ALIVE_SOLDIER] = troop["AliveSoldier"].Int();
    numbers[Troop::KEY_TACTIC] = troop["Tactic"].Int(1);
    FieldWriter hero;
    // The hero takes the troop's leader id, which links the two.
    hero.Int(models::Hero::KEY_ID, numbers[Troop::KEY_LEADER_ID]);
    hero.Int(models::Hero::KEY_LEVEL, troop["HeroLevel"].Int(1));
    hero.Ints(models::Hero::KEY_STRATEGY, std::array{0, troop["Strategy"].Int(), 0, 0});
    heroes.push_back(hero.Take());
    // Moves the numbers away, so it must come after the hero has read them.
    troops.emplace_back(KeyOf(role), std::move(numbers));
  }
  script.IntArrayMap(army_key, troops);
  script.BlockArray(heroes_key, heroes);
}

// Flattens each turn into pairs: "2": {"5": 7, "6": 1} becomes 2 with [5, 7, 6, 1].
void WriteStep(FieldWriter& script, int key, const json::Value& step) {
  std::vector<std::pair<int, std::vector<int32_t>>> turns;
  for (const auto& [number, turn] : step.AllMembers()) {
    // This reference holds only until the next emplace_back, which comes after the turn is done.
    auto& pairs = turns.emplace_back(KeyOf(number), std::vector<int32_t>()).second;
    for (const auto& [inner, value] : turn.AllMembers()) {
      pairs.insert(pairs.end(), {KeyOf(inner), value.Int()});
    }
  }
  script.IntArrayMap(key, turns);
}

// What was won: "0": [what, how much].
template <class Cell, class Number>
std::vector<std::pair<int, std::vector<Number>>> Cells(const json::Value& gained) {
  std::vector<std::pair<int, std::vector<Number>>> cells;
  for (const auto& [place, cell] : gained.AllMembers()) {
    std::vector<Number> numbers(Cell::KEY_LENGTH);
    const auto& given = cell.Items();
    // Slot 0 is left at 0 and values move up by one: with a KEY_LENGTH of 3, [4, 50] becomes [0,
    // 4, 50]. Values beyond the length are dropped.
    for (size_t i = 0; i < given.size() && i + 1 < numbers.size(); ++i) {
      numbers[i + 1] = given[i].Int();
    }
    cells.emplace_back(KeyOf(place), std::move(numbers));
  }
  return cells;
}

}  // namespace

Shared<Script> ReadScript(std::string_view name) {
  const json::Value file = resources::Json(fmt::format("Battles/{}", name));
  if (file.IsNull()) throw json::Error(fmt::format("there is no battle \"{}\"", name));
  FieldWriter fields;
  fields.Int(Script::KEY_ID, file["Id"].Int());
  fields.Boolean(Script::KEY_IS_ATTACKER, file["IsAttacker"].Bool());
  fields.Boolean(Script::KEY_IS_ATTACKER_WIN, file["IsAttackerWin"].Bool());
  WritePerson(fields, Script::KEY_ATTACKER, file["Attacker"]);
  WritePerson(fields, Script::KEY_DEFENDER, file["Defender"]);
  WriteArmy(fields, Script::KEY_ATTACKER_ARMY, Script::KEY_ATTACKER_HEROES, file["AttackerArmy"]);
  WriteArmy(fields, Script::KEY_DEFENDER_ARMY, Script::KEY_DEFENDER_HEROES, file["DefenderArmy"]);
  constexpr int kSteps[] = {Script::KEY_STEP_1, Script::KEY_STEP_2, Script::KEY_STEP_3,
                            Script::KEY_STEP_4, Script::KEY_STEP_5};
  // Names count from 1 and the array from 0, so kSteps[0] takes "Step1".
  for (int i = 0; i < 5; ++i) WriteStep(fields, kSteps[i], file[fmt::format("Step{}", i + 1)]);

  FieldWriter reward;
  reward.IntArrayMap(models::Gift::KEY_RESOURCES,
                     Cells<models::ResourceCell, int32_t>(file["Resources"]));
  // Hero cells are 64 bits wide, so they need LongArrayMap where resources use IntArrayMap.
  reward.LongArrayMap(models::Gift::KEY_UPDATED_HEROES,
                      Cells<models::UpdateHeroCell, int64_t>(file["UpdatedHeroes"]));
  fields.Block(Script::KEY_REWARD, reward.View());

  auto script = Shared<Script>::Make();
  // The script reads from a view of fields, which must still be alive here.
  script->Sync(wire::Value(fields.View()), nullptr);
  return script;
}

}  // namespace battle
