#pragma once

#include "platform/core/component.h"
#include "platform/core/geometry.h"
#include "platform/draw/sprite.h"
#include "platform/ui/camera.h"

namespace ui {

// The sheet that widgets are drawn on, in the order of the tree. The topmost one on a screen takes
// the size of what its camera sees, in UI units; those below it may be sorted apart.
class Canvas : public Component {
 public:
  // Which side of the screen always has the length it was designed for. Fit: all of the design is
  // seen.
  enum class Match : uint8_t { Fit, Width, Height };
  void SetMatch(Match match);

  // Stands in a scene like a picture, by its z, at 100 units to one of the scene.
  void SetInScene(bool in_scene);
  bool IsInScene() const { return in_scene_; }

  // Canvases with a higher order are drawn later and hit first, whatever the tree says. The order
  // of the others is 0.
  void SetSorting(int order);
  void ClearSorting();
  bool HasSorting() const { return has_sorting_; }
  int Sorting() const { return sorting_; }

  // The topmost canvas on an object or above it, if there is one.
  static Canvas* RootOf(const Object& object);
  bool IsRoot() const { return RootOf(GetObject()) == this; }
  // Takes the size of the screen, now. Done each frame, too.
  void FitScreen();

  void OnCreated() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  Match match_ = Match::Fit;
  bool in_scene_ = false;
  bool has_sorting_ = false;
  int sorting_ = 0;
};

// Holds for everything below it: how much can be seen, whether widgets answer, and whether the
// pointer stops here. An invisible group still takes the pointer.
class CanvasGroup : public Component {
 public:
  float alpha = 1;
  bool interactable = true;
  bool blocks_pointer = true;

  // How much is seen of `object` below all its groups, 0 to 1.
  static float AlphaOf(const Object& object);
  static bool IsInteractable(const Object& object);

  void CopyFrom(const Component& sample, const Copies& copies) override;
};

// While it is disabled, the pointer goes past the object and everything below it.
class Raycaster : public Component {};

// Only what lies within the rectangle can be seen and touched of everything below.
class Clip : public Component {
 public:
  draw::Edges fade;  // so far from its edges it thins out
  draw::Edges
      beyond;  // so far outside of them it is still seen: shadows, frames around what is chosen
};

}  // namespace ui
