/*
 * Hands out copies of a sample and takes them back switched off. Get prefers a stored copy and
 * clones the sample only when none is left; Store makes a copy available again.
 */
#pragma once

#include <deque>

#include "platform/core/object.h"

// Copies of a sample that are used again, the first one stored first. Nothing is ever destroyed.
template <class T>
class ObjectPool {
 public:
  ObjectPool() = default;
  explicit ObjectPool(T& sample) : sample_(&sample) {}

  T& Get() {
    // A stored copy may have been destroyed elsewhere; its Ref is then empty and is passed over.
    while (!stored_.empty()) {
      const Ref<T> kept = stored_.front();
      stored_.pop_front();
      if (kept) return Shown(*kept);
    }
    // From here on a sample is needed, and it must have a parent, under which the clone is put.
    Object& sample = ObjectOf(*sample_);
    return Shown(*Of(sample.Clone(*sample.Parent())));
  }

  void Store(T& used) {
    ObjectOf(used).SetActive(false);
    // A copy stored twice would later be handed to two users at once.
    for (const Ref<T>& kept : stored_) {
      if (kept == &used) return;
    }
    stored_.push_back(&used);
  }

  size_t Count() const { return stored_.size(); }

 private:
  static Object& ObjectOf(T& part) {
    if constexpr (std::is_same_v<T, Object>) {
      return part;
    } else {
      return part.GetObject();
    }
  }
  static T* Of(Object& object) {
    if constexpr (std::is_same_v<T, Object>) {
      return &object;
    } else {
      return object.Get<T>();
    }
  }
  static T& Shown(T& part) {
    ObjectOf(part).SetActive(true);
    return part;
  }

  Ref<T> sample_;
  std::deque<Ref<T>> stored_;
};
