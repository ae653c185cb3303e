/*
 * Keeps a stack of frames for each layer and moves screens into and out of it. VisibleUIs holds
 * the top frame of a layer, and HiddenData leads from there down to the covered ones; a frame
 * holds the screens that stand together and may carry a picture of what it covers. Opening goes
 * through Load, UIOpen, PutOnTop, Fill and UIStart, closing through Release, which takes the entry
 * out and uncovers the frame below. The hooks of a screen may open or close others in the middle
 * of this, so the code holds Refs and looks entries up again with FindSlot after such calls.
 */
#include "framework/ui_manager.h"

#include "data/player/server_clock.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/scene_director.h"
#include "platform/core/world.h"
#include "platform/ui/pointers.h"
#include "platform/ui/screen.h"
#include "platform/view/templates.h"

namespace {

// A copy: the steps of a screen may open and close others.
std::vector<Ref<UIController>> ControllersOf(const UIVisibleData& frame) {
  std::vector<Ref<UIController>> controllers;
  controllers.reserve(frame.ActiveControllers.size());
  for (const ActiveControllerData& entry : frame.ActiveControllers) {
    controllers.push_back(entry.Controller);
  }
  return controllers;
}

// By a touch on anything but its cross: something was answered, chosen or taken. Who closes one
// window after the other goes on at once, and what has no way out, as the wait, ends by itself.
bool WasAnswered(const UIController& screen) {
  const Object& object = screen.GetObject();
  const Object* cross = object.FindBelow("close");
  // A dialog without a cross counts as answered however it was closed; a screen without a
  // DialogAnim doesn't count.
  return object.Get<DialogAnim>() && !(cross && ui::Pointers::Instance().WasLastOn(*cross));
}

}  // namespace

void ActiveControllerData::DisableUI() {
  // HiddenCanvas doubles as the mark of a hidden entry: a second call changes nothing, and
  // ActiveUI undoes just what was done here. The object itself stays active.
  if (HiddenCanvas || !Controller) return;
  HiddenCanvas = &Controller->GetObject().GetOrAdd<ui::CanvasGroup>();
  HiddenCanvas->alpha = 0;
  HiddenCanvas->interactable = false;
  HiddenCanvas->blocks_pointer = false;
}

void ActiveControllerData::ActiveUI() {
  if (!HiddenCanvas) return;
  HiddenCanvas->alpha = 1;
  HiddenCanvas->interactable = true;
  HiddenCanvas->blocks_pointer = true;
  HiddenCanvas = nullptr;
}

void UIManager::OnCreated() {
  VisibleUIs.clear();
  const auto& layers = UILayers();
  for (size_t i = 0; i < layers.size(); ++i) {
    // A layer that is missing gets its empty frame as well, so that the index in VisibleUIs stays
    // the layer's number.
    VisibleUIs.push_back(std::make_unique<UIVisibleData>());
    if (!layers[i]) continue;
    std::vector<Ref<UIController>> placed;
    for (const auto& child : layers[i]->Children()) {
      auto* controller = child->Get<UIController>();
      if (controller != nullptr && child->IsActive()) placed.emplace_back(controller);
    }
    for (const Ref<UIController>& controller : placed) {
      // Screens found in place don't enter cachedUIData. IsFromTemplate is therefore false for
      // them, and Release without further arguments hides them instead of destroying them.
      VisibleUIs[i]->ActiveControllers.push_back({controller});
      EnableUI(VisibleUIs[i]->ActiveControllers.back(), static_cast<int>(i));
      if (controller) controller->UIStart();
    }
  }
}

void UIManager::OnFrame() {
  CloseAbandoned();
  for (size_t layer = 0; layer < VisibleUIs.size(); ++layer) {
    // The size and the entry are read anew in each round, as a refresh may open or close screens.
    // Covered frames get no refresh here.
    for (size_t i = 0; i < VisibleUIs[layer]->ActiveControllers.size(); ++i) {
      const Ref<UIController> controller = VisibleUIs[layer]->ActiveControllers[i].Controller;
      if (controller) controller->UIRefresh();
    }
  }
  RenewAfterAbsence();
  if (pictures_.WereLost()) StartTask(RenewWhatLiesBehind(0));
  const ui::Screen& screen = ui::Screen::Instance();
  if (picture_width_ == screen.width && picture_height_ == screen.height) return;
  const bool turned = picture_width_ != 0;
  picture_width_ = screen.width;
  picture_height_ = screen.height;
  if (!turned) return;
  // The manager comes as a parameter and not as a capture: the closure is gone by the time the
  // coroutine resumes, its parameters are not.
  StartTask([](UIManager& manager) -> Task {
    co_await NextFrame();  // all that lies behind finds its new place
    co_await EndOfFrame();
    manager.RenewPictures();
  }(*this));
}

// What lies behind a window stands still, but not for hours.
void UIManager::RenewAfterAbsence() {
  constexpr int64_t kAbsence = 60;
  const int64_t now = ServerNow(), before = std::exchange(last_second_, now);
  // A gap between two frames tells the absence: from 1000 to 1060 renews, from 1000 to 1059
  // doesn't. The 0 before the first frame is no gap.
  if (before != 0 && now - before >= kAbsence) StartTask(RenewWhatLiesBehind());
}

Task UIManager::RenewWhatLiesBehind(float seconds) {
  const auto behind = [this](const auto& step) {
    std::vector<Ref<UIController>> hidden;
    const UIVisibleData* frame = VisibleUIs[UI_LAYER_NORMAL].get();
    while ((frame = frame->HiddenData.get()) != nullptr) {
      std::ranges::copy(ControllersOf(*frame), std::back_inserter(hidden));
    }
    for (const Ref<UIController>& controller : hidden) {
      if (controller && IsShown(*controller)) step(*controller);  // one may close another
    }
  };
  co_await Seconds(seconds);
  behind([](UIController& screen) {  // it draws what has changed
    // Set by hand and not through UIActive, so that the activation hooks stay quiet while the
    // screen redraws for its picture.
    screen.IsActive = true;
    screen.UIRefresh();
  });
  co_await NextFrame();
  co_await EndOfFrame();
  RenewPictures();
  // The list is gathered again: a screen that came to the top meanwhile is no longer behind and
  // stays active.
  behind([](UIController& screen) { screen.IsActive = false; });
}

// --- Frames -------------------------------------------------------------------------------------

void UIManager::EnableUI(ActiveControllerData& data, int layer) {
  // The hook may open or close screens: the entry can have moved when it returns.
  const Ref<UIController> controller = data.Controller;
  if (!controller) return;
  controller->UIActive(layer);
  if (!controller) return;
  // The entry is unhidden after the hook has run, so that nothing half filled comes into view, and
  // not at all if the hook has closed the screen.
  const Slot slot = FindSlot(*controller, layer);
  if (slot.frame != nullptr) slot.frame->ActiveControllers[slot.index].ActiveUI();
}

void UIManager::DisableUI(ActiveControllerData& data) {
  const Ref<UIController> controller = data.Controller;
  data.DisableUI();
  // Comes last, since the hook may move or free the entry: `data` must not be touched after it.
  if (controller) controller->UIDeactive();
}

void UIManager::HideTopFrame(const UIController* except, int layer) {
  for (const Ref<UIController>& controller : ControllersOf(TopFrame(layer))) {
    if (!controller || controller == except) continue;
    const Slot slot = FindSlot(*controller, layer);
    if (slot.frame != nullptr) DisableUI(slot.frame->ActiveControllers[slot.index]);
  }
}

// Searches from the top frame down. No `frame` means that the screen isn't on this layer, no
// `above` that it stands in the top frame; Release, IsActive and others decide by these two. A
// slot holds bare pointers and an index, so it holds good only until frames or entries change.
UIManager::Slot UIManager::FindSlot(const UIController& controller, int layer) const {
  UIVisibleData* above = nullptr;
  for (UIVisibleData* frame = VisibleUIs[static_cast<size_t>(layer)].get(); frame != nullptr;
       above = frame, frame = frame->HiddenData.get()) {
    for (size_t i = 0; i < frame->ActiveControllers.size(); ++i) {
      if (frame->ActiveControllers[i].Controller == &controller) return {frame, above, i};
    }
  }
  return {};
}

// Takes an entry out of its frame. The frame's picture stays with those that remain, or goes back
// to the pool with the last one; a lower frame that is left empty vanishes.
ActiveControllerData UIManager::TakeOut(const Slot& slot, int layer) {
  auto& shown = slot.frame->ActiveControllers;
  ActiveControllerData entry = std::move(shown[slot.index]);
  shown.erase(shown.begin() + static_cast<std::ptrdiff_t>(slot.index));
  if (slot.frame->Background) {
    if (shown.empty()) {
      pictures_.Store(slot.frame->Background);
    } else {
      // The picture hangs below the first screen of the frame, which may be the one now leaving
      // and about to be destroyed: it moves over to the first that remains.
      GiveBackground(*slot.frame, slot.frame->Background);
    }
  }
  if (shown.empty() && slot.above != nullptr) {
    // This frees slot.frame, so nothing may use it or `shown` afterwards. An empty top frame is
    // left standing for Uncover or PushFrame to clear away.
    slot.above->HiddenData = std::move(slot.frame->HiddenData);
  }
  return entry;
}

void UIManager::PushFrame(int layer) {
  auto& top = VisibleUIs[static_cast<size_t>(layer)];
  // Empty frames are cleared first. Buried under a new one, they would come up again as a blank
  // level when that is closed.
  while (top != nullptr && top->ActiveControllers.empty()) {
    if (top->Background) pictures_.Store(top->Background);
    top = std::move(top->HiddenData);
  }
  auto frame = std::make_unique<UIVisibleData>();
  if (top != nullptr) top->CoveredAt = ServerNow();
  frame->HiddenData = std::move(top);
  top = std::move(frame);
}

// The frame below comes back once the top one is empty.
void UIManager::Uncover(int layer) {
  auto& top = VisibleUIs[static_cast<size_t>(layer)];
  // The last frame stays even when empty, so that the layer has one to put screens in.
  if (!top->ActiveControllers.empty() || top->HiddenData == nullptr) return;
  top = std::move(top->HiddenData);
  // A window from which a war was entered stands on a picture from before it.
  constexpr int64_t kLong = 30;
  const bool is_old = top->Background && ServerNow() - top->CoveredAt >= kLong;
  if (is_old && layer == UI_LAYER_NORMAL) StartTask(RenewWhatLiesBehind());
  EnableTopFrame(layer);
}

void UIManager::EnableTopFrame(int layer) {
  const auto& top = VisibleUIs[static_cast<size_t>(layer)];
  for (const Ref<UIController>& controller : ControllersOf(*top)) {
    if (!controller || !controller->GetObject().IsActive()) continue;
    const Slot slot = FindSlot(*controller, layer);
    // `top` refers to the layer's present top frame. If a hook has covered the frame meanwhile,
    // the screens left in the list are no longer in it and stay hidden.
    if (slot.frame == top.get()) EnableUI(slot.frame->ActiveControllers[slot.index], layer);
  }
}

void UIManager::PutOnLayer(UIController& controller, int layer) {
  Object& root = *UILayers()[static_cast<size_t>(layer)];
  Object& object = controller.GetObject();
  if (object.Parent() == &root) return;
  object.SetParent(root);
  object.Place().Stretch();
}

// --- Showing ------------------------------------------------------------------------------------

// The one that is kept, or a new one that nobody sees yet.
UIController* UIManager::Load(const Opening& opening) {
  if (UIController* loaded = GetLoadedUI(opening.path)) return loaded;
  std::unique_ptr<Object> made = view::InstantiateDetached(GetUIPath(opening.path));
  UIController* screen = made ? opening.find(*made) : nullptr;
  if (screen == nullptr) {
    logging::Error("UI", "there is no screen \"{}\" of the class asked for", opening.path);
    return nullptr;
  }
  // From here on IsFromTemplate is true for it, so that closing destroys it; until then a further
  // opening finds it here.
  cachedUIData[opening.path] = screen;
  made->SetActive(false);
  Object& root = *UILayers()[static_cast<size_t>(opening.layer)];
  root.Adopt(std::move(made)).Place().Stretch();
  return screen;
}

void UIManager::PreloadUI(const std::string& path, bool createInstance) {
  if (!createInstance) {
    view::Prepare(GetUIPath(path));
  } else {
    // The instance is kept but stands in no frame: FindSlot doesn't find it until it is opened,
    // and that opening counts as new and starts it.
    Load({.path = path, .find = [](const Object& object) -> UIController* {
            return object.Get<UIController>();
          }});
  }
}

UIManager::Opened UIManager::PutOnTop(UIController& screen, bool overlap,
                                      Ref<ui::RawImage> background, int layer) {
  const Ref<UIController> shown = &screen;
  // With `overlap` the screen gets a frame of its own above the present ones; otherwise it joins
  // those in the top frame.
  if (overlap) HideTopFrame(&screen, layer);
  // Looked up after the hiding, whose hooks may have moved or closed the screen.
  const Slot slot = FindSlot(screen, layer);
  const bool is_new = slot.frame == nullptr;
  ActiveControllerData entry{&screen};
  if (!is_new) {
    // Alone on top of the stack, it keeps the picture it stands on: the new one shows itself.
    if (overlap && slot.above == nullptr && slot.frame->ActiveControllers.size() == 1 &&
        slot.frame->Background) {
      if (background) pictures_.Store(background);
      background = std::exchange(slot.frame->Background, nullptr);
    }
    // The entry brings its HiddenCanvas along: if the screen was covered until now, EnableUI can
    // unhide it by that.
    entry = TakeOut(slot, layer);
  }
  if (overlap) PushFrame(layer);
  PutOnLayer(screen, layer);
  UIVisibleData& top = *VisibleUIs[static_cast<size_t>(layer)];
  top.ActiveControllers.push_back(entry);
  if (background) GiveBackground(top, background);
  screen.SetShown(true);
  if (shown) {
    const Slot now = FindSlot(*shown, layer);
    if (now.frame != nullptr) EnableUI(now.frame->ActiveControllers[now.index], layer);
  }
  return {shown, is_new};
}

void UIManager::Fill(UIController& screen, const Opening& opening) {
  const Ref<UIController> shown = &screen;
  // Added before UIShow runs, so that a screen which closes itself in its Show is still heard.
  if (opening.closed) screen.closed.Add(nullptr, opening.closed);
  if (!opening.stays) {
    DialogAnim::Of(screen).PlayShow();
  } else if (opening.layer == UI_LAYER_NORMAL) {  // guide and story lie above, and never wait
    ui::Pointers::Instance().Deafen(&screen.GetObject());
  }
  if (shown) screen.UIShow(opening.show);
}

UIController* UIManager::OpenAtOnce(const Opening& opening) {
  UIController* screen = Load(opening);
  if (screen == nullptr) return nullptr;
  screen->UIOpen(opening.asker, opening.leave);
  const auto [shown, is_new] =
      PutOnTop(*screen, opening.stays && opening.stays->alone, nullptr, opening.layer);
  if (shown) Fill(*shown, opening);
  // A screen starts when it enters the frames, not when it merely moves up in them, and after
  // Fill, so that OnUIStart finds what its Show was given.
  if (shown && is_new && IsShown(*shown)) shown->UIStart();
  return TakeAwayFailed(shown.Get(), opening) ? nullptr : shown.Get();
}

// What a dialog leaves in view; none in most places.
UIController* UIManager::FindGoingOn() const {
  for (const ActiveControllerData& entry : TopFrame(UI_LAYER_NORMAL).ActiveControllers) {
    if (entry.Controller && entry.Controller->GoesOn()) return entry.Controller.Get();
  }
  return nullptr;
}

// `opening` is taken by value, as the coroutine runs on after its caller has returned. Until a
// frame gets the picture, it is up to this function to put it back into the pool.
Task UIManager::OpenOverPicture(Opening opening) {
  Ref<ui::RawImage> background = pictures_.Take();
  // Two touches that arrive together, after a slow frame, open it once.
  ui::Pointers::Instance().Deafen(UILayers()[UI_LAYER_NORMAL].Get());
  // At the end of the frame the view is drawn in full and can be captured. The asker may have gone
  // during the wait, so it is tested afterwards.
  co_await EndOfFrame();
  const bool wanted = !opening.asker || *opening.asker;
  UIController* screen = wanted ? Load(opening) : nullptr;
  if (screen == nullptr) {
    if (background) pictures_.Store(background);
    co_return;
  }
  const bool is_dialog = screen->GetObject().FindBelow("RootAnim") != nullptr;  // no whole page
  UIController* goes_on = is_dialog ? FindGoingOn() : nullptr;
  // A dialog over a screen that goes on gets no frame and no picture: it joins that screen's
  // frame, so the screen stays in front and keeps being refreshed. Without an asker of its own it
  // closes with that screen.
  if (goes_on != nullptr) {
    if (background) pictures_.Store(background);
    if (!opening.asker) opening.asker = RefBase(goes_on);  // what is over has nothing to say
  } else if (background) {
    // Before PutOnTop, so that the picture shows the old view and not the new screen.
    pictures_.Capture(*background);
  }
  screen->UIOpen(opening.asker, opening.leave);
  const auto [shown, is_new] = PutOnTop(*screen, !goes_on, background, UI_LAYER_NORMAL);
  if (shown) Fill(*shown, opening);
  // It may have closed itself again: a message whose time is up, say.
  if (shown && is_new && IsShown(*shown)) shown->UIStart();
  if (TakeAwayFailed(shown.Get(), opening)) co_return;
  // Nothing to fade: it has covered what was there, or that is still in view.
  if (SceneDirector::Instance().IsRunningTransition() || goes_on != nullptr) co_return;
  const Ref<ui::RawImage>& before = TopFrame(UI_LAYER_NORMAL).Background;
  if (shown && IsActive(*shown) && before) pictures_.FadeBehind(*before);
}

// What can't be opened must not stand in the player's way.
bool UIManager::TakeAwayFailed(UIController* screen, const Opening& opening) {
  if (screen == nullptr || opening.stays || !screen->HasFailed()) return false;
  TellFailedOpening();
  // Leave runs the function given at the opening, which leads on to the next state; a mere release
  // would drop it without a call.
  if (screen->LeadsOn()) {
    screen->Leave();
  } else if (IsShown(*screen)) {
    Release(*screen, IsFromTemplate(*screen), false);
  }
  return true;
}

void UIManager::ShowUI(UIController& dialog, bool last, int layer) {
  Object& object = dialog.GetObject();
  object.Place().SetScale(1);
  if (last) object.SetSiblingIndex(-1);
  const Opened opened = PutOnTop(dialog, false, nullptr, layer);
  if (!opened.screen) return;
  if (auto* anim = object.Get<DialogAnim>()) anim->PlayShow();
  if (opened.is_new) opened.screen->UIStart();
}

void UIManager::PutBelowAll(UIController& screen) {
  const int layer = screen.UILayer;
  const Slot slot = FindSlot(screen, layer);
  auto& top = VisibleUIs[static_cast<size_t>(layer)];
  const bool stands_alone = slot.frame == top.get() && top->ActiveControllers.size() == 1;
  if (!stands_alone || top->HiddenData == nullptr) return;
  DisableUI(top->ActiveControllers.front());
  // The top frame is unhooked and hung under the lowest: A over B over C becomes B over C over A.
  // Its screens are moved along with it, neither removed nor started again.
  std::unique_ptr<UIVisibleData> frame = std::move(top);
  top = std::move(frame->HiddenData);
  UIVisibleData* lowest = top.get();
  while (lowest->HiddenData != nullptr) lowest = lowest->HiddenData.get();
  lowest->HiddenData = std::move(frame);
  EnableTopFrame(layer);
}

void UIManager::TurnPage() {
  pictures_.FadeView("page", TweenFunc::Quad_EaseOut);
}

// --- Closing ------------------------------------------------------------------------------------

void UIManager::ReleaseUI(UIController* controller, bool destroy) {
  if (controller != nullptr && !controller->IsDestroyed()) Release(*controller, destroy, true);
}

void UIManager::Release(UIController& screen) {
  Release(screen, IsFromTemplate(screen), true);
}

// Whoever is told of it may open another: those stay.
void UIManager::ReleaseAbove(const UIController& screen) {
  const int layer = screen.UILayer;
  std::vector<Ref<UIController>> above;
  const UIVisibleData* frame = &TopFrame(layer);
  const UIVisibleData* own = FindSlot(screen, layer).frame;
  // A screen in no frame has nothing above it, so none is closed. Screens that share its frame
  // stay, too.
  for (; own != nullptr && frame != own; frame = frame->HiddenData.get()) {
    std::ranges::copy(ControllersOf(*frame), std::back_inserter(above));
  }
  for (const Ref<UIController>& one : above) {
    if (one) Release(*one);
  }
}

bool UIManager::IsFromTemplate(const UIController& controller) const {
  return std::ranges::any_of(cachedUIData,
                             [&](const auto& cached) { return cached.second == &controller; });
}

void UIManager::Release(UIController& controller, bool destroy, bool fades) {
  const Ref<UIController> released = &controller;
  const int layer = controller.UILayer;
  const Slot slot = FindSlot(controller, layer);
  // Not in a frame, as after a preload or in a nested call: there are no steps to undo, so
  // UIRemoved is left out.
  if (slot.frame == nullptr) {
    if (destroy) controller.GetObject().Destroy();
    return;
  }
  // Both are read before TakeOut, which may free the frame of the slot.
  const bool was_top = slot.above == nullptr;
  const bool was_alone = was_top && slot.frame->ActiveControllers.size() == 1;
  if (fades && was_alone && slot.frame->Background &&
      !SceneDirector::Instance().IsRunningTransition()) {
    pictures_.FadeView("dialog-close", TweenFunc::Quad_EaseIn);
  }
  if (WasAnswered(controller)) {
    ui::Pointers::Instance().Deafen(UILayers()[UI_LAYER_NORMAL].Get());
  }
  // Out of its frame before its hooks run: IsShown is false for them, and what they open finds the
  // stack without it.
  ActiveControllerData entry = TakeOut(slot, layer);
  if (destroy) {
    controller.UIRemoved();
    std::erase_if(cachedUIData, [&](const auto& cached) { return cached.second == released; });
    if (released) released->GetObject().Destroy();
  } else {
    controller.SetShown(false);
    controller.UIRemoved();
    // A screen that was covered gets its look and touch back, so that it can be shown again later.
    entry.ActiveUI();
  }
  if (was_top) Uncover(layer);
  // A destroyed screen may have been the asker of others, which go at once and not with the next
  // frame.
  if (destroy) CloseAbandoned();
}

// One at a time: closing it looks for the next.
void UIManager::CloseAbandoned() {
  for (const auto& top : VisibleUIs) {
    for (const UIVisibleData* frame = top.get(); frame; frame = frame->HiddenData.get()) {
      for (const ActiveControllerData& entry : frame->ActiveControllers) {
        if (entry.Controller && entry.Controller->IsAskerGone()) {
          // Returns at once, as the release changes the frames that the loops walk through.
          // Release then calls this again, for the next whose asker is gone.
          return ReleaseUI(entry.Controller.Get(), true);
        }
      }
    }
  }
}

void UIManager::ReleaseAllUIInstances(int layer) {
  // The layer gets a fresh stack first, so hooks that open a screen during the removal put it
  // there and not into the one being emptied.
  auto released = std::move(VisibleUIs[static_cast<size_t>(layer)]);
  VisibleUIs[static_cast<size_t>(layer)] = std::make_unique<UIVisibleData>();
  for (UIVisibleData* frame = released.get(); frame != nullptr; frame = frame->HiddenData.get()) {
    // Back to the pool before the screens go: the picture hangs below one of them and would be
    // destroyed along with it.
    if (frame->Background) pictures_.Store(frame->Background);
    for (ActiveControllerData& entry : frame->ActiveControllers) {
      if (!entry.Controller) continue;
      const auto is_it = [&](const auto& cached) { return cached.second == entry.Controller; };
      const bool from_template = IsFromTemplate(*entry.Controller);
      if (!from_template) entry.Controller->SetShown(false);
      entry.Controller->UIRemoved();
      if (from_template) {
        std::erase_if(cachedUIData, is_it);
        if (entry.Controller) entry.Controller->GetObject().Destroy();
      } else {
        entry.ActiveUI();
      }
    }
  }
}

// --- Questions ----------------------------------------------------------------------------------

UIController* UIManager::GetLoadedUI(std::string_view path) const {
  const auto found = cachedUIData.find(path);
  return found == cachedUIData.end() ? nullptr : found->second.Get();
}

bool UIManager::IsActive(const UIController& controller) const {
  if (!controller.GetObject().IsActive()) return false;
  const Slot slot = FindSlot(controller, controller.UILayer);
  return slot.frame != nullptr && slot.above == nullptr;
}

bool UIManager::IsShown(const UIController& controller) const {
  return FindSlot(controller, controller.UILayer).frame != nullptr;
}

bool UIManager::IsVisible(const UIController* controller) const {
  if (controller == nullptr || controller->IsDestroyed()) return false;
  const auto& layers = UILayers();
  for (size_t i = layers.size(); i-- > 0;) {
    // The highest layer that is switched on decides alone: a screen on a lower one counts as not
    // visible, whatever the layer above holds.
    if (!layers[i] || !layers[i]->IsActive()) continue;
    if (controller->GetObject().Parent() != layers[i].Get()) return false;
    const Slot slot = FindSlot(*controller, controller->UILayer);
    return slot.frame != nullptr && slot.above == nullptr;
  }
  return false;
}

void UIManager::SetUIInteractable(bool active) {
  if (Object* system = EventSystem()) system->SetActive(active);
}

bool UIManager::IsUIInteractable() const {
  const Object* system = EventSystem();
  return system != nullptr && system->IsActive();
}

// --- Pictures behind screens --------------------------------------------------------------------

// The first screen of the frame carries the picture, drawn behind its own content.
void UIManager::GiveBackground(UIVisibleData& frame, Ref<ui::RawImage> background) {
  frame.Background = background;
  Object& object = background->GetObject();
  // The frame must hold a screen by now: the picture hangs below the first, at index 0, and so
  // behind its content.
  object.SetParent(frame.ActiveControllers.front().Controller->GetObject());
  object.Place().Stretch();
  object.SetSiblingIndex(0);
  object.SetActive(true);
}

// After the phone was turned or unfolded: each picture again, from the lowest up, with only the
// frame below it to be seen.
void UIManager::RenewPictures() {
  std::vector<UIVisibleData*> frames;
  for (auto* frame = VisibleUIs[UI_LAYER_NORMAL].get(); frame; frame = frame->HiddenData.get()) {
    frames.push_back(frame);
  }
  const auto alphas = [](const UIVisibleData& frame, float alpha) {
    for (const ActiveControllerData& entry : frame.ActiveControllers) {
      if (entry.Controller) entry.Controller->GetObject().GetOrAdd<ui::CanvasGroup>().alpha = alpha;
    }
  };
  if (frames.size() > 1) alphas(*frames.front(), 0);
  // Index 0 is the top frame. With T over M over B, first B is shown alone for M's picture, then M
  // with its new picture for T's. An upper picture contains the lower one, hence the order from
  // below.
  for (size_t i = frames.size() - 1; i-- > 0;) {
    if (!frames[i]->Background) continue;
    alphas(*frames[i + 1], 1);
    pictures_.Capture(*frames[i]->Background);
    alphas(*frames[i + 1], 0);
  }
  if (frames.size() > 1) alphas(*frames.front(), 1);
}
