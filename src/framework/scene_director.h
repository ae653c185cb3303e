#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "framework/tween.h"
#include "platform/core/component.h"
#include "platform/core/geometry.h"
#include "platform/ui/image.h"

// What changes while the view is covered: begins beside the running scene, takes hold unseen.
class SceneLoader {
 public:
  virtual ~SceneLoader() = default;
  virtual void PreLoad() {}      // while the view is being covered
  virtual void PreLoadDone() {}  // it is covered
};

// Opens the scene of a template, "UI/battle" as the scene "battle".
class SceneFileLoader : public SceneLoader {
 public:
  explicit SceneFileLoader(std::string name) : fileName(std::move(name)) {}
  void PreLoad() override;
  void PreLoadDone() override;
  std::string fileName;
};

class SceneDirector;

// Covers the view, changes what has to change, uncovers it.
class SceneTransitionSequential {
 public:
  virtual ~SceneTransitionSequential() = default;

  std::shared_ptr<SceneLoader> sceneLoader;
  std::function<void()> onStepOutDidFinish, onStepInEnter, onStepInDidFinish;
  // Whatever can be seen can be touched, also while it is still becoming clear.
  bool answers_at_once = true;
  float settles = 0;  // for so many seconds after it is clear a touch still rests

  Task Execute(SceneDirector& director);

 protected:
  // True when their half is finished.
  virtual bool StepOut(float dt) { return true; }
  virtual bool StepIn(float dt) { return true; }
  virtual void Enter(Component& director) {}
  virtual void End() {}
};

// By a surface of one colour. Each half takes half of the time.
class TransitionFade : public SceneTransitionSequential {
 public:
  explicit TransitionFade(float seconds = 0) : duration(seconds) {}

  float duration;
  Color color{0, 0, 0, 0};
  TweenFunc::TweenType tweenOut = TweenFunc::Linear;
  TweenFunc::TweenType tweenIn = TweenFunc::Linear;

 protected:
  bool StepOut(float dt) override;
  bool StepIn(float dt) override;
  void Enter(Component& director) override;
  void End() override;

 private:
  void Cover(float alpha);

  ActionEaseInverval fade_out_, fade_in_;
  Ref<ui::Image> cover_;
};

// One transition at a time; the next waits for its turn, and the running one hurries to its end.
// The player's touch rests until the last one uncovers the view: callers need not see to it.
class SceneDirector : public Component {
 public:
  static SceneDirector& Instance();  // of this world, made when first asked for

  void Transtion(std::shared_ptr<SceneTransitionSequential> transition);
  bool IsRunningTransition() const { return running_; }
  bool IsAnotherWaiting() const { return !waiting_.empty(); }
  // What was there is on its way out; else the next view stands behind what still covers it.
  bool IsLeaving() const { return running_ && (is_leaving_ || IsAnotherWaiting()); }
  void HearTouch();  // unless another transition waits
  void SetLeaving(bool leaves) { is_leaving_ = leaves; }

 private:
  Task RunAll();
  void LetTouchRest();

  std::deque<std::shared_ptr<SceneTransitionSequential>> waiting_;
  bool running_ = false;
  bool touch_rests_ = false;
  bool is_leaving_ = false;
};
