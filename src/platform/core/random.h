#pragma once

#include <cstdint>

// Chance for the game's show (never for anything secret). Equal seeds give equal draws. Main
// thread.
namespace chance {

void Seed(uint64_t seed);

// A real in [from, to], both included.
float Real(float from, float to);

// A whole number in [from, to); `from` when there is none.
int Int(int from, int to);

}  // namespace chance
