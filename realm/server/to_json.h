#pragma once

#include "platform/json/json.h"
#include "realm/type.h"

// The realm's structs as JSON: on the disk, and in the words of a test. First values are left out.
namespace realm {

json::Value ToJson(const Type& type, const void* object);
// Changes what the document names and leaves the rest. Throws json::Error for a name that is none;
// null for an entry of a map takes it away.
void FromJson(const json::Value& document, const Type& type, void* object);

template <class T>
json::Value ToJson(const T& object) {
  return ToJson(TypeOf<T>(), &object);
}
template <class T>
void FromJson(const json::Value& document, T& object) {
  FromJson(document, TypeOf<T>(), &object);
}

}  // namespace realm
