/*
 * Keeps entries in memory and stores them as one encrypted file, with the key in a second file in
 * the same folder. Load reads the key, opens the box and fills the map; each Set, and each Delete
 * that removes something, has Write seal the whole map anew. The file is the nonce, then the box
 * that libsodium makes of the texts: key, value, key, value, each with its length before it.
 */
#include "platform/device/sealed_store.h"

#include <sodium.h>

#include "platform/core/log.h"
#include "platform/device/durable_file.h"

namespace {

// Each text as its length in four bytes and its bytes.
void Append(std::string& bytes, const std::string& text) {
  // Highest byte first, as Take reads it: "abc" becomes 00 00 00 03 and its three bytes.
  const auto size = static_cast<uint32_t>(text.size());
  for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(size >> shift & 0xFF);
  bytes += text;
}

std::string Take(std::string_view& bytes) {
  if (bytes.size() < 4) throw std::runtime_error("cut");
  uint32_t size = 0;
  for (int i = 0; i < 4; ++i)
    size = size << 8 | static_cast<uint8_t>(bytes[static_cast<size_t>(i)]);
  // Compared by subtraction, since 4 + size could overflow where size_t has 32 bits.
  if (bytes.size() - 4 < size) throw std::runtime_error("cut");
  std::string text(bytes.substr(4, size));
  bytes.remove_prefix(4 + size);
  return text;
}

unsigned char* Bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}
const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

// sodium_memzero isn't optimised away, as a plain clearing of a string that nobody reads again may
// be.
void Wipe(std::string& text) {
  sodium_memzero(text.data(), text.size());
}

}  // namespace

SealedStore::SealedStore(std::string folder)
    : path_(folder + "/secrets"), key_path_(folder + "/secrets.key") {
  if (sodium_init() < 0) throw std::runtime_error("the protected store can't draw random numbers");
  if (!Load()) logging::Warning("Settings", "stored sign-ins can't be read; sign in again");
}

SealedStore::~SealedStore() {
  Wipe(key_);
  for (auto& [key, value] : entries_) Wipe(value);
}

bool SealedStore::Load() {
  if (auto key = durable::Read(key_path_); key && key->size() == crypto_secretbox_KEYBYTES) {
    key_ = std::move(*key);
  }
  const std::optional<std::string> sealed = durable::Read(path_);
  if (!sealed) return true;
  if (key_.empty() || sealed->size() < crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES) {
    return false;
  }
  const std::string_view nonce = std::string_view(*sealed).substr(0, crypto_secretbox_NONCEBYTES);
  const std::string_view box = std::string_view(*sealed).substr(crypto_secretbox_NONCEBYTES);
  std::string plain(box.size() - crypto_secretbox_MACBYTES, '\0');
  // Fails when the key is another one or a byte has changed, so no entry comes from altered data.
  if (crypto_secretbox_open_easy(Bytes(plain), Bytes(box), box.size(), Bytes(nonce),
                                 Bytes(std::string_view(key_))) != 0) {
    return false;
  }
  for (std::string_view rest = plain; !rest.empty();) {
    std::string key = Take(rest);
    entries_[std::move(key)] = Take(rest);
  }
  Wipe(plain);
  return true;
}

bool SealedStore::Write() {
  if (key_.empty()) {
    std::string key(crypto_secretbox_KEYBYTES, '\0');
    randombytes_buf(key.data(), key.size());
    // The key must be on the disk before anything is sealed with it, or after a crash the file
    // could not be opened again.
    if (!durable::Write(key_path_, key)) return false;
    key_ = std::move(key);
  }
  std::string plain;
  for (const auto& [key, value] : entries_) {
    Append(plain, key);
    Append(plain, value);
  }
  std::string sealed(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + plain.size(), '\0');
  // A nonce must not serve twice with one key, so each write draws a new one.
  randombytes_buf(sealed.data(), crypto_secretbox_NONCEBYTES);
  crypto_secretbox_easy(Bytes(sealed) + crypto_secretbox_NONCEBYTES, Bytes(std::string_view(plain)),
                        plain.size(), Bytes(sealed), Bytes(std::string_view(key_)));
  Wipe(plain);
  return durable::Write(path_, sealed);
}

std::string SealedStore::Get(const std::string& key) const {
  const auto found = entries_.find(key);
  return found == entries_.end() ? std::string() : found->second;
}

// A full disk has room for it once the old file has left, whose sign-ins may be over.
bool SealedStore::Save() {
  return Write() || (std::remove(path_.c_str()) == 0 && Write());
}

bool SealedStore::Set(const Entries& entries) {
  for (const auto& [key, value] : entries) entries_[key] = value;
  return Save();
}

// A key that isn't stored counts as deleted, without a write.
bool SealedStore::Delete(const std::string& key) {
  return entries_.erase(key) == 0 || Save();
}
