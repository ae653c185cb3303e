#include "wars/arena/arena_ui.h"

#include "platform/core/object.h"

UI_BIND(ArenaUI, tabStrip, tabs, OnTabChanged, Close)

void ArenaUI::Show() {
  tabStrip->Show(0);
}

void ArenaUI::OnTabChanged(int tab) {
  activeGroup = tabs[tab];
}

// A page that is covered rests, but is still seen behind what covers it.
void ArenaUI::OnUIActive() {
  if (activeGroup) activeGroup->OnSwitch(true);
}
void ArenaUI::OnUIDeactive() {
  if (activeGroup) activeGroup->OnSwitch(false);
}
void ArenaUI::OnUIRemoved() {
  for (const Ref<UIGroup> tab : tabs) tab->Clean();
  activeGroup = nullptr;
}
