#include "battle/texts/strategies.h"

namespace battle {
namespace {

constexpr std::string_view kLosses = "A T 48 54 K S";
constexpr bool kKills = true;
using enum SoldierUnit::Mood;

constexpr Strategy kStrategies[] = {
    {Strategy::Stones, Flung, kKills, kLosses},
    {Strategy::TargetEnemy, Daunted, kKills, "A allies, T 48 54 K S"},
    {Strategy::BuffAlly, Cheers, false, "A 44 55 65 56 67 57 69 58 S",
     "health:55 skill-defence:56 stratagem-defence:57 dodge:58"},
    {Strategy::TargetEnemy, Lured, kKills, kLosses},
    {Strategy::TargetEnemy, Flooded, kKills, "A T 48 54 K 50 78 96 83 98 85 94 84 S", "",
     "health:78 armour:83 skill:85 stratagem:84"},
    {Strategy::BuffAlly, Stands, false, "A 73 60 44 55 S", "armour:60 health:55"},
    {Strategy::TargetEnemy, Pelted, kKills, kLosses},
    {Strategy::TargetEnemy, Daunted, false, "A 73 60 T 96 83 S", "armour:60", "armour:83"},
    {Strategy::TargetEnemy, Daunted, kKills, kLosses},
    {Strategy::TargetEnemy, Flooded, false, "A T 96 83 50 78 98 85 94 84 S", "",
     "armour:83 health:78 skill:85 stratagem:84"},
    {Strategy::BuffAlly, Cheers, false, "A allies S", "chance:+20"},
    {Strategy::BuffAlly, Stands, false, "A 44 55 73 60 S", "health:55 armour:60"},
    {Strategy::TargetEnemy, Searches, false, "A enemies S", "", "chance:-20"},
    {Strategy::TargetEnemy, Flooded, kKills, "A T 48 54 K 98 85 94 84 S", "",
     "skill:85 stratagem:84"},
    {Strategy::TargetEnemy, Pelted, false, "A T 96 83 50 78 98 85 94 84 100 86 S", "",
     "armour:83 health:78 skill:85 stratagem:84 accuracy:86"},
    {Strategy::TargetEnemy, Daunted, false, "A T 100 86 96 83 S", "", "accuracy:86 armour:83"},
    {Strategy::FireStorm, Daunted, kKills, kLosses},
    {Strategy::TargetEnemy, Flung, kKills, kLosses},
    {Strategy::TargetEnemy, Daunted, kKills, kLosses},
    {Strategy::TargetEnemy, Stands, false, "A T 96 83 98 85 94 84 S", "",
     "armour:83 skill:85 stratagem:84"},
    {Strategy::Curse, Pelted, false, "A cursed S"},
    {Strategy::Chaos, Quarrels, false, "A confused S"},
    {Strategy::TargetEnemy, Flooded, false, "A T 96 83 50 78 S", "", "armour:83 health:78"},
    {Strategy::Bribe, Cheers, false, "A A 42 8 k S"},
};
static_assert(std::size(kStrategies) == 24);

}  // namespace

const Strategy kDuel = {Strategy::TargetEnemy,
                        Stands,
                        false,
                        "A 73 60 winner loser loser 103 104 105 106 107 108 S",
                        "armour:60",
                        "armour:104 health:106 skill:108"};

const Strategy* FindStrategy(int id) {
  return id >= 1 && id <= static_cast<int>(std::size(kStrategies)) ? &kStrategies[id - 1] : nullptr;
}

}  // namespace battle
