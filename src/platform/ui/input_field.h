#pragma once

#include <string>
#include <string_view>

#include "platform/core/event.h"
#include "platform/ui/input.h"
#include "platform/ui/selectable.h"

namespace ui {

// A text that the player writes. The labels "text" and "placeholder" below it show it; they are
// made when they are missing.
class InputField : public Selectable {
 public:
  Event<std::string> change;  // at every letter, and when code sets another text
  Event<std::string> end;     // the focus has gone: before a click on something else is heard
  Event<std::string> submit;  // Enter, or the keyboard's "done"

  const std::string& Value() const { return value_; }
  void SetValue(std::string_view text) { Set(text, true); }
  void SetValueSilently(std::string_view text) { Set(text, false); }
  void SetPlaceholder(std::string_view text);
  void SetLimit(int units);  // of UTF-16; 0 is none
  void SetLines(bool lines);
  void SetDigits(bool digits);
  void SetHidden(bool hidden);  // as dots

  // Takes the keyboard; the caret stands at the end.
  void Focus();
  void Unfocus();
  bool IsFocused() const { return Focused() == this; }
  static InputField* Focused();

  unsigned Takes() const override { return Press | Click | Drag; }
  void OnPointerClick(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnStart() override;
  void OnDisabled() override;
  void OnFrame() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  struct Rules {
    int limit = 0;
    bool lines = false;
    bool digits = false;
    bool hidden = false;
    std::string placeholder;
  };
  void Set(std::string_view text, bool tell);
  std::string Limit(std::string_view text) const;
  void Write(std::string_view text);
  void PressKey(Key key);
  void ShowText();
  Label& PartLabel(std::string_view name) const;
  std::string Shown() const;

  Rules rules_;
  std::string value_;
  std::string composing_;
  size_t caret_ = 0;   // bytes
  size_t anchor_ = 0;  // the other end of what is selected
};

}  // namespace ui
