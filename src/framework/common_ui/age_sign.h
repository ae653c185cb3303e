#pragma once

#include "platform/core/component.h"
#include "platform/view/bind.h"

// Says for which age the game is. A tap shows more or less of it, a finger moves it anywhere; then
// it steps back.
class AgeSign : public Component {
 public:
  void Toggle18Sign(bool detail);
  void OnDragGroup(Object& dragged);
  void OnEndDrag();

  Ref<Object> group18Sign, group18SignDetail;

 private:
  static void KeepOnScreen(Object& sign);
  Task Dim(Ref<Object> sign);
  Task EndDrag();

  bool is_dragging_ = false;
};
