/*
 * Keeps, by object address, the listeners of each tracked object and the record of what has
 * changed in it. Merging code finds the record with FindTrackedData, and PublishTrackedData then
 * tells the listeners and cleans it.
 */
#include "data/player/model_tracker.h"

ListenerId ModelTracker::SubscribeTrackingListener(const SyncClientObject& syncObject,
                                                   const Watched* owner, Listener listener) {
  Tracked& tracked = tracked_[&syncObject];
  if (!tracked.data) {
    tracked.object = SharedBase(&syncObject);
    tracked.data = syncObject.CreateTrackedData();
  }
  return tracked.data->Listeners.Add(owner, std::move(listener));
}

void ModelTracker::UnsubscribeAllOf(const Watched* owner) {
  for (auto& [object, tracked] : tracked_) tracked.data->Listeners.RemoveAllOf(owner);
}

SyncedNetObjectData* ModelTracker::FindTrackedData(const SyncClientObject& syncObject) {
  const auto found = tracked_.find(&syncObject);
  return found == tracked_.end() ? nullptr : found->second.data.get();
}

void ModelTracker::PublishTrackedData() {
  // Taking the buffer out gives a round started by a listener a list of its own.
  std::vector<const SyncClientObject*> changed = std::move(changed_);
  changed.clear();
  for (const auto& [object, tracked] : tracked_) {
    if (tracked.data->IsSynced) changed.push_back(object);
  }
  ++rounds_;
  for (const SyncClientObject* object : changed) {
    // The entry is still there: ForgetUnheard erases nothing while rounds_ is above 0.
    SyncedNetObjectData& data = *tracked_.find(object)->second.data;
    if (!data.IsSynced) continue;  // a listener merged more, and its round has told of this one
    // Lowered before the call, so that a flag raised again by a listener shows below, and Clean
    // leaves the new changes alone.
    data.IsSynced = false;
    data.Listeners(*object, data);
    if (!data.IsSynced) data.Clean();
  }
  --rounds_;
  changed_ = std::move(changed);
  ForgetUnheard();
}

void ModelTracker::ForgetUnheard() {
  if (rounds_ > 0) return;
  std::erase_if(tracked_,
                [](const auto& entry) { return !entry.second.data->Listeners.HasListeners(); });
}

size_t ModelTracker::TrackedCount() {
  ForgetUnheard();
  return tracked_.size();
}
