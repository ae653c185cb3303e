#pragma once

#include <vector>

#include "realm/server/topics.h"

// The topics by what one talks about. A line is answered by the first that hears it, and the parts
// are asked in this order: what is said more exactly stands before what is said in passing.
// Himself, SmallTalk, Company and Remarks are between people, the others are about the game. A new
// phrase goes to the topic that tells what one wants to hear; if another hears it before, that one
// listens too widely, or the new phrase needs a topic of its own in an earlier part.
namespace realm::topics {

inline constexpr std::string_view kWhoBeatsWhom =
    "Bộ binh chặn kỵ binh, kỵ binh bắt cung thủ, cung thủ hạ voi, voi giẫm đao binh, đao binh phá "
    "bộ binh.";

inline constexpr std::string_view kHoursOfTickets =
    "Sáng với trưa, ai hết vé thì lại được một Vé chiêu mộ, trưa thứ bảy với chủ nhật được một Vé "
    "cầu hiền.";

inline constexpr std::string_view kHeroesOfOtherLands =
    "Chiêu mộ chỉ ra tướng đất mình. Thẻ tướng đất khác thì ngài xem Lễ hội, mép phải: Hội Chiêu "
    "hiền với Anh hùng hội tụ mỗi kỳ có người khác.";

inline constexpr std::string_view kIdlePeople =
    "Dân rảnh thì cho vào làm: ngài chạm Đồng ruộng hay Phường nghề, kéo Người làm lên. Hết chỗ "
    "thì khai hoang thêm.";

std::vector<Topic> Himself();    // of who answers: where he stands, what he has and has done
std::vector<Topic> OwnArmy();    // of who asks, in his own numbers: armies, wars, places in lists
std::vector<Topic> SmallTalk();  // company, no instructions
std::vector<Topic> Company();    // guilds, friends, quarrels
std::vector<Topic> Fights();     // how one wins
std::vector<Topic> Remarks();    // what is only told
std::vector<Topic> Heroes();     // heroes, and what they wear and learn
std::vector<Topic> Everyday();   // gifts, tasks, research, letters, settings
std::vector<Topic> Wars();       // hours and rules of the wars and the campaign
std::vector<Topic> Castle();     // buildings and stores; last, what nothing else has heard

}  // namespace realm::topics
