/*
 * Fills one kind of cell for three lists of rewards: two sorts of goals by number of draws, and
 * bands of the ranking. The index given is the key of the table row that holds the threshold or
 * the ranks, while the gift comes from the caller, who must pair the two correctly.
 */
#include "events/chieuhien/chieu_hien_reward_cell.h"

#include <algorithm>

#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/events.h"
#include "texts/events.h"

UI_BIND(ChieuHienRewardCell, InfoText, Gifts, CheckDone)

void ChieuHienRewardCell::ShowGoal(int index, int32_t numFinished, const models::Gift& gift) {
  const int32_t needed = tables::ChieuHienGoalRewardInfo::mapInfo.OrUnknown(index).NumOfExec;
  const bool reached = numFinished >= needed;
  // Once the goal is reached the needed number stands in both places, so 12 draws for a goal of 10
  // read as 10 of 10.
  InfoText->SetText(reached ? texts::GoalReached(needed, needed)
                            : texts::GoalProgress(numFinished, needed));
  // The tick is optional, as not every template has one; without this test such a cell would fail
  // here.
  if (CheckDone) CheckDone->SetActive(reached);
  Gifts->Show(gift);
}

void ChieuHienRewardCell::ShowAHHTGoal(int index, int32_t numFinished, const models::Gift& gift) {
  const int32_t needed = tables::AnhHungHoiTuGoalRewardInfo::mapInfo.OrUnknown(index).NumOfExec;
  // Here a single text serves both cases, with progress capped at the goal, while the tick still
  // compares the uncapped number.
  InfoText->SetText(texts::GoalProgress(std::min(numFinished, needed), needed));
  if (CheckDone) CheckDone->SetActive(numFinished >= needed);
  Gifts->Show(gift);
}

void ChieuHienRewardCell::ShowTop(int index, const models::Gift& gift) {
  const tables::ChieuHienTopRewardInfo& tier =
      tables::ChieuHienTopRewardInfo::mapInfo.OrUnknown(index);
  // A band of a single rank shows one number, such as "1"; a wider one shows both ends, such as
  // "4-10".
  InfoText->SetText(texts::RankBand(tier.RankMin == tier.RankMax
                                        ? text::Format("{0}", tier.RankMin)
                                        : text::Format("{0}-{1}", tier.RankMin, tier.RankMax)));
  Gifts->Show(gift);
}
