/*
 * Puts names into problem messages: NameOf words a C++ type for people who write templates, and
 * Hint proposes the known name closest to a mistyped one.
 */
#include "platform/view/names.h"

#include <cxxabi.h>

#include <cstdlib>

#include "platform/core/geometry.h"

namespace view {

namespace {

char Lower(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

// Steps from one name to the other: a letter put in, left out, changed, or two that changed places.
int Distance(std::string_view a, std::string_view b) {
  // Three rows of the usual table are enough: `last` is the row for one letter less of `a`,
  // `before` for two less.
  std::vector<int> before(b.size() + 1), last(b.size() + 1), now(b.size() + 1);
  for (size_t j = 0; j <= b.size(); ++j) last[j] = static_cast<int>(j);
  for (size_t i = 1; i <= a.size(); ++i) {
    now[0] = static_cast<int>(i);
    for (size_t j = 1; j <= b.size(); ++j) {
      const bool same = Lower(a[i - 1]) == Lower(b[j - 1]);
      now[j] = std::min({last[j] + 1, now[j - 1] + 1, last[j - 1] + (same ? 0 : 1)});
      // Two letters that changed places cost one step: "tetx" is one step from "text", not two.
      if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1]) {
        now[j] = std::min(now[j], before[j - 2] + 1);
      }
    }
    // The oldest row ends up in `now` to be written over, and the newest in `last`, where the
    // result is read after the loop.
    before.swap(last);
    last.swap(now);
  }
  return last[b.size()];
}

}  // namespace

std::string_view ShortName(std::string_view name) {
  const size_t colon = name.rfind(':');
  return colon == std::string_view::npos ? name : name.substr(colon + 1);
}

std::string NameOf(const std::type_info& type) {
  if (type == typeid(bool)) return "yes or no";
  if (type == typeid(int) || type == typeid(int64_t)) return "whole number";
  if (type == typeid(float) || type == typeid(double)) return "number";
  if (type == typeid(std::string) || type == typeid(std::string_view)) return "text";
  if (type == typeid(Vec2)) return "pair of numbers";
  if (type == typeid(Color)) return "colour";
  int status = 0;
  char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  std::string name = status == 0 ? std::string(ShortName(readable)) : type.name();
  // The demangler's text comes from malloc, so it is freed here, after the copy was made. After a
  // failure it is null, which free accepts.
  std::free(readable);
  return name;
}

std::string_view Nearest(std::string_view written, std::span<const std::string_view> known) {
  std::string_view best;
  // Longer names may be further off: six letters allow up to three steps, three letters two. On a
  // tie the name listed first stays.
  int least = static_cast<int>(written.size()) / 3 + 2;
  for (const std::string_view name : known) {
    const int steps = Distance(written, name);
    if (steps >= least) continue;
    least = steps;
    best = name;
  }
  return best;
}

// Begins with a comma so that it can be put straight after a message, and is empty when nothing is
// near enough.
std::string Hint(std::string_view written, std::span<const std::string_view> known) {
  const std::string_view nearest = Nearest(written, known);
  return nearest.empty() ? "" : ", did you mean \"" + std::string(nearest) + "\"?";
}

}  // namespace view
