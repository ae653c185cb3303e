#include "data/player/server_clock.h"

#include "messages/account.h"
#include "platform/core/clock.h"

int64_t ServerClock::DiffClientServerTime = 0;

int64_t ServerClock::ServerNow() {
  return static_cast<int64_t>(clocks::DeviceUtc()) - DiffClientServerTime;
}

double ServerClock::ServerNow2() {
  return clocks::DeviceUtc() - static_cast<double>(DiffClientServerTime);
}

void ServerClock::Reset(const JoinGameResponse& response, int timeZone) {
  TimeZoneShiftSeconds = timeZone;
  SetServerTime(response.Time);
}

void ServerClock::SetServerTime(int64_t seconds) {
  server_time_ = seconds;
  client_time_ = clocks::RealSeconds();
  DiffClientServerTime = static_cast<int64_t>(clocks::DeviceUtc()) - seconds;
}

int64_t ServerClock::SecondOfDay() const {
  constexpr int64_t kDay = 86400;
  const auto passed = static_cast<int64_t>(clocks::RealSeconds() - client_time_);
  const int64_t now = (server_time_ + TimeZoneShiftSeconds + passed) % kDay;
  return now < 0 ? now + kDay : now;
}
