#pragma once

#include <string>

#include "platform/device/protected_store.h"

// A computer's protected store: one sealed file, and the key to it in another, both readable by
// their owner only. It guards against copied data files, not against programs of the same user.
class SealedStore : public ProtectedStore {
 public:
  explicit SealedStore(std::string folder);
  ~SealedStore() override;

  using ProtectedStore::Set;
  std::string Get(const std::string& key) const override;
  bool Set(const Entries& entries) override;
  bool Delete(const std::string& key) override;

 private:
  bool Load();
  bool Write();
  bool Save();

  std::string path_;
  std::string key_path_;
  std::string key_;
  Entries entries_;
};
