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
  // Makes it, once, in the scene that is always there.
  static GameUI& Create();

  ui::Camera* CameraUI() const override { return cameraUI.Get(); }
  Object* EventSystem() const override { return eventSystem.Get(); }
  const std::vector<Ref<Object>>& UILayers() const override { return layers_; }
  Object* GameRect() const override { return gameRect.Get(); }
  std::string GetUIPath(std::string_view path) const override;

  // The overlay of a wait comes soon, so that nobody sees a short wait, or now. `cb` runs once the
  // overlay has gone.
  enum class Loading { Soon, Fading, AtOnce };
  void ShowLoading(const std::string& message, Loading comes = Loading::Soon);
  void HideLoading(bool fadeOut = false);
  void HideLoading(std::function<void()> cb);

  // What went wrong with the connection or at the server. The player can touch them at once.
  void ShowNetError(const std::string& title, int code, const std::string& message,
                    std::function<void()> onConfirm);
  void ShowServerError(const std::string& title, const std::string& message,
                       std::function<void()> onConfirm);
  bool ShowsError() const;

  // What the player sees next, of itself: one thing after the other, never over a battle or a
  // question. `show` opens a screen; what follows waits until that has gone.
  void SeeNext(std::function<UIController*()> show);
  // Shows what nobody has asked for, once the player touches nothing and nothing lies over the
  // place where he is: the castle, a list of heroes, a war's map. After a battle or a window it is
  // there together with the place, before anything can be touched.
  void SeeAtLeisure(std::function<void()> show);
  void ForgetNext();  // drops what still waits, as its login has ended

  // A word that floats up from a place on the screen.
  enum class Toast { Done, Note };  // only what was done has a tick
  void ShowToast(const std::string& text, Vec2 position, Toast kind = Toast::Done);
  void ShowToast(const std::string& text);  // in the middle

  // Whether a finger has just come down anywhere but on `shown`.
  bool IsTouchedBeside(const Object& shown) const;

  // Whoever uses a press of the back key says so: one press does one thing.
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
  Ref<LoadingUI> returningUI;  // after a lost line, beside the waits of requests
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
  Vec2 WithinGame(Vec2 middle,
                  Vec2 size) const;  // the nearest place for something of this size, in the world

  std::vector<Ref<Object>> layers_;
  std::vector<std::function<void()>> refused_;  // to be told when the server's error is closed
  Rect safe_area_;
  bool borders_ = true;  // shown where a notch makes them needed
  int64_t consumed_escape_frame_ = -1;

  std::deque<std::function<UIController*()>> next_;
  Ref<UIController> seen_;  // what SeeNext has shown last
  std::deque<std::function<void()>> at_leisure_;
  double busy_at_ = 0, elsewhere_at_ = 0;
  bool is_just_back_ = false;
  ObjectPool<Object> toasts_;
};
