#pragma once

#include <map>
#include <string>

#include "platform/json/json.h"

// The packs of cash on sale, by id, as the chosen server's list describes them. It is fetched
// beside the sign-in, so it is nobody's.
namespace cash_packs {
inline std::map<std::string, json::Value> mNativePacks;
}
