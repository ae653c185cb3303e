/*
 * Holds the dialogs around the boss fight: calling him out, paying to attack sooner, buying buffs,
 * and looking at rewards, results and champions. Two handlers for server pushes open or announce
 * some of them without the player asking. The dialogs read the player's own state through Own, and
 * those for skipping and buffs also watch the fight, so they follow changes while they are open.
 * The attack itself is left to BinhLoanTabEvent.
 */
#include "wars/binhloan/binh_loan_dialogs.h"

#include "calls/boss.h"
#include "data/live/binh_loan.h"
#include "data/player/player.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/rules/turns.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "messages/boss.h"
#include "models/arena.h"
#include "models/battle.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "tables/battles.h"
#include "texts/wars.h"
#include "wars/binhloan/binh_loan_inform_boss_ui.h"

UI_BIND(BinhLoanSpawnBossUI, objGroupInform, objGroupResult, informTimerText, objExpiredInform,
        rewards, Spawn, ReceiveReward, Close)
UI_BIND(BinhLoanSkipAttackCooldownUI, timerText, costCash, costTurn, Confirm, Close)
UI_BIND(BinhLoanBuffView, item, bonus, numBought, cost, buy)
UI_BIND(BinhLoanBuyBuffItemUI, buffs, Buy, Close)
UI_BIND(BinhLoanAttackBossRewardUI, rewards, spoils, frame, groupReceived, objNothing,
        btnViewConfirm, btnReceive, objYetToCome, objViewEnd, objMissed, Close)
UI_BIND(BinhLoanResultUI, tableViewLeaderboard, cellTemplateLeaderboard, myTopDmgRecord,
        startAtText, finishedAtText, spawnerText, killerText, facts, objNothing, Close)
UI_BIND(BinhLoanTopChampionUI, m_tableView, m_cellTemplate, playerRank, Close)

namespace {

// A key for GetConstValue, not the price itself; the price is looked up each time.
constexpr int32_t kSkipCash = 12;

const models::BinhLoan& Own() {
  return Player().Battle().Binhloan();
}

}  // namespace

void HearThatHeMayBeCalled(const std::shared_ptr<BinhloanCheckInformBossResponse>& push) {
  const int64_t until = push->InformExpiredAt;
  // A time of 0 or less carries no chance to call the boss, so nothing is announced.
  if (until <= 0) return;
  BinhLoanInformBossUI::Announce(until);
}
void HearThatItIsOver(const std::shared_ptr<BinhLoanFinishedResponse>& push) {
  // Without a gift, or with one of version 0, no screen opens. The null test has to come first,
  // because the second one reads through the pointer.
  if (!push->Reward || push->Reward->Version() == 0) return;
  OpenScreen<BinhLoanAttackBossRewardUI>(BinhLoanAttackBossRewardUI::Received, push->Reward);
}

// --- Calling him out ---

void BinhLoanSpawnBossUI::Show(int64_t expiredAt) {
  // The listener is added before the end is set, so it is already in place whenever the countdown
  // finishes.
  informTimerText->finished.Add(this, [this] { objExpiredInform->SetActive(true); });
  informTimerText->SetEnd(expiredAt);
}

void BinhLoanSpawnBossUI::Spawn() {
  // The captured held lives exactly as long as this callback and its copies. A reply without
  // success leaves the dialog as it was, so the player can try again.
  const auto answered = [this, held = lost_answers::Await(this)](const auto& reply) {
    if (reply->Success()) ShowInformBossReward(reply->Reward);
  };
  NET_BinhLoanSpawnBoss(WhileAlive(this, answered));
}

void BinhLoanSpawnBossUI::ShowInformBossReward(const Shared<const models::Gift>& gift) {
  // Kept because ReceiveReward hands over this same gift later; it must have been set here before
  // that button can be used.
  _reward = gift;
  for (const Ref<Object> part : objGroupInform) part->SetActive(false);
  for (const Ref<Object> part : objGroupResult) part->SetActive(true);
  rewards->Show(*gift);
}

void BinhLoanSpawnBossUI::ReceiveReward() {
  ShowRewards(_reward);
  Close();
}

// --- Attacking sooner, and harder ---

void BinhLoanSkipAttackCooldownUI::Show(const Ref<BinhLoanTabEvent>& fight) {
  constexpr int32_t kAttackTurns = 11;
  fight_ = fight;
  costCash->ShowResourceCost(resource::kCash, DataHelper::GetConstValue(kSkipCash),
                             Player().Game().Cash());
  costTurn->ShowResourceCost(resource::kTurns, DataHelper::GetConstValue(kAttackTurns),
                             turns::RealTurns());
  // Once the men have rested there is nothing left to pay for, so the question goes away by
  // itself.
  timerText->finished.Add(this, [this] { Close(); });
  timerText->SetEnd(Own().AtkCooldownAt());
  ModelWatch::On(*this).Watch(FightWithBoss, [this] {
    const auto& boss = live::BinhLoanSession();
    // The session may be absent, hence the test before it is read. A finish time above 0 means the
    // fight is over.
    if (boss && boss->FinishedAt() > 0) Close();  // others have beaten him
  });
}

void BinhLoanSkipAttackCooldownUI::Confirm() {
  Close();
  // Uses the same key as the price shown in Show, so the attack is given the amount the player has
  // agreed to.
  if (fight_) fight_->DoAttack(DataHelper::GetConstValue(kSkipCash));
}

void BinhLoanBuffView::Refresh() {
  constexpr int kDamage = 1;
  const tables::BinhLoanBuffItemInfo& info = tables::BinhLoanBuffItemInfo::mapInfo.OrUnknown(item);
  bonus->SetText(fmt::format("+{}%", item == kDamage ? Own().BuffDmg() : Own().BuffCritical()));
  // A buff that was never bought has no entry and counts as 0. With a Max of 5, three bought give
  // "(3/5)" and a working button, five give "(5/5)" and a disabled one.
  const int32_t bought = Own().BoughtItems().ValueOr(item, 0);
  numBought->SetText(fmt::format("({}/{})", bought, info.Max));
  buy->SetEnableButton(bought < info.Max);
  cost->ShowResourceCost(resource::kCash, info.Price, Player().Game().Cash());
}

void BinhLoanBuyBuffItemUI::Show() {
  // The watch redraws on news of the fight; the direct call below it fills the dialog at once.
  ModelWatch::On(*this).Watch(FightWithBoss, [this] { Refresh(); });
  Refresh();
}

void BinhLoanBuyBuffItemUI::Refresh() {
  for (const Ref<BinhLoanBuffView> buff : buffs) buff->Refresh();
}

void BinhLoanBuyBuffItemUI::Buy(const BinhLoanBuffView& buff) {
  const int32_t price = tables::BinhLoanBuffItemInfo::mapInfo.OrUnknown(buff.item).Price;
  // The price sent is that of a single piece, matching the count of 1. A failed purchase redraws
  // nothing here.
  NET_BinhLoanBuyBuffItem(buff.item, 1, price, WhileAlive(this, [this](bool success) {
                            if (success) Refresh();
                          }));
}

// --- What it has earned ---

void BinhLoanAttackBossRewardUI::Show(State state, const Shared<const models::Gift>& gift) {
  // Received uses only the band with the spoils and returns early, so the board's buttons and
  // notes are set for the other two states alone.
  frame->SetActive(state != Received);
  groupReceived->SetActive(state == Received);
  if (state == Received) {
    spoils->Show(*gift);
    return;
  }
  btnViewConfirm->SetActive(state == Earning);
  btnReceive->SetActive(state == Ended);
  objYetToCome->SetActive(state == Earning);
  // An empty gift shows objNothing in both states, but counts as missed only after the end, since
  // during the fight it can still grow. The receive button appears at the end even when the gift
  // is empty.
  const bool nothing = DataHelper::IsEmptyGift(*gift);
  objViewEnd->SetActive(state == Ended && !nothing);
  objMissed->SetActive(state == Ended && nothing);
  objNothing->SetActive(nothing);
  rewards->Show(*gift);
}

void BinhLoanResultUI::Show(const Fight& fight) {
  // A time of 0 or less means it hasn't happened, and gives an empty text instead of a clock
  // reading.
  const auto time = [](int64_t at) { return at > 0 ? UIHelper::LocalClock(at) : std::string(); };
  rows_.Bind(
      *tableViewLeaderboard, *cellTemplateLeaderboard,
      [](BinhLoanDmgTopRow& row, const auto& record, int place) {
        // Places count from 0 here, so the first row is shown as 1.
        row.content->Show(place + 1, record->UserName(), record->Power());
      },
      objNothing.Get());
  rows_.Show(fight.leaderboard);
  // The rank is worked out from the same leaderboard the list shows, but the damage comes from the
  // player's own last record.
  myTopDmgRecord->Show(BinhLoanDmgTopCell::OwnRank(fight.leaderboard), Player().Index().UserName(),
                       Own().LastDmgRecord().Power());
  facts->SetActive(fight.finished_at > 0);
  spawnerText->SetText(fight.spawner);
  killerText->SetText(fight.killer);
  startAtText->SetText(time(fight.started_at));
  finishedAtText->SetText(time(fight.finished_at));
}

void BinhLoanTopChampionUI::Show(Ranking::Lines topPlayers) {
  constexpr int32_t kNoRank = -1;
  top_.Bind(*m_tableView);
  top_.Add(0, *m_cellTemplate, [](ArenaTopCell& cell, const models::TopRecord& one, auto place) {
    cell.Show(place.rank, one.WarlordId(), one.UserName(), one.UserId(), one.Power());
  });
  // The list has to be bound and its section added before the lines go in; Show then starts it at
  // the top.
  top_.Keep(0, std::move(topPlayers));
  top_.Show(0);
  const models::Index& own = Player().Index();
  // The player's own cell gets no badge and "--" as its place, with his count of championships
  // beside it.
  playerRank->Show(kNoRank, own.Warlord(), own.UserName(), own.UserId(), Own().ChampionCount());
}
