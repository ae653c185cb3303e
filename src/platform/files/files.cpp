#include "platform/files/files.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "platform/core/guard.h"
#include "platform/core/log.h"
#include "platform/core/world.h"

namespace files {

namespace {

std::mutex folders_lock;
std::vector<std::string>& Folders() {
  static std::vector<std::string> folders;
  return folders;
}

std::map<std::string, std::string, std::less<>>& Newer() {
  static std::map<std::string, std::string, std::less<>> newer;
  return newer;
}

std::atomic<int> newer_version = 0;

std::optional<std::string> Find(std::string_view path) {
  const std::lock_guard lock(folders_lock);
  if (const auto newer = Newer().find(path); newer != Newer().end()) return newer->second;
  for (const std::string& folder : Folders()) {
    std::string whole = folder + "/" + std::string(path);
    std::error_code error;
    if (std::filesystem::is_regular_file(whole, error)) return whole;
  }
  return std::nullopt;
}

struct Load : Operation {
  std::string path;
  Received received;
  std::optional<std::string> bytes;
  std::string error;
  bool done = false;
  bool IsDone() const override { return done; }
};

// One thread reads for the whole game, in the order asked; the world hands in what it has read.
class Reader {
 public:
  Reader() {
    World::Instance().AddStep(Phase::HandIn, [this] { HandIn(); });
    thread_ = std::thread([this] { Run(); });
  }
  ~Reader() {
    {
      const std::lock_guard lock(lock_);
      ended_ = true;
    }
    wanted_.notify_one();
    thread_.join();
  }
  void Ask(std::shared_ptr<Load> load) {
    {
      const std::lock_guard lock(lock_);
      asked_.push_back(std::move(load));
    }
    wanted_.notify_one();
  }

 private:
  void Run() {
    std::unique_lock lock(lock_);
    while (true) {
      wanted_.wait(lock, [this] { return ended_ || !asked_.empty(); });
      if (ended_) return;
      const std::shared_ptr<Load> load = asked_.front();
      asked_.pop_front();
      lock.unlock();
      try {
        load->bytes = Read(load->path);
      } catch (const std::exception& error) {
        load->error = error.what();
      }
      lock.lock();
      read_.push_back(load);
    }
  }
  void HandIn() {
    std::vector<std::shared_ptr<Load>> ready;
    {
      const std::lock_guard lock(lock_);
      ready.swap(read_);
    }
    for (const auto& load : ready) {
      if (!load->bytes) logging::Error("Files", "{}", load->error);
      Guarded(load->path, [&] { load->received(std::move(load->bytes)); });
      load->received = nullptr;
      load->done = true;
    }
  }

  std::mutex lock_;
  std::condition_variable wanted_;
  std::deque<std::shared_ptr<Load>> asked_;
  std::vector<std::shared_ptr<Load>> read_;
  bool ended_ = false;
  std::thread thread_;
};

}  // namespace

void SetFolders(std::vector<std::string> folders) {
  const std::lock_guard lock(folders_lock);
  Folders() = std::move(folders);
}

void SetNewer(std::map<std::string, std::string, std::less<>> files) {
  const std::lock_guard lock(folders_lock);
  Newer() = std::move(files);
  ++newer_version;
}

std::map<std::string, std::string, std::less<>> NewerBelow(std::string_view folder) {
  const std::lock_guard lock(folders_lock);
  std::map<std::string, std::string, std::less<>> below;
  for (auto file = Newer().lower_bound(folder);
       file != Newer().end() && file->first.starts_with(folder); ++file) {
    below.insert(*file);
  }
  return below;
}

int NewerVersion() {
  return newer_version;
}

bool Exists(std::string_view path) {
  return Find(path).has_value();
}

std::string Read(std::string_view path) {
  const std::optional<std::string> whole = Find(path);
  std::ifstream in;
  if (whole) in.open(*whole, std::ios::binary | std::ios::ate);
  if (!in.is_open()) throw std::runtime_error(fmt::format("there is no file {}", path));
  std::string bytes(static_cast<size_t>(in.tellg()), '\0');
  in.seekg(0);
  if (!in.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) {
    throw std::runtime_error(fmt::format("{} can't be read", path));
  }
  return bytes;
}

std::shared_ptr<const Operation> ReadAsync(std::string path, Received received) {
  auto load = std::make_shared<Load>();
  load->path = std::move(path);
  load->received = std::move(received);
  World::Instance().Part<Reader>().Ask(load);
  return load;
}

std::shared_ptr<const Operation> All(std::vector<std::shared_ptr<const Operation>> operations) {
  struct Group : Operation {
    std::vector<std::shared_ptr<const Operation>> operations;
    bool IsDone() const override {
      return std::all_of(operations.begin(), operations.end(),
                         [](const auto& each) { return !each || each->IsDone(); });
    }
  };
  auto group = std::make_shared<Group>();
  group->operations = std::move(operations);
  return group;
}

}  // namespace files
