/*
 * Checks how numbers become text, by WriteNumber() with a pattern and by Format() with numbered
 * places that can carry such a pattern. The language of the number marks is shared state, set by
 * WriteNumbersIn() and kept until the next call.
 */
#include "platform/text/format.h"

#include <gtest/gtest.h>

using namespace text;

TEST(Format, ShapesNumbersByTheirPattern) {
  // A letter or % in a pattern is only written behind the number and scales nothing: 12.30 stays
  // 12.30%. Rounding can carry, as 99.96 to 100, and a number rounded to zero loses its minus.
  // Without a pattern a float gives its short form, 0.1, not the digits it gains as a double.
  const struct {
    double value;
    const char* pattern;
    const char* text;
  } kCases[] = {
      {1234567, "#,##", "1,234,567"},
      {0, "#,##", ""},
      {0, "#,0", "0"},
      {-1234, "#,0", "-1,234"},
      {7, "00", "07"},
      {123, "00", "123"},
      {12.345, "0.##k", "12.35k"},
      {12, "0.##M", "12M"},
      {0.5, "0.0", "0.5"},
      {99.96, "0.#k", "100k"},
      {-0.04, "0.#", "0"},
      {2.5, "0", "3"},
      {0.1f, "", "0.1"},
      {1.25, "", "1.25"},
      {1.0f / 3, "", "0.3333333"},
      {100, "", "100"},
      {123456789, "", "123456789"},
      {-0.0, "", "0"},
      {1e-9, "", "0.000000001"},
      {12.30, "0.00%", "12.30%"},
  };
  for (const auto& each : kCases) {
    EXPECT_EQ(WriteNumber(each.value, each.pattern), each.text)
        << each.value << " as " << each.pattern;
  }
  // This is 2^53 + 1, which no double can hold, so whole numbers must not pass through one. The
  // smallest int64_t below has no positive twin to be negated into.
  EXPECT_EQ(WriteNumber(int64_t{9007199254740993}, "#,##"), "9,007,199,254,740,993");
  EXPECT_EQ(WriteNumber(std::numeric_limits<int64_t>::min()), "-9223372036854775808");
}

TEST(Format, WritesNumbersAsThePlayersLanguageDoes) {
  WriteNumbersIn("vi");
  EXPECT_EQ(Format("{0:#,##} {1:0.##k} {2}", 1234567, 165.75, 0.5), "1.234.567 165,75k 0,5");
  // Back to English, since the other tests here expect its commas and points.
  WriteNumbersIn("en");
  EXPECT_EQ(Format("{0:#,##} {1:0.##k} {2}", 1234567, 165.75, 0.5), "1,234,567 165.75k 0.5");
}

TEST(Format, FillsPlacesAndNeverFails) {
  EXPECT_EQ(Format("{0}:{1:00}:{2:00}", 1, 2, 30), "1:02:30");
  EXPECT_EQ(Format("{1} {0} {1}", "một", std::string("hai")), "hai một hai");
  EXPECT_EQ(Format("{0:#,##} vàng", int64_t{5000000000}), "5,000,000,000 vàng");
  EXPECT_EQ(Format("{0} {1}", 5), "5 {1}");
  EXPECT_EQ(Format("{{0}} {x} {0", 5), "{0} {x} {0");
  EXPECT_EQ(Format("{0:00}", "chữ"), "chữ");
  EXPECT_EQ(Format("không có gì", 1, 2), "không có gì");
}
