#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/draw/sprite.h"

namespace draw {

struct Vertex {
  Vec2 at;
  Vec2 part;  // in the texture, 0..1, y from the top; of a shape: pixels of the page of letters
  Color color;
  uint8_t u = 0,
          v = 0;      // place in the whole figure, 0..255 from the lower left, for shine and masks
  uint8_t shape = 0;  // 255: a letter or a plain surface, drawn in `color` without the texture
  uint8_t grey = 0;   // 255: without its colours
};

// Quads with one texture: built once, drawn often (see Canvas::Draw). Coordinates are the owner's.
class Mesh {
 public:
  // Four a quad: lower left, upper left, upper right, lower right. Free to be edited.
  std::vector<Vertex> vertices;
  TexturePtr texture;
  bool has_shapes = false;  // letters or plain surfaces are among them

  void Clear();  // keeps the room

  void AddQuad(const Rect& place, const Rect& part, Color color = {});
  void AddSolid(const Rect& place, Color color);  // needs no texture
  void AddTriangle(const Vertex& a, const Vertex& b, const Vertex& c);
  // A point of a plain surface, for triangles without a texture.
  static Vertex SolidPoint(Vec2 at, Color color);

  enum class Fill : uint8_t { All, FromLeft, FromRight, FromBottom, FromTop, Clockwise };
  // The sprite over `place`: nine parts when it has a border, else stretched; or `tiled`: what lies
  // inside its border is repeated. `amount` limits what is shown of it to 0..1; a border at the end
  // moves along, so that a bar keeps its round end.
  void AddSprite(const Sprite& sprite, const Rect& place, Color color = {}, Fill fill = Fill::All,
                 float amount = 1, bool tiled = false);
  // The round part of a sprite that fits into `place`, for faces in a ring.
  void AddRound(const Sprite& sprite, const Rect& place, Color color = {});

 private:
  void AddClockwise(const Rect& place, const Rect& part, Color color, float amount);
};

}  // namespace draw
