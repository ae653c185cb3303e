#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "framework/common_ui/message_ui.h"
#include "framework/object_pool.h"
#include "framework/ui_manager.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_object.h"

namespace models {
class Gift;
}

class GiftItemTipController;
class LoadingUI;
class MessageAction_SystemFontUI;
class Message_SystemFontUI;
class ReceiveRewardUI;

// The game's one screen manager, with the dialogs that every part of the client shows. Those that
// come from templates stand over a picture of the view and exist from the end of the frame on; the
// others are always there and only shown and hidden.
class GameUI : public UIManager {
 public:
  static constexpr int UI_LAYER_TUTORIAL = 1;
  static constexpr int UI_LAYER_POPUP = 2;

  static GameUI& Instance();
  static bool Exists();
  // Once, in the scene that is always there.
  static GameUI& Create();

  ui::Camera* CameraUI() const override { return cameraUI.Get(); }
  Object* EventSystem() const override { return eventSystem.Get(); }
  const std::vector<Ref<Object>>& UILayers() const override { return layers_; }
  Object* GameRect() const override { return gameRect.Get(); }
  std::string GetUIPath(std::string_view path) const override;

  // The overlay of a wait: after a moment, so that nobody sees a short one, or now. `cb` runs once
  // it has gone, at once when it was not there.
  enum class Loading { Soon, Fading, AtOnce };
  void ShowLoading(const std::string& message, Loading comes = Loading::Soon);
  void HideLoading(bool fadeOut = false);
  void HideLoading(std::function<void()> cb);

  // What went wrong with the connection or at the server. They give the player's touch back.
  void ShowNetError(const std::string& title, int code, const std::string& message,
                    std::function<void()> onConfirm);
  void ShowServerError(const std::string& title, const std::string& message,
                       std::function<void()> onConfirm);
  bool ShowsError() const;

  // What the player sees next, of itself: one thing after the other, never over a battle or a
  // question. `show` opens a screen; what follows waits until that has gone.
  void SeeNext(std::function<UIController*()> show);
  // What nobody has asked for: it waits, too, until he touches nothing and nothing lies over the
  // place where he is: the castle, a list of heroes, a war's map. What has waited for a battle or a
  // window to end is there when the place is, before anything on that can be touched.
  void SeeAtLeisure(std::function<void()> show);
  void ForgetNext();  // with the login that it was for

  // A word that floats up from a place on the screen.
  enum class Toast { Done, Note };  // only what was done has a tick
  void ShowToast(const std::string& text, Vec2 position, Toast kind = Toast::Done);
  void ShowToast(const std::string& text);  // in the middle

  // Whether a finger has just come down anywhere but on it.
  bool IsTouchedBeside(const Object& shown) const;

  // The back key: one press closes one dialog, the front-most. Who has used it says so.
  void ConsumedEscapeKey();
  // Asks whether to leave the game, when nobody else has used the key. Each frame at home.
  void CheckShowExitGame();

  // The borders beside the playable area, where a notch makes them needed.
  void ShowBorderSafeAreaRects(bool show);

  void OnCreated() override;
  void OnFrame() override;
  void TellFailedOpening() override;

  // From the template.
  Ref<ui::Camera> cameraUI;
  Ref<Object> eventSystem, gameRect, leftSafeRect, rightSafeRect;
  Refs<Object> layer;
  Ref<LoadingUI> loadingUI;
  Ref<MessageUI> netErrorUI, serverErrorUI;
  Ref<MessageActionUI> exitGameUI;
  Ref<Message_SystemFontUI> systemFontMessageUI;
  Ref<MessageAction_SystemFontUI> systemFontMessageActionUI;
  Ref<ReceiveRewardUI> rewardsUI;
  Ref<Object> toastMessage;
  Ref<GiftItemTipController> tipController;
  Maybe<Object> ageSign;  // shown unless the server asks for none

 private:
  void ShowError(MessageUI& dialog, const std::string& title, const std::string& message,
                 std::function<void()> onConfirm);
  void CloseFrontDialog();
  void ShowNext();
  void ShowAtLeisure();
  bool MayInterrupt() const;
  bool AsksOn(int on_layer) const;
  bool IsElsewhere() const;
  void FitSafeArea();
  Task FloatToast(std::string text, Vec2 position, Toast kind);
  Vec2 WithinGame(Vec2 middle, Vec2 size) const;  // the nearest place, in the world

  std::vector<Ref<Object>> layers_;
  std::vector<std::function<void()>> refused_;  // whose requests the server's error stands for
  Rect safe_area_;
  bool borders_ = true;  // shown where a notch makes them needed
  int64_t consumed_escape_frame_ = -1;

  std::deque<std::function<UIController*()>> next_;
  Ref<UIController> seen_;  // the last of them
  std::deque<std::function<void()>> at_leisure_;
  double busy_at_ = 0, elsewhere_at_ = 0;
  bool is_just_back_ = false;
  ObjectPool<Object> toasts_;
};
