/*
 * Keeps frame time, which moves only in BeginFrame, apart from real and UTC time, which are read
 * from the system until Freeze puts stored values in their place. Only the frozen state is atomic;
 * the frame values have no lock.
 */
#include "platform/core/clock.h"

#include <atomic>
#include <chrono>
#include <ctime>

namespace clocks {
namespace {

using System = std::chrono::system_clock;

float frame_seconds = 0;
double game_seconds = 0;
int64_t frame_number = 0;
int target_frame_rate = 60;

// Runs on while the device sleeps, which the library's steady clock doesn't.
double SecondsSinceBoot() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

// Taken once as the program starts, so that RealSeconds counts from about 0 and not from the
// device's boot.
const double start = SecondsSinceBoot();
std::atomic<bool> frozen = false;
std::atomic<double> frozen_real = 0;
std::atomic<double> frozen_utc = 0;

}  // namespace

float FrameSeconds() {
  return frame_seconds;
}
double GameSeconds() {
  return game_seconds;
}
int64_t FrameNumber() {
  return frame_number;
}

double RealSeconds() {
  if (frozen) return frozen_real;
  return SecondsSinceBoot() - start;
}

double DeviceUtc() {
  if (frozen) return frozen_utc;
  return std::chrono::duration<double>(System::now().time_since_epoch()).count();
}

int TargetFrameRate() {
  return target_frame_rate;
}
void SetTargetFrameRate(int frames) {
  // 0 and negative rates become 1.
  target_frame_rate = std::max(1, frames);
}

void BeginFrame(float seconds) {
  frame_seconds = seconds;
  game_seconds += static_cast<double>(frame_seconds);
  ++frame_number;
  // Frozen at 10 s, a frame of 0.5 s takes RealSeconds to 10.5.
  if (frozen) Advance(static_cast<double>(seconds));
}

void Freeze(double real_seconds, double device_utc) {
  frozen_real = real_seconds;
  frozen_utc = device_utc;
  // Set last, so that a thread that sees the flag finds both values already stored.
  frozen = true;
}

void Advance(double seconds) {
  frozen_real = frozen_real + seconds;
  frozen_utc = frozen_utc + seconds;
}

void SetDeviceUtc(double device_utc) {
  frozen_utc = device_utc;
}
void Unfreeze() {
  frozen = false;
}

}  // namespace clocks
