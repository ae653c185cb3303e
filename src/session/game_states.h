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

  // From the castle, which stays to be seen behind screens that open over a picture of it.
  virtual void EnterFromHome(GameState state) {}
  // Its screen over the present one. The state stays, and closing the screen comes back to it.
  virtual void OpenStateScreen(GameState state) {}
  // From wherever the player is, with all windows closed.
  virtual void ReturnToCastle() {}
  // On top of the present state, which goes on when it ends.
  virtual void PushGameState(GameState state, std::shared_ptr<SceneLoader> sceneLoader = nullptr,
                             bool captureHome = false, Step onStepOut = nullptr) {}

  // Any battle, on top of whatever runs: its script has all that happens. `onStepOut` runs once the
  // screen is covered, to close what led here.
  virtual void ShowBattle(Shared<models::FightingScript> fightScript, bool isRevenged,
                          Step onStepOut) {}
  // At once, or as soon as the battle that begins or is on show has been left.
  virtual void AfterBattle(Step act) { act(); }

  static GameStates& Instance();
  static void Set(GameStates* states);  // none: without an application again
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
