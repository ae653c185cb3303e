#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>

#include "app/intro/intro_ui.h"
#include "battle/formation/setup_attack_ui.h"
#include "data/intro_steps.h"
#include "framework/gs_machine.h"
#include "models/forward/fights.h"
#include "protocol/sync/sync_object.h"

class GameFlow;
class InputDialogUI;

// The opening story of a new role: it plays the steps of "Intro/steps" one after another, in the
// Intro state and later over the castle. The server keeps how far the player came; an interrupted
// story goes on close to there.
class Intro : public Component {
 public:
  // The state between the login and the castle: the story, or nothing for those who know it.
  static void GameIntro(GameFlow& game, GSMachine::StateEvent event);
  static Intro* Find();  // none once it is over

  void PlayIntroStep(int stepId);
  void NextIntroStep();

  void OnDestroyed() override;

 private:
  static void CheckPlayIntro(GameFlow& game);
  void StartReplayIntro(int stepId);
  void DisplayIntroStep();
  void AskAgain();  // repeats a request whose answer was lost
  void End();
  // A step that can't be played is left for the one after it.
  void PassOver(const std::string& why);

  // They play the kinds of steps.
  void Talk();
  void Overlay();
  void SelectKingdom();
  void SetupBattle();
  void ClickUIRect();
  void PlayBattle();
  void WaitGameState();
  void LoadGameState();
  void SelectRoleName();
  void FadeInOut();
  void FadeOut();

  using Then = std::function<void()>;
  Task ShowOverlay(Then then);
  Task ShowFadeInOut(Then then);
  Task ShowFadeOut(Then then);
  Task ShowFadeIn(Then then);
  Task UpdateTouchPos();
  // Goes on when `there` holds. Passes over the step after ten seconds in which nothing was under
  // way.
  Task WaitFor(std::function<bool()> there, Then then, std::string what);

  Task HearName(Ref<InputDialogUI> dialog);  // goes on when the server tells a new name
  void GoOnNamed(const Ref<InputDialogUI>& dialog);
  void ShowArmy();
  // The player's, or what he has chosen while the role is unknown.
  int Kingdom() const;
  std::string RoleName() const;
  std::string TalkText() const;
  void TalkAgain();  // with the names that have come meanwhile
  void ShowSpeaker();
  void ClickIntroRect(int stepId);
  void ForgetRect();

  GameFlow* game_ = nullptr;
  Ref<IntroUI> ui_;
  std::map<int, IntroStepInfo> steps_;
  IntroStepInfo step_;
  std::deque<int> replay_;  // what an interrupted story plays again first
  int chosen_kingdom_ = 0;
  std::string chosen_name_;
  Shared<models::FightingScript> battle_;
  Ref<SetupAttackUI> setupAtkUI;  // shows the army that goes into the battle
  Ref<ui::Button> rect_;          // what the finger points at
  ListenerId rect_listener_ = 0;
};
