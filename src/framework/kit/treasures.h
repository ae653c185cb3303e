#pragma once

#include "framework/common_ui/gift_view.h"
#include "models/forward/mail.h"
#include "protocol/sync/sync_containers.h"

// What draws can bring; a finger that rests on one is told its name. Either the template has a
// place for each, or one in a room that all of them share, as large as that allows.
class Treasures : public Component {
 public:
  void Show(const SyncArrayObject<models::Gift>& gifts);
  void OnFrame() override;

  Refs<GiftView> places;
  Maybe<Object> room;

 private:
  void Arrange(int count);

  int arranged_ = 0;  // how many treasures were last laid out
  Vec2 arranged_for_;
};
