/*
 * Checks the text helpers on UTF-8 strings: counting and cutting in UTF-16 units, changing case,
 * and joining or splitting letters and their marks. Damaged input has to come through unchanged.
 */
#include "platform/text/unicode.h"

#include <gtest/gtest.h>

using namespace text;

TEST(Unicode, CountsAndCutsInSixteenBitUnits) {
  // The elephant takes two units, the other letters one: 4 + 1 + 2 + 1 + 1 = 9. A cut at 6 would
  // fall inside it, so it is left out whole.
  const std::string text = "Trần 🐘 A";
  EXPECT_EQ(Utf16Length(text), 9u);
  EXPECT_EQ(Utf16Prefix(text, 4), "Trần");
  EXPECT_EQ(Utf16Prefix(text, 6), "Trần ") << "no half elephant";
  EXPECT_EQ(Utf16Prefix(text, 99), text);
  EXPECT_EQ(FromUtf16(ToUtf16(text)), text);

  // ED A0 BD is half of a UTF-16 pair written as UTF-8, and counts as one unit. The literals are
  // split because a b would be read as one more hex digit.
  const std::string half =
                        "a\xED\xA0\xBD"
                        "b",
                    damaged =
                        "a\xFF\xE1\xBA"
                        "b";
  EXPECT_EQ(Utf16Length(half), 3u);
  EXPECT_EQ(FromUtf16(ToUtf16(half)), half);
  for (const std::string& odd : {half, damaged}) {
    EXPECT_EQ(Compose(odd), odd);
    EXPECT_EQ(Lower(Upper(odd)), odd);
  }
}

TEST(Unicode, KnowsVietnameseLettersInAllForms) {
  const std::string lower = "àáảãạăằắẳẵặâầấẩẫậđèéẻẽẹêềếểễệìíỉĩịòóỏõọôồốổỗộơờớởỡợùúủũụưừứửữựỳýỷỹỵ";
  const std::string upper = "ÀÁẢÃẠĂẰẮẲẴẶÂẦẤẨẪẬĐÈÉẺẼẸÊỀẾỂỄỆÌÍỈĨỊÒÓỎÕỌÔỒỐỔỖỘƠỜỚỞỠỢÙÚỦŨỤƯỪỨỬỮỰỲÝỶỸỴ";
  EXPECT_EQ(Upper(lower), upper);
  EXPECT_EQ(Lower(upper), lower);
  EXPECT_EQ(Compose(Decompose(upper)), upper);
  EXPECT_EQ(Compose(Upper(Decompose(lower))), upper);

  // Đ has no marks to split off in Unicode, so it needs a rule of its own to become D.
  EXPECT_EQ(WithoutMarks("Đường ế"), "Duong e");

  EXPECT_EQ(Title("đại việt SỬ ký"), "Đại Việt Sử Ký");
  // A mark standing by itself must not begin a new word.
  EXPECT_EQ(Title(Decompose("ấp bắc")), Decompose("Ấp Bắc"));
  EXPECT_EQ(Capitalize("ĐỒNG Ý"), "Đồng ý");
  EXPECT_EQ(Capitalize(""), "");
}
