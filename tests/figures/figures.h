#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

class PlayerState;

// Everything that the rules compute, for players and arguments of any kind. The figures must be the
// same on every processor and however the sources were built.
namespace figures {

// Draws that are the same everywhere.
class Draws {
 public:
  explicit Draws(uint64_t seed) : state_(seed) {}
  int32_t Int(int32_t from, int32_t to);  // both included
  int64_t Wide(int bits);                 // of any size up to so many bits, all sizes alike

 private:
  uint64_t Next();
  uint64_t state_;
};

// Reads the tables of the packed content and stops the clock.
void Prepare(const std::string& content);

// Three people of the realm and a thousand random ones, each a hundred times, counted from 1. The
// number is to seed the draws of arguments.
void ForEach(const std::function<void(const PlayerState& player, int number)>& visit);

struct Figure {
  const char* of;  // the formula, as it stands in the source
  int64_t value;
};

}  // namespace figures

namespace DataHelper {
// Calls every formula, with arguments drawn by the number.
std::vector<figures::Figure> Compute(const PlayerState& player, int number);
}  // namespace DataHelper
