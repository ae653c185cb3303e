#include "shop/great_prize.h"

#include "framework/common_ui/game_ui.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/view/bind.h"
#include "platform/view/templates.h"

UI_BIND(BigJackpot, duration)

void BigJackpot::Celebrate() {
  if (auto* shown = World::Instance().Find<BigJackpot>()) return shown->OnEnabled();
  view::Instantiate("UI/BigJackpot", *GameUI::Instance().gameRect);
}

void BigJackpot::OnEnabled() {
  left_ = duration;
}

void BigJackpot::OnFrame() {
  left_ -= clocks::FrameSeconds();
  if (left_ <= 0) GetObject().Destroy();
}
