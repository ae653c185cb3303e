/*
 * Checks how pieces of equipment are drawn and picked, with real templates but two table rows of
 * its own. The overview view gets plain values directly, while the picker gets model pieces from a
 * filled player inventory. Both tests read the state of the cells instead of rendering anything.
 */
#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "items/inventory_equip_view.h"
#include "items/inventory_grid.h"
#include "models/inventory.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/view/templates.h"
#include "realm/models/inventory.h"
#include "tables/equipment.h"

namespace {

constexpr int32_t kHelmet = 9001, kSeal = 9002;

struct EquipmentViews : testing::Test {
  EquipmentViews() {
    files::SetFolders({CONTENT_FOLDER});
    view::SetTemplateFolder(std::string(CONTENT_FOLDER) + "/ui");
    // The views tell a seal from other pieces by looking up its kind, so both kinds need a row
    // before any view is shown.
    tables::EquipInfo::mapInfo.Add({.id = kHelmet, .Type = 0, .Strength = 5});
    tables::EquipInfo::mapInfo.Add({.id = kSeal, .Type = 6, .Strength = 5});
  }
  static bool Shows(const Object& object) { return object.IsActiveSelf(); }

  World world;
};

}  // namespace

TEST_F(EquipmentViews, SocketsAreClosedEmptyOrFilled) {
  auto& view = *view::Instantiate<InventoryEquipView>("UI/InventoryEquipView", world.Root());
  // A gem of -1 is a closed socket, 0 an open but empty one, and a positive id a filled one. Two
  // stars light indexes 0 and 1 and leave index 2 dark.
  view.ShowOverview({.equip_id = kHelmet, .quality = 2, .level = 3, .star = 2, .gems = {-1, 0, 5}});
  const bool sockets[] = {false, true, true}, gems[] = {false, false, true};
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(Shows(*view.equipGems[i]->GetObject().Parent()), sockets[i]) << i;
    EXPECT_EQ(Shows(view.equipGems[i]->GetObject()), gems[i]) << i;
  }
  EXPECT_TRUE(Shows(*view.equipStars[1]));
  EXPECT_FALSE(Shows(*view.equipStars[2]));

  // The same view for a seal: its own level, no stars, no sockets.
  view.ShowOverview({.equip_id = kSeal, .quality = 2, .level = 7, .star = 2, .gems = {5, 5, 5}});
  EXPECT_EQ(view.sealLevel->Text(), "7");
  EXPECT_FALSE(Shows(view.equipLevel->GetObject()));
  EXPECT_FALSE(Shows(*view.equipStars[0]->Parent()));
  EXPECT_FALSE(Shows(*view.equipGems[0]->GetObject().Parent()));
}

// The store is filled to its limit of ten, and the picker is then given eleven entries, because
// the empty piece is added to the ten that are held. The entry that takes a piece off must not be
// lost to the size limit.
TEST_F(EquipmentViews, WhatTakesAPieceOffFitsOnTopOfAFullStore) {
  PlayerModel::Renew();
  realm::Inventory inventory{.MaxEquipSize = 10};
  for (int32_t id = 1; id <= 10; ++id) {
    inventory.Equips[id] = {.Id = id, .EquipId = kHelmet, .Quality = 1, .Level = 1};
  }
  Fill(Player().Inventory(), inventory);
  DataHelper::Equips equips = {Shared<models::Equip>::Make()};  // empty: it takes one off
  for (const auto& [id, equip] : Player().Inventory().Equips()) {
    equips.emplace_back(equip);
  }
  auto& picker = *view::Instantiate<InventoryGridUI>("UI/InventoryGridUI", world.Root());
  DataHelper::EquipPtr chosen;
  picker.Show("", equips,
              [&](UIController&, const DataHelper::EquipPtr& equip) { chosen = equip; });
  EXPECT_EQ(picker.gridEquip->GetNumberOfRowsForTableView(*picker.gridEquip->listView), 3);
  auto& row = dynamic_cast<InventoryEquipRow&>(
      *picker.gridEquip->GetCellForRowInTableView(*picker.gridEquip->listView, 0));
  EXPECT_TRUE(Shows(*row.Cells[0]->objUnplug));
  // Selecting the first cell has to hand the empty piece to the callback: chosen is then set, but
  // what it points to is empty.
  picker.gridEquip->ShowSelectedEquip(*row.Cells[0]);
  ASSERT_TRUE(chosen);
  EXPECT_TRUE(chosen->empty());
}
