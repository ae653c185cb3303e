#include "heroes/hero_detail_ui.h"

#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/view/templates.h"
#include "realm/models.h"
#include "tables/heroes.h"

namespace {

constexpr int32_t kYoung = 9001, kOld = 9002;

struct HeroWindow : testing::Test {
  HeroWindow() {
    files::SetFolders({CONTENT_FOLDER});
    view::SetTemplateFolder(std::string(CONTENT_FOLDER) + "/ui");
    PlayerModel::Renew();
    for (const int32_t id : {kYoung, kOld}) {
      tables::HeroInfo::mapInfo.Add({.id = id, .Talent = 3, .Kingdom = 1});
    }
    for (const int32_t level : {5, 6, 119}) {
      if (tables::HeroExpInfo::mapInfo.Contains(level)) continue;
      tables::HeroExpInfo::mapInfo.Add({.id = level, .Exp = level * 100});
    }
    heroes.Heroes_[kYoung] = {.Id = kYoung, .Level = 5, .Power = 900};
    heroes.Heroes_[kYoung].Attributes = {.Strength = 10};
    heroes.Heroes_[kOld] = {.Id = kOld, .Level = 119, .RebornCount = 6, .Power = 800};
    Tell({});
  }
  void Tell(const realm::Heroes& before) {
    PlayerModel::Instance().Heroes().Sync(wire::Value(realm::Blob(before, heroes)), nullptr);
  }
  World world;
  realm::Heroes heroes;
};

}  // namespace

TEST_F(HeroWindow, ShowsWhatChangedWhileItWasCovered) {
  auto& window = *view::Instantiate<HeroDetailUI>("UI/HeroDetailUI", world.Root());
  window.ShowHero(HeroesByPower(), 0, false, 7, {});
  HeroDetailTabHero& tab = *window.detailContentHero;
  EXPECT_EQ(tab.Strength->Text(), "10");
  EXPECT_FALSE(tab.slotHelmet->IsFilled());

  tab.Switch(false);
  const realm::Heroes before = heroes;
  heroes.Heroes_[kYoung].Attributes.Strength = 25;
  heroes.Heroes_[kYoung].Power = 1234;
  Tell(before);
  EXPECT_EQ(tab.Strength->Text(), "10");
  tab.Switch(true);
  EXPECT_NE(tab.Strength->Text(), "10");
  EXPECT_EQ(window.Power->Text(), "1,234");
}

TEST_F(HeroWindow, OfAStrangerOnlyShows) {
  auto& window = *view::Instantiate<HeroDetailUI>("UI/HeroDetailUI", world.Root());
  window.ShowHero(HeroesByPower(), 1, true, 7, {});
  EXPECT_FALSE(window.detailContentHero->objGroupFastEquip->IsActiveSelf());
  EXPECT_FALSE(window.Exp->GetObject().IsActiveSelf()) << "he has reached the top";
  EXPECT_TRUE(window.Stars[5]->IsActiveSelf());
}
