#pragma once

#include <functional>
#include <string>

#include "framework/ui_controller.h"
#include "platform/ui/label.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"

// Tabs, of which one is on, and what each of them shows. In a template:
//
//   Row tabStrip + ToggleGroup + TabStrip panels=page titles="Hằng ngày|Lễ hội"
//     Toggle.tab tabs grow text="Hằng ngày"
//     Toggle.tab tabs grow text="Lễ hội"
//
// A panel that listens to the screen's refresh (IRefreshUIListener) does so only while it is shown.
class TabStrip : public ui::ToggleGroup {
 public:
  Event<int> shown;  // another tab, also when code has chosen it

  void Show(int tab);
  int Current() const { return current_; }
  void SetRule(std::function<bool(int tab)> may_open) { may_open_ = std::move(may_open); }

  std::string titles;  // of the screen for each tab, with | between them
  Refs<ui::Toggle> tabs;
  Refs<Object> panels, backgrounds;
  Maybe<ui::Label> title;

  void OnStart() override;

 private:
  void Choose(int tab);
  void Switch(int tab, bool on);

  std::function<bool(int)> may_open_;
  int current_ = -1;
};
