/*
 * Runs the screen of a war in progress. Show ties data source, board and items together and draws
 * all of it once; after that, Listen redraws the parts whose models change, and OnUISecond drives
 * what depends on the clock. Both paths rely on playerIsTeamA, which Show fixes, and on
 * currentPlayerPos, which tells whether the figure has to be placed again.
 */
#include "wars/thanhdam/tile_battle_ui.h"

#include "data/live/thanh_dam.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/files/files.h"
#include "texts/wars.h"
#include "wars/thanhdam/tdc_battle_data_source.h"

UI_BIND(TileBattleUI, ground, mapRect, items, winPoints, losePoints, waitMoveTimer, winTeamIcon,
        loseTeamIcon, winners, losers, AIcon, BIcon, frameFever, timeFireFever, btnSetupTeam, waits,
        beaten, Close, ShowShop, ShowHelp, ShowRank, ShowLog, ShowBase, ShowSetupForces)

namespace {

std::string Urgent(const std::string& time, bool urgent) {
  return urgent ? UIHelper::Colored("short", time) : time;
}

}  // namespace

void TileBattleUI::OnCreated() {
  constexpr const char* kGround = "art/Campaign/thanh-dam.png";
  ground->SetTexture(draw::Texture::FromPng(kGround, [] { return files::Read(kGround); }));
}

void TileBattleUI::Show() {
  PlayerState& player = Player();
  // Begin comes first: the lines below already ask dataSource for the player's team and for the
  // icons.
  Begin(std::make_unique<TDCBattleDataSource>(player), live::ThanhDam(player).TDCRoomId);
  battleData = live::ThanhDam(player).MapTDC;
  playerIsTeamA = dataSource->TeamId() == battleData->TeamAId();
  AIcon->SetSprite(dataSource->GetTeamAIcon(*battleData));
  BIcon->SetSprite(dataSource->GetTeamBIcon(*battleData));
  // The board needs its map before UpdatePlayerPos and RefreshTiles, which look up the tiles'
  // owners and troops.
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

void TileBattleUI::Listen() {
  using Objects = ModelWatch::Objects;
  ModelWatch& watch = ModelWatch::On(*this);
  watch.Watch([this](PlayerState&) { return Objects{battleData.Get(), &dataSource->Own()}; },
              [this] {
                RefreshPlayerInfo();
                // This runs on other changes of the map or the player too, so the figure is placed
                // again only after a real move.
                if (dataSource->Position() != currentPlayerPos) UpdatePlayerPos();
                RefreshWaiting();
              });
  watch.Also([this](PlayerState&) { return Objects{&battleData->Logs()}; },
             [this] { RefreshLog(battleData->Logs()); });
  watch.Also([this](PlayerState&) { return Objects{&battleData->BriefTiles()}; },
             [this] {
               mapRect->RefreshTiles();
               // A tile that has changed hands may enter or leave the targets of an item in hand.
               items->RefreshTargets();
             });
  mapRect->touched.Add(this, [this](int tile) { Touch(tile); });
  items->used.Add(this, [this] { RefreshPlayerInfo(); });
  items->refused.Add(this, [this] { CanFight(); });
}

void TileBattleUI::OnUISecond() {
  // There is nothing to count down until Show has provided a source.
  if (dataSource) RefreshTimer();
}

// --- What is shown around the board ---

void TileBattleUI::RefreshPlayerInfo() {
  RefreshMerit(playerIsTeamA ? battleData->MaxAStrong() : battleData->MaxBStrong());

  const int32_t a = battleData->TeamACongHuan(), b = battleData->TeamBCongHuan();
  const GameAssets::Sprite sign_a = dataSource->GetTeamAIcon(*battleData);
  const GameAssets::Sprite sign_b = dataSource->GetTeamBIcon(*battleData);
  // B counts as ahead on a tie, and all six choices below use the same test. With A at 300 and B
  // at 200, A takes the winner's sign and 300; at 200 each, B takes it. A different test in one
  // place would mix up the camps' sides on a tie.
  winTeamIcon->SetSprite(b >= a ? sign_b : sign_a);
  loseTeamIcon->SetSprite(b >= a ? sign_a : sign_b);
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
  // A viewer, or a player with a negative position, has no figure on the board.
  const bool stands = !dataSource->ViewOnly() && currentPlayerPos >= 0;
  mapRect->objCurrentPosition->SetActive(stands);
  if (stands) mapRect->PlacePlayer(currentPlayerPos, !isCountDownStart);
  // Neighbouring targets depend on where the player stands, so a move changes them.
  items->RefreshTargets();
}

// --- Time ---

bool TileBattleUI::IsFever() const {
  // This stays true after the end too, when the difference is negative. With StopAt at 10000, it
  // turns true at 9700.
  return battleData->StopAt() - ServerNow() <= TileBoard::kFever;
}

void TileBattleUI::RefreshTimer() {
  const int64_t left = battleData->StopAt() - ServerNow();
  remainingTime->SetText(Urgent(UIHelper::RunningTimer(std::max<int64_t>(left, 0)), IsFever()));
  frameFever->SetActive(IsFever());
  timeFireFever->SetActive(IsFever());
  RefreshWaiting();
  if (isCountDownStart && !RefreshCountDownStart(battleData->StartAt())) {
    items->Start();
    // The figure was placed without arrows during the countdown; placing it again lets them
    // appear.
    UpdatePlayerPos();
  }
  items->RefreshEachSecond();
  if (left <= 0) EndWar();
}

void TileBattleUI::RefreshWaiting() {
  const int64_t left = dataSource->LockTo() - ServerNow();
  // A lock that ends this very second still counts, as it does in CastOn: with LockTo at 1000, the
  // timer shows 0 at 1000 and is hidden at 1001.
  const bool is_waiting = left >= 0 && !dataSource->ViewOnly();
  waitMoveTimer->GetObject().Parent()->SetActive(is_waiting);
  if (!is_waiting) return;
  waitMoveTimer->SetText(Urgent(UIHelper::RunningTimer3(left), IsFever()));
  beaten->SetActive(WasBeaten());
  waits->SetActive(!WasBeaten());
}
