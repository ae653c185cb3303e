#pragma once

#include <cstdint>

class JoinGameResponse;

// The server decides every time in the game; countdowns everywhere are computed against ServerNow.
// It goes on from what the server said when the player joined, also while the phone sleeps; the
// phone's own date, which the player can change, has no say. Before the first join nothing better
// is known than that date.
int64_t ServerNow();  // whole seconds since 1970
double ServerNow2();  // with its fraction, for smooth bars

namespace server_clock {

// After each successful join. `timeZone` is the server's, in seconds.
void Reset(const JoinGameResponse& response, int timeZone);
void SetServerTime(int64_t seconds);  // 0: nobody has said it

// The wall clock in the server's zone.
int Hour();
int Minute();
int Second();
extern int TimeZoneShiftSeconds;

}  // namespace server_clock
