#include "wars/arena/arena_fights.h"

#include "battle/screens/battle_report_ui.h"
#include "calls/arena.h"
#include "data/live/arena.h"
#include "data/player/player_model.h"
#include "data/rules/arena.h"
#include "messages/arena.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/player.h"
#include "session/game_states.h"

const models::ArenaSession& ArenaNow() {
  static const Shared<models::ArenaSession> none = Shared<models::ArenaSession>::Make();
  const auto& session = live::ArenaSession();
  return session ? *session : *none;
}

const models::Arena& OwnArena() {
  return Player().Battle().Arena();
}

bool IsStillIn() {
  const int32_t round = DataHelper::RunningRound(ArenaNow());
  if (!OwnArena().DailyRegistered() || round <= 0)
    return OwnArena().DailyRegistered() && round == 0;
  const std::string& own = Player().Index().UserId();
  return DataHelper::GetRound(ArenaNow(), round)->Find([&own](const models::ArenaDuel& duel) {
    const bool fights = duel.TeamA() == own || duel.TeamB() == own;
    return fights && (duel.Winner().empty() || duel.Winner() == own);
  }) != nullptr;
}

namespace {

template <class Show>
void Load(const ArenaFight& fight, Show show) {
  NET_ArenaLoadDuelScript(fight.duel_id, fight.combat, fight.attacker_id, fight.script_id,
                          [show](const std::shared_ptr<ArenaLoadCombatScriptResponse>& reply) {
                            if (reply->Success() && reply->Script) show(reply->Script);
                          });
}

}  // namespace

void AskForArenaFight(const ArenaFight& fight,
                      std::function<void(const models::FightingScript&)> heard) {
  Ask<ArenaLoadCombatScriptResponse>(
      ArenaLoadCombatScriptRequest::Create(fight.duel_id, fight.combat, fight.script_id,
                                           fight.attacker_id),
      [heard = std::move(heard)](const std::shared_ptr<ArenaLoadCombatScriptResponse>& reply) {
        if (reply->Success() && reply->Script) heard(*reply->Script);
      },
      {.showLoading = false});
}

void PlayArenaFight(const ArenaFight& fight) {
  Load(fight, [](const Shared<models::FightingScript>& script) { ShowBattle(script, false); });
}

// One reads it as the side on which one stood, and duels of others as their attacker.
void ReportArenaFight(const ArenaFight& fight) {
  Load(fight, [of_duel = fight.duel_id != 0](const Shared<models::FightingScript>& script) {
    const bool defended =
        of_duel ? script->Defender().UserId() == Player().Index().UserId() : !script->IsAttacker();
    BattleReportUI::OpenOfEvent(script, defended, true);
  });
}
