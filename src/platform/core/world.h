#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "platform/core/object.h"
#include "platform/core/task.h"

// The steps of a frame, in their fixed order.
enum class Phase {
  Input,       // pointers, keys and the frame's number are sampled once
  HandIn,      // what other threads and services finished
  Events,      // pointer and key events go to widgets
  Components,  // first steps of new components, then everybody's frame
  Tasks,
  Animation,
  LateSteps,
  Layout,
  Draw,
  EndOfFrame,  // tasks that wait for the finished picture
};
inline constexpr int kPhases = static_cast<int>(Phase::EndOfFrame) + 1;

// All live objects, and the frame that moves them. One world at a time; a test makes its own.
class World {
 public:
  World();
  ~World();
  static World& Instance();
  static bool Exists();

  // Runs one frame, `seconds` after the last one.
  void Frame(float seconds);

  // Scenes are roots side by side. The first, "", is always there and is kept over scene changes.
  Object& Root() { return *scenes_.front(); }
  Object& AddScene(std::string name);
  Object* FindScene(std::string_view name) const;
  void RemoveScene(std::string_view name);
  const std::vector<std::unique_ptr<Object>>& Scenes() const { return scenes_; }

  template <class T>
  T* Find(Object::Inactive inactive = Object::Inactive::Skip) const {
    for (const auto& scene : scenes_) {
      if (T* found = scene->GetBelow<T>(inactive)) return found;
    }
    return nullptr;
  }

  TaskRunner& Tasks() { return tasks_; }

  // Runs `step` in this phase of every frame, after those added before it.
  void AddStep(Phase phase, std::function<void()> step);

  // A service of the platform that lives as long as the world, made when first asked for.
  template <class T>
  T& Part() {
    auto& part = parts_[typeid(T)];
    if (!part) {
      part = std::shared_ptr<void>(new T(), [](void* p) { delete static_cast<T*>(p); });
    }
    return *static_cast<T*>(part.get());
  }

  void Pause(bool paused);
  void Focus(bool focused);

  // Called at the end of the frame, or by tests that run none.
  void FreeDestroyed();

  size_t ObjectCount() const { return object_count_; }
  // Another number whenever anything in the live tree came, went, moved in it or was switched.
  uint32_t TreeRevision() const { return tree_revision_; }

 private:
  friend class Component;
  friend class Object;

  void List(Component& component);
  void RunComponents();
  void RunLateSteps();
  void RunSteps(Phase phase);

  std::vector<std::unique_ptr<Object>> scenes_;
  // Components by frame order, then age: all that have run, and those of them that want frames.
  std::vector<Component*> listed_, framed_, late_framed_;
  std::vector<Ref<Component>> arriving_;
  bool some_start_ = false;  // a component runs that had no first step yet
  std::deque<std::function<void()>> steps_[kPhases];
  std::unordered_map<std::type_index, std::shared_ptr<void>> parts_;
  std::vector<std::unique_ptr<Object>> destroyed_objects_;
  std::vector<std::unique_ptr<Component>> destroyed_components_;
  TaskRunner tasks_;
  size_t object_count_ = 0;
  uint32_t tree_revision_ = 0;
};
