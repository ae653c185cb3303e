#pragma once

#include <string>

#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A name with its figure, and the next figure where there is one.
class DetailRow : public Component {
 public:
  void Show(const std::string& text, const std::string& figure, const std::string& next = "");
  Ref<ui::Label> text, figure;
  Maybe<ui::Label> next;
};
