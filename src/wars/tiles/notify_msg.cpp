#include "wars/tiles/notify_msg.h"

#include <algorithm>
#include <array>
#include <utility>

#include "data/player/server_clock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/receive_reward_ui.h"
#include "framework/tween.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/world.h"
#include "platform/ui/input.h"

UI_BIND(TileBattleNotifyMsg, groupBroadcast, words, messageNofity)

namespace {

// "Tên của ngài trúng quân Sen", "Quân ngài được che chở 30 giây", "Sâm đã trả lại ngài": soon
// over, and seen on the map or beside the item.
bool IsOfItem(const std::string& msg) {
  return std::ranges::any_of(
      std::array{" trúng quân ", " được che chở ", " đã trả lại "},
      [&msg](const char* told) { return msg.find(told) != std::string::npos; });
}

bool SpeaksToPlayer(const std::string& msg) {
  return msg.find("ngài") != std::string::npos;
}

// "Quân ngài thắng", "sau trận của ngài": what others do to "quân ngài" stands within a sentence.
bool IsOfOwnFight(const std::string& msg) {
  return SpeaksToPlayer(msg) && msg.find("quân ngài") == std::string::npos;
}

// "Kỵ tướng ô F8: ..." and what comes later of him.
bool TellOfTheSame(const std::string& one, const std::string& other) {
  const size_t subject = one.find(": ");
  return subject != std::string::npos && other.compare(0, subject + 1, one, 0, subject + 1) == 0;
}

bool IsWarHidden() {
  const bool rewards =
      GameUI::Exists() && GameUI::Instance().IsShown(*GameUI::Instance().rewardsUI);
  return rewards || World::Instance().FindScene("battle") != nullptr;
}

bool IsOnTop(const UIController& war) {
  const auto& shown = GameUI::Instance().TopFrame(war.UILayer).ActiveControllers;
  return !shown.empty() && shown.back().Controller == &war;
}

}  // namespace

void TileBattleNotifyMsg::OnStart() {
  groupBroadcast->alpha = 0;
  groupBroadcast->blocks_pointer = false;
}

void TileBattleNotifyMsg::SayNext(const std::string& msg) {
  if (msg != currentNotifyMsg &&
      std::ranges::find(waiting_, msg, &Waiting::text) == waiting_.end()) {
    waiting_.push_front({msg, ServerNow()});
  }
}

void TileBattleNotifyMsg::ForgetOwnFights() {
  KeepOwn();
  std::erase_if(waiting_, [](const Waiting& each) { return IsOfOwnFight(each.text); });
  outdated_ = IsOfOwnFight(currentNotifyMsg);
}

void TileBattleNotifyMsg::OnFrame() {
  constexpr double kOneOfSeveral = 1, kLast = 1.5, kOfItem = 3;
  if (!currentNotifyMsg.empty()) {
    touched_ = touched_ || (!IsWarHidden() && ui::Input::Instance().HasTouchBegun());
    if (currentProgress < 1) {
      if (clocks::GameSeconds() >= hideTime) currentProgress = 1;
      return;
    }
    if (Stays()) return;
    currentNotifyMsg.clear();
    StartTask(PlayActive(false));
    return;
  }
  if (playingActive || dataSource == nullptr) return;
  if (!IsReady()) {
    if (in_view_ == 0) KeepOwn();
    return;
  }
  std::erase_if(waiting_, [this](const Waiting& each) { return IsFromBeforeDefeat(each.come_at); });
  size_t left = waiting_.size();
  current_come_at_ = ServerNow();
  if (left > 0 && covered_ == 0) {
    currentNotifyMsg = std::move(waiting_.front().text);
    current_come_at_ = waiting_.front().come_at;
    waiting_.pop_front();
  } else {
    left = dataSource->PopBattleNotifyMsg(currentNotifyMsg);
  }
  if (currentNotifyMsg.empty()) return;
  if (covered_ > 0) return TellOverWhatCoversIt(std::exchange(currentNotifyMsg, {}));
  messageNofity->SetText(currentNotifyMsg);
  currentProgress = 0;
  touched_ = outdated_ = false;
  const double shown = IsOfItem(currentNotifyMsg) ? kOfItem : left > 0 ? kOneOfSeveral : kLast;
  hideTime = clocks::GameSeconds() + shown;
  StartTask(PlayActive(true));
}

// What comes over the map only in passing is waited for. A battle, and the rewards after it, hide
// all of it.
bool TileBattleNotifyMsg::IsReady() {
  constexpr float kPassing = 1, kSettled = 0.5f;
  in_view_ = IsWarHidden() ? 0 : in_view_ + clocks::FrameSeconds();
  if (in_view_ < kSettled) {
    covered_ = 0;
    return false;
  }
  const auto* war = GetObject().GetAbove<UIController>();
  const bool covered = war != nullptr && GameUI::Exists() && !IsOnTop(*war);
  covered_ = covered ? covered_ + clocks::FrameSeconds() : 0;
  return !covered || (covered_ > kPassing && clocks::GameSeconds() >= hideTime);
}

// Nothing else is shown meanwhile. Once it could be read it makes room for what has befallen him
// since.
bool TileBattleNotifyMsg::Stays() {
  constexpr double kRead = 3;
  if (!SpeaksToPlayer(currentNotifyMsg) || IsOfItem(currentNotifyMsg)) return false;
  if (outdated_ || IsFromBeforeDefeat(current_come_at_)) return false;
  if (!IsReady()) {
    hideTime = clocks::GameSeconds();
    if (in_view_ == 0) KeepOwn();
    return !touched_;  // he has gone on, maybe into the next battle
  }
  if (covered_ > 0) {
    waiting_.push_front({currentNotifyMsg, current_come_at_});
    return false;
  }
  KeepOwn();
  const bool outdated =
      !waiting_.empty() && (clocks::GameSeconds() >= hideTime + kRead ||
                            TellOfTheSame(currentNotifyMsg, waiting_.back().text));
  return !outdated && !touched_;
}

// News of the defeat itself come after it, but the player's clock may be some seconds behind.
bool TileBattleNotifyMsg::IsFromBeforeDefeat(int64_t come_at) const {
  constexpr int64_t kBehind = 4;
  return come_at + kBehind < dataSource->DiedAt();
}

// What others do is soon outdated, and can be seen on the map.
void TileBattleNotifyMsg::KeepOwn() {
  std::string msg;
  while (dataSource->PopBattleNotifyMsg(msg), !msg.empty()) Keep(msg);
}

void TileBattleNotifyMsg::Keep(const std::string& msg) {
  constexpr size_t kMost = 3;
  if (!SpeaksToPlayer(msg)) return;
  std::erase_if(waiting_, [&msg](const Waiting& each) { return TellOfTheSame(each.text, msg); });
  waiting_.push_back({msg, ServerNow()});
  if (waiting_.size() > kMost) waiting_.pop_front();
}

// A dialog lies over the map: whoever chats is told, too, that he has lost. What he can do now is
// said on the map.
void TileBattleNotifyMsg::TellOverWhatCoversIt(const std::string& msg) {
  Keep(msg);
  constexpr float kBelowTop = 130;
  constexpr double kRead = 3;
  hideTime = clocks::GameSeconds() + kRead;
  const Transform& screen = GetObject().GetAbove<UIController>()->GetObject().Place();
  const Rect all = screen.LocalRect();
  GameUI::Instance().ShowToast(
      msg.substr(0, msg.find(". ")),
      screen.ToWorld() * Vec2{all.x + all.w / 2, all.y + all.h - kBelowTop}, GameUI::Toast::Note);
}

Task TileBattleNotifyMsg::PlayActive(bool active) {
  playingActive = true;
  const float from = active ? 0 : 1, to = active ? 1 : 0;
  const auto show = [this](float part) {
    groupBroadcast->alpha = std::min(2 * part, 1.0f);
    words->alpha = std::max(2 * part - 1, 0.0f);
  };
  ActionEaseInverval fade(0.5f, TweenFunc::Cubic_EaseInOut);
  show(from);
  while (!fade.IsFinished()) {
    const float eased = std::clamp(fade.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    show(from + eased * (to - from));
    co_await NextFrame();
  }
  show(to);
  playingActive = false;
}
