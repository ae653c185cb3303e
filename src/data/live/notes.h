#pragma once

#include <deque>
#include <string>

namespace live {

// A war's short texts are shown one after the other: takes the oldest, tells how many are left.
inline size_t TakeOldest(std::deque<std::string>& notes, std::string& note) {
  note.clear();
  if (notes.empty()) return 0;
  note = std::move(notes.front());
  notes.pop_front();
  return notes.size();
}

}  // namespace live
