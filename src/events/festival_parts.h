#pragma once

#include <cstdint>
#include <string>

class UIController;

// What the windows of several festivals share.

// The server's rewards for the rows of a table, in its order. What comes after the last row is
// left out.
template <class Row, class Rewards>
Rewards ForRowsOf(Rewards rewards) {
  size_t rows = 0;
  while (rows < rewards.size() && Row::mapInfo.Contains(static_cast<int32_t>(rows))) ++rows;
  rewards.resize(rows);
  return rewards;
}

std::string NameOfDay(int64_t local_seconds);  // "Thứ Hai"

// The server may end a festival while its window is open: then it closes, and the player is told.
bool CloseIfOver(UIController& window, int32_t eventId);

// "Trần Hưng Đạo (Thiên Trường)", the name in the colour of his gifts; empty without a hero.
std::string HeroAndLand(int32_t heroId);
