/*
 * Holds what drawn widgets share: color, material, the area they are hit in and the mesh of
 * shapes. Setters report a change only when something differs, except for materials, which report
 * each time. A Shape builds its mesh when drawn, lets the effects beside it edit the result, and
 * keeps it until its rectangle changes or a rebuild is asked for.
 */
#include "platform/ui/graphic.h"

#include "platform/core/object.h"
#include "platform/ui/layout.h"
#include "platform/ui/stage.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"

namespace ui {

void Graphic::OnCreated() {
  Stage::Instance();
}

void Graphic::SetColor(Color color) {
  if (color == color_) return;
  // Compares the colors without their alpha, so a mere fade reports a change but does not call
  // OnHue.
  const bool other_hue = Color{color.r, color.g, color.b} != Color{color_.r, color_.g, color_.b};
  color_ = color;
  Changed();
  if (other_hue) OnHue();
}

void Graphic::SetAlpha(float alpha) {
  // Rounded before it is compared: 0.5 gives 128, and a step too small to reach another of the 256
  // values changes nothing.
  const auto a = static_cast<uint8_t>(std::lround(std::clamp(alpha, 0.0f, 1.0f) * 255));
  if (a == color_.a) return;
  color_.a = a;
  Changed();
}

void Graphic::SetMaterial(const draw::Material& material) {
  Changed();
  if (material_) {
    *material_ = material;
  } else {
    material_ = std::make_unique<draw::Material>(material);
  }
}

bool Graphic::Contains(Vec2 point) const {
  return GetObject().Place().LocalRect().Contains(point);
}

Rect Graphic::Reach() const {
  return GetObject().Place().LocalRect();
}

Color Graphic::ColorAt(float alpha) const {
  Color color = color_;
  // The alpha of the groups is multiplied in for this drawing only: 200 at 0.5 is drawn as 100,
  // while color_ stays 200.
  if (alpha < 1) color.a = static_cast<uint8_t>(std::lround(static_cast<float>(color.a) * alpha));
  return color;
}

void Graphic::ResizeGroups() const {
  LayoutGroup::ContentChanged(GetObject());
}

void Graphic::CopyFrom(const Component& sample, const Copies&) {
  const auto& other = static_cast<const Graphic&>(sample);
  color_ = other.color_;
  takes_pointer_ = other.takes_pointer_;
  // The copy gets a material of its own, so a later change to one does not show on the other.
  material_ = other.material_ ? std::make_unique<draw::Material>(*other.material_) : nullptr;
  Changed();
}

const draw::Mesh& Shape::BuiltMesh() {
  const Rect rect = GetObject().Place().LocalRect();
  // The rectangle is compared here, so a resized shape needs no call. Whatever else shapes the
  // mesh, such as a setting of an effect, must ask for a rebuild.
  if (!stale_ && rect == built_) return mesh_;
  stale_ = false;
  built_ = rect;
  mesh_.Clear();
  Build(mesh_, rect);
  for (const auto& component : GetObject().Components()) {
    if (!component->IsActiveAndEnabled()) continue;
    // Effects run in the order of the components, each on what the former left, so changing that
    // order can change the picture.
    if (auto* effect = dynamic_cast<MeshEffect*>(component.get())) effect->Edit(mesh_);
  }
  return mesh_;
}

void Shape::Draw(draw::Canvas& canvas, const Affine2& place, float alpha) {
  // Color and alpha go in here and not into Build, so fading a shape does not build its mesh
  // again.
  canvas.Draw(BuiltMesh(), place, ColorAt(alpha), GetMaterial());
  Stays();
}

// Shadows and ornaments stand out of the rectangle.
Rect Shape::Reach() const {
  // A rectangle of 100 by 40 at 0, 0 reaches from -24, -24 and measures 148 by 88. What is drawn
  // further out is not covered by this.
  constexpr float kOutside = 24;
  const Rect rect = GetObject().Place().LocalRect();
  return {rect.x - kOutside, rect.y - kOutside, rect.w + 2 * kOutside, rect.h + 2 * kOutside};
}

void MeshEffect::RebuildShape() const {
  for (const auto& component : GetObject().Components()) {
    // Goes through all components, as the shape may stand before or after the effect on its
    // object.
    if (auto* shape = dynamic_cast<Shape*>(component.get())) shape->Rebuild();
  }
}

namespace {

// Starts from a copy of the present material, so each property below changes one part and keeps
// those set before it, in whatever order they are read.
draw::Material MaterialOf(const Component& component) {
  const draw::Material* material = static_cast<const Graphic&>(component).GetMaterial();
  return material ? *material : draw::Material();
}

}  // namespace

static const bool graphic_words = view::AddProperties<Graphic>({
    {"color", view::SetBy<&Graphic::SetColor>},
    {"alpha", view::SetBy<&Graphic::SetAlpha>},
    {"touch", view::SetBy<&Graphic::SetTakesPointer>},
    {"material",
     [](Component& component, std::string_view value) {
       using Kind = draw::Material::Kind;
       constexpr view::Named<Kind> kNames[] = {{"none", Kind::Normal},
                                               {"grey", Kind::Grey},
                                               {"tint", Kind::Tint},
                                               {"shine", Kind::Shine}};
       draw::Material material = MaterialOf(component);
       if (value == "add") {
         // Sets the blend and keeps the kind, so "add" can be joined with "shine". In turn "none"
         // resets the kind only and leaves the blend.
         material.blend = draw::Blend::Add;
       } else if (!view::ReadNamed(value, kNames, material.kind)) {
         return false;
       }
       static_cast<Graphic&>(component).SetMaterial(material);
       return true;
     }},
    {"material-color",
     [](Component& component, std::string_view value) {
       draw::Material material = MaterialOf(component);
       if (!view::ReadText(value, material.color)) return false;
       static_cast<Graphic&>(component).SetMaterial(material);
       return true;
     }},
    {"progress",  // of a shine
     [](Component& component, std::string_view value) {
       draw::Material material = MaterialOf(component);
       if (!view::ReadText(value, material.progress)) return false;
       static_cast<Graphic&>(component).SetMaterial(material);
       return true;
     }},
});

UI_BIND(TouchArea)

}  // namespace ui
