#include "platform/draw/mesh.h"

#include "platform/draw/glyph_page.h"

namespace draw {
namespace {

// A stretch of a sprite along one axis: where it lies and which part of the texture it shows.
struct Strip {
  float from, to;
  float part_from, part_to;
};

constexpr int kMostTiles = 64;

struct Strips {
  std::array<Strip, kMostTiles + 2> list;
  int count = 0;

  void Add(Strip strip) {
    if (strip.to > strip.from) list[count++] = strip;
  }
  std::span<Strip> All() { return std::span(list).first(count); }

  // Cuts off what lies outside.
  void Limit(float low, float high) {
    int kept = 0;
    for (Strip strip : All()) {
      const float per_unit = (strip.part_to - strip.part_from) / (strip.to - strip.from);
      if (strip.from < low) {
        strip.part_from += (low - strip.from) * per_unit;
        strip.from = low;
      }
      if (strip.to > high) {
        strip.part_to -= (strip.to - high) * per_unit;
        strip.to = high;
      }
      if (strip.to > strip.from) list[kept++] = strip;
    }
    count = kept;
  }
};

// `first` and `last` are the lengths of the borders, `natural` that of the whole picture, all as
// drawn at a `scale` of 1.
Strips Divide(float from, float to, float part_from, float part_to, float first, float last,
              float natural, float scale, bool tiled) {
  Strips strips;
  const float part_per_unit = natural > 0 ? (part_to - part_from) / natural : 0;
  const float inner = (natural - first - last) * scale;
  const float part_first = part_from + first * part_per_unit;
  const float part_last = part_to - last * part_per_unit;
  // Without room the borders shrink further.
  if (first + last > 0) scale = std::min(scale, (to - from) / (first + last));
  first *= scale;
  last *= scale;
  strips.Add({from, from + first, part_from, part_first});
  const float room = to - last - (from + first);
  // Whole tiles only, slightly stretched: a cut ornament looks like a mistake.
  const int tiles = tiled && inner > 0
                        ? std::clamp(static_cast<int>(std::lround(room / inner)), 1, kMostTiles)
                        : 1;
  for (int i = 0; i < tiles; ++i) {
    strips.Add({from + first + room * i / tiles, from + first + room * (i + 1) / tiles, part_first,
                part_last});
  }
  strips.Add({to - last, to, part_last, part_to});
  return strips;
}

uint8_t Share(float value, float from, float length) {
  return length > 0 ? static_cast<uint8_t>(
                          std::lround(std::clamp((value - from) / length, 0.0f, 1.0f) * 255))
                    : 0;
}

// What of a frame keeps its shape, both sides together: across and upwards.
Vec2 Ends(const Sprite& sprite) {
  const Edges &border = sprite.border, &out = sprite.outside;
  const auto both = [](float first, float last) {
    return first > 0 && last > 0 ? first + last : 0;
  };
  return {both(border.left - out.left, border.right - out.right),
          both(border.bottom - out.bottom, border.top - out.top)};
}

// A frame that is drawn smaller than it is, both ways, or than its ends, becomes finer as a whole:
// were only its middle squeezed, that would be blurred beside the corners, and those crooked.
float FrameScale(const Sprite& sprite, const Rect& place) {
  const Edges& border = sprite.border;
  if (border.left + border.right <= 0 || border.top + border.bottom <= 0) return 1;
  const Vec2 ends = Ends(sprite);
  float scale = std::min(1.0f, std::max(place.w / sprite.size.x, place.h / sprite.size.y));
  // A little lower, and what stands in its middle keeps its shape, too.
  constexpr float kLittle = 0.8f;
  const float lower = place.h / sprite.size.y;
  if (lower >= kLittle) scale = std::min(scale, lower);
  if (ends.x > 0) scale = std::min(scale, place.w / ends.x);
  if (ends.y > 0) scale = std::min(scale, place.h / ends.y);
  return scale;
}

// Of a bar that is filled to `amount`: shorter, but never so short that its ends lose their shape.
Rect Shorten(const Sprite& sprite, Rect place, Mesh::Fill fill, float amount) {
  const Vec2 ends = Ends(sprite) * FrameScale(sprite, place);
  const auto shorter = [&](float length, float least) {
    return least > 0 ? std::min(length, std::max(length * amount, least)) : length;
  };
  const float width = shorter(place.w, ends.x), height = shorter(place.h, ends.y);
  if (fill == Mesh::Fill::FromRight) place.x += place.w - width;
  if (fill == Mesh::Fill::FromTop) place.y += place.h - height;
  if (fill == Mesh::Fill::FromLeft || fill == Mesh::Fill::FromRight) place.w = width;
  if (fill == Mesh::Fill::FromBottom || fill == Mesh::Fill::FromTop) place.h = height;
  return place;
}

}  // namespace

void Mesh::Clear() {
  vertices.clear();
  texture = nullptr;
  has_shapes = false;
}

void Mesh::AddQuad(const Rect& place, const Rect& part, Color color) {
  const float right = place.x + place.w, top = place.y + place.h;
  const float part_right = part.x + part.w, part_low = part.y + part.h;
  vertices.push_back({{place.x, place.y}, {part.x, part_low}, color, 0, 0});
  vertices.push_back({{place.x, top}, {part.x, part.y}, color, 0, 255});
  vertices.push_back({{right, top}, {part_right, part.y}, color, 255, 255});
  vertices.push_back({{right, place.y}, {part_right, part_low}, color, 255, 0});
}

Vertex Mesh::SolidPoint(Vec2 at, Color color) {
  return {at, {GlyphPage::kSolid, GlyphPage::kSolid}, color, 0, 0, 255};
}

void Mesh::AddSolid(const Rect& place, Color color) {
  has_shapes = true;
  vertices.push_back(SolidPoint({place.x, place.y}, color));
  vertices.push_back(SolidPoint({place.x, place.y + place.h}, color));
  vertices.push_back(SolidPoint({place.x + place.w, place.y + place.h}, color));
  vertices.push_back(SolidPoint({place.x + place.w, place.y}, color));
}

void Mesh::AddTriangle(const Vertex& a, const Vertex& b, const Vertex& c) {
  has_shapes |= a.shape != 0;
  vertices.insert(vertices.end(), {a, b, c, c});
}

void Mesh::AddSprite(const Sprite& sprite, const Rect& full, Color color, Fill fill, float amount,
                     bool tiled) {
  if (!sprite.texture || full.w <= 0 || full.h <= 0) return;  // not its outline alone either
  texture = sprite.texture;
  amount = std::clamp(amount, 0.0f, 1.0f);
  if (fill != Fill::All && amount == 0) return;

  const Edges& out = sprite.outside;
  const float scale = FrameScale(sprite, full);
  const Rect place = Shorten(sprite, full, fill, amount);
  const Rect whole{place.x - out.left * scale, place.y - out.bottom * scale,
                   place.w + (out.left + out.right) * scale,
                   place.h + (out.bottom + out.top) * scale};
  if (fill == Fill::Clockwise && amount < 1) return AddClockwise(whole, sprite.part, color, amount);

  const Rect& part = sprite.part;
  const Edges& border = sprite.border;
  Strips columns = Divide(whole.x, whole.x + whole.w, part.x, part.x + part.w, border.left,
                          border.right, sprite.size.x + out.left + out.right, scale, tiled);
  Strips rows = Divide(whole.y, whole.y + whole.h, part.y + part.h, part.y, border.bottom,
                       border.top, sprite.size.y + out.bottom + out.top, scale, tiled);
  // What has no ends is cut where it is full.
  constexpr float kFar = 1e9f;
  const bool upright = fill == Fill::FromBottom || fill == Fill::FromTop;
  if (amount < 1 && (upright ? Ends(sprite).y : Ends(sprite).x) <= 0) {
    const Rect& f = full;
    if (fill == Fill::FromLeft) columns.Limit(-kFar, f.x + f.w * amount);
    if (fill == Fill::FromRight) columns.Limit(f.x + f.w * (1 - amount), kFar);
    if (fill == Fill::FromBottom) rows.Limit(-kFar, f.y + f.h * amount);
    if (fill == Fill::FromTop) rows.Limit(f.y + f.h * (1 - amount), kFar);
  }
  for (const Strip& row : rows.All()) {
    const uint8_t low = Share(row.from, whole.y, whole.h), high = Share(row.to, whole.y, whole.h);
    for (const Strip& column : columns.All()) {
      const uint8_t left = Share(column.from, whole.x, whole.w);
      const uint8_t right = Share(column.to, whole.x, whole.w);
      vertices.push_back(
          {{column.from, row.from}, {column.part_from, row.part_from}, color, left, low});
      vertices.push_back(
          {{column.from, row.to}, {column.part_from, row.part_to}, color, left, high});
      vertices.push_back({{column.to, row.to}, {column.part_to, row.part_to}, color, right, high});
      vertices.push_back(
          {{column.to, row.from}, {column.part_to, row.part_from}, color, right, low});
    }
  }
}

void Mesh::AddRound(const Sprite& sprite, const Rect& place, Color color) {
  if (!sprite.texture || place.w <= 0 || place.h <= 0) return;
  texture = sprite.texture;
  constexpr int kSteps = 24;
  constexpr float kSoft = 0.75f;  // on either side of the edge, in the owner's units
  const Edges& out = sprite.outside;
  const float per_x = sprite.part.w / (sprite.size.x + out.left + out.right);
  const float per_y = sprite.part.h / (sprite.size.y + out.top + out.bottom);
  const Rect part{sprite.part.x + out.left * per_x, sprite.part.y + out.top * per_y,
                  sprite.size.x * per_x, sprite.size.y * per_y};
  const Color clear{color.r, color.g, color.b, 0};
  const float soft = std::min(kSoft / std::min(place.w, place.h), 0.25f);
  // `angle` from the left end, over the top.
  const auto point = [&](float angle, bool outside) {
    const float reach = outside ? 0.5f + soft : 0.5f - soft;
    const float x = 0.5f - reach * std::cos(angle), y = 0.5f + reach * std::sin(angle);
    return Vertex{{place.x + place.w * x, place.y + place.h * y},
                  {part.x + part.w * std::clamp(x, 0.0f, 1.0f),
                   part.y + part.h * std::clamp(1 - y, 0.0f, 1.0f)},
                  outside ? clear : color,
                  Share(x, 0, 1),
                  Share(y, 0, 1)};
  };
  // Slices from left to right, each as high as the circle there, and its edge, which fades.
  for (int i = 0; i < kSteps; ++i) {
    const float from = 3.14159265f * static_cast<float>(i) / kSteps;
    const float to = 3.14159265f * static_cast<float>(i + 1) / kSteps;
    vertices.insert(vertices.end(),
                    {point(-from, false), point(from, false), point(to, false), point(-to, false)});
    for (const float side : {1.0f, -1.0f}) {
      vertices.insert(vertices.end(), {point(side * from, false), point(side * from, true),
                                       point(side * to, true), point(side * to, false)});
    }
  }
}

// From the middle of the upper edge around, as a clock's hand sweeps it.
void Mesh::AddClockwise(const Rect& place, const Rect& part, Color color, float amount) {
  const auto point = [&](Vec2 share) {
    return Vertex{{place.x + place.w * share.x, place.y + place.h * share.y},
                  {part.x + part.w * share.x, part.y + part.h * (1 - share.y)},
                  color,
                  Share(share.x, 0, 1),
                  Share(share.y, 0, 1)};
  };
  // Where the hand meets the edge of the unit square.
  const auto edge = [](float turn) {
    const float angle = turn * 2 * 3.14159265f;
    const float x = std::sin(angle), y = std::cos(angle);
    const float reach = 0.5f / std::max(std::abs(x), std::abs(y));
    return Vec2{0.5f + x * reach, 0.5f + y * reach};
  };
  const Vertex middle = point({0.5f, 0.5f});
  float from = 0;
  for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f, 1.0f}) {
    const float to = std::min(corner, amount);
    AddTriangle(middle, point(edge(from)), point(edge(to)));
    if (corner >= amount) break;
    from = corner;
  }
}

}  // namespace draw
