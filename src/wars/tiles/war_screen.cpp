#include "wars/tiles/war_screen.h"

#include "data/player/chat_store.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/opened_by.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "texts/common.h"
#include "texts/wars.h"
#include "wars/tiles/tile_battle_log_ui.h"
#include "wars/tiles/tile_battle_shop_ui.h"

UI_BIND(TileWarScreen, battlePoints, battleStrength, startingCountdown, remainingTime, battleLog,
        latestChat, notifyMsg)

using StringHelper::FormatNumberDecimal;

namespace {

std::string OutOf(int64_t count, int64_t most) {
  return text::Format("{0}/{1}", FormatNumberDecimal(count), FormatNumberDecimal(most));
}

}  // namespace

void TileWarScreen::Begin(std::unique_ptr<ITileBattleDataSource> source, int32_t roomId,
                          std::function<void()> onClose) {
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  dataSource = std::move(source);
  battleId = roomId;
  notifyMsg->SetDataSource(this);
  UpdateLatestChat();
  Player().Chat().ChatContentUpdated.Add(this, [this](const std::string&) { UpdateLatestChat(); });
}

// --- What is shown ---

void TileWarScreen::UpdateLatestChat() {
  constexpr int kHeight = 40;
  const PlayerModel& player = Player();
  const models::ChatRecord* said = player.Chat().LatestChat();
  const bool own = said && said->UserId() == player.Index().UserId();
  latestChat->Show(kHeight, said ? UIHelper::ChatLineContent(*said, false, own) : "", nullptr);
}

void TileWarScreen::RefreshLog(const Logs& logs) {
  const models::TileBattleLog* newest = nullptr;
  for (const auto& [id, line] : logs) {
    if (newest == nullptr || line.Id() > newest->Id()) newest = &line;
  }
  battleLog->GetObject().SetActive(newest != nullptr);
  if (newest) battleLog->Show(*newest, MyTeamId(), *this);
}

void TileWarScreen::RefreshMerit(int32_t mostStrength) {
  for (const auto& own : {battlePoints, battleStrength}) {
    own->GetObject().Parent()->SetActive(!dataSource->ViewOnly());
  }
  battlePoints->SetText(OutOf(dataSource->CongHuan(), dataSource->PeakCongHuan()));
  battleStrength->SetText(OutOf(dataSource->Strong(), dataSource->ViewOnly() ? 0 : mostStrength));
}

bool TileWarScreen::RefreshCountDownStart(int64_t startAt) {
  constexpr int64_t kSoon = 300;
  constexpr Color kGreen{0, 255, 0, 255}, kWhite{255, 255, 255, 255};
  const int64_t left = startAt - ServerNow();
  isCountDownStart = left >= 0;
  startingCountdown->GetObject().Parent()->SetActive(isCountDownStart);
  if (isCountDownStart) {
    startingCountdown->SetText(UIHelper::RunningTimer(left));
    startingCountdown->SetColor(left <= kSoon ? kGreen : kWhite);
  }
  return isCountDownStart;
}

bool TileWarScreen::HasSecondPassed() {
  const auto second = static_cast<int64_t>(clocks::GameSeconds());
  return std::exchange(preSec, second) != second;
}

// --- What both wars open ---

bool TileWarScreen::CanAct() const {
  if (!dataSource->ViewOnly()) return true;
  ShowMessage(texts::Notice(), texts::OnlyWatching());
  return false;
}

void TileWarScreen::OpenShop(const char* path, std::function<void()> onBought) {
  GameUI::Instance().Open<TileBattleShopUI>(
      path,
      OpenedBy(this, [this, onBought = std::move(onBought)](TileBattleShopUI& shop, auto close) {
        shop.Show(*this, [onBought, close] {
          onBought();
          close();
        });
      }));
}

void TileWarScreen::OpenLog(const Logs& logs, bool hideTiles) {
  GameUI::Instance().Open<TileBattleLogUI>(
      "UI/TileBattleLogUI",
      OpenedBy(this, [this, &logs, hideTiles](TileBattleLogUI& log, auto close) {
        log.ShowLogs(battleId, *this, *this, logs, std::move(close), hideTiles);
      }));
}

void TileWarScreen::OpenForces(bool isHome) {
  if (!isHome) {
    return ShowMessage(texts::WarForceTitle(), texts::WarForceNotHome());
  }
  GameUI::Instance().Open<SetupActivityFormationUI>(
      "UI/SetupActivityFormationUI",
      OpenedBy(this, [this](SetupActivityFormationUI& setup, auto close) {
        const auto submit = [this](const std::vector<ForceData>& forces, int index,
                                   std::function<void(bool)> onSuccess) {
          dataSource->SetupBattleForce(battleId, forces[static_cast<size_t>(index)],
                                       std::move(onSuccess));
        };
        setup.Show(*this, submit, std::move(close));
      }));
}
