#pragma once

#include <string_view>

#include "platform/core/component.h"
#include "platform/draw/sprite.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/pointer.h"

namespace ui {

// What buttons, toggles and fields have in common: they can be pressed and switched off, and their
// picture shows it. The picture is the Image on the same object, made when a sprite is set.
class Selectable : public Component, public PointerTarget {
 public:
  bool IsInteractable() const { return face_.interactable; }
  void SetInteractable(bool interactable);
  // Whether it is enabled and interactable, as are all groups above.
  bool CanBeTapped() const;

  // Looks switched off, whether it can be tapped or not.
  bool IsGreyed() const { return face_.greyed; }
  void SetGreyed(bool greyed);
  // Greys it for a price that can't be paid, whatever SetGreyed says.
  void SetTooDear(bool too_dear);

  enum class State : uint8_t { Normal, Pressed, Disabled };
  State GetState() const;

  // The pictures of its states. One that is missing leaves the normal one.
  struct Sprites {
    const draw::Sprite* normal = nullptr;
    const draw::Sprite* pressed = nullptr;
    const draw::Sprite* disabled = nullptr;
  };
  const Sprites& GetSprites() const { return face_.sprites; }
  void SetSprites(const Sprites& sprites);
  void SetSprite(const draw::Sprite* sprite);
  // "button-main" stands for button-main-normal, -pressed and -disabled, or for one picture.
  // When it is missing, it is looked for again once shown.
  void SetSprite(std::string_view name);
  Image& Picture();

  // How far what stands on it sinks while it is pressed.
  void SetSink(float units) { face_.sink = units; }

  // How a tap sounds; nothing: it is silent.
  void SetSound(std::string_view name) { face_.sound = name; }
  std::string_view ClickSound() const override {
    return CanBeTapped() ? std::string_view(face_.sound) : "";
  }

  // The text on it: the first label below, made when there is none.
  void SetText(std::string_view text);
  std::string_view Text() const;

  // For the picture: where its content stands now, and how much is seen of it.
  float SinkNow() const;
  virtual float ContentAlpha() const;

  unsigned Takes() const override { return Press | Click; }
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 protected:
  // The look of its state has changed.
  virtual void Refresh();
  void ShowSprite(const draw::Sprite* normal);
  void PlayState();
  Label* FindLabel() const;

 private:
  struct Face {
    bool interactable = true;
    bool greyed = false;
    bool too_dear = false;
    float sink = 0;
    std::string sound = "tap";
    Sprites sprites;
    std::string missing;  // the sprites' name, until they are loaded
  };
  bool FindSprites(std::string_view name);

  Face face_;
  bool pressed_ = false;
  bool greyed_picture_ = false;
  double risen_at_ = -1;
};

}  // namespace ui
