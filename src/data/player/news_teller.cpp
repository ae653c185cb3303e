/*
 * Turns changes of state into news. The constructor subscribes to the level, the jackpot and the
 * quest lines; each look compares the present state with what is remembered and tells the
 * difference, unless telling is paused.
 */
#include "data/player/news_teller.h"

#include "data/player/news.h"
#include "data/player/player_model.h"
#include "models/activity.h"
#include "models/player.h"
#include "models/quests.h"

using models::Activity;

namespace {

constexpr const models::QuestLine& (Activity::* kQuestLines[])() const = {
    &Activity::QuestTutor, &Activity::QuestMain, &Activity::QuestDaily,
    &Activity::QuestAchievement};

}  // namespace

NewsTeller::NewsTeller(PlayerModel& player) : player_(player) {
  Watch(player.Game(), &NewsTeller::SeeLevel);
  Watch(player.Activity().Jackpot(), &NewsTeller::SeeGreatPrize);
  for (const auto line : kQuestLines) {
    Watch((player.Activity().*line)().ActiveGroups(), &NewsTeller::SeeQuests);
  }
}

void NewsTeller::Watch(const SyncClientObject& part, void (NewsTeller::*look)()) {
  // No owner is given: the listeners stay with the player's own tracker.
  player_.SubscribeTrackingListener(part, nullptr,
                                    [this, look](const auto&, const auto&) { (this->*look)(); });
}

void NewsTeller::Begin() {
  Pause();
  quests_.clear();
  // Runs while telling_ is still false, so quests already done are remembered in silence.
  SeeQuests();
  telling_ = true;
}

void NewsTeller::SeeLevel() {
  const int32_t level = player_.Game().Level();
  // Stored during a pause too, so that Begin needs no reset. A jump from 10 to 13 is told once, as
  // 13.
  const int32_t before = std::exchange(level_, level);
  if (telling_ && level > before) news::level_reached(level);
}

// A quest may lose its progress again, and is told of once for all that until the next login.
void NewsTeller::SeeQuests() {
  for (const auto line : kQuestLines) {
    for (const auto& [group, quest] : (player_.Activity().*line)().ActiveGroups()) {
      const bool done = quest.Done() >= quest.Need();
      // The insert stands before telling_ on purpose: the other way round, a pause would remember
      // nothing.
      if (done && quests_.insert(quest.QuestId()).second && telling_) {
        news::questDone(quest.QuestId());
      }
    }
  }
}

// Somebody has got it when it falls.
void NewsTeller::SeeGreatPrize() {
  const int32_t cash = player_.Activity().Jackpot().CurCashReward();
  const int32_t before = std::exchange(great_prize_, cash);
  // From 5000 to 100 tells 5000. A fall to 0 tells nothing.
  if (telling_ && cash >= 1 && cash < before) news::great_prize_won(before);
}
