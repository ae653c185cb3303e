#pragma once

#include <map>
#include <string>

// Small secrets that outlive the run: the session token and whose it is. On a device they lie in
// its protected storage, never in the plain settings. Main thread.
class ProtectedStore {
 public:
  using Entries = std::map<std::string, std::string>;

  virtual ~ProtectedStore() = default;

  // The empty string when nothing is stored under `key`.
  virtual std::string Get(const std::string& key) const = 0;

  // False when that can't be written, as on a full disk: then it holds for this run.
  virtual bool Set(const Entries& entries) = 0;
  bool Set(const std::string& key, const std::string& value) { return Set(Entries{{key, value}}); }

  virtual bool Delete(const std::string& key) = 0;
};

// Forgets everything with the process: for tests and trials.
class MemoryProtectedStore : public ProtectedStore {
 public:
  using ProtectedStore::Set;

  std::string Get(const std::string& key) const override {
    const auto entry = entries_.find(key);
    return entry == entries_.end() ? std::string() : entry->second;
  }
  bool Set(const Entries& entries) override {
    for (const auto& [key, value] : entries) entries_[key] = value;
    return true;
  }
  bool Delete(const std::string& key) override {
    entries_.erase(key);
    return true;
  }

 private:
  Entries entries_;
};
