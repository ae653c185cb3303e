#pragma once

#include <atomic>
#include <chrono>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A web server on this machine that answers GET requests from memory or from a folder.
class HttpServer {
 public:
  struct Answer {
    int status = 200;
    std::string body;
  };

  HttpServer();
  ~HttpServer();

  std::string Address() const { return "http://127.0.0.1:" + std::to_string(port_); }
  void Serve(const std::string& path, Answer answer);
  void ServeFolder(std::string folder);
  void TakeTime(std::chrono::milliseconds for_each) { pause_ = for_each; }
  // The paths that were asked for, with their queries.
  std::vector<std::string> Asked() const;

 private:
  void Run();
  Answer Find(const std::string& path);

  mutable std::mutex lock_;
  std::map<std::string, Answer> answers_;
  std::string folder_;
  std::vector<std::string> asked_;
  std::atomic<std::chrono::milliseconds> pause_{};
  int socket_ = -1;
  int port_ = 0;
  std::thread thread_;
};
