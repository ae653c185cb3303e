/*
 * Checks the windows that show what a hero wears while those pieces are taken off. Touch opens the
 * window for a slot, TakeOff uses the picker, and Tell passes edits of heroes to the player model.
 * A window moves on to another worn piece where there is one and otherwise closes. As the
 * constructor empties the log and the destructor reads it, any error logged in between fails the
 * test.
 */
#include <gtest/gtest.h>

#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/features.h"
#include "heroes/hero_equip_change.h"
#include "items/equipment/equipment_view_ui.h"
#include "items/inventory_grid.h"
#include "models/heroes.h"
#include "platform/core/log.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"

using DataHelper::Slot;

namespace {

constexpr int32_t kHero = 1, kHelmet = 19, kArmour = 20, kSeal = 37;
constexpr const char *kPiece = "UI/EquipmentViewUI", *kSealWindow = "UI/SealViewUI";

struct WornPieces : FeatureFixture {
  // The pieces are given only to the hero and none to the inventory, so the picker has little to
  // offer besides taking a piece off.
  WornPieces() {
    realm::Hero& hero = heroes.Heroes_[kHero];
    hero = {.Id = kHero, .Level = 1};
    hero.Helmet = {.Id = 1, .EquipId = kHelmet, .Quality = 1, .Level = 1};
    hero.Armor = {.Id = 2, .EquipId = kArmour, .Quality = 1, .Level = 1};
    hero.Seal = {.Id = 3, .EquipId = kSeal, .Quality = 1, .Level = 1};
    Tell();
    logging::TakeRecent();
  }
  ~WornPieces() override {
    for (const logging::Line& line : logging::TakeRecent()) {
      EXPECT_NE(line.level, logging::Level::Error) << line.text;
    }
  }
  void Tell() {
    ::Fill(Player().Heroes(), told_, heroes);
    told_ = heroes;
  }
  void Touch(Slot slot) {
    // The level passed is the one from which seals are allowed, although the hero is at level 1;
    // the tests need the seal's slot as well.
    ChangeHeroEquip(HeroPtr(*army::GetHero(kHero, Player())), slot, DataHelper::kSealsFromLevel);
    Frames(30);
  }
  void TakeOff() {
    auto& picker = dynamic_cast<InventoryGridUI&>(*ui_->GetLoadedUI("UI/InventoryGridUI"));
    // The first cell is the entry that takes the worn piece off.
    picker.gridEquip->ShowSelectedEquip(
        *dynamic_cast<InventoryEquipRow&>(*picker.gridEquip->listView->GetCellAtRow(0)).Cells[0]);
  }

  realm::Heroes heroes;

 private:
  realm::Heroes told_;
};

}  // namespace

// Another phone took it off, or the answer to it was lost.
TEST_F(WornPieces, AWindowFollowsWhatTheHeroStillWears) {
  Touch(Slot::Helmet);
  const EquipDetailView& view =
      *dynamic_cast<EquipmentViewUI&>(*ui_->GetLoadedUI(kPiece)).equipDetail;
  // The name is copied, because the same view is about to show another piece.
  const std::string helmet = view.equipCell->equipName->Text();
  heroes.Heroes_[kHero].Helmet = {};
  Tell();
  Frames(30);
  ASSERT_TRUE(ui_->GetLoadedUI(kPiece));
  EXPECT_NE(view.equipCell->equipName->Text(), helmet);
  // The armour was the last piece for this window. The seal is still worn but has a window of its
  // own, so this one must close.
  heroes.Heroes_[kHero].Armor = {};
  Tell();
  Frames(60);
  EXPECT_FALSE(ui_->GetLoadedUI(kPiece));

  Touch(Slot::Seal);
  ASSERT_TRUE(ui_->GetLoadedUI(kSealWindow));
  heroes.Heroes_[kHero].Seal = {};
  Tell();
  Frames(60);
  EXPECT_FALSE(ui_->GetLoadedUI(kSealWindow));
}

TEST_F(WornPieces, TakingOneOffShowsTheNext) {
  Touch(Slot::Helmet);
  auto& window = dynamic_cast<EquipmentViewUI&>(*ui_->GetLoadedUI(kPiece));
  // In the first round the helmet comes off and the request is answered, so the window stays and
  // shows the armour. In the second round the armour comes off and the answer is lost.
  for (const bool answered : {true, false}) {
    window.equipDetail->ShowReplace();
    Frames(30);
    TakeOff();
    ASSERT_EQ(courier.asked.size(), 1);
    (answered ? heroes.Heroes_[kHero].Helmet : heroes.Heroes_[kHero].Armor) = {};
    Tell();
    if (answered) {
      courier.Agree();
    } else {
      // The request is dropped, but the hero's new state was already told. Taking the piece off
      // once more must therefore send nothing, and the picker still has to close.
      courier.asked.clear();
      TakeOff();
      EXPECT_TRUE(courier.asked.empty()) << "it is off";
    }
    Frames(60);
    EXPECT_FALSE(ui_->GetLoadedUI("UI/InventoryGridUI"));
    EXPECT_EQ(ui_->GetLoadedUI(kPiece) != nullptr, answered);
  }
}

TEST_F(WornPieces, LocksTellOfResearchAlone) {
  ::Fill(Player().Game(), realm::Game(), realm::Game{.GameFeature = feature::kEquipQuality});
  Touch(Slot::Helmet);
  const EquipDetailView& view =
      *dynamic_cast<EquipmentViewUI&>(*ui_->GetLoadedUI(kPiece)).equipDetail;
  // Only the quality feature has been researched. Its lock is gone even for a helmet of level 1,
  // while the lock on stars remains.
  EXPECT_FALSE(view.enhanceLocked->IsActiveSelf()) << "although its level is too low";
  EXPECT_TRUE(view.upgradeStarLocked->IsActiveSelf());
}
