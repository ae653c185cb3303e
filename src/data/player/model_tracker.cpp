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

void ModelTracker::UnsubscribeTrackingListener(const SyncClientObject& syncObject,
                                               ListenerId listener) {
  const auto found = tracked_.find(&syncObject);
  if (found != tracked_.end()) found->second.data->Listeners.Remove(listener);
}

void ModelTracker::UnsubscribeAllOf(const Watched* owner) {
  for (auto& [object, tracked] : tracked_) tracked.data->Listeners.RemoveAllOf(owner);
}

SyncedNetObjectData* ModelTracker::FindTrackedData(const SyncClientObject& syncObject) {
  const auto found = tracked_.find(&syncObject);
  return found == tracked_.end() ? nullptr : found->second.data.get();
}

void ModelTracker::PublishTrackedData() {
  changed_.clear();
  for (const auto& [object, tracked] : tracked_) {
    if (tracked.data->IsSynced) changed_.push_back(object);
  }
  // Listeners may subscribe and end subscriptions; records stay until the round is over.
  for (const SyncClientObject* object : changed_) {
    SyncedNetObjectData& data = *tracked_.find(object)->second.data;
    data.Listeners(*object, data);
    data.Clean();
  }
  ForgetUnheard();
}

void ModelTracker::ForgetUnheard() {
  std::erase_if(tracked_,
                [](const auto& entry) { return !entry.second.data->Listeners.HasListeners(); });
}

size_t ModelTracker::TrackedCount() {
  ForgetUnheard();
  return tracked_.size();
}
