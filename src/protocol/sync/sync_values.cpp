/*
 * Each kind of value here takes over a decoded wire value in OnSync. Texts and lists are replaced
 * as a whole, while maps are merged key by key. Lists and maps call MarkSynced as their last step,
 * after the new content is in place, so data that is passed over or fails marks nothing.
 */
#include "protocol/sync/sync_values.h"

#include <fmt/format.h>

#include <algorithm>

void SyncString::OnSync(const wire::Value& data, ISyncedNetObjectTracker*) {
  // Anything that is not a text empties the string. The tracker is not told; a change shows in the
  // version and in the key noted by the model.
  value_ = data.IsText() ? data.Text() : std::string();
}

void SyncString::Copy(const SyncClientObject& sourceObject) {
  value_ = static_cast<const SyncString&>(sourceObject).value_;
}

template <class T>
void SyncArrayPrimitive<T>::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  values_.clear();
  if (data.IsNone()) return;  // listeners of the list itself hear nothing of its end
  data.AppendTo(values_);
  MarkSynced(tracker);
}

template <class T>
void SyncArrayPrimitive<T>::Copy(const SyncClientObject& sourceObject) {
  values_ = static_cast<const SyncArrayPrimitive&>(sourceObject).values_;
}

template <class T>
bool SyncArrayPrimitive<T>::Contains(T item) const {
  return std::find(values_.begin(), values_.end(), item) != values_.end();
}

template <class T>
void SyncArrayPrimitive<T>::FailOutside(size_t index) const {
  throw std::out_of_range(fmt::format("element {} of a list of {}", index, values_.size()));
}

// The header declares these two as extern, so their member code has to be produced here.
template class SyncArrayPrimitive<int32_t>;
template class SyncArrayPrimitive<int64_t>;

int32_t SyncIntMap::operator[](int32_t key) const {
  const int32_t* value = values_.Find(key);
  if (value == nullptr) throw std::out_of_range(fmt::format("no key {} in a map", key));
  return *value;
}

bool SyncIntMap::TryGetValue(int32_t key, int32_t& value) const {
  const int32_t* found = values_.Find(key);
  // `value` is left as it was when the key is missing.
  if (found != nullptr) value = *found;
  return found != nullptr;
}

int32_t SyncIntMap::ValueOr(int32_t key, int32_t otherwise) const {
  const int32_t* found = values_.Find(key);
  return found != nullptr ? *found : otherwise;
}

std::vector<int32_t> SyncIntMap::Keys() const {
  std::vector<int32_t> keys;
  for (const auto& entry : values_) keys.push_back(entry.key);
  return keys;
}

void SyncIntMap::Copy(const SyncClientObject& sourceObject) {
  values_ = static_cast<const SyncIntMap&>(sourceObject).values_;
}

void SyncMapPrimitive::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  // Data of another kind, none included, leaves the old entries in place.
  if (!data.IsIntMap()) return;
  for (const auto& [key, value] : data.GetEntries()) values_[key] = value.Int();
  MarkSynced(tracker);
}

void SyncMapArrayPrimitive::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  if (!data.IsIntArray()) return;
  int32_t key = 0;
  bool paired = true;
  for (const wire::Value& value : data.GetElements()) {
    if (!paired) {
      values_[key] = value.Int();
    } else {
      key = value.Int();
    }
    paired = !paired;
  }
  // An odd count shows only at the end. From 1, 10, 2 the pair 1 to 10 is already set when the key
  // 2 raises the error, and MarkSynced is not reached.
  if (!paired) throw SyncError(fmt::format("the key {} has no value", key));
  MarkSynced(tracker);
}
