#pragma once

#include <initializer_list>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/core/component.h"
#include "platform/view/value.h"

// What templates, styles and tools can set of a widget by word: one list for all of them. Each
// widget adds its own at the end of its .cpp:
//
//   static const bool words = AddProperties<Label>({{"text", SetBy<&Label::SetText>}, ...});
namespace view {

struct Property {
  std::string_view word;
  bool (*set)(Component& widget, std::string_view value);  // false when the value does not fit
};

// Of the widget's class or of one that it derives from; none when it has no such word.
const Property* FindProperty(const Kind& kind, std::string_view word);
std::vector<std::string_view> PropertyWords(const Kind& kind);

// `kind` is none for an abstract class.
void AddProperties(const Kind* kind, bool (*is)(const Component&),
                   std::initializer_list<Property> properties);
template <class T>
bool AddProperties(std::initializer_list<Property> properties) {
  const Kind* kind = nullptr;
  if constexpr (!std::is_abstract_v<T>) kind = &Kind::Of<T>();
  AddProperties(
      kind, [](const Component& c) { return dynamic_cast<const T*>(&c) != nullptr; }, properties);
  return true;
}

// Templates write enumerations by word, too.
template <class E>
struct Named {
  std::string_view word;
  E value;
};
template <class E, size_t N>
bool ReadNamed(std::string_view text, const Named<E> (&names)[N], E& value) {
  for (const Named<E>& name : names) {
    if (name.word != text) continue;
    value = name.value;
    return true;
  }
  return false;
}

template <class C, class A>
bool CallSetter(Component& widget, void (C::*set)(A), std::string_view value) {
  if constexpr (std::is_same_v<std::decay_t<A>, std::string_view>) {
    (static_cast<C&>(widget).*set)(value);
  } else {
    std::decay_t<A> read{};
    if (!ReadText(value, read)) return false;
    (static_cast<C&>(widget).*set)(read);
  }
  return true;
}
template <auto Setter>
bool SetBy(Component& widget, std::string_view value) {
  return CallSetter(widget, Setter, value);
}

}  // namespace view
