#pragma once

// What screens ask of the application controller, which lies above them. Until there is one, the
// answers are those of a game at rest.
class GameControl {
 public:
  virtual ~GameControl() = default;
  virtual bool IsIntroFinished() const { return true; }
  virtual bool IsRoleLoaded() const { return false; }
  virtual void Quit() {}

  static GameControl& Instance();
  static void Set(GameControl* control);  // without one, the game is at rest
};
