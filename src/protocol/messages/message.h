#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <string_view>

#include "protocol/sync/sync_containers.h"
#include "protocol/wire/messages.h"

// What the generated requests and replies are made of. Include "messages/SUBJECT.h".

// What a server sends unasked: under which command, as what, and whether the player's models are
// merged from it.
template <class Reply>
struct Push {
  int32_t command;
  bool merged;
};

// A formation: the troops by role, 0 vanguard, 1 and 2 wings, 3 supply, 4 to 6 centre. A troop has
// the numbers of a models::FormationTroop in the same order.
using ForceData = std::map<int32_t, std::array<int32_t, 10>>;

// Adds the troops of the roles 0 to 6 under these keys. A role without a troop goes out empty.
void AddForce(FBEncode& en, const ForceData& force);
// The same as a payload of its own, for requests that carry several formations.
FBEncode CreatePVPForce(const ForceData& force);

// A blob that its receiver merges into a model. Lives as long as the message it came in.
wire::Value BytesOf(const wire::Value& value);

// Fills `object` with a new object and merges `value` into it, if there is any.
template <class T>
void Read(Shared<T>& object, const wire::Value& value) {
  object = Shared<T>::Make();
  if (!value.IsNone()) object->Sync(value, nullptr);
}
// Leaves `object` none when there is nothing to merge.
template <class T>
void ReadIfAny(Shared<T>& object, const wire::Value& value) {
  if (value.IsBlock()) Read(object, value);
}
