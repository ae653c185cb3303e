#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "platform/core/task.h"

// Plain GET requests beside the game. The outcome is handed in on the main thread, before the tasks
// of that frame:
//
//   const auto request = http::Get(url);
//   co_await request;
//   if (request->Ok()) Read(request->Body());
namespace http {

enum class Outcome { Running, Answer, ConnectionError, StatusError };

class Request : public Operation {
 public:
  bool IsDone() const override { return outcome_ != Outcome::Running; }
  Outcome GetOutcome() const { return outcome_; }
  bool Ok() const { return outcome_ == Outcome::Answer; }
  int Status() const { return status_; }  // 0 when no answer came
  const std::string& Body() const { return body_; }
  const std::string& Error() const { return error_; }

  // Bytes that have arrived so far.
  int64_t Received() const { return received_; }

 private:
  friend class Client;

  std::string url_;
  std::function<void(const Request&)> done_;
  Outcome outcome_ = Outcome::Running;
  int status_ = 0;
  std::string body_;
  std::string error_;
  std::atomic<int64_t> received_ = 0;
};

// Only http and https addresses are asked. `done` runs on the main thread, just before the request
// counts as done.
std::shared_ptr<const Request> Get(std::string url,
                                   std::function<void(const Request&)> done = nullptr);

}  // namespace http
