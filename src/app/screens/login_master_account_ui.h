#pragma once

#include <functional>

#include "framework/ui_controller.h"

// How to sign in: as this device's guest, or with an account of one of the services.
class LoginMasterAccountUI : public UIController {
 public:
  using Action = std::function<void()>;
  void Init(Action onPlayDevice, Action onPlayFB, Action onPlayGoogle, Action onPlayApple);

  void CreateByDeviceId() { _onPlayDevice(); }
  void CreateByGoogle() { _onPlayGoogle(); }
  void CreateByFacebook() { _onPlayFB(); }
  void CreateByApple() { _onPlayApple(); }

 private:
  Action _onPlayDevice, _onPlayGoogle, _onPlayFB, _onPlayApple;
};
