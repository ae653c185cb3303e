/*
 * Answers each notice from the player state passed in and keeps nothing between calls. The mail
 * check goes through two inboxes, and a new gift in either is enough.
 */
#include "data/rules/notices.h"

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/offers.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/mail.h"
#include "models/player.h"

namespace notices {

bool IsNotifyMailBox(const PlayerState& player) {
  return DataHelper::InboxGotNewGift(player.Msg().Inbox()) ||
         DataHelper::InboxGotNewGift(player.Inbox().Inbox_());
}

bool IsNotifyCampaignReward(const PlayerState& player) {
  constexpr size_t kFirst = models::CampaignPack::KEY_CHEST_1,
                   kLast = models::CampaignPack::KEY_CHEST_5;
  for (const auto& [castle, pack] : player.Castle().Campaign()) {
    // Only the value 1 raises the notice; the size check ends the loop early for a pack too short
    // to hold all five chests.
    for (size_t chest = kFirst; chest <= kLast && chest < pack.size(); ++chest) {
      if (pack[chest] == 1) return true;
    }
  }
  return false;
}

bool IsNotifyFriends(const PlayerState& player) {
  return !player.Communication().Requests().empty();
}

bool IsNotifyRecruitSoldiers(const PlayerState& player) {
  const auto& levels = player.Battle().SoldierLevel();
  const auto& busy = player.Castle().RecruitSoldierTime();
  bool any = false;
  for (size_t type = 2; type <= 6 && type < levels.size(); ++type) {
    if (levels[type] == 0) continue;
    // One type still recruiting is enough for a no, even when others are free. Types at level 0
    // don't count, and if all are at 0 the answer is no.
    if (type < busy.size() && busy[type] > ServerNow()) return false;
    any = true;
  }
  return any;
}

}  // namespace notices
