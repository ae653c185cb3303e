#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "protocol/wire/msg_decode.h"

// Every command and reply by name, for logs and tools.
namespace messages {

enum class Server : uint8_t { Game, Account, Chat };

struct Field {
  uint8_t key;
  std::string_view name;
  std::string_view type;  // as in the schema
  bool secret;            // never to be shown
};

struct Command {
  int32_t id;
  std::string_view name;
  Server server;
  std::span<const Field> fields;
  std::string_view reply;
  bool merged;  // the reply changes the player's models
};

struct Reply {
  std::string_view name;
  std::span<const Field> fields;
};

std::span<const Command> Commands();  // by id
std::span<const Reply> Replies();
const Command* FindCommand(int32_t id);

// A request as one line for people: "UpgradeBuildingRequest building_id 3, up_to_level 4". Secrets
// show only that they are there.
std::string Print(const Command& command, const MsgDecode& payload);

}  // namespace messages
