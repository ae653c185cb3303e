#include "wars/arena/arena_duel_report_ui.h"

#include "models/player.h"
#include "platform/core/while_alive.h"
#include "texts/wars.h"
#include "wars/arena/arena_fights.h"

UI_BIND(ArenaDuelReportUI, reports, winners, ShowReport, PlayReport, Close)

void ArenaDuelReportUI::Show(int32_t arenaDuelId, const std::string& teamA,
                             const std::string& teamB) {
  duelId = arenaDuelId;
  for (int i = 0; i < reports.Count(); ++i) {
    const bool a_attacks = i < reports.Count() / 2;
    reports[i]->SetText(a_attacks ? texts::DuelFight(teamA, teamB)
                                  : texts::DuelFight(teamB, teamA));
    winners[i]->SetText("");
  }
  TellWinner(0);
}

// One after the other: their battles say it, the duel only knows how many each has won.
void ArenaDuelReportUI::TellWinner(int idx) {
  if (idx >= winners.Count()) return;
  AskForArenaFight({.duel_id = duelId, .combat = idx},
                   WhileAlive(this, [this, idx](const models::FightingScript& fight) {
                     const models::Index& winner =
                         fight.IsAttackerWin() ? fight.Attacker() : fight.Defender();
                     winners[idx]->SetText(texts::DuelFightWon(winner.UserName()));
                     TellWinner(idx + 1);
                   }));
}

void ArenaDuelReportUI::ShowReport(int idx) {
  ReportArenaFight({.duel_id = duelId, .combat = idx});
}
void ArenaDuelReportUI::PlayReport(int idx) {
  PlayArenaFight({.duel_id = duelId, .combat = idx});
}
