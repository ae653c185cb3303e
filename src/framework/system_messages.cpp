/*
 * Keeps announcements in a list sorted on entry and plays the front one pass by pass. PopSystemMsg
 * hands out a pointer into the list; whoever shows the message raises Progress through it, and a
 * later call then repeats or drops it.
 */
#include "framework/system_messages.h"

#include <algorithm>

#include "platform/core/clock.h"

SystemMessages& SystemMessages::Instance() {
  static SystemMessages messages;
  return messages;
}

void SystemMessages::PushSytemMsg(const std::string& message, int32_t priority, int32_t count) {
  const SystemMsgData added{.Message = message,
                            .Priority = priority,
                            .Count = std::max(count, 0),
                            .TimeAdd = clocks::RealSeconds()};
  // A message on its last pass already has Count 0, so it is passed over here and cannot be
  // interrupted.
  const auto head = std::find_if(mListSystemMsg.begin(), mListSystemMsg.end(),
                                 [](const SystemMsgData& one) { return one.Count > 0; });
  SystemMsgData* first = head == mListSystemMsg.end() ? nullptr : &*head;
  if (first != nullptr && first->IsShowing && first->Priority > priority) {
    first->Count = 0;  // its pass plays on, then it goes
    mListSystemMsg.insert(std::next(head), added);
  } else {
    // Goes in before the first less urgent one, so equal priorities keep their order of arrival.
    const auto place =
        std::find_if(first ? head : mListSystemMsg.begin(), mListSystemMsg.end(),
                     [&](const SystemMsgData& one) { return one.Priority > priority; });
    mListSystemMsg.insert(place, added);
  }
  while (mListSystemMsg.size() > MAX_NOTIFICATIONS) {
    auto oldest = mListSystemMsg.end();
    for (auto at = mListSystemMsg.begin(); at != mListSystemMsg.end(); ++at) {
      if (&*at != first && !at->IsShowing &&
          (oldest == mListSystemMsg.end() || at->TimeAdd < oldest->TimeAdd))
        oldest = at;
    }
    mListSystemMsg.erase(oldest);
  }
}

void SystemMessages::EndAll() {
  for (SystemMsgData& one : mListSystemMsg) {  // the bar may still hold one
    // Both values together make PopSystemMsg drop the message at its next call, without freeing it
    // under a holder now.
    one.Count = 0;
    one.Progress = 1;
  }
}

SystemMsgData* SystemMessages::PopSystemMsg() {
  while (!mListSystemMsg.empty()) {
    SystemMsgData& first = mListSystemMsg.front();
    if (first.Progress < 1) {
      if (!first.IsShowing) {
        first.IsShowing = true;
        // Paid at the start of a pass: with Count 2 it falls to 1, the pass ends, Progress is
        // reset, it falls to 0, and after that pass the message goes.
        --first.Count;
      }
      return &first;
    }
    if (first.Count <= 0) {
      mListSystemMsg.pop_front();
    } else {
      first.IsShowing = false;
      first.Progress = 0;
    }
  }
  return nullptr;
}
