#pragma once

#include <cstdint>
#include <utility>

template <class T>
class Ref;

// Something that others may outlive. A Ref to it reads as none from the moment it is destroyed,
// even while its memory still waits for the end of the frame. Main thread only.
class Watched {
 public:
  Watched() = default;
  Watched(const Watched&) = delete;
  Watched& operator=(const Watched&) = delete;

  bool IsDestroyed() const { return destroyed_; }

 protected:
  virtual ~Watched() { Die(); }

  // From now on every Ref reads as none.
  void Die() {
    destroyed_ = true;
    if (life_ == nullptr) return;
    life_->target = nullptr;
    Release(std::exchange(life_, nullptr));
  }

 private:
  template <class T>
  friend class Ref;
  friend class RefBase;

  struct Life {
    Watched* target;
    int32_t holders;
  };

  Life* Hold() const {
    if (destroyed_) return nullptr;
    if (life_ == nullptr) life_ = new Life{const_cast<Watched*>(this), 1};
    // The analyzer loses sight of the 1 above.
    // NOLINTNEXTLINE(clang-analyzer-core.uninitialized.Assign)
    ++life_->holders;
    return life_;
  }
  static void Release(Life* life) {
    if (life != nullptr && --life->holders == 0) delete life;
  }

  mutable Life* life_ = nullptr;
  bool destroyed_ = false;
};

// What all handles share, so that tables of fields can fill and copy them without knowing the type.
class RefBase {
 public:
  RefBase() = default;
  explicit RefBase(const Watched* target) : life_(target ? target->Hold() : nullptr) {}
  RefBase(const RefBase& other) : life_(other.life_) {
    if (life_ != nullptr) ++life_->holders;
  }
  RefBase(RefBase&& other) noexcept : life_(std::exchange(other.life_, nullptr)) {}
  RefBase& operator=(RefBase other) noexcept {
    std::swap(life_, other.life_);
    return *this;
  }
  ~RefBase() { Watched::Release(life_); }

  Watched* Target() const { return life_ ? life_->target : nullptr; }
  explicit operator bool() const { return Target() != nullptr; }

 protected:
  // Says which field it is, of which class.
  [[noreturn]] void ThrowUsedNone() const;

 private:
  Watched::Life* life_ = nullptr;
};

// A checked handle: none when nothing was set or when the target has been destroyed. Using none
// throws, which ends the running handler, step or task and is logged there.
template <class T>
class Ref : public RefBase {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : RefBase(target) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : Ref(other.Get()) {}

  T* Get() const { return static_cast<T*>(Target()); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* target = Get();
    if (target == nullptr) ThrowUsedNone();
    return *target;
  }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Target() == b.Target(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return a.Target() == nullptr; }
};
