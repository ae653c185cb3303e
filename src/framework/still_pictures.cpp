/*
 * Renders the present view into textures and shows them as pictures, to stand still or to fade out
 * over what comes next. Take and Store lend pictures out and collect them, and Capture fills one.
 * FadeBehind and FadeView share a single picture, fading_, which FadeAway makes transparent and
 * then empties.
 */
#include "framework/still_pictures.h"

#include <algorithm>
#include <ranges>

#include "framework/scene_director.h"
#include "framework/ui_manager.h"
#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/world.h"
#include "platform/ui/button.h"
#include "platform/ui/movements.h"
#include "platform/ui/screen.h"
#include "platform/view/theme.h"

namespace {

Object& LowestLayer(const UIManager& screens) {
  return *screens.UILayers()[UIManager::UI_LAYER_NORMAL];
}

}  // namespace

ui::RawImage& StillPictures::Create() {
  Object& layer = LowestLayer(screens_);
  Object& object = Object::Create("GameUI-Overlay", layer);
  // Inactive until used: a picture without a texture has nothing to show yet.
  object.SetActive(false);
  object.Place().Stretch();
  object.SetLayer(layer.Layer());
  object.SetSiblingIndex(0);
  return object.Add<ui::RawImage>();
}

Ref<ui::RawImage> StillPictures::Take() {
  while (!stored_.empty()) {
    const Ref<ui::RawImage> picture = stored_.front();
    stored_.pop_front();
    if (picture) return picture;
  }
  return &Create();
}

void StillPictures::Store(Ref<ui::RawImage>& picture) {
  // The caller's Ref is emptied, so storing it a second time does nothing. The texture stays with
  // the picture, and Capture draws into it again if the size still fits.
  const Ref<ui::RawImage> stored = std::exchange(picture, nullptr);
  if (!stored) return;
  stored->SetShown(false);
  // The borrower may have put it under another parent, and it would be destroyed along with that.
  stored->GetObject().SetParent(LowestLayer(screens_));
  stored_.push_back(stored);
}

// `divisor` makes the picture smaller than the screen: 1920 by 1080 with 4 gives 480 by 270. At
// least one pixel remains on each side.
void StillPictures::Capture(ui::RawImage& picture, int divisor) {
  const ui::Screen& screen = ui::Screen::Instance();
  const int width = std::max(1, screen.width / divisor);
  const int height = std::max(1, screen.height / divisor);
  draw::TexturePtr target = picture.GetTexture();
  if (!target || target->Width() != width || target->Height() != height) {
    target = draw::Texture::Target(width, height);
    picture.SetTexture(target);
  }

  std::vector<ui::Camera*> cameras;
  for (const auto& scene : World::Instance().Scenes()) {
    for (ui::Camera* camera : scene->GetAllBelow<ui::Camera>()) {
      // A camera with a target of its own draws for something else, not for the view.
      if (camera->IsActiveAndEnabled() && !camera->target && camera != screens_.CameraUI()) {
        cameras.push_back(camera);
      }
    }
  }
  // All of them draw into one texture, so the order decides what covers what; the UI camera comes
  // last, whatever its depth.
  std::ranges::sort(cameras, {}, &ui::Camera::depth);
  if (screens_.CameraUI() != nullptr) cameras.push_back(screens_.CameraUI());

  // Switched off by their groups, not deactivated: nothing in them may notice.
  std::vector<std::pair<ui::CanvasGroup*, float>> unseen;
  const auto hide = [&unseen](Object& object) {
    auto& group = object.GetOrAdd<ui::CanvasGroup>();
    // The old alpha is kept beside the group, as it need not have been 1, and is put back after
    // the rendering.
    unseen.emplace_back(&group, std::exchange(group.alpha, 0.0f));
  };
  // From the second layer on all goes on being seen by itself: other layers, news, tips.
  const auto& layers = screens_.UILayers();
  // With the second layer at index 3, the children 0 to 2 stay in the picture and the rest are
  // hidden.
  const int above = layers.size() > 1 ? layers[1]->SiblingIndex() : 1;
  for (const auto& over : LowestLayer(screens_).Parent()->Children() | std::views::drop(above)) {
    hide(*over);
  }
  // Behind another screen nothing can be closed: two crosses side by side would only mislead.
  const bool lies_behind = divisor > 1;
  for (const ui::Button* button : LowestLayer(screens_).GetAllBelow<ui::Button>()) {
    if (lies_behind && button->GetObject().Name() == "close") hide(button->GetObject());
  }
  // Otherwise the old view that is still fading would be drawn into the new picture, perhaps into
  // its own texture.
  if (fading_) hide(fading_->GetObject());
  SceneDirector& director = SceneDirector::Instance();
  // The director's cover lies over everything and would darken the picture.
  if (director.IsRunningTransition()) hide(director.GetObject());
  for (ui::Camera* camera : cameras) {
    camera->target = target;
    // A camera that fails must not keep the target, nor leave the groups below at alpha 0.
    Guarded("picture", [&] { camera->Render(); });
    camera->target = nullptr;
  }
  for (const auto& [group, alpha] : unseen) group->alpha = alpha;
  last_taken_ = target;
  last_revision_ = target->Revision();

  if (const Object* game = screens_.GameRect()) {
    // The picture shows just the game's part of the screen: anchors from 0.1 to 0.9 across give a
    // part that starts at 0.1 and is 0.8 wide.
    const Vec2 low = game->Place().AnchorMin(), high = game->Place().AnchorMax();
    picture.SetPart({low.x, low.y, high.x - low.x, high.y - low.y});
  }
}

ui::RawImage& StillPictures::Fading() {
  if (!fading_) {
    fading_ = &Create();
    fading_->SetTakesPointer(false);
  }
  return *fading_;
}

bool StillPictures::WereLost() {
  if (!last_taken_) return false;
  const int revision = last_taken_->Revision();
  // The new revision is kept at once, so each change is reported a single time. Only the texture
  // captured last is watched.
  return std::exchange(last_revision_, revision) != revision;
}

void StillPictures::FadeBehind(const ui::RawImage& picture) {
  // One screen follows another: the first still fades.
  if (fading_ && ui::Movements::Instance().IsRunning(*fading_)) return;
  // Borrows the texture instead of copying it; the end of the fade lets go of it.
  Fading().SetTexture(picture.GetTexture());
  Fading().SetPart(picture.Part());
  FadeAway("dialog-open", TweenFunc::Quad_EaseOut);
}

void StillPictures::FadeView(std::string_view time, TweenFunc::TweenType curve) {
  // Once per frame: a second call would capture a view that may have changed halfway.
  if (std::exchange(view_taken_, clocks::FrameNumber()) == clocks::FrameNumber()) return;
  // The last fade left the picture without a texture, or FadeBehind has lent it another's. With
  // its own back, Capture neither makes a new one nor draws over the borrowed one.
  Fading().SetTexture(last_view_);
  Capture(Fading(), 1);
  last_view_ = Fading().GetTexture();
  FadeAway(time, curve);
}

void StillPictures::FadeAway(std::string_view time, TweenFunc::TweenType curve) {
  Object& object = fading_->GetObject();
  object.SetSiblingIndex(-1);
  // Create leaves the object inactive, and the end of the last fade hid the picture.
  object.SetActive(true);
  ui::Movements::Instance().Run(*fading_, view::ThemeTime(time), [this, curve](float part) {
    const float left = 1 - TweenFunc::tweenTo(part, curve);
    fading_->SetColor({255, 255, 255, static_cast<uint8_t>(std::lround(left * 255))});
    // The texture is dropped only at the very end, when the picture is fully transparent.
    if (part < 1) return;
    fading_->SetShown(false);
    fading_->SetTexture(nullptr);
  });
}
