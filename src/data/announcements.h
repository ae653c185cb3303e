#pragma once

#include <map>
#include <string>

#include "platform/json/json.h"

// What the game's makers tell the players, by numbers that grow.
namespace announcements {

extern std::map<std::string, json::Value> NewsData;

void LoadReadNews();        // which of them the player has read
void UpdateLatestNewsId();  // from NewsData; throws when an id is no number
bool IsNotifyNews();
void ReadNews();

}  // namespace announcements
