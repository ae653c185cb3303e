#include "wars/thanhdam/tile_battle_ui.h"

#include "app/feature_states.h"
#include "data/player/player_model.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/files/files.h"
#include "wars/thanhdam/tdc_battle_data_source.h"

UI_BIND(TileBattleUI, ground, mapRect, items, winPoints, losePoints, waitMoveTimer, winTeamIcon,
        loseTeamIcon, winners, losers, AIcon, BIcon, frameFever, timeFireFever, btnSetupTeam, Close,
        ShowShop, ShowHelp, ShowRank, ShowLog, ShowBase, ShowSetupForces)

namespace {

const bool shown =
    RegisterStateScreen<TileBattleUI>(GameFlow::ThanhDamWar, [](TileBattleUI& war, auto onClose) {
      PlayerModel& player = PlayerModel::Instance();
      war.Show(player.MapTDC, std::make_unique<TDCBattleDataSource>(player), player.TDCRoomId,
               std::move(onClose));
    });

std::string Urgent(const std::string& time, bool urgent) {
  return urgent ? UIHelper::Colored("E83838", time) : time;
}

}  // namespace

void TileBattleUI::OnCreated() {
  constexpr const char* kGround = "art/Campaign/thanh-dam.png";
  ground->SetTexture(draw::Texture::FromPng(kGround, [] { return files::Read(kGround); }));
}

void TileBattleUI::Show(const Shared<models::TileMap>& mapData,
                        std::unique_ptr<ITileBattleDataSource> source, int32_t roomId,
                        std::function<void()> onClose) {
  Begin(std::move(source), roomId, std::move(onClose));
  battleData = mapData;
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
  RefreshPlayerInfo();
  UpdatePlayerPos();
  mapRect->RefreshTiles();
  RefreshLog(battleData->Logs());
  Listen();
  RefreshTimer();
}

// All of them end with the screen.
void TileBattleUI::Listen() {
  PlayerModel& player = PlayerModel::Instance();
  const auto listen = [&](const SyncClientObject& object, auto refresh) {
    player.SubscribeTrackingListener(object, this,
                                     [refresh](const auto&, const auto&) { refresh(); });
  };
  listen(*battleData, [this] { RefreshPlayerInfo(); });
  listen(battleData->Logs(), [this] { RefreshLog(battleData->Logs()); });
  listen(battleData->BriefTiles(), [this] {
    mapRect->RefreshTiles();
    items->RefreshTargets();
  });
  mapRect->touched.Add(this, [this](int tile) { Touch(tile); });
  items->used.Add(this, [this] { RefreshPlayerInfo(); });
}

void TileBattleUI::OnUIRefresh() {
  if (!isRunningBattle) return;
  if (HasSecondPassed()) RefreshTimer();
  items->Refresh();
  if (dataSource->Position() != currentPlayerPos) UpdatePlayerPos();
  if (dataSource->Version() != playerVersion) RefreshPlayerInfo();
}

// --- What is shown around the board ---

void TileBattleUI::RefreshPlayerInfo() {
  playerVersion = dataSource->Version();
  RefreshMerit(playerIsTeamA ? battleData->MaxAStrong() : battleData->MaxBStrong());

  const int32_t a = battleData->TeamACongHuan(), b = battleData->TeamBCongHuan();
  const GameAssets::Sprite signA = dataSource->GetTeamAIcon(*battleData);
  const GameAssets::Sprite signB = dataSource->GetTeamBIcon(*battleData);
  winTeamIcon->SetSprite(b >= a ? signB : signA);
  loseTeamIcon->SetSprite(b >= a ? signA : signB);
  winPoints->SetText(StringHelper::FormatNumberDecimal(std::max(a, b)));
  losePoints->SetText(StringHelper::FormatNumberDecimal(std::min(a, b)));
  // Each guild's score stands on the side of its camp, its sign outside.
  (b >= a ? losers : winners)->SetSiblingIndex(0);
  (b >= a ? winners : losers)->SetSiblingIndex(-1);
  (b >= a ? loseTeamIcon : winTeamIcon)->GetObject().SetSiblingIndex(0);
  (b >= a ? winTeamIcon : loseTeamIcon)->GetObject().SetSiblingIndex(-1);
}

void TileBattleUI::UpdatePlayerPos() {
  currentPlayerPos = dataSource->Position();
  mapRect->objCurrentPosition->SetActive(!dataSource->ViewOnly());
  if (!dataSource->ViewOnly()) mapRect->PlacePlayer(currentPlayerPos, !isCountDownStart);
  items->RefreshTargets();
}

// --- Time ---

bool TileBattleUI::IsFever() const {
  return battleData->StopAt() - PlayerModel::ServerNow() <= TileBoard::kFever;
}

void TileBattleUI::RefreshTimer() {
  const int64_t left = battleData->StopAt() - PlayerModel::ServerNow();
  isRunningBattle = left > 0;
  remainingTime->SetText(Urgent(UIHelper::RunningTimer(std::max<int64_t>(left, 0)), IsFever()));
  frameFever->SetActive(IsFever());
  timeFireFever->SetActive(IsFever());
  RefreshWaiting();
  if (isCountDownStart && !RefreshCountDownStart(battleData->StartAt())) {
    items->Start();
    UpdatePlayerPos();
  }
  items->RefreshEachSecond();
  if (!isRunningBattle) Close();
}

void TileBattleUI::RefreshWaiting() {
  const int64_t left = dataSource->LockTo() - PlayerModel::ServerNow();
  const bool waits = left >= 0 && !dataSource->ViewOnly();
  waitMoveTimer->GetObject().Parent()->SetActive(waits);
  if (waits) waitMoveTimer->SetText(Urgent(UIHelper::RunningTimer3(left), IsFever()));
}
