/*
 * Shows notices one at a time by fading a group in and out. Each frame either counts down the
 * notice that stands, waits for a fade to end, or takes the next text from the source. Nothing is
 * taken while a battle is on, so notices stay in the source's queue.
 */
#include "wars/tiles/notify_msg.h"

#include <algorithm>

#include "framework/tween.h"
#include "framework/whereabouts.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"

UI_BIND(TileBattleNotifyMsg, groupBroadcast, messageNofity)

void TileBattleNotifyMsg::OnStart() {
  groupBroadcast->alpha = 0;
  groupBroadcast->blocks_pointer = false;
}

void TileBattleNotifyMsg::OnFrame() {
  constexpr float kOneOfSeveral = 1, kLast = 1.5f;
  if (dataSource == nullptr || IsInBattle()) return;
  if (!currentNotifyMsg.empty()) {
    left_ -= clocks::FrameSeconds();
    if (left_ > 0) return;
    currentNotifyMsg.clear();
    fade_ = StartTask(PlayActive(false));
    return;
  }
  // The old text must have faded out before it is replaced.
  if (fade_.IsRunning()) return;
  const size_t more = dataSource->PopBattleNotifyMsg(currentNotifyMsg);
  if (currentNotifyMsg.empty()) return;
  messageNofity->SetText(currentNotifyMsg);
  // The half second of fading in counts towards this time.
  left_ = more > 0 ? kOneOfSeveral : kLast;
  fade_ = StartTask(PlayActive(true));
}

Task TileBattleNotifyMsg::PlayActive(bool active) {
  const float from = active ? 0 : 1, to = active ? 1 : 0;
  ActionEaseInverval fade(0.5f, TweenFunc::Cubic_EaseInOut);
  groupBroadcast->alpha = from;
  while (!fade.IsFinished()) {
    const float eased = std::clamp(fade.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    groupBroadcast->alpha = from + eased * (to - from);
    co_await NextFrame();
  }
  groupBroadcast->alpha = to;
}
