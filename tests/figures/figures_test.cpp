/*
 * Computes the formulas twice for the same player and number, by DataHelper and by StepwiseRules,
 * and expects equal values throughout.
 */
#include "figures/figures.h"

#include <gtest/gtest.h>

#include "data/rules/indexes.h"

namespace StepwiseRules {
void Init();
std::vector<figures::Figure> Compute(const PlayerState& player, int number);
}  // namespace StepwiseRules

// This processor and compiler round where the formulas do.
TEST(Figures, AreThoseOfEveryStepByItself) {
  figures::Prepare(CONTENT_FOLDER);
  StepwiseRules::Init();
  int compared = 0;
  figures::ForEach([&](const PlayerState& player, int number) {
    const auto ours = DataHelper::Compute(player, number);
    const auto reference = StepwiseRules::Compute(player, number);
    ASSERT_EQ(ours.size(), reference.size());
    for (size_t i = 0; i < ours.size(); ++i) {
      if (ours[i].value == reference[i].value) continue;
      // FAIL leaves only this visit: the next number is still compared, and this one is not
      // counted.
      FAIL() << ours[i].of << " of line " << number << " is " << ours[i].value << ", not "
             << reference[i].value;
    }
    ++compared;
  });
  // 1003 people, 100 times each.
  EXPECT_EQ(compared, 100'300);
}
