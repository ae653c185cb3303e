#pragma once

#include <cstdint>
#include <functional>

// Something that takes its time and can be hurried: a building that grows, or a research. One of
// the ids is 0.
struct SpeedUpTarget {
  int32_t building_id = 0;
  int32_t research_id = 0;

  int64_t FinishedAt() const;  // by the player's state; 0 when it does not run
  bool IsRunning() const;
  bool IsFree() const;  // so little is left that the rest costs nothing
};

// Finishes a work for nothing. `done` runs whatever the server answers.
void FreeSkip(const SpeedUpTarget& target, std::function<void()> done = nullptr);

// Opens the dialog that shortens the wait with items, owned or bought.
void OpenSpeedUp(const SpeedUpTarget& target);
