#pragma once

#include <memory>
#include <optional>

#include "platform/draw/mesh.h"

namespace draw {

enum class Blend : uint8_t { Normal, Add };

// How a figure is drawn. Each owner keeps its own and may change it at any time.
struct Material {
  enum class Kind : uint8_t {
    Normal,
    Grey,   // without its colours
    Tint,   // mixed with `color`, by its alpha; the shape stays
    Shine,  // a gleam of `color` crosses the figure from the left while `progress` goes 0..1
    Mask,   // times the alpha of `mask`, stretched over the figure
    Grain,  // with fine grain, so that a long, slow change of colour shows no bands
  };
  Kind kind = Kind::Normal;
  Blend blend = Blend::Normal;
  Color color;
  float progress = 0;
  TexturePtr mask;

  friend bool operator==(const Material&, const Material&) = default;
};

// Collects a frame's figures in their order and hands them over in few calls. One for the whole
// game.
class Canvas {
 public:
  static Canvas& Instance();

  // What follows goes into `target`, or, without one, onto the screen of this size; cleared first
  // to `clear`, if given. `view` leads from the caller's units to pixels, y up, from the lower
  // left. Screen and targets can follow each other in any order within a frame.
  void Begin(Texture* target, int width, int height, const Affine2& view,
             std::optional<Color> clear = std::nullopt);
  void SetView(const Affine2& view);
  const Affine2& View() const { return view_; }

  // Only what lies within is drawn, also within what was pushed before; it thins out on the last
  // `fade` towards those edges. In the view's units.
  void PushClip(const Rect& area, const Edges& fade = {});
  void PopClip();

  // `place` leads from the mesh's coordinates to the view's; `color` is multiplied in.
  void Draw(const Mesh& mesh, const Affine2& place, Color color = {},
            const Material* material = nullptr);
  // The same, and when it is neither turned nor scaled it stands on whole pixels: for letters.
  // `sharp` is the number of pixels a unit takes for which the mesh was made.
  void DrawSharp(const Mesh& mesh, const Affine2& place, float sharp, Color color = {},
                 const Material* material = nullptr);
  // Without a mesh of its own: a plain sprite that moves all the time. Stretched over `rect`.
  void Draw(const Sprite& sprite, const Rect& rect, const Affine2& place, Color color = {},
            const Material* material = nullptr);

  // What a figure left in the frame. While all that is drawn before it takes as much room as in the
  // last frame, its vertices still stand, and it costs next to nothing to draw it again.
  struct Trace {
    uint32_t frame = 0;  // 0: none
    uint32_t view = 0;
    uint32_t first_quad = 0, quads = 0;
    const Mesh* mesh = nullptr;  // none of letters, which stand on whole pixels
    unsigned texture = 0;
    float area = 0;
    uint8_t content = 0;
  };
  // Of what is drawn until `EndTrace`; none when that is more than one mesh, or not drawn plainly.
  void BeginTrace(Trace& trace);
  void EndTrace();
  // False when it has to be drawn anew.
  bool DrawAgain(Trace& trace);
  // The same mesh in another place.
  bool DrawMoved(Trace& trace, const Affine2& place);
  // Pictures, letters or the context are others: nothing is drawn as before.
  void ForgetTraces();

  // Draws what was collected. Ends the frame.
  void Flush();
  // While nobody looks at the screen, only targets are drawn.
  void SetWatched(bool watched) { watched_ = watched; }

  // The screen as last flushed, before the window shows it; empty without a context.
  Image Capture();

  struct Cost {
    int draws = 0;
    int quads = 0;
  };
  const Cost& LastCost() const { return last_cost_; }

 private:
  Canvas();
  ~Canvas();
  void DrawThrough(const Mesh& mesh, const Affine2& to_pixels, Color color,
                   const Material* material);

  struct Work;
  std::unique_ptr<Work> work_;
  Affine2 view_;
  Cost last_cost_;
  bool watched_ = true;
};

// From scene units to pixels for an orthographic camera: `size` is half the height that it sees.
Affine2 CameraView(Vec2 center, float degrees, float size, int width, int height);

}  // namespace draw
