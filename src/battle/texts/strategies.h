#pragma once

#include <algorithm>
#include <array>

#include "battle/playback/script.h"
#include "battle/playback/soldiers.h"

// The 24 strategies as a battle shows and tells them.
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
  std::string (*rises)(int) = nullptr;  // what rises over the troop
};
const Figures* FindFigures(Word word);  // none for other words

struct Strategy {
  enum Show { TargetEnemy, BuffAlly, Curse, Chaos, Bribe, Stones, FireStorm };
  Show show = TargetEnemy;
  SoldierUnit::Mood mood = SoldierUnit::Stands;  // of its troop; who stands doesn't mind
  std::array<Word, 9> words;                     // of its line, in order
  int actor_chance = 0, target_chance = 0;       // how strategies' chances change, in percent

  bool Kills() const { return std::ranges::count(words, Word::TargetSoldiers) > 0; }
};

const Strategy* FindStrategy(int id);  // none outside 1 to 24

// One strategy may become a duel, which has a line of its own.
inline constexpr int kDuelStrategy = 8;
extern const Strategy kDuel;
const Strategy& StrategyOf(const Turn& turn);  // of a strategy's turn: one of the 24 or the duel

}  // namespace battle
