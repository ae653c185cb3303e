/*
 * Keeps two records of the same fights: groups_ says who belongs together, by number, and pairs_
 * says who runs at and strikes whom, by pointer. The Match methods fill both, Move acts on the
 * pairs frame by frame, and Kill and Remove take men out and match again those left without an
 * opponent. The pointers and numbers hold because the teams are deques that are only appended to.
 * A man who falls stays in his list and is merely flagged.
 */
#include "battle/playback/fights.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "platform/core/random.h"

namespace battle {
namespace {

// Depends on the formations of both troops, so it is worked out for each pair and again when a
// pair gets a new target.
Vec2 Reach(const FightUnit& a, const FightUnit& b) {
  const auto size = [](const FightUnit& unit) {
    return BattleConfigs::Instance().GetFormation(unit.Group->SoldierType).Size;
  };
  return BattleHelper::CalculatPairDistance(size(a), size(b));
}

// A box, not a circle: width and height are checked apart, so a man near enough sideways still
// runs on while he is too far above or below.
bool IsPairInAttackRange(const Fights::FightPair& pair) {
  const Vec2 apart = pair.UnitMove->Unit->at - pair.UnitTarget->Unit->at;
  return std::abs(apart.x) <= pair.Distance.x && std::abs(apart.y) <= pair.Distance.y;
}

// One of them, taken out.
int TakeAny(std::vector<int>& from) {
  const auto at = from.begin() + chance::Int(0, static_cast<int>(from.size()));
  const int taken = *at;
  from.erase(at);
  return taken;
}

// Chance decides, but of a few it takes the one on nearly the same height: so that a front stays
// one. `height_of` tells it for a place in the list.
template <class Height>
int AnyNear(int count, float height, const Height& height_of) {
  // Five random looks, not a search of the whole list: the nearest seen wins, and the same place
  // may be drawn twice. The list must not be empty.
  constexpr int kLooks = 5;
  int nearest = chance::Int(0, count);
  for (int i = 1; i < kLooks; ++i) {
    const int other = chance::Int(0, count);
    if (std::abs(height_of(other) - height) < std::abs(height_of(nearest) - height)) {
      nearest = other;
    }
  }
  return nearest;
}

bool Contains(const std::vector<int>& list, int value) {
  return std::ranges::find(list, value) != list.end();
}

}  // namespace

int Fights::Add(SoldierGroup& group) {
  std::deque<FightUnit>& team = Team(group.Team);
  // Taken before anybody is added, so the newcomers are the numbers from here to the new end. If
  // all of the group are lost, it equals the size and there are none.
  const int first = static_cast<int>(team.size());
  for (SoldierUnit* unit : group.Units) {
    if (!unit->lost) team.push_back({&group, unit});
  }
  return first;
}

FightUnit* Fights::Find(const SoldierUnit& unit) {
  for (auto& team : teams_) {
    for (size_t i = team.size(); i-- > 0;) {
      if (team[i].Unit == &unit) return &team[i];
    }
  }
  return nullptr;
}

// One direction only. For two men to fight each other it takes two pairs, one for each as the
// mover; of several attackers on one man, only the first is fought back.
void Fights::Pair(FightUnit& moves, FightUnit& target, bool turn) {
  pairs_.push_back({&moves, &target, Reach(moves, target)});
  if (turn) moves.Unit->Face(target.Unit->at - moves.Unit->at);
}

void Fights::Unpair(const FightUnit& moves, const FightUnit& target) {
  std::erase_if(pairs_, [&](const FightPair& pair) {
    return pair.UnitMove == &moves && pair.UnitTarget == &target;
  });
}

void Fights::MatchAll() {
  // The smaller side defends, so that each defender gets at least one attacker. With equal numbers
  // the second team defends.
  const bool second_defends = Team(kDefender).size() <= Team(kAttacker).size();
  const int attackers = second_defends ? kAttacker : kDefender;
  std::deque<FightUnit>& attack = Team(attackers);
  std::deque<FightUnit>& defend = Team(BattleHelper::EnemyTeamId(attackers));
  // The smaller side is empty: nobody to fight, and the bag below would have nothing to draw from.
  if (defend.empty()) return;
  std::vector<int> group_of(defend.size(), -1), bag;
  for (int i = 0; i < static_cast<int>(attack.size()); ++i) {
    // The bag holds each defender once and is filled again only when it is used up, so the shares
    // differ by one at most. Five attackers against two defenders: one each, one each again, then
    // a third man for one of them.
    if (bag.empty()) {
      bag.resize(defend.size());
      std::iota(bag.begin(), bag.end(), 0);
    }
    const int place = AnyNear(static_cast<int>(bag.size()), attack[i].Unit->at.y,
                              [&](int at) { return defend[bag[at]].Unit->at.y; });
    const int j = bag[place];
    bag.erase(bag.begin() + place);
    // The first attacker to come opens the group, and he is the one the defender strikes back at.
    // Later ones only get a pair of their own.
    if (group_of[j] < 0) {
      group_of[j] = static_cast<int>(groups_.size());
      groups_.push_back({{}, j, attackers});
      Pair(defend[j], attack[i], false);
    }
    groups_[group_of[j]].Attackers.push_back(i);
    Pair(attack[i], defend[j], false);
  }
}

void Fights::MatchLate(int team, std::vector<int> newcomers) {
  std::deque<FightUnit>& own = Team(team);
  std::deque<FightUnit>& others = Team(BattleHelper::EnemyTeamId(team));
  // Only fights that were there before can be joined.
  std::vector<int> candidates(groups_.size());
  // The list is shared by all newcomers. A fight stays in it after somebody has joined, so several
  // may join the same one, and a newcomer is left without an opponent if it runs empty.
  std::iota(candidates.begin(), candidates.end(), 0);
  for (const int unit : newcomers) {
    while (!candidates.empty()) {
      const int place =
          AnyNear(static_cast<int>(candidates.size()), own[unit].Unit->at.y, [&](int at) {
            const FightGroup& fight = groups_[candidates[at]];
            return Team(BattleHelper::EnemyTeamId(fight.AtkTeam))[fight.Defender].Unit->at.y;
          });
      FightGroup& group = groups_[candidates[place]];
      // Nobody attacks here any more. The fight is struck off for the later newcomers too, and
      // this one draws again.
      if (group.Attackers.empty()) {
        candidates.erase(candidates.begin() + place);
        continue;
      }
      if (group.AtkTeam != team && group.Attackers.size() > 1) {
        // Takes one of several opponents off a comrade.
        const int freed = group.Attackers[1];
        group.Attackers.erase(group.Attackers.begin() + 1);
        Unpair(others[freed], own[group.Defender]);
        // The new fight may move the whole vector, so `group` must not be used from here on. That
        // is why the opponent's number was copied before.
        groups_.push_back({{unit}, freed, team});
        Pair(others[freed], own[unit], true);
        Pair(own[unit], others[freed], true);
        break;
      }
      if (group.AtkTeam != team) {  // one against one: now it is two
        const int enemy = group.Attackers[0];
        // The sides change roles, as a group has one defender and many attackers. Own 3 defending
        // against enemy 7 becomes attackers {3} on defender 7, and a newcomer 9 makes it {3, 9}.
        // The pairs between 3 and 7 exist already, so only the newcomer needs one.
        group = {{group.Defender}, enemy, team};
      }
      group.Attackers.push_back(unit);
      Pair(own[unit], others[group.Defender], true);
      break;
    }
  }
}

void Fights::MatchFreed(std::vector<int> first, std::vector<int> second) {
  // The longer list attacks, so the loop below finds an attacker for each defender and `attack`
  // cannot run empty before `defend` does.
  const int attackers = first.size() > second.size() ? kAttacker : kDefender;
  std::vector<int>& attack = attackers == kAttacker ? first : second;
  std::vector<int>& defend = attackers == kAttacker ? second : first;
  while (!defend.empty()) {
    const int d = TakeAny(defend);
    const float height = Team(BattleHelper::EnemyTeamId(attackers))[d].Unit->at.y;
    const int place = AnyNear(static_cast<int>(attack.size()), height,
                              [&](int at) { return Team(attackers)[attack[at]].Unit->at.y; });
    const int a = attack[place];
    attack.erase(attack.begin() + place);
    groups_.push_back({{a}, d, attackers});
    FightUnit& attacker = Team(attackers)[a];
    FightUnit& defender = Team(BattleHelper::EnemyTeamId(attackers))[d];
    Pair(attacker, defender, true);
    Pair(defender, attacker, true);
  }
  // Those left over join fights that are under way, including the ones just made above.
  if (!attack.empty()) MatchLate(attackers, attack);
}

void Fights::Move(float seconds, float speed) {
  // From the back, because pairs are erased on the way and the places still to be visited must not
  // shift.
  for (size_t i = pairs_.size(); i-- > 0;) {
    FightPair& pair = pairs_[i];
    FightUnit& mover = *pair.UnitMove;
    const FightUnit& target = *pair.UnitTarget;
    // A man stops once he falls himself, but strikes on at a fallen target until that one is
    // nearly gone. Then he cheers and the pair ends.
    if (mover.IsFadedDead || target.IsFadedDead2) {
      if (!mover.IsFadedDead) mover.Unit->ChangeState(SoldierUnit::WIN);
      pairs_.erase(pairs_.begin() + static_cast<std::ptrdiff_t>(i));
      continue;
    }
    const Vec2 way = target.Unit->at - mover.Unit->at;
    // Only who is ready may run. One who is not yet ready still strikes below if the enemy comes
    // within his reach.
    if (!pair.Attacking && !IsPairInAttackRange(pair) && mover.IsReadyAtk) {
      mover.Unit->ChangeState(SoldierUnit::RUN);
      mover.Unit->Face(way);
      // Not past the target, however long the frame.
      const float length = way.Length();
      // The check keeps a man who stands on his target from dividing by zero. A step of 2 * 0.5 =
      // 1 with only 0.4 to go is cut to 0.4 and ends on the target.
      if (length > 1e-5f) mover.Unit->at += way * (std::min(speed * seconds, length) / length);
    }
    // Asked again after the step, so that he strikes in the same frame in which he arrives. Once
    // Attacking is set he neither runs nor turns for this pair any more.
    if (!pair.Attacking && IsPairInAttackRange(pair)) {
      mover.Unit->ChangeState(SoldierUnit::ATTACK);
      mover.Unit->Face(way);
      pair.Attacking = true;
    }
  }
}

// Of those who attack together: the one whom the defender himself fights falls last.
std::optional<int> Fights::Victim(const FightGroup& group, const Loss& loss) {
  std::vector<int> choice = group.Attackers;
  while (!choice.empty()) {
    // Place 0 is drawn only when nobody else is left in the copied list. With attackers {4, 6, 9}
    // it is 6 or 9, and 4 only if neither of them belongs to the troop that loses.
    const int at = choice.size() == 1 ? 0 : chance::Int(1, static_cast<int>(choice.size()));
    if (IsOf(loss.team, choice[at], loss.group)) return choice[at];
    choice.erase(choice.begin() + at);
  }
  return std::nullopt;
}

Fights::Outcome Fights::Choose(const Loss& loss, std::vector<FightGroup>& groups) {
  Outcome outcome;
  std::vector<Heir> heirs;
  std::vector<int> candidates(groups.size());
  std::iota(candidates.begin(), candidates.end(), 0);
  // Ends early when no fight can give a victim any more, so fewer may die than the loss asks for.
  for (int left = loss.count; left > 0 && !candidates.empty();) {
    const int place = chance::Int(0, static_cast<int>(candidates.size()));
    const int number = candidates[place];
    FightGroup& group = groups[number];
    const bool attacks = group.AtkTeam == loss.team;
    const std::optional<int> victim = attacks ? Victim(group, loss)
                                      : IsOf(loss.team, group.Defender, loss.group)
                                          ? std::optional(group.Defender)
                                          : std::nullopt;
    if (victim) {
      // The victim goes into the list by number; the caller marks him as dead.
      outcome.died.push_back(*victim);
      --left;
    }
    if (victim && attacks) {
      const bool was_first = group.Attackers.front() == *victim;
      std::erase(group.Attackers, *victim);
      if (!group.Attackers.empty()) {
        if (was_first) heirs.push_back({*victim, number});
        // The fight goes on with the attackers left, and stays among the candidates, so it can
        // lose another man to the same blow.
        continue;
      }
      // The last attacker is gone: the defender has nobody to fight.
      outcome.freed.push_back(group.Defender);
    } else if (victim) {
      outcome.freed.insert(outcome.freed.end(), group.Attackers.begin(), group.Attackers.end());
    }
    // Its men can still fall to the other side's blow.
    group.ended = group.ended || victim.has_value();
    candidates.erase(candidates.begin() + place);
  }
  TurnToHeirs(loss.team, outcome.died, heirs, groups);
  return outcome;
}

// Who fought one that falls turns to the next of his comrades, or has nobody any more.
void Fights::TurnToHeirs(int losers, const std::vector<int>& died, const std::vector<Heir>& heirs,
                         const std::vector<FightGroup>& groups) {
  std::deque<FightUnit>& team = Team(losers);
  // Finds the pairs by the address of their target, and goes from the back as it may erase.
  for (size_t i = pairs_.size(); i-- > 0;) {
    FightPair& pair = pairs_[i];
    const auto fell =
        std::ranges::find_if(died, [&](int index) { return pair.UnitTarget == &team[index]; });
    if (fell == died.end()) continue;
    const auto heir = std::ranges::find(heirs, *fell, &Heir::died);
    if (heir != heirs.end() && !groups[heir->group].Attackers.empty()) {
      FightUnit& next = team[groups[heir->group].Attackers.front()];
      // Writing the whole pair anew also clears Attacking, so he runs to the heir first if that
      // one is out of reach.
      pair = {pair.UnitMove, &next, Reach(*pair.UnitMove, next)};
    } else if (IsPairInAttackRange(pair)) {
      // Who is still on his way to the fallen keeps this pair until Move drops it, when the fallen
      // has nearly gone.
      pairs_.erase(pairs_.begin() + static_cast<std::ptrdiff_t>(i));
    }
  }
}

// Takes at most one loss for each team, as a second would overwrite the first one's outcome. Both
// sides choose their dead before anybody is matched again, so two men can kill each other in one
// exchange.
std::vector<FightUnit*> Fights::Kill(std::vector<Loss> losses, bool goes_on) {
  std::array<Outcome, 2> outcomes;  // by the team that lost
  std::vector<FightUnit*> fallen;
  for (const Loss& loss : losses) {
    Outcome& outcome = outcomes[loss.team - 1];
    outcome = Choose(loss, groups_);
    for (const int index : outcome.died) {
      FightUnit& unit = Team(loss.team)[index];
      unit.IsDead = true;
      fallen.push_back(&unit);
    }
  }
  if (!goes_on) return fallen;  // the fights stand as they are: those who lost flee out of them
  std::erase_if(groups_, [](const FightGroup& group) { return group.ended; });
  // Those whom one blow set free and the other killed need no opponent.
  std::array<std::vector<int>, 2> freed{outcomes[1].freed, outcomes[0].freed};
  for (int team = 0; team < 2; ++team) {
    // Say 5 of team 1 falls as the only attacker of 3, which frees 3. If 3 falls in the same
    // exchange, he is taken off the list here.
    std::erase_if(freed[team], [&](int index) { return Contains(outcomes[team].died, index); });
  }
  MatchFreed(freed[0], freed[1]);
  return fallen;
}

void Fights::LetFightersFall(const std::vector<FightUnit*>& fallen) {
  for (FightUnit* unit : fallen) {
    if (unit->Unit->GetMood() == SoldierUnit::Duels) continue;
    auto& team = Team(unit->Group->Team);
    const auto fighter = std::ranges::find_if(team, [&](const FightUnit& other) {
      return other.Group == unit->Group && !other.IsDead && !other.Unit->lost &&
             other.Unit->GetMood() == SoldierUnit::Duels;
    });
    // Only the soldiers change places; the entries keep their flags, numbers and pairs. The fallen
    // entry now shows the one who ran in, and his comrade lives on in the other. It has to happen
    // before the deaths are played, which go by the entry's soldier.
    if (fighter != team.end()) std::swap(fighter->Unit, unit->Unit);
  }
}

std::vector<FightUnit*> Fights::Remove(int team, SoldierGroupId id, bool goes_on) {
  std::vector<FightUnit*> removed;
  std::vector<int> freed;
  for (size_t i = groups_.size(); i-- > 0;) {
    FightGroup& group = groups_[i];
    if (group.AtkTeam == team) {
      std::erase_if(group.Attackers, [&](int index) {
        const bool is_of = IsOf(team, index, id);
        if (is_of) removed.push_back(&Team(team)[index]);
        return is_of;
      });
      // A defender is free only when his last attacker has been taken out.
      if (group.Attackers.empty()) freed.push_back(group.Defender);
    } else if (IsOf(team, group.Defender, id)) {
      removed.push_back(&Team(team)[group.Defender]);
      freed.insert(freed.end(), group.Attackers.begin(), group.Attackers.end());
      // Emptied so that the sweep below removes this fight as well.
      group.Attackers.clear();
    }
  }
  std::erase_if(groups_, [](const FightGroup& group) { return group.Attackers.empty(); });
  // Both directions go: what the removed men did and what was done to them.
  std::erase_if(pairs_, [&](const FightPair& pair) {
    return std::ranges::find(removed, pair.UnitMove) != removed.end() ||
           std::ranges::find(removed, pair.UnitTarget) != removed.end();
  });
  if (goes_on) {
    // One of the two lists is empty, so MatchFreed makes no new duels of its own and hands the
    // freed men on to MatchLate, where they help comrades who still fight.
    MatchFreed(team == kAttacker ? std::vector<int>() : freed,
               team == kAttacker ? freed : std::vector<int>());
  }
  return removed;
}

}  // namespace battle
