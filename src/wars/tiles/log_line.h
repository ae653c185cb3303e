#pragma once

#include "framework/table_view.h"
#include "models/forward/tile_war.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

class TileWarScreen;

// A line of a war's chronicle.
class TileBattleLogText : public Component {
 public:
  void Show(const models::TileBattleLog& logData, TileWarScreen& war);

  Maybe<ui::Label> tileId;  // where it happened
  Ref<ui::Image> logIcon;
  Ref<ui::Label> logText;
};

// A row of the chronicle, with buttons to the fight.
class TileBattleLogRow : public TableViewCell {
 public:
  void Show(int index, const models::TileBattleLog& logData, TileWarScreen& war);

  Ref<TileBattleLogText> logText;
  Ref<Object> objReport, objReplay;
  int Index = 0;
};
