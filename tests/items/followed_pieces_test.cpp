/*
 * Opens the dialogs that work on a piece of equipment and then changes the player's data behind
 * them. Tests edit the public store and heroes, then call Tell to pass the change to the player
 * model and let the dialogs react. The courier holds the requests that were sent, so a test
 * decides whether an answer comes before, after or never. A dialog should close when its piece is
 * gone, keep a choice that still holds, and not mistake its own success for a change from
 * elsewhere.
 */
#include <gtest/gtest.h>

#include "data/player/player.h"
#include "data/rules/stock.h"
#include "framework/lost_answers.h"
#include "items/equipment/equipment_limit_break_ui.h"
#include "items/equipment/equipment_special_upgrade_ui.h"
#include "items/equipment/equipment_upgrade_dialogs.h"
#include "items/inventory/inventory_delete_multi_ui.h"
#include "items/seal/seal_enchant_ui.h"
#include "items/seal/seal_growth_dialogs.h"
#include "items/seal/seal_row_dialogs.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "platform/core/log.h"
#include "realm/messages/equipment.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "support/feature_fixture.h"

using DataHelper::EquipPtr;

namespace {

constexpr int32_t kHero = 1, kNobody = 0, kHelmet = 1, kSeal = 2;  // pieces
constexpr int32_t kFirstMaterial = 3, kSecondMaterial = 4, kItem = 2;

// What the player has changes behind a dialog: an answer was lost, or another phone was at work.
struct FollowedPieces : FeatureFixture {
  // The hero wears copies with the same ids as the pieces in the store, so one id serves for both
  // places. The materials are of the helmet's kind but need ids of their own. The log is emptied
  // last, so that the destructor judges only what the test itself caused.
  FollowedPieces() {
    constexpr int32_t kHelmetKind = 19, kSealKind = 37;
    const realm::Equip helmet{.Id = kHelmet, .EquipId = kHelmetKind, .Quality = 1, .Level = 1};
    const realm::Equip seal{.Id = kSeal, .EquipId = kSealKind, .Quality = 1, .Level = 1};
    store.Equips = {{kHelmet, helmet}, {kSeal, seal}};
    for (const int32_t id : {kFirstMaterial, kSecondMaterial}) {
      store.Equips[id] = helmet;
      store.Equips[id].Id = id;
    }
    store.MaxEquipSize = 10;
    heroes.Heroes_[kHero] = {.Id = kHero, .Level = 1, .Helmet = helmet, .Seal = seal};
    Tell();
    logging::TakeRecent();
  }
  // Any error that was logged during a test fails it, even if all its other expectations hold.
  ~FollowedPieces() override {
    for (const logging::Line& line : logging::TakeRecent()) {
      EXPECT_NE(line.level, logging::Level::Error) << line.text;
    }
  }
  void Tell() {
    ::Fill(Player().Inventory(), told_store_, store);
    ::Fill(Player().Heroes(), told_heroes_, heroes);
    // The model is filled from the difference between the last told state and the present one, so
    // the copies must be renewed after each Fill, or the next call would start from a stale state.
    told_store_ = store;
    told_heroes_ = heroes;
    Frames(3);
  }
  // The new state is told while the answer still counts as lost, and only then is the loss closed.
  // Dialogs therefore already see the changed piece when they go on.
  void LoseAnswer() {
    lost_answers::Lose([this] { courier.asked.clear(); });
    Tell();
    lost_answers::CloseAll();
    Frames(3);
  }
  static EquipPtr Piece(int32_t id) { return EquipPtr(*Player().Inventory().Equips().Find(id)); }

  realm::Inventory store;
  realm::Heroes heroes;

 private:
  realm::Inventory told_store_;
  realm::Heroes told_heroes_;
};

template <class Dialog>
UIController* Open(GameUI& ui, const EquipPtr& piece, int32_t hero) {
  return ui.OpenNow<Dialog>(piece, hero);
}
// This dialog takes one RefinedPiece instead of a piece and a hero, so it needs its own version to
// fit the function pointer in the table of dialogs.
template <>
UIController* Open<EquipmentSpecialUpgradeUI>(GameUI& ui, const EquipPtr& piece, int32_t hero) {
  return ui.OpenNow<EquipmentSpecialUpgradeUI>(RefinedPiece{piece, nullptr, hero});
}

}  // namespace

TEST_F(FollowedPieces, EachDialogClosesWhenItsPieceHasGone) {
  const struct {
    int32_t piece;
    UIController* (*open)(GameUI& ui, const EquipPtr& piece, int32_t hero);
  } dialogs[] = {
      {kHelmet, Open<EquipmentUpgradeStarUI>},
      {kHelmet, Open<EquipmentEnhanceQualityUI>},
      {kHelmet, Open<EquipmentLimitBreakUI>},
      {kHelmet, Open<EquipmentSpecialUpgradeUI>},
      {kSeal, Open<SealUpgradeLevelUI>},
      {kSeal, Open<SealUpgradeQualityUI>},
      {kSeal, Open<SealEnchantUI>},
      {kSeal, Open<SealChangeExtraUI>},
  };
  const struct {
    const char* from;
    std::function<void(int32_t piece)> go;
  } ways[] = {
      {"the store", [this](int32_t piece) { store.Equips.erase(piece); }},
      {"a hero",
       [this](int32_t piece) {
         realm::Hero& hero = heroes.Heroes_[kHero];
         (piece == kSeal ? hero.Seal : hero.Helmet) = {};
       }},
      {"the castle, with a hero", [this](int32_t) { heroes.Heroes_.erase(kHero); }},
  };
  const realm::Inventory full = store;
  const realm::Heroes dressed = heroes;
  for (const auto& [id, open] : dialogs) {
    for (const auto& way : ways) {
      SCOPED_TRACE(fmt::format("piece {} leaves {}", id, way.from));
      // The first way is recognised by its address in the array, so the store must stay the first
      // entry. It opens the dialog on the stored piece for nobody; the other two open it on the
      // worn piece for the hero.
      const bool stored = &way == ways;
      const models::Hero& hero = *Player().Heroes().Heroes_().Find(kHero);
      const models::Equip& worn = id == kSeal ? hero.Seal() : hero.Helmet();
      // A Ref can still be tested after the dialog has closed, which a plain pointer could not.
      const Ref<UIController> dialog =
          open(*ui_, stored ? Piece(id) : EquipPtr(worn), stored ? kNobody : kHero);
      Frames(3);
      ASSERT_TRUE(dialog);
      way.go(id);
      Tell();
      EXPECT_FALSE(dialog);
      // Each round needs the piece back in its place before the next dialog opens.
      store = full;
      heroes = dressed;
      Tell();
    }
  }
}

TEST_F(FollowedPieces, WhatWasChosenStaysWhileItIsHeld) {
  auto& growth = *ui_->OpenNow<EquipmentLimitBreakUI>(Piece(kHelmet), kNobody);
  Frames(3);
  growth.gridEquip->ShowSelectedEquip(
      *dynamic_cast<InventoryEquipRow&>(*growth.gridEquip->listView->GetCellAtRow(0)).Cells[0]);
  // The bonus is checked before each removal. It survives the loss of the second material, which
  // was not chosen, and disappears only once the first one, the chosen material, is gone.
  for (const int32_t used : {kSecondMaterial, kFirstMaterial}) {
    EXPECT_TRUE(growth.barExpBonus->GetObject().IsActiveSelf());
    store.Equips.erase(used);
    Tell();
  }
  EXPECT_FALSE(growth.barExpBonus->GetObject().IsActiveSelf());
  growth.Close();

  realm::Equip& seal = store.Equips[kSeal];
  seal.SealExtra1Id = seal.SealExtra2Id = 9;
  seal.SealExtra1Value = seal.SealExtra2Value = 10;
  Tell();
  auto& rows = *ui_->OpenNow<SealChangeExtraUI>(Piece(kSeal), kNobody);
  rows.toggles[0]->SetOn(true);
  // The first toggle keeps the first extra. A new value in the second extra leaves it on, while a
  // new value in the first turns it off.
  seal.SealExtra2Value = 20;
  Tell();
  EXPECT_TRUE(rows.toggles[0]->IsOn());
  seal.SealExtra1Value = 20;
  Tell();
  EXPECT_FALSE(rows.toggles[0]->IsOn()) << "the row that was to be kept is gone";
  rows.Close();

  store.Items[kItem] = 60;
  Tell();
  auto& discard = *ui_->OpenNow<InventoryDeleteMultiUI>(
      Discard{.id = kItem, .held = stock::GetItemCount}, std::function<void()>());
  discard.inputCount->SetValue(20);
  // The count was set to 20 out of 60. With 30 held it stays at 20, and with 10 held it is cut to
  // 10, while the maximum follows what is held in both cases.
  for (const int held : {30, 10}) {
    store.Items[kItem] = held;
    Tell();
    EXPECT_EQ(discard.inputCount->Value(), std::min(20, held));
    EXPECT_EQ(discard.maxCount->Text(), std::to_string(held));
  }
}

TEST_F(FollowedPieces, AnEnchantingShowsItsResultFirst) {
  realm::Equip& seal = store.Equips[kSeal];
  // Two levels below the top leave room for two tries: after the first the dialog has a reason to
  // stay, after the second it has none.
  seal.SealEnchantLevel = DataHelper::kTopSealEnchant - 2;
  Tell();
  const Ref<SealEnchantUI> dialog = ui_->OpenNow<SealEnchantUI>(Piece(kSeal), kNobody);
  const std::string before = dialog->successRate->Text();
  dialog->Confirm();
  ++seal.SealEnchantLevel;
  LoseAnswer();
  ASSERT_TRUE(dialog) << "it stays for the next try";
  EXPECT_NE(dialog->successRate->Text(), before);

  dialog->Confirm();
  ++seal.SealEnchantLevel;
  // The top level arrives before the answer to the request. Closing now would come too early, so
  // the dialog has to wait for the answer, show the result and close only after the result was
  // closed.
  Tell();
  ASSERT_TRUE(dialog) << "its answer is under way";
  courier.Answer(realm::EnchantSealResponse{.IsSuccess = true});
  Frames(10);
  UIController* result = ui_->GetLoadedUI("UI/SealEnchantResultUI");
  ASSERT_TRUE(result);
  EXPECT_TRUE(dialog);
  result->Close();
  Frames(3);
  EXPECT_FALSE(dialog) << "it was the last level";
}

TEST_F(FollowedPieces, ARefinedPieceIsReviewedAgainOnlyWhenItRoseElsewhere) {
  realm::Equip& helmet = store.Equips[kHelmet];
  helmet.PerHeroId = kHero;
  Tell();
  auto& dialog =
      *ui_->OpenNow<EquipmentSpecialLevelUpUI>(RefinedPiece{Piece(kHelmet)}, PerHeroFigures());
  // The piece rises while the dialog's own request is still open, so the rise is its own and the
  // answer brings the new figure. No review may be asked for.
  dialog.LevelUp();
  ++helmet.PerLevel;
  Tell();
  courier.Answer(realm::DacCheLevelUpResponse{.PerEffectWithHero = 30});
  Frames(3);
  EXPECT_TRUE(courier.asked.empty());
  dialog.LevelUp();
  ++helmet.PerLevel;
  // This time the answer is lost, so the level has risen without its figures. The dialog must send
  // exactly one review request, and the 40 from its answer must be shown.
  LoseAnswer();
  ASSERT_EQ(courier.asked.size(), 1);
  courier.Answer(realm::DacCheLevelUpReviewResponse{.PerEffectWithHero = 40});
  Frames(3);
  EXPECT_EQ(dialog.afterStat->statHero->statValue->Text(), "40");
}
