/*
 * Checks and converts texts between the wire's 16-bit units and the client's UTF-8. Incoming bytes
 * go through CheckText first, since TextFromWire reads continuation bytes without looking at
 * bounds. Outgoing texts are measured by TextSizeOnWire and then written by TextToWire; both step
 * through the same code points, so the size and the bytes agree.
 */
#include "protocol/wire/texts.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/text/utf8.h"

namespace wire {
namespace {

bool IsHigh(uint32_t unit) {
  return unit >= 0xD800 && unit < 0xDC00;
}
bool IsLow(uint32_t unit) {
  return unit >= 0xDC00 && unit < 0xE000;
}

size_t LeadingAscii(BytesView bytes) {
  const auto end =
      std::find_if(bytes.begin(), bytes.end(), [](uint8_t byte) { return byte >= 0x80; });
  return static_cast<size_t>(end - bytes.begin());
}

// The 16-bit unit at `at`; the text has been checked.
uint32_t UnitAt(BytesView text, size_t at, size_t& next) {
  const uint32_t lead = text[at];
  if (lead < 0x80) {
    next = at + 1;
    return lead;
  }
  if (lead < 0xE0) {
    next = at + 2;
    // The lead gives five bits and the second byte six: C3 A9 becomes 3 << 6 | 0x29, which is
    // U+00E9.
    return (lead & 0x1F) << 6 | (text[at + 1] & 0x3Fu);
  }
  next = at + 3;
  return (lead & 0x0F) << 12 | (text[at + 1] & 0x3Fu) << 6 | (text[at + 2] & 0x3Fu);
}

// The code point at `at` in UTF-8; U+FFFD for a byte that belongs to none. A surrogate half in
// three bytes counts as a code point.
uint32_t CodePointAt(std::string_view text, size_t at, size_t& next) {
  const auto byte = [&](size_t index) { return static_cast<uint8_t>(text[index]); };
  const uint32_t lead = byte(at);
  // A malformed sequence moves on by one byte only, so the bytes after it are looked at again as
  // possible leads.
  next = at + 1;
  if (lead < 0x80) return lead;
  const size_t length = lead >= 0xF0 ? 4 : lead >= 0xE0 ? 3 : 2;
  if (lead < 0xC2 || lead > 0xF4 || at + length > text.size()) return 0xFFFD;
  uint32_t code = lead & (0xFF >> (length + 1));
  for (size_t i = 1; i < length; ++i) {
    if ((byte(at + i) & 0xC0) != 0x80) return 0xFFFD;
    code = code << 6 | (byte(at + i) & 0x3F);
  }
  // The least code point for each length; a smaller one was written longer than needed and is
  // refused.
  constexpr uint32_t kLeast[] = {0, 0, 0x80, 0x800, 0x10000};
  if (code < kLeast[length] || code > 0x10FFFF) return 0xFFFD;
  next = at + length;
  return code;
}

}  // namespace

void CheckText(BytesView bytes) {
  for (size_t at = LeadingAscii(bytes); at < bytes.size();) {
    const uint8_t lead = bytes[at];
    if (lead < 0x80) {
      ++at;
      continue;
    }
    // Four-byte leads and stray continuation bytes get length 0, as a unit has three bytes at
    // most. Overlong forms aren't refused, because C0 80 has to pass.
    const size_t length = (lead & 0xE0) == 0xC0 ? 2 : (lead & 0xF0) == 0xE0 ? 3 : 0;
    if (length == 0) throw DecodeError(fmt::format("malformed input around byte {}", at));
    if (at + length > bytes.size()) {
      throw DecodeError("malformed input: partial character at end");
    }
    for (size_t i = 1; i < length; ++i) {
      if ((bytes[at + i] & 0xC0) != 0x80) {
        throw DecodeError(fmt::format("malformed input around byte {}", at + 2));
      }
    }
    at += length;
  }
}

std::string TextFromWire(BytesView bytes) {
  const auto* characters = reinterpret_cast<const char*>(bytes.data());
  std::string text(characters, LeadingAscii(bytes));
  if (text.size() == bytes.size()) return text;
  size_t at = text.size();
  text.resize(bytes.size());  // UTF-8 is never longer
  auto* target = reinterpret_cast<uint8_t*>(text.data()) + at;
  for (size_t next; at < bytes.size(); at = next) {
    uint32_t code = UnitAt(bytes, at, next);
    // Two halves are joined only when they stand side by side: D83D DE00 gives 0x10000 + (0x3D <<
    // 10 | 0x200), which is U+1F600. Any other half is written by itself.
    if (IsHigh(code) && next < bytes.size()) {
      size_t behind;
      if (const uint32_t low = UnitAt(bytes, next, behind); IsLow(low)) {
        code = 0x10000 + ((code - 0xD800) << 10 | (low - 0xDC00));
        next = behind;
      }
    }
    target = text::WriteUtf8(code, target);
  }
  // Cuts off what the conversion saved: a pair shrinks from six bytes to four, C0 80 to one.
  text.resize(static_cast<size_t>(reinterpret_cast<char*>(target) - text.data()));
  return text;
}

size_t TextSizeOnWire(std::string_view text) {
  size_t size = 0;
  for (size_t at = 0, next; at < text.size(); at = next) {
    const uint32_t code = CodePointAt(text, at, next);
    // Must match the branches of TextToWire, or the target would have the wrong size.
    size += code == 0 ? 2 : code < 0x80 ? 1 : code < 0x800 ? 2 : code < 0x10000 ? 3 : 6;
  }
  return size;
}

void TextToWire(std::string_view text, uint8_t* target) {
  for (size_t at = 0, next; at < text.size(); at = next) {
    const uint32_t code = CodePointAt(text, at, next);
    if (code == 0) {
      *target++ = 0xC0;
      *target++ = 0x80;
    } else if (code >= 0x10000) {
      // The reverse of the joining above: U+1F600 leaves 0xF600, whose upper bits give D83D and
      // whose lower ten give DE00.
      target = text::WriteUtf8(0xD800 + ((code - 0x10000) >> 10), target);
      target = text::WriteUtf8(0xDC00 + ((code - 0x10000) & 0x3FF), target);
    } else {
      target = text::WriteUtf8(code, target);
    }
  }
}

}  // namespace wire
