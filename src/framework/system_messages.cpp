#include "framework/system_messages.h"

#include <algorithm>

#include "platform/core/clock.h"

SystemMessages& SystemMessages::Instance() {
  static SystemMessages messages;
  return messages;
}

void SystemMessages::Push(const std::string& message, int32_t priority, int32_t count) {
  const SystemMsgData added{.Message = message,
                            .Priority = priority,
                            .Count = std::max(count, 0),
                            .TimeAdd = clocks::RealSeconds()};
  const auto head = std::find_if(messages_.begin(), messages_.end(),
                                 [](const SystemMsgData& one) { return one.Count > 0; });
  SystemMsgData* first = head == messages_.end() ? nullptr : &*head;
  if (first != nullptr && first->IsShowing && first->Priority > priority) {
    first->Count = 0;  // its pass plays on, then it goes
    messages_.insert(std::next(head), added);
  } else {
    const auto place =
        std::find_if(first ? head : messages_.begin(), messages_.end(),
                     [&](const SystemMsgData& one) { return one.Priority > priority; });
    messages_.insert(place, added);
  }
  while (messages_.size() > MAX_NOTIFICATIONS) {
    auto oldest = messages_.end();
    for (auto at = messages_.begin(); at != messages_.end(); ++at) {
      if (&*at != first && !at->IsShowing &&
          (oldest == messages_.end() || at->TimeAdd < oldest->TimeAdd))
        oldest = at;
    }
    messages_.erase(oldest);
  }
}

SystemMsgData* SystemMessages::Pop() {
  while (!messages_.empty()) {
    SystemMsgData& first = messages_.front();
    if (first.Progress < 1) {
      if (!first.IsShowing) {
        first.IsShowing = true;
        --first.Count;
      }
      return &first;
    }
    if (first.Count <= 0) {
      messages_.pop_front();
    } else {
      first.IsShowing = false;
      first.Progress = 0;
    }
  }
  return nullptr;
}
