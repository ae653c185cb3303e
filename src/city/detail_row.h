#pragma once

#include <string>

#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A name with a figure, and where it leads to if that is known.
class DetailRow : public Component {
 public:
  void Show(const std::string& text, const std::string& figure, const std::string& next = "");
  Ref<ui::Label> text, figure;
  Maybe<ui::Label> next;
};
