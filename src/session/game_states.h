#pragma once

#include <functional>
#include <memory>

#include "models/forward/fights.h"
#include "protocol/sync/sync_object.h"

class SceneLoader;

// The parts of the game, and the ways between them that features open. The application answers;
// without one, as in a feature's own tests, nobody goes anywhere.
class GameStates {
 public:
  enum GameState {
    Init,
    AccountLogin,
    Login,
    Intro,
    Home,
    ListHeroes,
    Guild,
    Fighting,
    Battle,
    Campaign,
    Activity,
    Arena,
    ThanhDamWar,
    CoLoaWar,
    CoLoaCastle,
    BinhLoan
  };
  using Step = std::function<void()>;

  virtual ~GameStates() = default;

  // Leaves the castle for `state`.
  virtual void EnterFromHome(GameState state) {}
  // Opens the screen of `state` over the present one, without leaving the present state.
  virtual void OpenStateScreen(GameState state) {}
  // Closes all windows and leads to the castle, wherever the player is.
  virtual void ReturnToCastle() {}
  // Puts `state` on top of the present one, which goes on afterwards.
  virtual void PushGameState(GameState state, std::shared_ptr<SceneLoader> sceneLoader = nullptr,
                             bool captureHome = false, Step onStepOut = nullptr) {}

  // Shows a battle on top of whatever runs. `onStepOut` runs once the screen is covered, to close
  // what led here.
  virtual void ShowBattle(Shared<models::FightingScript> fightScript, bool isRevenged,
                          Step onStepOut) {}
  // Runs `act` at once, or as soon as a battle that begins or is on show has been left.
  virtual void AfterBattle(Step act) { act(); }

  static GameStates& Instance();
  static void Set(GameStates* states);  // none: nobody goes anywhere
};

inline void EnterFromHome(GameStates::GameState state) {
  GameStates::Instance().EnterFromHome(state);
}
inline void OpenStateScreen(GameStates::GameState state) {
  GameStates::Instance().OpenStateScreen(state);
}
inline void ShowBattle(Shared<models::FightingScript> fightScript, bool isRevenged,
                       GameStates::Step onStepOut = nullptr) {
  GameStates::Instance().ShowBattle(std::move(fightScript), isRevenged, std::move(onStepOut));
}
inline void AfterBattle(GameStates::Step act) {
  GameStates::Instance().AfterBattle(std::move(act));
}
