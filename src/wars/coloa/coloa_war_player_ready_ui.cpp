/*
 * Fills the dialog of a camp with the warriors in reserve and offers either a button to go or a
 * countdown with its prices. Show keeps the way out and chooses between the two, and OnUISecond
 * runs the countdown and swaps them once the lock has passed. Go, RebornGold and RebornCash all
 * end in GoOut, which sends one request and closes the dialog on success.
 */
#include "wars/coloa/coloa_war_player_ready_ui.h"

#include "calls/coloa_war.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/coloa_war.h"
#include "models/player.h"
#include "platform/text/format.h"
#include "texts/common.h"
#include "texts/wars.h"

UI_BIND(CoLoaWarPlayerReadyCell, number, leaderName, power, leaderImage)
UI_BIND(CoLoaWarPlayerReadyRow, cells)
UI_BIND(CoLoaWarPlayerReadyUI, numOfPlayers, timerReborn, timerRebornCost, skipTimeMessageText,
        costResource, m_tableView, m_cellTemplate, objBtnGo, objReborn, noWarriors, Go, RebornGold,
        RebornCash, Close)

void CoLoaWarPlayerReadyCell::Show(int index, const models::CLWarrior& warrior) {
  number->SetText(fmt::to_string(index + 1));
  leaderImage->SetSprite(GameAssets::GetHeroAvatar(warrior.WarlordId()));
  leaderName->SetText(text::Format("{0}\n({1})", warrior.UserName(), warrior.UserId()));
  power->SetText(StringHelper::FormatNumberDecimal(warrior.Power()));
}

void CoLoaWarPlayerReadyUI::Show(const WayOut& way, Warriors::Lines listWarriors) {
  constexpr int32_t kLastFreeLevel = 8;
  way_ = way;
  isRunning = way.open && way.locked_until >= ServerNow();
  // With way.open false neither button shows, and OnUISecond leaves it so, because isRunning is
  // false from the start.
  objBtnGo->SetActive(way.open && !isRunning);
  objReborn->SetActive(isRunning);
  if (isRunning) {
    costResource->ShowResourceCost(resource::kGold, way.gold, stock::GetResource(resource::kGold));
    timerRebornCost->SetText(fmt::to_string(way.cash));
    // Fills in the timer at once, not a second later.
    OnUISecond();
  }
  // The size has to be read here, before the list is moved into warriors below.
  numOfPlayers->SetText(texts::Reserves(listWarriors.size()));
  if (Player().Game().Level() <= kLastFreeLevel) {
    skipTimeMessageText->SetText(
        text::Format("{0} {1}", texts::SkipWaitTitle(), texts::SkipFreeForNewcomers()));
  }
  constexpr int32_t kAll = 0;
  warriors.Bind(*m_tableView, noWarriors.Get());
  warriors.Add(kAll, *m_cellTemplate,
               [](CoLoaWarPlayerReadyCell& cell, const models::CLWarrior& warrior,
                  Warriors::Place place) { cell.Show(place.rank - 1, warrior); });
  warriors.Keep(kAll, std::move(listWarriors));
  warriors.Show(kAll);
}

void CoLoaWarPlayerReadyUI::GoOut(int32_t cash) {
  // Go and RebornGold both pass 0 cash, so the flag in the middle tells them apart. It is worked
  // out at the press, not taken from isRunning.
  NET_COLOA_XuatChien(way_.cell, way_.locked_until >= ServerNow(), cash, CloseOnSuccess(*this));
}

void CoLoaWarPlayerReadyUI::OnUISecond() {
  if (!isRunning) return;
  // A lock that ends at 1000 still shows the countdown at 1000, with 0 left, and gives way to the
  // go button at 1001.
  const int64_t left = way_.locked_until - ServerNow();
  isRunning = left >= 0;
  objReborn->SetActive(isRunning);
  objBtnGo->SetActive(!isRunning);
  timerReborn->SetText(isRunning ? texts::BackIn(UIHelper::RunningTimer3(left)) : "");
}
