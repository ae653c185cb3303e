#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

#include "platform/core/component.h"
#include "platform/core/event.h"
#include "platform/core/geometry.h"
#include "platform/core/object.h"

// How templates read, copy and pass values of C++ types: a small table for each type, shared by all
// classes that use it.
namespace view {

// Something an event brings along that is no plain value: valid while the event is raised.
struct Opaque {
  const void* data;
  const std::type_info* type;
};

// What an event or a template hands to an operation.
using Value = std::variant<std::monostate, bool, int64_t, double, std::string, RefBase, Opaque>;
using Values = std::vector<Value>;

// Reads a plain value as it stands in a template; false when the text does not fit. Overload it for
// a type of your own, and templates can fill fields of that type.
bool ReadText(std::string_view text, bool& value);
bool ReadText(std::string_view text, int& value);
bool ReadText(std::string_view text, int64_t& value);
bool ReadText(std::string_view text, float& value);
bool ReadText(std::string_view text, double& value);
bool ReadText(std::string_view text, std::string& value);
bool ReadText(std::string_view text, Vec2& value);
bool ReadText(std::string_view text, std::vector<Vec2>& value);  // "x,y,x,y"
bool ReadText(std::string_view text, Color& value);

// A type of fields.
struct Field {
  enum class Role {
    Plain,      // a number, text, colour ...
    Reference,  // an object, or the component of this type on it
    Optional,   // a reference that a template may leave out
    List,       // all objects of a name
    Event,      // what templates connect to operations
  };
  Role role = Role::Plain;
  const std::type_info* type = nullptr;
  bool (*read)(void* field, std::string_view text) = nullptr;  // none: templates can't write it
  void (*copy)(void* to, const void* from) = nullptr;
  Watched* (*find)(Object& object) = nullptr;
  ListenerId (*listen)(void* event, const Watched* owner, std::function<void(Values)>) = nullptr;
};

// A type of parameters. `find` is none for plain ones.
struct Parameter {
  const std::type_info* type = nullptr;
  bool (*accepts)(const Value& value) = nullptr;
  Watched* (*find)(Object& object) = nullptr;
};

template <class T>
Watched* FindOn(Object& object) {
  if constexpr (std::is_same_v<T, Object>) {
    return &object;
  } else {
    return object.Get<T>();
  }
}

// The object that a value names: an object itself, or that of a component.
Object* ObjectOf(const Value& value);
bool ToBool(const Value& value, bool& result);
bool ToInt(const Value& value, int64_t& result);  // limits to the range
bool ToReal(const Value& value, double& result);
bool ToText(const Value& value, std::string& result);
[[noreturn]] void ThrowUnfit(const std::type_info& wanted);

template <class T>
Value MakeValue(const T& value) {
  if constexpr (std::is_same_v<T, bool>) {
    return value;
  } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
    return static_cast<int64_t>(value);
  } else if constexpr (std::is_floating_point_v<T>) {
    return static_cast<double>(value);
  } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
    return std::string(std::string_view(value));
  } else if constexpr (std::is_base_of_v<RefBase, T>) {
    return RefBase(value);
  } else if constexpr (std::is_base_of_v<Watched, T>) {
    return RefBase(&value);
  } else if constexpr (std::is_pointer_v<T> &&
                       std::is_base_of_v<Watched, std::remove_pointer_t<T>>) {
    return RefBase(value);
  } else {
    return Opaque{&value, &typeid(T)};
  }
}

// The object or component that a parameter T&, T* or Ref<T> stands for; void for plain ones.
template <class T>
struct Target {
  using type = std::conditional_t<std::is_base_of_v<Watched, T>, T, void>;
};
template <class T>
struct Target<T*> : Target<std::remove_const_t<T>> {};
template <class T>
struct Target<Ref<T>> {
  using type = T;
};

// Turns a value into what a parameter of type T (without reference and const) takes.
template <class T>
struct Argument {
  using Pointee = typename Target<T>::type;

  static decltype(auto) From(const Value& value) {
    if constexpr (!std::is_void_v<Pointee>) {
      Object* object = ObjectOf(value);
      Pointee* found = object ? static_cast<Pointee*>(FindOn<Pointee>(*object)) : nullptr;
      if constexpr (std::is_base_of_v<Watched, T>) {
        if (found == nullptr) ThrowUnfit(typeid(T));
        return static_cast<T&>(*found);
      } else {
        return T(found);
      }
    } else if constexpr (std::is_same_v<T, bool>) {
      return Plain<bool>(value, ToBool);
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
      const int64_t whole = Plain<int64_t>(value, ToInt);
      if constexpr (std::is_same_v<T, int>) {
        return static_cast<int>(std::clamp<int64_t>(whole, INT32_MIN, INT32_MAX));
      } else {
        return static_cast<T>(whole);
      }
    } else if constexpr (std::is_floating_point_v<T>) {
      return static_cast<T>(Plain<double>(value, ToReal));
    } else if constexpr (std::is_same_v<T, std::string>) {
      return Plain<std::string>(value, ToText);
    } else if constexpr (std::is_same_v<T, std::string_view>) {
      const auto* text = std::get_if<std::string>(&value);
      if (text == nullptr) ThrowUnfit(typeid(T));
      return std::string_view(*text);
    } else {
      const auto* opaque = std::get_if<Opaque>(&value);
      if (opaque == nullptr || *opaque->type != typeid(T)) ThrowUnfit(typeid(T));
      return *static_cast<const T*>(opaque->data);
    }
  }

  static bool Accepts(const Value& value) {
    try {
      (void)From(value);
      return true;
    } catch (const std::invalid_argument&) {
      return false;
    }
  }

  static constexpr Parameter Describe() {
    if constexpr (std::is_void_v<Pointee>) {
      return {&typeid(T), Accepts, nullptr};
    } else {
      return {&typeid(Pointee), nullptr, FindOn<Pointee>};
    }
  }

 private:
  template <class V>
  static V Plain(const Value& value, bool (*convert)(const Value&, V&)) {
    V result{};
    if (!convert(value, result)) ThrowUnfit(typeid(T));
    return result;
  }
};

}  // namespace view
