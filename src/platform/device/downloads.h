#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/task.h"

// Data that is newer than the build. Catalogs list files by key and label; files are fetched by
// label, and files::ReadAsync then finds them in place of the built-in ones of the same path.
//
//   const auto check = downloads::CheckForUpdates();
//   co_await check;
//   if (check->Succeeded() && !check->Value().empty()) ...
namespace downloads {

// Goes on in the background and is done on the main thread, before the tasks of that frame.
template <class T>
class Result : public Operation {
 public:
  bool IsDone() const override { return done_; }
  bool Succeeded() const { return done_ && value_.has_value(); }
  const T& Value() const { return value_.value(); }
  const std::string& Error() const { return error_; }

  void Succeed(T value) { End(std::move(value), {}); }
  void Fail(std::string error) { End(std::nullopt, std::move(error)); }

 private:
  void End(std::optional<T> value, std::string error) {
    value_ = std::move(value);
    error_ = std::move(error);
    done_ = true;
  }
  std::optional<T> value_;
  std::string error_;
  bool done_ = false;
};
template <class T>
using Pending = std::shared_ptr<const Result<T>>;

// How far a download is.
struct Progress {
  int64_t received = 0;
  int64_t total = 0;
};

// Where catalogs come from (none: there is only the built-in content) and where files are kept.
// What earlier runs have fetched serves from here on. `form` is that of the game's own content:
// what was published for another one is never seen, and what was fetched for it is deleted.
void Setup(const std::string& address, const std::string& folder, std::string_view form);

// Compares all that was fetched with its catalogs, beside the game. A file that was damaged here
// makes way for the built-in one until it is downloaded anew; false when there was one.
Pending<bool> Check();
// The names of catalogs for which the server has a newer one.
Pending<std::vector<std::string>> CheckForUpdates();
Pending<bool> UpdateCatalogs(const std::vector<std::string>& names);

// Bytes still to be fetched for a label.
Pending<int64_t> DownloadSize(std::string_view label);
// Succeeds when all files of the label are here and whole; true when any of them are new to the
// game.
Pending<bool> Download(std::string_view label);
// Ends what is under way. The files that have come are not fetched again.
void GiveUp();
Progress CurrentProgress();

}  // namespace downloads
