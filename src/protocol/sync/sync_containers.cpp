/*
 * Does the work that synced lists and maps share whatever their element type: taking in data, deep
 * copies and checked access. A list takes its length from the data and refills its elements, while
 * a map changes just the keys that the data name. Missing elements come from make_, which the
 * typed templates supply, and are synced without the tracker; elements already present receive it.
 */
#include "protocol/sync/sync_containers.h"

#include <fmt/format.h>

namespace {

// Object() gives a const view, but syncing and copying have to write to the element.
SyncClientObject& Element(const SharedBase& value) {
  return const_cast<SyncClientObject&>(*value.Object());
}

// Fills a fresh object, so that the two containers don't share the element.
SharedBase DeepCopy(const SharedBase& source, SyncMaker make) {
  SharedBase copy = make();
  Element(copy).Copy(*source.Object());
  return copy;
}

}  // namespace

const SharedBase& SyncObjectList::At(size_t index) const {
  if (index < values_.size()) return values_[index];
  throw std::out_of_range(fmt::format("element {} of a list of {}", index, values_.size()));
}

void SyncObjectList::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  if (data.IsNone()) {
    values_.clear();
    MarkSynced(tracker);
    return;
  }
  if (!data.IsTextArray() && !data.IsBlockArray()) {
    throw SyncError("<color=red>[SyncArrayObject] - OnSync: data is NULL!!</color>");
  }
  const size_t count = static_cast<size_t>(data.Count());
  if (values_.size() > count) values_.resize(count);
  size_t index = 0;
  for (const wire::Value& value : data.GetElements()) {
    // With 2 elements and 3 values, the first two are reset and filled in place and the third is
    // made. This must be asked before push_back, after which it would be true for the new element
    // as well. The reset keeps old values from staying where the new data leave a field out.
    const bool known = index < values_.size();
    if (known) {
      Element(values_[index]).Reset();
    } else {
      values_.push_back(make_());
    }
    SyncClientObject& element = Element(values_[index++]);
    // An element without data is one whose fields all have their first values.
    if (value.IsNone()) {
      element.SyncNothing();
    } else {
      element.Sync(value, known ? tracker : nullptr);
    }
  }
  MarkSynced(tracker);
}

void SyncObjectList::Copy(const SyncClientObject& sourceObject) {
  // Adds to what the list already holds; nothing is cleared first.
  for (const SharedBase& value : static_cast<const SyncObjectList&>(sourceObject).values_) {
    values_.push_back(DeepCopy(value, make_));
  }
}

const SyncClientObject& SyncObjectMap::At(int32_t key) const {
  if (const SharedBase* found = values_.Find(key)) return *found->Object();
  throw std::out_of_range(fmt::format("no key {} in a map", key));
}

std::vector<int32_t> SyncObjectMap::Keys() const {
  std::vector<int32_t> keys;
  for (const auto& entry : values_) keys.push_back(entry.key);
  return keys;
}

void SyncObjectMap::AddNew(int32_t key, SharedBase value) {
  // Refuses to displace an element that is already there; SyncMapObject::Replace is the way to do
  // that.
  if (ContainsKey(key)) {
    throw std::invalid_argument("An element with the same key already exists!");
  }
  values_.Add(key, std::move(value));
}

void SyncObjectMap::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  if (data.IsMap()) {
    for (const auto& [key, value] : data.GetEntries()) {
      if (value.IsNone()) {
        values_.Erase(key);
      } else if (const SharedBase* known = values_.Find(key)) {
        // No reset here, unlike in a list: fields that the data leave out keep their values.
        Element(*known).Sync(value, tracker);
      } else {
        Element(values_.Add(key, make_())).Sync(value, nullptr);
      }
    }
  } else {
    // Data that aren't a map, none included, empty the whole map.
    values_.Clear();
  }
  MarkSynced(tracker);
}

void SyncObjectMap::Copy(const SyncClientObject& sourceObject) {
  for (const auto& [key, value] : static_cast<const SyncObjectMap&>(sourceObject).values_) {
    values_.Add(key, DeepCopy(value, make_));
  }
}
