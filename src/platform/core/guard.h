#pragma once

#include <exception>
#include <string_view>

#include "platform/core/log.h"

// Runs one thing whose failure must end only that thing: logs what failed and where, and goes on.
// True when it ran through.
template <class F>
bool Guarded(std::string_view what, F&& run) {
  try {
    run();
    return true;
  } catch (const std::exception& error) {
    logging::Error("Game", "{}: {}", what, error.what());
  } catch (...) {
    logging::Error("Game", "{}: failed for an unknown reason", what);
  }
  return false;
}
