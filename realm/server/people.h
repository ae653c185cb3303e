#pragma once

#include <optional>
#include <string_view>

#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/tables/row.h"
#include "data/texts.h"
#include "realm/server/realm.h"
#include "tables/forward.h"

// What rules need to know of a person, and what he gets and pays.
namespace realm {

struct Attributes;
struct Gift;
struct Hero;
struct LMResearchType;
struct QuestLine;
struct Troop;

// These refuse, and say what is missing and how to come by it: a name that is too short, too long
// or taken, a lord of a lower rank, an army in which nobody leads soldiers.
void RequireName(const Realm& realm, const std::string& name);
void RequireRank(const Game& game, int32_t level);
void RequireArmy(const std::map<int32_t, Troop>& army);

Hero MakeHero(int32_t id, int32_t level, int32_t loyal = 100, int32_t reborn = 0);
void LearnAbilities(Hero& hero);  // fills the places that his level has opened
int32_t PowerOf(const Attributes& of_hero);
Hero& HeroOf(Player& player, int32_t id);   // refuses when he is not there
int32_t NextEquipId(const Player& player);  // one that no piece of his has

std::string Plain(std::string_view name);  // without tags, for a sentence
void OpenQuest(const Player& player, QuestLine& line, int32_t quest, int32_t done = 0);

// Adds a reward tuple of the tables to a gift, and hands a gift over.
void Fill(Gift& gift, std::span<const int32_t> reward, int32_t times = 1);
// What a table promises, so many times. Its cards name a person; whose card that is depends on the
// player's kingdom.
Gift Promised(const Player& player, const tables::IntLists& rewards, int32_t count = 1);
void Give(Player& player, const Gift& gift);

// A resource by its id in ResourceTypeInfo, wherever it is kept; none when it is kept nowhere.
int64_t* Stock(Player& player, int32_t resource);
// These refuse when there isn't enough, and say what is missing.
using Shelf = std::map<int32_t, int32_t> Inventory::*;  // of items, gems or cards
void Take(Player& player, Shelf shelf, int32_t id, int32_t count);
void Pay(Player& player, int32_t resource, int64_t amount);
void PayCoins(int32_t& purse, int32_t coin, int64_t amount);
void PayCash(Player& player, int64_t cash);
void PayTurns(Player& player, int64_t turns, int64_t now);

int64_t NextMidnight(int64_t now);

std::map<int32_t, LMResearchType>& GuildStudies();  // what researches give the members, by guild

// What the tables call things.
GameAssets::TextMap& Names();
std::string NameOf(int32_t text);

}  // namespace realm
