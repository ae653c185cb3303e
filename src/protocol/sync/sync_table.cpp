/*
 * Applies a server blob to a model. The blob is first split into numbers and objects; the numbers
 * are copied into the model's packed block, and each object goes to the Sync of the part in its
 * slot, which may be a model that does the same one level down. The layout of the class turns wire
 * keys into number indexes and slots, and every loop over parts depends on it. What changed is
 * noted in the tracked data, when the tracker has some for that object.
 */
#include "protocol/sync/sync_table.h"

#include <fmt/format.h>

#include "platform/core/log.h"

namespace {

// Decoders are used again, one for each level of models inside models.
class BorrowedDecode {
 public:
  // Takes the decoder of the current depth and makes one only when a thread first gets that deep.
  // While an outer model loops over the fields in decoder 0, a model inside it fills decoder 1, so
  // the outer fields stay intact.
  BorrowedDecode() {
    if (depth_ == free_.size()) free_.push_back(std::make_unique<SyncDecode>());
    decode_ = free_[depth_++].get();
  }
  // Runs on an exception too, so a failed sync gives its depth back. Borrowing must nest: the last
  // one taken is the first returned.
  ~BorrowedDecode() { --depth_; }
  BorrowedDecode(const BorrowedDecode&) = delete;
  BorrowedDecode& operator=(const BorrowedDecode&) = delete;

  SyncDecode& operator*() const { return *decode_; }

 private:
  // Held by pointer because push_back may move the vector's elements while outer levels still use
  // their decoders.
  static thread_local std::vector<std::unique_ptr<SyncDecode>> free_;
  static thread_local size_t depth_;
  SyncDecode* decode_;
};
thread_local std::vector<std::unique_ptr<SyncDecode>> BorrowedDecode::free_;
thread_local size_t BorrowedDecode::depth_ = 0;

[[noreturn]] void FailWithoutData(const char* name) {
  throw SyncError(fmt::format("<color=red>[{}] - OnSync: data is NULL!!</color>", name));
}

}  // namespace

bool SyncDecode::Decode(wire::BytesView buffer) {
  // The decoder may hold the fields of an earlier blob. Clearing keeps the vectors' memory for the
  // next one.
  primitives_.clear();
  objects_.clear();
  wire::FieldReader reader(buffer);
  wire::Field field;
  try {
    while (reader.Next(field)) {
      // Types 0 to 6 are numbers; what is empty is an object without a value.
      (field.type <= 6 ? primitives_ : objects_).push_back(field);
    }
  } catch (const wire::DecodeError&) {
    return false;
  }
  return true;
}

bool SyncDecode::FillPrimitive(size_t keyIndex, uint8_t* target, size_t size) const {
  const wire::Value& value = primitives_[keyIndex].value;
  // The kind must match the width exactly: an int sent for an 8-byte field is refused, not
  // widened. The block is packed, so memcpy is used, which needs no alignment.
  if (value.IsInt() && size == 4) {
    const int32_t number = value.Int();
    std::memcpy(target, &number, size);
  } else if (value.IsLong() && size == 8) {
    const int64_t number = value.Long();
    std::memcpy(target, &number, size);
  } else if (value.IsBoolean() && size == 1) {
    *target = value.Byte();
  } else {
    return false;
  }
  return true;
}

int32_t SyncStruct::GetSize(int32_t key) const {
  // A negative key becomes a huge index, so the one comparison below refuses it as well.
  const auto index = static_cast<size_t>(key);
  return index < layout_.sizes.size() ? layout_.sizes[index] : 0;
}

int32_t SyncStruct::GetOffset(int32_t key) const {
  const auto index = static_cast<size_t>(key);
  return index < layout_.offsets.size() ? layout_.offsets[index] : -1;
}

bool SyncStruct::SyncKey(int32_t key, size_t keyIndex, const SyncDecode& decode,
                         SyncedNetStructData* trackedData) {
  const auto size = static_cast<size_t>(GetSize(key));
  // The size is tested first: an unknown key has size 0 and offset -1, and that offset must not
  // reach the buffer.
  if (size == 0 || !decode.FillPrimitive(keyIndex, &_flatBuffer[GetOffset(key)], size)) {
    // A table passes no tracked data and logs the failure itself, under the wire key instead of
    // the index.
    if (trackedData != nullptr) {
      logging::Warning("Sync", "[{}] - SyncKey: Received undefined key {}.", layout_.name, key);
    }
    return false;
  }
  if (trackedData != nullptr) {
    trackedData->Keys.Add(key);
    trackedData->IsSynced = true;
  }
  return true;
}

std::unique_ptr<SyncedNetObjectData> SyncStruct::CreateTrackedData() const {
  return std::make_unique<SyncedNetStructData>();
}

void SyncStruct::Copy(const SyncClientObject& sourceObject) {
  const SyncStruct& source = static_cast<const SyncStruct&>(sourceObject);
  // The length is that of this block, so both objects must have the same layout.
  std::memcpy(_flatBuffer.data(), source._flatBuffer.data(), _flatBuffer.size());
}

// For a block synced on its own. The keys in the blob are number indexes here, not wire keys, and
// objects in it are passed over.
void SyncStruct::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  if (!data.IsBlock()) FailWithoutData(layout_.name);
  BorrowedDecode decode;
  if (!(*decode).Decode(data.Block())) return;
  // Tracked data that is missing or of another kind gives null; the numbers are then applied
  // without being noted.
  auto* tracked = tracker != nullptr
                      ? dynamic_cast<SyncedNetStructData*>(tracker->FindTrackedData(*this))
                      : nullptr;
  for (size_t i = 0; i < (*decode).GetPrimiveCount(); ++i) {
    SyncKey((*decode).GetPrimiveKey(i), i, *decode, tracked);
  }
}

std::unique_ptr<SyncedNetObjectData> SyncTable::CreateTrackedData() const {
  return std::make_unique<SyncedNetTableData>();
}

// The offset counts bytes from this SyncTable to the SyncClientObject of the part. Callers must
// expect null for a slot without an object.
SyncClientObject* SyncTable::Slot(const SyncLayout& layout, size_t slot) {
  const uint32_t offset = layout.slots[slot];
  if (offset == 0) return nullptr;  // a model without numbers has no block
  return reinterpret_cast<SyncClientObject*>(reinterpret_cast<char*>(this) + offset);
}

const SyncClientObject* SyncTable::SyncObject(size_t slot) const {
  // The cast only lets the const and non-const callers share Slot, which changes nothing.
  return const_cast<SyncTable*>(this)->Slot(VTable(), slot);
}

// Takes the layout as an argument and makes no virtual call, so it can run within a constructor.
void SyncTable::Init(const SyncLayout& layout) {
  for (size_t slot = 0; slot < layout.slots.size(); ++slot) {
    if (SyncClientObject* part = Slot(layout, slot)) part->owner_ = this;
  }
}

void SyncTable::OnReset() {
  const SyncLayout& layout = VTable();
  for (size_t slot = 0; slot < layout.slots.size(); ++slot) {
    if (SyncClientObject* part = Slot(layout, slot)) part->Reset();
  }
}

void SyncTable::Copy(const SyncClientObject& sourceObject) {
  const SyncTable& source = static_cast<const SyncTable&>(sourceObject);
  const SyncLayout& layout = VTable();
  for (size_t slot = 0; slot < layout.slots.size(); ++slot) {
    // Both models share a layout, so a slot is empty in both or in neither, and the source pointer
    // needs no test. The version is not copied here.
    if (SyncClientObject* part = Slot(layout, slot)) part->Copy(*source.SyncObject(slot));
  }
}

void SyncTable::OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) {
  if (!data.IsBlock()) FailWithoutData(VTable().name);
  BorrowedDecode decode;
  // The whole blob is decoded before anything is applied, so a malformed one leaves this model as
  // it was. The blob of a nested model is decoded only at its turn; if it is malformed, that model
  // alone skips it.
  if (!(*decode).Decode(data.Block())) {
    logging::Warning("Sync", "[{}] - malformed data, nothing applied", VTable().name);
    return;
  }
  auto* tracked = tracker != nullptr
                      ? dynamic_cast<SyncedNetTableData*>(tracker->FindTrackedData(*this))
                      : nullptr;
  // Numbers go first, wherever they stood in the blob. If an object then fails, the numbers are
  // already in place.
  SyncPrimitives(*decode, tracked);
  SyncObjects(*decode, tracked, tracker);
}

void SyncTable::SyncPrimitives(const SyncDecode& decode, SyncedNetTableData* trackedData) {
  if (decode.GetPrimiveCount() == 0) return;
  const SyncLayout& layout = VTable();
  auto* numbers = static_cast<SyncStruct*>(Slot(layout, 0));
  for (size_t i = 0; i < decode.GetPrimiveCount(); ++i) {
    const uint8_t key = decode.GetPrimiveKey(i);
    const bool defined = key < layout.keys.size() && layout.keys[key].kind == SyncLayout::Number;
    // If keys[7] is a Number with place 2, field 7 is written at offsets[2] but noted as key 7.
    // Testing `defined` first also keeps `numbers` from being used in a model without a block,
    // where it is null.
    if (!defined || !numbers->SyncKey(layout.keys[key].place, i, decode, nullptr)) {
      logging::Warning("Sync", "[{}] - SyncPrimitives: Received undefined key {}.", layout.name,
                       key);
      // An unknown or unfitting number costs only itself; the fields after it are still applied.
      continue;
    }
    if (trackedData != nullptr) {
      trackedData->Keys.Add(key);
      trackedData->IsSynced = true;
    }
  }
}

void SyncTable::SyncObjects(const SyncDecode& decode, SyncedNetTableData* trackedData,
                            ISyncedNetObjectTracker* tracker) {
  const SyncLayout& layout = VTable();
  for (size_t i = 0; i < decode.GetObjectCount(); ++i) {
    const uint8_t key = decode.GetObjectKey(i);
    const wire::Value& value = decode.GetObject(i);
    if (key >= layout.keys.size()) {
      logging::Warning("Sync", "[{}] - SyncObjects: Received undefined key {}.", layout.name, key);
      continue;
    }
    // The key lies within the table but stands for a number or for nothing. The warning tells
    // whether data is lost with it.
    if (layout.keys[key].kind != SyncLayout::Object) {
      logging::Warning("Sync", "[{}] - SyncObjects: Received undefined key {}, data is {}null.",
                       layout.name, key, value.IsNone() ? "" : "<color=red><b>NOT </b></color>");
      continue;
    }
    try {
      Slot(layout, layout.keys[key].place)->Sync(value, tracker);
    } catch (const std::exception& error) {
      // Each level wraps the error of the level below, so the message lists classes and keys from
      // the outermost model down to the failing part.
      throw SyncError(fmt::format("<color=red>[{}] - SyncObjects KEY: {}</color>: {}", layout.name,
                                  key, error.what()));
    }
    // Reached only when the part's Sync has returned, so a key that failed is not noted.
    if (trackedData != nullptr) {
      trackedData->Keys.Add(key);
      trackedData->IsSynced = true;
    }
  }
}
