/*
 * Runs transitions one after the other: each covers the view, swaps the scene behind the cover and
 * uncovers it again. Transtion queues them and starts RunAll if it isn't running; RunAll awaits
 * Execute for each. The director holds back the player's touch meanwhile and remembers in
 * touch_rests_ that it owes it back.
 */
#include "framework/scene_director.h"

#include <utility>

#include "framework/common_ui/game_ui.h"
#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/world.h"
#include "platform/ui/canvas.h"
#include "platform/ui/pointers.h"
#include "platform/view/templates.h"

namespace {

// A callback that fails must not leave the player before a covered view.
void Tell(const std::function<void()>& callback) {
  if (callback) Guarded("transition", callback);
}

}  // namespace

void SceneFileLoader::PreLoad() {
  view::Prepare("UI/" + fileName);
}

void SceneFileLoader::PreLoadDone() {
  World& world = World::Instance();
  // A scene of that name may be there already; it goes first, so the new one starts afresh.
  world.RemoveScene(fileName);
  view::Instantiate("UI/" + fileName, world.AddScene(fileName));
}

Task SceneTransitionSequential::Execute(SceneDirector& director) {
  director.SetLeaving(true);
  Enter(director);
  if (sceneLoader) sceneLoader->PreLoad();
  while (!StepOut(clocks::FrameSeconds())) co_await NextFrame();
  Tell(onStepOutDidFinish);
  // Even if the new scene fails, the steps below go on and uncover the view.
  if (sceneLoader) Guarded("scene", [this] { sceneLoader->PreLoadDone(); });
  Tell(onStepInEnter);
  director.SetLeaving(false);
  if (answers_at_once) ui::Pointers::Instance().Deafen(nullptr, SecondsIn());
  // The player has touched what leads on: he need not see the rest.
  constexpr float kHaste = 4;
  // With another one waiting, an uncovering of 0.4 seconds takes 0.1.
  while (!StepIn(clocks::FrameSeconds() * (director.IsAnotherWaiting() ? kHaste : 1))) {
    co_await NextFrame();
    // Asked in each frame, as HearTouch refuses while another transition waits.
    if (answers_at_once && IsSeen()) director.HearTouch();
  }
  Tell(onStepInDidFinish);
  End();
  if (settles > 0 && !director.IsAnotherWaiting()) co_await Seconds(settles);
}

void TransitionFade::Cover(float alpha) {
  const float shown = std::clamp(alpha, 0.0f, 1.0f);
  if (cover_) {
    // The alpha of `color` itself plays no part: half covered is 128, whatever it says.
    cover_->SetColor({color.r, color.g, color.b, static_cast<uint8_t>(std::lround(shown * 255))});
  }
}

void TransitionFade::Enter(Component& director) {
  fade_out_ = ActionEaseInverval(duration * 0.5f, tweenOut);
  fade_in_ = ActionEaseInverval(duration * 0.5f, tweenIn);
  Object& object = Object::Create("TransitionFade", director.GetObject());
  object.Place().Stretch();
  cover_ = &object.Add<ui::Image>();
  cover_->SetPlain(true);
  cover_->SetTakesPointer(false);
  Cover(0);
}

bool TransitionFade::StepOut(float dt) {
  Cover(fade_out_.Step(dt));
  return fade_out_.IsFinished();
}

bool TransitionFade::StepIn(float dt) {
  Cover(1 - std::clamp(fade_in_.Step(dt), 0.0f, 1.0f));
  return fade_in_.IsFinished();
}

bool TransitionFade::IsSeen() const {
  constexpr float kVeil = 0.5f;
  // If the cover has gone, nothing hides the view, so it counts as seen.
  return !cover_ || cover_->Alpha() <= kVeil;
}

void TransitionFade::End() {
  if (cover_) cover_->GetObject().Destroy();
}

SceneDirector& SceneDirector::Instance() {
  constexpr int kOverAll = 30'000;
  World& world = World::Instance();
  // Looked up in the world rather than kept in a static, so a new world gets its own director.
  if (auto* director = world.Find<SceneDirector>()) return *director;
  Object& object = Object::Create("SceneDirector", world.Root());
  object.Add<ui::Canvas>().SetSorting(kOverAll);
  return object.Add<SceneDirector>();
}

void SceneDirector::LetTouchRest() {
  // Touch that is already off was taken by someone else, or by an earlier call that has set the
  // flag; it isn't claimed here.
  if (!GameUI::Exists() || !GameUI::Instance().IsUIInteractable()) return;
  GameUI::Instance().SetUIInteractable(false);
  touch_rests_ = true;
}

void SceneDirector::HearTouch() {
  // The order matters: while another waits, the flag must stay set, or the touch would never be
  // given back.
  if (IsAnotherWaiting() || !std::exchange(touch_rests_, false)) return;
  GameUI::Instance().SetUIInteractable(true);
}

void SceneDirector::ReturnTouch() {
  // Claims the touch whoever took it. During a transition the flag alone is enough: HearTouch runs
  // later, at the latest when RunAll ends.
  touch_rests_ = true;
  if (!running_) HearTouch();
}

void SceneDirector::Transtion(std::shared_ptr<SceneTransitionSequential> transition) {
  waiting_.push_back(std::move(transition));
  LetTouchRest();
  if (running_) return;
  running_ = true;
  StartTask(RunAll());
}

Task SceneDirector::RunAll() {
  while (!waiting_.empty()) {
    // A copy of the pointer, which keeps the transition alive across the waits after it has left
    // the queue.
    const auto transition = waiting_.front();
    waiting_.pop_front();
    co_await transition->Execute(*this);
  }
  running_ = false;
  // For transitions that don't answer at once, this is where the touch comes back.
  HearTouch();
}
