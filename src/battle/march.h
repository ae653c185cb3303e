#pragma once

#include <functional>
#include <optional>
#include <string>

#include "models/forward/fights.h"
#include "protocol/messages/message.h"
#include "protocol/sync/sync_object.h"

// Draws up an army, sends it and shows how it fights.
struct March {
  // Calls back with the battle, or with none when the server has refused it.
  using Fought = std::function<void(const Shared<models::FightingScript>& script)>;
  std::function<void(const ForceData& forces, int32_t formationIndex, Fought fought)> attack;
  bool over_picture = false;  // the army's screen stands over a picture of the present one
  std::function<void()> on_begin = {};    // the battle covers the screen
  std::function<void()> on_refused = {};  // the army still stands, for another try
};
void MarchOut(March march);

// What the player had when he sent the army of this battle; none for those he did not send.
struct BeforeBattle {
  int32_t script = 0;
  int64_t soldiers = 0, glory = 0;
  std::optional<bool> all_back;  // as it was when the battle ended
};
const BeforeBattle* Before(const models::FightingScript& script);
int64_t SoldiersInCamp();
// With those on watch, whom some of the camp join when their leaders grow.
int64_t SoldiersAlive();

// Whether everybody is back whom the player sent into this battle. That is the server's to decide,
// and the count of all soldiers says it, until others are trained: the first answer holds.
bool AreAllBack(const models::FightingScript& script);

// The same against another player.
constexpr int kRaidTurns = 10;  // that it costs
struct Raid {
  std::string opponent_id;
  int revenge = 0;  // the script of his attack, to take revenge for it
  bool over_picture = false;
  std::function<void()> on_begin = {}, on_refused = {};
};
void AttackPlayer(Raid raid);
// `onCb` runs when the battle begins.
void DoRevenge(const std::string& opponentId, int scriptId, std::function<void()> onCb);
