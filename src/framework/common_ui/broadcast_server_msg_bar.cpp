#include "framework/common_ui/broadcast_server_msg_bar.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "framework/game_control.h"
#include "framework/tween.h"
#include "framework/ui_controller.h"
#include "framework/whereabouts.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/ui/layout.h"

UI_BIND(BroadcastServerMsgBar, groupBroadcast, rectBackground, messageRunner, upTo, noticesBelow)

namespace {

// The one that runs; the queue has one reader at a time.
Ref<BroadcastServerMsgBar> speaker;
bool held = false;

}  // namespace

void BroadcastServerMsgBar::OnEnabled() {
  if (speaker && speaker.Get() != this) speaker->FallSilent();
  speaker = this;
}

void BroadcastServerMsgBar::OnStart() {
  least_ = GetObject().Place().Width();
  groupBroadcast->alpha = 0;
  groupBroadcast->blocks_pointer = false;
  constexpr float kThinsOut = 40;  // at both ends, so that no word is cut
  rectBackground->GetOrAdd<ui::Clip>().fade = {.left = kThinsOut, .right = kThinsOut};
}

const BroadcastServerMsgBar* BroadcastServerMsgBar::Shown() {
  return speaker && speaker->IsScreenSeen() ? speaker.Get() : nullptr;
}

void BroadcastServerMsgBar::Hold() {
  held = true;
}

void BroadcastServerMsgBar::OnFrame() {
  constexpr float kSpeed = 120;
  if (!IsScreenSeen()) return;
  if (speaker && !speaker->IsScreenSeen()) {
    speaker->FallSilent();
    speaker = nullptr;
  }
  if (!speaker) speaker = this;
  if (speaker.Get() != this) return;
  if (std::exchange(held, false) || ui::CanvasGroup::AlphaOf(GetObject()) <= 0) return;  // it waits
  if (mCurNotification != nullptr) {
    Transform& place = messageRunner->GetObject().Place();
    if (mCurNotification->Progress < 1) {
      if (upTo && std::abs(Room() - GetObject().Place().Width()) > 1) {  // a clock's words changed
        const float gone = GoneOf(*mCurNotification);
        GetObject().Place().SetWidth(Room());
        RunFrom(gone);
      }
      const Vec2 at = place.AnchoredPosition();
      place.SetAnchoredPosition({at.x - kSpeed * clocks::FrameSeconds(), at.y});
      mCurNotification->Progress =
          running_len_ > 0 ? -place.AnchoredPosition().x / running_len_ : 1;
      return;
    }
    mCurNotification = nullptr;
    current_finished_ = groupBroadcast->alpha > 0;  // one of the story's time has passed unseen
  }
  if (playing_active_) return;
  mCurNotification = SystemMessages::Instance().PopSystemMsg();
  if (!GameControl::Instance().IsIntroFinished()) return;
  if (mCurNotification != nullptr) {
    Begin(mCurNotification->Message);
    if (!current_finished_) fade_ = StartTask(PlayActive(true));
  } else if (current_finished_) {
    current_finished_ = false;
    fade_ = StartTask(PlayActive(false));
  }
}

// Below a battle it isn't, nor behind a dialog, which stands on a still picture of it.
bool BroadcastServerMsgBar::IsScreenSeen() const {
  const auto* screen = GetObject().GetAbove<UIController>();
  return !IsInBattle() &&
         ui::CanvasGroup::AlphaOf(screen != nullptr ? screen->GetObject() : GetObject()) > 0;
}

// Who leaves while it runs has read it, if its last word was in view for a moment. Else it goes on
// in the next bar with what could still be read here.
void BroadcastServerMsgBar::FallSilent() {
  constexpr float kMoment = 100;
  SystemMsgData* const said = std::exchange(mCurNotification, nullptr);
  if (said != nullptr) {
    said->Gone = GoneOf(*said);
    if (said->Progress * running_len_ >= text_len_ + kMoment) said->Progress = 1;
  }
  fade_.Stop();
  current_finished_ = playing_active_ = false;
  if (!groupBroadcast) return;  // the whole screen goes
  groupBroadcast->alpha = 0;
  groupBroadcast->blocks_pointer = false;
}

void BroadcastServerMsgBar::OnDisabled() {
  if (speaker.Get() != this) return;
  FallSilent();
  speaker = nullptr;
}

// The wider it is, the longer a whole line can be read.
float BroadcastServerMsgBar::Room() const {
  constexpr float kGap = 16, kLargest = 900;
  const Transform& own = GetObject().Place();
  const auto until = [&own](const Transform& other, float x) {
    return own.FromWorld(other.ToWorld() * Vec2{x, 0}).x - own.LocalRect().x;
  };
  const Rect all = upTo->Place().LocalRect();
  float room = std::min(kLargest, until(upTo->Place(), all.x + all.w));
  for (const auto& other : upTo->Children()) {
    if (!other->IsActive()) continue;
    room = std::min(room, until(other->Place(), other->Place().LocalRect().x) - kGap);
  }
  return std::max(room, least_);
}

void BroadcastServerMsgBar::TakeRoom() {
  if (!upTo) return;
  for (const Object* group : {upTo.Get(), GetObject().Parent()}) {
    if (auto* row = group->Get<ui::LayoutGroup>()) row->SettleNow();
  }
  GetObject().Place().SetWidth(Room());
}

void BroadcastServerMsgBar::Begin(const std::string& message) {
  constexpr float kRoom = 5;
  TakeRoom();
  std::string line = message;
  std::ranges::replace(line, '\n', ' ');
  messageRunner->SetText(line);
  text_len_ = messageRunner->PreferredWidth() + kRoom;
  messageRunner->GetObject().Place().SetWidth(text_len_);
  const bool goes_on = mCurNotification->Progress > 0;
  RunFrom(goes_on ? mCurNotification->Gone : -rectBackground->Place().Width());
}

float BroadcastServerMsgBar::GoneOf(const SystemMsgData& said) const {
  return said.Progress * running_len_ - (running_len_ - text_len_);
}

// The text hangs on the bar's right end by its left one.
void BroadcastServerMsgBar::RunFrom(float gone) {
  const float window = rectBackground->Place().Width(), ran = std::max(0.0f, gone + window);
  Transform& place = messageRunner->GetObject().Place();
  place.SetAnchoredPosition({-ran, place.AnchoredPosition().y});
  running_len_ = text_len_ + window;
  mCurNotification->Progress = ran / running_len_;
}

Task BroadcastServerMsgBar::PlayActive(bool active) {
  playing_active_ = true;
  groupBroadcast->blocks_pointer = active;  // what lies behind is not meant
  if (active) messageRunner->SetShown(true);
  const float from = active ? 0 : 1, to = active ? 1 : 0;
  ActionEaseInverval fade(0.5f, TweenFunc::Cubic_EaseInOut);
  groupBroadcast->alpha = from;
  while (!fade.IsFinished()) {
    groupBroadcast->alpha =
        from + std::clamp(fade.Step(clocks::FrameSeconds()), 0.0f, 1.0f) * (to - from);
    co_await NextFrame();
  }
  groupBroadcast->alpha = to;
  playing_active_ = false;
}
