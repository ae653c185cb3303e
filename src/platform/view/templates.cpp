/*
 * Makes objects from templates by finding a prototype in the Library and cloning it. The other
 * ways to instantiate go through InstantiateDetached, which logs a path without a template and
 * gives null. Prepare does the same search but makes no copy and logs nothing itself.
 */
#include "platform/view/templates.h"

#include "platform/core/log.h"
#include "platform/view/library.h"
#include "platform/view/names.h"

namespace view {

namespace {

// "UI/GiftsUI" is "GiftsUI". "EN/UI/GiftsUI_EN" is the same where English needs no other layout.
const Object* FindPrototype(std::string_view path) {
  Library& library = Library::Instance();
  const std::string_view name = path.substr(path.rfind('/') + 1);
  // The full name goes first, so a layout made for one language wins over the common one.
  if (const Object* found = library.Prototype(name)) return found;
  // The ending counts only when it equals the first folder: EN in "EN/UI/GiftsUI_EN" does, in
  // "UI/GiftsUI_EN" it does not.
  const size_t mark = name.rfind('_');
  const bool variant =
      mark != std::string_view::npos && path.substr(0, path.find('/')) == name.substr(mark + 1);
  return variant ? library.Prototype(name.substr(0, mark)) : nullptr;
}

}  // namespace

std::unique_ptr<Object> InstantiateDetached(std::string_view path) {
  const Object* prototype = FindPrototype(path);
  if (prototype != nullptr) return prototype->CloneDetached();
  logging::Error("UI", "there is no template \"{}\"", path);
  return nullptr;
}

Object* Instantiate(std::string_view path, Object& parent) {
  std::unique_ptr<Object> made = InstantiateDetached(path);
  return made ? &parent.Adopt(std::move(made)) : nullptr;
}

bool Prepare(std::string_view path) {
  return FindPrototype(path) != nullptr;
}

void SetTemplateText(std::string_view name, std::string text) {
  Library::Instance().SetText(name, std::move(text));
}

void ReportMissingClass(std::string_view path, const std::type_info& wanted) {
  logging::Error("UI", "template \"{}\" has no {} on its first object", path, NameOf(wanted));
}

}  // namespace view
