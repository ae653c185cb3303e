#pragma once

#include <memory>
#include <optional>

#include "platform/core/component.h"
#include "platform/core/geometry.h"
#include "platform/draw/canvas.h"

namespace ui {

// Something that can be seen over its object's rectangle. Below a canvas it is drawn in the order
// of the tree, in a scene by its z; there, 100 of its units are one of the scene.
class Graphic : public Component {
 public:
  Color GetColor() const { return color_; }
  void SetColor(Color color);
  float Alpha() const { return static_cast<float>(color_.a) / 255; }
  void SetAlpha(float alpha);

  // How it is drawn; may be changed at any time. None: plainly.
  draw::Material* GetMaterial() const { return material_.get(); }
  void SetMaterial(const draw::Material& material);
  void ClearMaterial() {
    material_.reset();
    Changed();
  }

  // Whether the pointer stops at it. In a scene it passes until this is set.
  bool TakesPointer() const { return takes_pointer_; }
  void SetTakesPointer(bool takes) { takes_pointer_ = takes; }
  // `point` is relative to the object's pivot.
  virtual bool Contains(Vec2 point) const;

  // The size that it likes, for a given width if there is one.
  virtual Vec2 Preferred(std::optional<float> width) const { return {0, 0}; }

  // `place` leads to the view's coordinates; `alpha` is that of the groups above.
  virtual void Draw(draw::Canvas& canvas, const Affine2& place, float alpha) = 0;
  // In a scene: how long a unit of what it draws is there.
  virtual float SceneUnit() const { return 0.01f; }
  // Where it may draw, for leaving out what can't be seen.
  virtual Rect Reach() const;

  enum class Tone : uint8_t { Own, Grey, Other };

  void OnCreated() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 protected:
  // Call it while drawing when the figure will look the same until `Changed` is called: it then
  // costs next to nothing.
  void Stays() { stays_ = true; }
  void Changed() { stays_ = false; }

  virtual void OnHue() {}  // the colour has changed, beside its alpha
  Color ColorAt(float alpha) const;
  // Call it when the preferred size has changed: groups above place their children anew.
  void ResizeGroups() const;

 private:
  friend class Stage;
  struct Drawn {
    uint32_t place = 0;
    float alpha = 0, sink = 0;
    Tone tone = Tone::Own;
    uint32_t size = 0;
    Rect reach;
    Rect around;  // the same in the world
    draw::Canvas::Trace trace;
  };

  Color color_;
  bool takes_pointer_ = true;
  bool stays_ = false;
  Drawn drawn_;  // last, by the stage
  std::unique_ptr<draw::Material> material_;
};

// Made of quads or triangles that are kept until they change. For figures of one's own:
//
//   class DiamondGraph : public ui::Shape { void Build(draw::Mesh& mesh, const Rect& rect)
//   override; };
class Shape : public Graphic {
 public:
  // Builds it again before it is next drawn. A new size does that by itself.
  void Rebuild() {
    stale_ = true;
    Changed();
  }
  const draw::Mesh& BuiltMesh();

  void Draw(draw::Canvas& canvas, const Affine2& place, float alpha) override;
  Rect Reach() const override;

 protected:
  // `rect` is relative to the pivot. Colour and alpha of the graphic are applied later.
  virtual void Build(draw::Mesh& mesh, const Rect& rect) = 0;

 private:
  draw::Mesh mesh_;
  Rect built_;
  bool stale_ = true;
};

// On the same object as a shape: edits the finished quads, each time they are built.
class MeshEffect : public Component {
 public:
  virtual void Edit(draw::Mesh& mesh) = 0;
  void OnEnabled() override { RebuildShape(); }
  void OnDisabled() override { RebuildShape(); }

 protected:
  void RebuildShape() const;
};

// Draws nothing and takes the pointer over its rectangle.
class TouchArea : public Graphic {
 public:
  void Draw(draw::Canvas&, const Affine2&, float) override {}
};

}  // namespace ui
