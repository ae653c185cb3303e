/*
 * Tells which researches are finished, running or open, from two collections in the player's
 * activity: the finished ids, and the end times of those begun. A position in the table holds a
 * row of studies, one for each level, and the level reached is read from the last study that is
 * finished or running. Being finished outweighs any end time that is still listed. The reverse
 * lookups search the table for the position whose study has a given effect.
 */
#include "data/rules/research.h"

#include <algorithm>
#include <optional>

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "models/activity.h"
#include "models/player.h"
#include "tables/rules.h"

namespace research {
namespace {

// The level that a place of research has reached; none before the first one is begun.
std::optional<int32_t> BegunLevel(const PlayerState& player, int32_t pos) {
  const auto* place = tables::ResearchPosInfo::mapInfo.Find(pos);
  if (place == nullptr) return std::nullopt;
  // Goes from the highest level down, so the first hit decides. With three studies, the second
  // finished and the third running, the third is met first and gives 2, the level already held; a
  // finished third gives 3.
  for (size_t k = place->Child.size(); k-- > 0;) {
    if (IsReseached(place->Child[k], player)) return static_cast<int32_t>(k) + 1;
    if (IsResearching(place->Child[k], player)) return static_cast<int32_t>(k);
  }
  return std::nullopt;
}

// One of whose studies has this effect on a subject.
int32_t PlaceThat(int32_t effect, int32_t subject) {
  const auto does = [=](int32_t study) {
    const auto* info = tables::ResearchInfo::mapInfo.Find(study);
    // Effect starts with the kind of effect and then its subject; the size is checked before
    // either is read.
    return info != nullptr && info->Effect.size() > 1 && info->Effect[0] == effect &&
           info->Effect[1] == subject;
  };
  for (const tables::ResearchPosInfo& place : tables::ResearchPosInfo::mapInfo) {
    if (std::ranges::any_of(place.Child, does)) return place.id;
  }
  return 0;
}

}  // namespace

bool IsReseached(int32_t researchId, const PlayerState& player) {
  return player.Activity().Researched().ContainsKey(researchId);
}

int64_t ResearchingTime(int32_t researchId, const PlayerState& player) {
  if (IsReseached(researchId, player)) return 0;
  // The wire has 32 bits; as an unsigned number they last until 2106.
  const int64_t end = static_cast<uint32_t>(player.Activity().Researching().ValueOr(researchId, 0));
  // A research still counts as running in the very second it ends. Once that has passed the result
  // is 0, even if the id isn't among the finished ones yet.
  return end < ServerNow() ? 0 : end;
}

void FillResearchingIds(std::vector<int32_t>& researchingIds, const PlayerState& player) {
  for (const auto& [id, end] : player.Activity().Researching()) {
    if (IsResearching(id, player)) researchingIds.push_back(id);
  }
}

int32_t AvailableResearchSlot(const PlayerState& player) {
  int32_t free = std::max(player.Activity().ResearchSlotNum(), 0);
  for (const auto& [id, end] : player.Activity().Researching()) {
    // An entry holds its slot until the research is listed as finished, even when its end time has
    // passed. That is why this doesn't ask IsResearching.
    if (end != 0 && !IsReseached(id, player)) --free;
  }
  return free;
}

int32_t ResearchingId(int32_t posId, const PlayerState& player) {
  const auto* place = tables::ResearchPosInfo::mapInfo.Find(posId);
  if (place == nullptr) return 0;
  for (const int32_t research : place->Child) {
    if (IsResearching(research, player)) return research;
  }
  return 0;
}

int32_t ResearchLevel(int32_t pos, const PlayerState& player) {
  constexpr int32_t kLocked = -1;
  const auto* place = tables::ResearchPosInfo::mapInfo.Find(pos);
  if (place == nullptr) return kLocked;
  // What has been begun comes before the conditions: such a position is never reported as locked.
  // Its level may be 0 while the first study runs, the same value as for an open position not
  // begun.
  if (const auto level = BegunLevel(player, pos)) return *level;

  const auto* first =
      place->Child.empty() ? nullptr : tables::ResearchInfo::mapInfo.Find(place->Child[0]);
  if (first != nullptr && first->RequireOtherResearch > 0 &&
      !IsReseached(first->RequireOtherResearch, player)) {
    return kLocked;
  }
  const auto& others = place->NeedAtleastOne;
  // One of the listed positions is enough, but it must have reached level 1; a first study that is
  // still running gives 0 and doesn't open this one.
  const bool open = others.empty() || std::any_of(others.begin(), others.end(), [&](int32_t other) {
                      return BegunLevel(player, other).value_or(0) > 0;
                    });
  return open ? 0 : kLocked;
}

int32_t TeachesSoldiers(int32_t type) {
  constexpr int32_t kSoldierLevel = 3;
  return PlaceThat(kSoldierLevel, type);
}

int32_t OpensFeature(int32_t feature) {
  constexpr int32_t kFeature = 4;
  return PlaceThat(kFeature, feature);
}

int32_t OpensTitle(int32_t title) {
  constexpr int32_t kTitle = 21;
  return PlaceThat(kTitle, title);
}

int32_t GetReserchEffect(int32_t effectId, const PlayerState& player) {
  return player.Game().ResearchEffects().ValueOr(effectId, 0);
}

}  // namespace research
