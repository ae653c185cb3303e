#pragma once

#include <cstdint>
#include <vector>

#include "data/player/player.h"

// What the player has studied, and what he studies.
namespace research {

bool IsReseached(int32_t researchId, const PlayerState& player = Player());
// When a research ends; 0 when it doesn't run.
int64_t ResearchingTime(int32_t researchId, const PlayerState& player = Player());
inline bool IsResearching(int32_t researchId, const PlayerState& player = Player()) {
  return ResearchingTime(researchId, player) > 0;
}
void FillResearchingIds(std::vector<int32_t>& researchingIds, const PlayerState& player = Player());
int32_t AvailableResearchSlot(const PlayerState& player = Player());

// The research that runs at a position of ResearchPosInfo; 0: none does.
int32_t ResearchingId(int32_t posId, const PlayerState& player = Player());
int32_t ResearchLevel(int32_t pos, const PlayerState& player = Player());  // -1: locked

// The position that opens these soldiers, this feature or this title; 0: none does.
int32_t TeachesSoldiers(int32_t type);
int32_t OpensFeature(int32_t feature);
int32_t OpensTitle(int32_t title);

int32_t GetReserchEffect(int32_t effectId, const PlayerState& player = Player());

}  // namespace research
