/*
 * Keeps downloaded game files up to date in a folder, each named by the hash of its content. Setup
 * must come first; then CheckForUpdates learns which catalogs the server offers, UpdateCatalogs
 * fetches some of them, and Download fetches a label's missing files and installs them. Fetched
 * files reach the game only through installed_, which Serve passes on by key. Check rereads the
 * installed files on another thread, and HandIn takes its findings back in a step of the World.
 */
#include "platform/device/downloads.h"

#include <sodium.h>

#include <atomic>
#include <filesystem>
#include <set>

#include "platform/core/log.h"
#include "platform/core/world.h"
#include "platform/device/durable_file.h"
#include "platform/device/http.h"
#include "platform/files/files.h"
#include "platform/json/json.h"
#include "platform/net/threads.h"

// On the server and in the folder alike, below the hash of the content's form:
//   catalogs.json          the newest catalogs, name to hash
//   catalogs/HASH.json     a catalog: key, hash, size and labels of each file
//   files/HASH             the files
// Only the folder has installed.json, key to hash: the files that the game reads. A label's files
// change there all at once, after the last of them has arrived.

namespace downloads {
namespace {

using Names = std::map<std::string, std::string, std::less<>>;

constexpr size_t kHashBytes = 32;
// 256 << 20 is 268,435,456 bytes, which still fits an int before it is widened.
constexpr int64_t kLargestFile = 256 << 20;

// 32 bytes become 64 lower-case hex digits, just the form IsHash asks for. Setup must have started
// libsodium before this is called.
std::string HashOf(std::string_view bytes) {
  unsigned char hash[kHashBytes];
  crypto_generichash(hash, sizeof hash, reinterpret_cast<const unsigned char*>(bytes.data()),
                     bytes.size(), nullptr, 0);
  return fmt::format("{:02x}", fmt::join(hash, ""));
}

// With hex digits alone, a name can hold no slash or dot and can't lead out of its folder.
bool IsHash(std::string_view name) {
  return name.size() == 2 * kHashBytes &&
         name.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

// Hashes become file names.
std::string CheckedHash(const json::Value& value) {
  std::string hash = value.Text();
  if (!IsHash(hash)) throw json::Error("a catalog has a broken hash");
  return hash;
}

// One broken hash throws and rejects the whole document, so callers never get half a list.
Names ReadNames(std::string_view text) {
  Names names;
  const json::Value document = json::Parse(text);
  for (const auto& [name, hash] : document.AllMembers()) names[name] = CheckedHash(hash);
  return names;
}

std::string WriteNames(const Names& names) {
  json::Value::Members members;
  for (const auto& [name, hash] : names) members.emplace_back(name, hash);
  return json::Write(std::move(members));
}

struct File {
  std::string hash;
  int64_t size = 0;
  std::set<std::string, std::less<>> labels;
};

// Reads files on a thread of its own and finds those whose names are no longer theirs.
struct Reading {
  std::vector<std::string> files;  // named by their hashes
  std::vector<std::string> damaged;
  // Set last by the thread. Until it is true the main thread must leave damaged alone; afterwards
  // the thread touches nothing more.
  std::atomic<bool> ended = false;
  std::shared_ptr<Result<bool>> result = std::make_shared<Result<bool>>();

  void Run() {
    for (const std::string& file : files) {
      const std::optional<std::string> bytes = durable::Read(file);
      // A file that can't be read counts as damaged, like one whose content has changed.
      if (!bytes || HashOf(*bytes) != std::filesystem::path(file).filename()) {
        damaged.push_back(file);
      }
    }
    ended = true;
  }
};

// Four states follow each other: offered_ is what the server has, catalogs_ what was taken from
// it, wanted_ and sizes_ what those catalogs list, installed_ what the game reads. ListWanted
// builds wanted_ and sizes_ anew together, so they must not be changed apart. installed_ may lag
// behind wanted_ until a label is downloaded.
class Store {
 public:
  Store() {
    World::Instance().AddStep(Phase::HandIn, [this] { HandIn(); });
  }

  void Setup(const std::string& address, const std::string& folder, std::string_view form) {
    if (sodium_init() < 0) throw std::runtime_error("downloads can't be checked");
    // Another form gives another hash and so a fresh subfolder, on the server as well as here.
    const std::string own = HashOf(form);
    address_ = address.empty() ? "" : address + "/" + own;
    folder_ = folder + "/" + own;
    DeleteOthers(folder, own);
    catalogs_ = ReadOwnNames("catalogs.json");
    // Must come after catalogs_ is read and before installed_ is filtered, since IsHere compares
    // with the sizes collected here.
    ListWanted();
    installed_ = ReadOwnNames("installed.json");
    // A file that is gone or has the wrong size is dropped, so the game isn't sent to it. Its key
    // stays in wanted_ if a catalog lists it, and Download then fetches it again.
    std::erase_if(installed_, [this](const auto& file) { return !IsHere(file.second); });
    Serve();
  }

  Pending<bool> Check() {
    // Shared with the thread, which can finish its reading whatever becomes of the Store. The
    // paths are gathered here, so the thread never looks into installed_.
    const auto reading = std::make_shared<Reading>();
    for (const auto& [key, hash] : installed_) reading->files.push_back(folder_ + FilePath(hash));
    threads::Start([reading] { reading->Run(); });
    readings_.push_back(reading);
    return reading->result;
  }

  Pending<std::vector<std::string>> CheckForUpdates() {
    auto result = std::make_shared<Result<std::vector<std::string>>>();
    // Without an address there is no server, and the answer is at once that nothing is newer.
    if (address_.empty()) {
      result->Succeed({});
      return result;
    }
    check_ = http::Get(address_ + "/catalogs.json", [this, result](const http::Request& request) {
      if (!request.Ok()) return result->Fail(std::string(request.Error()));
      try {
        // Replaced only when the whole answer could be read; after a failure the earlier offer
        // still stands.
        offered_ = ReadNames(request.Body());
      } catch (const json::Error& error) {
        return result->Fail(error.what());
      }
      std::vector<std::string> newer;
      for (const auto& [name, hash] : offered_) {
        const auto own = catalogs_.find(name);
        // New names and changed hashes count as newer. A catalog that the server no longer offers
        // is not reported and stays in use.
        if (own == catalogs_.end() || own->second != hash) newer.push_back(name);
      }
      result->Succeed(std::move(newer));
    });
    return result;
  }

  Pending<bool> UpdateCatalogs(const std::vector<std::string>& names) {
    auto result = std::make_shared<Result<bool>>();
    Names updated = catalogs_;
    std::map<std::string, int64_t> missing;
    for (const std::string& name : names) {
      // Only what the last CheckForUpdates brought can be chosen. One unknown name fails the call
      // before anything is fetched.
      const auto offered = offered_.find(name);
      if (offered == offered_.end()) {
        result->Fail("nobody offers the catalog " + name);
        return result;
      }
      updated[name] = offered->second;
      // 0 stands for a size not known, which makes FetchAll use the limit for documents.
      missing[CatalogPath(offered->second)] = 0;
    }
    FetchAll(missing, [this, result, updated = std::move(updated)](const std::string& problem) {
      if (!problem.empty()) return result->Fail(problem);
      catalogs_ = updated;
      if (!durable::Write(folder_ + "/catalogs.json", WriteNames(catalogs_))) {
        return result->Fail("the catalogs can't be stored");
      }
      // Reads the catalogs from the folder, so it can run only after they have all arrived.
      ListWanted();
      result->Succeed(true);
    });
    return result;
  }

  Pending<int64_t> DownloadSize(std::string_view label) {
    auto result = std::make_shared<Result<int64_t>>();
    int64_t size = 0;
    // Missing goes by path, so content shared by keys counts once: two keys with the same hash and
    // 500 bytes add 500, not 1000.
    for (const auto& [path, bytes] : Missing(label)) size += bytes;
    result->Succeed(size);
    return result;
  }

  Pending<bool> Download(std::string_view label) {
    auto result = std::make_shared<Result<bool>>();
    // With nothing missing this calls back at once and still installs, as the files may have come
    // with another label.
    FetchAll(Missing(label), [this, result, name = std::string(label)](const std::string& problem) {
      if (!problem.empty()) return result->Fail(problem);
      const Names before = installed_;
      if (!Install(name)) return result->Fail("the downloaded files can't be stored");
      // True means that the game now reads something else than before, not that something was
      // fetched.
      result->Succeed(installed_ != before);
    });
    return result;
  }

  // Files that have already arrived stay in the folder, and a later Download leaves them out.
  // total_ stays too, so progress falls back to nothing received.
  void GiveUp() {
    check_ = nullptr;
    transfers_.clear();
  }

  // For files of 300 and 700 bytes total_ is 1000; with the first complete and 200 of the second,
  // 500 are received. Catalogs add 0 to the total.
  Progress CurrentProgress() const {
    Progress progress{0, total_};
    for (const auto& transfer : transfers_) progress.received += transfer->Received();
    return progress;
  }

 private:
  // What was fetched for an earlier game.
  static void DeleteOthers(const std::string& folder, const std::string& own) {
    std::error_code error;
    for (const auto& part : std::filesystem::directory_iterator(folder, error)) {
      const std::string name = part.path().filename();
      // Only names that look like hashes are deleted, so whatever else lies in the folder is left
      // alone.
      if (name != own && IsHash(name)) std::filesystem::remove_all(part.path(), error);
    }
  }

  static std::string FilePath(const std::string& hash) { return "/files/" + hash; }
  static std::string CatalogPath(const std::string& hash) { return "/catalogs/" + hash + ".json"; }

  // Looks at existence and size only; comparing the content is left to Check. An installed file
  // that no catalog lists any more has no known size and passes by existing. cmp_equal compares
  // the unsigned file size with the signed one by value.
  bool IsHere(const std::string& hash) const {
    std::error_code error;
    const auto size = std::filesystem::file_size(folder_ + FilePath(hash), error);
    const auto known = sizes_.find(hash);
    return !error && (known == sizes_.end() || std::cmp_equal(size, known->second));
  }

  void HandIn() {
    std::erase_if(readings_, [this](const std::shared_ptr<Reading>& reading) {
      if (!reading->ended) return false;
      std::error_code error;
      for (const std::string& file : reading->damaged) {
        logging::Warning("Downloads", "{} is damaged and is fetched anew", file);
        // Must go before the filter below: a damaged file may still have the right size, and
        // IsHere would keep it.
        std::filesystem::remove(file, error);
      }
      if (!reading->damaged.empty()) {
        std::erase_if(installed_, [this](const auto& file) { return !IsHere(file.second); });
        Serve();
      }
      // Comes after Serve, so that whoever hears of the damage finds the game already off those
      // files.
      reading->result->Succeed(reading->damaged.empty());
      return true;
    });
  }

  // A file that is absent or damaged gives an empty list. Without catalogs.json every offered
  // catalog is newer; without installed.json nothing is served, but Download finds the files still
  // there and only installs them.
  Names ReadOwnNames(const std::string& name) const {
    const std::optional<std::string> text = durable::Read(folder_ + "/" + name);
    if (!text) return {};
    try {
      return ReadNames(*text);
    } catch (const json::Error& error) {
      logging::Warning("Downloads", "{} is damaged and is fetched anew: {}", name, error.what());
      return {};
    }
  }

  // What the catalogs in use want to be here. One that can't be read counts as never fetched.
  void ListWanted() {
    wanted_.clear();
    sizes_.clear();
    std::erase_if(catalogs_, [this](const auto& catalog) {
      const auto& [name, hash] = catalog;
      const std::optional<std::string> text = durable::Read(folder_ + CatalogPath(hash));
      // Dropped from catalogs_, so the next CheckForUpdates reports it as newer if it is still
      // offered.
      if (!text || HashOf(*text) != hash) return true;
      try {
        AddWanted(json::Parse(*text));
      } catch (const json::Error& error) {
        // This catalog stays in use: its hash is right, so fetching it again would bring the same
        // bytes. Entries before the broken one remain wanted.
        logging::Error("Downloads", "catalog {}: {}", name, error.what());
      }
      return false;
    });
  }

  void AddWanted(const json::Value& catalog) {
    for (const json::Value& entry : catalog["files"].Items()) {
      File file{CheckedHash(entry["hash"]), entry["size"].Int64(), {}};
      if (file.size < 0 || file.size > kLargestFile)
        throw json::Error("a catalog has a wrong size");
      for (const json::Value& label : entry["labels"].Items()) file.labels.insert(label.Text());
      // Must precede the move in the next line, which empties file. If two catalogs list the same
      // key, the one whose name sorts later wins.
      sizes_[file.hash] = file.size;
      wanted_[entry["key"].Text()] = std::move(file);
    }
  }

  std::map<std::string, int64_t> Missing(std::string_view label) const {
    std::map<std::string, int64_t> missing;
    for (const auto& [key, file] : wanted_) {
      if (file.labels.contains(label) && !IsHere(file.hash))
        missing[FilePath(file.hash)] = file.size;
    }
    return missing;
  }

  // Fetches files by their paths, and tells in the end what went wrong, if anything.
  void FetchAll(const std::map<std::string, int64_t>& paths,
                std::function<void(const std::string& problem)> done) {
    if (paths.empty()) return done({});
    struct Batch {
      size_t left;
      std::string problem;
      std::function<void(const std::string&)> done;
    };
    // The count starts at the full number and drops with each request, failed or not, so done is
    // called once, after the last. One failure doesn't stop the others.
    const auto batch = std::make_shared<Batch>(Batch{paths.size(), {}, std::move(done)});
    // A new batch lets go of the requests of the one before, so there is only one at a time to
    // show progress for.
    transfers_.clear();
    total_ = 0;
    for (const auto& [path, size] : paths) {
      total_ += size;
      // Captures copies only and doesn't touch the Store. The stem is the hash for both kinds of
      // path: "/files/HASH" and "/catalogs/HASH.json" both give HASH.
      auto keep = [file = folder_ + path,
                   hash = std::filesystem::path(path).stem().string()](const std::string& bytes) {
        if (HashOf(bytes) != hash) throw std::runtime_error("what arrived is damaged");
        if (!durable::Write(file, bytes)) throw std::runtime_error("there is no room for it");
      };
      // What no catalog tells the size of is a catalog.
      const size_t limit = size > 0 ? static_cast<size_t>(size) : http::kLargestDocument;
      transfers_.push_back(http::Fetch(address_ + path, limit, std::move(keep),
                                       [batch](const http::Request& request) {
                                         // Later successes leave problem as it is; of several
                                         // failures the last is told.
                                         if (!request.Ok()) batch->problem = request.Error();
                                         if (--batch->left == 0) batch->done(batch->problem);
                                       }));
    }
  }

  // Works on a copy and writes it before installed_ changes, so a failed write leaves the game
  // with the old set. Keys no catalog wants are dropped, and the label's keys get their new
  // hashes: with a and b installed and only a wanted, under this label, a alone remains.
  bool Install(const std::string& label) {
    Names installed = installed_;
    std::erase_if(installed, [this](const auto& file) { return !wanted_.contains(file.first); });
    for (const auto& [key, file] : wanted_) {
      if (file.labels.contains(label)) installed[key] = file.hash;
    }
    if (installed == installed_) return true;
    if (!durable::Write(folder_ + "/installed.json", WriteNames(installed))) return false;
    installed_ = std::move(installed);
    Serve();
    // After Serve, when the game has been pointed away from the files that now go.
    Sweep();
    return true;
  }

  // The game finds the installed files by their keys from now on.
  void Serve() const {
    Names places;
    for (const auto& [key, hash] : installed_) places[key] = folder_ + FilePath(hash);
    files::SetNewer(std::move(places));
  }

  // Frees the room of files that nothing names any more.
  void Sweep() const {
    std::set<std::string> named;
    for (const auto& [key, hash] : installed_) named.insert(hash);
    for (const auto& [key, file] : wanted_) named.insert(file.hash);
    for (const auto& [name, hash] : catalogs_) named.insert(hash + ".json");
    std::error_code error;
    for (const char* part : {"/files", "/catalogs"}) {
      for (const auto& file : std::filesystem::directory_iterator(folder_ + part, error)) {
        if (!named.contains(file.path().filename())) std::filesystem::remove(file.path(), error);
      }
    }
  }

  std::string address_;
  std::string folder_;
  Names offered_;                                      // catalogs of the server, by its last answer
  Names catalogs_;                                     // those in use
  std::map<std::string, File, std::less<>> wanted_;    // by key
  std::map<std::string, int64_t, std::less<>> sizes_;  // of those, by hash
  Names installed_;
  std::vector<std::shared_ptr<Reading>> readings_;
  std::shared_ptr<const http::Request> check_;
  std::vector<std::shared_ptr<const http::Request>> transfers_;  // of the latest batch
  int64_t total_ = 0;
};

// Asks the World each time instead of keeping a static, so the Store belongs to the World in use.
Store& TheStore() {
  return World::Instance().Part<Store>();
}

}  // namespace

void Setup(const std::string& address, const std::string& folder, std::string_view form) {
  TheStore().Setup(address, folder, form);
}
Pending<bool> Check() {
  return TheStore().Check();
}
Pending<std::vector<std::string>> CheckForUpdates() {
  return TheStore().CheckForUpdates();
}
Pending<bool> UpdateCatalogs(const std::vector<std::string>& names) {
  return TheStore().UpdateCatalogs(names);
}
Pending<int64_t> DownloadSize(std::string_view label) {
  return TheStore().DownloadSize(label);
}
Pending<bool> Download(std::string_view label) {
  return TheStore().Download(label);
}
void GiveUp() {
  TheStore().GiveUp();
}
Progress CurrentProgress() {
  return TheStore().CurrentProgress();
}

}  // namespace downloads
