#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Tools for UTF-8. The protocol and many rules count 16-bit units: those functions say so. Damaged
// bytes never fail; a lone surrogate half keeps its three bytes.
namespace text {

// The code point at `at`, which moves on; a damaged byte is 0xFFFD.
char32_t Next(std::string_view text, size_t& at);
void Append(std::string& text, char32_t code);

size_t Utf16Length(std::string_view text);
// Where the unit `units` begins, in bytes; inside a pair: where the pair begins.
size_t Utf16Offset(std::string_view text, size_t units);
std::string_view Utf16Prefix(std::string_view text, size_t units);
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);

std::string Compose(std::string_view text);       // ế as one letter
std::string Decompose(std::string_view text);     // ế as e and two marks
std::string WithoutMarks(std::string_view text);  // ế as e, đ as d: as one types in haste

std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
std::string Title(std::string_view text);       // Every Word
std::string Capitalize(std::string_view text);  // The first letter, the rest in lower case

}  // namespace text
