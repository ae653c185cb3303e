#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

#include "platform/core/geometry.h"

// The board of the ThanhDam war: 13 by 7 tiles, 0 at the upper left. Columns and rows count from
// the middle tile, up and to the right; so do places, in units of the screen. Each guild has a base
// of four tiles in a corner, side A at the lower left and side B at the upper right.
struct TileGrid {
  static constexpr int kColumns = 13, kRows = 7, kTiles = kColumns * kRows;
  static constexpr float CELL_SIZE = 78;

  static constexpr int GetCol(int id) { return id % kColumns - 6; }
  static constexpr int GetRow(int id) { return 3 - id / kColumns; }
  static constexpr int GetCellId(int r, int c) { return c - kColumns * r + 45; }
  static constexpr Vec2 CellPlace(int id) {
    return {static_cast<float>(GetCol(id)) * CELL_SIZE, static_cast<float>(GetRow(id)) * CELL_SIZE};
  }

  // The tile that stands for a whole base: it has the head count, and people set out from it.
  static constexpr int TILE_BASE_A = 66, TILE_BASE_B = 24;
  static constexpr std::array kBaseA{65, 66, 78, 79}, kBaseB{11, 12, 24, 25};
  static constexpr bool IsCellBaseA(int id) {
    return std::ranges::find(kBaseA, id) != kBaseA.end();
  }
  static constexpr bool IsCellBaseB(int id) {
    return std::ranges::find(kBaseB, id) != kBaseB.end();
  }
  static constexpr bool IsCellBase(int id) { return IsCellBaseA(id) || IsCellBaseB(id); }
  static constexpr bool IsValidCellId(int id, bool excludeBase) {
    return id >= 0 && id < kTiles && !(excludeBase && IsCellBase(id));
  }

  // The tile so many columns and rows away; -1 beyond the edge.
  static constexpr int Beside(int id, int columns, int rows) {
    const int c = GetCol(id) + columns, r = GetRow(id) + rows;
    return c < -6 || c > 6 || r < -3 || r > 3 ? -1 : GetCellId(r, c);
  }
  // Whether `to` is at most one step away, also across a corner.
  static constexpr bool IsWithinStep(int from, int to) {
    const int columns = GetCol(from) - GetCol(to), rows = GetRow(from) - GetRow(to);
    return columns >= -1 && columns <= 1 && rows >= -1 && rows <= 1;
  }
};
