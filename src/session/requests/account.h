#pragma once

#include "session/requests/ask.h"

class GiftResponse;

// Requests about the account that need more than a line in the schema.

// A new role in a kingdom, with the sound of a new player.
void NET_CreateRole(int32_t kingdomId, OnSuccess onResponse = {});
// The reward for linking the account with a service. Signs in there first, when that is still to be
// done; nothing is sent when the sign-in fails.
void NET_GetFacebookReward(OnReply<GiftResponse> onResponse);
void NET_GetGoogleReward(OnReply<GiftResponse> onResponse);

// Whether the server keeps sending what a screen shows.
enum class LiveScreen : int32_t {
  Guild = 1,
  ThanhDamWar = 3,
  Arena = 4,
  CoLoaWar = 5,
  CoLoaCastle = 6,
  ChieuHien = 7,
  ThanhDamLobby = 8,
  BinhLoan = 9
};
void NET_ListenUISync(LiveScreen uiType, bool isListen);
// For a fetch that is wanted once: its answer ends the news that it began.
inline OnSuccess Once(LiveScreen screen) {
  return [screen](bool success) {
    if (success) NET_ListenUISync(screen, false);
  };
}
