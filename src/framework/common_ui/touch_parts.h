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

// Beside a button that can look switched off and still answer, to say why.
class GrayscaleButton : public Component {
 public:
  void SetEnableButton(bool enable);
  bool interactableInDisabled = false;
};
