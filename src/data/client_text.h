#pragma once

#include <string>

#include "data/texts.h"

// A text of a screen with the number of arguments that its wording takes: texts::NotEnough(name).
template <int kArguments>
struct ClientText {
  int id;

  template <class... Args>
  std::string operator()(const Args&... args) const {
    static_assert(sizeof...(Args) == kArguments, "this text takes another number of arguments");
    if constexpr (kArguments == 0) {
      return GameAssets::GetClientText(id);
    } else {
      return GameAssets::GetClientText(id, args...);
    }
  }
};
