#pragma once

#include <cstdint>

#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// What stands on the tiles of a war's map. Each draws what it is given.

// A tile that one of the guilds holds.
class TileBattleOccupiedCell : public Component {
 public:
  void ShowCell(bool isCampLeft, bool isEnemy, int32_t numMembers);
  // The flag makes room for an arrow or for what has been built on the tile.
  void StandAside(Vec2 aside);

  Ref<Object> standard;
  Ref<ui::Image> cellFlag, cellColor;
  Ref<ui::Label> numOccupied;
};

// One that is guarded by troops of the land.
class TileBattleNPCCell : public Component {
 public:
  void ShowCount(int32_t count);
  Ref<ui::Image> guards;
  Ref<ui::Label> npcCount;
};

// One with a boss; while he is away, it says for how long.
class TileBattleBossCell : public Component {
 public:
  // `feverAt_` begins the last minutes of the war.
  void ShowBoss(int32_t timer, int64_t feverAt_);
  void ShowLand(int holder, int own);  // in whose land he stands, 0 for nobody's
  void OnFrame() override;

  Ref<Object> timerGroup;
  Ref<ui::Label> rebornTime;
  Ref<ui::Image> bossIcon, land;
  Refs<ui::Image> threat;  // while he is there

 private:
  void RefreshTimer(bool init);

  int32_t reviveTime = 0;
  int64_t feverAt = 0;
  bool runningTimer = false;
  int64_t prevSec = -1;
};

// Lies over a war item until it can be used again. The map's screen moves it on each second.
class TileBattleRunningTimerGroup : public Component {
 public:
  void ShowTimer(int64_t stopAt);
  void RefreshTimer(bool init);

  int TimerId = 0;  // the item
  Ref<ui::Label> textTimer;
  bool RunningTimer = false;

 private:
  int64_t stopTime = 0;
};
