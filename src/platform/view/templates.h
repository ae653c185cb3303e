#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "platform/core/object.h"

// Screens, rows, widgets and scenes as they stand in content/ui. A path is "UI/" and the template's
// name, which nearly always is that of its class. A class without a template gets a plain one.
//
// A file that was saved since is read again when its template is used next; while it has errors,
// the old one stays in use.
namespace view {

// Puts a new copy last below `parent`. None, and a line in the log, when there is no such template.
Object* Instantiate(std::string_view path, Object& parent);

// The same, for its class on the root. When the template has no such class, nothing is made.
template <class T>
T* Instantiate(std::string_view path, Object& parent);

// Before a parent is there: only data, until something adopts it.
std::unique_ptr<Object> InstantiateDetached(std::string_view path);

// Reads and keeps it, so that the first copy costs no more than the others. False when there is no
// such template.
bool Prepare(std::string_view path);

// Where the files lie; they may stand in folders of their own below it.
void SetTemplateFolder(std::string path);

// Texts in place of files, for tests: the smallest screen that shows a behaviour.
void SetTemplateText(std::string_view name, std::string text);

void ReportMissingClass(std::string_view path, const std::type_info& wanted);

template <class T>
T* Instantiate(std::string_view path, Object& parent) {
  std::unique_ptr<Object> made = InstantiateDetached(path);
  if (!made) return nullptr;
  T* found = made->Get<T>();
  if (found == nullptr) {
    ReportMissingClass(path, typeid(T));
    return nullptr;
  }
  parent.Adopt(std::move(made));
  return found;
}

}  // namespace view
