/*
 * Times a piece of work by running it repeatedly, and builds the large player state that the
 * benchmarks feed to it. The timer reads a shared allocation counter around each run and keeps the
 * fastest time. The state comes from one default-seeded generator, which is drawn from in a fixed
 * order: heroes first, then equipment and its attributes, then counts and prices. The same hero
 * count therefore gives the same state on each run of a program, and adding or moving a draw
 * changes the values drawn after it.
 */
#pragma once

#include <algorithm>
#include <chrono>
#include <random>

#include "allocations.h"
#include "realm/models/activity.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/player.h"

using Clock = std::chrono::steady_clock;

struct Cost {
  // Starts above any real time, so the first std::min replaces it. Callers that keep their own
  // running minimum in a Cost rely on this too.
  double microseconds = 1e9;
  int64_t allocations = 0;
};

// The best of many runs: what the work itself takes.
template <class Work>
Cost Measure(int runs, Work&& work) {
  Cost best;
  for (int i = 0; i < runs; ++i) {
    // The counter is not reset, only compared with its earlier value, so whatever was counted
    // before this run does not matter.
    const int64_t before = allocations;
    const auto start = Clock::now();
    work();
    const double took = std::chrono::duration<double, std::micro>(Clock::now() - start).count();
    best.microseconds = std::min(best.microseconds, took);
    // Overwritten on each run, so the result is the count of the last run and need not belong to
    // the fastest one. Buffers that the work keeps between runs have grown by then and no longer
    // count.
    best.allocations = allocations - before;
  }
  return best;
}

// Somebody who has played for two years.
class LatePlayer {
 public:
  static realm::Player Make(int heroes) {
    LatePlayer maker;
    realm::Player player;
    // Heroes are drawn first and by id, so the first 10 are the same whether 10 or 1,000 are asked
    // for. Everything drawn after them depends on the count.
    for (int id = 1; id <= heroes; ++id) player.Heroes->Heroes_[id] = maker.Hero(id);
    for (int id = 1; id <= 400; ++id) {
      player.Inventory->Equips[id] = maker.Equip(id);
      player.Inventory->EquipAttributes[id] = maker.Attributes();
    }
    for (int id = 1; id <= 130; ++id) player.Inventory->Items[id] = maker.Below(5000);
    for (int id = 1; id <= 90; ++id) player.Inventory->Gems[id] = maker.Below(300);
    for (int id = 1; id <= 137; ++id) player.Inventory->Cards[id] = maker.Below(90);
    for (int id = 1; id <= 18; ++id) {
      player.Castle->Buildings[id] = {
          .Id = id, .Staff = {id, id + 20}, .Level = 15, .CurWorker = 90'000};
    }
    for (int id = 1; id <= 60; ++id)
      player.Castle->Campaign[id] = {.FightingIndex = 5, .Chest1 = 2};
    for (int id = 1; id <= 80; ++id) {
      player.Inbox->Inbox_[id] = {.Id = id,
                                  .CreateAt = 1'700'000'000 + id,
                                  .Title = "Phần thưởng",
                                  .Description = "Phần thưởng sự kiện trong tuần của chúa công",
                                  .Items = {{1, {.ItemType = 7, .Quantity = id}}}};
      player.Battle->CombatReports[id] = {.Id = id,
                                          .AttackerId = "player-10293",
                                          .AttackerName = "Trần Quốc",
                                          .IsWin = true,
                                          .CreateAt = 1'700'000'000 + id,
                                          .DefenderId = "player-2201",
                                          .DefenderName = "Lê Hoàn"};
      player.Communication->Friends[id] = {.Id = id,
                                           .UserId = "player-8812",
                                           .UserName = "Bạn cũ",
                                           .Warlord = 5,
                                           .Glory = 120'000,
                                           .Power = 88'000};
    }
    for (int id = 1; id <= 200; ++id) player.Activity->Researched[id] = 1;
    for (int id = 1; id <= 39; ++id)
      player.Activity->Events[id] = {id, 0, 0, 0, 0, 1'800'000'000, 1, 2};
    for (int id = 1; id <= 120; ++id) player.Price->Prices[id] = maker.Below(1000);
    // LeaderId runs from 1 to 7. These are also keys of Heroes_ as long as the caller asks for at
    // least 7 heroes.
    for (int role = 0; role < 7; ++role) {
      const realm::FormationTroop troop = {.LeaderId = role + 1,
                                           .SoldierType = 3,
                                           .SoldierLevel = 9,
                                           .DeployedSoldiers = 900,
                                           .AliveSoldier = 900,
                                           .Role = role};
      // The forces are listed by address because a braced list of the forces themselves would hold
      // copies, and the writes would be lost.
      for (auto* force : {&player.Battle->DefendForce1, &player.Battle->DefendForce2,
                          &player.Battle->PvpAtkForce1, &player.Battle->PvpAtkForce2}) {
        (*force)[role] = troop;
      }
    }
    player.Game->Cash = 1'000'000;
    // Both amounts are beyond 32 bits, so the state also exercises 64-bit numbers.
    player.Game->Resource = {.Gold = 5'000'000'000, .Food = 4'000'000'000};
    return player;
  }

 private:
  // Both bounds of the distribution are inclusive, so Below(90) gives 1 to 89 and never 0. The end
  // must be at least 2, or the range would be empty.
  int32_t Below(int32_t end) { return std::uniform_int_distribution<int32_t>(1, end - 1)(random_); }
  // Braced initializers are evaluated in the order written, so the order of these lines decides
  // which draw each attribute gets.
  realm::Attributes Attributes() {
    return {.Strength = Below(900),
            .Agility = Below(900),
            .Intelligence = Below(900),
            .Soldiers = Below(3000),
            .Heal = Below(300),
            .NeTranh = Below(300),
            .GiapChien = Below(300)};
  }
  realm::Equip Equip(int32_t id) {
    return {.Id = id,
            .EquipId = Below(90),
            .Gem1 = Below(90),
            .Gem2 = -1,
            .Quality = 5,
            .Star = 4,
            .Level = Below(60)};
  }
  realm::Hero Hero(int32_t id) {
    realm::Hero hero{.Id = id,
                     .Exp = Below(90'000'000),
                     .Level = Below(119),
                     .RebornCount = 3,
                     .Ability = {.Slot1 = 3, .Slot2 = 5},
                     .Strategy = {.Slot1 = 7, .Slot2 = 9},
                     .Power = Below(90'000),
                     .ActiveCompanions = {1, 4},
                     .Attributes = Attributes()};
    // All five places of a hero get the same Id, ten times the hero's own (70 for hero 7), while
    // their other drawn values differ.
    for (auto* place : {&hero.Helmet, &hero.Armor, &hero.Weapon, &hero.Riding, &hero.Boots}) {
      *place = Equip(id * 10);
    }
    for (auto* place :
         {&hero.HelmetAtt, &hero.ArmorAtt, &hero.WeaponAtt, &hero.RidingAtt, &hero.BootsAtt}) {
      *place = Attributes();
    }
    return hero;
  }

  // Left at the default seed, so that results of separate runs are measured on the same data.
  std::mt19937 random_;
};
