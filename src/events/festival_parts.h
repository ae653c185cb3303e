#pragma once

#include <cstdint>
#include <string>

#include "framework/common_ui/gift_view.h"
#include "protocol/sync/sync_containers.h"

// What the windows of several festivals share.

// What draws can bring, in the places that the template has for it; a finger that rests on one is
// told its name.
class Treasures : public Component {
 public:
  void Show(const SyncArrayObject<models::Gift>& gifts);

  Refs<GiftView> places;
};

// "Trần Hưng Đạo (Thiên Trường)", the name in the colour of his gifts; empty without a hero.
std::string HeroAndLand(int32_t heroId);
