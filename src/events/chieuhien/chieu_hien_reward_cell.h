#pragma once

#include "framework/kit/reward_strip.h"
#include "framework/table_view.h"
#include "models/forward/mail.h"

// What a number of draws or a place in the ranking brings. The server grants it without a claim.
class ChieuHienRewardCell : public TableViewCell {
 public:
  void ShowGoal(int index, int32_t numFinished, const models::Gift& gift);
  void ShowAHHTGoal(int index, int32_t numFinished, const models::Gift& gift);
  void ShowTop(int index, const models::Gift& gift);

  Ref<ui::Label> InfoText;
  Ref<RewardStrip> Gifts;
  Maybe<Object> CheckDone;
};
