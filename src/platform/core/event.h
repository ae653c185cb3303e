#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "platform/core/guard.h"
#include "platform/core/watched.h"

using ListenerId = uint32_t;

// An ordered list of listeners. Listeners may be added and removed while it is raised: a removed
// one is not called any more, a new one hears from the next time on. One that belongs to an owner
// ends with that owner. A listener that fails is logged and does not silence the others.
template <class... Args>
class Event {
 public:
  using Handler = std::function<void(Args...)>;

  ListenerId Add(const Watched* owner, Handler handler) {
    if (!list_) list_ = std::make_shared<List>();
    // One that is hardly ever raised must not keep the listeners of all who came and went.
    if (list_->entries.size() == list_->entries.capacity()) list_->Sweep();
    const ListenerId id = ++list_->last_id;
    list_->entries.push_back(
        std::make_unique<Entry>(Entry{id, owner != nullptr, RefBase(owner), std::move(handler)}));
    return id;
  }

  // Takes one listener away; an id that has ended does nothing.
  void Remove(ListenerId id) {
    if (!list_) return;
    for (auto& entry : list_->entries) {
      if (entry->id == id) return End(*entry);
    }
  }

  // Takes away all listeners of this owner.
  void RemoveAllOf(const Watched* owner) {
    if (!list_) return;
    for (size_t i = 0; i < list_->entries.size(); ++i) {
      Entry& entry = *list_->entries[i];
      if (entry.owned && entry.owner.Target() == owner) entry.ended = true;
    }
    list_->Sweep();
  }

  void Clear() {
    if (!list_) return;
    for (auto& entry : list_->entries) entry->ended = true;
    list_->Sweep();
  }

  bool HasListeners() const {
    if (!list_) return false;
    for (const auto& entry : list_->entries) {
      if (entry->Lives()) return true;
    }
    return false;
  }

  void operator()(Args... args) const {
    if (!list_) return;
    const std::shared_ptr<List> list = list_;  // the event itself may go while it is raised
    const size_t count = list->entries.size();
    ++list->depth;
    for (size_t i = 0; i < count; ++i) {
      Entry& entry = *list->entries[i];
      if (entry.Lives()) Guarded("listener", [&] { entry.handler(args...); });
    }
    --list->depth;
    list->Sweep();
  }

 private:
  struct Entry {
    ListenerId id;
    bool owned;
    RefBase owner;
    Handler handler;
    bool ended = false;

    bool Lives() const { return !ended && (!owned || owner); }
  };
  struct List {
    std::vector<std::unique_ptr<Entry>> entries;
    ListenerId last_id = 0;
    int depth = 0;

    void Sweep() {
      if (depth == 0) std::erase_if(entries, [](const auto& entry) { return !entry->Lives(); });
    }
  };

  void End(Entry& entry) {
    entry.ended = true;
    list_->Sweep();
  }

  std::shared_ptr<List> list_;
};
