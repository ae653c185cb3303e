#pragma once

#include "data/client_text.h"
#include "framework/kit/list_rows.h"
#include "items/inventory/inventory_tab_gem.h"
#include "items/inventory_equip_view.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

// What a store tells beside the chosen thing itself, so that one knows what to do with it.

// A hero with what he wears where the chosen piece belongs, and what a change would bring him.
struct Wearer {
  Shared<const models::Hero> hero;
  Shared<const models::Equip> worn;  // empty: nothing
  int32_t gain = 0;                  // of his strengths together
  int32_t from_level = 0;            // of the player; 0: he may wear it now
};

// All heroes, and first whom the piece serves best.
std::vector<Wearer> WearersOf(const models::Equip& piece);

// Whether the store has a stronger piece for the same place that nobody wears.
std::string ComparedWithStore(const models::Equip& piece);

class WearerRow : public TableViewCell {
 public:
  void Show(const Wearer& wearer);

  Ref<ui::Image> face;
  Ref<ui::Label> heroName, change;
  Ref<InventoryEquipView> worn;
  Ref<Object> nothing;
};

class Wearers : public Component {
 public:
  void Show(const models::Equip& piece) { rows_.Show(WearersOf(piece)); }
  void ShowHero(const WearerRow& row);
  void OnCreated() override { rows_.Bind(*list, *rowTemplate); }

  Ref<TableView> list;
  Ref<WearerRow> rowTemplate;

 private:
  ListRows<Wearer, WearerRow> rows_;
};

// Where an item goes that can't be used out of the store, or is used only after a further choice.
struct PlaceOfUse {
  int32_t first, last;  // of the items
  const char* sign;
  ClientText<0> words;
  void (*go)(const Object& store) = nullptr;  // there; none: it is found on the way
};
const PlaceOfUse* PlaceOf(int32_t itemId);  // none: it is used at once, or kept

// Which shops have it, in a sentence; empty: none.
std::string WhereSold(int32_t itemId);

// Says where more of it comes from, and leads there.
void TellWhereFound(int32_t itemId, int64_t needed);

class GemSizeRow : public TableViewCell {
 public:
  Ref<InventoryGemView> gem;
};

// What a gem can grow into; at the top, out of what it has grown.
class GemSizes : public Component {
 public:
  void Show(int32_t gemId);
  void OnCreated() override;

  Ref<TableView> list;
  Ref<GemSizeRow> rowTemplate;

 private:
  ListRows<int32_t, GemSizeRow> rows_;
};
