/*
 * Fills the result page of a tournament: three winners with their prizes, then the coins the
 * player has earned by voting and by fighting. Two winners are looked up by id among the warriors
 * handed in, while the voter's data comes with the session itself.
 */
#include "wars/arena/arena_tab_result.h"

#include "data/rules/resources.h"
#include "data/sprites.h"
#include "models/arena.h"
#include "platform/core/object.h"
#include "platform/text/format.h"

UI_BIND(ArenaWinWarrior, None, objContent, LeaderImage, LeaderName, LeaderId, Reward)
UI_BIND(ArenaTabResult, champion, luckyWarrior, luckyVoter, rewardVote, rewardWarrior)

void ArenaWinWarrior::Show(const models::Warrior* warrior, int32_t rewardCoin) {
  // Exactly one of the two parts is visible, and without a warrior nothing below is touched.
  None->SetActive(warrior == nullptr);
  objContent->SetActive(warrior != nullptr);
  if (warrior == nullptr) return;
  LeaderImage->SetSprite(GameAssets::GetHeroAvatar(warrior->Warlord()));
  LeaderName->SetText(warrior->UserName());
  LeaderId->SetText(text::Format("({0})", warrior->UserId()));
  Reward->ShowResource(resource::kArenaCoins, rewardCoin);
}

void ArenaTabResult::Show(const models::ArenaSession& arenaSession,
                          const ArenaWarriors& listWarriors, const models::Arena& arenaData) {
  // An id that isn't in the list gives null, which Show turns into the empty view. The pointer
  // stays owned by listWarriors and is used only during this call.
  const auto warrior = [&](const std::string& id) {
    const auto found = listWarriors.find(id);
    return found == listWarriors.end() ? nullptr : found->second.Get();
  };
  champion->Show(warrior(arenaSession.Champion()), arenaSession.CoinOfChampion());
  luckyWarrior->Show(warrior(arenaSession.LuckyWarrior()), arenaSession.CoinOfLuckyWarrior());
  // An empty id means there is no such winner, so the voter's info isn't read at all.
  luckyVoter->Show(arenaSession.LuckyVoter().empty() ? nullptr : &arenaSession.LuckyVoterInfo(),
                   arenaSession.CoinOfLuckyVoter());
  rewardVote->ShowResource(resource::kArenaCoins, arenaData.DailyCoinFromVote());
  rewardWarrior->ShowResource(resource::kArenaCoins, arenaData.DailyCoinFromFighting());
}
