/*
 * Reads and writes UTF-8, converts it to and from UTF-16, and changes case and accents with
 * utf8proc. Next is the base of all loops over UTF-8: it moves on by at least a byte even in
 * damaged text, so they end. Map and ChangeLetters lead damaged bytes and lone surrogate halves
 * around the library and copy them as they are.
 */
#include "platform/text/unicode.h"

#include <utf8proc.h>

#include <cstdlib>

#include "platform/text/utf8.h"

namespace text {
namespace {

constexpr char32_t kDamaged = 0xFFFD;

bool IsHalf(char32_t code) {
  return code >= 0xD800 && code <= 0xDFFF;
}

bool IsAscii(std::string_view text) {
  return std::all_of(text.begin(), text.end(),
                     [](char c) { return static_cast<unsigned char>(c) < 0x80; });
}

// Rewrites what is sound by the library's rules; damaged bytes and lone halves stay as they are.
std::string Map(std::string_view text, int options) {
  // The library refuses a whole input for one bad sequence. So the text is mapped in stretches
  // between the bad places, and `from` is where the current stretch begins.
  std::string result;
  size_t from = 0, at = 0;
  const auto map_until = [&](size_t end) {
    if (end == from) return;
    utf8proc_uint8_t* mapped = nullptr;
    const auto length = utf8proc_map(reinterpret_cast<const utf8proc_uint8_t*>(text.data() + from),
                                     static_cast<utf8proc_ssize_t>(end - from), &mapped,
                                     static_cast<utf8proc_option_t>(options));
    // A negative length is an error: the stretch is then kept unchanged.
    if (length >= 0) {
      result.append(reinterpret_cast<const char*>(mapped), static_cast<size_t>(length));
    } else {
      result.append(text.substr(from, end - from));
    }
    // The library allocates the result with malloc, and the caller has to free it.
    std::free(mapped);
  };
  while (at < text.size()) {
    const size_t start = at;
    const char32_t code = Next(text, at);
    // Damage is told from a real U+FFFD by its length: Next takes one byte for damage, three for
    // the character.
    if (IsHalf(code) || (code == kDamaged && at - start == 1)) {
      map_until(start);
      result.append(text.substr(start, at - start));
      from = at;
    }
  }
  map_until(text.size());
  return result;
}

template <class Change>
std::string ChangeLetters(std::string_view text, Change change) {
  std::string result;
  result.reserve(text.size() + 4);
  for (size_t at = 0; at < text.size();) {
    const size_t start = at;
    const char32_t code = Next(text, at);
    // `change` isn't called here, so a damaged byte inside a word doesn't make Title begin a new
    // one.
    if (code == kDamaged || IsHalf(code)) {
      result.append(text.substr(start, at - start));
    } else {
      Append(result, static_cast<char32_t>(change(static_cast<utf8proc_int32_t>(code))));
    }
  }
  return result;
}

bool ContinuesWord(utf8proc_int32_t code) {
  // Relies on the order of the library's categories, where letters and marks come before ME. The
  // apostrophes keep "don't" from becoming "Don'T".
  const auto category = utf8proc_category(code);
  return category <= UTF8PROC_CATEGORY_ME || category == UTF8PROC_CATEGORY_ND || code == '\'' ||
         code == 0x2019;
}

}  // namespace

char32_t Next(std::string_view text, size_t& at) {
  // Past the end this gives 0, which never continues a sequence, so a letter cut off at the end
  // counts as damaged.
  const auto byte = [&](size_t i) -> uint32_t {
    return i < text.size() ? static_cast<unsigned char>(text[i]) : 0;
  };
  const auto follows = [&](size_t i) { return (byte(i) & 0xC0) == 0x80; };
  const uint32_t first = byte(at);
  if (first < 0x80) {
    ++at;
    return first;
  }
  // 0xC0 and 0xC1 could only begin needlessly long forms of ASCII, so they are damage.
  if (first >= 0xC2 && first < 0xE0 && follows(at + 1)) {
    at += 2;
    return (first & 0x1F) << 6 | (byte(at - 1) & 0x3F);
  }
  if ((first & 0xF0) == 0xE0 && follows(at + 1) && follows(at + 2)) {
    const char32_t code = (first & 0x0F) << 12 | (byte(at + 1) & 0x3F) << 6 | (byte(at + 2) & 0x3F);
    // Refuses long forms too, but lets surrogate halves pass, which FromUtf16 may have written.
    if (code >= 0x800) return at += 3, code;
  }
  if ((first & 0xF8) == 0xF0 && follows(at + 1) && follows(at + 2) && follows(at + 3)) {
    const char32_t code = (first & 0x07) << 18 | (byte(at + 1) & 0x3F) << 12 |
                          (byte(at + 2) & 0x3F) << 6 | (byte(at + 3) & 0x3F);
    if (code >= 0x10000 && code <= 0x10FFFF) return at += 4, code;
  }
  // Only one byte is skipped, so a sound letter after a broken beginning survives: E1 41 gives
  // U+FFFD, then A.
  ++at;
  return kDamaged;
}

void Append(std::string& text, char32_t code) {
  uint8_t bytes[4];
  text.append(reinterpret_cast<const char*>(bytes), WriteUtf8(code, bytes) - bytes);
}

size_t Utf16Length(std::string_view text) {
  size_t units = 0;
  for (size_t at = 0; at < text.size();) units += Next(text, at) > 0xFFFF ? 2 : 1;
  return units;
}

// With "a😀b", 2 units lie inside the pair and give byte 1, 3 units give byte 5. More units than
// the text has give its end.
size_t Utf16Offset(std::string_view text, size_t units) {
  size_t at = 0;
  while (at < text.size() && units > 0) {
    const size_t start = at;
    const size_t taken = Next(text, at) > 0xFFFF ? 2 : 1;
    if (taken > units) return start;
    units -= taken;
  }
  return at;
}

std::string_view Utf16Prefix(std::string_view text, size_t units) {
  return text.substr(0, Utf16Offset(text, units));
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string units;
  // Enough room in any case: no sequence has more units than bytes.
  units.reserve(text.size());
  for (size_t at = 0; at < text.size();) {
    const char32_t code = Next(text, at);
    if (code > 0xFFFF) {
      // U+1F600 less 0x10000 is 0xF600: the upper ten bits give D83D, the lower ten DE00.
      units += static_cast<char16_t>(0xD800 + ((code - 0x10000) >> 10));
      units += static_cast<char16_t>(0xDC00 + ((code - 0x10000) & 0x3FF));
    } else {
      units += static_cast<char16_t>(code);
    }
  }
  return units;
}

std::string FromUtf16(std::u16string_view units) {
  std::string text;
  text.reserve(units.size() * 2);
  for (size_t i = 0; i < units.size(); ++i) {
    char32_t code = units[i];
    // Only a high half followed by a low one is joined. Any other half is written alone as three
    // bytes, and ToUtf16 gives it back.
    if (code >= 0xD800 && code < 0xDC00 && i + 1 < units.size() && units[i + 1] >= 0xDC00 &&
        units[i + 1] < 0xE000) {
      code = 0x10000 + ((code - 0xD800) << 10) + (units[++i] - 0xDC00u);
    }
    Append(text, code);
  }
  return text;
}

std::string Compose(std::string_view text) {
  // ASCII has nothing to compose, so the library is spared.
  if (IsAscii(text)) return std::string(text);
  return Map(text, UTF8PROC_COMPOSE | UTF8PROC_STABLE);
}

std::string Decompose(std::string_view text) {
  if (IsAscii(text)) return std::string(text);
  return Map(text, UTF8PROC_DECOMPOSE | UTF8PROC_STABLE);
}

std::string WithoutMarks(std::string_view text) {
  if (IsAscii(text)) return std::string(text);
  std::string plain;
  const std::string bare = Map(text, UTF8PROC_DECOMPOSE | UTF8PROC_STRIPMARK | UTF8PROC_STABLE);
  for (size_t at = 0; at < bare.size();) {
    const char32_t code = Next(bare, at);
    // The stroke of đ is part of the letter and not a mark, so stripping leaves it and it is
    // replaced by hand.
    Append(plain, code == U'đ' ? U'd' : code == U'Đ' ? U'D' : code);
  }
  return plain;
}

std::string Upper(std::string_view text) {
  return ChangeLetters(text, utf8proc_toupper);
}
std::string Lower(std::string_view text) {
  return ChangeLetters(text, utf8proc_tolower);
}

// Digits continue a word, so "3D" becomes "3d". `begins` must be read before `inside` is set for
// the current letter.
std::string Title(std::string_view text) {
  bool inside = false;
  return ChangeLetters(text, [&](utf8proc_int32_t code) {
    const bool begins = !inside;
    inside = ContinuesWord(code);
    return begins ? utf8proc_totitle(code) : utf8proc_tolower(code);
  });
}

std::string Capitalize(std::string_view text) {
  bool first = true;
  return ChangeLetters(text, [&](utf8proc_int32_t code) {
    // The first code point uses up the capital, even if it is a space or a quotation mark.
    return std::exchange(first, false) ? utf8proc_toupper(code) : utf8proc_tolower(code);
  });
}

}  // namespace text
