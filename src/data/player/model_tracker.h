#pragma once

#include <memory>
#include <unordered_map>

#include "protocol/sync/sync_object.h"

// Tells screens which of the server's objects have changed: once for each message, after all of it
// has been applied. Only objects that somebody listens to are tracked.
class ModelTracker : public ISyncedNetObjectTracker {
 public:
  using Listener = std::function<void(const SyncClientObject&, const SyncedNetObjectData&)>;

  // The subscription ends with `owner`, normally the screen.
  ListenerId SubscribeTrackingListener(const SyncClientObject& syncObject, const Watched* owner,
                                       Listener listener);
  void UnsubscribeAllOf(const Watched* owner);

  SyncedNetObjectData* FindTrackedData(const SyncClientObject& syncObject) override;
  // Listeners may subscribe, end subscriptions, and merge and publish more.
  void PublishTrackedData();

  size_t TrackedCount();

 private:
  struct Tracked {
    SharedBase object;  // lives as long as somebody waits for news of it
    std::unique_ptr<SyncedNetObjectData> data;
  };
  void ForgetUnheard();

  std::unordered_map<const SyncClientObject*, Tracked> tracked_;
  std::vector<const SyncClientObject*> changed_;  // kept for its memory
  int rounds_ = 0;  // of publishing that are under way, one inside the other
};
