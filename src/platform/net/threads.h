#pragma once

#include <functional>

// Threads that nobody waits for. Whatever one touches it must own, by itself or with others, so
// that it may end when it likes.
namespace threads {

// Raises std::system_error when the system has no thread left.
void Start(std::function<void()> work);

int Running();

// Waits until all have ended: for tests and the program's end. False when `seconds` pass before.
bool WaitForAll(double seconds);

}  // namespace threads
