/*
 * One 64-bit counter feeds both kinds of draw: each draw moves it on once and scrambles the
 * result, so a seed fixes all that follows.
 */
#include "platform/core/random.h"

#include <chrono>

namespace chance {
namespace {

// SplitMix64: small, the same on every platform, good enough for dust and footsteps.
uint64_t state = static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count());

uint64_t Next() {
  uint64_t z = state += 0x9E3779B97F4A7C15u;
  z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
  z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
  return z ^ (z >> 31);
}

}  // namespace

void Seed(uint64_t seed) {
  state = seed;
}

float Real(float from, float to) {
  // The upper 24 bits fit a float exactly, so both ends can come up.
  const float part = static_cast<float>(Next() >> 40) / static_cast<float>((1 << 24) - 1);
  return from + (to - from) * part;
}

int Int(int from, int to) {
  // An empty range uses up no draw.
  if (to <= from) return from;
  const auto range = static_cast<uint64_t>(static_cast<int64_t>(to) - from);
  return static_cast<int>(from + static_cast<int64_t>(Next() % range));
}

}  // namespace chance
