#pragma once

#include <functional>
#include <string>

#include "framework/ui_controller.h"
#include "models/fights.h"
#include "protocol/messages/message.h"

// What the battle's own folder shows. It registers itself; until then nothing can be fought.
struct BattleScreens {
  using Step = std::function<void()>;
  using Script = models::FightingScript;

  // BattleUI, and the playback in the scene below it.
  void (*Show)(UIController& battleUI, const Script& script, Step onSkip, Step onClose);
  bool (*IsBattleEnded)();
  void (*EndBattle)();
  // BattleRewardUI
  void (*ShowReward)(UIController& rewardUI, const Script& script, Step onReport, Step onExit);
  // BattleReportUI, with its statistics
  void (*ShowReport)(UIController& reportUI, bool isDefender, const Script& script, bool isRevenged,
                     Step onClose, Step onRevenge);

  static const BattleScreens* Registered();  // none: see above
  static bool Register(const BattleScreens& screens);
};

// The screen on which an army is drawn up, SetupAttackUI. Registers itself, too.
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

// Any battle, on top of whatever runs: its script has all that happens. `onStepOut` runs once the
// screen is covered, to close what led here.
void ShowBattle(Shared<const models::FightingScript> fightScript, bool isRevenged,
                std::function<void()> onStepOut = nullptr);
// `onStepInEnter` runs before the state below is seen again.
void PopBattleState(std::function<void()> onStepOut, std::function<void()> onStepInEnter = nullptr);
void DoRevenge(const std::string& opponentId, int scriptId, std::function<void()> onCb);
