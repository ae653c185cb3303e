/*
 * Sizes root canvases to the screen, tells the Stage when sorting changes, and works out what
 * groups do to the objects below them. FitScreen writes the chosen size to the shared Screen units
 * and then places the canvas before its camera, if the Stage has one for it. Groups are not
 * cached: each question walks from the object up through its parents.
 */
#include "platform/ui/canvas.h"

#include "platform/core/world.h"
#include "platform/ui/screen.h"
#include "platform/ui/stage.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"

namespace ui {

void Canvas::OnCreated() {
  Stage::Instance();
  if (IsRoot()) FitScreen();
}

// Walks on to the top instead of stopping at the first canvas, so nested canvases share the
// outermost one as root. Null when there is none.
Canvas* Canvas::RootOf(const Object& object) {
  Canvas* root = nullptr;
  for (const Object* at = &object; at != nullptr; at = at->Parent()) {
    if (Canvas* canvas = at->Get<Canvas>()) root = canvas;
  }
  return root;
}

void Canvas::SetMatch(Match match) {
  match_ = match;
  // Below a root, or while inactive, the choice is only remembered; FitScreen reads it when it
  // next runs.
  if (GetObject().IsActive() && IsRoot()) FitScreen();
}

void Canvas::FitScreen() {
  // A canvas in a scene keeps the size and place it was given.
  if (in_scene_) return;
  Screen& screen = Screen::Instance();
  const float aspect =
      static_cast<float>(screen.width) / static_cast<float>(std::max(1, screen.height));
  // Fit keeps the side that is scarcer, so neither falls short of the reference. Were that 1280 by
  // 720, a screen of 2000 by 1000 would get 1440 by 720, and a square one 1280 by 1280.
  const bool by_height = match_ == Match::Height ||
                         (match_ == Match::Fit && aspect >= kReferenceSize.x / kReferenceSize.y);
  const Vec2 size = by_height ? Vec2{kReferenceSize.y * aspect, kReferenceSize.y}
                              : Vec2{kReferenceSize.x, kReferenceSize.x / aspect};

  screen.units = size;
  Transform& place = GetObject().Place();
  place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  place.SetSizeDelta(size);
  if (const Camera* camera = Stage::Instance().CameraOf(*this)) {
    // Makes the canvas exactly as high as what the camera sees: 7.2 of the world over 720 units is
    // a scale of 0.01. `raised` is in UI units and needs the same scale to become a step in the
    // world.
    const float scale = 2 * camera->orthographic_size / size.y;
    place.SetScale(scale);
    place.SetWorldPosition(camera->GetObject().Place().WorldPosition() +
                           Vec2{0, screen.raised * scale});
  } else {
    place.SetAnchoredPosition({0, screen.raised});
  }
}

void Canvas::SetInScene(bool in_scene) {
  // Must stay ahead of SetScale: asking again for the same state would otherwise overwrite a scale
  // set since.
  if (in_scene_ == in_scene) return;
  in_scene_ = in_scene;
  GetObject().Place().SetScale(in_scene ? 0.01f : 1.0f);
  if (World::Exists()) Stage::Instance().Forget();
}

void Canvas::SetSorting(int order) {
  // Order 0 set here is not the same as no sorting: has_sorting_ keeps the two apart, so the first
  // call counts even with 0.
  if (has_sorting_ && sorting_ == order) return;
  has_sorting_ = true;
  sorting_ = order;
  Stage::Instance().Forget();
}

void Canvas::ClearSorting() {
  if (!has_sorting_) return;
  has_sorting_ = false;
  sorting_ = 0;
  Stage::Instance().Forget();
}

void Canvas::CopyFrom(const Component& sample, const Copies&) {
  const auto& other = static_cast<const Canvas&>(sample);
  match_ = other.match_;
  in_scene_ = other.in_scene_;
  has_sorting_ = other.has_sorting_;
  sorting_ = other.sorting_;
}

float CanvasGroup::AlphaOf(const Object& object) {
  float alpha = 1;
  for (const Object* at = &object; at != nullptr; at = at->Parent()) {
    const CanvasGroup* group = at->Get<CanvasGroup>();
    // Groups multiply: 0.5 within 0.5 leaves 0.25. Each is clamped first, so an alpha of 2 cannot
    // make up for a faint parent. The object's own group counts too.
    if (group != nullptr && group->IsEnabled()) alpha *= std::clamp(group->alpha, 0.0f, 1.0f);
  }
  return alpha;
}

bool CanvasGroup::IsInteractable(const Object& object) {
  for (const Object* at = &object; at != nullptr; at = at->Parent()) {
    const CanvasGroup* group = at->Get<CanvasGroup>();
    // One enabled group that refuses is enough; a group further in cannot allow it again.
    if (group != nullptr && group->IsEnabled() && !group->interactable) return false;
  }
  return true;
}

void CanvasGroup::CopyFrom(const Component& sample, const Copies&) {
  const auto& other = static_cast<const CanvasGroup&>(sample);
  alpha = other.alpha;
  interactable = other.interactable;
  blocks_pointer = other.blocks_pointer;
}

static const bool canvas_words = view::AddProperties<Canvas>({
    {"sorting", view::SetBy<&Canvas::SetSorting>},
    {"in-scene", view::SetBy<&Canvas::SetInScene>},
    {"match",
     [](Component& canvas, std::string_view value) {
       constexpr view::Named<Canvas::Match> kNames[] = {{"fit", Canvas::Match::Fit},
                                                        {"width", Canvas::Match::Width},
                                                        {"height", Canvas::Match::Height}};
       Canvas::Match match{};
       // An unknown name is refused before SetMatch, so the canvas keeps its match.
       if (!view::ReadNamed(value, kNames, match)) return false;
       static_cast<Canvas&>(canvas).SetMatch(match);
       return true;
     }},
});

UI_BIND(Canvas)
UI_BIND(CanvasGroup, alpha, interactable, blocks_pointer)
UI_BIND(Raycaster)
UI_BIND(Clip)

}  // namespace ui
