#pragma once

#include "realm/server/realm.h"

// What the realm offers over HTTP.
namespace realm {

struct Addresses {
  std::string host;
  uint16_t account;
  uint16_t chat;
  std::string web;
};
std::string ServerListDocument(const std::vector<GameServer>& servers, const Addresses& at);
std::string NewsDocument(int64_t now);
std::string WordListDocument();
std::string PackListDocument();

}  // namespace realm
