#pragma once

#include "platform/core/component.h"
#include "platform/view/bind.h"

// Says for which age the game is. It stands where the screen in view keeps a place for it, until a
// finger moves it. A tap shows all of it; then it steps back. The text goes after a while, with the
// screen that it was opened on, and at a touch elsewhere, which does what it would do without it.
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
  void CloseWhenRead(const Object* place_in_view);
  static void KeepOnScreen(Object& sign);
  Task Dim(Ref<Object> sign);
  Task EndDrag();

  bool is_dragging_ = false;
  bool was_moved_ = false;
  Vec2 stands_at_;
  const Object* opened_at_ = nullptr;  // only to compare with
  float open_for_ = 0;                 // seconds
};

// A place for the sign; without a sign it leaves no gap.
class AgePlace : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;
};
