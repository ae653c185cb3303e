/*
 * Sends attacks, saves formations, finds opponents and fetches battle scripts to replay. An attack
 * stores its formation's index in the local settings, where AttackForceFormationIndex reads it
 * back. The four script functions share PullScript, which answers from the maps in live::Scripts
 * when it can and fills them from good replies. They differ in the map, in the request and in
 * whether the answer is merged into the player's models.
 */
#include "session/requests/fights.h"

#include "calls/fights.h"
#include "data/live/scripts.h"
#include "data/player/player.h"
#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "messages/boss.h"
#include "messages/coloa_war.h"
#include "messages/fights.h"
#include "messages/tile_war.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/player.h"

namespace {

using live::KnownScripts;

// Scripts are kept by their ids until the player's model is made anew; an empty one is asked for
// again.
template <class Reply>
void PullScript(int32_t id, KnownScripts::Scripts KnownScripts::* cache, Request request,
                OnScript onResponse, bool sync = false) {
  // `cache` picks one map among several, so the same id in two kinds of battle doesn't collide.
  const KnownScripts::Scripts& known = live::Scripts().*cache;
  // A hit calls back before this function returns, and the request already built is dropped
  // unsent. A miss calls back later, from the reply, so callers have to cope with both orders.
  if (const auto found = known.find(id); found != known.end()) return onResponse(found->second);
  Ask<Reply>(std::move(request),
             [id, cache, onResponse = std::move(onResponse)](const std::shared_ptr<Reply>& reply) {
               // Success alone isn't enough, as the script may be null; that is tested before its
               // army is read. The store is looked up anew instead of holding on to `known`, since
               // it may have been replaced while the request was under way.
               if (reply->Success() && reply->Script && !reply->Script->AttackerArmy().empty()) {
                 (live::Scripts().*cache)[id] = reply->Script;
               }
               // Refused answers get here too, with a script that may be null. `onResponse` has to
               // be set, as it is called untested both here and on a hit.
               onResponse(reply->Script);
             },
             {.sync = sync});
}

// A formation that is missing goes out empty.
const ForceData& At(const Forces& forces, size_t place) {
  // Static because a reference to it is returned and must outlive the call.
  static const ForceData none;
  // With two formations in the list, places 0 and 1 come from it and place 2 gets the empty one.
  return place < forces.size() ? forces[place] : none;
}

}  // namespace

void NET_PvP(const std::string& enemyId, const ForceData& forcesData, int32_t revengeScriptId,
             int32_t formationIndex, OnReply<PvpResponse> onResponse) {
  // The index stays on the device: the request carries the formation itself, not its number.
  PlayerSettings::LocalAttackForceFormation = formationIndex;
  Ask(PvpRequest::Create(forcesData, enemyId, revengeScriptId), std::move(onResponse));
}

void NET_PvE(int32_t castleId, const ForceData& forcesData, int32_t forceIdx,
             int32_t formationIndex, OnReply<PveCampaignResponse> onResponse) {
  PlayerSettings::LocalAttackForceFormation = formationIndex;
  Ask(PveCampaignRequest::Create(forcesData, castleId, forceIdx), std::move(onResponse));
}

int32_t AttackForceFormationIndex() {
  const auto& last = PlayerSettings::LocalAttackForceFormation;
  return last.Exists() ? last.Get() : Player().Battle().SelectedPvpForce();
}

void NET_Setup_PVP_Forces(const Forces& forcesDataList, int32_t forceIndex, OnSuccess onResponse) {
  // Three formations go out whatever the length of the list: a short one is filled up, and entries
  // from the fourth on are left out.
  Ask(SetupPvpAtkForcesRequest::Create(At(forcesDataList, 0), At(forcesDataList, 1),
                                       At(forcesDataList, 2), forceIndex),
      std::move(onResponse));
}

void NET_BoPhong_Forces(const Forces& forcesDataList, int32_t forceIndex, OnSuccess onResponse) {
  Ask(BoPhong2Request::Create(At(forcesDataList, 0), At(forcesDataList, 1), At(forcesDataList, 2),
                              forceIndex),
      std::move(onResponse));
}

void NET_FetchOpponentsFocus(const std::string& pivotId, int32_t numPerPage,
                             OnOpponents onResponse) {
  NET_FetchOpponents(
      pivotId, numPerPage, numPerPage, true, false,
      [onResponse = std::move(onResponse)](const std::shared_ptr<FetchOpponensResponse>& reply) {
        // A refusal ends here, so the overlay has to be taken down on this path as well.
        if (!reply->Success()) return GameUI::Instance().HideLoading();
        // The list is handed over from the overlay's own callback. Capturing `reply` keeps the
        // opponents alive until then.
        GameUI::Instance().HideLoading(
            [reply, onResponse] { onResponse(reply->Opponents->CopyValues()); });
      });
}

void NET_FetchOpponentsFocusMe(int32_t numPerPage, OnOpponents onResponse) {
  NET_FetchOpponentsFocus(Player().Index().UserId(), numPerPage, std::move(onResponse));
}

void NET_PullFightingScript(int32_t scripId, const std::string& attackerId, OnScript onResponse) {
  // The only one of the four to ask for `sync`, so its answer is merged into the player's models
  // before the script is handed on.
  PullScript<PullFightingScriptResponse>(scripId, &KnownScripts::FightingScripts,
                                         PullFightingScriptRequest::Create(scripId, attackerId),
                                         std::move(onResponse), true);
}

void NET_TileBattlePullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) {
  PullScript<TdcPullScriptResponse>(scriptId, &KnownScripts::TDC_FightingScripts,
                                    TdcPullScriptRequest::Create(scriptId, roomId),
                                    std::move(onResponse));
}

void NET_COLOA_PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) {
  PullScript<ColoaPullFightingScriptResponse>(
      scriptId, &KnownScripts::CoLoa_FightingScripts,
      ColoaPullFightingScriptRequest::Create(scriptId, roomId), std::move(onResponse));
}

void NET_BinhLoanPullScript(int32_t sessionId, int32_t scriptId, OnScript onResponse) {
  // The session comes first in this function, while the others begin with the script. Only
  // `scriptId` is the key in the map; `sessionId` matters just for the request.
  PullScript<BinhloanPullscriptResponse>(scriptId, &KnownScripts::BinhLoan_FightingScripts,
                                         BinhloanPullscriptRequest::Create(sessionId, scriptId),
                                         std::move(onResponse));
}
