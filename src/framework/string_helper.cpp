/*
 * Writes numbers for labels, shortened or in full, and hands text to the clipboard.
 */
#include "framework/string_helper.h"

#include "platform/device/device.h"
#include "platform/text/format.h"

namespace StringHelper {

std::string FormatNumber(int64_t n) {
  // Negating as unsigned keeps the lowest int64_t from overflowing. The size picks unit and
  // decimals, the signed value is what gets printed: 12500 becomes 12,5k and -250000 becomes
  // -250k.
  const uint64_t size = n < 0 ? 0 - static_cast<uint64_t>(n) : static_cast<uint64_t>(n);
  const auto in = [n](double unit) { return static_cast<double>(n) / unit; };
  if (size >= 100'000'000) return text::Format("{0:0.#}M", in(1e6));
  if (size >= 1'000'000) return text::Format("{0:0.##}M", in(1e6));
  if (size >= 100'000) return text::Format("{0:0.#}k", in(1e3));
  if (size >= 10'000) return text::Format("{0:0.##}k", in(1e3));
  return text::Format("{0:#,0}", n);
}

std::string FormatNumberDecimal(int64_t n) {
  return text::Format("{0:#,0}", n);
}

std::string FormatPurse(int64_t n) {
  return n < 1'000'000 ? FormatNumberDecimal(n) : FormatNumber(n);
}

std::string FormatLevel(int64_t level) {
  return fmt::format("Lv.{}", level);
}

}  // namespace StringHelper

void ZorunUtils::CopyText(const std::string& text) {
  if (!text.empty()) Device::Instance().clipboard->SetText(text);
}
