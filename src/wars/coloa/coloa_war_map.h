#pragma once

#include <deque>
#include <map>
#include <optional>
#include <vector>

#include "framework/object_pool.h"
#include "models/coloa_war.h"
#include "platform/draw/sprite.h"
#include "platform/ui/image.h"
#include "protocol/sync/sync_object.h"
#include "wars/coloa/coloa_map_views.h"

class ColoaGetMapResponse;

// The three roads to the castle and everybody on them. The server moves all warriors step by step.
// Each of its messages tells how the last step ended and what the next one will bring; both are
// shown here, so that the coming moves end when the step falls due. A message that comes while the
// warriors still move waits for them.
class CoLoaWarMap : public Component {
 public:
  static constexpr int CELL_NUM = 57;
  static constexpr int kLane = 19;  // cells from one end to the other

  void Show(const Shared<models::CoLoaSession>& battleData, bool playerIsDef);
  void Refresh();  // each frame while the war runs

  Event<> step_shown;              // the map shows a step, or new counts in its camps
  Event<int32_t> castle_hp_shown;  // what the blows shown so far have left

  // Mark all whom an aimed item can hit, also warriors who come later.
  void HighLightAllies() { HighLight(Targets::Allies); }
  void HighLightEnemies() { HighLight(Targets::Enemies); }
  void HideHighLightPlayers();

  Task ShowArrowEffect(Ref<CoLoaBattlePlayer> player);
  void StoreLostHpEffect(CoLoaCastleLostHpEffect& effect) { poolLostHpEffect.Store(effect); }
  // Takes off the protections that have run out by `now`, the server's time.
  void EndDefenseAuras(int64_t now);
  bool IsEnemyCell(const models::ColoaCell& cell) const;
  // His name is shown for his whole troop.
  void Name(const CoLoaBattlePlayer& player) { touched_ = player.PlayerId; }

  Ref<ui::RawImage> ground;
  Refs<CoLoaBattleCell> cells;
  Ref<CoLoaBattlePlayer> battlePlayer;
  Ref<CoLoaCastleLostHpEffect> lostHpEffect;
  Ref<anim::SkeletalAnimation> appearEffect, hitEffect, defendAuraEffect;
  Ref<CoLoaArrowEffect> arrowEffect;
  Ref<anim::Animator> selectedEffect;

  void OnCreated() override;

 private:
  // What happens to a warrior in a step. The first five tell how the last one ended.
  enum Status { GoesOut = 1, WinsCell, HitsCastle, WinsAndHitsCastle, Loses, Walks, Attacks };
  struct Move {
    int id = 0;  // the cell where it begins
    int from = 0, to = 0;
    int status = 0;
  };
  using Moves = std::map<int, Move>;
  enum class Targets { None, Allies, Enemies };
  static Moves ReadMoves(const SyncClientObject& moves, Status first, Status last);
  static std::vector<Move> InOrder(const Moves& moves);

  void SyncMap(bool playMove);
  void ApplyMapUpdate();

  // Cells and figures.
  const models::ColoaCell& Record(int cell) const { return *_battleCellsData[Index(cell)]; }
  static size_t Index(int cell) { return static_cast<size_t>(cell); }
  CoLoaBattlePlayer* PlayerAt(int cell) const { return cells[cell]->Player.Get(); }
  Vec2 PlaceOf(int cell) const;
  Vec2 PlaceOf(const CoLoaBattlePlayer& player) const;
  void PutAt(Object& object, Vec2 place) const;
  void ShowCell(int cell);
  void RefreshReadyCells();
  void RefreshReadyCell(int cell);
  void UpdateTiles();
  void UpdateTitle(int cell);  // draws one cell
  CoLoaBattlePlayer& SpawnPlayer(int cell);
  void MovePlayerToCell(CoLoaBattlePlayer& player, int cell, bool stay);
  CoLoaBattlePlayer* EmptyCell(int cell);
  void StorePlayer(CoLoaBattlePlayer& player);
  void HideDeadPlayer(CoLoaBattlePlayer* player);
  bool IsGone(const CoLoaBattlePlayer& player) const;  // the server has no cell for him
  void HideGone();  // takes off the map who has left it without a move
  CoLoaBattlePlayer* FindPlayer(int32_t playerId) const;

  // Names.
  void ShowNames();
  int NameTroop(const std::vector<int>& troop);               // returns the cell of who is named
  void PlaceNames(int first, const std::vector<int>& named);  // on the road that begins at `first`
  float RidersBelow(int first, const CoLoaBattlePlayer& named) const;

  // How the last step ended.
  void PlayLastMove();
  void MoveLastCell(const Move& move, bool playMoveToDst);
  Task FinishedPlayLastMove(std::vector<bool> updated);
  Task MovePlayer(Move move, Ref<CoLoaBattlePlayer> player);
  Task PlayerGoHomeWinKill(Move move, Ref<CoLoaBattlePlayer> player);
  Task PlayerFinishedScoreAnim(Move move, Ref<CoLoaBattlePlayer> player);
  void HitCastle(int from);
  void SetCastleHp(int32_t hp);

  // What the next step brings.
  void PlayNextMove();
  void SimulateNextMove(int32_t moveStep);
  Task MoveNextCell(Move move, float moveDuration);
  Task FinishedPlayNextMove();
  Task Walk(Ref<CoLoaBattlePlayer> player, Vec2 from, Vec2 to, float seconds);

  bool IsEnemy(const CoLoaBattlePlayer& player) const;
  void ShowPlayerStandAnim(int cell);
  void UpdatePlayerStandAnim(int cell);
  void UpdatePlayerWalkAnim(CoLoaBattlePlayer& player, int cell);
  void UpdatePlayerAtkAnim(int cell);

  // What is shown on and around warriors.
  Task ShowEffectHit(Vec2 place);
  Task ShowPlayerAppearEffect(int cell);
  void HighLight(Targets targets);
  void HightLightPlayerAtCell(int cell);
  void RefreshDefenseAuraEffects();
  Task RefreshDefenseAuraOfPlayer(int32_t playerId, int64_t stopAt);
  Task RemoveDefensAuraOfPlayer(int32_t playerId);
  void ShowDefenseAuraEffect(CoLoaBattlePlayer& player);
  bool TakeOffAura(const CoLoaBattlePlayer& player);
  void RemovePlayerEffect(const CoLoaBattlePlayer& player);

  std::optional<draw::SharedAtlases> atlases_;
  Shared<models::CoLoaSession> _battleData;
  bool playerIsDef = false;
  std::string myPlayerName;  // the player's id, as cells tell it

  // A copy of the cells, made anew with each step: later news changes no move that is under way.
  std::vector<Shared<models::ColoaCell>> _battleCellsData;
  int64_t next_step_at_ = 0;
  Moves _lastMove, _nextMove;  // moves that are still being shown
  std::deque<int32_t> _decHpOfCastle;
  int32_t hpOfCastle = 0;
  int32_t playMoveStep = 0;
  bool cells_changed_ = false;  // since they were last drawn
  bool waitingPlayMoveCells = false, waitingPlayMoveNextCells = false;
  Targets targets_ = Targets::None;
  int32_t touched_ = -1;  // the player id of the warrior touched last

  ObjectPool<CoLoaBattlePlayer> poolBattlePlayers;
  ObjectPool<CoLoaCastleLostHpEffect> poolLostHpEffect;
  ObjectPool<anim::SkeletalAnimation> poolAppearEffect, poolHitEffect, poolDefenseAuraEffect;
  ObjectPool<CoLoaArrowEffect> poolArrowEffect;
  ObjectPool<anim::Animator> poolSelectedEffects;
  std::map<const CoLoaBattlePlayer*, Ref<anim::Animator>> activeSelectedPlayers;
  std::map<const CoLoaBattlePlayer*, Ref<anim::SkeletalAnimation>> activeAuraEffects;
  std::map<const CoLoaBattlePlayer*, std::vector<Ref<CoLoaArrowEffect>>> activeArrowEffects;
  std::vector<int32_t> activeBuffPlayers;
};
