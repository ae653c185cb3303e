#pragma once

#include <deque>

#include "platform/view/value.h"

// Ties a class to its templates: names the fields that they fill and the operations that they call.
//
//   UI_BIND(GiftsUI, list, rowTemplate, tabs, takeAll, Close, ShowTab)
//
// Fields: Ref, Maybe, Refs, Event, and any plain value. Operations: any public member function with
// a name of its own; a Task is started. It registers the class, so that templates know it by name,
// and clones copy all fields named here. It stands in the .cpp: in a header each including file
// would pay for it.
#define UI_BIND(CLASS, ...)                                                \
  [[maybe_unused]] static const bool UI_BIND_JOIN(ui_bind_, __COUNTER__) = \
      ::view::Bind<CLASS>(#CLASS, {__VA_OPT__(UI_BIND_EACH(UI_BIND_MEMBER, CLASS, __VA_ARGS__))});

// A reference that a template may leave out.
template <class T>
class Maybe : public Ref<T> {
 public:
  using Ref<T>::Ref;
};

namespace view {
struct RefsBase {
  std::vector<RefBase> targets;
};
}  // namespace view

// All objects of the field's name below the class's own, in order; `tabs*3` gives three.
template <class T>
class Refs : public view::RefsBase {
 public:
  struct Iterator {
    const Refs* list;
    int index;
    Ref<T> operator*() const { return (*list)[index]; }
    Iterator& operator++() {
      ++index;
      return *this;
    }
    bool operator==(const Iterator& other) const { return index == other.index; }
  };

  int Count() const { return static_cast<int>(targets.size()); }
  // None when there are not so many.
  Ref<T> operator[](int index) const {
    if (index < 0 || index >= Count()) return nullptr;
    return static_cast<T*>(targets[static_cast<size_t>(index)].Target());
  }
  int IndexOf(const T* item) const {
    for (int i = 0; i < Count(); ++i) {
      if (item != nullptr && (*this)[i] == item) return i;
    }
    return -1;
  }
  void Add(T& item) { targets.emplace_back(&item); }
  void Clear() { targets.clear(); }
  Iterator begin() const { return {this, 0}; }
  Iterator end() const { return {this, Count()}; }
};

namespace view {

// The face of an operation: what it takes, and how to call it.
struct Signature {
  std::vector<Parameter> parameters;
  void (*call)(Component& target, void (Component::*operation)(), const Value* arguments);
};

// A field or an operation that a class offers to templates.
struct Member {
  std::string_view name;
  const Field* field = nullptr;  // none: an operation
  std::ptrdiff_t offset = 0;
  const Signature* signature = nullptr;
  void (Component::*operation)() = nullptr;

  void* In(Component& component) const { return reinterpret_cast<char*>(&component) + offset; }
  const void* In(const Component& component) const {
    return reinterpret_cast<const char*>(&component) + offset;
  }
};

// What one class adds to those that it derives from.
struct Binding {
  std::string_view name;  // of the class, without its namespace
  Kind* kind;             // none for an abstract class
  bool (*is)(const Component& component);
  std::vector<Member> members;
};
const std::deque<Binding>& AllBindings();

// All that a component offers, with what its bases offer; its own members come first.
struct Face {
  std::vector<const Binding*> bindings;
  std::vector<const Member*> members;

  const Member* Find(std::string_view name) const {
    for (const Member* member : members) {
      if (member->name == name) return member;
    }
    return nullptr;
  }
};
const Face& FaceOf(const Kind& kind);
inline const Face& FaceOf(const Component& component) {
  return FaceOf(component.GetKind());
}
void CopyBound(Component& copy, const Component& sample, const Copies& copies);

template <class T>
struct FieldType {
  static constexpr Field Describe() {
    Field field{Field::Role::Plain, &typeid(T)};
    if constexpr (requires(T& value) { ReadText(std::string_view(), value); }) {
      field.read = [](void* to, std::string_view text) {
        return ReadText(text, *static_cast<T*>(to));
      };
    }
    if constexpr (std::is_copy_assignable_v<T>) {
      field.copy = [](void* to, const void* from) {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
      };
    }
    return field;
  }
};
template <class T>
struct FieldType<Ref<T>> {
  static constexpr Field Describe() {
    return {Field::Role::Reference, &typeid(T), nullptr, nullptr, FindOn<T>};
  }
};
template <class T>
struct FieldType<Maybe<T>> {
  static constexpr Field Describe() {
    return {Field::Role::Optional, &typeid(T), nullptr, nullptr, FindOn<T>};
  }
};
template <class T>
struct FieldType<Refs<T>> {
  static constexpr Field Describe() {
    return {Field::Role::List, &typeid(T), nullptr, nullptr, FindOn<T>};
  }
};
template <class... Args>
struct FieldType<Event<Args...>> {
  static ListenerId Listen(void* event, const Watched* owner, std::function<void(Values)> heard) {
    return static_cast<Event<Args...>*>(event)->Add(
        owner, [heard = std::move(heard)](Args... args) { heard({MakeValue(args)...}); });
  }
  static constexpr Field Describe() {
    return {Field::Role::Event, &typeid(Event<Args...>), nullptr, nullptr, nullptr, Listen};
  }
};

template <class T>
const Field& FieldOf() {
  static const Field field = FieldType<T>::Describe();
  return field;
}

template <class R, class... Args>
struct Caller {
  template <size_t... I>
  static void Run(Component& target, void (Component::*operation)(),
                  [[maybe_unused]] const Value* arguments, std::index_sequence<I...>) {
    const auto run = reinterpret_cast<R (Component::*)(Args...)>(operation);
    if constexpr (std::is_same_v<R, Task>) {
      target.StartTask((target.*run)(Argument<std::decay_t<Args>>::From(arguments[I])...));
    } else {
      (void)(target.*run)(Argument<std::decay_t<Args>>::From(arguments[I])...);
    }
  }
  static void Call(Component& target, void (Component::*operation)(), const Value* arguments) {
    Run(target, operation, arguments, std::index_sequence_for<Args...>());
  }
  static const Signature& Describe() {
    static const Signature signature{{Argument<std::decay_t<Args>>::Describe()...}, Call};
    return signature;
  }
};

template <class C, class B, class T>
Member Describe(std::string_view name, T B::* member) {
  const auto in_base = static_cast<T Component::*>(static_cast<T C::*>(member));
  return {name, &FieldOf<T>(), std::bit_cast<std::ptrdiff_t>(in_base)};
}
template <class C, class B, class R, class... Args>
Member Describe(std::string_view name, R (B::*member)(Args...)) {
  const auto in_base =
      static_cast<R (Component::*)(Args...)>(static_cast<R (C::*)(Args...)>(member));
  return {name, nullptr, 0, &Caller<R, Args...>::Describe(),
          reinterpret_cast<void (Component::*)()>(in_base)};
}
template <class C, class B, class R, class... Args>
Member Describe(std::string_view name, R (B::*member)(Args...) const) {
  return Describe<C>(name, reinterpret_cast<R (B::*)(Args...)>(member));
}

bool AddBinding(std::string_view name, Kind* kind, bool (*is)(const Component&),
                std::initializer_list<Member> members);

template <class C>
bool Bind(std::string_view name, std::initializer_list<Member> members) {
  Kind* kind = nullptr;
  if constexpr (!std::is_abstract_v<C>) kind = &Kind::Of<C>();
  return AddBinding(
      name, kind, [](const Component& c) { return dynamic_cast<const C*>(&c) != nullptr; },
      members);
}

}  // namespace view

#define UI_BIND_JOIN(A, B) UI_BIND_JOIN2(A, B)
#define UI_BIND_JOIN2(A, B) A##B
#define UI_BIND_MEMBER(CLASS, NAME) ::view::Describe<CLASS>(#NAME, &CLASS::NAME),
// Writes M(C, x) for each x.
#define UI_BIND_EACH(M, C, ...) __VA_OPT__(UI_BIND_EXPAND(UI_BIND_STEP(M, C, __VA_ARGS__)))
#define UI_BIND_STEP(M, C, X, ...) \
  M(C, X) __VA_OPT__(UI_BIND_AGAIN UI_BIND_PARENS(M, C, __VA_ARGS__))
#define UI_BIND_AGAIN() UI_BIND_STEP
#define UI_BIND_PARENS ()
#define UI_BIND_EXPAND(...) UI_BIND_4(UI_BIND_4(UI_BIND_4(UI_BIND_4(__VA_ARGS__))))
#define UI_BIND_4(...) UI_BIND_3(UI_BIND_3(UI_BIND_3(UI_BIND_3(__VA_ARGS__))))
#define UI_BIND_3(...) UI_BIND_2(UI_BIND_2(UI_BIND_2(UI_BIND_2(__VA_ARGS__))))
#define UI_BIND_2(...) UI_BIND_1(UI_BIND_1(UI_BIND_1(UI_BIND_1(__VA_ARGS__))))
#define UI_BIND_1(...) __VA_ARGS__
