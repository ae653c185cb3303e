#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "platform/core/task.h"

// Plain GET requests beside the game. A request runs as long as somebody holds it. The outcome is
// handed in on the main thread, before the tasks of that frame:
//
//   const auto request = http::Get(url);
//   co_await request;
//   if (request->Ok()) Read(request->Body());
namespace http {

enum class Outcome { Running, Answer, ConnectionError, StatusError };

class Request : public Operation {
 public:
  using Done = std::function<void(const Request&)>;
  using Keep = std::function<void(std::string body)>;

  bool IsDone() const override { return outcome_ != Outcome::Running; }
  Outcome GetOutcome() const { return outcome_; }
  bool Ok() const { return outcome_ == Outcome::Answer; }
  int Status() const { return IsDone() ? status_ : 0; }  // 0 when no answer came
  // The body of a refusal can be read, too. Empty while the request runs.
  std::string_view Body() const { return IsDone() ? std::string_view(body_) : ""; }
  std::string_view Error() const { return IsDone() ? std::string_view(error_) : ""; }

  // Bytes that have arrived so far.
  int64_t Received() const { return received_; }

 private:
  friend class Client;

  std::string url_;
  size_t limit_ = 0;
  Done done_;
  Keep keep_;
  Outcome outcome_ = Outcome::Running;  // what the main thread knows

  // Written by the transfer until that has ended.
  Outcome ending_ = Outcome::Running;
  int status_ = 0;
  std::string body_;
  std::string error_;
  std::atomic<int64_t> received_ = 0;
};

// A document: a list, a page of news. One that is larger once unpacked has failed.
inline constexpr size_t kLargestDocument = 4 << 20;

// Only http and https addresses are asked, and https never leads on to http. `done` runs on the
// main thread, when the request is done.
std::shared_ptr<const Request> Get(std::string url, Request::Done done = nullptr);

// Gives the body to `keep` on the network's own thread, for what takes long, such as checking and
// storing a large file. When that throws, the request has failed, as when the body has more than
// `limit` bytes. However many files are fetched, documents don't wait for them.
std::shared_ptr<const Request> Fetch(std::string url, size_t limit, Request::Keep keep,
                                     Request::Done done = nullptr);

// `text` as a part of an address.
std::string Encoded(std::string_view text);

}  // namespace http
