#pragma once

#include <span>
#include <string>
#include <vector>

#include "platform/core/ordered_map.h"
#include "protocol/sync/sync_object.h"

// Synchronised texts, and lists and maps of numbers.

// No text and an empty one are the same on the wire, and here.
class SyncString : public SyncClientObject {
 public:
  const std::string& Value() const { return value_; }
  void Rewrite(std::string (*rewritten)(std::string)) { value_ = rewritten(std::move(value_)); }

  void Copy(const SyncClientObject& sourceObject) override;

 protected:
  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
  void OnReset() override { value_.clear(); }

 private:
  std::string value_;
};

// Each sync replaces the whole list.
template <class T>
class SyncArrayPrimitive : public SyncClientObject {
  static_assert(std::is_same_v<T, int32_t> || std::is_same_v<T, int64_t>);

 public:
  using value_type = T;
  using const_iterator = typename std::vector<T>::const_iterator;

  size_t Size() const { return values_.size(); }
  size_t size() const { return values_.size(); }
  bool empty() const { return values_.empty(); }
  T operator[](size_t index) const {
    if (index >= values_.size()) FailOutside(index);
    return values_[index];
  }
  bool Contains(T item) const;
  const std::vector<T>& Values() const { return values_; }
  std::vector<T> CopyValues() const { return values_; }
  const_iterator begin() const { return values_.begin(); }
  const_iterator end() const { return values_.end(); }

  void Copy(const SyncClientObject& sourceObject) override;

 protected:
  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
  void OnReset() override { values_.clear(); }

 private:
  [[noreturn]] void FailOutside(size_t index) const;

  std::vector<T> values_;
};

extern template class SyncArrayPrimitive<int32_t>;
extern template class SyncArrayPrimitive<int64_t>;

// From int to int. Each sync sets the keys it names; only a reset removes any.
class SyncIntMap : public SyncClientObject {
 public:
  int32_t operator[](int32_t key) const;  // an error when the key is missing
  bool ContainsKey(int32_t key) const { return values_.Find(key) != nullptr; }
  bool TryGetValue(int32_t key, int32_t& value) const;
  int32_t ValueOr(int32_t key, int32_t otherwise) const;
  size_t Count() const { return values_.size(); }
  bool empty() const { return values_.empty(); }
  std::vector<int32_t> Keys() const;
  OrderedMap<int32_t> CopyValues() const { return values_; }
  auto begin() const { return values_.begin(); }  // entries with `key` and `value`
  auto end() const { return values_.end(); }

  void Copy(const SyncClientObject& sourceObject) override;

 protected:
  void OnReset() override { values_.Clear(); }

  OrderedMap<int32_t> values_;
};

// Sent as a map.
class SyncMapPrimitive : public SyncIntMap {
 protected:
  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
};

// Sent as a list: key, value, key, value.
class SyncMapArrayPrimitive : public SyncIntMap {
 protected:
  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
};
