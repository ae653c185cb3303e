#pragma once

#include "framework/common_ui/touch_parts.h"
#include "framework/table_view.h"
#include "models/forward/arena.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// What a duel's row must know of its round.
struct ArenaRoundNow {
  int32_t round = 0;    // to which the duel belongs
  int32_t running = 0;  // -1 once the tournament is over
  bool is_vote_time_up = false;
};

// One side of a duel.
class ArenaWarriorDuel : public Component {
 public:
  void Show(const models::Warrior* warrior, int32_t vote, bool decided, const ArenaRoundNow& now);

  Ref<Object> objWinner;  // on the portrait
  Ref<Object> objContent, objNone, objVoteInThisRound;
  Ref<ui::Image> warriorLeader, imageVote;
  Ref<ui::Label> warriorName, warriorId, numVote, strength, power;
  Ref<GrayscaleButton> btnVote;
  Ref<Object> objVote, objVoted, objVotedBefore;  // the words on `btnVote`
  Ref<Object> powerNow;
  // Each warrior can be cheered once: ready until then, activated in the round of the cheer.
  Ref<Object> objMoraleEffect, objMoraleReady, objMoraleActivated;
};

// Two warriors of a knockout round and what became of their duel.
class ArenaDuelRow : public TableViewCell {
 public:
  std::string_view reuseIdentifier() const override { return GetObject().Name(); }
  void Show(const models::ArenaDuel& arenaDuel, const models::Warrior* teamA,
            const models::Warrior* teamB, const ArenaRoundNow& now);

  Ref<ArenaWarriorDuel> warriorA, warriorB;
  Ref<ui::Label> numWinA, numWinB, resultMoraleBonus, myMoraleBonus;
  Ref<Object> objGroupWiner, objWaiting, btnReports, resultActivatedMorale;
  Ref<Object> groupMyMorale, objActivated;
  Ref<GrayscaleButton> btnActivateMyMorale;

 private:
  void ShowMyMorale(const models::Warrior& own, const ArenaRoundNow& now);
  void ShowWinner(const ArenaWarriorDuel& side, const models::Warrior& winner, int32_t round);
};
