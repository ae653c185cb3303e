/*
 * Keeps the look of a pressable widget in step with its state. The switches, the sprite setters
 * and the pointer events change face_ or pressed_ and then call Refresh, which picks the sprite,
 * greys the picture if need be and starts the clip of the state. face_ is what a copy takes over;
 * the press and its after-effects belong to the single widget. A sprite name that leads nowhere
 * waits in face_.missing and is tried again on enabling.
 */
#include "platform/ui/selectable.h"

#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/ui/canvas.h"
#include "platform/ui/clips.h"
#include "platform/view/properties.h"

namespace ui {

void Selectable::OnCreated() {
  // The stage looks for hits among graphics only, so an object without one gets an area to be
  // touched.
  if (GetObject().Get<Graphic>() == nullptr) GetObject().Add<TouchArea>();
}

void Selectable::OnEnabled() {
  // Given a copy of the name, because SetSprites clears face_.missing on success. After a failure
  // the name stays for the next time.
  if (!face_.missing.empty()) FindSprites(std::string(face_.missing));
  Refresh();
}

void Selectable::OnDisabled() {
  pressed_ = false;
  // A negative time means that nothing rises, so SinkNow gives 0 at once.
  risen_at_ = -1;
  Refresh();
}

void Selectable::SetInteractable(bool interactable) {
  if (interactable == face_.interactable) return;
  face_.interactable = interactable;
  // The OnPointerUp that follows finds no press and starts no rise.
  if (!interactable) pressed_ = false;
  Refresh();
}

bool Selectable::CanBeTapped() const {
  // Groups count here, unlike in GetState: a widget can look normal and still refuse a tap. A
  // greyed one can accept it.
  return face_.interactable && IsActiveAndEnabled() && CanvasGroup::IsInteractable(GetObject());
}

void Selectable::SetGreyed(bool greyed) {
  if (greyed == face_.greyed) return;
  face_.greyed = greyed;
  Refresh();
}

void Selectable::SetTooDear(bool too_dear) {
  if (too_dear == face_.too_dear) return;
  face_.too_dear = too_dear;
  Refresh();
}

// Groups don't count: a screen whose input is off for a moment must not turn to stone.
Selectable::State Selectable::GetState() const {
  // Being switched off goes before the press: a greyed widget that is held down still shows
  // Disabled.
  if (face_.greyed || face_.too_dear || !face_.interactable) return State::Disabled;
  return pressed_ ? State::Pressed : State::Normal;
}

Image& Selectable::Picture() {
  return GetObject().GetOrAdd<Image>();
}

void Selectable::SetSprites(const Sprites& sprites) {
  face_.sprites = sprites;
  face_.missing.clear();
  // Makes the Image even for an empty set, for which ShowSprite returns before it gets there.
  Picture();
  Refresh();
}

void Selectable::SetSprite(const draw::Sprite* sprite) {
  Sprites sprites = face_.sprites;
  sprites.normal = sprite;
  SetSprites(sprites);
}

void Selectable::SetSprite(std::string_view name) {
  if (FindSprites(name)) return;
  // First the empty set, then the name: SetSprites clears face_.missing.
  SetSprites({});
  face_.missing = name;
}

bool Selectable::FindSprites(std::string_view name) {
  const std::string base(name);
  Sprites sprites{draw::FindSprite(base + "-normal"), draw::FindSprite(base + "-pressed"),
                  draw::FindSprite(base + "-disabled")};
  // The bare name only stands in for a missing "-normal". The other two may stay null, and when no
  // normal one is found face_ is left as it was.
  if (sprites.normal == nullptr) sprites.normal = draw::FindSprite(name);
  if (sprites.normal == nullptr) return false;
  SetSprites(sprites);
  return true;
}

void Selectable::Refresh() {
  ShowSprite(face_.sprites.normal);
  PlayState();
}

// Buttons that move: an animator on the same object with a clip for each state.
void Selectable::PlayState() {
  auto* clips = GetObject().Get<Clips>();
  if (clips == nullptr || !IsActiveAndEnabled()) return;
  constexpr std::string_view kClips[] = {"normal", "pressed", "disabled"};
  // The names stand in the order of State; a new state needs its clip at the same place.
  const std::string_view clip = kClips[static_cast<size_t>(GetState())];
  // Refresh also comes when the state is the same, and must not start its clip again.
  if (clips->HasClip(clip) && clips->State() != clip) clips->PlayState(clip);
}

// `normal` is what it shows while nobody touches it.
void Selectable::ShowSprite(const draw::Sprite* normal) {
  if (face_.sprites.normal == nullptr) return;
  const State state = GetState();
  const draw::Sprite* sprite = state == State::Pressed    ? face_.sprites.pressed
                               : state == State::Disabled ? face_.sprites.disabled
                                                          : nullptr;
  Image& picture = Picture();
  picture.SetSprite(sprite != nullptr ? sprite : normal);
  // A disabled sprite of its own already shows the state; grey is only for the normal one standing
  // in.
  const bool needs_grey = state == State::Disabled && sprite == nullptr;
  // The material is touched only when the greying changes, so that one set elsewhere outlasts
  // other refreshes.
  if (needs_grey == greyed_picture_) return;
  greyed_picture_ = needs_grey;
  if (needs_grey) {
    picture.SetMaterial({draw::Material::Kind::Grey});
  } else {
    picture.ClearMaterial();
  }
}

Label* Selectable::FindLabel() const {
  return GetObject().GetBelow<Label>(Object::Inactive::Include);
}

void Selectable::SetText(std::string_view text) {
  // Hidden labels are found, too, or a second one would be made beside them.
  Label* label = FindLabel();
  if (label == nullptr) {
    Object& object = Object::Create("label", GetObject());
    object.Place().Stretch();
    label = &object.Add<Label>();
    label->SetTakesPointer(false);
    text::Style style;
    style.font = "title";
    style.bold = true;
    style.size = 28;
    style.across = style.down = text::Side::Middle;
    label->SetStyle(style);
  }
  label->SetText(text);
}

std::string_view Selectable::Text() const {
  const Label* label = FindLabel();
  return label ? std::string_view(label->Text()) : std::string_view();
}

// Down at once, up with the finger's own ease.
float Selectable::SinkNow() const {
  if (face_.sink == 0) return 0;
  if (pressed_) return face_.sink;
  constexpr double kRise = 0.12;
  const double passed = clocks::GameSeconds() - risen_at_;
  if (risen_at_ < 0 || passed >= kRise) return 0;
  // Falls fast and settles slowly: a sink of 4 is 4 * 0.5 * 0.5 = 1 after 0.06 of the 0.12
  // seconds.
  const float left = static_cast<float>(1 - passed / kRise);
  return face_.sink * left * left;
}

float Selectable::ContentAlpha() const {
  constexpr float kWordsInStone = 0.6f;
  // Only a widget that isn't interactable fades to 0.6; one that is merely greyed or too dear
  // keeps 1.
  return face_.interactable || GetState() != State::Disabled ? 1 : kWordsInStone;
}

void Selectable::OnPointerDown(const PointerEvent&) {
  if (!CanBeTapped()) return;
  pressed_ = true;
  Refresh();
}

void Selectable::OnPointerUp(const PointerEvent&) {
  if (!pressed_) return;
  pressed_ = false;
  risen_at_ = clocks::GameSeconds();
  Refresh();
}

void Selectable::CopyFrom(const Component& sample, const Copies&) {
  // A copy of a widget that is held down does not take over the press.
  face_ = static_cast<const Selectable&>(sample).face_;
}

static const bool selectable_words = view::AddProperties<Selectable>({
    {"text", view::SetBy<&Selectable::SetText>},
    {"sprite",
     [](Component& widget, std::string_view value) {
       static_cast<Selectable&>(widget).SetSprite(value);
       return true;
     }},
    {"interactable", view::SetBy<&Selectable::SetInteractable>},
    {"greyed", view::SetBy<&Selectable::SetGreyed>},
    {"sink", view::SetBy<&Selectable::SetSink>},
    {"sound", view::SetBy<&Selectable::SetSound>},
    {"color",
     [](Component& widget, std::string_view value) {
       // Left to the Image's own property; Picture makes the Image when there is none.
       return view::FindProperty(Kind::Of<Image>(), "color")
           ->set(static_cast<Selectable&>(widget).Picture(), value);
     }},
});

}  // namespace ui
