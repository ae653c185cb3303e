#pragma once

#include <string>

#include "platform/core/component.h"
#include "platform/ui/pointer.h"

// On a picture without words: says its name while a finger rests on it, and that is then no tap.
//
//   Button.round-small delete click=Delete
//     + NameOnHold says="Bỏ đi"
class NameOnHold : public Component, public ui::PointerTarget {
 public:
  std::string says;

  // Names `picture`, if it has a NameOnHold.
  static void Set(const Component& picture, std::string name);

  unsigned Takes() const override { return says.empty() || in_button_ ? 0 : Press; }
  void OnStart() override;
  std::string_view ClickSound() const override { return ""; }
  void OnPointerDown(const ui::PointerEvent& event) override;
  void OnPointerUp(const ui::PointerEvent& event) override { End(); }
  void OnDisabled() override { End(); }  // its screen may close under the finger

 private:
  void End();
  bool in_button_ = false;  // it stands on a button, which is pressed as a whole
  bool held_ = false;
};
