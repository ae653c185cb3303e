/*
 * Small components for looks: grey pictures, idle animations, a fitted background, a switch, and
 * shapes drawn as meshes. The animated ones steer an Animator on their own object, mostly
 * tolerating its absence. The diamond shapes and the rays build their geometry in Build from the
 * rectangle they are given; DiamondGraph::Setup stores new values and asks for a rebuild. Soft
 * edges come from vertices whose alpha falls to 0, not from a texture.
 */
#include "framework/common_ui/visual_widgets.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "platform/anim/animator.h"
#include "platform/core/object.h"
#include "platform/core/random.h"
#include "platform/view/bind.h"

UI_BIND(AnimRandomLoop, _animClipName, _minIdleDuration, _maxIdleDuration, AnimEnd)
UI_BIND(ShinyButton)
UI_BIND(FogMask)
UI_BIND(DiamondGraph, least)
UI_BIND(DrumRays)
UI_BIND(FullScreenBackground, OriginalSize, aim)
UI_BIND(ToggleSwitch, targetToggle, OnTargetToggleValueChanged)

void SetGrey(ui::Graphic& graphic, bool grey) {
  if (grey) {
    graphic.SetMaterial(GameAssets::Instance().GrayscaleMaterial);
  } else {
    graphic.ClearMaterial();
  }
}

// Each call leads to one rest of random length, after which Rest plays the clip again.
void AnimRandomLoop::AnimEnd() {
  StartTask(Rest());
}

Task AnimRandomLoop::Rest() {
  const Ref<anim::Animator> animator = GetObject().Get<anim::Animator>();
  if (!animator) co_return;
  animator->SetEnabled(false);
  co_await Seconds(chance::Real(_minIdleDuration, _maxIdleDuration));
  // Tested again because the animator may have gone during the wait.
  if (!animator) co_return;
  animator->SetEnabled(true);
  animator->Play(_animClipName);
}

void ShinyButton::OnFrame() {
  const float width = GetObject().Place().Width();
  // Without a width yet, the base OnFrame isn't reached and the next frame tries again.
  if (width <= 0) return;
  // Speed falls as width grows: a button twice as wide as BASE_WIDHT plays at half speed.
  if (auto* animator = GetObject().Get<anim::Animator>()) animator->speed = BASE_WIDHT / width;
  Component::OnFrame();  // no more frames
}

void FogMask::Edit(draw::Mesh& mesh) {
  // Spreads the full byte range of u and v over the first four vertices, whatever they held
  // before; a smaller mesh is handled as far as it goes.
  constexpr uint8_t kCorners[4][2] = {{0, 0}, {0, 255}, {255, 255}, {255, 0}};
  for (size_t i = 0; i < std::min<size_t>(4, mesh.vertices.size()); ++i) {
    mesh.vertices[i].u = kCorners[i][0];
    mesh.vertices[i].v = kCorners[i][1];
  }
}

void FullScreenBackground::OnFrame() {
  const Object* area = GameUI::Exists() ? GameUI::Instance().GameRect() : nullptr;
  if (area != nullptr && area->Place().Size() != fitted_) UpdateSize();
}

void FullScreenBackground::UpdateSize() {
  const Object* area = GameUI::Exists() ? GameUI::Instance().GameRect() : nullptr;
  if (area == nullptr) return;
  // Noted before the test for an empty area, so OnFrame doesn't try again until the size changes.
  fitted_ = area->Place().Size();
  if (fitted_.x <= 0 || fitted_.y <= 0) return;
  // The larger ratio covers the area on both sides. A picture of 1000 x 500 in 1000 x 1000 grows
  // by 2 and is 1000 too wide; aim.x 0.5 centres it, 0.25 shifts it by 250. With aim between 0 and
  // 1 the shift is at most half of the excess.
  const float grown = std::max(fitted_.x / OriginalSize.x, fitted_.y / OriginalSize.y);
  const Vec2 size = OriginalSize * grown, over = size - fitted_;
  GetObject().Place().SetSize(size);
  GetObject().Place().SetAnchoredPosition({over.x * (0.5f - aim.x), over.y * (0.5f - aim.y)});
}

void ToggleSwitch::OnStart() {
  targetToggle->change.Add(this, [this](bool on) { OnTargetToggleValueChanged(on); });
  // The listener hears only later changes, so the present state is applied by hand.
  OnTargetToggleValueChanged(targetToggle->IsOn());
}

void ToggleSwitch::OnTargetToggleValueChanged(bool newValue) {
  if (auto* animator = GetObject().Get<anim::Animator>()) animator->SetBool("on", newValue);
}

void DiamondGraph::Setup(float a, float b, float c, float d) {
  const float values[] = {a, b, c, d};
  std::transform(values, values + 4, values_, [](float v) { return std::clamp(v, 0.0f, 1.0f); });
  Rebuild();
}

namespace {

// A line with soft edges.
void AddLine(draw::Mesh& mesh, Vec2 from, Vec2 to, float width) {
  constexpr float kSoft = 1.2f;
  const Vec2 along = to - from;
  // A line without length has no direction, and the division below would be by zero.
  if (along.Length() == 0) return;
  const Vec2 side = Vec2{-along.y, along.x} * (1 / along.Length());
  // Three strips side by side: the middle one is opaque, the outer two fade to clear. A width of 3
  // gives edges at -2.7, -1.5, 1.5 and 2.7.
  const float edges[] = {-width / 2 - kSoft, -width / 2, width / 2, width / 2 + kSoft};
  for (int i = 0; i < 3; ++i) {
    const auto point = [&](Vec2 end, int edge) {
      return draw::Mesh::SolidPoint(end + side * edges[edge],
                                    Color{.a = uint8_t(edge == 0 || edge == 3 ? 0 : 255)});
    };
    mesh.AddTriangle(point(from, i), point(from, i + 1), point(to, i + 1));
    mesh.AddTriangle(point(to, i + 1), point(to, i), point(from, i));
  }
}

std::array<Vec2, 4> Corners(float left, float up, float right, float down) {
  return {{{-left, 0}, {0, up}, {right, 0}, {0, -down}}};
}

void AddOutline(draw::Mesh& mesh, const std::array<Vec2, 4>& corners, float width) {
  // Starting from the last corner closes the outline without a special case.
  Vec2 from = corners.back();
  for (const Vec2 to : corners) {
    AddLine(mesh, from, to, width);
    from = to;
  }
}

}  // namespace

UI_BIND(DiamondNet)

void DiamondNet::Build(draw::Mesh& mesh, const Rect& rect) {
  constexpr float kThin = 1.5f, kRim = 3;
  // Sizes come from the width alone and are laid around the origin, so the net is as high as it is
  // wide.
  const float half = rect.w / 2;
  for (const float part : {half / 3, half * 2 / 3, half}) {
    AddOutline(mesh, Corners(part, part, part, part), part == half ? kRim : kThin);
  }
  AddLine(mesh, {-half, 0}, {half, 0}, kThin);
  AddLine(mesh, {0, -half}, {0, half}, kThin);
}

void DiamondGraph::Build(draw::Mesh& mesh, const Rect& rect) {
  constexpr Color kInside{.a = 170};  // lighter than its rim
  const auto reach = [&](float value) {
    // A value up to `least` falls on the middle, and 1 reaches the rim. With `least` 0.2 and a
    // width of 200, 0.6 gives 100 * 0.4 / 0.8 = 50. `least` must stay below 1.
    return rect.w / 2 * std::max(0.0f, value - least) / (1 - least);
  };
  const auto corners =
      Corners(reach(values_[0]), reach(values_[1]), reach(values_[2]), reach(values_[3]));
  const auto point = [&](size_t i) { return draw::Mesh::SolidPoint(corners[i], kInside); };
  // The two triangles share the line from the left corner to the right one.
  mesh.AddTriangle(point(0), point(1), point(2));
  mesh.AddTriangle(point(2), point(3), point(0));
  AddOutline(mesh, corners, 3);
}

namespace {

// How strong a light is at a part of its reach.
struct Ring {
  float at, alpha;
};

Color Light(float alpha) {
  // Expects a strength from 0 to 1; 0.8 becomes 204.
  return {.a = static_cast<uint8_t>(255 * alpha)};
}

}  // namespace

DrumRays::DrumRays() {
  // Only decoration, so it takes no touches.
  SetTakesPointer(false);
  SetMaterial({draw::Material::Kind::Grain});
}

void DrumRays::Build(draw::Mesh& mesh, const Rect& rect) {
  constexpr int kBeams = 12, kGlowSides = 48;
  constexpr float kTurn = 2 * std::numbers::pi_v<float>, kHalfWidth = 0.14f, kSoft = 0.8f;
  constexpr Ring kBeam[] = {{0, 0.8f}, {0.12f, 0.8f}, {0.3f, 0.6f}, {0.6f, 0.34f}, {1, 0}};
  constexpr Ring kGlow[] = {{0, 0.95f}, {0.08f, 0.78f}, {0.16f, 0.42f}, {0.26f, 0.14f}, {0.4f, 0}};
  const float reach = rect.w / 2;
  const Vec2 middle{rect.x + reach, rect.y + rect.h / 2};
  const auto quad = [&](const draw::Vertex& a, const draw::Vertex& b, const draw::Vertex& c,
                        const draw::Vertex& d) {
    mesh.has_shapes = true;
    mesh.vertices.insert(mesh.vertices.end(), {a, b, c, d});
  };
  for (int beam = 0; beam < kBeams; ++beam) {
    const float angle = kTurn * static_cast<float>(beam) / kBeams;
    const Vec2 along{std::cos(angle), std::sin(angle)}, side{-along.y, along.x};
    // The four edges of a beam: clear, full, full, clear.
    const auto point = [&](const Ring& ring, int edge) {
      const float out = ring.at * reach, half = out * kHalfWidth;
      // A beam widens with its distance out. At 100 the half width is 14 and the edges lie at
      // -14.8, -13.2, 13.2 and 14.8. In the middle it is 0, and the limits at 0 make the two inner
      // edges meet instead of crossing.
      const float across[] = {-half - kSoft, std::min(0.0f, kSoft - half),
                              std::max(0.0f, half - kSoft), half + kSoft};
      const bool clear = edge == 0 || edge == 3;
      return draw::Mesh::SolidPoint(middle + along * out + side * across[edge],
                                    Light(clear ? 0 : ring.alpha));
    };
    // Each pair of neighbouring rings makes one stretch of the beam, three strips across; the
    // strength runs evenly from one ring to the next.
    for (size_t i = 1; i < std::size(kBeam); ++i) {
      for (int edge = 0; edge < 3; ++edge) {
        quad(point(kBeam[i - 1], edge), point(kBeam[i], edge), point(kBeam[i], edge + 1),
             point(kBeam[i - 1], edge + 1));
      }
    }
  }
  // The glow is a disc of 48 wedges out to 0.4 of the reach. Corner 48 is a whole turn and meets
  // corner 0, which closes it; at ring 0 both inner points fall on the middle.
  for (int i = 0; i < kGlowSides; ++i) {
    const auto point = [&](const Ring& ring, int corner) {
      const float angle = kTurn * static_cast<float>(corner) / kGlowSides;
      return draw::Mesh::SolidPoint(
          middle + Vec2{std::cos(angle), std::sin(angle)} * (ring.at * reach), Light(ring.alpha));
    };
    for (size_t ring = 1; ring < std::size(kGlow); ++ring) {
      quad(point(kGlow[ring - 1], i), point(kGlow[ring], i), point(kGlow[ring], i + 1),
           point(kGlow[ring - 1], i + 1));
    }
  }
}
