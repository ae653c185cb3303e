// Any message of a game server, down to the player's models that it changes.

#include "protocol/wire/messages.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/core/log.h"

namespace {

// Offers each model the value under its own key, counting up from `key` in the order of the types:
// Trade gets 109, Activity 110 and Index 120. Moving or leaving out a type shifts all that follow.
template <class... Models>
void Merge(const MsgDecode& message, int32_t key) {
  const auto merge = [&](SyncClientObject& model) {
    try {
      if (message.ContainKey(key)) model.Sync(message.getObject(key), nullptr);
    } catch (const SyncError&) {
    }
    // Counted up after a SyncError as well, so one bad model doesn't misplace the others.
    ++key;
  };
  std::tuple<Models...> models;
  // The comma fold goes from left to right, which the counting relies on.
  std::apply([&](auto&... model) { (merge(model), ...); }, models);
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  logging::SetEnabled("Sync", false);
  MsgDecode payload;
  payload.Decode(wire::Bytes(data, data + size));
  try {
    const NetMessage message(std::move(payload));
    Merge<models::Trade, models::Activity, models::MSG, models::Inbox, models::Price,
          models::Battle, models::Communication, models::Inventory, models::Heroes, models::Castle,
          models::Game, models::Index>(message.MsgData, 109);
  } catch (const wire::DecodeError&) {
  }
  return 0;
}
