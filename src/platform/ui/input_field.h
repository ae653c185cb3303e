#pragma once

#include <string>
#include <string_view>

#include "platform/core/event.h"
#include "platform/ui/input.h"
#include "platform/ui/selectable.h"

namespace ui {

// A text that the player writes. The labels "text" and "placeholder" below it show it; they are
// made when they are missing. A text that is longer follows the caret within what "text" stands in.
// The object "focus" is there while it has the keyboard. What an input method is still at work on
// is underlined and no part of the value yet.
class InputField : public Selectable {
 public:
  Event<std::string> change;  // at every letter, and when code sets another text
  Event<std::string> end;     // the focus has gone: heard before a click on something else
  Event<std::string> submit;  // Enter, or the keyboard's "done"

  const std::string& Value() const { return value_; }
  std::string Trimmed() const;  // without the blanks at its ends, which nobody sees
  void SetValue(std::string_view text) { Set(text, true); }
  void SetValueSilently(std::string_view text) { Set(text, false); }
  void SetPlaceholder(std::string_view text);
  void SetLimit(int units);  // of UTF-16; 0 is none
  void SetLines(bool lines);
  void SetDigits(bool digits);
  void SetSecret(bool secret);  // shown as dots

  // Takes the keyboard; the caret stands at the end.
  void Focus();
  void Unfocus();
  bool IsFocused() const { return Focused() == this; }
  static InputField* Focused();

  // What was typed while it has the focus.
  void Hear(const Input::Happening& happening);

  void OnPointerClick(const PointerEvent& event) override;
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  struct Rules {
    int limit = 0;
    bool lines = false;
    bool digits = false;
    bool secret = false;
    std::string placeholder;
  };
  void Set(std::string_view text, bool tell);
  std::string Seen(std::string_view text, std::string_view before = {}) const;
  std::string Allowed(std::string_view text) const;
  void Write(std::string_view text);
  void Edit(std::string text, size_t caret);
  void MoveCaret(size_t caret);
  size_t From() const { return std::min(caret_, anchor_); }
  size_t To() const { return std::max(caret_, anchor_); }
  std::string Chosen() const;
  void MoveLine(float lines);
  void PressKey(Key key);
  void ShowText();
  void ShowCaret();
  void Follow(const Rect& mark);
  void ShowMarks();
  Label& Part(std::string_view name);
  Object& Caret();

  Rules rules_;
  std::string value_;
  std::string composing_;
  size_t caret_ = 0;   // in bytes
  size_t anchor_ = 0;  // the other end of what is chosen
  double blink_from_ = 0;
  Vec2 moved_;  // the text, when there is more than the field can show
};

}  // namespace ui
