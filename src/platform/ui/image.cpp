/*
 * Turns a sprite or a texture into the quads that a shape keeps. Setters store the look and mark
 * the mesh stale; Build reads that look when the mesh is next needed, so several changes in a row
 * cost one building. An image whose sprite was not found keeps the name and looks again when it is
 * enabled. The tables near the end let views reach the image's setters by words.
 */
#include "platform/ui/image.h"

#include "platform/core/object.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"

namespace ui {

void Image::SetSprite(const draw::Sprite* sprite) {
  // Comes before the comparison, so that a name still waiting is given up even when the sprite
  // stays null.
  look_.missing.clear();
  if (sprite == look_.sprite) return;
  look_.sprite = sprite;
  Rebuild();
  ResizeGroups();
}

void Image::SetSprite(std::string_view name) {
  SetSprite(name.empty() ? nullptr : draw::FindSprite(name));
  // Must follow the call above, which clears the name.
  if (look_.sprite == nullptr) look_.missing = name;
}

const draw::Sprite* Image::GetSprite() const {
  return look_.sprite;
}

void Image::SetNativeSize() {
  if (look_.sprite != nullptr) GetObject().Place().SetSize(look_.sprite->size);
}

void Image::SetFill(Fill fill) {
  if (fill == look_.fill) return;
  look_.fill = fill;
  Rebuild();
}

void Image::SetFillAmount(float amount) {
  // 1.7 becomes 1 and -0.2 becomes 0. A NaN kept as it is would equal nothing and cause a rebuild
  // at each call.
  amount = amount > 0 ? std::min(amount, 1.0f) : 0;  // no number is none
  if (amount == look_.amount) return;
  look_.amount = amount;
  Rebuild();
}

void Image::SetTiled(bool tiled) {
  look_.tiled = tiled;
  Rebuild();
}

void Image::SetKeepsShape(bool keeps) {
  look_.keeps_shape = keeps;
  Rebuild();
}

void Image::SetPlain(bool plain) {
  look_.plain = plain;
  Rebuild();
}

void Image::SetRound(bool round) {
  look_.round = round;
  Rebuild();
}

void Image::OnEnabled() {
  if (look_.missing.empty()) return;
  // Setting the sprite clears the name, so the search ends with the first success.
  if (const draw::Sprite* sprite = draw::FindSprite(look_.missing)) SetSprite(sprite);
}

Vec2 Image::Preferred(std::optional<float>) const {
  return look_.sprite ? look_.sprite->size : Vec2{0, 0};
}

void Image::Draw(draw::Canvas& canvas, const Affine2& place, float alpha) {
  // An atlas can be loaded anew, or go.
  if (look_.sprite != nullptr && look_.sprite->texture != built_texture_) {
    // The sprite's address can stay the same while its texture is replaced, so SetSprite alone
    // would not notice.
    built_texture_ = look_.sprite->texture;
    Rebuild();
  }
  Shape::Draw(canvas, place, alpha);
}

void Image::Build(draw::Mesh& mesh, const Rect& rect) {
  if (look_.plain) {
    Rect part = rect;
    const bool upright = look_.fill == Fill::FromBottom || look_.fill == Fill::FromTop;
    (upright ? part.h : part.w) *= look_.amount;
    // The part moves to the far edge: of a width of 200 at 0.25, 50 remain and x grows by 150.
    if (look_.fill == Fill::FromRight) part.x += rect.w - part.w;
    if (look_.fill == Fill::FromTop) part.y += rect.h - part.h;
    mesh.AddSolid(part, {});
    return;
  }
  if (look_.sprite == nullptr) return;
  Rect place = rect;
  const Vec2 size = look_.sprite->size;
  if (look_.keeps_shape && size.x > 0 && size.y > 0) {
    // The smaller scale fits both ways: 100 by 50 in 200 by 200 gives min(2, 4) = 2, so 200 by 100
    // with 50 free below and above.
    const float scale = std::min(rect.w / size.x, rect.h / size.y);
    place = {rect.x + (rect.w - size.x * scale) / 2, rect.y + (rect.h - size.y * scale) / 2,
             size.x * scale, size.y * scale};
  }
  // A round image ignores fill, amount and tiling.
  if (look_.round) return mesh.AddRound(*look_.sprite, place);
  mesh.AddSprite(*look_.sprite, place, {}, look_.fill, look_.amount, look_.tiled);
}

void Image::CopyFrom(const Component& sample, const Copies& copies) {
  Graphic::CopyFrom(sample, copies);
  // The waiting name is copied too, so the copy can look for the sprite itself.
  look_ = static_cast<const Image&>(sample).look_;
}

void RawImage::SetTexture(draw::TexturePtr texture) {
  if (texture == texture_) return;
  texture_ = std::move(texture);
  Rebuild();
}

void RawImage::SetPart(const Rect& part) {
  if (part == part_) return;
  part_ = part;
  Rebuild();
}

void RawImage::SetNativeSize() {
  if (!texture_) return;
  GetObject().Place().SetSize({static_cast<float>(texture_->Width()) * part_.w,
                               static_cast<float>(texture_->Height()) * part_.h});
}

void RawImage::Build(draw::Mesh& mesh, const Rect& rect) {
  if (!texture_) return;
  mesh.texture = texture_;
  // The part counts from the bottom, the quad's coordinates from the top: y 0 with height 0.25
  // becomes 0.75.
  mesh.AddQuad(rect, {part_.x, 1 - part_.y - part_.h, part_.w, part_.h});
}

void RawImage::CopyFrom(const Component& sample, const Copies& copies) {
  Graphic::CopyFrom(sample, copies);
  texture_ = static_cast<const RawImage&>(sample).texture_;
  part_ = static_cast<const RawImage&>(sample).part_;
}

static const bool image_words = view::AddProperties<Image>({
    {"sprite",
     [](Component& image, std::string_view value) {
       static_cast<Image&>(image).SetSprite(value);
       return true;
     }},
    {"fill-amount", view::SetBy<&Image::SetFillAmount>},
    {"fill-from",
     [](Component& image, std::string_view value) {
       using Fill = Image::Fill;
       constexpr view::Named<Fill> kNames[] = {
           {"all", Fill::All},           {"left", Fill::FromLeft}, {"right", Fill::FromRight},
           {"bottom", Fill::FromBottom}, {"top", Fill::FromTop},   {"clock", Fill::Clockwise}};
       Fill fill{};
       if (!view::ReadNamed(value, kNames, fill)) return false;
       static_cast<Image&>(image).SetFill(fill);
       return true;
     }},
    {"tiled", view::SetBy<&Image::SetTiled>},
    {"keep-shape", view::SetBy<&Image::SetKeepsShape>},
    {"plain", view::SetBy<&Image::SetPlain>},
    {"round", view::SetBy<&Image::SetRound>},
});

UI_BIND(Image)
UI_BIND(RawImage)

}  // namespace ui
