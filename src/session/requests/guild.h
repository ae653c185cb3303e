#pragma once

#include <string>

#include "session/requests/ask.h"

// Guild requests that touch the guild's data beside the player's models.
void NET_FetchGuildData(OnSuccess onResponse = {}, bool showLoading = true);
void NET_CreateGuild(const std::string& guildName, int32_t guildType, OnSuccess onResponse = {});
void NET_QuitGuild(OnSuccess onResponse = {});
// A donation in cash is asked for first, one in gold is not. An unknown one sends nothing.
void NET_GuildDonate(int32_t donateId, OnSuccess onResponse = {}, bool needCheck = true);
