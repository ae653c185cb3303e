#pragma once

#include <algorithm>
#include <array>

#include "battle/strategies/scene.h"
#include "battle/turn_keys.h"
#include "protocol/sync/sync_containers.h"

// The strategies as a battle shows and tells them: each is a row of strategies.cpp. Nothing else
// knows its number but the sample battles, which choose by it.
namespace battle {

// What the line of a strategy is given. Something that changed gives two numbers, what it is now
// and by how much it changed; the change of a strength also rises over its troop.
enum class Word : uint8_t {
  None,
  Actor,
  Target,
  Name,  // of the strategy
  ActorKind,
  TargetKind,  // of soldiers
  ActorSoldiers,
  ActorHealth,
  ActorArmour,
  ActorSkillDefence,
  ActorStratagemDefence,
  ActorDodge,
  TargetSoldiers,
  TargetHealth,
  TargetArmour,
  TargetSkill,
  TargetStratagem,
  TargetAccuracy,
  // Of a duel.
  Winner,
  Loser,
  LoserArmour,
  LoserHealth,
  LoserSkill,
  // Several groups.
  Allies,
  AlliesClose,  // without blanks between them
  Enemies,
  Cursed,
  Confused,
};

// The keys of a word for something that changed.
struct Figures {
  Word word;
  bool of_actor;
  Changed keys;
};
const Figures* FindFigures(Word word);  // none for other words
int ArgumentsOf(Word word);             // how many arguments of its line the word fills

struct Strategy {
  enum Show { TargetEnemy, BuffAlly, Curse, Chaos, Bribe, Stones, FireStorm };
  Show show = TargetEnemy;
  SoldierUnit::Mood mood = SoldierUnit::Stands;  // of the troop that it befalls
  std::array<Word, 9> words;                     // the arguments of its line, in order
  const char* sound;                             // below Sounds/
  TroopScene scene;
  int actor_chance = 0, target_chance = 0;  // how strategies' chances change, in percent
  const Strategy* duel = nullptr;           // the same as a duel, which has another line

  bool Kills() const { return std::ranges::count(words, Word::TargetSoldiers) > 0; }
  bool IsDuel() const { return std::ranges::count(words, Word::Winner) > 0; }
};

int CountStrategies();                                          // their ids begin with 1
const Strategy* FindStrategy(int id);                           // none with another id
const TroopScene& SceneOf(int id);                              // the id must exist
const Strategy& StrategyOf(const SyncMapArrayPrimitive& turn);  // the turn must be a strategy's

}  // namespace battle
