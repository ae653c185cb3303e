/*
 * Builds lookups from the game's tables ahead of time. Init fills a local set and then moves it
 * over the shared `indexes`; the getters read that and hand out references into it, or an empty
 * value for an unknown key. Init has to run before them, and such references must not be kept
 * across another run. Heroes are found by kingdom and sub id, so companions and materials resolve
 * to heroes of the same kingdom.
 */
#include "data/rules/indexes.h"

#include <algorithm>
#include <map>

#include "data/rules/heroes.h"
#include "platform/core/log.h"
#include "tables/guild.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace DataHelper {
namespace {

constexpr int32_t kGuildResearchTypes = 18;
constexpr int32_t kKingdoms = 5;

struct Indexes {
  // Row 0 belongs to no type and stays all zero; FindLMRExpTree returns it for unknown types.
  std::array<std::array<int32_t, kGuildResearchLevels>, kGuildResearchTypes + 1> research_exp{};
  std::array<std::array<int32_t, kGuildResearchLevels>, kGuildResearchTypes + 1> research_id{};
  std::map<std::pair<int32_t, int32_t>, Ids> heroes_by_sub_id;  // kingdom, sub id
  // By hero id. Each inner list is the bond's id followed by heroes: {7, 12, 15} is bond 7 with
  // heroes 12 and 15.
  std::map<int32_t, std::vector<Ids>> companions;
  std::map<int32_t, Ids> materials;
  std::vector<ValueRange> exp_ranges;
  std::vector<const tables::WarlordTitleInfo*> titles;
};

Indexes indexes;

void FillGuildResearch(Indexes& built) {
  for (const auto& row : tables::LMResearchInfo::mapInfo) {
    // Checked before the casts below, since these numbers index fixed arrays.
    if (row.Type < 1 || row.Type > kGuildResearchTypes || row.Level < 0 ||
        row.Level >= kGuildResearchLevels) {
      logging::Warning("Tables", "LMResearchInfo {} has no place in the tree", row.id);
      continue;
    }
    const auto type = static_cast<size_t>(row.Type), level = static_cast<size_t>(row.Level);
    built.research_exp[type][level] = row.TotalExp;
    built.research_id[type][level] = row.id;
  }
}

// The first of a sub id in a kingdom; 0 and a line in the log when it has none.
int32_t FirstHero(const Indexes& built, int32_t kingdom, int32_t sub_id, const char* use) {
  const auto found = built.heroes_by_sub_id.find({kingdom, sub_id});
  if (found != built.heroes_by_sub_id.end()) return found->second.front();
  logging::Warning("Tables", "{}: kingdom {} has no hero {}", use, kingdom, sub_id);
  return 0;
}

// A first pass registers the heroes and a second resolves bonds and materials, because these may
// name a hero who stands later in the table.
void FillHeroes(Indexes& built) {
  std::vector<const tables::HeroInfo*> heroes;
  for (const auto& hero : tables::HeroInfo::mapInfo) {
    if (hero.SubID == 0) continue;
    if (hero.Kingdom < 1 || hero.Kingdom > kKingdoms) {
      logging::Warning("Tables", "HeroInfo {} is of no known kingdom", hero.id);
      continue;
    }
    heroes.push_back(&hero);
    built.heroes_by_sub_id[{hero.Kingdom, hero.SubID}].push_back(hero.id);
  }
  std::map<int32_t, std::vector<const tables::CompanionInfo*>> bonds;  // by sub id
  for (const auto& bond : tables::CompanionInfo::mapInfo) bonds[bond.Hero].push_back(&bond);

  for (const tables::HeroInfo* hero : heroes) {
    if (const auto own = bonds.find(hero->SubID); own != bonds.end()) {
      for (const tables::CompanionInfo* bond : own->second) {
        Ids ids;
        for (const int32_t sub_id : bond->RequireHeroes) {
          const int32_t id = FirstHero(built, hero->Kingdom, sub_id, "CompanionInfo");
          if (id != 0) ids.push_back(id);
        }
        // Tested before the bond's id goes in front, as the list would not be empty afterwards. A
        // bond that loses some of its heroes stays with the others.
        if (ids.empty()) continue;
        ids.insert(ids.begin(), bond->id);
        built.companions[hero->id].push_back(std::move(ids));
      }
    }
    const auto* person = tables::HeroSubIDInfo::mapInfo.Find(hero->SubID);
    if (person == nullptr) continue;
    Ids materials;
    for (const int32_t sub_id : person->MaterialID) {
      const int32_t id = FirstHero(built, hero->Kingdom, sub_id, "HeroSubIDInfo");
      if (id != 0) materials.push_back(id);
    }
    if (!materials.empty()) built.materials[hero->id] = std::move(materials);
  }
}

// A level ends where the next starts: starts of 100 and 250 for levels 2 and 3 give {1, 0, 100}
// and {2, 100, 250}. The highest level gets no range; HeroLevelFromExp falls back to it.
void FillLevels(Indexes& built) {
  int64_t lower = 0;
  for (int32_t level = 2; level <= kHighestHeroLevel; ++level) {
    const auto* row = tables::HeroExpInfo::mapInfo.Find(level);
    // Bounds are chained from row to row, so the list ends at a gap.
    if (row == nullptr) break;
    built.exp_ranges.push_back({level - 1, lower, row->Exp});
    lower = row->Exp;
  }
  // These point into the table, whose rows must stay in place while the list is used.
  for (const auto& title : tables::WarlordTitleInfo::mapInfo) built.titles.push_back(&title);
  // GloryLevel relies on this falling order.
  std::sort(built.titles.begin(), built.titles.end(),
            [](const auto* a, const auto* b) { return a->NeedGlory > b->NeedGlory; });
}

template <class Map, class Key>
const typename Map::mapped_type& FindOrEmpty(const Map& map, const Key& key) {
  // Static, so that the returned reference outlives the call.
  static const typename Map::mapped_type empty;
  const auto found = map.find(key);
  return found == map.end() ? empty : found->second;
}

bool IsResearchType(int32_t type) {
  return type >= 1 && type <= kGuildResearchTypes;
}

}  // namespace

void Init() {
  Indexes built;
  FillGuildResearch(built);
  FillHeroes(built);
  FillLevels(built);
  indexes = std::move(built);
}

const std::array<int32_t, kGuildResearchLevels>& FindLMRExpTree(int32_t lmResearchType) {
  return indexes
      .research_exp[IsResearchType(lmResearchType) ? static_cast<size_t>(lmResearchType) : 0];
}

// Also 0 for a valid type and level that the table has no row for.
int32_t FindLMRId(int32_t lmResearchType, int32_t level) {
  if (!IsResearchType(lmResearchType) || level < 0 || level >= kGuildResearchLevels) return 0;
  return indexes.research_id[static_cast<size_t>(lmResearchType)][static_cast<size_t>(level)];
}

const Ids& GetHeroesBySubId(int32_t kingdomId, int32_t subId) {
  return FindOrEmpty(indexes.heroes_by_sub_id, std::pair(kingdomId, subId));
}
// Takes the first hero in table order. Where the kingdom has none but the sub id is that of some
// kingdom's leader, the leader of the kingdom asked for stands in; otherwise 0.
int32_t HeroOnCard(int32_t kingdomId, int32_t subId) {
  const Ids& heroes = GetHeroesBySubId(kingdomId, subId);
  if (!heroes.empty()) return heroes.front();
  const bool founder = std::ranges::any_of(tables::KingdomInfo::mapInfo, [subId](const auto& land) {
    return tables::HeroInfo::mapInfo.OrUnknown(land.Leader).SubID == subId;
  });
  return founder ? tables::KingdomInfo::mapInfo.OrUnknown(kingdomId).Leader : 0;
}
const std::vector<Ids>& GetHeroCompanionInfo(int32_t heroId) {
  return FindOrEmpty(indexes.companions, heroId);
}
const Ids& GetHeroMaterials(int32_t heroId) {
  return FindOrEmpty(indexes.materials, heroId);
}
const std::vector<ValueRange>& HeroExpRanges() {
  return indexes.exp_ranges;
}
const std::vector<const tables::WarlordTitleInfo*>& WarlordTitlesByGlory() {
  return indexes.titles;
}

}  // namespace DataHelper
