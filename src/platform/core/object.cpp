/*
 * Keeps the tree of objects, in which a parent owns its children and activity flows from a live
 * root downwards. Adopt and Release are the two ends of each move; after a move or a switch,
 * RefreshActive works out the new state and passes it to components, then children. Destroy ends a
 * whole subtree with EndTree before it leaves its parent. Cloning builds a detached tree, fills
 * its fields and only then lets a parent adopt it.
 */
#include "platform/core/object.h"

#include "platform/core/world.h"

Object::Object(std::string name) : name_(std::move(name)) {
  if (World::Exists()) ++World::Instance().object_count_;
}

Object::~Object() {
  if (World::Exists()) --World::Instance().object_count_;
  // Also reached by trees that were dropped without EndTree, such as a detached one that nobody
  // adopted.
  Die();
}

std::unique_ptr<Object> Object::Detached(std::string name) {
  return std::unique_ptr<Object>(new Object(std::move(name)));
}

Object& Object::Create(std::string name, Object& parent) {
  return parent.Adopt(Detached(std::move(name)));
}

Object* Object::Child(size_t index) const {
  return index < children_.size() ? children_[index].get() : nullptr;
}

Object* Object::FindChild(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  for (const auto& child : children_) {
    if (child->name_ != first) continue;
    if (slash == std::string_view::npos) return child.get();
    // Siblings may share a name. If the rest of the path isn't below this one, the next of that
    // name is tried.
    if (Object* found = child->FindChild(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

// Goes depth first, so a match deep in the first child comes before the second child itself. Skip
// goes by each child's own flag and leaves out all below it; this also works in a detached tree,
// where nothing is active.
Object* Object::FindBelow(std::string_view name, Inactive inactive) const {
  for (const auto& child : children_) {
    if (inactive == Inactive::Skip && !child->active_self_) continue;
    if (child->name_ == name) return child.get();
    if (Object* found = child->FindBelow(name, inactive)) return found;
  }
  return nullptr;
}

bool Object::IsBelow(const Object& other) const {
  for (const Object* at = parent_; at != nullptr; at = at->parent_) {
    if (at == &other) return true;
  }
  return false;
}

int Object::SiblingIndex() const {
  if (parent_ == nullptr) return 0;
  for (size_t i = 0; i < parent_->children_.size(); ++i) {
    if (parent_->children_[i].get() == this) return static_cast<int>(i);
  }
  return 0;
}

void Object::SetSiblingIndex(int index) {
  if (parent_ == nullptr) return;
  auto& siblings = parent_->children_;
  const int last = static_cast<int>(siblings.size()) - 1;
  const int from = SiblingIndex();
  const int to = index < 0 || index > last ? last : index;
  const auto begin = siblings.begin();
  if (from == to) return;
  parent_->NoteChildren();
  // Moves one object and keeps the order of the others. In A B C D, from 0 to 2 gives B C A D;
  // from 3 to 1 gives A D B C.
  if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
  if (to < from) std::rotate(begin + to, begin + from, begin + from + 1);
}

// Hands over ownership without calling any step. `active_` keeps its old value, so a move between
// two active parents disables and enables nothing: RefreshActive in Adopt finds no difference.
std::unique_ptr<Object> Object::Release(const Object& child) {
  const auto at = std::find_if(children_.begin(), children_.end(),
                               [&](const auto& own) { return own.get() == &child; });
  if (at == children_.end()) return nullptr;
  std::unique_ptr<Object> released = std::move(*at);
  children_.erase(at);
  released->parent_ = nullptr;
  NoteChildren();
  return released;
}

// The own number counts in detached trees, too; the world's counts only for changes under an
// active object.
void Object::NoteChildren() {
  ++children_revision_;
  if (active_) ++World::Instance().tree_revision_;
}

Object& Object::Adopt(std::unique_ptr<Object> child) {
  Object& adopted = *child;
  // The parent must be set before RefreshActive, which reads its state.
  adopted.parent_ = this;
  children_.push_back(std::move(child));
  NoteChildren();
  adopted.transform_.Touch();
  if (ending_) {
    adopted.EndTree();  // too late: it goes along
  } else {
    adopted.RefreshActive();
  }
  return adopted;
}

void Object::SetParent(Object& parent, Keep keep) {
  // Moving under itself or its own descendant would close a loop. Without a parent there is nobody
  // to release it; such an object enters a tree through Adopt.
  if (ending_ || &parent == this || parent.IsBelow(*this) || parent_ == nullptr) return;
  // Taken before the move, because the new parent changes what the local place means.
  const Vec2 place = transform_.WorldPosition();
  if (parent_ == &parent) {
    SetSiblingIndex(-1);
    return;
  }
  parent.Adopt(parent_->Release(*this));
  if (keep == Keep::WorldPlace) transform_.SetWorldPosition(place);
}

void Object::SetActive(bool active) {
  if (active_self_ == active || IsDestroyed()) return;
  active_self_ = active;
  // The parent's lists change even if the object stays inactive because of something above it.
  if (parent_ != nullptr) parent_->NoteChildren();
  RefreshActive();
}

void Object::RefreshActive() {
  if (IsDestroyed()) return;
  // A detached tree has no live root above it, so this is false throughout and none of its steps
  // run.
  const bool active = active_self_ && (live_root_ || (parent_ != nullptr && parent_->active_));
  if (active == active_) return;
  active_ = active;
  if (!active) World::Instance().Tasks().StopAllOf(*this);

  // A step may add, remove or destroy: go over handles, and stop when the state has turned again.
  const Ref<Object> self = this;
  std::vector<Ref<Component>> components;
  components.reserve(components_.size());
  for (const auto& component : components_) components.emplace_back(component.get());
  for (const Ref<Component>& component : components) {
    if (component) component->Refresh();
    // When the state has turned, a nested call has already walked the lists with the newer one;
    // going on would repeat stale work.
    if (!self || active_ != active) return;
  }
  std::vector<Ref<Object>> children;
  children.reserve(children_.size());
  for (const auto& child : children_) children.emplace_back(child.get());
  for (const Ref<Object>& child : children) {
    if (child) child->RefreshActive();
    if (!self || active_ != active) return;
  }
}

void Object::SetLayer(int layer, bool with_children) {
  if (layer_ != layer) NoteChildren();
  layer_ = layer;
  if (!with_children) return;
  for (const auto& child : children_) child->SetLayer(layer, true);
}

Component& Object::Add(const Kind& kind) {
  std::unique_ptr<Component> made = kind.make();
  Component& component = *made;
  // Object and kind must be set before Refresh, as OnCreated may run in it and use both. In an
  // inactive object the steps wait until it becomes active.
  component.object_ = this;
  component.kind_ = &kind;
  components_.push_back(std::move(made));
  component.Refresh();
  return component;
}

// First pass of a clone: makes the objects and components and notes each pair in `copies`. The
// copy is detached, so Add runs no steps.
std::unique_ptr<Object> Object::CopyTree(Copies& copies) const {
  auto copy = Detached(name_);
  copies.Add(*this, *copy);
  copy->transform_.CopyFrom(transform_);
  copy->layer_ = layer_;
  copy->active_self_ = active_self_;
  for (const auto& component : components_) {
    if (component->IsDestroyed()) continue;
    Component& made = copy->Add(*component->kind_);
    made.enabled_ = component->enabled_;
    copies.Add(*component, made);
  }
  copy->children_.reserve(children_.size());
  for (const auto& child : children_) {
    auto child_copy = child->CopyTree(copies);
    child_copy->parent_ = copy.get();
    copy->children_.push_back(std::move(child_copy));
  }
  return copy;
}

void Object::CopyFields(const Object& sample, const Copies& copies) {
  // Counts only living components, as CopyTree skipped the others. If B of A, B, C is destroyed,
  // the copy has A, C, and C is found at 1.
  size_t own = 0;
  for (const auto& component : sample.components_) {
    if (component->IsDestroyed()) continue;
    Component& copy = *components_[own++];
    if (Kind::copy_bound != nullptr) Kind::copy_bound(copy, *component, copies);
    copy.CopyFrom(*component, copies);
  }
  for (size_t i = 0; i < sample.children_.size(); ++i) {
    children_[i]->CopyFields(*sample.children_[i], copies);
  }
}

std::unique_ptr<Object> Object::CloneDetached() const {
  Copies copies;
  std::unique_ptr<Object> copy = CopyTree(copies);
  // Needs the finished tree: a field may refer to an object that comes later in it.
  copy->CopyFields(*this, copies);
  return copy;
}

Object& Object::Clone(Object& parent) const {
  return parent.Adopt(CloneDetached());
}

void Object::EndTree() {
  if (std::exchange(ending_, true)) return;
  // Components and children stay in place until the memory goes; their steps may look around.
  for (size_t i = 0; i < children_.size(); ++i) children_[i]->EndTree();
  // Walks by index with the size read anew, since a step may add components; those are ended as
  // well.
  for (size_t i = 0; i < components_.size(); ++i) components_[i]->End();
  active_ = false;
  // Comes after the steps, so that a task started by one of them is stopped, too. With `active_`
  // already false, StartTask accepts no more.
  World::Instance().Tasks().StopAllOf(*this);
  Die();
}

void Object::Destroy() {
  if (ending_) return;
  EndTree();
  // Checked after EndTree, whose steps may have ended the parent. A parent that is ending still
  // walks its children by index, so this one stays in place and goes with it.
  if (parent_ == nullptr || parent_->ending_) return;
  World::Instance().destroyed_objects_.push_back(parent_->Release(*this));
}
