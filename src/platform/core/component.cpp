#include "platform/core/component.h"

#include "platform/core/guard.h"
#include "platform/core/object.h"
#include "platform/core/world.h"

void ThrowUsedNone() {
  throw std::logic_error("something that is missing or destroyed was used");
}

namespace {

std::unordered_map<std::string_view, Kind*>& Kinds() {
  static auto* kinds = new std::unordered_map<std::string_view, Kind*>;
  return *kinds;
}

}  // namespace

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

void Component::Refresh() {
  if (ending_) return;
  const Ref<Component> self = this;
  if (object_->IsActive() && !created_) {
    created_ = true;
    Guarded("OnCreated", [&] { OnCreated(); });
    if (!self) return;
  }
  const bool running = object_->IsActive() && enabled_;
  if (running == running_) return;
  running_ = running;
  ++World::Instance().tree_revision_;
  if (running) {
    World::Instance().List(*this);
    Guarded("OnEnabled", [&] { OnEnabled(); });
  } else {
    Guarded("OnDisabled", [&] { OnDisabled(); });
  }
}

void Component::End() {
  if (std::exchange(ending_, true)) return;
  if (running_) {
    running_ = false;
    ++World::Instance().tree_revision_;
    Guarded("OnDisabled", [&] { OnDisabled(); });
  }
  if (created_) Guarded("OnDestroyed", [&] { OnDestroyed(); });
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
  if (object_->ending_) return;  // goes with the whole object
  auto& siblings = object_->components_;
  const auto at = std::find_if(siblings.begin(), siblings.end(),
                               [&](const auto& component) { return component.get() == this; });
  if (at == siblings.end()) return;
  std::unique_ptr<Component> self = std::move(*at);
  siblings.erase(at);
  if (World::Exists()) World::Instance().destroyed_components_.push_back(std::move(self));
}
