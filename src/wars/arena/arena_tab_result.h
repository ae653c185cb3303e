#pragma once

#include <map>
#include <string>

#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "models/forward/arena.h"
#include "protocol/sync/sync_object.h"

using ArenaWarriors = std::map<std::string, Shared<const models::Warrior>, std::less<>>;

// Somebody who has won a prize, and the prize.
class ArenaWinWarrior : public Component {
 public:
  void Show(const models::Warrior* warrior, int32_t rewardCoin);

  Ref<Object> None, objContent;
  Ref<ui::Image> LeaderImage;
  Ref<ui::Label> LeaderName, LeaderId;
  Ref<ItemView> Reward;
};

// How the tournament has ended, and what the player earned by it.
class ArenaTabResult : public UIGroup {
 public:
  void Show(const models::ArenaSession& arenaSession, const ArenaWarriors& listWarriors,
            const models::Arena& arenaData);

  Ref<ArenaWinWarrior> champion, luckyWarrior, luckyVoter;
  Ref<ItemView> rewardVote, rewardWarrior;
};
