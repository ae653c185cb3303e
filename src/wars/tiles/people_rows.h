#pragma once

#include "framework/table_view.h"
#include "models/forward/arena.h"
#include "models/forward/guild.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Somebody who stands on a tile.
class TileBattleWarriorCell : public Component {
 public:
  void Show(int32_t warlordId, const std::string& name);

  Ref<ui::Image> Avatar;
  Ref<ui::Label> Name;
};

// A row of warriors, side by side.
class TileBattleTileWarriorRow : public TableViewCell {
 public:
  void Show(int idx, const std::string* name, int32_t warlord);  // no `name`: nobody at place `idx`
  Refs<TileBattleWarriorCell> cells;
};

// A place in a war's ranking.
class TileBattleTopRow : public TableViewCell {
 public:
  void Show(int index, const models::GMember& memberData);
  void ShowTop(int index, const models::TopRecord& topData, bool isMyRow);

  Ref<ui::Image> heroIcon, rankBG;
  Ref<ui::Label> memberName, memberPower, memberPoint, rank;
  Maybe<ui::Label> memberTitle;
  Maybe<Object> objBgNormal, objBgMyRow;
  int Index = 0;

 private:
  void ShowRank(int index);
  void MarkOwn(bool own);
};
