/*
 * Draws a duel of a knockout round as two warrior sides and a shared middle. The row fills both
 * sides first and then picks one middle: the result with its winner, the player's own cheer, or
 * plain waiting. Rounds are numbered downwards as the tournament goes on, so a higher number than
 * the running one is a past round; with running at -1 each real round is past.
 */
#include "wars/arena/arena_duel_row.h"

#include "data/player/player.h"
#include "data/rules/arena.h"
#include "data/sprites.h"
#include "framework/string_helper.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "platform/view/theme.h"

UI_BIND(ArenaWarriorDuel, objWinner, objContent, objNone, objVoteInThisRound, warriorLeader,
        imageVote, warriorName, warriorId, numVote, strength, power, btnVote, objVote, objVoted,
        objVotedBefore, powerNow, objMoraleEffect, objMoraleReady, objMoraleActivated)
UI_BIND(ArenaDuelRow, warriorA, warriorB, numWinA, numWinB, resultMoraleBonus, myMoraleBonus,
        objGroupWiner, objWaiting, btnReports, resultActivatedMorale, groupMyMorale, objActivated,
        btnActivateMyMorale)

using StringHelper::FormatNumberDecimal;

namespace {

bool IsMe(const models::Warrior& warrior) {
  return warrior.UserId() == Player().Index().UserId();
}

std::string Bonus(int32_t round) {
  return text::Format("+{0}%", DataHelper::FindMoraleBonusPercentOfActiveRound(round));
}

}  // namespace

// A null warrior shows the empty side, and nothing else is filled in.
void ArenaWarriorDuel::Show(const models::Warrior* warrior, int32_t vote, bool decided,
                            const ArenaRoundNow& now) {
  constexpr Color kWhite{255, 255, 255, 255};
  objNone->SetActive(warrior == nullptr);
  objContent->SetActive(warrior != nullptr);
  if (warrior == nullptr) return;
  // Hidden at first in case the side showed a winner before; the row turns it on again after both
  // sides are filled.
  objWinner->SetActive(false);
  warriorLeader->SetSprite(GameAssets::GetHeroAvatar(warrior->Warlord()));
  warriorName->SetText(warrior->UserName());
  warriorId->SetText(text::Format("({0})", warrior->UserId()));
  numVote->SetText(FormatNumberDecimal(vote));
  power->SetText(FormatNumberDecimal(warrior->Power()));
  powerNow->SetActive(decided);  // he may have grown since
  strength->SetText(std::to_string(warrior->Strong()));

  // A vote holds for all later rounds, which have lower numbers.
  const PlayerState& player = Player();
  const int32_t voted = DataHelper::FindVotedRound(warrior->UserId(), player);
  // A vote given in round 16 still holds in round 8, as 16 >= 8. Looking back from 8 to 16, a vote
  // first given in 8 doesn't count there.
  const bool has_vote = voted >= 1 && voted >= now.round;
  const bool can_vote = DataHelper::CanVote(warrior->UserId(), player);
  btnVote->interactableInDisabled = !now.is_vote_time_up;  // it says why not
  // A vote that holds keeps the button enabled even when voting is over or no votes are left.
  btnVote->SetEnableButton(has_vote || (!now.is_vote_time_up && can_vote));
  objVote->SetActive(!has_vote);
  objVoted->SetActive(has_vote && voted == now.round);
  objVotedBefore->SetActive(has_vote && voted != now.round);
  imageVote->SetColor(has_vote ? view::ThemeColor("jade-light") : kWhite);
  objVoteInThisRound->SetActive(has_vote && voted == now.round);

  // That others were cheered in this very round is not told yet.
  const int32_t cheered = warrior->ActiveMoraleRound();
  // In the running round the cheer's sign is shown for those who cheered now or still can, so not
  // for one who spent it earlier. In a past round it is shown only for a cheer in that very round,
  // and in a round to come not at all. Another warrior's cheer in the running round looks like
  // "ready".
  const bool here = cheered == now.round;
  const bool running = now.round == now.running;
  const bool known = here && (now.round > now.running || IsMe(*warrior));
  objMoraleEffect->SetActive(running ? here || cheered == 0 : here && now.round > now.running);
  objMoraleActivated->SetActive(known);
  objMoraleReady->SetActive(!known);
}

// The sides must be shown before ShowWinner, since each of them hides its winner's mark.
void ArenaDuelRow::Show(const models::ArenaDuel& arenaDuel, const models::Warrior* teamA,
                        const models::Warrior* teamB, const ArenaRoundNow& now) {
  const bool decided = !arenaDuel.Winner().empty();
  warriorA->Show(teamA, arenaDuel.TeamAVote(), decided, now);
  warriorB->Show(teamB, arenaDuel.TeamBVote(), decided, now);
  btnReports->SetActive(teamA != nullptr && teamB != nullptr);
  objGroupWiner->SetActive(decided);
  objWaiting->SetActive(!decided);
  // Only ShowMyMorale shows this group again, so a row filled for another duel doesn't keep it.
  groupMyMorale->SetActive(false);
  if (decided) {
    numWinA->SetText(std::to_string(arenaDuel.TeamAWin()));
    numWinB->SetText(std::to_string(arenaDuel.TeamBWin()));
    const bool first = arenaDuel.Winner() == arenaDuel.TeamA();
    const models::Warrior* winner = first ? teamA : teamB;
    if (winner != nullptr) ShowWinner(first ? *warriorA : *warriorB, *winner, now.round);
    return;
  }
  for (const models::Warrior* warrior : {teamA, teamB}) {
    // The player can cheer only in his own duel of the running round. If he spent his cheer in an
    // earlier round, the row stays with plain waiting.
    if (warrior == nullptr || !IsMe(*warrior) || now.round != now.running) continue;
    const int32_t cheered = warrior->ActiveMoraleRound();
    if (cheered == 0 || cheered == now.round) return ShowMyMorale(*warrior, now);
  }
}

void ArenaDuelRow::ShowMyMorale(const models::Warrior& own, const ArenaRoundNow& now) {
  groupMyMorale->SetActive(true);
  // The cheer takes the place of the waiting sign, which Show has just turned on.
  objWaiting->SetActive(false);
  btnActivateMyMorale->SetShown(own.ActiveMoraleRound() == 0);
  btnActivateMyMorale->SetEnableButton(!now.is_vote_time_up);
  objActivated->SetActive(own.ActiveMoraleRound() == now.round);
  myMoraleBonus->SetText(Bonus(now.round));
}

void ArenaDuelRow::ShowWinner(const ArenaWarriorDuel& side, const models::Warrior& winner,
                              int32_t round) {
  side.objWinner->SetActive(true);
  const bool cheered = winner.ActiveMoraleRound() == round;
  // The bonus is named only if the winner cheered in this round, not in another.
  resultActivatedMorale->SetActive(cheered);
  if (cheered) resultMoraleBonus->SetText(Bonus(round));
}
