#include "wars/thanhdam/tile_battle_ui.h"

#include "app/feature_states.h"
#include "data/player/player_model.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/kit/running_number.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/files/files.h"
#include "platform/text/format.h"
#include "wars/thanhdam/tdc_battle_data_source.h"

UI_BIND(TileBattleUI, ground, mapRect, items, cash, gold, food, turn, battlePoints, battleStrength,
        winPoints, losePoints, startingCountdown, remainingTime, waitMoveTimer, winTeamIcon,
        loseTeamIcon, AIcon, BIcon, frameFever, timeFireFever, btnSetupTeam, battleLog, latestChat,
        notifyMsg, Close, ShowShop, ShowChat, ShowHelp, ShowRank, ShowLog, ShowBase,
        ShowSetupForces)

namespace {

constexpr int64_t kFever = 300;  // the last seconds of the war

const bool shown =
    RegisterStateScreen<TileBattleUI>(GameFlow::ThanhDamWar, [](TileBattleUI& war, auto onClose) {
      PlayerModel& player = PlayerModel::Instance();
      war.Show(player.MapTDC, std::make_unique<TDCBattleDataSource>(player), player.TDCRoomId,
               std::move(onClose));
    });

std::string Urgent(const std::string& time, bool urgent) {
  return urgent ? UIHelper::Colored("E83838", time) : time;
}
std::string OutOf(int64_t value, int64_t most) {
  return text::Format("{0}/{1}", StringHelper::FormatNumberDecimal(value),
                      StringHelper::FormatNumberDecimal(most));
}

}  // namespace

void TileBattleUI::OnCreated() {
  constexpr const char* kGround = "art/Campaign/thanh-dam.png";
  ground->SetTexture(draw::Texture::FromPng(kGround, [] { return files::Read(kGround); }));
}

void TileBattleUI::Show(const Shared<models::TileMap>& mapData,
                        std::unique_ptr<ITileBattleDataSource> source, int32_t roomId,
                        std::function<void()> onClose) {
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  battleData = mapData;
  dataSource = std::move(source);
  battleId = roomId;
  notifyMsg->SetDataSource(this);
  Init();
}

void TileBattleUI::Init() {
  playerIsTeamA = dataSource->TeamId() == battleData->TeamAId();
  AIcon->SetSprite(dataSource->GetTeamAIcon(*battleData));
  BIcon->SetSprite(dataSource->GetTeamBIcon(*battleData));
  mapRect->Show(battleData, playerIsTeamA);
  items->Show(*dataSource, *mapRect);
  btnSetupTeam->Place().SetAnchoredPosition(
      TileGrid::CellPlace(playerIsTeamA ? TileGrid::kBaseA.back() : TileGrid::kBaseB.front()));
  RefreshGame();
  RefreshPlayerInfo();
  UpdatePlayerPos();
  mapRect->RefreshTiles();
  RefreshLog();
  UpdateLatestChat();
  Listen();
  RefreshTimer(true);
}

// All of them end with the screen.
void TileBattleUI::Listen() {
  PlayerModel& player = PlayerModel::Instance();
  const auto listen = [&](const SyncClientObject& object, void (TileBattleUI::*refresh)()) {
    player.SubscribeTrackingListener(
        object, this, [this, refresh](const auto&, const auto&) { (this->*refresh)(); });
  };
  listen(player.Game(), &TileBattleUI::RefreshGame);
  listen(*battleData, &TileBattleUI::RefreshPlayerInfo);
  listen(battleData->Logs(), &TileBattleUI::RefreshLog);
  player.SubscribeTrackingListener(battleData->BriefTiles(), this,
                                   [this](const auto&, const auto&) {
                                     mapRect->RefreshTiles();
                                     items->RefreshTargets();
                                   });
  player.ChatContentUpdated.Add(this, [this](const std::string&) { UpdateLatestChat(); });
  mapRect->touched.Add(this, [this](int tile) { Touch(tile); });
  items->used.Add(this, [this] { RefreshPlayerInfo(); });
}

void TileBattleUI::OnUIRefresh() {
  if (!isRunningBattle) return;
  if (static_cast<int64_t>(clocks::ScaledSeconds()) != preSec) RefreshTimer(false);
  items->Refresh();
  if (dataSource->Position() != currentPlayerPos) UpdatePlayerPos();
  if (dataSource->Version() != playerVersion) RefreshPlayerInfo();
}

// --- What is shown around the board ---

void TileBattleUI::RefreshGame() {
  const PlayerModel& player = PlayerModel::Instance();
  const models::Game& game = player.Game();
  ShowNumber(*cash, game.Cash());
  ShowNumber(*gold, game.Resource().Gold());
  ShowNumber(*food, game.Resource().Food());
  turn->SetText(std::to_string(player.RealTurns()));
}

void TileBattleUI::RefreshPlayerInfo() {
  playerVersion = dataSource->Version();
  const int32_t most = playerIsTeamA ? battleData->MaxAStrong() : battleData->MaxBStrong();
  battlePoints->SetText(OutOf(dataSource->CongHuan(), dataSource->PeakCongHuan()));
  battleStrength->SetText(OutOf(dataSource->Strong(), dataSource->ViewOnly() ? 0 : most));

  const int32_t a = battleData->TeamACongHuan(), b = battleData->TeamBCongHuan();
  const GameAssets::Sprite signA = dataSource->GetTeamAIcon(*battleData);
  const GameAssets::Sprite signB = dataSource->GetTeamBIcon(*battleData);
  winTeamIcon->SetSprite(b >= a ? signB : signA);
  loseTeamIcon->SetSprite(b >= a ? signA : signB);
  winPoints->SetText(StringHelper::FormatNumberDecimal(std::max(a, b)));
  losePoints->SetText(StringHelper::FormatNumberDecimal(std::min(a, b)));
}

void TileBattleUI::RefreshLog() {
  ShowNewest(*battleLog, battleData->Logs());
}

void TileBattleUI::UpdateLatestChat() {
  ShowLatestChat(*latestChat);
}

void TileBattleUI::UpdatePlayerPos() {
  currentPlayerPos = dataSource->Position();
  mapRect->objCurrentPosition->SetActive(!dataSource->ViewOnly());
  if (!dataSource->ViewOnly()) mapRect->PlacePlayer(currentPlayerPos, !isCountDownStart);
}

// --- Time ---

bool TileBattleUI::IsFever() const {
  return battleData->StopAt() - PlayerModel::ServerNow() <= kFever;
}

void TileBattleUI::RefreshTimer(bool init) {
  preSec = static_cast<int64_t>(clocks::ScaledSeconds());
  const int64_t left = battleData->StopAt() - PlayerModel::ServerNow();
  isRunningBattle = left > 0;
  remainingTime->SetText(Urgent(UIHelper::RunningTimer(std::max<int64_t>(left, 0)), IsFever()));
  frameFever->SetActive(IsFever());
  timeFireFever->SetActive(IsFever());
  RefreshWaiting();
  if (init || isCountDownStart) RefreshCountDownStart();
  items->RefreshEachSecond();
  if (!isRunningBattle) Close();
}

void TileBattleUI::RefreshWaiting() {
  const int64_t left = dataSource->LockTo() - PlayerModel::ServerNow();
  isWaitingMove = left >= 0 && !dataSource->ViewOnly();
  waitMoveTimer->GetObject().Parent()->SetActive(isWaitingMove);
  if (isWaitingMove) waitMoveTimer->SetText(Urgent(UIHelper::RunningTimer3(left), IsFever()));
}

void TileBattleUI::RefreshCountDownStart() {
  constexpr int64_t kSoon = 300;
  constexpr Color kGreen{0, 255, 0, 255}, kWhite{255, 255, 255, 255};
  const int64_t left = battleData->StartAt() - PlayerModel::ServerNow();
  isCountDownStart = left >= 0;
  startingCountdown->GetObject().Parent()->SetActive(isCountDownStart);
  if (isCountDownStart) {
    startingCountdown->SetText(UIHelper::RunningTimer(left));
    startingCountdown->SetColor(left <= kSoon ? kGreen : kWhite);
    return;
  }
  items->Start();
  UpdatePlayerPos();
}
