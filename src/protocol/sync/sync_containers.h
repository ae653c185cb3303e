#pragma once

#include <iterator>
#include <memory>
#include <vector>

#include "platform/core/ordered_map.h"
#include "protocol/sync/sync_values.h"

// Synchronised lists and maps of objects. What they hold is shared: a screen may keep an element
// that the server has removed, as a Shared<const T>.

using SyncMaker = SharedBase (*)();

template <class T>
SharedBase MakeSynced() {
  return Shared<T>::Make();
}

// What the lists have in common whatever they hold. Use SyncArrayObject.
class SyncObjectList : public SyncClientObject {
 public:
  size_t Length() const { return values_.size(); }
  size_t size() const { return values_.size(); }
  bool empty() const { return values_.empty(); }
  const SyncClientObject& Object(size_t index) const { return *At(index).Object(); }

  void Copy(const SyncClientObject& sourceObject) override;

 protected:
  explicit SyncObjectList(SyncMaker make) : make_(make) {}
  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
  void OnReset() override { values_.clear(); }
  const SharedBase& At(size_t index) const;

  std::vector<SharedBase> values_;

 private:
  SyncMaker make_;
};

// Each sync replaces the list element by element, reusing the elements that are there.
template <class T>
class SyncArrayObject : public SyncObjectList {
 public:
  SyncArrayObject() : SyncObjectList(MakeSynced<T>) {}

  class Iterator {
   public:
    using value_type = T;
    using difference_type = std::ptrdiff_t;
    Iterator() = default;
    explicit Iterator(const SharedBase* at) : at_(at) {}
    const T& operator*() const { return static_cast<const T&>(*at_->Object()); }
    const T* operator->() const { return &**this; }
    Iterator& operator++() { return ++at_, *this; }
    Iterator operator++(int) { return Iterator(at_++); }
    bool operator==(const Iterator&) const = default;

   private:
    const SharedBase* at_ = nullptr;
  };
  using value_type = T;
  using const_iterator = Iterator;

  const T& operator[](size_t index) const { return static_cast<const T&>(*At(index).Object()); }
  Iterator begin() const { return Iterator(values_.data()); }
  Iterator end() const { return Iterator(values_.data() + values_.size()); }

  // The first element that fits, or none.
  template <class Match>
  const T* Find(Match&& match) const {
    for (const T& element : *this) {
      if (match(element)) return &element;
    }
    return nullptr;
  }
  std::vector<Shared<const T>> CopyValues() const {
    std::vector<Shared<const T>> copy;
    for (const T& element : *this) copy.emplace_back(element);
    return copy;
  }
};

// What the maps have in common. Use SyncMapObject.
class SyncObjectMap : public SyncClientObject {
 public:
  size_t Count() const { return values_.size(); }
  size_t size() const { return values_.size(); }
  bool empty() const { return values_.empty(); }
  bool ContainsKey(int32_t key) const { return values_.Find(key) != nullptr; }
  std::vector<int32_t> Keys() const;
  const SyncClientObject& Object(int32_t key) const { return At(key); }

  void Copy(const SyncClientObject& sourceObject) override;

 protected:
  explicit SyncObjectMap(SyncMaker make) : make_(make) {}
  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
  void OnReset() override { values_.Clear(); }
  const SyncClientObject& At(int32_t key) const;
  void AddNew(int32_t key, SharedBase value);

  OrderedMap<SharedBase> values_;

 private:
  SyncMaker make_;
};

// From int to T. Each sync names the keys that change: with data for the element, which keeps what
// the data don't name, or without, which removes the key.
template <class T>
class SyncMapObject : public SyncObjectMap {
 public:
  SyncMapObject() : SyncObjectMap(MakeSynced<T>) {}

  struct Entry {
    int32_t key;
    const T& value;
  };
  class Iterator {
   public:
    using value_type = Entry;
    using difference_type = std::ptrdiff_t;
    Iterator() = default;
    explicit Iterator(OrderedMap<SharedBase>::const_iterator at) : at_(at) {}
    Entry operator*() const { return {at_->key, static_cast<const T&>(*at_->value.Object())}; }
    Iterator& operator++() { return ++at_, *this; }
    Iterator operator++(int) { return Iterator(at_++); }
    bool operator==(const Iterator&) const = default;

   private:
    OrderedMap<SharedBase>::const_iterator at_;
  };
  using value_type = Entry;
  using const_iterator = Iterator;

  // An error when the key is missing.
  const T& operator[](int32_t key) const { return static_cast<const T&>(At(key)); }
  // None when it is.
  const T* Find(int32_t key) const {
    const SharedBase* found = values_.Find(key);
    return found ? static_cast<const T*>(found->Object()) : nullptr;
  }
  Iterator begin() const { return Iterator(values_.begin()); }  // entries with `key` and `value`
  Iterator end() const { return Iterator(values_.end()); }
  std::vector<Shared<const T>> Values() const {
    std::vector<Shared<const T>> values;
    for (const auto& [key, value] : *this) values.emplace_back(value);
    return values;
  }

  // To put a typed view where the server's data shall arrive.
  void Add(int32_t key, const Shared<T>& value) { AddNew(key, value); }
  void Replace(int32_t key, const Shared<T>& value) { values_[key] = value; }
};
