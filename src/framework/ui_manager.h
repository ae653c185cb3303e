#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/opening.h"
#include "framework/still_pictures.h"
#include "framework/ui_controller.h"
#include "platform/core/object.h"
#include "platform/ui/image.h"

// A screen that is shown, in its place in the stack.
struct ActiveControllerData {
  Ref<UIController> Controller;
  Ref<ui::CanvasGroup> HiddenCanvas;  // set while a frame above covers it

  void DisableUI();
  void ActiveUI();
};

// What is shown together on a layer; a frame above it hides all of it.
struct UIVisibleData {
  std::vector<ActiveControllerData> ActiveControllers;
  std::unique_ptr<UIVisibleData> HiddenData;  // the frame below
  Ref<ui::RawImage> Background;               // the view as it was before this frame
  int64_t CoveredAt = 0;                      // by the frame above, in the server's time
};

// Opens, covers, uncovers and closes screens. Each layer has a stack of frames; a screen opened
// with overlap begins a new one over a still picture of what was there.
class UIManager : public Component {
 public:
  static constexpr int UI_LAYER_NORMAL = 0;

  // Supplied by the game's own root.
  virtual ui::Camera* CameraUI() const = 0;
  virtual Object* EventSystem() const = 0;
  virtual const std::vector<Ref<Object>>& UILayers() const = 0;
  virtual Object* GameRect() const = 0;
  virtual std::string GetUIPath(std::string_view path) const = 0;

  // At the end of this frame, over a picture of the present view; see opening.h.
  void Open(Opening opening) { StartTask(OpenOverPicture(std::move(opening))); }
  // Opens it at once, without a picture: beside what is shown, on a layer above (OnLayer) or in its
  // place (Stays). None when it failed.
  template <class Screen = UIController, class... Arguments>
  Screen* OpenNow(Arguments&&... arguments) {
    return static_cast<Screen*>(
        OpenAtOnce(screen_call::Of<Screen>(std::forward<Arguments>(arguments)...)));
  }

  // Makes a screen ahead of time, hidden, for the next Open to show; or only reads its template.
  void PreloadUI(const std::string& path, bool createInstance);

  // Releases all that stands over `screen`.
  void ReleaseAbove(const UIController& screen);
  // Moves a screen that stands alone on top below all others.
  void PutBelowAll(UIController& screen);

  // Shows a dialog that is always there; `last`: in front of its layer.
  void ShowUI(UIController& dialog, bool last, int layer);

  // Before a tab shows another page: the present one fades away over it.
  void TurnPage();

  // `destroy` is for screens made from a template; the others are only hidden.
  void ReleaseUI(UIController* controller, bool destroy);
  void Release(UIController& screen);  // destroys it if it came from a template, hides it otherwise
  void ReleaseAllUIInstances(int layer);  // what came from no template is only hidden

  UIController* GetLoadedUI(std::string_view path) const;
  bool IsActive(const UIController& controller) const;
  bool IsVisible(const UIController* controller) const;
  // Whether it is shown, covered or not.
  bool IsShown(const UIController& controller) const;

  // Whether the UI hears touches and keys.
  void SetUIInteractable(bool active);
  bool IsUIInteractable() const;

  const UIVisibleData& TopFrame(int layer) const { return *VisibleUIs[static_cast<size_t>(layer)]; }
  size_t PooledBackgrounds() const { return pictures_.Stored(); }

  void OnCreated() override;
  void OnFrame() override;
  int FrameOrder() const override { return 100; }  // dialogs look at the back key first

 protected:
  virtual void TellFailedOpening() {}  // tells the player

 private:
  struct Slot {  // where a controller is shown
    UIVisibleData* frame = nullptr;
    UIVisibleData* above = nullptr;  // none for the top frame
    size_t index = 0;
  };

  UIController* OpenAtOnce(const Opening& opening);
  UIController* FindGoingOn() const;
  Task OpenOverPicture(Opening opening);
  static void Fill(UIController& screen, const Opening& opening);
  bool TakeAwayFailed(UIController* screen, const Opening& opening);
  struct Opened {
    Ref<UIController> screen;  // none when it has closed itself again
    bool is_new = false;       // it has not been started yet
  };
  UIController* Load(const Opening& opening);
  Opened PutOnTop(UIController& screen, bool overlap, Ref<ui::RawImage> background, int layer);
  void PutOnLayer(UIController& controller, int layer);
  void PushFrame(int layer);

  Slot FindSlot(const UIController& controller, int layer) const;
  ActiveControllerData TakeOut(const Slot& slot, int layer);
  void Uncover(int layer);
  void CloseAbandoned();

  void EnableUI(ActiveControllerData& data, int layer);
  void DisableUI(ActiveControllerData& data);
  void EnableTopFrame(int layer);
  void HideTopFrame(const UIController* except, int layer);

  void GiveBackground(UIVisibleData& frame, Ref<ui::RawImage> background);
  void RenewPictures();
  void RenewAfterAbsence();
  Task RenewWhatLiesBehind(float seconds = 1);  // after them: by then all has been told
  void Release(UIController& controller, bool destroy, bool fades);
  bool IsFromTemplate(const UIController& controller) const;

  std::map<std::string, Ref<UIController>, std::less<>> cachedUIData;
  std::vector<std::unique_ptr<UIVisibleData>> VisibleUIs;  // the top frame of each layer
  StillPictures pictures_{*this};
  int picture_width_ = 0;
  int picture_height_ = 0;
  int64_t last_second_ = 0;
};
