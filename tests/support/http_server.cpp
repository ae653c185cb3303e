/*
 * Answers HTTP requests on a loopback port from a thread of its own, one connection at a time:
 * each is accepted, read to the end of its headers, looked up, answered and closed. The test's
 * thread may change what is served meanwhile, so both sides take the same lock.
 */
#include "support/http_server.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <fstream>
#include <stdexcept>

HttpServer::HttpServer() {
  socket_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  // The port is left at 0, so the system picks a free one, and getsockname then tells which.
  if (bind(socket_, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(socket_, 64) != 0 ||
      getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size) != 0) {
    throw std::runtime_error("the web server can't listen");
  }
  port_ = ntohs(address.sin_port);
  thread_ = std::thread([this] { Run(); });
}

HttpServer::~HttpServer() {
  // This wakes the thread from accept, which then fails and ends Run. The socket is closed only
  // after the join, when nobody uses its number any more.
  shutdown(socket_, SHUT_RDWR);
  thread_.join();
  close(socket_);
}

void HttpServer::Serve(const std::string& path, Answer answer) {
  const std::lock_guard lock(lock_);
  answers_[path] = std::move(answer);
}

void HttpServer::ServeFolder(std::string folder) {
  const std::lock_guard lock(lock_);
  folder_ = std::move(folder);
}

std::vector<std::string> HttpServer::Asked() const {
  const std::lock_guard lock(lock_);
  return asked_;
}

HttpServer::Answer HttpServer::Find(const std::string& path) {
  const std::lock_guard lock(lock_);
  asked_.push_back(path);
  // An answer from memory goes before a file of the same path.
  if (const auto answer = answers_.find(path); answer != answers_.end()) return answer->second;
  if (!folder_.empty()) {
    std::ifstream file(folder_ + path, std::ios::binary);
    if (file) return {200, {std::istreambuf_iterator<char>(file), {}}};
  }
  return {404, "not here"};
}

void HttpServer::Run() {
  while (true) {
    const int peer = accept(socket_, nullptr, nullptr);
    if (peer < 0) return;
    std::string request;
    char part[4096];
    while (request.find("\r\n\r\n") == std::string::npos) {
      const ssize_t count = recv(peer, part, sizeof part, 0);
      if (count <= 0) break;
      request.append(part, static_cast<size_t>(count));
    }
    // In "GET /a HTTP/1.1" the first space is at 3, so the path begins at 4 and ends before the
    // space at 6.
    const size_t begin = request.find(' ') + 1;
    const Answer answer = Find(request.substr(begin, request.find(' ', begin) - begin));
    std::this_thread::sleep_for(pause_.load());
    const std::string reply =
        "HTTP/1.1 " + std::to_string(answer.status) +
        " x\r\nConnection: close\r\nContent-Length: " + std::to_string(answer.body.size()) +
        "\r\n\r\n" + answer.body;
    // One send may take only a part of a long reply.
    for (size_t sent = 0; sent < reply.size();) {
      const ssize_t count = send(peer, reply.data() + sent, reply.size() - sent, MSG_NOSIGNAL);
      if (count <= 0) break;
      sent += static_cast<size_t>(count);
    }
    close(peer);
  }
}
