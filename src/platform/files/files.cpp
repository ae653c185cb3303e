/*
 * Files are looked up in a list of folders and read whole, at once by Read or on a thread of their
 * own by ReadAsync. There a Load goes through the Reader's queue, its thread fills in bytes or an
 * error, and the world's HandIn step passes them to the receiver. A downloaded file that is
 * refused goes round once more, now from the folders. One lock guards the folders and the newer
 * files, another the Reader's queues, and the two are never held together.
 */
#include "platform/files/files.h"

#include <algorithm>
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

// Guards both lists below, which the reading thread may look at while they are replaced. Folders()
// and Newer() don't lock; their callers do.
std::mutex folders_lock;
std::vector<std::string>& Folders() {
  static std::vector<std::string> folders;
  return folders;
}

std::map<std::string, std::string, std::less<>>& Newer() {
  static std::map<std::string, std::string, std::less<>> newer;
  return newer;
}

std::optional<std::string> FindNewer(std::string_view path) {
  const std::lock_guard lock(folders_lock);
  const auto newer = Newer().find(path);
  return newer == Newer().end() ? std::nullopt : std::optional(newer->second);
}

std::optional<std::string> Find(std::string_view path) {
  const std::lock_guard lock(folders_lock);
  for (const std::string& folder : Folders()) {
    std::string whole = folder + "/" + std::string(path);
    std::error_code error;
    // With an error code, a folder that is missing or can't be read counts as not having the file,
    // and the search goes on.
    if (std::filesystem::is_regular_file(whole, error)) return whole;
  }
  return std::nullopt;
}

std::string ReadWhole(const std::optional<std::string>& place, std::string_view path) {
  std::ifstream in;
  // Opened at its end, so that tellg gives the size. Without a place the stream stays closed and
  // ends in the same error as a file that won't open.
  if (place) in.open(*place, std::ios::binary | std::ios::ate);
  if (!in.is_open()) throw std::runtime_error(fmt::format("there is no file {}", path));
  std::string bytes(static_cast<size_t>(in.tellg()), '\0');
  in.seekg(0);
  if (!in.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) {
    throw std::runtime_error(fmt::format("{} can't be read", path));
  }
  return bytes;
}

// A power cut can leave a file of zeros. An empty one may be meant.
bool HoldsAnything(const std::optional<std::string>& bytes) {
  return bytes && (bytes->empty() || bytes->find_first_not_of('\0') != std::string::npos);
}

// Needs no lock of its own: the reading thread is done with it before it enters read_, and the
// Reader's lock passes the writes on.
struct Load : Operation {
  std::string path;
  std::optional<std::string> downloaded;  // where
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
      // Set under the lock, or the thread could miss it between its check and its sleep. A read
      // under way is finished; loads still queued are dropped and never become done.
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
      // Nobody who asks or hands in has to wait for the disk.
      lock.unlock();
      try {
        load->bytes = ReadWhole(load->downloaded ? load->downloaded : Find(load->path), load->path);
      } catch (const std::exception& error) {
        // An exception that left the thread would end the program.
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
      // Taken out first, so that receivers run without the lock: one that calls ReadAsync would
      // otherwise lock it twice.
      ready.swap(read_);
    }
    for (const std::shared_ptr<Load>& load : ready) {
      if (!load->bytes) logging::Error("Files", "{}", load->error);
      bool used = false;
      // A download that is unreadable or all zeros isn't even offered. The game's own file is
      // handed in whatever came of it, as none if it failed.
      if (!load->downloaded || HoldsAnything(load->bytes)) {
        Guarded(load->path, [&] { used = load->received(std::move(load->bytes)); });
      }
      if (load->downloaded && !used) {
        logging::Warning("Files", "{} was downloaded and is of no use", load->path);
        // With this cleared the next round looks in the folders and can't come back here, so there
        // are two tries at most. The bytes must go too: moved from, they would still count as
        // present if the second read failed.
        load->downloaded.reset();
        load->bytes.reset();
        Ask(load);
        continue;
      }
      // Frees what the receiver captured, as the operation may be kept long after.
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
}

bool Exists(std::string_view path) {
  return Find(path).has_value();
}

std::string Read(std::string_view path) {
  return ReadWhole(Find(path), path);
}

std::shared_ptr<const Operation> ReadAsync(std::string path, Received received) {
  auto load = std::make_shared<Load>();
  // Settled now, whereas the folders are searched only when the thread gets to it.
  load->downloaded = FindNewer(path);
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
