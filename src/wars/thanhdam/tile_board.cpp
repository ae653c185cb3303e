/*
 * Keeps the pictures on the board in step with the tile map. Show prepares pools, team colours and
 * fixed pictures; RefreshTiles then redraws the tiles with news and ends with borders and reach,
 * which depend on several tiles at once. What stands on single tiles is kept in maps by tile id,
 * where a null entry means that nothing is shown. ShowReach combines position, selection and
 * aiming, so the methods that change one of these call it afterwards. Touches leave as tile ids
 * through the touched event.
 */
#include "wars/thanhdam/tile_board.h"

#include <cmath>

#include "data/sprites.h"
#include "models/tile_war.h"
#include "platform/core/object.h"
#include "platform/ui/canvas.h"
#include "platform/view/theme.h"
#include "tables/guild.h"

UI_BIND(TileBoard, occupiedCell, npcCell, bossCellBig, bossCellSmall, landmark, orderMark,
        highlightCell, baseGroundA, baseGroundB, campA, campB, border, borderCorner, AMembers,
        BMembers, objCurrentPosition, objPlayerSelected, objMe, objAnimArrows, arrowLeft,
        arrowRight, arrowUp, arrowDown, arrowLeftTop, arrowLeftBot, arrowRightTop, arrowRightBot,
        reach, playerAnim)

namespace {

// These are the values of Type in the tile table. FirstSpecial to LastSpecial is an inclusive
// range of landmarks, so a new landmark has to fit inside it. A value without a name here, such as
// 3, is treated as plain land.
enum Kind {
  BaseA = 1,
  BaseB = 2,
  BigBoss = 4,
  SmallBoss = 5,
  FirstSpecial = 6,
  Tower = 7,
  LastSpecial = 8
};

void PutOn(int tile, Component& widget, Vec2 aside = {0, 0}) {
  widget.GetObject().Place().SetAnchoredPosition(TileGrid::CellPlace(tile) + aside);
}

// The copy goes under the sample's parent, so positions mean the same for both, and is switched on
// even if the sample is hidden.
template <class Widget>
Widget& CopyOf(const Widget& sample) {
  Object& copy = sample.GetObject().Clone(*sample.GetObject().Parent());
  copy.SetActive(true);
  return *copy.Get<Widget>();
}

}  // namespace

void TileBoard::OnCreated() {
  GetObject().GetOrAdd<ui::EventTrigger>().click.Add(
      this, [this](const ui::PointerEvent& event) { Touch(event); });
}

void TileBoard::Touch(const ui::PointerEvent& event) {
  const Vec2 at = event.In(GetObject());
  // The origin is the middle of the central cell, so adding a half and rounding down finds the
  // nearest cell. At -0.7 cells this gives floor(-0.2) = -1; a plain cast would cut -0.2 to 0 and
  // pick the wrong column.
  const int column = static_cast<int>(std::floor(at.x / CELL_SIZE + 0.5f));
  const int row = static_cast<int>(std::floor(at.y / CELL_SIZE + 0.5f));
  if (std::abs(column) <= kColumns / 2 && std::abs(row) <= kRows / 2) {
    touched(GetCellId(row, column));
  }
}

void TileBoard::Show(const Shared<models::TileMap>& map, bool isTeamA) {
  const Color own = view::ThemeColor("parchment-light"), enemy = view::ThemeColor("gold-light");
  battleData = map;
  playerIsTeamA = isTeamA;
  poolOccupiedCells = ObjectPool<TileBattleOccupiedCell>(*occupiedCell);
  poolOrderMarks = ObjectPool<ui::Image>(*orderMark);
  poolCastSkill = ObjectPool<ui::Image>(*highlightCell);
  borders_ = ObjectPool<ui::Image>(*border);
  corners_ = ObjectPool<ui::Image>(*borderCorner);
  AMembers->SetColor(isTeamA ? own : enemy);
  BMembers->SetColor(isTeamA ? enemy : own);
  for (const auto ground : baseGroundA) {
    ground->SetSprite(isTeamA ? "LMC_PlayerTile" : "LMC_EnemyTile");
  }
  for (const auto ground : baseGroundB) {
    ground->SetSprite(isTeamA ? "LMC_EnemyTile" : "LMC_PlayerTile");
  }
  campA->SetSprite(CampSprite(isTeamA));
  campB->SetSprite(CampSprite(!isTeamA));
  Transform& figure = playerAnim->GetObject().Place();
  // The absolute value keeps a figure that is already mirrored from being turned back: a scale of
  // -0.5 gives size 0.5, then 0.5 for team A and -0.5 for team B.
  const float size = std::abs(figure.Scale().x);
  figure.SetScale({isTeamA ? size : -size, size});
  SetUpTiles();
  SelectPlayer(false);
}

void TileBoard::SetUpTiles() {
  constexpr Vec2 kBesideFlag{15, -3};  // a tower is narrow enough to leave a flag its room
  // With 0 as the version seen, the first brief of each tile counts as news.
  versionTiles.assign(kTiles, 0);
  for (int id = 0; id < kTiles; ++id) {
    const int32_t kind = tables::TileInfo::mapInfo.OrUnknown(id).Type;
    // Bases get no picture here; ShowHeadCount looks after their numbers.
    if (kind == BaseA || kind == BaseB) continue;
    if (HasBoss(id)) {
      auto& boss = CopyOf(kind == BigBoss ? *bossCellBig : *bossCellSmall);
      PutOn(id, boss);
      listBooses[id] = &boss;
      continue;
    }
    // Landmark tiles are listed too, since a guild can hold them like plain land.
    occupiedCellIds.push_back(id);
    if (!HasLandmark(id)) continue;
    ui::Image& picture = CopyOf(*landmark);
    picture.SetSprite(GameAssets::GetBattleSpecialTileSprite(kind));
    PutOn(id, picture, kind == Tower ? kBesideFlag : Vec2{});
  }
}

// --- Who holds what ---

bool TileBoard::HasBoss(int id) {
  const int32_t kind = tables::TileInfo::mapInfo.OrUnknown(id).Type;
  return kind == BigBoss || kind == SmallBoss;
}

bool TileBoard::HasLandmark(int id) {
  const int32_t kind = tables::TileInfo::mapInfo.OrUnknown(id).Type;
  return kind >= FirstSpecial && kind <= LastSpecial;
}

int TileBoard::OwnerOf(int id) const {
  const models::TileBrief* brief = battleData->BriefTiles().Find(id);
  const int32_t owner = brief ? brief->Owner() : 0;
  // An unknown owner becomes 0, which keeps the result within 0 to 2; LandAt uses it as an array
  // index.
  return owner == 1 || owner == 2 ? owner : 0;
}

bool TileBoard::TakeNews(int id, const models::TileBrief& brief) {
  // Asking also marks the version as seen, so ask once per tile and refresh. After version 3,
  // another 3 gives false and 4 gives true. Version 0 gives true each time.
  int32_t& seen = versionTiles[static_cast<size_t>(id)];
  const bool changed = brief.Version() == 0 || brief.Version() != seen;
  seen = brief.Version();
  return changed;
}

void TileBoard::RefreshTiles() {
  const auto& briefs = battleData->BriefTiles();
  for (const auto& [id, boss] : listBooses) {
    const models::TileBrief* brief = briefs.Find(id);
    // Without a brief the tile keeps its present picture. The null test must stand before
    // TakeNews, which needs the brief.
    if (brief == nullptr || !TakeNews(id, *brief)) continue;
    // The second time is the moment at which the fever begins.
    boss->ShowBoss(brief->BossReturnAt(), battleData->StopAt() - kFever);
    RefreshMissionMark(*brief, id);
  }
  ShowHeadCount(*AMembers, TILE_BASE_A);
  ShowHeadCount(*BMembers, TILE_BASE_B);
  for (const int id : occupiedCellIds) {
    const models::TileBrief* brief = briefs.Find(id);
    if (brief == nullptr || !TakeNews(id, *brief)) continue;
    ShowTile(id, *brief);
    RefreshMissionMark(*brief, id);
  }
  // Borders and reach come last: the reach moves flags and looks for orders that the loops above
  // have just put up or taken away.
  ShowBorders();
  ShowReach();
}

int TileBoard::HolderOf(int id) const {
  // A negative id stands for a neighbour off the board and belongs to nobody. A base is its
  // guild's whatever its brief says, so it is tested before OwnerOf.
  return id < 0 ? 0 : IsCellBaseA(id) ? 1 : IsCellBaseB(id) ? 2 : OwnerOf(id);
}

// A boss's tile is nobody's: it looks like the land of the guild that has most of what lies beside
// it, and between two like the enemy's.
int TileBoard::LandAt(int id) const {
  if (id < 0 || !HasBoss(id)) return HolderOf(id);
  const int own = playerIsTeamA ? 1 : 2, enemy = 3 - own;
  // Counts the four direct neighbours by holder: index 0 for nobody, 1 for A, 2 for B. It asks
  // HolderOf rather than LandAt, so two bosses side by side can't call each other without end.
  std::array<int, 3> tiles{};
  for (const int beside :
       {Beside(id, 0, 1), Beside(id, -1, 0), Beside(id, 0, -1), Beside(id, 1, 0)})
    ++tiles[static_cast<size_t>(HolderOf(beside))];
  const auto [none, a, b] = tiles;
  // Two neighbours of A and two of nobody give 2 <= 2, so the tile stays neutral. Two of A, one of
  // B and one of nobody give 3 > 1, and A has it.
  if (a + b <= none) return 0;
  return a == b ? enemy : a > b ? 1 : 2;
}

// Each guild's land has one border around it, and none between its own tiles.
void TileBoard::ShowBorders() {
  // The sides run up, left, down, right, so index i matches a turn of i times 90 degrees, and the
  // next entry is the side with which this one forms a corner.
  constexpr struct {
    int columns, rows;
  } kSides[] = {{0, 1}, {-1, 0}, {0, -1}, {1, 0}};  // as a picture turns
  constexpr size_t kAll = std::size(kSides);
  std::array<int, kTiles> holders;
  for (int id = 0; id < kTiles; ++id) holders[static_cast<size_t>(id)] = LandAt(id);
  // Borders depend only on the holders, so a change in troops alone ends here. The array starts
  // with zeros, which matches a board without borders.
  if (holders == drawn_holders_) return;
  drawn_holders_ = holders;
  // A boss's land follows its neighbours, so it can change without news of the boss's own tile.
  for (const auto& [id, boss] : listBooses) boss->ShowLand(LandAt(id), playerIsTeamA ? 1 : 2);
  for (const auto& image : drawn_borders_) borders_.Store(*image);
  for (const auto& image : drawn_corners_) corners_.Store(*image);
  drawn_borders_.clear();
  drawn_corners_.clear();
  const auto put = [](int id, ui::Image& image, const char* sprite, size_t side, Vec2 toward) {
    const Vec2 size = image.GetObject().Place().Size();
    image.SetSprite(sprite);
    image.GetObject().Place().SetTurn(90 * static_cast<float>(side));
    // Moves the picture out until its outer edge meets the cell's. In a cell of 100, a picture 10
    // high moves by 45 and reaches from 40 to 50.
    PutOn(id, image, toward * ((CELL_SIZE - size.y) / 2));
  };
  for (int id = 0; id < kTiles; ++id) {
    const int holder = LandAt(id);
    if (holder == 0) continue;
    const bool ours = (holder == 1) == playerIsTeamA;
    for (size_t i = 0; i < kAll; ++i) {
      const auto &side = kSides[i], &next = kSides[(i + 1) % kAll];
      const int columns = side.columns + next.columns, rows = side.rows + next.rows;
      if (LandAt(Beside(id, side.columns, side.rows)) != holder) {
        drawn_borders_.emplace_back(&borders_.Get());
        put(id, *drawn_borders_.back(), ours ? "LMC_PlayerBorder" : "LMC_EnemyBorder", i,
            {static_cast<float>(side.columns), static_cast<float>(side.rows)});
      } else if (LandAt(Beside(id, next.columns, next.rows)) == holder &&
                 LandAt(Beside(id, columns, rows)) != holder) {
        // Both sides belong to the same holder but the tile between them doesn't, so the borders
        // of the two neighbours would leave a gap at this corner. For i = 0 these are the tiles
        // above, to the left, and above left.
        drawn_corners_.emplace_back(&corners_.Get());
        put(id, *drawn_corners_.back(), ours ? "LMC_PlayerCorner" : "LMC_EnemyCorner", i,
            {static_cast<float>(columns), static_cast<float>(rows)});
      }
    }
  }
}

void TileBoard::ShowHeadCount(ui::Label& label, int base) {
  const models::TileBrief* brief = battleData->BriefTiles().Find(base);
  if (brief && TakeNews(base, *brief)) label.SetText(std::to_string(brief->NumOfWarrior()));
}

// A tile shows one of three things: a flag with its troops if a guild holds it, guards if nobody
// does but warriors stand there, or nothing. Flags go back to their pool, while guards are
// destroyed and copied anew.
void TileBoard::ShowTile(int id, const models::TileBrief& brief) {
  const bool held = OwnerOf(id) != 0;
  Ref<TileBattleNPCCell>& guards = npcCells[id];
  if (guards && (held || brief.NumOfWarrior() < 1)) {
    guards->GetObject().Destroy();
    guards = nullptr;
  }
  Ref<TileBattleOccupiedCell>& cell = held_cells_[id];
  if (held) {
    if (!cell) cell = &poolOccupiedCells.Get();
    cell->ShowCell(true, IsEnemyCell(id), brief.NumOfWarrior());
    PutOn(id, *cell);
    return;
  }
  if (cell) poolOccupiedCells.Store(*cell);
  // The entry has to be cleared, or ShowReach would go on moving a flag that is back in the pool
  // and may serve another tile.
  cell = nullptr;
  if (brief.NumOfWarrior() < 1) return;
  if (!guards) guards = &CopyOf(*npcCell);
  guards->ShowCount(brief.NumOfWarrior());
  PutOn(id, *guards);
}

// The missions of the other guild are its own affair.
void TileBoard::RefreshMissionMark(const models::TileBrief& brief, int id) {
  constexpr Vec2 kAside{20, 20};
  const int32_t mission = playerIsTeamA ? brief.MissionA() : brief.MissionB();
  Ref<ui::Image>& mark = orderCells[id];
  if (mission == 0) {
    if (mark) poolOrderMarks.Store(*mark);
    mark = nullptr;
    return;
  }
  if (!mark) mark = &poolOrderMarks.Get();
  mark->SetSprite(GameAssets::GetOrderMark(mission));
  PutOn(id, *mark, kAside);
  mark->GetObject().SetSiblingIndex(-1);
}

// --- The player ---

std::array<TileBoard::Arrow, 8> TileBoard::Arrows() const {
  // Columns grow to the right and rows upwards. The entries refer to the board's own fields, so
  // the array must not outlive the board.
  return {{{arrowLeft, -1, 0},
           {arrowRight, 1, 0},
           {arrowUp, 0, 1},
           {arrowDown, 0, -1},
           {arrowLeftTop, -1, 1},
           {arrowLeftBot, -1, -1},
           {arrowRightTop, 1, 1},
           {arrowRightBot, 1, -1}}};
}

void TileBoard::PlacePlayer(int position, bool can_go) {
  objCurrentPosition->Place().SetAnchoredPosition(CellPlace(position));
  for (const auto& [arrow, columns, rows] : Arrows()) {
    arrow->SetActive(can_go && IsValidCellId(Beside(position, columns, rows), true));
  }
  // The figure stays visible at its place, but -1 keeps ShowReach from offering any way.
  position_ = can_go ? position : -1;
  ShowReach();
}

bool TileBoard::IsBarred(int id) const {
  const models::TileBrief* brief = battleData->BriefTiles().Find(id);
  // Guards of a neutral tile bar the way as enemies do; an enemy tile without troops doesn't.
  return HasBoss(id) || (brief && brief->NumOfWarrior() > 0 && !IsAllyCell(id));
}

bool TileBoard::IsCrowded(int id) const {
  const auto order = orderCells.find(id);
  // RefreshMissionMark leaves null entries behind, so finding the id isn't enough.
  return HasLandmark(id) || (order != orderCells.end() && order->second);
}

// The tiles around the player: red where somebody bars the way. An arrow stands on the near half of
// each, below the player on the lower one: numbers stand in the upper. A flag steps back from it,
// from the player, from an order, and from what has been built on its tile.
void TileBoard::ShowReach() {
  constexpr float kNearHalf = 0.85f, kLowerHalf = 1.22f;  // from the middle of the player's tile
  constexpr float kBehind = 0.2f;                         // from the middle of the flag's own
  constexpr Vec2 kInCorner{-20, 18}, kOutOfHisLight{-20, 0};
  const bool chooses = selected_ && position_ >= 0;
  const int below = Beside(position_, 0, -1);
  // Each flag is first put back to its basic place, which undoes the shifts made for an earlier
  // position or selection.
  for (const auto& [id, cell] : held_cells_) {
    if (!cell) continue;
    const bool crowded = id == position_ || IsCrowded(id);
    cell->StandAside(!crowded ? Vec2{} : id == below ? kOutOfHisLight : kInCorner);
  }
  int lit = 0;
  for (const auto& [arrow, columns, rows] : Arrows()) {
    // With no figure selected or no way open, each id is -1, so the loop lights nothing and the
    // last line hides all of reach.
    const int id = chooses ? Beside(position_, columns, rows) : -1;
    if (id < 0 || IsCellBase(id)) continue;
    const Vec2 way = Vec2{static_cast<float>(columns), static_cast<float>(rows)} * CELL_SIZE;
    const bool barred = IsBarred(id);
    // With cells of 100, the arrow to the right stands at (85, 0), the upper at (0, 85) and the
    // lower at (0, -122), which is past the middle of its tile at -100.
    arrow->Place().SetAnchoredPosition(
        {way.x * kNearHalf, way.y * (rows < 0 ? kLowerHalf : kNearHalf)});
    arrow->Get<ui::Image>()->SetSprite(barred ? "tile-strike" : "tile-arrow");
    const auto held = held_cells_.find(id);
    // Lower tiles are left out because their arrow stands below the middle. Crowded ones already
    // have their place from the first loop.
    if (held != held_cells_.end() && held->second && rows >= 0 && !IsCrowded(id)) {
      held->second->StandAside(way * kBehind);
    }
    // Lights are taken from the front without gaps, so reach needs one for each arrow that may be
    // lit, up to eight.
    PutOn(id, *reach[lit]);
    reach[lit]->SetSprite(barred ? "tile-barred" : "tile-open");
    reach[lit++]->SetShown(!aims_);
  }
  for (; lit < reach.Count(); ++lit) reach[lit]->SetShown(false);
}

void TileBoard::SelectPlayer(bool selected) {
  objPlayerSelected->SetActive(selected);
  objAnimArrows->SetActive(selected);
  objMe->SetActive(!selected);
  selected_ = selected;
  ShowReach();
}

// --- Where items can be aimed ---

TileBoard::Cells TileBoard::GetAllyCells(int position) const {
  Cells cells;
  for (const auto& [id, brief] : battleData->BriefTiles()) {
    // Only tiles with a brief can be chosen. The player's own tile is left out, as aiming there
    // would take him nowhere.
    if (IsAllyCell(id) && !IsCellBase(id) && id != position) cells.insert(id);
  }
  return cells;
}

TileBoard::Cells TileBoard::GetNeighbourEnemyCells(int position) const {
  Cells cells;
  for (const auto& [id, brief] : battleData->BriefTiles()) {
    const bool near = id != position && IsWithinStep(position, id) && !IsCellBase(id);
    if (near && IsEnemyCell(id) && brief.NumOfWarrior() > 0) cells.insert(id);
  }
  return cells;
}

void TileBoard::HighLightCells(const Cells& cells) {
  aims_ = true;
  ShowReach();
  // Lights that are still wanted stay untouched. Going from {3, 5} to {5, 8} returns the light of
  // 3 to the pool, keeps that of 5 and adds one for 8.
  std::erase_if(castSkillCells, [&](const auto& entry) {
    if (cells.contains(entry.first)) return false;
    poolCastSkill.Store(*entry.second);
    return true;
  });
  for (const int id : cells) {
    Ref<ui::Image>& light = castSkillCells[id];
    if (light) continue;
    light = &poolCastSkill.Get();
    PutOn(id, *light);
    light->GetObject().SetSiblingIndex(-1);
  }
}

void TileBoard::HideHighLightCells() {
  // The empty set returns all lights to the pool but also sets aims_, so the flag can be cleared
  // only afterwards. The second ShowReach then brings the reach back.
  HighLightCells({});
  aims_ = false;
  ShowReach();
}
