#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/component.h"
#include "platform/core/transform.h"
#include "platform/core/watched.h"

// A node of the game's tree: a name, a place, components that make it something, and children.
// Its parent owns it. Below a scene's root an object is live; a detached tree is only data until a
// parent adopts it.
//
// Look-ups "below" begin with the object itself and go depth first.
class Object final : public Watched {
 public:
  enum class Inactive { Skip, Include };

  // Makes an active object, the last child of `parent`.
  static Object& Create(std::string name, Object& parent);
  static std::unique_ptr<Object> Detached(std::string name);
  ~Object() override;

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }

  // The tree.
  Object* Parent() const { return parent_; }
  const std::vector<std::unique_ptr<Object>>& Children() const { return children_; }
  Object* Child(size_t index) const;
  // A child by name, or by names joined with "/".
  Object* FindChild(std::string_view path) const;
  // The first object of that name below this one, however deep.
  Object* FindBelow(std::string_view name, Inactive inactive = Inactive::Include) const;
  bool IsBelow(const Object& other) const;
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // 0 is first; too large or negative is last
  enum class Keep { LocalPlace, WorldPlace };
  void SetParent(Object& parent, Keep keep = Keep::LocalPlace);
  Object& Adopt(std::unique_ptr<Object> child);  // goes last; with a parent that is going, goes too
  // Another number whenever children come, go, change places, are switched on or off or want
  // another place from their layout.
  uint32_t ChildrenRevision() const { return children_revision_; }

  // Its own flag, and whether it and all above it are active in a live tree.
  bool IsActiveSelf() const { return active_self_; }
  bool IsActive() const { return active_; }
  void SetActive(bool active);

  Transform& Place() { return transform_; }
  const Transform& Place() const { return transform_; }

  // Render layer: cameras draw the layers of their mask.
  int Layer() const { return layer_; }
  void SetLayer(int layer, bool with_children = false);

  // Components, in the order in which they were added; several of one kind are fine.
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(Kind::Of<T>()));
  }
  Component& Add(const Kind& kind);
  const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

  template <class T>
  T* Get() const {
    for (const auto& component : components_) {
      if (component->IsDestroyed()) continue;
      if (T* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
  }
  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  template <class T>
  T* GetBelow(Inactive inactive = Inactive::Skip) const {
    if (inactive == Inactive::Skip && !active_self_) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const auto& child : children_) {
      if (T* found = child->GetBelow<T>(inactive)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAllBelow(Inactive inactive = Inactive::Skip) const {
    std::vector<T*> found;
    CollectBelow(inactive, found);
    return found;
  }
  // The component of this object, or of the nearest one above that has it.
  template <class T>
  T* GetAbove() const {
    for (const Object* at = this; at != nullptr; at = at->parent_) {
      if (T* found = at->Get<T>()) return found;
    }
    return nullptr;
  }

  // A deep copy. References and handlers that point into the copied tree point into the copy. The
  // copy goes last under `parent`; one of an inactive sample is inactive until somebody shows it.
  Object& Clone(Object& parent) const;
  std::unique_ptr<Object> CloneDetached() const;

  // The object is gone at once for everybody; the memory follows at the end of the frame.
  void Destroy();

 private:
  friend class Component;
  friend class Transform;
  friend class World;

  explicit Object(std::string name);
  template <class T>
  void CollectBelow(Inactive inactive, std::vector<T*>& found) const {
    if (inactive == Inactive::Skip && !active_self_) return;
    for (const auto& component : components_) {
      if (component->IsDestroyed()) continue;
      if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
    }
    for (const auto& child : children_) child->CollectBelow(inactive, found);
  }
  std::unique_ptr<Object> CopyTree(Copies& copies) const;
  void CopyFields(const Object& sample, const Copies& copies);
  std::unique_ptr<Object> Release(const Object& child);
  void RefreshActive();
  void EndTree();
  void NoteChildren();  // tells those who keep lists of what is in the tree

  std::string name_;
  Object* parent_ = nullptr;
  std::vector<std::unique_ptr<Object>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  Transform transform_{*this};
  int layer_ = 0;
  uint32_t children_revision_ = 0;
  bool active_self_ = true;
  bool active_ = false;
  bool live_root_ = false;  // a scene's root
  bool ending_ = false;     // it goes, with all below
};
