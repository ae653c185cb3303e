#include "data/player/server_clock.h"

#include "messages/account.h"
#include "platform/core/clock.h"

namespace server_clock {
namespace {

int64_t server_time = 0;
double client_time = 0;

int SecondOfDay() {
  constexpr int64_t kDay = 86400;
  const auto passed = static_cast<int64_t>(clocks::RealSeconds() - client_time);
  const int64_t now = (server_time + TimeZoneShiftSeconds + passed) % kDay;
  return static_cast<int>(now < 0 ? now + kDay : now);
}

}  // namespace

int64_t DiffClientServerTime = 0;
int TimeZoneShiftSeconds = 0;

void Reset(const JoinGameResponse& response, int timeZone) {
  TimeZoneShiftSeconds = timeZone;
  SetServerTime(response.Time);
}

void SetServerTime(int64_t seconds) {
  server_time = seconds;
  client_time = clocks::RealSeconds();
  DiffClientServerTime = static_cast<int64_t>(clocks::DeviceUtc()) - seconds;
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
  return static_cast<int64_t>(clocks::DeviceUtc()) - server_clock::DiffClientServerTime;
}

double ServerNow2() {
  return clocks::DeviceUtc() - static_cast<double>(server_clock::DiffClientServerTime);
}
