#pragma once

#include <cstdint>

#include "data/sprites.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A camp has the colours of its flags: those of the player's guild, or the enemy's.
GameAssets::Sprite CampSprite(bool own);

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

// A tile that troops of the land guard.
class TileBattleNPCCell : public Component {
 public:
  void ShowCount(int32_t count);
  Ref<ui::Label> npcCount;
};

// A tile with a boss. While he is away, it says for how long.
class TileBattleBossCell : public Component {
 public:
  // `feverAt_` begins the last minutes of the war.
  void ShowBoss(int32_t timer, int64_t feverAt_);
  void ShowLand(int holder, int own);  // `holder`: in whose land he stands, 0 for nobody's
  void OnFrame() override;

  Ref<Object> timerGroup;
  Ref<ui::Label> rebornTime;
  Ref<ui::Image> bossIcon, land;
  Refs<ui::Image> threat;  // the boss is there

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

  int TimerId = 0;  // the item's id
  Ref<ui::Label> textTimer;
  bool RunningTimer = false;

 private:
  int64_t stopTime = 0;
};
