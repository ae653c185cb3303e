/*
 * Runs the screens, errors, waits and toasts that the whole client shares. Each frame it refits
 * the playable area if that has changed, offers a released back key to the front screens and then
 * looks at two queues. Those in next_ follow one another as soon as no battle, question or earlier
 * one stands in the way; those in at_leisure_ also wait for a quiet moment, which an error or the
 * loading overlay puts off. Toasts run beside all this as tasks over pooled objects.
 */
#include "framework/common_ui/game_ui.h"

#include <algorithm>

#include "data/player_settings.h"
#include "data/rules/resources.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/loading_ui.h"
#include "framework/common_ui/message_ui.h"
#include "framework/common_ui/receive_reward_ui.h"
#include "framework/common_ui/system_font_message_ui.h"
#include "framework/game_control.h"
#include "framework/scene_director.h"
#include "framework/whereabouts.h"
#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/world.h"
#include "platform/text/unicode.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/input.h"
#include "platform/ui/screen.h"
#include "platform/view/templates.h"
#include "protocol/wire/link.h"
#include "texts/common.h"

UI_BIND(GameUI, ageSign, cameraUI, eventSystem, gameRect, leftSafeRect, rightSafeRect, layer,
        loadingUI, returningUI, netErrorUI, serverErrorUI, exitGameUI, systemFontMessageUI,
        systemFontMessageActionUI, rewardsUI, toastMessage, tipController)

namespace {
Ref<GameUI> instance;
}

void OpenScreenOf(Opening opening) {
  instance->Open(std::move(opening));
}

GameUI& GameUI::Instance() {
  return *instance;
}
bool GameUI::Exists() {
  return static_cast<bool>(instance);
}

// Nothing is stored here: the new object puts itself into `instance` when its OnCreated runs.
GameUI& GameUI::Create() {
  auto* made = view::Instantiate<GameUI>("UI/GameUI", World::Instance().Root());
  if (made == nullptr) throw std::runtime_error("the template GameUI is missing");
  return *made;
}

void GameUI::OnCreated() {
  instance = this;
  // UILayers() hands out this copy, so it is filled before the base class sets itself up.
  for (const Ref<Object>& root : layer) layers_.push_back(root);
  if (toastMessage) toasts_ = ObjectPool<Object>(*toastMessage);
  FitSafeArea();
  UIManager::OnCreated();
}

// Index 0 and any index outside the table give the bare path. Otherwise the language is both
// folder and suffix: with "xx" as its entry, "UI/Shop" becomes "xx/UI/Shop_xx".
std::string GameUI::GetUIPath(std::string_view path) const {
  const int language = PlayerSettings::SelectedLanguage;
  if (language <= 0 || language >= std::ssize(kLanguages)) return std::string(path);
  return fmt::format("{0}/{1}_{0}", kLanguages[language], path);
}

// --- Each frame ---------------------------------------------------------------------------------

void GameUI::OnFrame() {
  if (ui::Screen::Instance().safe_area != safe_area_) FitSafeArea();
  if (ui::Input::Instance().BackReleased()) CloseFrontDialog();
  // Goes before ShowAtLeisure, so that a screen opened here already holds back the quieter queue
  // in the same frame.
  ShowNext();
  ShowAtLeisure();
  UIManager::OnFrame();
}

// Offers the key from the highest layer down, and within a layer from the last screen to the
// first, until one uses it. An open drop-down goes before them all. During a transition the key is
// swallowed, so that CheckShowExitGame doesn't take it up; before the intro is finished it is left
// unconsumed.
void GameUI::CloseFrontDialog() {
  if (ui::DropDown::CloseOpenOne()) return ConsumedEscapeKey();
  if (!GameControl::Instance().IsIntroFinished()) return;
  if (SceneDirector::Instance().IsRunningTransition()) return ConsumedEscapeKey();
  for (size_t i = layers_.size(); i-- > 0;) {
    const auto& shown = TopFrame(static_cast<int>(i)).ActiveControllers;
    for (size_t k = shown.size(); k-- > 0;) {
      // A Ref of its own, as OnBackKey may close the screen and drop it from the list.
      const Ref<UIController> controller = shown[k].Controller;
      if (!controller || !controller->GetObject().IsActive()) continue;
      bool used = false;
      // When a screen's own handler fails, the plain behaviour of UIController steps in, provided
      // the screen still exists.
      if (!Guarded("back key", [&] { used = controller->OnBackKey(); }) && controller) {
        used = controller->UIController::OnBackKey();
      }
      if (used) return ConsumedEscapeKey();
    }
  }
}

bool GameUI::IsTouchedBeside(const Object& shown) const {
  using Touch = ui::Input::Touch;
  const Transform& place = shown.Place();
  return std::ranges::any_of(ui::Input::Instance().Touches(), [&](const Touch& touch) {
    // Only the frame in which a finger comes down counts, not a drag that leaves the object later.
    // The position goes from the screen to the world and then into the object's own space.
    return touch.phase == Touch::Phase::Began &&
           !place.LocalRect().Contains(place.FromWorld(cameraUI->ToWorld(touch.position)));
  });
}

void GameUI::TellFailedOpening() {
  ShowToast(texts::OpeningFailed());
}

void GameUI::ConsumedEscapeKey() {
  consumed_escape_frame_ = clocks::FrameNumber();
}

void GameUI::CheckShowExitGame() {
  if (!ui::Input::Instance().BackReleased()) return;
  // The mark holds for one frame, so this has to run after whoever may consume the key in that
  // frame.
  if (consumed_escape_frame_ == clocks::FrameNumber()) return;
  ShowUI(*exitGameUI, false, UI_LAYER_POPUP);
  exitGameUI->Show({.title = texts::LeaveGame(),
                    .message = texts::LeaveGameQuestion(),
                    .yes = texts::LeaveGame(),
                    .no = texts::Stay(),
                    .leaves = true},
                   [](const auto&) { GameControl::Instance().Quit(); });
}

// --- The playable area --------------------------------------------------------------------------

void GameUI::FitSafeArea() {
  const ui::Screen& screen = ui::Screen::Instance();
  safe_area_ = screen.safe_area;
  // At least 1, so that a screen without a size doesn't lead to a division by zero.
  const float width = static_cast<float>(std::max(1, screen.width));
  const float height = static_cast<float>(std::max(1, screen.height));
  // What a gesture bar takes below belongs to the game all the same.
  const Vec2 low = {safe_area_.x / width, 0};
  // Anchors are fractions of the screen: with a width of 2000 and a safe area from 100 to 1900,
  // the game spans 0.05 to 0.95 and the borders fill the rest.
  const Vec2 high = {(safe_area_.x + safe_area_.w) / width, (safe_area_.y + safe_area_.h) / height};
  const auto place = [](Ref<Object>& object, Vec2 from, Vec2 to) {
    if (!object) return;
    object->Place().SetAnchors(from, to);
    object->Place().SetOffsets({0, 0}, {0, 0});
  };
  place(gameRect, low, high);
  place(leftSafeRect, {0, 0}, {low.x, 1});
  place(rightSafeRect, {high.x, 0}, {1, 1});
  ShowBorderSafeAreaRects(borders_);
}

void GameUI::ShowBorderSafeAreaRects(bool show) {
  // Keeps the caller's wish, so that FitSafeArea can apply it again when the area changes.
  borders_ = show;
  const bool needed = safe_area_.x > 0;
  if (leftSafeRect) leftSafeRect->SetActive(show && needed);
  if (rightSafeRect) rightSafeRect->SetActive(show && needed);
}

// --- What went wrong ----------------------------------------------------------------------------

// The next error may come while this one is still read: whoever waits hears of it.
void GameUI::ShowError(MessageUI& dialog, const std::string& title, const std::string& message,
                       std::function<void()> onConfirm) {
  ShowUI(dialog, false, UI_LAYER_POPUP);
  if (onConfirm) dialog.closed.Add(nullptr, std::move(onConfirm));
  dialog.Show(title, message);
  SceneDirector::Instance().ReturnTouch();
}

void GameUI::ShowNetError(const std::string& title, int code, const std::string& message,
                          std::function<void()> onConfirm) {
  std::string text;
  // The caller's message is used for NET_ERROR_CLIENT alone; failures of the line itself have
  // fixed texts.
  switch (code) {
    case wire::NET_ERROR_CONNECT:
      text = texts::ConnectionFailedMessage();
      break;
    case wire::NET_ERROR_RECEIVE:
    case wire::NET_ERROR_SEND:
    case wire::NET_ERROR_TIMEOUT:
      text = texts::ConnectionLostMessage();
      break;
    case wire::NET_ERROR_CLIENT:
      text = message;
      break;
    default:
      break;
  }
  ShowError(*netErrorUI, title, text, std::move(onConfirm));
}

// Two may come at once: one answer is for both.
void GameUI::ShowServerError(const std::string& title, const std::string& message,
                             std::function<void()> onConfirm) {
  // Drops callbacks left from a dialog that went away without telling them.
  if (!IsActive(*serverErrorUI)) refused_.clear();
  if (onConfirm) refused_.push_back(std::move(onConfirm));
  ShowError(*serverErrorUI, title, message, [this] {
    // Each error shown adds a handler, but the first to run takes the whole list and the others
    // find it empty, so each callback runs once. The list is emptied beforehand, so a callback may
    // itself bring up a new error.
    for (const auto& told : std::exchange(refused_, {})) told();
  });
}

bool GameUI::ShowsError() const {
  return IsActive(*netErrorUI) || IsActive(*serverErrorUI);
}

// --- What is seen next --------------------------------------------------------------------------

void GameUI::SeeNext(std::function<UIController*()> show) {
  next_.push_back(std::move(show));
  ShowNext();
}

void GameUI::SeeAtLeisure(std::function<void()> show) {
  at_leisure_.push_back(std::move(show));
}

void GameUI::ForgetNext() {
  next_.clear();
  at_leisure_.clear();
}

void GameUI::ShowNext() {
  while (!next_.empty() && MayInterrupt()) {
    const auto show = std::move(next_.front());
    // Taken out before it runs, because `show` may call SeeNext or ForgetNext and change the
    // queue.
    next_.pop_front();
    // The screen it returns closes the loop through MayInterrupt for as long as it is shown; an
    // empty result holds nothing back.
    Guarded("what is seen next", [&] { seen_ = show(); });
  }
}

// One at a time: what it opens keeps the next one waiting. A page never changes under a finger that
// is about to touch it: either the player has only just come back to it, or he rests.
void GameUI::ShowAtLeisure() {
  constexpr double kJustBack = 0.25, kRest = 1;
  const ui::Input& input = ui::Input::Instance();
  const double now = clocks::GameSeconds();
  const bool elsewhere = IsElsewhere();
  // Coming back opens a window of 0.25 seconds, which a touch closes early. If the player was
  // elsewhere until 10.0, an entry can show at 10.1; if the window passes unused, the earliest is
  // 11.0.
  if (elsewhere) {
    is_just_back_ = true;
  } else if (input.HasTouchBegun() || now > elsewhere_at_ + kJustBack) {
    is_just_back_ = false;
  }
  if (elsewhere) elsewhere_at_ = now;
  if (elsewhere || !input.Touches().empty()) busy_at_ = now;
  // An equal time means that this very frame was marked busy just above.
  if (at_leisure_.empty() || busy_at_ == now) return;
  // The exchange uses the window up, so just one entry profits from it and the next has to wait
  // for the full rest.
  if (!std::exchange(is_just_back_, false) && now < busy_at_ + kRest) return;
  // Starts the rest anew, which keeps entries at least a second apart unless the player goes
  // elsewhere and returns.
  busy_at_ = now;
  const auto show = std::move(at_leisure_.front());
  at_leisure_.pop_front();
  Guarded("what is seen at leisure", show);
}

// Stricter than MayInterrupt: questions of the tutorial, a scene being left, errors, the loading
// overlay and windows over the place count too.
bool GameUI::IsElsewhere() const {
  if (!MayInterrupt() || AsksOn(UI_LAYER_TUTORIAL)) return true;
  if (SceneDirector::Instance().IsLeaving()) return true;
  if (ShowsError() || IsShown(*loadingUI)) return true;
  const auto& screens = TopFrame(UI_LAYER_NORMAL).ActiveControllers;
  return std::ranges::any_of(screens, [](const ActiveControllerData& entry) {
    return entry.Controller && !entry.Controller->IsPlace() &&
           entry.Controller->GetObject().Get<DialogAnim>() != nullptr;  // else it has no way out
  });
}

bool GameUI::MayInterrupt() const {
  // Once the screen is hidden or destroyed, seen_ no longer blocks.
  if (seen_ && IsShown(*seen_)) return false;
  return !IsInBattle() && !AsksOn(UI_LAYER_NORMAL);
}

bool GameUI::AsksOn(int on_layer) const {
  const auto& screens = TopFrame(on_layer).ActiveControllers;
  return std::ranges::any_of(screens, [](const ActiveControllerData& entry) {
    return entry.Controller && entry.Controller->IsQuestion();
  });
}

// --- Waits and toasts ---------------------------------------------------------------------------

void GameUI::ShowLoading(const std::string& message, Loading comes) {
  if (!IsShown(*loadingUI)) ShowUI(*loadingUI, false, UI_LAYER_POPUP);
  // Soon passes true and true, Fading false and true, AtOnce false and false.
  loadingUI->Show(message, comes == Loading::Soon, comes != Loading::AtOnce);
}

void GameUI::HideLoading(bool fadeOut) {
  loadingUI->Hide(fadeOut);
}

void GameUI::HideLoading(std::function<void()> cb) {
  loadingUI->Hide(true);
  if (loadingUI->IsInvisile()) return cb();
  // The coroutine captures nothing and takes its values as parameters: this closure is gone when
  // HideLoading returns, while parameters live on in the coroutine's frame.
  const auto wait = [](Ref<LoadingUI> loading, std::function<void()> done) -> Task {
    // A destroyed overlay also ends the wait, so the callback isn't left hanging.
    co_await Until([loading] { return !loading || loading->IsInvisile(); });
    done();
  };
  StartTask(wait(loadingUI, std::move(cb)));
}

void GameUI::ShowToast(const std::string& text, Vec2 position, Toast kind) {
  StartTask(FloatToast(text, position, kind));
}
void GameUI::ShowToast(const std::string& text) {
  const Transform& game = gameRect->Place();
  ShowToast(text, game.ToWorld() * game.LocalRect().Center());
}

Vec2 GameUI::WithinGame(Vec2 middle, Vec2 size) const {
  const Transform& game = gameRect->Place();
  const Rect room = game.LocalRect();
  const Vec2 at = game.FromWorld(middle);
  // Keeps the whole length inside: in a room from 0 to 100, something 40 long has its middle
  // between 20 and 80, so 95 becomes 80. What is longer than the room is centred, since std::clamp
  // needs its lower bound not to exceed the upper.
  const auto clamp = [](float value, float from, float length, float taken) {
    return length < taken ? from + length / 2
                          : std::clamp(value, from + taken / 2, from + length - taken / 2);
  };
  return game.ToWorld() *
         Vec2{clamp(at.x, room.x, room.w, size.x), clamp(at.y, room.y, room.h, size.y)};
}

Task GameUI::FloatToast(std::string text, Vec2 position, Toast kind) {
  constexpr float kRise = 40, kUsual = 520, kEnds = 180;  // its ends fade
  Object& toast = toasts_.Get();
  // Tells after each wait in the rise whether the toast still exists.
  const Ref<Object> shown = &toast;
  auto* words = toast.GetBelow<ui::Label>(Object::Inactive::Include);
  words->SetText(text);
  // The width is set before the toast is placed, because WithinGame reckons with its size.
  toast.Place().SetWidth(std::max(kUsual, words->PreferredWidth() + kEnds));
  if (Object* sign = toast.FindBelow("sign")) sign->SetActive(kind == Toast::Done);
  toast.Place().SetWorldPosition(WithinGame(position, toast.Place().Size()));
  toast.SetSiblingIndex(-1);
  auto& group = toast.GetOrAdd<ui::CanvasGroup>();
  group.alpha = 1;
  const Vec2 from = toast.Place().Position();
  constexpr float kEachLetter = 0.035f;
  constexpr size_t kGlance = 12;  // letters
  const size_t letters = text::ToUtf16(text).size();
  // Reading time grows past 12 letters, counted in UTF-16 units: 32 of them give 0.65 + 20 * 0.035
  // = 1.35 seconds. Taking the maximum first keeps the unsigned difference from wrapping for short
  // texts.
  float left = 0.65f + kEachLetter * static_cast<float>(std::max(letters, kGlance) - kGlance);
  // Waits a frame before it looks at touches, so that the touch which brought the toast doesn't
  // dismiss it.
  do {  // whoever goes on with something else has read it
    co_await NextFrame();
    left -= clocks::FrameSeconds();
  } while (left > 0 && !ui::Input::Instance().HasTouchBegun());
  ActionEaseInverval rise(0.45f, TweenFunc::Circ_EaseOut);
  while (shown && !rise.IsFinished()) {
    const float part = std::clamp(rise.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    shown->Place().SetPosition({from.x, from.y + kRise * part});
    // The toast rises alone at first and starts to fade at 55 percent of the way.
    if (part >= 0.55f) group.alpha = 1 - (part - 0.55f) / 0.55f;
    co_await NextFrame();
  }
  if (shown) toasts_.Store(*shown);
}
