#pragma once

#include "framework/common_ui/gift_view.h"
#include "protocol/sync/sync_containers.h"

// What draws can bring, in the places that the template has for it; a finger that rests on one is
// told its name.
class Treasures : public Component {
 public:
  void Show(const SyncArrayObject<models::Gift>& gifts);

  Refs<GiftView> places;
};
