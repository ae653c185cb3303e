#pragma once

#include <memory>
#include <string>
#include <utility>

#include "battle/formation/setup_activity_formation_ui.h"
#include "social/chat_ui.h"
#include "wars/tiles/data_sources.h"
#include "wars/tiles/log_line.h"

// The screen of a running war. The dialogs that it opens ask it; what both wars answer alike comes
// from the player's own part in the war.
class TileWarScreen : public UIController,
                      public ITileBattleNotifyMsgDataSource,
                      public ITileBattleLogDataSource,
                      public ITileBattleShopDataSource,
                      public ITileBattleLogsDataSource,
                      public ISetupActivityFormationDataSource {
 public:
  size_t PopBattleNotifyMsg(std::string& msg) override {
    return dataSource->PopBattleNotifyMsg(msg);
  }
  const SyncMapPrimitive& ResBoughtItems() const override { return dataSource->ResBoughtItems(); }
  const SyncMapPrimitive& CashBoughtItems() const override { return dataSource->CashBoughtItems(); }
  int32_t CongHuan() const override { return dataSource->CongHuan(); }
  void BuyItem(int32_t shopId, int32_t quantity, int32_t cash, OnBought onResponse) override {
    dataSource->BuyItem(shopId, quantity, cash, std::move(onResponse));
  }
  void PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) override {
    dataSource->PullScript(scriptId, roomId, std::move(onResponse));
  }

  // The army that fights. Only its places can be changed now.
  bool IsAllowChangeSoldiers() override { return false; }
  bool IsAllowChangeHero() override { return false; }
  int32_t Power() override { return dataSource->Power(); }
  const DataHelper::Force& GetForcesData() override { return dataSource->WarForce(); }
  battle::Heroes GetListHeroes() override { return dataSource->WarHeroes(); }

 protected:
  // The newest line of the chronicle; nothing while it is empty.
  void ShowNewest(TileBattleLogText& shown, const SyncMapObject<models::TileBattleLog>& logs);
  // What was said last, in one line.
  static void ShowLatestChat(ChatLine& shown);

  std::unique_ptr<ITileBattleDataSource> dataSource;
};
