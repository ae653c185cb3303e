#pragma once

#include <type_traits>
#include <utility>

#include "platform/core/watched.h"

// A callback that belongs to `owner`: once that is destroyed, calling it does nothing.
//
//   NET_Patrol(hero, WhileAlive(this, [this](const auto& reply) { Show(*reply->Reward); }));
template <class F>
auto WhileAlive(const Watched* owner, F callback) {
  return [owner = RefBase(owner), callback = std::move(callback)](auto&&... arguments) mutable
    requires std::is_invocable_v<F&, decltype(arguments)...>
  {
    if (owner) callback(std::forward<decltype(arguments)>(arguments)...);
  };
}
