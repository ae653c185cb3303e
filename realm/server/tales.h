#pragma once

#include <string_view>
#include <vector>

#include "realm/server/topics.h"

// What those of the opening story and the founders tell themselves, before they ask others.
namespace realm {

struct Villager;

// What a tale is about: the story, or he himself as a hero.
inline constexpr std::string_view kTale = "tale", kHimself = "himself";

// His own, then what anybody there would tell with the same words.
const std::vector<Topic>& TalesOf(const Villager& villager);

}  // namespace realm
