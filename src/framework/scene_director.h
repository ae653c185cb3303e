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
  // The player may touch while the view is still becoming clear, but not where his finger was.
  bool answers_at_once = true;
  float settles = 0;  // seconds after that for which touches still rest

  Task Execute(SceneDirector& director);

 protected:
  // Cover and uncover the view; true when that is finished.
  virtual bool StepOut(float dt) { return true; }
  virtual bool StepIn(float dt) { return true; }
  virtual bool IsSeen() const { return true; }  // the new view, while it is uncovered
  virtual float SecondsIn() const { return 0; }
  virtual void Enter(Component& director) {}
  virtual void End() {}
};

// A transition by a surface of one colour: half of the time covers the view, half uncovers it.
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
  bool IsSeen() const override;
  float SecondsIn() const override { return duration * 0.5f; }
  void Enter(Component& director) override;
  void End() override;

 private:
  void Cover(float alpha);

  ActionEaseInverval fade_out_, fade_in_;
  Ref<ui::Image> cover_;
};

// One transition at a time; the next waits for its turn, and the running one hurries to its end.
// The player's touch rests until the last one shows the new view: callers need not see to it.
class SceneDirector : public Component {
 public:
  static SceneDirector& Instance();  // of this world, made when first asked for

  void Transtion(std::shared_ptr<SceneTransitionSequential> transition);
  bool IsRunningTransition() const { return running_; }
  bool IsAnotherWaiting() const { return !waiting_.empty(); }
  // Whether the old view is still to be covered.
  bool IsLeaving() const { return running_ && (is_leaving_ || IsAnotherWaiting()); }
  void HearTouch();    // lets the player touch, unless another transition waits
  void ReturnTouch();  // lets the player touch, once no transition keeps him from it
  void SetLeaving(bool leaves) { is_leaving_ = leaves; }

 private:
  Task RunAll();
  void LetTouchRest();

  std::deque<std::shared_ptr<SceneTransitionSequential>> waiting_;
  bool running_ = false;
  bool touch_rests_ = false;
  bool is_leaving_ = false;
};
