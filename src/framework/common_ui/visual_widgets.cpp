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
UI_BIND(DiamondGraph, least, area, net, rim)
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
void AddLine(draw::Mesh& mesh, Vec2 from, Vec2 to, float width, Color color) {
  constexpr float kSoft = 1.2f;
  const Vec2 along = to - from;
  if (along.Length() == 0) return;
  const Vec2 side = Vec2{-along.y, along.x} * (1 / along.Length());
  Color clear = color;
  clear.a = 0;
  const float edges[] = {-width / 2 - kSoft, -width / 2, width / 2, width / 2 + kSoft};
  for (int i = 0; i < 3; ++i) {
    const auto point = [&](Vec2 end, int edge) {
      return draw::Mesh::SolidPoint(end + side * edges[edge],
                                    edge == 0 || edge == 3 ? clear : color);
    };
    mesh.AddTriangle(point(from, i), point(from, i + 1), point(to, i + 1));
    mesh.AddTriangle(point(to, i + 1), point(to, i), point(from, i));
  }
}

void AddOutline(draw::Mesh& mesh, const std::array<Vec2, 4>& points, float width, Color color) {
  for (int i = 0; i < 4; ++i)
    AddLine(mesh, points[static_cast<size_t>(i)], points[static_cast<size_t>(i + 1) % 4], width,
            color);
}

}  // namespace

void DiamondGraph::Build(draw::Mesh& mesh, const Rect& rect) {
  const float half = rect.w / 2;
  const auto around = [](float left, float up, float right, float down) {
    return std::to_array<Vec2>({{-left, 0}, {0, up}, {right, 0}, {0, -down}});
  };
  if (net.a > 0) {
    for (const float part : {1 / 3.0f, 2 / 3.0f, 1.0f}) {
      const float to = half * part;
      AddOutline(mesh, around(to, to, to, to), part == 1 ? 3 : 1.5f, net);
    }
    AddLine(mesh, {-half, 0}, {half, 0}, 1.5f, net);
    AddLine(mesh, {0, -half}, {0, half}, 1.5f, net);
  }
  const auto reach = [&](float value) {
    return half * std::max(0.0f, value - least) / (1 - least);
  };
  const auto points =
      around(reach(values_[0]), reach(values_[1]), reach(values_[2]), reach(values_[3]));
  const auto inside = [&](size_t i) { return draw::Mesh::SolidPoint(points[i], area); };
  mesh.AddTriangle(inside(0), inside(1), inside(2));
  mesh.AddTriangle(inside(2), inside(3), inside(0));
  if (rim.a > 0) AddOutline(mesh, points, 3, rim);
}
