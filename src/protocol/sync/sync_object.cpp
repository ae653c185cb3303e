/*
 * Keeps the version, the sync marks and the lifetime of synced objects. Holders are counted on the
 * outermost object, so holding a part keeps its whole alive.
 */
#include "protocol/sync/sync_object.h"

#include "platform/core/log.h"

void SyncedNetObjectData::Clean() {
  IsSynced = false;
}

void SyncedNetStructData::Clean() {
  SyncedNetObjectData::Clean();
  Keys.Clear();
}

void SyncedNetTableData::Clean() {
  SyncedNetObjectData::Clean();
  Keys.Clear();
}

SyncClientObject::~SyncClientObject() {
  if (holders_ != 0) logging::Error("Sync", "an object is gone, but somebody still keeps it");
}

void SyncClientObject::Sync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  // Raised first, so OnSync already runs under the new version.
  ++version_;
  OnSync(data, tracker);
}

void SyncClientObject::Reset() {
  version_ = 0;
  OnReset();
}

std::unique_ptr<SyncedNetObjectData> SyncClientObject::CreateTrackedData() const {
  return std::make_unique<SyncedNetObjectData>();
}

// Does nothing without a tracker or for an object that it doesn't track.
void SyncClientObject::MarkSynced(ISyncedNetObjectTracker* tracker) const {
  if (tracker == nullptr) return;
  if (SyncedNetObjectData* data = tracker->FindTrackedData(*this)) data->IsSynced = true;
}

// Climbs the owners up to the object that has none.
const SyncClientObject& SyncClientObject::Whole() const {
  const SyncClientObject* object = this;
  while (object->owner_ != nullptr) object = object->owner_;
  return *object;
}

void SharedBase::Release() {
  const SyncClientObject& whole = object_->Whole();
  // The last holder deletes the whole only if it is on the heap; elsewhere the count just falls to
  // 0.
  if (--whole.holders_ == 0 && whole.on_heap_) delete &whole;
}
