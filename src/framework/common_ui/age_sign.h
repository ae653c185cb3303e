#pragma once

#include "platform/core/component.h"
#include "platform/view/bind.h"

// Says for which age the game is. It stands where the screen in view keeps a place for it, until a
// finger moves it. A tap shows more or less of it; then it steps back.
class AgeSign : public Component {
 public:
  void OnLateFrame() override;

  void Toggle18Sign(bool detail);
  void OnDragGroup(Object& dragged);
  void OnEndDrag();

  Ref<Object> group18Sign, group18SignDetail;

 private:
  void LieOver(const Object& place);
  void StandAt(Vec2 at);
  static void KeepOnScreen(Object& sign);
  Task Dim(Ref<Object> sign);
  Task EndDrag();

  bool is_dragging_ = false;
  bool was_moved_ = false;
  Vec2 stands_at_;
};

// A place for the sign; without a sign it leaves no gap.
class AgePlace : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;
};
