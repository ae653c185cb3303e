#include "wars/tiles/notify_msg.h"

#include <algorithm>
#include <utility>

#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/receive_reward_ui.h"
#include "framework/tween.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/world.h"

UI_BIND(TileBattleNotifyMsg, groupBroadcast, messageNofity)

void TileBattleNotifyMsg::OnStart() {
  groupBroadcast->alpha = 0;
  groupBroadcast->blocks_pointer = false;
}

void TileBattleNotifyMsg::OnFrame() {
  constexpr double kOneOfSeveral = 1, kLast = 1.5;
  if (!currentNotifyMsg.empty()) {
    if (currentProgress < 1) {
      if (clocks::GameSeconds() >= hideTime) currentProgress = 1;
      return;
    }
    currentNotifyMsg.clear();
    StartTask(PlayActive(false));
    return;
  }
  if (playingActive || dataSource == nullptr || !IsReady()) return;
  const size_t left = dataSource->PopBattleNotifyMsg(currentNotifyMsg);
  if (currentNotifyMsg.empty()) return;
  if (covered_ > 0) return TellOverWhatCoversIt(std::exchange(currentNotifyMsg, {}));
  messageNofity->SetText(currentNotifyMsg);
  currentProgress = 0;
  hideTime = clocks::GameSeconds() + (left > 0 ? kOneOfSeveral : kLast);
  StartTask(PlayActive(true));
}

// What comes over the map only in passing is waited for. A battle, and the rewards after it, hide
// all of it.
bool TileBattleNotifyMsg::IsReady() {
  constexpr float kPassing = 1, kSettled = 0.5f;
  const bool rewards =
      GameUI::Exists() && GameUI::Instance().IsShown(*GameUI::Instance().rewardsUI);
  const bool hidden = rewards || World::Instance().FindScene("battle") != nullptr;
  in_view_ = hidden ? 0 : in_view_ + clocks::FrameSeconds();
  if (in_view_ < kSettled) {
    covered_ = 0;
    return false;
  }
  const auto* war = GetObject().GetAbove<UIController>();
  const bool covered = war != nullptr && GameUI::Exists() && !GameUI::Instance().IsActive(*war);
  covered_ = covered ? covered_ + clocks::FrameSeconds() : 0;
  return !covered || (covered_ > kPassing && clocks::GameSeconds() >= hideTime);
}

// A dialog lies over the map: whoever chats is told, too, that he has lost.
void TileBattleNotifyMsg::TellOverWhatCoversIt(const std::string& msg) {
  constexpr float kBelowTop = 130;
  constexpr double kRead = 3;
  hideTime = clocks::GameSeconds() + kRead;
  const Transform& screen = GetObject().GetAbove<UIController>()->GetObject().Place();
  const Rect all = screen.LocalRect();
  GameUI::Instance().ShowToast(
      msg, screen.ToWorld() * Vec2{all.x + all.w / 2, all.y + all.h - kBelowTop},
      GameUI::Toast::Note);
}

Task TileBattleNotifyMsg::PlayActive(bool active) {
  playingActive = true;
  const float from = active ? 0 : 1, to = active ? 1 : 0;
  ActionEaseInverval fade(0.5f, TweenFunc::Cubic_EaseInOut);
  groupBroadcast->alpha = from;
  while (!fade.IsFinished()) {
    const float eased = std::clamp(fade.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    groupBroadcast->alpha = from + eased * (to - from);
    co_await NextFrame();
  }
  groupBroadcast->alpha = to;
  playingActive = false;
}
