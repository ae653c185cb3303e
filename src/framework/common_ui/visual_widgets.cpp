#include "framework/common_ui/visual_widgets.h"

#include <algorithm>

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
UI_BIND(FullScreenBackground, OriginalSize)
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
  GetObject().Place().SetSize(OriginalSize * grown);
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

void DiamondGraph::Build(draw::Mesh& mesh, const Rect& rect) {
  const float half = rect.w / 2;
  const auto point = [](float x, float y) { return draw::Mesh::SolidPoint({x, y}, {}); };
  const auto reach = [&](float value) {
    return half * std::max(0.0f, value - least) / (1 - least);
  };
  const draw::Vertex points[] = {point(-reach(values_[0]), 0), point(0, reach(values_[1])),
                                 point(reach(values_[2]), 0), point(0, -reach(values_[3]))};
  mesh.AddTriangle(points[0], points[1], points[2]);
  mesh.AddTriangle(points[2], points[3], points[0]);
}
