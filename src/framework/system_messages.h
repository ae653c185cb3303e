#pragma once

#include <cstdint>
#include <list>
#include <string>

// What the server announces to everybody, in the order in which the broadcast bar shows it.
struct SystemMsgData {
  std::string Message;
  int32_t Priority = 0;  // smaller is more urgent
  int32_t Count = 0;     // passes still to show
  double TimeAdd = 0;
  bool IsShowing = false;
  float Progress = 0;  // 1: the pass has played through
  float Gone = 0;      // how much of its text had left a bar that was closed meanwhile
};

class SystemMessages {
 public:
  static constexpr size_t MAX_NOTIFICATIONS = 10;
  static SystemMessages& Instance();

  void PushSytemMsg(const std::string& message, int32_t priority, int32_t count);
  SystemMsgData* PopSystemMsg();  // the one to show now; none when there is nothing to say
  void EndAll();                  // their login has ended
  size_t Count() const { return mListSystemMsg.size(); }

 private:
  std::list<SystemMsgData> mListSystemMsg;
};
