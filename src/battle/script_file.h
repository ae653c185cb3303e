#pragma once

#include <string>
#include <vector>

#include "models/forward/fights.h"
#include "protocol/sync/sync_object.h"

// Battles that come with the game, as readable files: samples, and the one of the opening story.
namespace battle {

// "roles" is content/battles/roles.json. Throws json::Error when it is damaged or missing.
Shared<models::FightingScript> ReadScript(std::string_view name);

}  // namespace battle
