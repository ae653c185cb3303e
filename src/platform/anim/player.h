#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "platform/anim/motions.h"
#include "platform/core/component.h"

namespace anim {

// What animators share: time that runs through a clip, the objects that it moves, the marks that it
// passes. Steps in the frame's own phase, after all tasks.
class Player : public Component {
 public:
  float speed = 1;

  // By the name of a file in content/anim; "soldier:soldier1-red" for one of many figures.
  void SetMotions(std::string_view name);
  void SetMotions(std::shared_ptr<const Motions> motions);
  bool HasClip(std::string_view name) const;

  void OnEnabled() override;
  void OnDisabled() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 protected:
  // Begins a clip at `from`, 0..1 of it, in time for the coming picture. False when there is no
  // such clip.
  bool Begin(std::string_view clip, float from);
  virtual void OnActivated() {}                // the object was switched on
  virtual bool Repeats(int rounds) const = 0;  // whether it goes on after so many rounds

  const Clip* Now() const { return clip_; }
  const Motions* GetMotions() const { return motions_.get(); }
  double Seconds() const { return time_; }  // since the beginning of the first round
  bool IsFresh() const { return fresh_; }
  bool WasSeen() const { return seen_; }  // since the object was switched on

 private:
  friend class Players;
  struct Rest {  // an object that is moved, and where it stood
    std::string name;
    Ref<Object> object;
    Vec2 position;
    float turn = 0;
  };
  void Step(float seconds);
  void Show(const Clip& clip, float time);
  void PassMarks(const Clip& clip, double from, double to, bool first);
  void Call(const Mark& mark);
  Rest* Find(const std::string& name);
  void Apply(const Curve& curve, float value);

  std::shared_ptr<const Motions> motions_;
  const Clip* clip_ = nullptr;
  std::vector<Rest> rests_;
  double time_ = 0;
  bool fresh_ = false;  // begun since the last step
  bool seen_ = false;
  bool at_end_ = false;
  bool was_away_ = true;  // the object itself was switched off
};

}  // namespace anim
