/*
 * Saves a file by building its new content beside it and then giving that the real name, so a
 * reader never meets half-written content. Write goes through WriteAll, fsync and close before the
 * first rename, since a name must not point to bytes that are not on the disk yet. Descriptor
 * closes the file on each way out, and Read turns a whole file back into one string.
 */
#include "platform/device/durable_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>

#include "platform/core/log.h"

namespace durable {
namespace {

class Descriptor {
 public:
  explicit Descriptor(int value) : value_(value) {}
  Descriptor(const Descriptor&) = delete;
  ~Descriptor() {
    if (value_ >= 0) close(value_);
  }
  bool IsOpen() const { return value_ >= 0; }
  int operator*() const { return value_; }
  // The value is taken out before closing, so the destructor doesn't close a number that may by
  // then belong to another file. Closing can report a late write error, which Write needs to know.
  bool Close() { return close(std::exchange(value_, -1)) == 0; }

 private:
  int value_;
};

bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    // It may take fewer bytes than offered: of 100 it takes 60, and the next turn offers the other
    // 40.
    const ssize_t written = write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    bytes.remove_prefix(static_cast<size_t>(written));
  }
  return true;
}

bool Fail(const std::string& path) {
  // Copied first, as logging may itself change errno.
  const int error = errno;
  logging::Error("Files", "{} can't be saved: {}", path, std::strerror(error));
  return false;
}

}  // namespace

std::string Previous(const std::string& path) {
  return path + ".previous";
}

bool Write(const std::string& path, std::string_view bytes, bool keep_previous) {
  const std::filesystem::path folder = std::filesystem::path(path).parent_path();
  std::error_code ignored;  // opening the file tells whether it worked
  std::filesystem::create_directories(folder, ignored);

  const std::string fresh = path + ".new";
  unlink(fresh.c_str());  // left over from a crash, perhaps with other rights
  Descriptor file(open(fresh.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR));
  if (!file.IsOpen()) return Fail(path);
  if (!WriteAll(*file, bytes) || fsync(*file) != 0 || !file.Close()) {
    Fail(path);
    unlink(fresh.c_str());
    return false;
  }
  // Two renames: a crash between them leaves only the previous name, so a reader must look there
  // too.
  if (keep_previous) std::rename(path.c_str(), Previous(path).c_str());  // the first time: nothing
  if (std::rename(fresh.c_str(), path.c_str()) != 0) return Fail(path);

  // The new name itself must reach the disk, too.
  const Descriptor parent(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
  if (parent.IsOpen()) fsync(*parent);
  return true;
}

std::optional<std::string> Read(const std::string& path) {
  const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
  if (!file.IsOpen()) {
    if (errno != ENOENT) {
      logging::Error("Files", "{} can't be read: {}", path, std::strerror(errno));
    }
    return std::nullopt;
  }
  std::string bytes;
  char part[16 * 1024];
  while (true) {
    const ssize_t count = read(*file, part, sizeof part);
    if (count == 0) return bytes;
    if (count > 0) {
      bytes.append(part, static_cast<size_t>(count));
    } else if (errno != EINTR) {
      logging::Error("Files", "{} can't be read: {}", path, std::strerror(errno));
      return std::nullopt;
    }
  }
}

}  // namespace durable
