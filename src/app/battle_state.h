#pragma once

#include <functional>
#include <string>

#include "framework/ui_controller.h"
#include "models/fights.h"
#include "protocol/messages/message.h"

// Any battle, on top of whatever runs: its script has all that happens. `onStepOut` runs once the
// screen is covered, to close what led here.
void ShowBattle(Shared<models::FightingScript> fightScript, bool isRevenged,
                std::function<void()> onStepOut = nullptr);
bool CanShowBattles();
// At once, or as soon as the battle that begins or is on show has been left.
void AfterBattle(std::function<void()> act);

// Draws up an army, sends it and shows how it fights.
struct March {
  // Calls back with the battle, or with none when the server has refused it.
  using Fought = std::function<void(const Shared<models::FightingScript>& script)>;
  std::function<void(const ForceData& forces, int32_t formationIndex, Fought fought)> attack;
  bool overPicture = false;            // the army's screen stands over a picture of the present one
  std::function<void()> onBegin = {};  // the battle covers the screen
  std::function<void()> onRefused = {};  // the army still stands, for another try
};
void MarchOut(March march);

// The same against another player.
struct Raid {
  std::string opponentId;
  int revenge = 0;  // the script of his attack, to take revenge for it
  bool overPicture = false;
  std::function<void()> onBegin = {}, onRefused = {};
};
void AttackPlayer(Raid raid);
// `onCb` runs when the battle begins.
void DoRevenge(const std::string& opponentId, int scriptId, std::function<void()> onCb);

// The screen on which an army is drawn up, SetupAttackUI. It registers itself; until then nobody
// can take revenge.
struct SetupAttackScreen {
  using OnConfirm = std::function<void(const ForceData& forces, int32_t formationIndex)>;

  void (*ShowAttack)(UIController& setupAttackUI, int32_t formationIndex, OnConfirm onConfirm,
                     std::function<void()> onClose);
  void (*ShowViewOnly)(UIController& setupAttackUI, const ForceData& forces,
                       std::function<void()> onConfirm, std::function<void()> onClose);
  void (*Close)(UIController& setupAttackUI);

  static const SetupAttackScreen* Registered();
  static bool Register(const SetupAttackScreen& screen);
};
