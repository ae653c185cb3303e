#pragma once

#include <string>

#include "app/game_flow.h"

class SelectCharacterUI;

// The state Login, from the account to the game: a stored session, a known character or a new one
// joins its server, and the castle's gate opens when the server has loaded the role.
class GameLogin : public Component {
 public:
  static void OnState(GameFlow& game, GSMachine::StateEvent event);
  static GameLogin& Of(GameFlow& game);

  void Begin();
  void End();
  void CheckRoleLoaded();  // each frame

 private:
  using Step = GameFlow::Step;

  void DoLogin();
  void ShowSelectCharacter();
  Task SelectCharacter(std::string serverId, int index);
  void ChangeAccount();
  void PlayNow(const std::string& serverId);  // with a new character
  void JoinGame(const std::string& serverId, const std::string& characterId);
  void StartGame(const std::string& serverId, const Connection::JoinForm& form,
                 Step onConnectError);
  void HandleJoinGameResponse(const JoinGameResponse& reply);
  void Enter(int intro_step);
  void FetchWarRooms();
  void ShowLoginError(Step onConfirm);
  void DisconnectedWhileLoggingIn();

  GameFlow& game_ = GameFlow::Instance();
  Ref<SelectCharacterUI> select_character_ui_;
  void ForgetLogin();

  bool awaits_role_ = false;
  struct Login : Watched {};  // what waits for this login ends with it
  std::unique_ptr<Login> login_ = std::make_unique<Login>();
};
