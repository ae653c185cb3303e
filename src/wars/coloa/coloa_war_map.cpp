/*
 * Plays the server's steps as moves of figures over the cells. Refresh compares the step shown
 * with the server's and calls SyncMap, which copies the cells and then either plays the moves or
 * draws everybody in place. A move is erased from _lastMove or _nextMove once it has been shown.
 * Two finishing tasks wait for these maps to empty and then lower the waiting flags; until both
 * are down, SyncMap takes no newer step. Figures come from a pool, and a cell keeps its figure
 * until EmptyCell releases it. Show must run before Refresh.
 */
#include "wars/coloa/coloa_war_map.h"

#include <algorithm>
#include <array>
#include <tuple>
#include <utility>

#include "data/live/coloa.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "framework/kit/model_watch.h"
#include "framework/tween.h"
#include "messages/coloa_war.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/files/files.h"
#include "platform/json/json.h"
#include "texts/wars.h"

UI_BIND(CoLoaWarMap, ground, cells, battlePlayer, lostHpEffect, appearEffect, hitEffect,
        defendAuraEffect, arrowEffect, selectedEffect)

namespace {

// The two add up to 3, so 3 less one side gives the other; SimulateNextMove relies on this.
constexpr int32_t kDefenders = 1, kAttackers = 2;

// The last cell before the other side's end of a lane.
bool IsLastStep(int cell, bool ascending) {
  constexpr int kLane = CoLoaWarMap::kLane;
  // The roads follow each other in the numbering, 19 cells each, so the second one covers 19 to
  // 37. Going up, its last step is cell 36, as 36 % 19 = 17; going down it is cell 20, with
  // remainder 1.
  return cell % kLane == (ascending ? kLane - 2 : 1);
}

Vec2 ReadPoint(const json::Value& json) {
  const json::Value::List& numbers = json.Items();
  return {static_cast<float>(numbers.at(0).Number()), static_cast<float>(numbers.at(1).Number())};
}

}  // namespace

// --- The map ---

// Art and places belong together: whoever paints other roads writes their places beside them.
void CoLoaWarMap::OnCreated() {
  constexpr const char* kPicture = "art/Campaign/co-loa.png";
  atlases_.emplace(std::vector<std::string>{"art/soldiers-riders", "art/effects"}, files::Read);
  ground->SetTexture(draw::Texture::FromPng(kPicture, [] { return files::Read(kPicture); }));
  const json::Value art = json::Parse(files::Read("art/co-loa.json"));
  const Vec2 painted = ReadPoint(art["size"]), map = GetObject().Place().Size();
  for (int cell = 0; const json::Value& place : art["cells"].Items()) {
    const Vec2 at = ReadPoint(place);  // from the upper left corner
    // The picture counts from its upper left corner with y downwards, the map from its middle with
    // y upwards. On a picture of 1000 x 500 and a map of 2000 x 1000, the point (250, 125) becomes
    // (-500, 250).
    const Vec2 middle{(at.x / painted.x - 0.5f) * map.x, (0.5f - at.y / painted.y) * map.y};
    cells[cell]->GetObject().Place().SetAnchoredPosition(middle);
    if (cells[cell]->isReadyCell) {
      cells[cell]->GetObject().SetSiblingIndex(ground->GetObject().SiblingIndex() + 1);
    }
    ++cell;
  }
  poolBattlePlayers = ObjectPool<CoLoaBattlePlayer>(*battlePlayer);
  poolLostHpEffect = ObjectPool<CoLoaCastleLostHpEffect>(*lostHpEffect);
  poolAppearEffect = ObjectPool<anim::SkeletalAnimation>(*appearEffect);
  poolHitEffect = ObjectPool<anim::SkeletalAnimation>(*hitEffect);
  poolDefenseAuraEffect = ObjectPool<anim::SkeletalAnimation>(*defendAuraEffect);
  poolArrowEffect = ObjectPool<CoLoaArrowEffect>(*arrowEffect);
  poolSelectedEffects = ObjectPool<anim::Animator>(*selectedEffect);
}

void CoLoaWarMap::Show(const Shared<models::CoLoaSession>& battleData, bool defends) {
  _battleData = battleData;
  playerIsDef = defends;
  myPlayerName = Player().Index().UserId();
  // The copy of the cells must exist before anything is drawn: SyncMap can return without making
  // one, and Record reads it by index without a check.
  ApplyMapUpdate();
  SyncMap(false);
  RefreshDefenseAuraEffects();
  SetCastleHp(_battleData->HealOfCastle());
  using Objects = ModelWatch::Objects;
  ModelWatch& watch = ModelWatch::On(*this);
  // A change of the cells only raises a flag, so that several changes before the next Refresh are
  // dealt with by one SyncMap.
  watch.Watch([this](PlayerState&) { return Objects{&_battleData->Cells()}; },
              [this] { cells_changed_ = true; });
  watch.Also([this](PlayerState&) { return Objects{&_battleData->BuffBaoHo()}; },
             [this] { RefreshDefenseAuraEffects(); });
}

void CoLoaWarMap::Refresh() {
  if (cells_changed_ || _battleData->MoveStep() != playMoveStep) SyncMap(true);
  ShowNames();
}

bool CoLoaWarMap::IsEnemyCell(const models::ColoaCell& cell) const {
  // Compared with the other side's number, not with "not mine": a cell that has neither number is
  // nobody's enemy.
  return cell.Owner() == (playerIsDef ? kAttackers : kDefenders);
}

bool CoLoaWarMap::IsGone(const CoLoaBattlePlayer& player) const {
  for (const auto& [id, cell] : _battleData->Cells()) {
    // An id of 0 or less matches no cell, so a figure without an owner counts as gone. The live
    // cells are asked here, not the copy.
    if (player.PlayerId > 0 && cell.OwnerId() == player.PlayerId) return false;
  }
  return true;
}

// --- What the server tells ---

// A move that can't be shown is left out; its cells are then drawn as they are.
CoLoaWarMap::Moves CoLoaWarMap::ReadMoves(const SyncClientObject& moves, Status first,
                                          Status last) {
  Moves read;
  for (const auto& [id, move] : static_cast<const SyncMapObject<models::CLMoveInfo>&>(moves)) {
    // A record with too few fields is skipped before any of them is read. Both cells must lie
    // within 0 to 56, and the status within the caller's range: the last step takes 1 to 5, so a 6
    // among its moves is dropped.
    if (move.size() < models::CLMoveInfo::KEY_LENGTH) continue;
    const int from = move.AttCell(), to = move.DefCell(), status = move.AttStatus();
    const bool on_map = std::min(from, to) >= 0 && std::max(from, to) < CELL_NUM;
    if (on_map && status >= first && status <= last) read[id] = {id, from, to, status};
  }
  return read;
}

// Those in front go first, on each way: they leave room for those behind.
std::vector<CoLoaWarMap::Move> CoLoaWarMap::InOrder(const Moves& moves) {
  std::vector<Move> ordered;
  for (const auto& [id, move] : moves) ordered.push_back(move);
  std::ranges::sort(ordered, {}, [](const Move& move) {
    const bool ascends = move.from < move.to;
    // Moves up the road sort before moves down it; the upward ones start with the highest cell,
    // the downward ones with the lowest. Moves from 3 and 5 going up and from 10 and 8 going down
    // come out as 5, 3, 8, 10.
    return std::pair(!ascends, ascends ? -move.from : move.from);
  });
  return ordered;
}

void CoLoaWarMap::SyncMap(bool playMove) {
  const auto message = live::CoLoa().CoLoaMoveInfo;
  if (!message) return;
  const int32_t step = message->MoveStep;
  if (step == 0 || step == playMoveStep) {
    // No new step, so the figures stay. Only if cells have changed is there a search for warriors
    // who left without a move, and the exchange clears the flag for the next time.
    if (std::exchange(cells_changed_, false)) HideGone();
    RefreshReadyCells();
    return step_shown();
  }
  // Tried again with each frame, until everybody has arrived.
  if (waitingPlayMoveCells || waitingPlayMoveNextCells) return RefreshReadyCells();

  ApplyMapUpdate();
  next_step_at_ = message->NextStepAt;
  _lastMove.clear();
  // Must be read before PlayLastMove, which looks here to see who goes on at once and therefore
  // skips his walk.
  _nextMove = ReadMoves(*message->NextMoveInfo, Walks, Attacks);
  // After a gap, as when the connection was lost, everybody stands where he is now.
  const bool animate = playMove && (playMoveStep == 0 || step == playMoveStep + 1);
  // With no moves of either kind there is nothing to play, so the cells are drawn as they are and
  // the coming moves are guessed from them.
  const bool guess = message->MoveInfo->empty() && message->NextMoveInfo->empty();
  const auto& losses = *message->DecHpOfCastle;
  _decHpOfCastle.assign(losses.begin(), losses.end());
  playMoveStep = step;
  if (animate && !guess) {
    _lastMove = ReadMoves(*message->MoveInfo, GoesOut, Loses);
    PlayLastMove();
    PlayNextMove();
  } else {
    UpdateTiles();
    RefreshDefenseAuraEffects();
    if (animate) {
      SimulateNextMove(step);
    } else {
      PlayNextMove();
    }
  }
  step_shown();
}

void CoLoaWarMap::ApplyMapUpdate() {
  cells_changed_ = false;
  _battleCellsData.clear();
  for (int cell = 0; cell < CELL_NUM; ++cell) {
    _battleCellsData.push_back(Shared<models::ColoaCell>::Make());
    // A cell unknown to the server keeps its fresh record, so that Record works for each index and
    // nothing of the previous step lingers.
    if (const auto* record = _battleData->Cells().Find(cell)) {
      _battleCellsData.back()->Copy(*record);
    }
  }
}

// --- Cells and figures ---

Vec2 CoLoaWarMap::PlaceOf(int cell) const {
  return GetObject().Place().FromWorld(cells[cell]->GetObject().Place().WorldPosition());
}

Vec2 CoLoaWarMap::PlaceOf(const CoLoaBattlePlayer& player) const {
  return GetObject().Place().FromWorld(player.GetObject().Place().WorldPosition());
}

// On the map, wherever that has been scrolled to.
void CoLoaWarMap::PutAt(Object& object, Vec2 place) const {
  object.Place().SetWorldPosition(GetObject().Place().ToWorld() * place);
}

// Who waits in a camp is told as it is now, also while the last step is still shown.
void CoLoaWarMap::ShowCell(int cell) {
  const auto* now = cells[cell]->isReadyCell ? _battleData->Cells().Find(cell) : nullptr;
  cells[cell]->Show(now ? *now : Record(cell), myPlayerName, playerIsDef);
}

void CoLoaWarMap::RefreshReadyCells() {
  for (int cell = 0; cell < CELL_NUM; ++cell) RefreshReadyCell(cell);
}

void CoLoaWarMap::RefreshReadyCell(int cell) {
  if (cells[cell]->isReadyCell) ShowCell(cell);
}

void CoLoaWarMap::UpdateTiles() {
  for (int cell = 0; cell < CELL_NUM; ++cell) UpdateTitle(cell);
  SetCastleHp(_battleData->HealOfCastle());
}

void CoLoaWarMap::UpdateTitle(int cell) {
  const models::ColoaCell& record = Record(cell);
  if (!cells[cell]->isReadyCell) {
    CoLoaBattlePlayer* shown = PlayerAt(cell);
    const bool held = record.NumOfWarrior() >= 1;
    // The figure is kept while the same warrior holds the cell. Otherwise the cell lets go of it
    // before it is stored, so that no cell points at a figure which the pool may hand out again.
    if (shown && (!held || shown->PlayerId != record.OwnerId())) {
      EmptyCell(cell);
      StorePlayer(*shown);
      shown = nullptr;
    }
    if (held && !shown) MovePlayerToCell(SpawnPlayer(cell), cell, false);
    // He may have walked on by a guess, and still stand there.
    if (held) PutAt(PlayerAt(cell)->GetObject(), PlaceOf(cell));
  }
  UpdatePlayerStandAnim(cell);
}

CoLoaBattlePlayer& CoLoaWarMap::SpawnPlayer(int cell) {
  CoLoaBattlePlayer& player = poolBattlePlayers.Get();
  player.PlayerId = 0;
  PutAt(player.GetObject(), PlaceOf(cell));
  return player;
}

void CoLoaWarMap::MovePlayerToCell(CoLoaBattlePlayer& player, int cell, bool stay) {
  // Camps hold no figures. The one passed in is back in the pool after this, so callers must ask
  // PlayerAt before they animate it.
  if (cells[cell]->isReadyCell) return StorePlayer(player);  // only told as one more who waits
  if (player.PlayerId != 0) {
    logging::Error("CoLoa", "Player id is not reset: {}", player.PlayerId);
  }
  if (PlayerAt(cell)) logging::Error("CoLoa", "Cell is not empty: {}", cell);
  // The owner is read from the copy, which must therefore already be that of the step which
  // brought him here.
  player.PlayerId = Record(cell).OwnerId();
  cells[cell]->SetPlayer(&player, stay);
  HightLightPlayerAtCell(cell);
}

// Clears the id as well, because MovePlayerToCell expects a figure without one. The caller then
// has to place the figure elsewhere or store it; null means that the cell had none.
CoLoaBattlePlayer* CoLoaWarMap::EmptyCell(int cell) {
  CoLoaBattlePlayer* player = PlayerAt(cell);
  if (player) player->PlayerId = 0;
  cells[cell]->SetPlayer(nullptr);
  return player;
}

void CoLoaWarMap::StorePlayer(CoLoaBattlePlayer& player) {
  // Effects are filed under the figure's address, so they must go before the figure is used again
  // for another warrior.
  RemovePlayerEffect(player);
  poolBattlePlayers.Store(player);
  player.PlayerId = 0;
}

void CoLoaWarMap::HideDeadPlayer(CoLoaBattlePlayer* player) {
  if (player) StorePlayer(*player);
}

// Of those who are gone by a later step its moves will tell.
void CoLoaWarMap::HideGone() {
  if (_battleData->MoveStep() != playMoveStep) return;
  for (int cell = 0; cell < CELL_NUM; ++cell) {
    const CoLoaBattlePlayer* player = PlayerAt(cell);
    if (player && IsGone(*player)) HideDeadPlayer(EmptyCell(cell));
  }
}

CoLoaBattlePlayer* CoLoaWarMap::FindPlayer(int32_t playerId) const {
  for (int cell = 0; cell < CELL_NUM; ++cell) {
    if (Record(cell).OwnerId() == playerId) return PlayerAt(cell);
  }
  return nullptr;
}

// --- How the last step ended ---

void CoLoaWarMap::PlayLastMove() {
  if (_lastMove.empty()) return HideGone();
  std::vector<bool> updated(CELL_NUM);
  for (const Moves* moves : {&_lastMove, &_nextMove}) {
    for (const auto& [id, move] : *moves) {
      updated[Index(move.from)] = updated[Index(move.to)] = true;
    }
  }
  // Who goes on at once has no time to walk into the cell that he has won.
  const auto walks = [this](const Move& move) {
    // Example: a warrior won cell 6 coming from 5. If the next moves contain one that begins at 6,
    // he is put there directly; if not, he is seen walking in.
    return move.status == WinsAndHitsCastle ||
           (move.status == WinsCell && !_nextMove.contains(move.to));
  };
  for (const Move& move : InOrder(_lastMove)) MoveLastCell(move, walks(move));
  waitingPlayMoveCells = true;
  StartTask(FinishedPlayLastMove(std::move(updated)));
}

void CoLoaWarMap::MoveLastCell(const Move& move, bool playMoveToDst) {
  CoLoaBattlePlayer* player = EmptyCell(move.from);
  // There is no figure to take when the move begins in a camp, so one is made at that place.
  if (!player) player = &SpawnPlayer(move.from);
  switch (move.status) {
    case GoesOut:
      HideDeadPlayer(EmptyCell(move.to));
      MovePlayerToCell(*player, move.to, false);
      UpdatePlayerStandAnim(move.to);
      if (cells[move.from]->isReadyCell) {
        RefreshReadyCell(move.from);
        StartTask(ShowPlayerAppearEffect(move.to));
      }
      break;
    case WinsCell:
      HideDeadPlayer(EmptyCell(move.to));
      MovePlayerToCell(*player, move.to, playMoveToDst);
      // If the target is a camp, the figure has just been stored and must not be sent walking;
      // PlayerAt is null then.
      if (playMoveToDst && PlayerAt(move.to)) {
        StartTask(MovePlayer(move, player));
        return;
      }
      UpdatePlayerStandAnim(move.to);
      break;
    case HitsCastle:
      StartTask(ShowPlayerAppearEffect(move.to));
      HitCastle(move.from);
      StartTask(PlayerFinishedScoreAnim(move, player));
      return;
    case WinsAndHitsCastle:
      HideDeadPlayer(EmptyCell(move.to));
      StartTask(PlayerGoHomeWinKill(move, player));
      return;
    case Loses:
      HideDeadPlayer(player);
      UpdatePlayerStandAnim(move.to);
      break;
    default:
      break;
  }
  // Reached by moves that are complete at once. The cases that returned above leave this to their
  // tasks. Each path has to erase its move: one left behind would keep FinishedPlayLastMove
  // waiting and block all later steps.
  _lastMove.erase(move.id);
}

Task CoLoaWarMap::FinishedPlayLastMove(std::vector<bool> updated) {
  while (!_lastMove.empty()) co_await NextFrame();
  waitingPlayMoveCells = false;
  for (int cell = 0; cell < CELL_NUM; ++cell) {
    // Only cells that no move touches are redrawn. UpdateTitle puts a figure back on its cell's
    // place, which would pull back a warrior already on his next walk.
    if (!updated[Index(cell)]) UpdateTitle(cell);
  }
  HideGone();
  RefreshDefenseAuraEffects();
  // The server's count replaces the sum of the blows shown, in case the two differ.
  SetCastleHp(_battleData->HealOfCastle());
  step_shown();
}

Task CoLoaWarMap::MovePlayer(Move move, Ref<CoLoaBattlePlayer> player) {
  constexpr float kSeconds = 0.5f;
  // Starts from where the figure stands, not from its old cell: after an attack it has already
  // advanced by a tenth of the way.
  const Vec2 from = PlaceOf(*player);
  UpdatePlayerWalkAnim(*player, move.to);
  co_await Walk(player, from, PlaceOf(move.to), kSeconds);
  UpdatePlayerStandAnim(move.to);
  _lastMove.erase(move.id);
}

Task CoLoaWarMap::PlayerGoHomeWinKill(Move move, Ref<CoLoaBattlePlayer> player) {
  constexpr float kSeconds = 0.5f;
  const Vec2 from = PlaceOf(*player);
  UpdatePlayerWalkAnim(*player, move.to);
  co_await Walk(player, from, PlaceOf(move.to), kSeconds);
  StartTask(ShowPlayerAppearEffect(move.to));
  // The blow falls only when he has arrived. The task awaited below then hides him and erases the
  // move.
  HitCastle(move.from);
  co_await PlayerFinishedScoreAnim(move, player);
}

Task CoLoaWarMap::PlayerFinishedScoreAnim(Move move, Ref<CoLoaBattlePlayer> player) {
  constexpr float kSeen = 0.25f;
  co_await Seconds(kSeen);
  HideDeadPlayer(player.Get());
  _lastMove.erase(move.id);
}

// Blows from several roads in one step are told beside each other.
void CoLoaWarMap::HitCastle(int from) {
  constexpr float kApart = 90;
  // Each blow uses up one loss from the message. If none is left, nothing is shown and the hit
  // points stay until the step's end sets them.
  if (_decHpOfCastle.empty()) return;
  const int32_t lost = _decHpOfCastle.front();
  _decHpOfCastle.pop_front();
  CoLoaCastleLostHpEffect& blow = poolLostHpEffect.Get();
  blow.ShowLost(lost);
  Transform& place = blow.GetObject().Place();
  const int road = from / kLane;
  // Roads 0, 1 and 2 give offsets of 90, 0 and -90. A blow from cell 40 belongs to road 40 / 19 =
  // 2 and appears at -90.
  place.SetAnchoredPosition({kApart * static_cast<float>(1 - road), place.AnchoredPosition().y});
  SetCastleHp(hpOfCastle - lost);
}

void CoLoaWarMap::SetCastleHp(int32_t hp) {
  hpOfCastle = hp;
  castle_hp_shown(hp);
}

// --- What the next step brings ---

void CoLoaWarMap::PlayNextMove() {
  constexpr float kSpare = 0.15f;
  if (_nextMove.empty()) return;
  const auto left = static_cast<float>(next_step_at_ - ServerNow());
  // With 3 seconds left, a walk gets 2.85. An attack uses 2.1 of these to advance and 0.35 for the
  // blow, so both end before the step falls due.
  for (const Move& move : InOrder(_nextMove)) StartTask(MoveNextCell(move, left - kSpare));
  waitingPlayMoveNextCells = true;
  StartTask(FinishedPlayNextMove());
}

// For a step that came without any moves: everybody of the side whose turn it is goes on by a cell.
void CoLoaWarMap::SimulateNextMove(int32_t moveStep) {
  constexpr float kSeconds = 1.75f;
  _nextMove.clear();
  // Two steps of three belong to the attackers: in step 4, with remainder 1, they go up the road;
  // in step 5, with remainder 2, the defenders come down.
  const bool ascending = moveStep % 3 != 2;
  const int32_t side = ascending ? kAttackers : kDefenders;
  for (int i = 0; i < CELL_NUM - 1; ++i) {
    const int from = ascending ? CELL_NUM - 1 - i : i;
    const models::ColoaCell& record = Record(from);
    if (record.NumOfWarrior() < 1 || record.Owner() != side || cells[from]->isReadyCell ||
        IsLastStep(from, ascending)) {
      continue;
    }
    const int to = from + (ascending ? 1 : -1);
    const models::ColoaCell& target = Record(to);
    // Only a warrior of the other side turns the move into an attack; behind a comrade it stays a
    // walk.
    const bool held =
        target.NumOfWarrior() >= 1 && target.Owner() == kDefenders + kAttackers - side;
    _nextMove[from] = {from, from, to, held ? Attacks : Walks};
  }
  for (const Move& move : InOrder(_nextMove)) StartTask(MoveNextCell(move, kSeconds));
  waitingPlayMoveNextCells = true;
  StartTask(FinishedPlayNextMove());
}

// The figure stays its old cell's until the next message puts it right.
Task CoLoaWarMap::MoveNextCell(Move move, float moveDuration) {
  constexpr float kFight = 0.75f, kBlow = 0.35f;
  const Ref<CoLoaBattlePlayer> player = PlayerAt(move.from);
  const bool attacks = move.status == Attacks;
  // An attack is shown only if someone stands in the target cell. A walk out of a camp is not
  // shown, as that warrior appears when the step has ended.
  if (player && (attacks ? PlayerAt(move.to) != nullptr : !cells[move.from]->isReadyCell)) {
    // A last move that began one cell behind may still be leading here, so it is awaited first:
    // key 4 for a move from 5 to 6, key 10 for one from 9 to 8.
    const int behind = move.from < move.to ? move.from - 1 : move.from + 1;
    while (_lastMove.contains(behind)) co_await NextFrame();
    const Vec2 from = PlaceOf(move.from), to = PlaceOf(move.to);
    UpdatePlayerWalkAnim(*player, move.from);
    if (attacks) {
      // A spear's length apart, so that both are seen.
      constexpr float kAdvance = 0.1f;
      co_await Walk(player, from, from + (to - from) * kAdvance, moveDuration - kFight);
      UpdatePlayerAtkAnim(move.from);
      UpdatePlayerAtkAnim(move.to);
      StartTask(ShowEffectHit((from + to) / 2));
      co_await Seconds(kBlow);
    } else {
      co_await Walk(player, from, to, moveDuration);
      ShowPlayerStandAnim(move.from);
    }
  }
  // Also erased when nothing was shown, since FinishedPlayNextMove waits until the map is empty.
  _nextMove.erase(move.id);
}

Task CoLoaWarMap::FinishedPlayNextMove() {
  while (!_nextMove.empty()) co_await NextFrame();
  waitingPlayMoveNextCells = false;
}

Task CoLoaWarMap::Walk(Ref<CoLoaBattlePlayer> player, Vec2 from, Vec2 to, float seconds) {
  ActionEaseInverval way(seconds, TweenFunc::Linear);
  // The figure can disappear between two frames, so the reference is tested again before each use.
  while (player && !way.IsFinished()) {
    PutAt(player->GetObject(), from + (to - from) * way.Step(clocks::FrameSeconds()));
    co_await NextFrame();
  }
  if (player) PutAt(player->GetObject(), to);
}

// --- How figures stand and go ---

// By its own side, not the cell's: who has just won a cell may be gone from it in the server's
// eyes.
bool CoLoaWarMap::IsEnemy(const CoLoaBattlePlayer& player) const {
  // A defender's enemies attack and an attacker's enemies don't, so equal flags mean opposite
  // sides.
  return player.IsAttacker == playerIsDef;
}

void CoLoaWarMap::ShowPlayerStandAnim(int cell) {
  CoLoaBattlePlayer* player = PlayerAt(cell);
  if (!player) return;
  player->PlayAnimState(IsEnemy(*player) ? player->WARRIOR_RED_STAND : player->WARRIOR_BLUE_STAND);
}

void CoLoaWarMap::UpdatePlayerStandAnim(int cell) {
  ShowCell(cell);
  ShowPlayerStandAnim(cell);
}

void CoLoaWarMap::UpdatePlayerWalkAnim(CoLoaBattlePlayer& player, int cell) {
  // The figure is passed in because the cell may not hold it: in PlayerGoHomeWinKill it has left
  // its old cell and is never entered in the new one.
  ShowCell(cell);
  player.PlayAnimState(IsEnemy(player) ? player.WARRIOR_RED_WALK : player.WARRIOR_BLUE_WALK);
}

void CoLoaWarMap::UpdatePlayerAtkAnim(int cell) {
  ShowCell(cell);
  CoLoaBattlePlayer* player = PlayerAt(cell);
  if (!player) return;
  player->PlayAnimState(IsEnemy(*player) ? player->WARRIOR_RED_ATK : player->WARRIOR_BLUE_ATK);
}
