#pragma once

#include <cstdint>

// All the time there is. Game code reads time here and nowhere else, so that a test can set it.
namespace clocks {

// Seconds of the running frame, and of all frames since the start; both stand still within a frame.
float FrameSeconds();
double GameSeconds();
int64_t FrameNumber();

// Real seconds since the start, those that the device slept included. Never jumps, whatever happens
// to the device's date. Any thread.
double RealSeconds();

// The device's UTC clock in seconds since 1970, with fractions. Any thread.
double DeviceUtc();

// How many frames a second the game asks for; it may get fewer.
int TargetFrameRate();
void SetTargetFrameRate(int frames);

// Called by the frame loop only.
void BeginFrame(float seconds);

// While frozen, RealSeconds and DeviceUtc move only by Advance (BeginFrame advances them too).
void Freeze(double real_seconds, double device_utc);
void Advance(double seconds);
void SetDeviceUtc(double device_utc);
void Unfreeze();

}  // namespace clocks
