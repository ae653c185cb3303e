/*
 * Holds what the screens of guild wars share: the merit figures, the countdown, the newest log
 * line, the latest chat and the checks before an action. A derived screen has to call Begin first,
 * because the other methods read `dataSource` without asking whether it is there.
 * RefreshCountDownStart then keeps the flag that CanFight consults, so it must be run again as
 * time passes for fights to open.
 */
#include "wars/tiles/war_screen.h"

#include "data/player/chat_store.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "texts/common.h"
#include "texts/wars.h"
#include "wars/tiles/tile_battle_log_ui.h"
#include "wars/tiles/tile_battle_shop_ui.h"

UI_BIND(TileWarScreen, battlePoints, battleStrength, startingCountdown, remainingTime, timeLeft,
        battleLog, latestChat, notifyMsg)

using StringHelper::FormatNumberDecimal;

namespace {

std::string OutOf(int64_t count, int64_t most) {
  return text::Format("{0}/{1}", FormatNumberDecimal(count), FormatNumberDecimal(most));
}

}  // namespace

void TileWarScreen::Begin(std::unique_ptr<ITileBattleDataSource> source, int32_t roomId) {
  dataSource = std::move(source);
  battleId = roomId;
  // Gets a plain pointer while `dataSource` keeps the ownership; `source` itself is empty after
  // the move above.
  notifyMsg->SetDataSource(dataSource.get());
  UpdateLatestChat();
  Player().Chat().chat_content_updated.Add(this,
                                           [this](const std::string&) { UpdateLatestChat(); });
}

// --- What is shown ---

void TileWarScreen::UpdateLatestChat() {
  constexpr int kHeight = 40;
  latestChat->Show(kHeight, UIHelper::LatestChat(), nullptr);
}

void TileWarScreen::RefreshLog(const Logs& logs) {
  const models::TileBattleLog* newest = nullptr;
  // Compares ids rather than trusting the order of the map: ids 4, 9, 7 give 9. An empty log
  // leaves null, which hides the line.
  for (const auto& [id, line] : logs) {
    if (newest == nullptr || line.Id() > newest->Id()) newest = &line;
  }
  battleLog->SetShown(newest != nullptr);
  if (newest) battleLog->Show(*newest, *this);
}

void TileWarScreen::RefreshMerit(int32_t most_strength) {
  for (const auto& own : {battlePoints, battleStrength}) {
    // Switches the parents, so what stands beside the labels goes with them.
    own->GetObject().Parent()->SetActive(!dataSource->ViewOnly());
  }
  battlePoints->SetText(OutOf(dataSource->CongHuan(), dataSource->PeakCongHuan()));
  battleStrength->SetText(OutOf(dataSource->Strong(), dataSource->ViewOnly() ? 0 : most_strength));
}

bool TileWarScreen::RefreshCountDownStart(int64_t startAt) {
  constexpr int64_t kSoon = 300;
  constexpr Color kGreen{0, 255, 0, 255}, kWhite{255, 255, 255, 255};
  const int64_t left = startAt - ServerNow();
  // The starting second still counts as before the war: a start at 1000 gives 0 at 1000, and the
  // war has begun at 1001.
  isCountDownStart = left >= 0;
  startingCountdown->GetObject().Parent()->SetActive(isCountDownStart);
  timeLeft->SetActive(!isCountDownStart);  // one clock at a time
  if (isCountDownStart) {
    startingCountdown->SetText(UIHelper::RunningTimer(left));
    // 300 left is green, 301 still white.
    startingCountdown->SetColor(left <= kSoon ? kGreen : kWhite);
  }
  return isCountDownStart;
}

void TileWarScreen::EndWar() {
  // An open chat returns before `ended_` is set, so a later call can still close the screen.
  if (ended_ || GameUI::Instance().GetLoadedUI("UI/ChatUI") != nullptr) return;
  ended_ = true;
  Close();
}

// --- What both wars open ---

bool TileWarScreen::CanAct() {
  if (dataSource->ViewOnly()) ShowMessage(texts::Notice(), texts::OnlyWatching());
  return !dataSource->ViewOnly();
}

bool TileWarScreen::CanFight() {
  if (!CanAct()) return false;
  // The flag starts as true, so fights are refused until the countdown has been refreshed once.
  if (isCountDownStart) Tell(texts::WarFromStart());
  return !isCountDownStart;
}

void TileWarScreen::Tell(const std::string& text) {
  GameUI::Instance().ShowToast(text, GetObject().Place().WorldPosition(), GameUI::Toast::Note);
}

// The war goes on behind it.
void TileWarScreen::OpenShop(const char* name, TileWarItems& items) {
  OpenScreen<TileBattleShopUI>(
      Template{name}, ClosesWith(this),
      WhenClosed{WhileAlive(&items, [&items] { items.ShowUsableItems(); })},
      std::ref<ITileBattleShopDataSource>(*this));
}

void TileWarScreen::OpenLog(const Logs& logs, bool hide_tiles) {
  OpenScreen<TileBattleLogUI>(ClosesWith(this), &TileBattleLogUI::ShowLogs, Ref(this),
                              logs.Values(), hide_tiles);
}

void TileWarScreen::OpenForces(bool is_home) {
  if (!is_home) {
    return ShowMessage(texts::WarForceTitle(), texts::WarForceNotHome());
  }
  SetupActivityFormationUI::Open(*this);
}
