#pragma once

#include <optional>
#include <vector>

#include "platform/core/component.h"
#include "platform/ui/canvas.h"

class UIController;

// Parts of a screen that live through its steps with it.
class IActiveUIListener {
 public:
  virtual ~IActiveUIListener() = default;
  virtual void OnStartUI(UIController&) {}
  virtual void OnActiveUI(UIController&) {}
  virtual void OnDeactiveUI(UIController&) {}
  virtual void OnRemoveUI(UIController&) {}
};

class IRefreshUIListener {
 public:
  virtual ~IRefreshUIListener() = default;
  virtual void OnRefreshUI(UIController&) = 0;
};

// Listeners in order; the same one may stand in it twice. One that was destroyed is passed over.
template <class Listener>
class UIListeners {
 public:
  void Add(Listener& listener) {
    const auto* watched = dynamic_cast<const Watched*>(&listener);
    entries_.push_back({&listener, RefBase(watched), watched != nullptr});
  }
  void Remove(const Listener& listener) {
    const auto at = std::find_if(entries_.begin(), entries_.end(),
                                 [&](const Entry& entry) { return entry.listener == &listener; });
    if (at != entries_.end()) entries_.erase(at);
  }
  void Clear() { entries_.clear(); }
  size_t Count() const { return entries_.size(); }

  template <class Call>
  void FirstToLast(const Call& call) {
    for (size_t i = 0; i < entries_.size(); ++i) At(i, call);
  }
  // Reads the list anew at each step: a listener may take itself off it.
  template <class Call>
  void LastToFirst(const Call& call) {
    for (size_t i = entries_.size(); i-- > 0;) {
      if (i < entries_.size()) At(i, call);
    }
  }

 private:
  struct Entry {
    Listener* listener;
    RefBase life;
    bool watched;
  };
  template <class Call>
  void At(size_t index, const Call& call) {
    const Entry entry = entries_[index];
    if (!entry.watched || entry.life) call(*entry.listener);
  }
  std::vector<Entry> entries_;
};

// The base of every screen and dialog. UIManager moves it through its steps: started and activated
// when shown, deactivated while another screen covers it, refreshed each frame while in front,
// removed at the end.
class UIController : public Component {
 public:
  int UILayer = 0;  // where it was last activated
  bool IsActive = false;
  bool IsStarted = false;

  // One that is registered while the screen is active hears so at once.
  void RegisterActiveListener(IActiveUIListener& listener);
  void UnregisterActiveListener(const IActiveUIListener& listener);
  void RegisterRefreshListener(IRefreshUIListener& listener);
  void UnregisterRefreshListener(const IRefreshUIListener& listener);

  // Called by the screen manager only.
  void UIActive(int layer);
  void UIStart();
  void UIDeactive();
  void UIRefresh();
  void UIRemoved();

  // The close button: its DialogAnim slides it out. A screen that closes otherwise has its own.
  void Close();
  // The back key, while it stands in front: true when it was used. Closes what has a DialogAnim.
  virtual bool OnBackKey();

  // It acts for another screen, or a part of one: without that there is nothing left to do.
  void ClosesWith(RefBase asker) { asker_ = std::move(asker); }
  bool IsAskerGone() const { return asker_ && !*asker_; }

 protected:
  virtual void OnUIStart() {}
  virtual void OnUIActive() {}
  virtual void OnUIDeactive() {}
  virtual void OnUIRefresh() {}
  virtual void OnUIRemoved() {}

 private:
  UIListeners<IActiveUIListener> active_listeners_;
  UIListeners<IRefreshUIListener> refresh_listeners_;
  std::optional<RefBase> asker_;
};

// A tab's panel or an embedded view: hidden without being switched off, so that it keeps its state.
class UIGroup : public Component {
 public:
  void Switch(bool active);

  // For those who derive: after every switch; and when the screen goes, to drop the content.
  virtual void OnSwitch(bool active) {}
  virtual void Clean() {}

 private:
  Ref<ui::CanvasGroup> canvas_group_;
};
