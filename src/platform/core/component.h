#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>

#include "platform/core/task.h"
#include "platform/core/watched.h"

class Component;
class Copies;
class Object;
namespace view {
struct Face;
}

// A class of components: how to make one, and by which name templates call it.
struct Kind {
  std::type_index type;
  std::unique_ptr<Component> (*make)();
  size_t size;                               // of one component
  std::string_view name = {};                // empty until it is registered
  mutable const view::Face* face = nullptr;  // what templates may fill and call, once asked for
  mutable uint8_t drawn_as = 0;              // its part in the picture, once asked for

  std::string_view Name() const { return name.empty() ? type.name() : name; }

  // Copies the fields that a class has named to templates, before its own CopyFrom.
  static inline void (*copy_bound)(Component& copy, const Component& sample,
                                   const Copies& copies) = nullptr;
  // The name that templates know a field by; empty for another.
  static inline std::string_view (*name_bound)(const Component& component,
                                               const void* field) = nullptr;

  template <class T>
  static Kind& Of() {
    static Kind kind{typeid(T), [] { return std::unique_ptr<Component>(new T()); }, sizeof(T)};
    return kind;
  }

  // Makes a class known by name. Returns true, so that a static bool can call it.
  template <class T>
  static bool Register(std::string_view name) {
    return Register(Of<T>(), name);
  }
  static bool Register(Kind& kind, std::string_view name);
  static const Kind* Find(std::string_view name);
  static const std::unordered_map<std::string_view, Kind*>& All();
};

// What an object can do. The steps run in this order; a disabled component gets no frames and no
// pointer, its tasks run on. Each step may destroy the component, its object or any other.
class Component : public Watched {
 public:
  ~Component() override = default;

  Object& GetObject() const { return *object_; }
  const Kind& GetKind() const { return *kind_; }

  void SetShown(bool shown) const;  // switches its whole object on or off

  bool IsEnabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool IsActiveAndEnabled() const { return running_; }

  // Runs the task up to its first wait. It ends with the object's destruction or deactivation. An
  // inactive object can't start one: the handle of a task that has ended comes back.
  TaskHandle StartTask(Task task);

  // Removes only this component.
  void Destroy();

  // Lifecycle, called by the world. The base versions do nothing (and cost nothing later on).
  virtual void OnCreated() {}  // once, before anything else, when the object first is active
  virtual void OnEnabled() {}
  virtual void OnStart() {}  // before its first frame
  virtual void OnFrame() { wants_frames_ = false; }
  virtual void OnLateFrame() { wants_late_frames_ = false; }
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}  // only if it was created
  virtual void OnPause(bool paused) {}
  virtual void OnFocus(bool focused) {}

  // Components with a smaller order get their frames earlier; equal ones by age.
  virtual int FrameOrder() const { return 0; }

  // Takes over the field values of a sample of the same kind. `copies` turns references into the
  // sample's tree into those of the copy.
  virtual void CopyFrom(const Component& sample, const Copies& copies) {}

 private:
  friend class Object;
  friend class World;

  void Run(std::string_view step, void (Component::*run)());  // a failure ends only this step
  void Refresh();  // brings `running_` in line with object and flag, and calls the steps
  void End();

  Object* object_ = nullptr;
  const Kind* kind_ = nullptr;
  bool enabled_ = true;
  bool created_ = false;
  bool running_ = false;
  bool started_ = false;
  bool ending_ = false;  // its last steps run, or have run
  bool listed_ = false;
  bool wants_frames_ = true;
  bool wants_late_frames_ = true;
};

// While a tree is copied: which copy stands for which original.
class Copies {
 public:
  void Add(const Watched& original, Watched& copy) { map_[&original] = &copy; }

  // The copy when `original` lies in the copied tree, else the same.
  RefBase operator()(const RefBase& original) const {
    const auto found = map_.find(original.Target());
    return found == map_.end() ? original : RefBase(found->second);
  }
  template <class T>
  Ref<T> operator()(const Ref<T>& original) const {
    const auto found = map_.find(original.Target());
    return found == map_.end() ? original : Ref<T>(static_cast<T*>(found->second));
  }
  bool Contains(const Watched* original) const { return map_.contains(original); }

 private:
  std::unordered_map<const Watched*, Watched*> map_;
};
