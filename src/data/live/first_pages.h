#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "data/player/player.h"
#include "models/forward/guild.h"
#include "models/forward/player.h"
#include "protocol/sync/sync_object.h"

struct GuildPage {
  std::vector<Shared<const models::Guild>> guilds;
  int32_t count = 0;  // how many guilds there are
};

namespace live {

// The first pages of lists, fetched before their screens open.
struct FirstPages {
  std::vector<Shared<const models::Index>> opponents;  // around the player's place
  std::optional<GuildPage> guilds;                     // for who is in none
};
FirstPages& First(const PlayerState& player = Player());

}  // namespace live
