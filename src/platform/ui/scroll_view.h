#pragma once

#include "platform/core/event.h"
#include "platform/core/object.h"
#include "platform/ui/pointer.h"

namespace ui {

// Moves the object "content" below it under its own rectangle, which clips it. A list that is
// swiped runs on, and comes back when it was pulled beyond its ends. It thins out towards an edge
// beyond which there is more.
class ScrollView : public Component, public PointerTarget {
 public:
  // After the content has moved, late in the frame; never inside the call that moved it. With the
  // normalised position.
  Event<Vec2> change;

  Object& Content() const;
  void SetContent(Object& content) { content_ = &content; }
  void SetAxes(bool horizontal, bool vertical);
  bool IsMap() const { return horizontal_ && vertical_; }  // not a list
  void SetFade(float length) { fade_ = length; }
  // How far it may thin out at the start (x) and the end (y): whole lines of a list don't.
  void LimitFade(Vec2 most);
  // Without a bar the content takes its room, too, and keeps the edges of what stands above.
  void SetFills(bool fills) { fills_ = fills; }

  // 0 is left and bottom, 1 is right and top. Content that fits is at 0 and 1.
  Vec2 Normalized() const;
  void SetVertical(float position);

  // How far the content's upper left corner has been moved out of view.
  Vec2 Offset() const;
  void SetOffset(Vec2 offset);
  Vec2 Room() const;  // what there is to scroll; never negative
  void Stop() { velocity_ = {0, 0}; }
  // Moves by the least that shows the object.
  void Show(const Object& object);

  unsigned Takes() const override;
  bool IsSliding() const override;
  void OnGrip(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnWheel(const PointerEvent& event) override;
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateFrame() override;
  int FrameOrder() const override { return -100; }  // lists hear of it in the same frame
  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  Rect ContentRect() const;
  void Glide(float seconds);
  void ShowBar();
  void FadeEdges();

  mutable Ref<Object> content_;
  bool horizontal_ = false;
  bool vertical_ = true;
  float fade_ = 0;
  Vec2 most_fade_{1e6f, 1e6f};
  bool fills_ = false;
  float beside_ = 0;  // what the content leaves to the bar
  bool dragging_ = false;
  Vec2 grip_;  // offset at the beginning of the drag, and where the finger was
  Vec2 finger_;
  Vec2 velocity_;  // of the offset, a second
  Vec2 last_offset_;
  Vec2 told_offset_;
  Vec2 told_room_{-1, -1};  // nothing was told yet
};

}  // namespace ui
