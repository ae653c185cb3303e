/*
 * Reseeds with one number to get the same hundred draws again, with the upper bound left out, and
 * expects the lower bound from an empty or reversed range.
 */
#include "platform/core/random.h"

#include <gtest/gtest.h>

TEST(Chance, EqualSeedsDrawEqualNumbersWithinTheirRange) {
  chance::Seed(7);
  std::vector<int> first;
  for (int i = 0; i < 100; ++i) first.push_back(chance::Int(-2, 3));
  chance::Seed(7);
  for (int drawn : first) {
    EXPECT_EQ(chance::Int(-2, 3), drawn);
    EXPECT_TRUE(drawn >= -2 && drawn < 3);
  }
  EXPECT_EQ(chance::Int(5, 5), 5);
  EXPECT_EQ(chance::Int(5, 1), 5);
}
