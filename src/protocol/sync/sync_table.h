#pragma once

#include <cstring>
#include <initializer_list>
#include <span>
#include <vector>

#include "protocol/sync/sync_containers.h"

// The models: objects with numbers, texts and further objects under wire keys. The classes come
// from schema/models; this is what they all run on.

// One table for each class of model.
struct SyncLayout {
  enum Kind : uint8_t { Undefined, Number, Object };
  struct Key {
    Kind kind = Undefined;
    uint8_t place = 0;  // a number's index, or an object's slot
  };

  const char* name;
  std::span<const Key> keys;          // by wire key
  std::span<const uint8_t> sizes;     // of the numbers in bytes, by index
  std::span<const uint16_t> offsets;  // of the numbers in their block
  std::span<const uint32_t> slots;    // where the objects lie in the model; slot 0 is the block
};

// The fields of a blob: numbers and objects apart, each in the order in which they came.
class SyncDecode {
 public:
  // False when anything in `buffer` is malformed; nothing of it may be used then.
  bool Decode(wire::BytesView buffer);

  size_t GetPrimiveCount() const { return primitives_.size(); }
  uint8_t GetPrimiveKey(size_t keyIndex) const { return primitives_[keyIndex].key; }
  // Writes the number as it lies in a block. False, and nothing written, unless it has `size` bytes
  // and is a whole number or a boolean.
  bool FillPrimitive(size_t keyIndex, uint8_t* target, size_t size) const;

  size_t GetObjectCount() const { return objects_.size(); }
  uint8_t GetObjectKey(size_t keyIndex) const { return objects_[keyIndex].key; }
  const wire::Value& GetObject(size_t keyIndex) const { return objects_[keyIndex].value; }

 private:
  std::vector<wire::Field> primitives_;
  std::vector<wire::Field> objects_;
};

// The numbers of one model, packed.
class SyncStruct : public SyncClientObject {
 public:
  SyncStruct(const SyncLayout& layout, std::span<uint8_t> flat_buffer)
      : layout_(layout), _flatBuffer(flat_buffer) {}

  int32_t GetSize(int32_t key) const;    // 0 when no number has this index
  int32_t GetOffset(int32_t key) const;  // -1

  bool GetPropBool(size_t offset) const { return _flatBuffer[offset] != 0; }
  int32_t GetPropInt(size_t offset) const { return Read<int32_t>(offset); }
  int64_t GetPropLong(size_t offset) const { return Read<int64_t>(offset); }

  // Applies one number of a blob to the field with this index. False when they do not fit.
  bool SyncKey(int32_t key, size_t keyIndex, const SyncDecode& decode,
               SyncedNetStructData* trackedData);

  std::unique_ptr<SyncedNetObjectData> CreateTrackedData() const override;
  void Copy(const SyncClientObject& sourceObject) override;

 protected:
  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
  void OnReset() override { std::memset(_flatBuffer.data(), 0, _flatBuffer.size()); }

 private:
  template <class T>
  T Read(size_t offset) const {
    T value;
    std::memcpy(&value, _flatBuffer.data() + offset, sizeof(T));
    return value;
  }

  const SyncLayout& layout_;
  std::span<uint8_t> _flatBuffer;
};

class SyncTable : public SyncClientObject {
 public:
  virtual const SyncLayout& VTable() const = 0;

  std::unique_ptr<SyncedNetObjectData> CreateTrackedData() const override;
  void Copy(const SyncClientObject& sourceObject) override;

  // The object in a slot, for tools that go through a whole model.
  const SyncClientObject* SyncObject(size_t slot) const;

 protected:
  // Makes the objects in the slots parts of this one. Each class calls it once they are made.
  void Init(const SyncLayout& layout);

  void OnSync(const wire::Value& data, ISyncedNetObjectTracker* tracker) override;
  void OnReset() override;

 private:
  SyncClientObject* Slot(const SyncLayout& layout, size_t slot);
  void SyncPrimitives(const SyncDecode& decode, SyncedNetTableData* trackedData);
  void SyncObjects(const SyncDecode& decode, SyncedNetTableData* trackedData,
                   ISyncedNetObjectTracker* tracker);
};
