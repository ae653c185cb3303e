#pragma once

#include <array>
#include <cstdint>
#include <vector>

namespace tables {
struct WarlordTitleInfo;
}

// What is worked out of the tables once they are loaded, and again when new content has come.
namespace DataHelper {

void Init();

// The guild's researches by type (1 to 18) and level (0 to 15): total experience, and row. Zeros
// for what is not there.
inline constexpr int32_t kGuildResearchLevels = 16;
const std::array<int32_t, kGuildResearchLevels>& FindLMRExpTree(int32_t lmResearchType);
int32_t FindLMRId(int32_t lmResearchType, int32_t level);

// One person stands in several kingdoms under one sub id.
using Ids = std::vector<int32_t>;
const Ids& GetHeroesBySubId(int32_t kingdomId, int32_t subId);
// Whose card a reward brings; 0 when the kingdom doesn't know him. A founder's is the own
// founder's.
int32_t HeroOnCard(int32_t kingdomId, int32_t subId);
// Each bond: the companion's row, then the heroes that it takes. Empty without any.
const std::vector<Ids>& GetHeroCompanionInfo(int32_t heroId);
// The heroes that are spent to summon this one; empty when none are.
const Ids& GetHeroMaterials(int32_t heroId);

struct ValueRange {
  int32_t Id;
  int64_t Lower, Upper;  // both included
};
const std::vector<ValueRange>& HeroExpRanges();
const std::vector<const tables::WarlordTitleInfo*>& WarlordTitlesByGlory();  // the highest first

// Where a failed enchantment of a seal costs nothing. 15 is no such level.
inline constexpr std::array<int32_t, 6> sSealSafeLevels = {0, 5, 10, 20, 25, 30};

}  // namespace DataHelper
