#pragma once

#include <utility>

#include "realm/type.h"

namespace realm {

// A struct that lies apart from its owner, and is copied with him: only who looks into it needs its
// header.
template <class T>
class Part {
 public:
  Part() : object_(TypeOf<T>().create()) {}
  Part(const Part& other) : Part() { *this = other; }
  ~Part() { TypeOf<T>().destroy(object_); }
  Part& operator=(const Part& other) {
    TypeOf<T>().assign(object_, other.object_);
    return *this;
  }

  T* operator->() { return static_cast<T*>(object_); }
  const T* operator->() const { return static_cast<const T*>(object_); }
  T& operator*() { return *operator->(); }
  const T& operator*() const { return *operator->(); }

 private:
  void* const object_;
};

}  // namespace realm
