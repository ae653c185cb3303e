#pragma once

#include <string>
#include <vector>

#include "models/forward/fights.h"
#include "models/forward/player.h"
#include "protocol/messages/message.h"
#include "session/requests/ask.h"

class PvpResponse;
class PveCampaignResponse;

// Attacks, with the formation that the player chose; the choice is kept even when they fail.
void NET_PvP(const std::string& enemyId, const ForceData& forcesData, int32_t revengeScriptId,
             int32_t formationIndex, OnReply<PvpResponse> onResponse);
void NET_PvE(int32_t castleId, const ForceData& forcesData, int32_t forceIdx,
             int32_t formationIndex, OnReply<PveCampaignResponse> onResponse);

// The formation last attacked with on this device, else the one that the server keeps as chosen.
int32_t AttackForceFormationIndex();

// The three formations of attack or defence, and which is in use.
using Forces = std::vector<ForceData>;
void NET_Setup_PVP_Forces(const Forces& forcesDataList, int32_t forceIndex,
                          OnSuccess onResponse = {});
void NET_BoPhong_Forces(const Forces& forcesDataList, int32_t forceIndex,
                        OnSuccess onResponse = {});

// Gets the players around one in the ranking, once the overlay has gone. Not called after a
// failure.
using OnOpponents = std::function<void(const std::vector<Shared<const models::Index>>& opponents)>;
void NET_FetchOpponentsFocus(const std::string& pivotId, int32_t numPerPage,
                             OnOpponents onResponse);
void NET_FetchOpponentsFocusMe(int32_t numPerPage, OnOpponents onResponse);

// A battle to replay. One that was fetched in this run comes at once; none when it can't be had.
using OnScript = std::function<void(const Shared<models::FightingScript>& script)>;
void NET_PullFightingScript(int32_t scripId, const std::string& attackerId, OnScript onResponse);
void NET_TileBattlePullScript(int32_t scriptId, int32_t roomId, OnScript onResponse);
void NET_COLOA_PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse);
void NET_BinhLoanPullScript(int32_t sessionId, int32_t scriptId, OnScript onResponse);
