/*
 * Plays the last step of an upgrade from the window to the server's answer and checks that every
 * dialog on the way has closed. Spend chooses a material and confirms the warning; the test then
 * edits the store as the server would, and ExpectDone tells the change and answers. Another test
 * checks that the picker for taking pieces apart can't be confirmed without a choice.
 */
#include <gtest/gtest.h>

#include "data/player/player.h"
#include "framework/common_ui/message_ui.h"
#include "items/equipment/equipment_limit_break_ui.h"
#include "items/equipment/equipment_view_ui.h"
#include "items/seal/seal_growth_dialogs.h"
#include "items/seal/seal_view_ui.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"

namespace {

constexpr int32_t kHelmet = 19, kArmour = 20, kSeal = 37, kTopQuality = 5;

struct Upgrades : FeatureFixture {
  Upgrades() {
    constexpr int32_t kLimitBreak = 64;
    Fill(Player().Game(), realm::Game{.GameFeature = kLimitBreak});
    // Helmet and armour are at level 50 and top quality, with only the limit break left to them.
    // The seal stands at 49, one step short of 50.
    store.Equips[1] = {.Id = 1, .EquipId = kHelmet, .Quality = kTopQuality, .Level = 50};
    store.Equips[2] = {.Id = 2, .EquipId = kArmour, .Quality = kTopQuality, .Level = 50};
    store.Equips[3] = {.Id = 3, .EquipId = kSeal, .Quality = kTopQuality, .Level = 49};
    store.MaxEquipSize = 10;
    Tell();
  }
  void Tell() {
    ::Fill(Player().Inventory(), told_, store);
    told_ = store;
  }
  static DataHelper::EquipPtr Piece(int32_t id) {
    return DataHelper::EquipPtr(*Player().Inventory().Equips().Find(id));
  }
  // Uses up the first piece that is offered, although it is precious.
  template <class Dialog>
  void Spend(const char* path) {
    // The dialog was opened just before, so it needs some frames before it can be looked up and
    // its grid has cells.
    Frames(3);
    auto& dialog = dynamic_cast<Dialog&>(*ui_->GetLoadedUI(path));
    InventoryGridEquipView& grid = *dialog.gridEquip;
    grid.ShowSelectedEquip(
        *dynamic_cast<InventoryEquipRow&>(*grid.listView->GetCellAtRow(0)).Cells[0]);
    dialog.Confirm();
    Frames(3);
    // Confirming a precious piece brings up a question first; its first action is the one that
    // goes ahead.
    dynamic_cast<MessageActionUI&>(*ui_->GetLoadedUI("UI/MessageActionUI")).OnAction(0);
  }
  // The server agrees, and nothing is left that asked.
  void ExpectDone(const char* path) {
    // The changed inventory is told before the request is agreed to, so the dialogs must cope with
    // the new state while they still wait for their answer.
    Tell();
    courier.Agree();
    Frames(30);
    EXPECT_FALSE(ui_->GetLoadedUI(path));
    EXPECT_FALSE(ui_->GetLoadedUI("UI/MessageActionUI"));
  }

  realm::Inventory store;

 private:
  realm::Inventory told_;
};

}  // namespace

TEST_F(Upgrades, TheLastStepOfAPieceClosesAllThatAskedForIt) {
  auto* window = ui_->OpenNow<EquipmentViewUI>(&EquipmentViewUI::ShowEquipment, Piece(1), false);
  window->equipDetail->ShowLimitBreak();
  Spend<EquipmentLimitBreakUI>("UI/EquipmentLimitBreakUI");
  // The armour is the piece that was used up, and the helmet gets the experience for it.
  store.Equips.erase(2);
  store.Equips[1].BreakThroughExp = 1000000;
  ExpectDone("UI/EquipmentLimitBreakUI");
}

TEST_F(Upgrades, NothingIsTakenApartUnchosen) {
  auto* window = ui_->OpenNow<EquipmentViewUI>(&EquipmentViewUI::ShowEquipment, Piece(1), false);
  window->equipBreak->OnAddEquip();
  Frames(3);
  auto& picker = dynamic_cast<InventoryGridBreakUI&>(*ui_->GetLoadedUI("UI/InventoryGridBreakUI"));
  InventoryGridEquipView& grid = *picker.gridEquip;
  // The same cell is selected again each time, which turns the choice on and off. The button is
  // checked before each selection: nothing chosen, then chosen, then nothing again.
  for (const bool chosen : {false, true, false}) {
    EXPECT_EQ(picker.choose->IsInteractable(), chosen);
    grid.ShowSelectedEquip(
        *dynamic_cast<InventoryEquipRow&>(*grid.listView->GetCellAtRow(0)).Cells[0]);
  }
}

TEST_F(Upgrades, TheLastStepOfASealClosesAllThatAskedForIt) {
  store.Equips[3].BreakThroughExp = 1'000'000;  // a newer table asks for less
  Tell();
  auto* window = ui_->OpenNow<SealViewUI>(&SealViewUI::ShowSeal, Piece(3));
  window->UpgradeLevel();
  Spend<SealUpgradeLevelUI>("UI/SealUpgradeLevelUI");
  // For the seal the helmet is the piece that is spent, and level 50 is the step that completes
  // it.
  store.Equips.erase(1);
  store.Equips[3].Level = 50;
  ExpectDone("UI/SealUpgradeLevelUI");
}
