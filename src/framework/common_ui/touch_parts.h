#pragma once

#include <string>

#include "platform/core/event.h"
#include "platform/ui/label.h"
#include "platform/ui/pointer.h"
#include "platform/view/bind.h"

// On a label: tells which of its links was touched.
class RichTextHyperLink : public Component, public ui::PointerTarget {
 public:
  Event<std::string> onHrefClick;
  ui::Label& Label() const;

  unsigned Takes() const override { return Click; }
  void OnPointerClick(const ui::PointerEvent& event) override;
};

// Swallows every touch but those inside `m_clipRect`: the one thing a newcomer may do.
class UIGraphicsRaycastClipRect : public ui::TouchArea {
 public:
  Maybe<Object> m_clipRect;
  bool Contains(Vec2 point) const override;
};

// Covers the window around a small menu. A touch on it closes the menu; so does the back key, and
// leaves the window.
class MenuShade : public Component, public ui::PointerTarget {
 public:
  Event<> close;
  // The shade of the menu that is open in `screen`, if there is one.
  static const MenuShade* Shown(const Object& screen);

  unsigned Takes() const override { return Click; }
  void OnPointerClick(const ui::PointerEvent&) override { close(); }
};

// Beside a button that can look switched off and still answer, to say why.
class GrayscaleButton : public Component {
 public:
  void SetEnableButton(bool enable);
  bool interactableInDisabled = false;
};
