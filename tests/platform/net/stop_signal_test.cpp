/*
 * Keeps interrupting a thread inside Pause with signals and checks that it still returns true,
 * since nobody raised the stop.
 */
#include "platform/net/stop_signal.h"

#include <gtest/gtest.h>

#include <csignal>
#include <thread>

// Debuggers, profilers and a phone's own runtime send signals to any thread.
TEST(StopSignal, ASignalOfTheSystemDoesNotCountAsRaised) {
  struct sigaction handled{};
  // SIGUSR1 would end the process without a handler. The flags stay 0, without SA_RESTART, so the
  // system does not resume an interrupted call by itself.
  handled.sa_handler = [](int) {};
  struct sigaction before{};
  sigaction(SIGUSR1, &handled, &before);
  const net::StopSignal stop;
  std::atomic<bool> over = false;
  bool goes_on = false;
  std::thread waiting([&] {
    goes_on = stop.Pause(10);
    over = true;
  });
  while (!over) {
    pthread_kill(waiting.native_handle(), SIGUSR1);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  waiting.join();
  sigaction(SIGUSR1, &before, nullptr);
  EXPECT_TRUE(goes_on);
}
