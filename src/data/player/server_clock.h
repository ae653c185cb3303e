#pragma once

#include <cstdint>

class JoinGameResponse;

// The server decides every time in the game. The difference to the device's clock is taken when the
// player joins; countdowns everywhere are computed against ServerNow.
class ServerClock {
 public:
  // Shared by all player models of the run. Whole seconds since 1970.
  static int64_t ServerNow();
  static double ServerNow2();           // with its fraction, for smooth bars
  static int64_t DiffClientServerTime;  // device minus server

  // After each successful join. `timeZone` is the server's, in seconds.
  void Reset(const JoinGameResponse& response, int timeZone);
  void SetServerTime(int64_t seconds);

  // The wall clock in the server's zone. A changed date of the device does not move it.
  int Hour() const { return static_cast<int>(SecondOfDay() / 3600); }
  int Minute() const { return static_cast<int>(SecondOfDay() / 60 % 60); }
  int Second() const { return static_cast<int>(SecondOfDay() % 60); }
  int TimeZoneShiftSeconds = 0;

 private:
  int64_t SecondOfDay() const;

  int64_t server_time_ = 0;
  double client_time_ = 0;
};
