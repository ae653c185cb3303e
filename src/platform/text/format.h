#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

// Texts with places for arguments, as data files write them: "{0}", "{1:00}", "{0:#,##}".
namespace text {

// Digits of a pattern: 0 always stands, # only when needed, "," groups by three, "." begins
// decimals; other letters stay ("0.##k"). An empty pattern is the shortest form with at most 7
// digits.
std::string WriteNumber(int64_t value, std::string_view pattern = {});
std::string WriteNumber(double value, std::string_view pattern = {});

// Numbers are written as this language does (ISO 639): 1,234.5 or, in "vi" and others, 1.234,5.
void WriteNumbersIn(std::string_view language);

// An argument: a text, or a number that takes the place's pattern.
class Argument {
 public:
  Argument(std::string_view text) : text_(text) {}
  Argument(const std::string& text) : text_(text) {}
  Argument(const char* text) : text_(text ? text : "") {}
  template <class T>
    requires std::is_arithmetic_v<T>
  Argument(T value)
      : kind_(std::is_floating_point_v<T> ? Kind::Real : Kind::Whole),
        whole_(std::is_floating_point_v<T> ? 0 : static_cast<int64_t>(value)),
        real_(static_cast<double>(value)) {}
  std::string Write(std::string_view pattern) const;

 private:
  enum class Kind { Text, Whole, Real };
  Kind kind_ = Kind::Text;
  std::string_view text_;
  int64_t whole_ = 0;
  double real_ = 0;
};

// A place without an argument stays as it is written; "{{" and "}}" are braces.
std::string FormatList(std::string_view format, std::span<const Argument> arguments);
template <class... Args>
std::string Format(std::string_view format, const Args&... args) {
  const Argument list[] = {Argument(args)..., Argument("")};
  return FormatList(format, std::span(list, sizeof...(args)));
}

}  // namespace text
