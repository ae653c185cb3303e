#pragma once

#include "session/requests/ask.h"

class DacCheResponse;

// `gemId` -1 empties the socket.
void NET_EquipmentPlaceGem(int32_t equipId, int32_t gemId, int32_t heroId, int32_t socketId,
                           OnSuccess onResponse = {});

// What a refinement towards a hero shall keep, and how sure it shall be.
struct PerEquipOptions {
  int32_t materialCount = 0;
  int32_t specificHeroId = 0;
  bool keepHero = false;
  bool keepEffectType = false;
  bool keepEffectVal = false;  // only together with its type
  bool _100PercentSuccess = false;
};
void NET_PerEquipUpgrade(int32_t equipId, int32_t heroId, const PerEquipOptions& options,
                         int32_t cash, OnReply<DacCheResponse> onResponse);
// Takes over what the last refinement gave; `isRevert` keeps the old effect.
void NET_PerEquipConfirmResult(int32_t equipId, int32_t heroId, bool isRevert,
                               OnSuccess onResponse = {});
