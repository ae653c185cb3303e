#pragma once

#include <vector>

#include "data/tables/row.h"
#include "framework/common_ui/gift_view.h"
#include "framework/object_pool.h"
#include "models/forward/mail.h"
#include "protocol/sync/sync_containers.h"

// Rewards side by side, in their order; a finger that rests on one is told its name.
class RewardStrip : public Component {
 public:
  void Show(const tables::IntLists& rewards);
  void Show(const std::vector<std::vector<int32_t>>& rewards);
  void Show(const models::Gift& gift);  // heroes, then resources, items, gems, equipment and cards
  void Show(const SyncArrayObject<models::Gift>& gifts);
  void Choose(GiftView& view);
  Event<int> chosen;  // a touch, by the reward's place

  Ref<GiftView> reward;   // the sample
  bool centered = false;  // else from the left on

  void OnCreated() override;

 private:
  void Clear();
  GiftView& Add(const std::string& name, const std::string& held = "");
  void AddGift(const models::Gift& gift);
  template <class Entries, class Name>
  void AddAll(const Entries& entries, const Name& name);

  ObjectPool<GiftView> cells_;
  std::vector<Ref<GiftView>> shown_;
};
