#pragma once

#include <memory>
#include <string>
#include <utility>

#include "battle/formation/setup_activity_formation_ui.h"
#include "models/forward/tile_war.h"
#include "social/chat_ui.h"
#include "wars/tiles/data_sources.h"
#include "wars/tiles/log_line.h"
#include "wars/tiles/notify_msg.h"
#include "wars/tiles/war_items.h"

// The screen of a running guild war: the player's merit, how long the war still takes, what is said
// and done. Its dialogs ask it for what they show.
class TileWarScreen : public UIController,
                      public ITileBattleShopDataSource,
                      public ISetupActivityFormationDataSource {
 public:
  bool IsPlace() const override { return true; }
  bool GoesOn() const override { return true; }

  const SyncClientObject& Own() const override { return dataSource->Own(); }
  const SyncMapPrimitive& ResBoughtItems() const override { return dataSource->ResBoughtItems(); }
  const SyncMapPrimitive& CashBoughtItems() const override { return dataSource->CashBoughtItems(); }
  int32_t CongHuan() const override { return dataSource->CongHuan(); }
  void BuyItem(int32_t shopId, int32_t quantity, int32_t cash, OnBought onResponse) override {
    dataSource->BuyItem(shopId, quantity, cash, std::move(onResponse));
  }

  // How a line of the chronicle reads to a guild, and the fight behind it.
  virtual GameAssets::Sprite LogIcon(int32_t myGuildId, const models::TileBattleLog& logData) = 0;
  virtual std::string LogText(int32_t myGuildId, const models::TileBattleLog& logData) = 0;
  virtual int32_t MyTeamId() const = 0;
  void PullScript(int32_t scriptId, OnScript onResponse) {
    dataSource->PullScript(scriptId, battleId, std::move(onResponse));
  }

  // The army that fights. During the war only its places can be changed.
  bool IsAllowChangeSoldiers() override { return false; }
  bool IsAllowChangeHero() override { return false; }
  int32_t Power() override { return dataSource->Power(); }
  const DataHelper::Force& GetForcesData() override { return dataSource->WarForce(); }
  battle::Heroes GetListHeroes() override { return dataSource->WarHeroes(); }
  void SendForce(const ForceData& force, OnSuccess sent) override {
    dataSource->SetupBattleForce(battleId, force, std::move(sent));
  }

  Ref<ui::Label> battlePoints, battleStrength, startingCountdown, remainingTime;
  Ref<Object> timeLeft;  // hidden until the war begins
  Ref<TileBattleLogText> battleLog;
  Ref<ChatLine> latestChat;
  Ref<TileBattleNotifyMsg> notifyMsg;

 protected:
  using Logs = SyncMapObject<models::TileBattleLog>;

  void Begin(std::unique_ptr<ITileBattleDataSource> source, int32_t roomId);
  void UpdateLatestChat();
  void RefreshLog(const Logs& logs);  // the newest line of the chronicle
  void RefreshMerit(int32_t most_strength);
  // Whether the war has yet to begin. Shows how long that takes.
  bool RefreshCountDownStart(int64_t startAt);

  void EndWar();  // closes the screen with its dialogs, but for an open chat

  // Both tell the player why he can't.
  bool CanAct();    // not while he only watches
  bool CanFight();  // nor before the war begins
  void Tell(const std::string& text);
  void OpenShop(const char* name, TileWarItems& items);
  void OpenLog(const Logs& logs, bool hide_tiles);
  void OpenForces(bool is_home);  // `is_home`: else he can't change them

  std::unique_ptr<ITileBattleDataSource> dataSource;
  int32_t battleId = 0;
  bool isCountDownStart = true;

 private:
  bool ended_ = false;
};
