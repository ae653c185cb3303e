#pragma once

#include <optional>
#include <string>

#include "app/game_flow.h"
#include "platform/core/time_limit.h"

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
  void ChangeAccount();
  void PlayNow(const std::string& serverId);  // a new character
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

  std::optional<TimeLimit> role_;  // while it is awaited
  struct Login : Watched {};       // what it began ends with it
  std::unique_ptr<Login> login_ = std::make_unique<Login>();
};
