/*
 * Turns the place and orthographic size of a camera into a matrix from world to pixels, and has
 * the Stage draw through it into the target or onto the screen. The matrix is made anew on each
 * call, so drawing and the conversions of points follow a moved camera or a resized screen at
 * once.
 */
#include "platform/ui/camera.h"

#include "platform/core/object.h"
#include "platform/draw/canvas.h"
#include "platform/ui/screen.h"
#include "platform/ui/stage.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"
#include "platform/view/source.h"
#include "platform/view/words.h"

namespace ui {

namespace {}  // namespace

int Camera::PixelWidth() const {
  return target ? target->Width() : Screen::Instance().width;
}

int Camera::PixelHeight() const {
  return target ? target->Height() : Screen::Instance().height;
}

Affine2 Camera::View() const {
  const Transform& place = GetObject().Place();
  return draw::CameraView(place.WorldPosition(), place.Turn(), orthographic_size, PixelWidth(),
                          PixelHeight());
}

void Camera::Render() {
  draw::Canvas& canvas = draw::Canvas::Instance();
  // Begin sets target, view and clear color for what the Stage then draws, so it has to come
  // first.
  canvas.Begin(target.get(), PixelWidth(), PixelHeight(), View(), clear);
  Stage::Instance().DrawThrough(*this);
  canvas.Flush();
}

Vec2 Camera::ToWorld(Vec2 screen) const {
  return View().Inverse() * screen;
}

Vec2 Camera::ToScreen(Vec2 world) const {
  return View() * world;
}

Vec2 Camera::ViewSize() const {
  // The height is fixed and the width follows the pixels: 3.6 on 1280 by 720 gives 12.8 by 7.2. A
  // height of 0 pixels counts as 1, which keeps the division defined.
  const float height = 2 * orthographic_size;
  return {
      height * static_cast<float>(PixelWidth()) / static_cast<float>(std::max(1, PixelHeight())),
      height};
}

void Camera::CopyFrom(const Component& sample, const Copies&) {
  const auto& other = static_cast<const Camera&>(sample);
  orthographic_size = other.orthographic_size;
  depth = other.depth;
  mask = other.mask;
  clear = other.clear;
  // Both cameras then draw into the same texture; its pixels are not copied.
  target = other.target;
}

namespace {

// "UI", or several: "Default,UI".
bool ReadLayers(Component& camera, std::string_view value) {
  // Gathered apart from the camera, so an unknown name leaves the old mask whole. Layers 0 and 5
  // would give 1 | 32 = 33.
  uint32_t mask = 0;
  for (const std::string_view name : view::SplitList(value)) {
    const int layer = view::LayerNamed(name);
    if (layer < 0) return false;
    mask |= LayerMask(layer);
  }
  static_cast<Camera&>(camera).mask = mask;
  return true;
}

bool ReadClear(Component& camera, std::string_view value) {
  Color color;
  if (!view::ReadText(value, color)) return false;
  static_cast<Camera&>(camera).clear = color;
  return true;
}

}  // namespace

static const bool camera_words =
    view::AddProperties<Camera>({{"layers", ReadLayers}, {"clear", ReadClear}});

UI_BIND(Camera, orthographic_size, depth)

}  // namespace ui
