#pragma once

#include <functional>
#include <string>

// Counts named events for whoever looks after the game.
class Analytics {
 public:
  virtual ~Analytics() = default;

  // Checks, and mends where it can, what the service needs. Answers later, on the main thread: the
  // empty text when all is there, else what is missing.
  virtual void CheckDependencies(std::function<void(const std::string& problem)> done) = 0;
  virtual void LogEvent(const std::string& name) = 0;
  virtual void SetUserId(const std::string& user_id) = 0;
};
