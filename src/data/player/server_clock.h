#pragma once

#include <cstdint>

class JoinGameResponse;

// The server decides every time in the game. The difference to the device's clock is taken when the
// player joins; countdowns everywhere are computed against ServerNow.
int64_t ServerNow();  // whole seconds since 1970
double ServerNow2();  // with its fraction, for smooth bars

namespace server_clock {

extern int64_t DiffClientServerTime;  // device minus server

// After each successful join. `timeZone` is the server's, in seconds.
void Reset(const JoinGameResponse& response, int timeZone);
void SetServerTime(int64_t seconds);

// The wall clock in the server's zone. A changed date of the device does not move it.
int Hour();
int Minute();
int Second();
extern int TimeZoneShiftSeconds;

}  // namespace server_clock
