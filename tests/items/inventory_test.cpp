/*
 * Fills a fresh player inventory and checks what the store's pages and the choice of materials
 * make of it. Hold encodes an inventory and syncs it as wire data, so the tests run through the
 * same decoding as a message. The grids are driven by selecting cells, and the results are read
 * from callbacks or from what is visible.
 */
#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "items/equip_marks.h"
#include "items/inventory/inventory_tab_item.h"
#include "items/inventory/inventory_ui.h"
#include "items/material_choice.h"
#include "models/inventory.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/view/templates.h"
#include "protocol/wire/field_writer.h"
#include "realm/models/inventory.h"
#include "tables/equipment.h"

namespace {

struct Stores : testing::Test {
  Stores() {
    files::SetFolders({CONTENT_FOLDER});
    view::SetTemplateFolder(std::string(CONTENT_FOLDER) + "/ui");
    PlayerModel::Renew();
  }
  void Hold(const realm::Inventory& inventory) {
    Player().Inventory().Sync(wire::Value(realm::Blob(inventory)), nullptr);
  }
  World world;
};

}  // namespace

TEST_F(Stores, GemsStandByTheChosenTypeAndCanBeTakenOut) {
  for (const auto& [id, type, level] :
       {std::tuple(11, 1, 1), std::tuple(12, 1, 2), std::tuple(22, 2, 2), std::tuple(31, 3, 1)}) {
    tables::GemInfo::mapInfo.Add({.id = id, .Type = type, .Lv = level});
  }
  // The last gem has a count of 0 and so must not appear in any of the lists below.
  Hold({.Gems = {{11, 5}, {12, 1}, {22, 2}, {31, 0}}, .MaxGemSize = 10});
  // Selects each cell of the first row and collects the ids that the grid reports; cells without a
  // gem add nothing. Tabs count from 0 and gem types from 1, so filter 2 switches on tab 1, and
  // filter 0 leaves the tabs alone.
  const auto shown = [&](int32_t attached, int filter) {
    auto& grid = *view::Instantiate<InventoryGridGemView>("UI/GemGrid", world.Root());
    std::vector<int32_t> ids;
    grid.InitGems(attached, [&](int32_t id) { ids.push_back(id); });
    grid.Reload(false);
    if (filter > 0) grid.tabToggles[filter - 1]->SetOn(true);
    for (int i = 0; i < grid.rowTemplate->Cells.Count(); ++i) {
      auto& row = dynamic_cast<StoreRow&>(*grid.GetCellForRowInTableView(*grid.listView, 0));
      grid.SelectCell(*row.Cells[i]);
    }
    return ids;
  };
  // Unfiltered, the gems of level 2 come before the one of level 1. Filter 2 moves gem 22 to the
  // front but drops nothing. With a gem attached, -1 comes first and stands for taking it out.
  EXPECT_EQ(shown(0, 0), (std::vector<int32_t>{12, 22, 11}));
  EXPECT_EQ(shown(0, 2), (std::vector<int32_t>{22, 12, 11}));
  EXPECT_EQ(shown(11, 2), (std::vector<int32_t>{-1, 22, 12, 11}));
}

// A piece that holds a gem, or is the one to be bettered, must never be used up.
TEST_F(Stores, MaterialsLeaveOutWhatIsDear) {
  Hold({.Equips = {{1, {.Id = 1, .EquipId = 5, .Quality = 1}},
                   {2, {.Id = 2, .EquipId = 5, .Gem2 = 11, .Quality = 5}},
                   {3, {.Id = 3, .EquipId = 5, .Quality = 4}},
                   {4, {.Id = 4, .EquipId = 5, .Quality = 2}}},
        .MaxEquipSize = 10});
  const models::Equip& target = *Player().Inventory().Equips().Find(1);
  std::vector<int32_t> ids;
  // The predicate accepts everything, so what is missing was left out by Materials itself: piece 1
  // is the target, and piece 2 has a gem in spite of its high quality. The rest come by falling
  // quality, 4 before 2.
  for (const auto& equip : Materials(target, [](const models::Equip&) { return true; })) {
    ids.push_back(equip->Id());
  }
  EXPECT_EQ(ids, (std::vector<int32_t>{3, 4}));
}

TEST_F(Stores, APieceThatIsNoSealNeedsNoSealsNumbers) {
  constexpr int32_t kHelmet = 905, kNumbers = models::Equip::KEY_SEAL_KINGDOM;
  tables::EquipInfo::mapInfo.Add({.id = kHelmet, .Type = 0});
  // The array ends just before the first seal key, so reading a seal's number from it would go
  // past its end.
  std::vector<int32_t> piece(kNumbers);
  piece[models::Equip::KEY_ID] = 7;
  piece[models::Equip::KEY_EQUIP_ID] = kHelmet;
  piece[models::Equip::KEY_LEVEL] = 12;
  wire::FieldWriter blob;
  blob.IntArrayMap(models::Inventory::KEY_EQUIPS,
                   std::map<int32_t, std::vector<int32_t>>{{7, piece}});
  Player().Inventory().Sync(wire::Value(blob.View()), nullptr);
  EXPECT_EQ(EquipFigures::Of(*Player().Inventory().Equips().Find(7)).level, 12);
}

// A page opens with something on it. But a finger that uses things up must not meet the next kind.
TEST_F(Stores, TheFirstThingIsChosenOnlyAsTheStoreOpens) {
  for (const int32_t id : {7, 8}) {
    tables::ItemInfo::mapInfo.Add({.id = id, .Visible = 1, .Slot = 1});
  }
  Hold({.Items = {{7, 1}, {8, 5}}, .MaxItemSize = 10});
  auto& store = *view::Instantiate<InventoryUI>("UI/InventoryUI", world.Root());
  auto& tab = dynamic_cast<InventoryTabItem&>(*store.tabs[2]);
  tab.OnSwitch(true);
  EXPECT_TRUE(tab.objContent->IsActiveSelf());
  // The chosen item runs out while item 8 is still held. The content must be hidden instead of
  // moving on to item 8.
  Hold({.Items = {{7, 0}, {8, 5}}, .MaxItemSize = 10});
  tab.Refresh();
  EXPECT_FALSE(tab.objContent->IsActiveSelf());
  // Item 7 is back, but a refresh must not choose it again; only opening the page with OnSwitch
  // does that.
  Hold({.Items = {{7, 1}, {8, 5}}, .MaxItemSize = 10});
  tab.Refresh();
  const auto framed = [&] {
    auto& row = dynamic_cast<StoreRow&>(
        *tab.gridItem->GetCellForRowInTableView(*tab.gridItem->listView, 0));
    return row.Cells[0]->objSelected->IsActiveSelf() || row.Cells[1]->objSelected->IsActiveSelf();
  };
  EXPECT_FALSE(framed()) << "while nothing is chosen";
  tab.OnSwitch(true);
  EXPECT_TRUE(tab.objContent->IsActiveSelf());
  EXPECT_TRUE(framed());
  // Choosing 0 clears the choice, so both the content and the frame disappear.
  tab.gridItem->Choose(0);
  EXPECT_FALSE(tab.objContent->IsActiveSelf());
  EXPECT_FALSE(framed());
}
