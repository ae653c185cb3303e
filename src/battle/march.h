#pragma once

#include <functional>
#include <string>

#include "framework/ui_controller.h"
#include "models/forward/fights.h"
#include "protocol/messages/message.h"
#include "protocol/sync/sync_object.h"

// Draws up an army, sends it and shows how it fights.
struct March {
  // Calls back with the battle, or with none when the server has refused it.
  using Fought = std::function<void(const Shared<models::FightingScript>& script)>;
  std::function<void(const ForceData& forces, int32_t formationIndex, Fought fought)> attack;
  bool over_picture = false;      // the army's screen stands over a picture of the present one
  Ref<UIController> closes = {};  // what led here: goes with the army's screen
  std::function<void()> on_begin = {};    // the battle covers the screen
  std::function<void()> on_refused = {};  // the army still stands, for another try
};
void MarchOut(March march);

constexpr int kRaidTurns = 10;  // what an attack on another player costs
struct Raid {
  std::string opponent_id;
  int revenge = 0;  // the script of an attack by him that this one avenges
  bool over_picture = false;
  Ref<UIController> closes = {};
  std::function<void()> on_begin = {}, on_refused = {};
};
void AttackPlayer(Raid raid);
// `onCb` runs when the battle begins.
void DoRevenge(const std::string& opponentId, int scriptId, std::function<void()> onCb);
