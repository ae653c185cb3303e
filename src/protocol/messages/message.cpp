/*
 * Packs formations into requests, one array under each role's key, and narrows a received value to
 * a block.
 */
#include "protocol/messages/message.h"

void AddForce(FBEncode& en, const ForceData& force) {
  for (int32_t role = 0; role <= 6; ++role) {
    const auto troop = force.find(role);
    en.addArrayInt(role, troop == force.end() ? std::span<const int32_t>() : troop->second);
  }
}

FBEncode CreatePVPForce(const ForceData& force) {
  FBEncode en;
  AddForce(en, force);
  return en;
}

// Anything but a block is replaced by a default Value.
wire::Value BytesOf(const wire::Value& value) {
  return value.IsBlock() ? value : wire::Value();
}
