#pragma once

#include "platform/ui/button.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Which page of a long list is shown. The buttons call NextPage and PrevPage of whatever holds the
// list; one that leads nowhere is switched off.
class PageTurner : public Component {
 public:
  void Show(int page, int pages);

  Ref<ui::Label> pageText;
  Ref<ui::Button> prev, next;
};
