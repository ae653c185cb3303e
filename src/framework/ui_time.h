#pragma once

#include <cstdint>
#include <string>

#include "platform/text/format.h"

// How long something still takes, in the forms that screens show.
namespace ui_time {

// 12:05, minutes and seconds.
inline std::string Minutes(int64_t seconds) {
  return text::Format("{0:00}:{1:00}", seconds / 60, seconds % 60);
}
// 49:00:07, with as many hours as it takes.
inline std::string Running(int64_t seconds) {
  return text::Format("{0}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace ui_time
