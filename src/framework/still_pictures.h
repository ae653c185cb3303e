#pragma once

#include <deque>

#include "framework/tween.h"
#include "platform/ui/image.h"

class UIManager;

// Pictures of the view: the ground that screens stand on, and what fades away when one of them has
// come or gone. They are used again and again.
class StillPictures {
 public:
  explicit StillPictures(UIManager& screens) : screens_(screens) {}

  Ref<ui::RawImage> Take();
  void Store(Ref<ui::RawImage>& picture);
  size_t Stored() const { return stored_.size(); }

  // The scene and the screens of the lowest layer as they are now, at half the size.
  void Capture(ui::RawImage& picture) { Capture(picture, 2); }
  // Whether the phone has taken the drawing context since the last asking, with all of them.
  bool WereLost();

  // A screen has come over `picture`: what was there before fades away.
  void FadeBehind(const ui::RawImage& picture);
  // A screen is about to go, or a page to be turned: it fades away over what comes then.
  void FadeView(std::string_view time, TweenFunc::TweenType curve);

 private:
  void Capture(ui::RawImage& picture, int divisor);
  ui::RawImage& Create();
  ui::RawImage& Fading();
  void FadeAway(std::string_view time, TweenFunc::TweenType curve);

  UIManager& screens_;
  std::deque<Ref<ui::RawImage>> stored_;
  Ref<ui::RawImage> fading_;
  draw::TexturePtr last_view_;
  draw::TexturePtr last_taken_;
  int last_revision_ = 0;
  int64_t view_taken_ = -1;  // in which frame: of several that go at once, only the first was seen
};
