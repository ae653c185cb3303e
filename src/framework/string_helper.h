#pragma once

#include <cstdint>
#include <string>

// Counts and amounts on labels.
namespace StringHelper {

std::string FormatNumber(int64_t n);         // 9.999, 12,5k, 1,23M: where there is little room
std::string FormatNumberDecimal(int64_t n);  // 1.234.567: in full, without decimals
std::string FormatPurse(int64_t n);          // 123.456, 1,23M: exact while it is soon spent
std::string FormatLevel(int64_t level);      // Lv.12, beside a name

}  // namespace StringHelper

// The phone's clipboard.
namespace ZorunUtils {
void CopyText(const std::string& text);  // for pasting elsewhere; an empty one leaves what is there
}
