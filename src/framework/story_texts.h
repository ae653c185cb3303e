#pragma once

#include <cstdint>
#include <string>

#include "models/forward/guild.h"
#include "models/forward/quests.h"

class PlayerState;
struct QuestInfo2;

// What quests ask for, what a guild does, and the titles of mails that were answered.
namespace UIHelper {

// Some quests speak of the kingdom's favoured soldiers or of a hero of its own.
std::string GetQuestName(const QuestInfo2& quest, const PlayerState& player);
std::string GetQuestDes(const QuestInfo2& quest, const PlayerState& player);
std::string GetSealEventQuestDesc(const models::Quest& progress);

std::string GuildFunc(int32_t function_id);  // a member's post
std::string GuildResearchEffect(int32_t type, int32_t level);
std::string GuildNextResearchEffect(int32_t type, int32_t level);  // the figure alone
std::string GuildLogLineContent(const models::GuildLog& log);

// A title carries how often its mail was answered: "Hello|3".
std::string ReplyMailTitle(const std::string& title, int replyCount);
int ProcessMailTitle(const std::string& title, std::string& plain_title);  // the count

}  // namespace UIHelper
