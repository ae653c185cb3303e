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
};

// Opens, covers, uncovers and closes screens. Each layer has a stack of frames; a screen opened
// with overlap begins a new one over a still picture of what was there.
//
//   GameUI::Instance().Open<PhatChanUI>(popularity, most);
class UIManager : public Component {
 public:
  static constexpr int UI_LAYER_NORMAL = 0;

  // Supplied by the game's own root.
  virtual ui::Camera* CameraUI() const = 0;
  virtual Object* EventSystem() const = 0;
  virtual const std::vector<Ref<Object>>& UILayers() const = 0;
  virtual Object* GameRect() const = 0;
  virtual Object* LeftSafeRect() const = 0;
  virtual Object* RightSafeRect() const = 0;
  virtual Object* TopSafeRect() const = 0;
  virtual Object* BottomSafeRect() const = 0;
  virtual std::string GetUIPath(std::string_view path) const = 0;

  // At the end of this frame, over a picture of the present view: makes the screen from the
  // template named like its class and calls its Show with the arguments, or the operation that
  // stands before them (&EquipmentViewUI::ShowOverview). See opening.h for what else may stand
  // there. Arguments are kept by value until then. A screen that fails to open is taken away.
  template <class Screen = UIController, class... Arguments>
  void Open(Arguments&&... arguments) {
    StartTask(OpenOverPicture(screen_call::Of<Screen>(std::forward<Arguments>(arguments)...)));
  }
  // The same at once, without a picture, beside what is shown or on a layer above (OnLayer); none
  // when it failed.
  template <class Screen = UIController, class... Arguments>
  Screen* OpenNow(Arguments&&... arguments) {
    return static_cast<Screen*>(
        OpenAtOnce(screen_call::Of<Screen>(std::forward<Arguments>(arguments)...)));
  }

  // By a path: activated, handed to `onInstanceCreated`, then started. One that leads to no such
  // screen is logged.
  template <class T>
  void ShowUIWithOverlayBackgroundAsync(std::string_view path,
                                        std::function<void(T&)> onInstanceCreated) {
    StartTask(OpenOverPicture(
        {.path = std::string(path),
         .find = FinderOf<T>(),
         .show =
             [onInstanceCreated = std::move(onInstanceCreated)](UIController& shown) {
               if (onInstanceCreated) onInstanceCreated(static_cast<T&>(shown));
             },
         .has_way_out = false}));
  }

  // At once, started before it is returned; none when there is no such screen.
  template <class T>
  T* ShowUIOnTop(std::string_view path, int layer) {
    return ShowUIOnTop<T>(path, false, layer);
  }
  template <class T>
  T* ShowUIOnTop(std::string_view path, bool overlap, int layer) {
    return static_cast<T*>(OpenPath(std::string(path), FinderOf<T>(), overlap, layer));
  }

  // All that stands over it.
  void ReleaseAbove(const UIController& screen);
  // One that stands alone on top goes below all others, which are seen again.
  void PutBelowAll(UIController& screen);

  // Dialogs that stand in the scene and are shown again and again.
  void ShowUIOnTop(UIController& instanceUI, bool overlap, int layer);
  void ShowUI(UIController& instanceUI, bool showTop, int layer);

  // Before a tab shows another page: the present one fades away over it.
  void TurnPage();

  // `destroy` is for screens opened by path; the others are only hidden.
  void ReleaseUI(UIController* controller, bool destroy);
  void Release(UIController& screen);     // as fits it
  void ReleaseAllUIInstances(int layer);  // those that stand in the scene stay there, hidden
  Task CleanCachedUIInstances(std::vector<std::string> uiPaths);

  UIController* GetLoadedUI(std::string_view path) const;
  bool IsUILoaded(std::string_view path, bool creatInstance) const;
  void PreloadUI(std::string_view path);
  bool IsActive(const UIController& controller) const;
  bool IsVisible(const UIController* controller) const;
  // Shown at all, covered or not.
  bool IsShown(const UIController& controller) const;

  // All input of the UI.
  void SetUIInteractable(bool active);
  bool IsUIInteractable() const;

  const UIVisibleData& TopFrame(int layer) const { return *VisibleUIs[static_cast<size_t>(layer)]; }
  size_t PooledBackgrounds() const { return pictures_.Stored(); }

  void OnCreated() override;
  void OnFrame() override;
  int FrameOrder() const override { return 100; }  // dialogs look at the back key first

 protected:
  virtual void TellFailedOpening() {}  // to the player

 private:
  using Finder = UIController* (*)(const Object& object);
  template <class T>
  static Finder FinderOf() {
    return [](const Object& object) -> UIController* { return object.Get<T>(); };
  }
  struct Slot {  // where a controller is shown
    UIVisibleData* frame = nullptr;
    UIVisibleData* above = nullptr;  // none for the top frame
    size_t index = 0;
  };

  UIController* OpenPath(const std::string& path, Finder find, bool overlap, int layer);
  UIController* OpenAtOnce(const Opening& opening);
  Task OpenOverPicture(Opening opening);
  static void Fill(UIController& screen, const Opening& opening);
  bool TakeAwayFailed(UIController* screen);
  struct Opened {
    Ref<UIController> screen;  // none when a hook has closed it again
    bool is_new = false;       // was not shown before, and is still to be started
  };
  UIController* Load(const std::string& path, Finder find, int layer);
  Opened PutOnTop(UIController& screen, bool overlap, Ref<ui::RawImage> background, int layer);
  void ShowInstance(UIController& instance, bool overlap, bool last, int layer);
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
  void Release(UIController& controller, bool destroy, bool fades);
  bool IsFromTemplate(const UIController& controller) const;

  std::map<std::string, Ref<UIController>, std::less<>> cachedUIData;
  std::vector<std::unique_ptr<UIVisibleData>> VisibleUIs;  // the top frame of each layer
  StillPictures pictures_{*this};
  int picture_width_ = 0;
  int picture_height_ = 0;
};
