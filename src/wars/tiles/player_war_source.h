/*
 * Answers what screens ask about the player in a guild war by reading one TileBattle, which the
 * derived class supplies through State(). Nothing but the player is kept here, so each call asks
 * State() anew. The requests to the server stay abstract, and a war's own class has to add them.
 */
#pragma once

#include "data/player/player.h"
#include "models/battle.h"
#include "models/heroes.h"
#include "models/tile_war.h"
#include "wars/tiles/data_sources.h"

// What both guild wars answer alike from the player's own state in them.
class PlayerWarSource : public ITileBattleDataSource {
 public:
  // The shop watches this object to learn when it has to refresh.
  const SyncClientObject& Own() const override { return State(); }
  int32_t TeamId() const override { return State().Team(); }
  bool ViewOnly() const override { return State().ViewOnly(); }
  int32_t CongHuan() const override { return OfFighter(State().CongHuan()); }
  int32_t Strong() const override { return OfFighter(State().Strong()); }
  int32_t MaxStrong() const override { return OfFighter(State().MaxStrong()); }
  int32_t PeakCongHuan() const override { return OfFighter(State().PeakCongHuan()); }
  int32_t Position() const override { return State().Position(); }
  int32_t Title() const override { return State().Title(); }
  int32_t LastAction() const override { return State().LastAction(); }
  int64_t LockTo() const override { return State().LockTo(); }
  int64_t DiedAt() const override { return State().DiedAt(); }

  const DataHelper::Force& WarForce() const override { return State().ForceInCombat(); }
  // The list is returned by value, so the caller may sort or shorten it without touching the war's
  // state.
  std::vector<Shared<const models::Hero>> WarHeroes() const override {
    return State().Heroes().Values();
  }
  int32_t Power() const override { return State().Power(); }

  const SyncMapPrimitive& ResBoughtItems() const override { return State().BoughtItems(); }
  const SyncMapPrimitive& CashBoughtItems() const override { return State().BoughtItemsWithCash(); }
  const SyncMapPrimitive& DelayItems() const override { return State().UseItemsDelay(); }
  const SyncMapPrimitive& Items() const override { return State().Items(); }

  GameAssets::Sprite GetTeamAIcon(const models::TileMap& battleData) const override {
    // Without an icon of its own, side A gets kingdom 1 and side B kingdom 4, so the two fall back
    // to different ones.
    return GameAssets::GetKingdomIcon(battleData.TeamAIcon() > 0 ? battleData.TeamAIcon() : 1);
  }
  GameAssets::Sprite GetTeamBIcon(const models::TileMap& battleData) const override {
    return GameAssets::GetKingdomIcon(battleData.TeamBIcon() > 0 ? battleData.TeamBIcon() : 4);
  }

 protected:
  explicit PlayerWarSource(PlayerModel& player) : player_(player) {}
  // The object has to outlast the call, because Own() and the item maps hand on references to it
  // or from it.
  virtual const models::TileBattle& State() const = 0;

  PlayerModel& player_;

 private:
  // Asks the virtual ViewOnly(), so a war that overrides it changes merit and strength too.
  int32_t OfFighter(int32_t number) const { return ViewOnly() ? 0 : number; }
};
