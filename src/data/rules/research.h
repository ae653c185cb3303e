#pragma once

#include <cstdint>
#include <vector>

#include "data/player/player.h"

// What the player has studied, and what he studies.
namespace research {

bool IsReseached(int32_t researchId, const PlayerState& player = Player());
// Its end; 0 when it does not run.
int64_t ResearchingTime(int32_t researchId, const PlayerState& player = Player());
inline bool IsResearching(int32_t researchId, const PlayerState& player = Player()) {
  return ResearchingTime(researchId, player) > 0;
}
void FillResearchingIds(std::vector<int32_t>& researchingIds, const PlayerState& player = Player());
int32_t AvailableResearchSlot(const PlayerState& player = Player());

// By its place in ResearchPosInfo.
int32_t ResearchingId(int32_t posId, const PlayerState& player = Player());
int32_t ResearchLevel(int32_t pos, const PlayerState& player = Player());  // -1: locked

// The places that open something; 0: none does.
int32_t TeachesSoldiers(int32_t type);
int32_t OpensFeature(int32_t feature);
int32_t OpensTitle(int32_t title);

int32_t GetReserchEffect(int32_t effectId, const PlayerState& player = Player());

}  // namespace research
