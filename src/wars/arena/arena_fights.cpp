/*
 * Gives the arena's screens their data and replays its fights. Playing and reporting share one
 * loader, which asks the server for the fight's script and passes it on when it arrives.
 */
#include "wars/arena/arena_fights.h"

#include "battle/screens/battle_report_ui.h"
#include "calls/arena.h"
#include "data/live/arena.h"
#include "data/player/player.h"
#include "messages/arena.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/player.h"
#include "session/game_states.h"

// The shared empty session lets callers read without a null check. Don't keep the reference, as a
// later call may return another session.
const models::ArenaSession& ArenaNow() {
  static const Shared<models::ArenaSession> none = Shared<models::ArenaSession>::Make();
  const auto& session = live::ArenaSession();
  return session ? *session : *none;
}

const models::Arena& OwnArena() {
  return Player().Battle().Arena();
}

namespace {

// If the request fails or brings no script, `show` isn't called and nothing opens.
template <class Show>
void Load(const ArenaFight& fight, Show show) {
  NET_ArenaLoadDuelScript(fight.duel_id, fight.combat, fight.attacker_id, fight.script_id,
                          [show](const std::shared_ptr<ArenaLoadCombatScriptResponse>& reply) {
                            if (reply->Success() && reply->Script) show(reply->Script);
                          });
}

}  // namespace

void PlayArenaFight(const ArenaFight& fight) {
  Load(fight, [](const Shared<models::FightingScript>& script) { ShowBattle(script, false); });
}

// One reads a challenge as the side on which one stood, and duels as their attacker.
void ReportArenaFight(const ArenaFight& fight) {
  // A duel id of 0 marks a challenge. The flag is copied, as `fight` may be gone when the reply
  // comes.
  Load(fight, [of_duel = fight.duel_id != 0](const Shared<models::FightingScript>& script) {
    BattleReportUI::OpenOfEvent(script, !of_duel && !script->IsAttacker(), true);
  });
}
