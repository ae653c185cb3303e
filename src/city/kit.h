/*
 * Turns amounts and remaining seconds into short texts for display.
 */
#pragma once

#include <cstdint>
#include <cstdlib>
#include <string>

#include "data/player/player_model.h"
#include "framework/ui_time.h"
#include "models/player.h"
#include "platform/text/format.h"

namespace StringHelper {

// The magnitude picks the unit, so negative amounts shorten alike. Larger ones keep fewer
// decimals: 9,999 stays "9,999", 12,340 gives "12.34k", 250,500 gives "250.5k" and 1,250,000 gives
// "1.25M".
inline std::string FormatNumber(int64_t n) {
  const int64_t size = std::llabs(n);
  const auto value = static_cast<double>(n);
  if (size >= 100'000'000) return text::FormatNumber(value / 1'000'000, "0.#M");
  if (size >= 1'000'000) return text::FormatNumber(value / 1'000'000, "0.##M");
  if (size >= 100'000) return text::FormatNumber(value / 1000, "0.#k");
  if (size >= 10'000) return text::FormatNumber(value / 1000, "0.##k");
  return text::FormatNumber(n, "#,0");
}
inline std::string FormatNumberDecimal(int64_t n) {
  return text::FormatNumber(n, "#,0");
}

}  // namespace StringHelper

namespace UIHelper {

// The colour marks times strictly below FreeSkipDuration; a time equal to it stays plain.
inline std::string RunningTimerSkip(int64_t seconds) {
  const std::string time = ui_time::Running(seconds);
  if (seconds >= PlayerModel::Instance().Game().FreeSkipDuration()) return time;
  return text::Format("<color=#AF17BFFF>{0}</color>", time);
}

}  // namespace UIHelper
