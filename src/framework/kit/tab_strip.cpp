/*
 * Keeps one tab on and shows the panel, background and title that share its index. A touch goes
 * through Choose, which asks the rule first; code that calls Show passes the rule by. Both end in
 * Switch, which turns one index on or off and moves the panel's refresh listeners along with it.
 */
#include "framework/kit/tab_strip.h"

#include "framework/common_ui/game_ui.h"
#include "platform/core/object.h"

UI_BIND(TabStrip, shown, titles, tabs, panels, backgrounds, title)

namespace {

// Beyond the last part the result is empty: of "A|B", index 1 gives "B" and 2 gives "".
std::string_view Part(std::string_view list, int index) {
  for (; index > 0 && !list.empty(); --index) {
    const size_t bar = list.find('|');
    list = bar == std::string_view::npos ? std::string_view() : list.substr(bar + 1);
  }
  return list.substr(0, list.find('|'));
}

}  // namespace

void TabStrip::OnStart() {
  for (int i = 0; i < tabs.Count(); ++i) {
    tabs[i]->chosen.Add(this, [this, i] { Choose(i); });
  }
  if (current_ >= 0) return;  // code was faster
  // Show switches only as many panels as there are tabs, and returns at once if there are none, so
  // the panels are all put away here first.
  for (int i = 0; i < panels.Count(); ++i) Switch(i, false);
  Show(0);
}

void TabStrip::Choose(int tab) {
  if (tab == current_) return;
  if (may_open_ && !may_open_(tab)) {
    // current_ and the panels stay as they are, so the mark must return to the tab still in view.
    if (current_ >= 0) tabs[current_]->SetOnSilently(true);
    return;
  }
  Show(tab);
}

void TabStrip::Show(int tab) {
  if (tab < 0 || tab >= tabs.Count()) return;
  tabs[tab]->SetOnSilently(true);
  if (tab == current_) return;
  if (current_ < 0) {
    for (int i = 0; i < tabs.Count(); ++i) Switch(i, false);
  } else {
    if (GameUI::Exists()) GameUI::Instance().TurnPage();
    Switch(current_, false);
  }
  // Set before `shown` is raised: a listener that asks Current() gets the new tab.
  current_ = tab;
  Switch(tab, true);
  if (title && !titles.empty()) title->SetText(Part(titles, tab));
  shown(tab);
}

void TabStrip::Switch(int tab, bool on) {
  if (const Ref<Object> background = backgrounds[tab]) background->SetActive(on);
  const Ref<Object> panel = panels[tab];
  if (!panel) return;
  if (auto* group = panel->Get<UIGroup>()) {
    group->Switch(on);
  } else {
    panel->SetActive(on);
  }
  auto* screen = GetObject().GetAbove<UIController>();
  if (screen == nullptr) return;
  for (const auto& component : panel->Components()) {
    auto* listener = dynamic_cast<IRefreshUIListener*>(component.get());
    if (listener == nullptr) continue;
    // Taken off in either case, so that showing a panel again can't register its listener twice.
    screen->UnregisterRefreshListener(*listener);
    if (on) screen->RegisterRefreshListener(*listener);
  }
}
