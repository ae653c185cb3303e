/*
 * Turns a realm script into the model that a battle is played from, and records what the battle
 * tells its screen, so that tests can hold it against the referee's numbers. Counting keeps lines
 * and losses, LossesOf and TurnCount give what they should come to.
 */
#pragma once

#include <string>
#include <vector>

#include "battle/playback/battle_controller.h"
#include "models/fights.h"
#include "protocol/wire/field_writer.h"
#include "realm/battles.h"

// What whoever plays a battle without a screen needs to judge it.

inline Shared<models::FightingScript> AsSent(const realm::FightingScript& script) {
  auto received = Shared<models::FightingScript>::Make();
  const wire::Bytes bytes = realm::Blob(script);
  received->Sync(wire::Value(bytes), nullptr);
  return received;
}

// The screen over a battle, as numbers.
struct Counting : battle::Hud {
  void Announce(const std::string& message) override { announced.push_back(message); }
  void ShowLog(const std::string& message) override {
    lines.push_back(message);
    told_at = Now();
  }
  void TakeDamge(int team, int damage, int) override {
    lost[team - 1] += damage;
    // A loss must come in the same frame as the latest line, after it: a line in frame 40 and its
    // loss in frame 41 count as untold. Starting told_at at -1 catches losses before the first
    // line.
    untold += told_at != Now();
  }
  void Skip() override {
    ++skips;
    // The first skip also ends the battle, if a controller is set.
    if (controller) controller->EndBattle();
  }
  std::vector<std::string> announced, lines;
  int64_t Now() const { return controller ? controller->Frames() : 0; }
  int lost[2] = {0, 0};
  int64_t told_at = -1;
  int untold = 0;  // losses that were counted at another moment than told
  int skips = 0;
  Ref<battle::BattleController> controller;
};

// By the referee's count.
inline int LossesOf(const realm::Fought& battle, int side) {
  int lost = 0;
  const auto& army = side == 0 ? battle.script.AttackerArmy : battle.script.DefenderArmy;
  for (const auto& [role, troop] : army) lost += troop.DeployedSoldiers - battle.left[side][role];
  return lost;
}

inline int TurnCount(const realm::FightingScript& script) {
  return static_cast<int>(script.Step1.size() + script.Step2.size() + script.Step3.size() +
                          script.Step4.size() + script.Step5.size());
}
