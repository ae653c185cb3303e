#pragma once

#include <string>

#include "platform/ui/graphic.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"

// Greys what is closed, over or not reached yet.
void SetGrey(ui::Graphic& graphic, bool grey);

// Plays a clip, rests for a while, plays it again. The clip ends with `Mark AnimEnd`.
class AnimRandomLoop : public Component {
 public:
  void AnimEnd();

  std::string _animClipName;
  float _minIdleDuration = 0;
  float _maxIdleDuration = 0;

  void OnStart() override { AnimEnd(); }

 private:
  Task Rest();
};

// The gleam on a button crosses wide and narrow ones at the same pace.
class ShinyButton : public Component {
 public:
  static constexpr float BASE_WIDHT = 136;
  void OnFrame() override;  // once its width is known
};

// Stretches a mask over the whole picture, whatever part of a sheet the picture is.
class FogMask : public ui::MeshEffect {
 public:
  void Edit(draw::Mesh& mesh) override;
};

// A picture that covers the game's whole area and keeps its shape.
class FullScreenBackground : public Component {
 public:
  void UpdateSize();
  void OnFrame() override;

  Vec2 OriginalSize{1280, 720};
  Vec2 aim{0.5f, 0.5f};  // the part of the picture that stays in view, 0 to 1

 private:
  Vec2 fitted_;  // the area that it was made to cover
};

// An animator that follows a toggle, by its parameter "on".
class ToggleSwitch : public Component {
 public:
  Ref<ui::Toggle> targetToggle;
  void OnTargetToggleValueChanged(bool newValue);
  void OnStart() override;
};

// Four values as a diamond: left, up, right and down, each 0 to 1 of half the width.
class DiamondGraph : public ui::Shape {
 public:
  void Setup(float a, float b, float c, float d);

  float least = 0;  // a value that is drawn in the middle

 protected:
  void Build(draw::Mesh& mesh, const Rect& rect) override;

 private:
  float values_[4] = {};
};

// The net behind a DiamondGraph.
class DiamondNet : public ui::Shape {
 protected:
  void Build(draw::Mesh& mesh, const Rect& rect) override;
};

// The light that a drum's star throws over a celebration: beams, and a glow in their middle. Its
// edges are sharp at any size.
class DrumRays : public ui::Shape {
 public:
  DrumRays();

 protected:
  void Build(draw::Mesh& mesh, const Rect& rect) override;
};
