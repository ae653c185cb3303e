/*
 * Owns the scenes and drives them through the phases of a frame. Components announce themselves
 * through List and wait in `arriving_` until RunComponents sorts them into the lists it walks, so
 * these do not grow under a running loop. What is destroyed goes into two waiting lists and keeps
 * its memory until FreeDestroyed, which first drops the plain pointers to it. Frame ends with that
 * call, after every phase is over.
 */
#include "platform/core/world.h"

#include "platform/core/clock.h"
#include "platform/core/guard.h"

namespace {
World* current = nullptr;
}

World::World() {
  current = this;
  AddScene("");
}

// Objects go before the parts, and `current` is cleared last, so destructors run by FreeDestroyed
// can still reach the world and its services.
World::~World() {
  while (!scenes_.empty()) {
    scenes_.back()->EndTree();
    destroyed_objects_.push_back(std::move(scenes_.back()));
    scenes_.pop_back();
  }
  FreeDestroyed();
  parts_.clear();
  if (current == this) current = nullptr;
}

World& World::Instance() {
  if (current == nullptr) throw std::logic_error("there is no world");
  return *current;
}

bool World::Exists() {
  return current != nullptr;
}

Object& World::AddScene(std::string name) {
  auto scene = Object::Detached(std::move(name));
  scene->live_root_ = true;
  Object& root = *scene;
  scenes_.push_back(std::move(scene));
  root.RefreshActive();
  return root;
}

Object* World::FindScene(std::string_view name) const {
  for (const auto& scene : scenes_) {
    if (scene->Name() == name) return scene.get();
  }
  return nullptr;
}

void World::RemoveScene(std::string_view name) {
  // Starts at 1 because the first scene must stay: Root relies on it.
  for (size_t i = 1; i < scenes_.size(); ++i) {
    if (scenes_[i]->Name() != name) continue;
    auto scene = std::move(scenes_[i]);
    scenes_.erase(scenes_.begin() + static_cast<std::ptrdiff_t>(i));
    // The scene has left the list by now, so FindScene no longer returns it while its tree ends.
    scene->EndTree();
    destroyed_objects_.push_back(std::move(scene));
    return;
  }
}

void World::AddStep(Phase phase, std::function<void()> step) {
  steps_[static_cast<int>(phase)].push_back(std::move(step));
}

void World::RunSteps(Phase phase) {
  auto& steps = steps_[static_cast<int>(phase)];
  // The steps are in a deque, where adding at the end leaves the running one in its place.
  for (size_t i = 0; i < steps.size(); ++i) Guarded("frame", steps[i]);  // a step may add others
}

void World::List(Component& component) {
  // Noted even for a component listed before: it may have been switched off when first steps were
  // last given out.
  some_start_ = some_start_ || !component.started_;
  if (component.listed_) return;
  component.listed_ = true;
  arriving_.emplace_back(&component);
}

// Most components want no frames, and cost none.
void World::RunComponents() {
  for (size_t i = 0; i < arriving_.size(); ++i) {
    Component* component = arriving_[i].Get();
    if (component == nullptr) continue;
    for (auto* list : {&listed_, &framed_, &late_framed_}) {
      // Goes behind those of equal order, which keeps them by age: with orders 0, 0, 5 a new 0
      // lands third. All three lists take it; those for frames drop it once it has run and wants
      // none.
      const auto behind = std::upper_bound(
          list->begin(), list->end(), component->FrameOrder(),
          [](int order, const Component* other) { return order < other->FrameOrder(); });
      list->insert(behind, component);
    }
  }
  arriving_.clear();

  // Components that a step adds wait in `arriving_`; destroyed ones stay in memory until the end.
  if (some_start_) {
    // Cleared before the loop, so that a component listed during an OnStart sets it again for the
    // next frame.
    some_start_ = false;
    for (Component* component : listed_) {
      if (component->IsDestroyed() || component->started_ || !component->running_) continue;
      // Set before the call, so a first step that fails is not repeated.
      component->started_ = true;
      component->Run("OnStart", &Component::OnStart);
    }
  }
  bool some_refuse = false;
  for (Component* component : framed_) {
    if (!component->running_ || component->IsDestroyed() || !component->started_) continue;
    component->Run("OnFrame", &Component::OnFrame);
    some_refuse = some_refuse || !component->wants_frames_;
  }
  if (some_refuse) {
    // Erasing waits until the loop is done, as it would upset the loop's iterators.
    std::erase_if(framed_, [](const Component* component) { return !component->wants_frames_; });
  }
}

void World::RunLateSteps() {
  bool some_refuse = false;
  for (Component* component : late_framed_) {
    if (!component->running_ || component->IsDestroyed() || !component->started_) continue;
    component->Run("OnLateFrame", &Component::OnLateFrame);
    some_refuse = some_refuse || !component->wants_late_frames_;
  }
  if (some_refuse) {
    std::erase_if(late_framed_,
                  [](const Component* component) { return !component->wants_late_frames_; });
  }
}

void World::Frame(float seconds) {
  clocks::BeginFrame(seconds);
  for (int phase = 0; phase < kPhases; ++phase) {
    const Phase now = static_cast<Phase>(phase);
    if (now == Phase::Components) RunComponents();
    if (now == Phase::Tasks) tasks_.RunFrame();
    if (now == Phase::LateSteps) RunLateSteps();
    // Added steps run after the world's own work of the phase, except at the end of the frame,
    // where they come before the tasks.
    RunSteps(now);
    if (now == Phase::EndOfFrame) tasks_.RunEndOfFrame();
  }
  FreeDestroyed();
}

void World::Pause(bool paused) {
  for (size_t i = 0; i < listed_.size(); ++i) {
    Component* component = listed_[i];
    if (component->running_) Guarded("OnPause", [&] { component->OnPause(paused); });
  }
}

void World::Focus(bool focused) {
  for (size_t i = 0; i < listed_.size(); ++i) {
    Component* component = listed_[i];
    if (component->running_) Guarded("OnFocus", [&] { component->OnFocus(focused); });
  }
}

void World::FreeDestroyed() {
  // What a destructor destroys in turn is freed in the same call.
  while (!destroyed_objects_.empty() || !destroyed_components_.empty()) {
    for (auto* list : {&listed_, &framed_, &late_framed_}) {
      std::erase_if(*list, [](const Component* component) { return component->IsDestroyed(); });
    }
    // Moved into locals, because destructors may add to the member lists; the outer loop then goes
    // round again. Locals die in reverse, so objects are freed before the separately destroyed
    // components.
    const auto components = std::move(destroyed_components_);
    destroyed_components_.clear();
    const auto objects = std::move(destroyed_objects_);
    destroyed_objects_.clear();
  }
}
