/*
 * Sends a learnt-experience record through the gift model into the hero experience view and checks
 * the label, the bar and the lines that stay hidden. Exp reads the level table, so the expected
 * numbers follow the content instead of being fixed here.
 */
#include <gtest/gtest.h>

#include "framework/common_ui/reward_views.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "realm/models/heroes.h"
#include "realm/models/mail.h"
#include "support/feature_fixture.h"
#include "tables/heroes.h"

namespace {

struct LearntExperience : FeatureFixture {
  RewardHeroExpView& Show(const realm::UpdateHeroCell& learnt) {
    auto& view = *view::Instantiate<RewardHeroExpView>("UI/RewardHeroExpView", world.Root());
    models::Gift gift;
    Fill(gift, realm::Gift{.UpdatedHeroes = {{1, learnt}}});
    view.Show(*gift.UpdatedHeroes().Find(1));
    return view;
  }
  static int64_t Exp(int32_t level) { return tables::HeroExpInfo::mapInfo.OrUnknown(level).Exp; }
};

}  // namespace

TEST_F(LearntExperience, RunsOnThroughTheLevelsAndEndsWhereTheGainDoes) {
  const int64_t span = Exp(11) - Exp(10);
  // Starting one point into level 10 and gaining the whole span to level 11 ends one point into
  // level 11, so the label changes and the bar ends almost empty.
  const RewardHeroExpView& view = Show({.HeroType = 1, .GainExp = span, .BeforeExp = Exp(10) + 1});
  EXPECT_EQ(view.heroLevel->Text(), "10");
  Frames(110);
  EXPECT_EQ(view.heroLevel->Text(), "11");
  EXPECT_NEAR(view.heroExpBar->FillAmount(), 0, 0.01);
}

TEST_F(LearntExperience, SaysOnlyWhatHasChanged) {
  const RewardHeroExpView& less = Show({.HeroType = 1, .GainLoyal = -3, .BeforeExp = 500});
  EXPECT_EQ(less.loyal->Text(), "<color=short>-3</color>");
  EXPECT_FALSE(less.expBonus->GetObject().IsActiveSelf());
  // No loyalty is gained here, so the parent of that text has to be hidden, not just the text.
  const RewardHeroExpView& same = Show({.HeroType = 1, .GainExp = 5, .BeforeExp = Exp(119) + 9});
  EXPECT_FALSE(same.loyal->GetObject().Parent()->IsActiveSelf());
  EXPECT_FLOAT_EQ(same.heroExpBar->FillAmount(), 1);
}
