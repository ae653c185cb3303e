#include "framework/common_ui/visual_widgets.h"

#include <algorithm>
#include <array>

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
UI_BIND(FullScreenBackground, OriginalSize, aim)
UI_BIND(ToggleSwitch, targetToggle, OnTargetToggleValueChanged)

void SetGrey(ui::Graphic& graphic, bool grey) {
  if (grey) {
    graphic.SetMaterial(GameAssets::Instance().GrayscaleMaterial);
  } else {
    graphic.ClearMaterial();
  }
}

void AnimRandomLoop::AnimEnd() {
  StartTask(Rest());
}

Task AnimRandomLoop::Rest() {
  const Ref<anim::Animator> animator = GetObject().Get<anim::Animator>();
  if (!animator) co_return;
  animator->SetEnabled(false);
  co_await Seconds(chance::Real(_minIdleDuration, _maxIdleDuration));
  if (!animator) co_return;
  animator->SetEnabled(true);
  animator->Play(_animClipName);
}

void ShinyButton::OnFrame() {
  const float width = GetObject().Place().Width();
  if (width <= 0) return;
  if (auto* animator = GetObject().Get<anim::Animator>()) animator->speed = BASE_WIDHT / width;
  Component::OnFrame();  // no more frames
}

void FogMask::Edit(draw::Mesh& mesh) {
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
  fitted_ = area->Place().Size();
  if (fitted_.x <= 0 || fitted_.y <= 0) return;
  const float grown = std::max(fitted_.x / OriginalSize.x, fitted_.y / OriginalSize.y);
  const Vec2 size = OriginalSize * grown, over = size - fitted_;
  GetObject().Place().SetSize(size);
  GetObject().Place().SetAnchoredPosition({over.x * (0.5f - aim.x), over.y * (0.5f - aim.y)});
}

void ToggleSwitch::OnStart() {
  targetToggle->change.Add(this, [this](bool on) { OnTargetToggleValueChanged(on); });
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
  if (along.Length() == 0) return;
  const Vec2 side = Vec2{-along.y, along.x} * (1 / along.Length());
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
    return rect.w / 2 * std::max(0.0f, value - least) / (1 - least);
  };
  const auto corners =
      Corners(reach(values_[0]), reach(values_[1]), reach(values_[2]), reach(values_[3]));
  const auto point = [&](size_t i) { return draw::Mesh::SolidPoint(corners[i], kInside); };
  mesh.AddTriangle(point(0), point(1), point(2));
  mesh.AddTriangle(point(2), point(3), point(0));
  AddOutline(mesh, corners, 3);
}
