#pragma once

#include <bitset>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <type_traits>

#include "platform/core/event.h"
#include "protocol/wire/values.h"

// The client's copies of the server's objects. Only the server changes them: it sends what changed,
// Sync applies it, and Version tells that something came. Main thread only.

class SyncClientObject;

// Which fields of an object changed, by wire key.
class SyncedKeys {
 public:
  void Add(int32_t key) { keys_.set(static_cast<uint8_t>(key)); }
  bool Contains(int32_t key) const { return key >= 0 && key < 256 && keys_[key]; }
  size_t Count() const { return keys_.count(); }
  void Clear() { keys_.reset(); }

 private:
  std::bitset<256> keys_;
};

// What a tracker keeps for an object that somebody listens to. The kinds below add which keys
// changed: of a model its wire keys, of a block of numbers their indexes.
class SyncedNetObjectData {
 public:
  virtual ~SyncedNetObjectData() = default;
  virtual void Clean();  // once its listeners have heard

  bool IsSynced = false;
  Event<const SyncClientObject&, const SyncedNetObjectData&> Listeners;
};

class SyncedNetStructData : public SyncedNetObjectData {
 public:
  void Clean() override;
  SyncedKeys Keys;
};

class SyncedNetTableData : public SyncedNetObjectData {
 public:
  void Clean() override;
  SyncedKeys Keys;
};

class ISyncedNetObjectTracker {
 public:
  virtual ~ISyncedNetObjectTracker() = default;
  virtual SyncedNetObjectData* FindTrackedData(const SyncClientObject& syncObject) = 0;
};

// Data that does not fit the object it was sent for. What came before it has been applied.
class SyncError : public std::runtime_error {
  using runtime_error::runtime_error;
};

class SyncClientObject {
 public:
  SyncClientObject() = default;
  SyncClientObject(const SyncClientObject&) = delete;
  SyncClientObject& operator=(const SyncClientObject&) = delete;
  virtual ~SyncClientObject();

  // The number of syncs since the object was made or reset: 0 means that nothing came.
  int32_t Version() const { return version_; }

  // Applies what the server sent for this object. `tracker` may be none.
  void Sync(const wire::Value& data, ISyncedNetObjectTracker* tracker);
  // The server sent it, and all its fields are at their first values.
  void SyncNothing() { ++version_; }
  void Reset();

  virtual std::unique_ptr<SyncedNetObjectData> CreateTrackedData() const;
  // Takes over the content of an object of the same class. This one must be new.
  virtual void Copy(const SyncClientObject& sourceObject) = 0;

 protected:
  virtual void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) = 0;
  virtual void OnReset() = 0;

  void MarkSynced(ISyncedNetObjectTracker* tracker) const;

 private:
  friend class SharedBase;
  friend class SyncTable;

  const SyncClientObject& Whole() const;

  const SyncClientObject* owner_ = nullptr;  // the object this one is a part of
  int32_t version_ = 0;
  mutable int32_t holders_ = 0;
  bool on_heap_ = false;  // goes with its last holder
};

// Keeps a synchronised object alive. A part of a model, such as a hero's weapon, keeps the whole
// model. To keep an object that a function was given: Shared<const models::Hero> kept(hero);
class SharedBase {
 public:
  SharedBase() = default;
  explicit SharedBase(const SyncClientObject* object) : object_(object) { Hold(); }
  SharedBase(const SharedBase& other) : object_(other.object_) { Hold(); }
  SharedBase(SharedBase&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  SharedBase& operator=(SharedBase other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }
  ~SharedBase() {
    if (object_ != nullptr) Release();
  }

  const SyncClientObject* Object() const { return object_; }
  explicit operator bool() const { return object_ != nullptr; }
  bool operator==(const SharedBase&) const = default;

 protected:
  static void OwnedByHolders(SyncClientObject& object) { object.on_heap_ = true; }

 private:
  void Hold() const {
    if (object_ != nullptr) ++object_->Whole().holders_;
  }
  void Release();

  const SyncClientObject* object_ = nullptr;
};

template <class T>
class Shared : public SharedBase {
 public:
  Shared() = default;
  Shared(std::nullptr_t) {}
  explicit Shared(T& object) : SharedBase(&object) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Shared(const Shared<U>& other) : SharedBase(other) {}

  static Shared Make() {
    auto* object = new std::remove_const_t<T>;
    OwnedByHolders(*object);
    return Shared(*object);
  }

  T* Get() const { return static_cast<T*>(const_cast<SyncClientObject*>(Object())); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (Object() == nullptr) throw std::logic_error("used an object that is none");
    return *Get();
  }
};
