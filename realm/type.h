#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "protocol/messages/message.h"
#include "protocol/wire/field_writer.h"

// The servers' side of the protocol: plain structs (realm/player, realm/models, realm/messages)
// and what sends and reads them. A server changes its structs as it likes and sends the difference:
//
//   const Player before = player;
//   player.Castle->Buildings[3].Level += 1;
//   Write(reply, before, player);
namespace realm {

using Formation = ForceData;

// What a struct is made of. The header of the struct has it.
struct Type;
template <class T>
const Type& TypeOf();

// A list or map of structs, whatever they are.
struct Many {
  std::vector<std::pair<int32_t, const void*>> (*entries)(const void* many);  // by place or key
  const void* (*find)(const void* many, int32_t key);
  void* (*add)(void* many, int32_t key);  // a list adds at its end
  void (*clear)(void* many);
  void (*erase)(void* many, int32_t key);
};

struct Field {
  enum Kind : uint8_t {
    Bool,
    Int,
    Long,
    Text,
    Bytes,
    Ints,
    Longs,
    Texts,
    IntMap,
    MapOfInts,
    MapOfPairs,
    Model,
    ModelList,
    ModelMap,
    Formation,
    Nested
  };

  uint8_t key;
  Kind kind;
  size_t offset;
  const char* name;
  const Type* model;  // of the kinds from Model on, but for formations
  const Many* many;
  const char* refers_to;  // the table whose ids are here or are the map's keys, or ""
  bool apart = false;     // the struct has a Part there
};

struct Type {
  const char* name;
  Field::Kind element;  // Int or Long: travels as a list of numbers, the keys are places in it
  bool or_none;         // a list of numbers is left empty when all are 0
  std::span<const Field> fields;
  const void* blank;
  void* (*create)();
  void (*destroy)(void* object);
  void (*assign)(void* object, const void* other);

  std::shared_ptr<void> make() const { return {create(), destroy}; }
};

template <class T>
Type TypeFor(const char* name, Field::Kind element, bool or_none, std::span<const Field> fields) {
  static const T blank{};
  return {name,
          element,
          or_none,
          fields,
          &blank,
          [] { return static_cast<void*>(new T); },
          [](void* object) { delete static_cast<T*>(object); },
          [](void* object, const void* other) {
            *static_cast<T*>(object) = *static_cast<const T*>(other);
          }};
}

// A field's place in a struct.
template <class T>
const T& Of(const void* object, const Field& field) {
  return *reinterpret_cast<const T*>(static_cast<const std::byte*>(object) + field.offset);
}
template <class T>
T& Of(void* object, const Field& field) {
  return *reinterpret_cast<T*>(static_cast<std::byte*>(object) + field.offset);
}
// The place of a field that holds structs, whatever they are.
inline const void* Place(const void* object, const Field& field) {
  return field.apart ? Of<const void*>(object, field) : &Of<std::byte>(object, field);
}
inline void* Place(void* object, const Field& field) {
  return field.apart ? Of<void*>(object, field) : &Of<std::byte>(object, field);
}

// Writes the fields that differ. Without `before` they are meant for a new object: all that are not
// at their first values.
void WriteChanges(wire::FieldWriter& fields, const Type& type, const void* before, const void* now);
// Writes every field, as answers need it.
void WriteAll(wire::FieldWriter& fields, const Type& type, const void* now);
// Writes everything for a client that has had an earlier state, nobody knows which: first values
// too, and the end of each entry that was ever in `had` (see AddEntries) and is gone.
void WriteAgain(wire::FieldWriter& fields, const Type& type, const void* had, const void* now);
// Adds to `all` the entries that the maps of `now` have and it has not.
void AddEntries(const Type& type, void* all, const void* now);
// Fills a struct of `type` from a request; raises wire::DecodeError when a field is missing.
void ReadAll(const MsgDecode& request, const Type& type, void* asked);
// A text that is the same for equal content, also of the client's objects (see mirror.h).
std::string Show(const Type& type, const void* object);

template <class T>
void Write(wire::FieldWriter& fields, const T& before, const T& now) {
  WriteChanges(fields, TypeOf<T>(), &before, &now);
}
template <class T>
void Write(wire::FieldWriter& fields, const T& answer) {
  WriteAll(fields, TypeOf<T>(), &answer);
}
// The bytes of a new object, or of what has changed of one that the client has.
template <class T>
wire::Bytes Blob(const T& now) {
  wire::FieldWriter fields;
  WriteChanges(fields, TypeOf<T>(), nullptr, &now);
  return fields.Take();
}
template <class T>
wire::Bytes Blob(const T& before, const T& now) {
  wire::FieldWriter fields;
  WriteChanges(fields, TypeOf<T>(), &before, &now);
  return fields.Take();
}
// The bytes of an object of which the client may have an earlier state.
template <class T>
wire::Bytes BlobAgain(const T& now) {
  wire::FieldWriter fields;
  WriteAgain(fields, TypeOf<T>(), &now, &now);
  return fields.Take();
}
// Gives one of the client's objects what `now` has.
template <class T>
void Fill(SyncClientObject& object, const T& now, ISyncedNetObjectTracker* tracker = nullptr) {
  const wire::Bytes blob = Blob(now);
  blob.empty() ? object.SyncNothing() : object.Sync(wire::Value(blob), tracker);
}
template <class T>
T Read(const MsgDecode& request) {
  T asked;
  ReadAll(request, TypeOf<T>(), &asked);
  return asked;
}

template <class T>
inline constexpr Many kListOf = {
    [](const void* many) {
      std::vector<std::pair<int32_t, const void*>> entries;
      for (const T& element : *static_cast<const std::vector<T>*>(many)) {
        entries.emplace_back(static_cast<int32_t>(entries.size()), &element);
      }
      return entries;
    },
    [](const void* many, int32_t key) -> const void* {
      const auto& list = *static_cast<const std::vector<T>*>(many);
      return static_cast<size_t>(key) < list.size() ? &list[key] : nullptr;
    },
    [](void* many, int32_t) -> void* {
      return &static_cast<std::vector<T>*>(many)->emplace_back();
    },
    [](void* many) { static_cast<std::vector<T>*>(many)->clear(); },
    [](void* many, int32_t key) {
      auto& list = *static_cast<std::vector<T>*>(many);
      if (static_cast<size_t>(key) < list.size()) list.erase(list.begin() + key);
    },
};

template <class T>
inline constexpr Many kMapOf = {
    [](const void* many) {
      std::vector<std::pair<int32_t, const void*>> entries;
      for (const auto& [key, element] : *static_cast<const std::map<int32_t, T>*>(many)) {
        entries.emplace_back(key, &element);
      }
      return entries;
    },
    [](const void* many, int32_t key) -> const void* {
      const auto& map = *static_cast<const std::map<int32_t, T>*>(many);
      const auto found = map.find(key);
      return found == map.end() ? nullptr : &found->second;
    },
    [](void* many, int32_t key) -> void* {
      return &(*static_cast<std::map<int32_t, T>*>(many))[key];
    },
    [](void* many) { static_cast<std::map<int32_t, T>*>(many)->clear(); },
    [](void* many, int32_t key) { static_cast<std::map<int32_t, T>*>(many)->erase(key); },
};

}  // namespace realm
