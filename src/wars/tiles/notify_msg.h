#pragma once

#include <deque>
#include <string>

#include "platform/ui/canvas.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"
#include "wars/tiles/data_sources.h"

// News of the war, one after the other. What speaks to the player himself, of his own army, stays
// until he has touched something with it in view or more of it comes, also what has come while the
// map was covered. Once his army is beaten, what was said of it before is over; of a boss or a
// place that is named before a colon, only the latest counts. What an item does is told for some
// seconds; what one of his own has hit at once, and that it came back before all else.
class TileBattleNotifyMsg : public Component {
 public:
  void SetDataSource(ITileBattleNotifyMsgDataSource* source) { dataSource = source; }
  void Answer(const std::string& msg);  // a touch: at once, whatever stands there
  void ForgetOwnFights();               // he begins another, which may outdate what they left
  // Who last beat his army and where; empty when nobody has while it was open.
  const std::string& LastDefeat() const { return last_defeat_; }
  // What the enemy has cost his army, which still stands: for a while longer than it is told.
  const std::string& LastBlow() const { return last_blow_; }
  void ForgetBlow() { last_blow_.clear(); }

  void OnStart() override;
  void OnEnabled() override { covered_ = 0; }
  void OnFrame() override;

  Ref<ui::CanvasGroup> groupBroadcast;
  Ref<ui::CanvasGroup> words;  // seen only while the bar hides what it lies on
  Ref<ui::Label> messageNofity;

 private:
  bool IsReady();  // for the next
  bool Stays();    // the one that is shown
  void TellOverWhatCoversIt(const std::string& msg);
  void Receive();                     // what has come
  void Keep(const std::string& msg);  // for the map, when it speaks to him
  void KeepOwn();                     // of all that has come
  void Show(const std::string& msg, double seconds);
  void Fade(bool active);
  Task PlayActive(bool active);

  ITileBattleNotifyMsgDataSource* dataSource = nullptr;
  std::deque<std::string> waiting_;  // for the map, before the news
  std::deque<std::string> news_;
  std::string currentNotifyMsg;  // empty while none is shown
  std::string last_defeat_, last_blow_;
  float blow_in_view_ = 0;  // seconds that the last blow could be read beside his strength
  float currentProgress = 0;
  double shownAt = 0, hideTime = 0;
  float in_view_ = 1;  // seconds since a battle or its rewards hid the war
  float covered_ = 0;  // seconds that something has lain over it
  TaskHandle fade_;
  bool playingActive = false;
  bool touched_ = false;   // something, since it is shown
  bool outdated_ = false;  // by a later fight, or a defeat
  bool answers_ = false;   // a touch: what the next one hits outdates it
};
