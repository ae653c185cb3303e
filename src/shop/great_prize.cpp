/*
 * Shows the sum won on one effect object, which counts down its duration and destroys itself.
 */
#include "shop/great_prize.h"

#include "framework/common_ui/game_ui.h"
#include "framework/string_helper.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/view/bind.h"
#include "platform/view/templates.h"

UI_BIND(BigJackpot, duration, sum)

void BigJackpot::PlayBigJackpotEffect(int64_t won) {
  auto* shown = World::Instance().Find<BigJackpot>();
  if (shown == nullptr) {
    shown = view::Instantiate<BigJackpot>("UI/BigJackpot", *GameUI::Instance().gameRect);
  }
  shown->sum->SetText(StringHelper::FormatNumberDecimal(won));
  // A win while one is still shown replaces the sum and starts the time anew.
  shown->OnEnabled();
}

void BigJackpot::OnEnabled() {
  left_ = duration;
}

void BigJackpot::OnFrame() {
  left_ -= clocks::FrameSeconds();
  if (left_ <= 0) GetObject().Destroy();
}
