/*
 * Holds the gathering's other pages: rewards with the chest, errands that earn invitations, and
 * the coin shop, plus the dialog that opens chests. The lists are bound once in OnCreated and
 * filled in Refresh, where a row's number is also its key in the matching table. Page and dialog
 * work out the state of the chest from the same two numbers, the draws that count for it and the
 * milestone.
 */
#include "events/chieuhien/chieu_hien_tabs.h"

#include <algorithm>

#include "calls/events.h"
#include "data/player/player.h"
#include "data/rules/events.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "events/chieuhien/gathering.h"
#include "events/festival_parts.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "messages/common.h"
#include "messages/events.h"
#include "models/activity.h"
#include "models/boss.h"
#include "models/events.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/events.h"
#include "texts/events.h"

UI_BIND(ChieuHienTabReward, m_tableViewGoal, m_tableViewTop, m_cellTemplateGoal, m_cellTemplateTop,
        milestoneChestBar, milestoneText, buttonMilestoneChest, chestLight, OpenMilestoneChest)
UI_BIND(ChieuHienRewardBonusUI, itemSample, btnConfirm, messageText, full, Confirm, Close)
UI_BIND(ChieuHienActionCell, sign, ActionText, Reward)
UI_BIND(ChieuHienTabCard, timer, itemCard, m_tableView, m_cellTemplate)
UI_BIND(ChieuHienTabShop, shop)

// --- Rewards ---

void ChieuHienTabReward::OnCreated() {
  goals_.Bind(*m_tableViewGoal, *m_cellTemplateGoal,
              [](ChieuHienRewardCell& cell, const Gift& gift, int row) {
                // The number of draws is read when a cell is drawn, not when the list is bound, so
                // redrawn cells show the present count.
                cell.ShowGoal(row, gathering::Event().NumOfDidChieuHien(), *gift);
              });
  tiers_.Bind(
      *m_tableViewTop, *m_cellTemplateTop,
      [](ChieuHienRewardCell& cell, const Gift& gift, int row) { cell.ShowTop(row, *gift); });
  goals_.roomiest = tiers_.roomiest = 120;  // in line with each other
}

void ChieuHienTabReward::Refresh() {
  const models::ChieuHienSession& session = gathering::Session();
  const int32_t draws = gathering::CallsForChest(), needed = session.ChestMilestone();
  milestoneText->SetText(text::Format("{0}/{1}", draws, needed));
  // At least 1, because it divides below and a milestone of 0 would stop the program.
  const int32_t each = std::max(1, needed);  // the bar is of the chest that fills now
  // The text shows all draws, the bar just the remainder. With 37 draws and a milestone of 10 the
  // text is "37/10" and the bar stands at 0.7; with 30 it is empty although three chests are full.
  milestoneChestBar->SetValue(static_cast<float>(draws % each) / static_cast<float>(each));
  buttonMilestoneChest->SetEnableButton(gathering::CanOpenChest());
  chestLight->SetActive(gathering::CanOpenChest());
  // ForRowsOf fits the session's gifts to the rows of the table, so that the row number the cell
  // receives finds the right goal.
  goals_.Show(ForRowsOf<tables::ChieuHienGoalRewardInfo>(session.GoalRewards().CopyValues()), true);
  tiers_.Show(ForRowsOf<tables::ChieuHienTopRewardInfo>(session.TopRewards().CopyValues()), true);
}

void ChieuHienTabReward::OpenMilestoneChest() {
  OpenScreen<ChieuHienRewardBonusUI>();
}

void ChieuHienRewardBonusUI::Show() {
  const models::ChieuHienSession& session = gathering::Session();
  btnConfirm->SetEnableButton(gathering::CanOpenChest());
  itemSample->Show(session.ChestRewards());
  messageText->SetText(texts::GoalGift(session.ChestMilestone()));
  const int32_t count = FullChests();
  // The number of full chests is mentioned from two upwards; a single one needs no count.
  full->SetShown(count > 1);
  full->SetText(texts::ChestsFull(count));
}

// Whole milestones among the draws: 37 draws at 10 each make 3, and the 7 left over go towards the
// next. The lower bound of 1 avoids dividing by 0.
int32_t ChieuHienRewardBonusUI::FullChests() {
  return gathering::CallsForChest() / std::max(1, gathering::Session().ChestMilestone());
}

void ChieuHienRewardBonusUI::Confirm() {
  // Asked again on the press, because the button was set when the dialog opened and the state may
  // have changed since.
  if (!gathering::CanOpenChest()) return;
  NET_OpenChieuHienChest(
      FullChests(), CloseOnSuccess(*this, [](const auto& reply) { ShowRewards(reply->Reward); }));
}

// --- Invitations ---

void ChieuHienActionCell::Show(int32_t actionId, int32_t count) {
  constexpr GameAssets::Family kSigns{"invitation"};
  const tables::ChieuHienActionInfo& action =
      tables::ChieuHienActionInfo::mapInfo.OrUnknown(actionId);
  sign->SetSprite(kSigns(actionId));
  ActionText->SetText(GameAssets::GetLocalizeText(action.Name));
  // A maximum above 0 is shown beside the count; 0 means the errand has no limit to show.
  if (action.MaxAction > 0) {
    Reward->ShowResourceMax(resource::kInvitations, count, action.MaxAction);
  } else {
    Reward->ShowResource(resource::kInvitations, count);
  }
}

void ChieuHienTabCard::OnCreated() {
  actions_.Bind(*m_tableView, *m_cellTemplate,
                [](ChieuHienActionCell& cell, int32_t count, int row) { cell.Show(row, count); });
}

void ChieuHienTabCard::Refresh() {
  const PlayerState& player = Player();
  // This timer runs to the end of collecting, a moment of its own, not to the expiry that the page
  // of draws counts down to.
  timer->SetEnd(events::EventTime(gathering::Event().FinishedCollectAt()));
  itemCard->ShowResource(resource::kInvitations, player.Game().ChieuHienCard());
  const auto& earned = player.Activity().ChieuHienActions();
  // The synced list is copied into a plain vector, and its order must stay as it is because the
  // position stands for the errand.
  actions_.Show(ForRowsOf<tables::ChieuHienActionInfo>(std::vector(earned.begin(), earned.end())),
                true);
}

// --- Coins ---

void ChieuHienTabShop::OnCreated() {
  const auto offer = [](const tables::ChieuHienShopInfo& row) {
    // A row without rewards still becomes an offer, with an empty reward; the test keeps Reward[0]
    // from being read in that case.
    const tables::Ints reward = row.Reward.empty() ? tables::Ints() : row.Reward[0];
    return CoinOffer{.id = row.id,
                     .name = GameAssets::GetLocalizeText(row.Name),
                     .resource = resource::kChieuHienCoins,
                     .price = row.NeedChieuHienCoin,
                     .reward = {reward.begin(), reward.size()}};
  };
  shop->Open(
      {.coin = resource::kChieuHienCoins,
       .offers = [offer] { return CoinShop::OffersOf(tables::ChieuHienShopInfo::mapInfo, offer); },
       .buy = [](const CoinOffer& bought, int32_t count, int32_t,
                 CoinShop::Bought answered) { NET_ChieuHienBuyItem(bought.id, count, answered); }});
}
