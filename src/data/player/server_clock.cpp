/*
 * Game time is the last server time plus the seconds that clocks::RealSeconds has counted since it
 * was set, or the device's date while none is set. The time of day is cut from that sum after the
 * zone shift.
 */
#include "data/player/server_clock.h"

#include "messages/account.h"
#include "platform/core/clock.h"

namespace server_clock {
namespace {

int64_t server_time = 0;  // as the server said it
double client_time = 0;   // when that was

int SecondOfDay() {
  constexpr int64_t kDay = 86400;
  // The remainder keeps the sign of the sum: a shift of -18000 at second 3600 gives -14400, which
  // becomes 72000, hour 20.
  const int64_t now = (ServerNow() + TimeZoneShiftSeconds) % kDay;
  return static_cast<int>(now < 0 ? now + kDay : now);
}

}  // namespace

int TimeZoneShiftSeconds = 0;

void Reset(const JoinGameResponse& response, int timeZone) {
  TimeZoneShiftSeconds = timeZone;
  SetServerTime(response.Time);
}

void SetServerTime(int64_t seconds) {
  constexpr int64_t kYear10000 = 253'402'300'800;  // nobody's clock, and safe to count with
  // A negative time becomes 0, which ServerNow2 takes as not set.
  server_time = std::clamp<int64_t>(seconds, 0, kYear10000);
  client_time = clocks::RealSeconds();
}

int Hour() {
  return SecondOfDay() / 3600;
}
int Minute() {
  return SecondOfDay() / 60 % 60;
}
int Second() {
  return SecondOfDay() % 60;
}

}  // namespace server_clock

int64_t ServerNow() {
  return static_cast<int64_t>(ServerNow2());
}

double ServerNow2() {
  using namespace server_clock;
  if (server_time == 0) return clocks::DeviceUtc();
  return static_cast<double>(server_time) + (clocks::RealSeconds() - client_time);
}
