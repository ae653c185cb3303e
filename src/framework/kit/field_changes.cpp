/*
 * Subscribes hear to a model's changes and filters them by field key. The owner's address
 * identifies the subscription.
 */
#include "framework/kit/field_changes.h"

#include <algorithm>

#include "data/player/player_model.h"

void OnFieldsChanged(const SyncClientObject& model, std::vector<int32_t> keys, const Watched& owner,
                     std::function<void()> hear) {
  PlayerModel::Instance().SubscribeTrackingListener(
      model, &owner,
      [keys = std::move(keys), hear = std::move(hear)](const SyncClientObject&,
                                                       const SyncedNetObjectData& data) {
        const auto* changed = dynamic_cast<const SyncedNetTableData*>(&data);
        // Data that isn't table data names no keys, so it counts as a change of any field.
        const bool concerned =
            keys.empty() || changed == nullptr ||
            std::ranges::any_of(keys, [&](int32_t key) { return changed->Keys.Contains(key); });
        if (concerned) hear();
      });
}
