/*
 * Keeps a table of openers by name and falls back to opening the screen template of that name. A
 * registered opener comes before a class with the same name, and only the opener receives the
 * subject.
 */
#include "framework/windows.h"

#include <map>

#include "framework/opening.h"
#include "platform/core/object.h"
#include "platform/view/bind.h"

UI_BIND(WindowEntry, window, Open)

namespace {

// Built on first use, since RegisterWindow may run while globals of other .cpp files are still
// being initialised, in no fixed order.
std::map<std::string, std::function<void(int64_t)>, std::less<>>& Windows() {
  static std::map<std::string, std::function<void(int64_t)>, std::less<>> windows;
  return windows;
}

}  // namespace

bool RegisterWindow(std::string name, std::function<void(int64_t subject)> open) {
  Windows()[std::move(name)] = std::move(open);
  return true;
}

bool RegisterWindow(std::string name, std::function<void()> open) {
  return RegisterWindow(std::move(name), [open = std::move(open)](int64_t) { open(); });
}

bool HasWindow(std::string_view name) {
  return Windows().contains(name) || Kind::Find(name) != nullptr;
}

void OpenWindow(std::string_view name, int64_t subject) {
  const auto found = Windows().find(name);
  if (found != Windows().end()) return found->second(subject);
  OpenScreen(Template{std::string(name)});
}

void WindowEntry::OnCreated() {
  SetShown(HasWindow(window));
}
