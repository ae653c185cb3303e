#pragma once

#include <array>
#include <map>
#include <set>
#include <vector>

#include "framework/object_pool.h"
#include "models/forward/tile_war.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/ui/pointer.h"
#include "protocol/sync/sync_object.h"
#include "wars/thanhdam/tile_grid.h"
#include "wars/tiles/map_cells.h"

// The board of the ThanhDam war with all that stands on it: who holds the tiles, bosses, missions,
// the player's own figure, and the tiles at which an item can be aimed.
class TileBoard : public Component, public TileGrid {
 public:
  static constexpr int64_t kFever = 300;  // the last seconds of the war

  void Show(const Shared<models::TileMap>& map, bool isTeamA);
  void RefreshTiles();  // draws the tiles that have changed

  // Once the player's figure is selected, arrows lead to the tiles that he can go to. These are
  // lit, unless an item is aimed.
  void PlacePlayer(int position, bool can_go);
  void SelectPlayer(bool selected);

  using Cells = std::set<int>;
  void HighLightCells(const Cells& cells);
  void HideHighLightCells();

  static bool HasBoss(int id);
  static bool HasLandmark(int id);  // a store, a tower, a harbour
  bool IsAllyCell(int id) const { return OwnerOf(id) == (playerIsTeamA ? 1 : 2); }
  bool IsEnemyCell(int id) const { return OwnerOf(id) == (playerIsTeamA ? 2 : 1); }
  Cells GetAllyCells(int position) const;
  Cells GetNeighbourEnemyCells(int position) const;

  Event<int> touched;  // with the tile's id

  void OnCreated() override;

  Ref<TileBattleOccupiedCell> occupiedCell;
  Ref<TileBattleNPCCell> npcCell;
  Ref<TileBattleBossCell> bossCellBig, bossCellSmall;
  Ref<ui::Image> landmark, orderMark, highlightCell;
  Refs<ui::Image> baseGroundA, baseGroundB;
  Ref<ui::Image> campA, campB;
  Ref<ui::Image> border, borderCorner;
  Ref<ui::Label> AMembers, BMembers;
  Ref<Object> objCurrentPosition, objPlayerSelected, objMe, objAnimArrows;
  Ref<Object> arrowLeft, arrowRight, arrowUp, arrowDown, arrowLeftTop, arrowLeftBot, arrowRightTop,
      arrowRightBot;
  Refs<ui::Image> reach;  // lights the tile of each arrow
  Ref<anim::SkeletalAnimation> playerAnim;

 private:
  void Touch(const ui::PointerEvent& event);
  void SetUpTiles();
  void ShowHeadCount(ui::Label& label, int base);
  void ShowTile(int id, const models::TileBrief& brief);
  void RefreshMissionMark(const models::TileBrief& brief, int id);
  bool TakeNews(int id, const models::TileBrief& brief);
  int OwnerOf(int id) const;   // 1, 2, or 0 for neither guild
  int HolderOf(int id) const;  // counts a base as its guild's
  int LandAt(int id) const;    // the guild in whose colour it is drawn
  void ShowBorders();
  void ShowReach();
  bool IsBarred(int id) const;   // a boss or foreign troops hold it
  bool IsCrowded(int id) const;  // a landmark or an order takes room on it

  struct Arrow {
    const Ref<Object>& object;
    int columns, rows;
  };
  std::array<Arrow, 8> Arrows() const;

  Shared<models::TileMap> battleData;
  bool playerIsTeamA = true;
  int position_ = -1;  // the player's tile; -1 while he can't go anywhere
  bool selected_ = false;
  bool aims_ = false;  // an item is in hand
  std::vector<int32_t> versionTiles;
  std::vector<int> occupiedCellIds;
  std::map<int, Ref<TileBattleBossCell>> listBooses;
  std::map<int, Ref<TileBattleOccupiedCell>> held_cells_;
  std::map<int, Ref<TileBattleNPCCell>> npcCells;
  std::map<int, Ref<ui::Image>> orderCells, castSkillCells;
  ObjectPool<TileBattleOccupiedCell> poolOccupiedCells;
  ObjectPool<ui::Image> poolOrderMarks, poolCastSkill, borders_, corners_;
  std::vector<Ref<ui::Image>> drawn_borders_, drawn_corners_;
  std::array<int, kTiles> drawn_holders_{};
};
