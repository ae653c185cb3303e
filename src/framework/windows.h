#pragma once

#include <functional>
#include <string>
#include <string_view>
#include "framework/opening.h"

// Windows by name, for those who lead to them without knowing their feature: the castle's menu, a
// button to the shop. One whose Show takes nothing opens by the name of its class, "QuestUI". The
// others tell how they open, with a line in their .cpp:
//
//   const bool resources = RegisterWindow("ShopUI.resources", [] {
//     OpenScreen<ShopUI>(&ShopUI::ShowTabResources);
//   });
//
bool RegisterWindow(std::string name, std::function<void()> open);
// A window that opens at a subject: an event's id, the time until which something holds.
bool RegisterWindow(std::string name, std::function<void(int64_t subject)> open);
bool HasWindow(std::string_view name);
void OpenWindow(std::string_view name, int64_t subject = -1);

// Beside a button: `+ WindowEntry window=ShopUI`, `click=Open`. Hidden without its window.
class WindowEntry : public Component {
 public:
  void Open() { OpenWindow(window); }
  void OnCreated() override;

  std::string window;
};
