#pragma once

#include <string>

#include "platform/core/component.h"
#include "platform/ui/image.h"
#include "platform/view/bind.h"

// Beside a RawImage: a picture that is too large for an atlas, such as "Festival/heroes".
class Painting : public Component {
 public:
  std::string picture;
  void OnCreated() override;
};

// A view of the land below a page that needs no more height: there, and loaded, only where a screen
// has room for it, as tablets do. Of the picture one sees the middle, as much as has its place's
// shape; a low place leaves out the sky rather than the ground.
class Scenery : public Component {
 public:
  std::string picture;
  float leastHeight = 100;
  Maybe<Object> below;  // a page beside it that may end higher or lower
  Ref<Object> view;
  Ref<ui::RawImage> painting;

  void Show(std::string other);

  void OnEnabled() override { Fit(); }
  void OnLateFrame() override { Fit(); }

 private:
  void Fit();
  void StandBelow(const Transform& page);
  void ShowMiddle();
};
