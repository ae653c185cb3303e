/*
 * Parses short documents and checks what the values give back, what is refused and what is written
 * out again. Reading is lenient about absence and strict about kind: a missing key or a null acts
 * as empty and can be asked further, while a value of another kind throws.
 */
#include "platform/json/json.h"

#include <gtest/gtest.h>

namespace {

TEST(Json, MissingIsEmptyAndWrongKindsAreReported) {
  const json::Value document = json::Parse(
      R"({"name": "Đại Việt", "port": 443, "big": 70000000000, "rate": 0.5, "open": true,
          "none": null, "list": [1, "two"], "twice": 1, "twice": 2})");
  EXPECT_EQ(document["name"].Text(), "Đại Việt");
  EXPECT_EQ(document["port"].Int(), 443);
  EXPECT_EQ(document["port"].Number(), 443.0);
  EXPECT_EQ(document["big"].Int64(), 70'000'000'000);
  EXPECT_TRUE(document["open"].Bool());
  EXPECT_EQ(document["list"].Items().size(), 2U);
  EXPECT_EQ(document["twice"].Int(), 2);

  EXPECT_EQ(document["none"].Text(), "");
  EXPECT_EQ(document["missing"]["deeper"].Int(5), 5);
  EXPECT_TRUE(document["missing"].Items().empty());

  EXPECT_THROW(document["name"].Int(), json::Error);
  EXPECT_THROW(document["port"].Text(), json::Error);
  // 70000000000 is a whole number but lies beyond the 2147483647 of a 32-bit int, so Int must
  // throw and not cut it off.
  EXPECT_THROW(document["big"].Int(), json::Error);
  EXPECT_THROW(document["rate"].Int(), json::Error);
  EXPECT_THROW(document["list"]["name"], json::Error);
  EXPECT_THROW(document["list"].AllMembers(), json::Error);
}

TEST(Json, KeepsTheOrderOfArrivalThereAndBack) {
  const std::string text =
      R"({"z": 1, "a": [true, null, -2.5, {}], "m": {"quoted \"\\": "line\nend\u0001"}})";
  // The texts are compared as a whole, so the sample has to be spelled as Write spells it, with a
  // space after each colon and comma.
  EXPECT_EQ(json::Write(json::Parse(text)), text);
}

TEST(Json, BrokenDocumentsThrow) {
  for (const char* text : {"", "{", "[1,]", "{\"a\" 1}", "nul", "1 2", "\"\xFF\""}) {
    EXPECT_THROW(json::Parse(text), json::Error) << text;
  }
  EXPECT_THROW(json::Parse(std::string(100'000, '[')), json::Error);
  EXPECT_THROW(json::Parse("[0, 0, 0]", 3), json::Error);  // with the list there are four values
}

}  // namespace
