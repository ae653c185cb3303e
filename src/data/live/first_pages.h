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
  int32_t count = 0;  // of all guilds
};

namespace live {

// What a screen of the castle begins with. It is fetched before that opens.
struct FirstPages {
  std::vector<Shared<const models::Index>> opponents;  // around the player's place
  std::optional<GuildPage> guilds;                     // for who is in none
};
FirstPages& First(const PlayerState& player = Player());

}  // namespace live
