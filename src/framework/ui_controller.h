#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "framework/lost_answers.h"
#include "platform/core/component.h"
#include "platform/core/event.h"
#include "platform/ui/canvas.h"

// A screen that takes arguments hides the Show without any, and shall.
#pragma clang diagnostic ignored "-Woverloaded-virtual"

class UIController;

// A part that is refreshed with its screen, while that is in front.
class IRefreshUIListener {
 public:
  virtual ~IRefreshUIListener() = default;
  virtual void OnRefreshUI(UIController&) {}
  virtual void OnUISecond() {}  // at once, then each time a second has passed
};

// A part that follows its screen through its steps.
class IActiveUIListener {
 public:
  virtual ~IActiveUIListener() = default;
  virtual void OnStartUI(UIController&) {}
  virtual void OnActiveUI(UIController&) {}
  virtual void OnDeactiveUI(UIController&) {}
  virtual void OnRemoveUI(UIController&) {}
};

// The base of every screen and dialog. UIManager moves it through its steps: started and activated
// when shown, deactivated while another screen covers it, refreshed each frame while in front,
// removed at the end. A step that fails is logged and ends only itself.
class UIController : public Component {
 public:
  int UILayer = 0;  // where it was last activated
  bool IsActive = false;
  bool IsStarted = false;
  int AwaitedAnswers = 0;  // see lost_answers.h

  // What GameUI::Open calls. A screen that takes arguments declares a Show of its own.
  virtual void Show() {}

  // Moves the screen out, then releases it. Does nothing while it is locked or has no way out.
  void Close();
  // Closes a screen whose time is over. For a moment nothing below its board hears a touch, which
  // would be meant for one of its buttons.
  void End();
  // Runs once, when the screen is closed; not when all screens are released.
  Event<> closed;
  // No news comes over a question.
  virtual bool IsQuestion() const { return false; }
  // Where the player stays for long: news comes there, too, rather than wait until he closes it.
  virtual bool IsPlace() const { return false; }
  // A lost answer doesn't close it: something was written or arranged on it, or success leaves it
  // open as well.
  virtual bool HoldsWork() const { return false; }
  // What it asks for ends the login: after a lost answer the game begins anew.
  virtual bool EndsLogin() const { return false; }
  // What happens on it happens now: its clocks run and it ends, too, while a dialog lies over it.
  virtual bool GoesOn() const { return false; }
  // The back key, while it stands in front: true when it was used.
  virtual bool OnBackKey();

  // `listener` follows the screen until that is removed.
  void RegisterActiveListener(IActiveUIListener& listener);
  void UnregisterActiveListener(const IActiveUIListener& listener);
  void RegisterRefreshListener(IRefreshUIListener& listener);
  void UnregisterRefreshListener(const IRefreshUIListener& listener);

  // Called by the screen manager only.
  void UIOpen(std::optional<RefBase> asker, std::function<void(UIController&)> leave);
  void UIActive(int layer);
  void UIShow(const std::function<void(UIController&)>& show);
  void UIStart();
  void UIDeactive();
  void UIRefresh();
  void UIRemoved();
  void Leave();                                       // ends it, once it has moved out
  bool LeadsOn() const { return leave_ != nullptr; }  // whether closing leads to another state
  bool HasFailed() const {
    return !failed_.empty();
  }  // whether a step has failed since it was opened

  // The screen closes when `asker` goes.
  void SetAsker(std::optional<RefBase> asker) { asker_ = std::move(asker); }
  bool IsAskerGone() const { return asker_ && !*asker_; }

 protected:
  virtual void OnUIStart() {}
  virtual void OnUIActive() {}
  virtual void OnUIDeactive() {}
  virtual void OnUIRefresh() {}
  virtual void OnUISecond() {}  // at once, then each time a second has passed
  virtual void OnUIRemoved() {}

 private:
  template <class Part>
  struct Heard {
    explicit Heard(Part& part)
        : part(&part),
          life(dynamic_cast<const Watched*>(&part)),
          watched(static_cast<bool>(life)) {}
    bool IsGone() const { return watched && !life; }
    Part* part;
    RefBase life;
    bool watched;
    int64_t second = -1;
  };
  void TellParts(void (IActiveUIListener::*step)(UIController&));
  void Fails(std::string_view step);
  template <class Run>
  void Step(std::string_view step, Run run);

  std::vector<Heard<IActiveUIListener>> active_listeners_;
  std::vector<Heard<IRefreshUIListener>> refresh_listeners_;
  std::optional<RefBase> asker_;
  std::function<void(UIController&)> leave_;
  std::string failed_;  // the last step that failed
  int64_t second_ = -1;
};

// For the request that a dialog sends: closes it when the server agrees, or may have agreed before
// the line broke. A refusal leaves it as it was. `then` is for what comes after an agreement, also
// when the player has closed the dialog meanwhile.
//
//   NET_PhatChan(points, hero, CloseOnSuccess(*this));
//   NET_Patrol(hero, CloseOnSuccess(*this, [](const auto& reply) { Celebrate(reply->Reward); }));
template <class Then>
auto CloseOnSuccess(UIController& dialog, Then then) {
  return [dialog = Ref<UIController>(&dialog), held = lost_answers::Await(&dialog),
          then = std::move(then)](const auto& answer) mutable {
    bool success = false;
    if constexpr (std::is_same_v<std::decay_t<decltype(answer)>, bool>) {
      success = answer;
    } else {
      success = answer->Success();
    }
    if (!success) return;
    if (dialog) dialog->Close();
    if constexpr (std::is_invocable_v<Then&>) {
      then();
    } else {
      then(answer);
    }
  };
}
inline auto CloseOnSuccess(UIController& dialog) {
  return CloseOnSuccess(dialog, [] {});
}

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
