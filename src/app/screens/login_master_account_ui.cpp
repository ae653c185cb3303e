/*
 * Stores the four sign-in callbacks. The buttons call them unchecked, so Init must supply all four
 * before the first press.
 */
#include "app/screens/login_master_account_ui.h"

#include "platform/view/bind.h"

UI_BIND(LoginMasterAccountUI, CreateByDeviceId, CreateByGoogle, CreateByFacebook, CreateByApple)

void LoginMasterAccountUI::Init(Action onPlayDevice, Action onPlayFB, Action onPlayGoogle,
                                Action onPlayApple) {
  _onPlayDevice = std::move(onPlayDevice);
  _onPlayFB = std::move(onPlayFB);
  _onPlayGoogle = std::move(onPlayGoogle);
  _onPlayApple = std::move(onPlayApple);
}
