/*
 * Carries a component through its life. Refresh compares the object's activity and the component's
 * own flag with `running_` and calls the steps that make up the difference; End runs the last
 * steps once, and Destroy then takes the component out of its object. Steps go through Run, so one
 * that throws is logged and its caller goes on. The registry of kinds and the message for using an
 * empty reference are here, too.
 */
#include "platform/core/component.h"

#include "platform/core/guard.h"
#include "platform/core/object.h"
#include "platform/core/world.h"

namespace {

// Whose memory this is; none for a local variable's.
const Component* HolderOf(const void* field, const Object& below) {
  const auto at = reinterpret_cast<uintptr_t>(field);
  for (const auto& component : below.Components()) {
    // The cast to void gives the start of the whole object, from which the kind's size counts,
    // even where its Component part lies further in.
    const void* whole = dynamic_cast<const void*>(component.get());
    const auto begin = reinterpret_cast<uintptr_t>(whole);
    // The lower bound comes first, as the unsigned difference would wrap below it. With begin 1000
    // and size 64, address 1063 is inside and 1064 is not.
    if (at >= begin && at - begin < component->GetKind().size) return component.get();
  }
  for (const auto& child : below.Children()) {
    if (const Component* found = HolderOf(field, *child)) return found;
  }
  return nullptr;
}

std::string Describe(const void* field) {
  const Component* holder = nullptr;
  if (World::Exists()) {
    for (const auto& scene : World::Instance().Scenes()) {
      if (holder == nullptr) holder = HolderOf(field, *scene);
    }
  }
  if (holder == nullptr) return "something";
  const std::string_view name = Kind::name_bound ? Kind::name_bound(*holder, field) : "";
  const std::string_view whose = holder->GetKind().Name();
  return name.empty() ? fmt::format("a field that UI_BIND({}) doesn't name", whose)
                      : fmt::format("{}::{}", whose, name);
}

std::unordered_map<std::string_view, Kind*>& Kinds() {
  // Made at the first call and never freed, so static initializers can register in whatever order
  // they run.
  static auto* kinds = new std::unordered_map<std::string_view, Kind*>;
  return *kinds;
}

}  // namespace

void RefBase::ThrowUsedNone() const {
  throw std::logic_error(fmt::format("{} was used, but {}", Describe(this),
                                     life_ == nullptr ? "nothing fills it" : "it is destroyed"));
}

// Name and key are views: the text must live as long as the registry, as a literal does. If a name
// is taken, the map keeps its first kind.
bool Kind::Register(Kind& kind, std::string_view name) {
  kind.name = name;
  Kinds().emplace(name, &kind);
  return true;
}

const Kind* Kind::Find(std::string_view name) {
  const auto found = Kinds().find(name);
  return found == Kinds().end() ? nullptr : found->second;
}

const std::unordered_map<std::string_view, Kind*>& Kind::All() {
  return Kinds();
}

void Component::SetShown(bool shown) const {
  GetObject().SetActive(shown);
}

void Component::SetEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  Refresh();
}

void Component::Run(std::string_view step, void (Component::*run)()) {
  try {
    (this->*run)();
  } catch (...) {
    // Throws the caught exception again inside Guarded, whose handlers log it. The text is built
    // only on failure.
    Guarded(fmt::format("{} of {}", step, kind_->Name()), [] { throw; });
  }
}

void Component::Refresh() {
  if (ending_) return;
  const Ref<Component> self = this;
  if (object_->IsActive() && !created_) {
    // Set before the step runs, so that a step that leads back into Refresh can't create twice.
    created_ = true;
    Run("OnCreated", &Component::OnCreated);
    if (!self) return;
  }
  // Read only now, since OnCreated may have switched the object or the flag.
  const bool running = object_->IsActive() && enabled_;
  if (running == running_) return;
  running_ = running;
  ++World::Instance().tree_revision_;
  if (running) {
    World::Instance().List(*this);
    Run("OnEnabled", &Component::OnEnabled);
  } else {
    Run("OnDisabled", &Component::OnDisabled);
  }
}

void Component::End() {
  if (std::exchange(ending_, true)) return;
  if (running_) {
    running_ = false;
    ++World::Instance().tree_revision_;
    Run("OnDisabled", &Component::OnDisabled);
  }
  if (created_) Run("OnDestroyed", &Component::OnDestroyed);
  Die();
}

TaskHandle Component::StartTask(Task task) {
  if (IsDestroyed() || !object_->IsActive()) {
    logging::Warning("Game", "a task of inactive \"{}\" was not started", object_->Name());
    return {};
  }
  return World::Instance().Tasks().Start(*object_, std::move(task));
}

void Component::Destroy() {
  if (ending_) return;
  End();
  // Taking it out of the list here would shift the entries under EndTree, which walks them by
  // index.
  if (object_->ending_) return;  // goes with the whole object
  auto& siblings = object_->components_;
  const auto at = std::find_if(siblings.begin(), siblings.end(),
                               [&](const auto& component) { return component.get() == this; });
  if (at == siblings.end()) return;
  std::unique_ptr<Component> self = std::move(*at);
  siblings.erase(at);
  if (World::Exists()) World::Instance().destroyed_components_.push_back(std::move(self));
}
