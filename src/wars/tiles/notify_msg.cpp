#include "wars/tiles/notify_msg.h"

#include <algorithm>
#include <utility>

#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/receive_reward_ui.h"
#include "framework/tween.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/world.h"
#include "platform/ui/input.h"

UI_BIND(TileBattleNotifyMsg, groupBroadcast, words, messageNofity)

namespace {

// Seconds that each can be read.
constexpr double kOneOfSeveral = 1, kLast = 1.5, kOfItem = 3, kOfAnswer = 3, kOfBlow = 3;

// "Sâm đã trả lại ngài".
bool IsOfReturn(const std::string& msg) {
  return msg.find(" đã trả lại ") != std::string::npos;
}

// "Mũi tên của ngài trúng quân Sen", "Bảo hộ của ngài che chở quân Sen": soon over, and seen on the
// map or beside the item.
bool IsOfItem(const std::string& msg) {
  return msg.find(" trúng quân ") != std::string::npos ||
         msg.find(" che chở quân ") != std::string::npos;
}

// What he has just aimed: he waits to hear of it.
bool IsOfOwnHit(const std::string& msg) {
  constexpr const char* kHits[] = {"Mũi tên của ngài ", "Bảo hộ của ngài ", "Lá ngón làm ",
                                   "Khóa đồng giữ chân "};
  return std::ranges::any_of(kHits, [&msg](const char* hit) { return msg.starts_with(hit); });
}

// He sees what it does to a count.
bool IsOfOwnItem(const std::string& msg) {
  return IsOfOwnHit(msg) || IsOfReturn(msg);
}

bool SpeaksToPlayer(const std::string& msg) {
  return msg.find("ngài") != std::string::npos;
}

// "Quân ngài thắng", "sau trận của ngài": what others do to "quân ngài" stands within a sentence.
bool IsOfOwnFight(const std::string& msg) {
  return SpeaksToPlayer(msg) && !IsOfReturn(msg) && msg.find("quân ngài") == std::string::npos;
}

// "Mạc đánh tan quân ngài", "quân ngài bị Mạc đánh tan", "Mũi tên của Mạc làm quân ngài tan".
bool IsOfDefeat(const std::string& msg) {
  return msg.find("quân ngài tan") != std::string::npos ||
         (msg.find("quân ngài") != std::string::npos && msg.find(" đánh tan") != std::string::npos);
}

// "Địch đánh quân ngài ở ô E8: ...": he may have to act on it before all else.
bool IsOfBlow(const std::string& msg) {
  return msg.starts_with("Địch đánh quân ngài");
}

// A defeat outdates it.
bool IsOfOwnArmy(const std::string& msg) {
  return SpeaksToPlayer(msg) && !IsOfOwnItem(msg);
}

// "Kỵ tướng ô F8: ..." and what comes later of him. Of blows the latest counts wherever it fell, as
// beside his strength.
bool TellOfTheSame(const std::string& one, const std::string& other) {
  if (IsOfBlow(one) && IsOfBlow(other)) return true;
  const size_t subject = one.find(": ");
  return subject != std::string::npos && other.compare(0, subject + 1, one, 0, subject + 1) == 0;
}

bool IsWarHidden() {
  const bool rewards =
      GameUI::Exists() && GameUI::Instance().IsShown(*GameUI::Instance().rewardsUI);
  return rewards || World::Instance().FindScene("battle") != nullptr;
}

bool IsOnTop(const UIController& war) {
  if (GameUI::Instance().ShowsError()) return false;  // over all else
  const auto& shown = GameUI::Instance().TopFrame(war.UILayer).ActiveControllers;
  return !shown.empty() && shown.back().Controller == &war;
}

}  // namespace

void TileBattleNotifyMsg::OnStart() {
  groupBroadcast->alpha = 0;
  groupBroadcast->blocks_pointer = false;
}

void TileBattleNotifyMsg::Answer(const std::string& msg) {
  if (IsWarHidden() || covered_ > 0) return waiting_.push_front(msg);
  constexpr double kToReadDefeat = 6;  // it says who, where, and what he can do now
  const bool is_new = currentProgress < 1 || (IsOfDefeat(currentNotifyMsg) &&
                                              clocks::GameSeconds() < shownAt + kToReadDefeat);
  const bool is_unread = is_new && !outdated_ && SpeaksToPlayer(currentNotifyMsg);
  if (is_unread && msg != currentNotifyMsg) waiting_.push_front(currentNotifyMsg);
  fade_.Stop();
  playingActive = false;
  groupBroadcast->alpha = words->alpha = 1;
  Show(msg, kOfAnswer);
  answers_ = true;
}

void TileBattleNotifyMsg::Show(const std::string& msg, double seconds) {
  currentNotifyMsg = msg;
  messageNofity->SetText(msg);
  currentProgress = 0;
  touched_ = outdated_ = answers_ = false;
  shownAt = clocks::GameSeconds();
  hideTime = shownAt + seconds;
}

void TileBattleNotifyMsg::Fade(bool active) {
  fade_ = StartTask(PlayActive(active));
}

void TileBattleNotifyMsg::ForgetOwnFights() {
  KeepOwn();
  last_defeat_.clear();
  std::erase_if(waiting_, [](const auto& each) { return IsOfOwnFight(each) || IsOfOwnHit(each); });
  outdated_ = IsOfOwnFight(currentNotifyMsg);
}

void TileBattleNotifyMsg::OnFrame() {
  if (dataSource == nullptr) return;
  constexpr float kBlowSeen = 25;
  if (!IsWarHidden()) blow_in_view_ += clocks::FrameSeconds();
  if (blow_in_view_ >= kBlowSeen) last_blow_.clear();
  Receive();
  if (!currentNotifyMsg.empty()) {
    // Whoever touches something just as it comes hasn't seen it yet.
    constexpr double kNoticed = 0.5;
    const bool noticed = !IsWarHidden() && clocks::GameSeconds() >= shownAt + kNoticed;
    touched_ = touched_ || (noticed && ui::Input::Instance().HasTouchBegun());
    if (currentProgress < 1) {
      // Whoever has gone on into a battle reads it afterwards.
      if (IsOfBlow(currentNotifyMsg) && IsWarHidden()) hideTime = clocks::GameSeconds() + kOfBlow;
      const bool over = clocks::GameSeconds() >= hideTime || (outdated_ && !playingActive);
      if (over) currentProgress = 1;
      return;
    }
    if (Stays()) return;
    currentNotifyMsg.clear();
    Fade(false);
    return;
  }
  if (playingActive) return;
  if (!IsReady()) {
    if (in_view_ == 0) KeepOwn();
    return;
  }
  const bool has_come_back = !news_.empty() && IsOfReturn(news_.front());
  const bool comes_first = waiting_.empty() || (has_come_back && !IsOfOwnHit(waiting_.front()));
  auto& next = comes_first || covered_ > 0 ? news_ : waiting_;
  if (next.empty()) return;
  const bool is_last = next.size() == 1;
  currentNotifyMsg = std::move(next.front());
  next.pop_front();
  if (covered_ > 0) return TellOverWhatCoversIt(std::exchange(currentNotifyMsg, {}));
  const bool is_of_item = IsOfItem(currentNotifyMsg) || IsOfOwnItem(currentNotifyMsg);
  Show(currentNotifyMsg, IsOfBlow(currentNotifyMsg) ? kOfBlow
                         : is_of_item               ? kOfItem
                         : is_last                  ? kLast
                                                    : kOneOfSeveral);
  Fade(true);
}

// What comes over the map only in passing is waited for. A battle, and the rewards after it, hide
// all of it.
bool TileBattleNotifyMsg::IsReady() {
  constexpr float kPassing = 1, kSettled = 0.2f;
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
  if (outdated_) return false;
  if (!IsReady()) {
    hideTime = clocks::GameSeconds();
    if (in_view_ == 0) KeepOwn();
    const bool is_struck = !waiting_.empty() && IsOfBlow(waiting_.front());
    if (is_struck && !touched_) waiting_.insert(waiting_.begin() + 1, currentNotifyMsg);
    return !touched_ && !is_struck;  // he has gone on, maybe into the next battle
  }
  if (covered_ > 0) {
    waiting_.push_front(currentNotifyMsg);
    return false;
  }
  KeepOwn();
  if (waiting_.empty()) return !touched_;
  if (IsOfReturn(currentNotifyMsg)) return false;
  const bool is_read = touched_ || clocks::GameSeconds() >= hideTime + kRead;
  const bool is_outdated = std::ranges::any_of(
      waiting_, [this](const std::string& each) { return TellOfTheSame(currentNotifyMsg, each); });
  if (IsOfOwnItem(waiting_.front()) || IsOfBlow(waiting_.front())) {
    if (!is_read && !is_outdated) waiting_.insert(waiting_.begin() + 1, currentNotifyMsg);
    return false;
  }
  return !is_read && !is_outdated;
}

// What came back to him is told before all else, as he sees its count rise; then a defeat, and
// nothing that he was to hear of his army from before it.
void TileBattleNotifyMsg::Receive() {
  std::string msg;
  while (dataSource->PopBattleNotifyMsg(msg), !msg.empty()) {
    if (IsOfOwnHit(msg)) {
      outdated_ = outdated_ || (answers_ && !IsOfOwnHit(currentNotifyMsg));
      Answer(msg);
      continue;
    }
    const bool is_defeat = IsOfDefeat(msg);
    if (is_defeat) {
      last_defeat_ = msg.substr(0, msg.find(". "));
      last_blow_.clear();
      std::erase_if(news_, IsOfOwnArmy);
      std::erase_if(waiting_, IsOfOwnArmy);
      outdated_ = outdated_ || IsOfOwnArmy(currentNotifyMsg);
    }
    if (IsOfBlow(msg)) {
      const size_t what = msg.find(": ") + 2;
      last_blow_ = msg.substr(what, msg.find(", ", what) - what);  // without who it was
      blow_in_view_ = 0;
      std::erase_if(news_, [&msg](const std::string& each) { return TellOfTheSame(each, msg); });
    }
    const bool is_first = is_defeat || IsOfReturn(msg) || IsOfBlow(msg);
    news_.insert(is_first ? std::ranges::find_if_not(news_, IsOfReturn) : news_.end(), msg);
  }
}

// What others do is soon outdated, and can be seen on the map.
void TileBattleNotifyMsg::KeepOwn() {
  Receive();
  for (const std::string& msg : std::exchange(news_, {})) Keep(msg);
}

void TileBattleNotifyMsg::Keep(const std::string& msg) {
  constexpr size_t kMost = 3;
  if (!SpeaksToPlayer(msg)) return;
  std::erase_if(waiting_, [&msg](const std::string& each) { return TellOfTheSame(each, msg); });
  const auto others = std::ranges::find_if_not(waiting_, IsOfOwnItem);
  waiting_.insert(IsOfReturn(msg) || IsOfBlow(msg) ? others : waiting_.end(), msg);
  const auto oldest = std::ranges::find_if_not(
      waiting_, [](const std::string& each) { return IsOfOwnItem(each) || IsOfBlow(each); });
  if (waiting_.size() > kMost && oldest != waiting_.end()) waiting_.erase(oldest);
}

// A dialog lies over the map: whoever chats is told, too, that he has lost. What he can do now is
// said on the map.
void TileBattleNotifyMsg::TellOverWhatCoversIt(const std::string& msg) {
  // "Trần Quang chiếm ô D10!" of the battle that he is about to watch.
  if (msg.starts_with(Player().Index().UserName() + " ")) return;
  Keep(msg);
  constexpr float kBelowTop = 74;  // over the title, not over what he can touch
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
