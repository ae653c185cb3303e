#pragma once

#include <vector>

#include "realm/server/topics.h"

// The topics by what one talks about. A line is answered by the first that hears it, and the parts
// are asked in this order: what is said more exactly stands before what is said in passing.
// Himself, SmallTalk, Company and Remarks are between people, the others are about the game.
namespace realm::topics {

inline constexpr std::string_view kWhoBeatsWhom =
    "Bộ binh chặn kỵ binh, kỵ binh bắt cung thủ, cung thủ hạ voi, voi giẫm đao binh, đao binh phá "
    "bộ binh.";

std::vector<Topic> Himself();
std::vector<Topic> OwnArmy();
std::vector<Topic> SmallTalk();
std::vector<Topic> Company();
std::vector<Topic> Fights();
std::vector<Topic> Remarks();
std::vector<Topic> Heroes();
std::vector<Topic> Everyday();
std::vector<Topic> Wars();
std::vector<Topic> Castle();

}  // namespace realm::topics
