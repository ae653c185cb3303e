/*
 * Translates the choices made about equipment into the values that the requests carry, then sends
 * them.
 */
#include "session/requests/equipment.h"

#include "messages/equipment.h"

void NET_EquipmentPlaceGem(int32_t equipId, int32_t gemId, int32_t heroId, int32_t socketId,
                           OnSuccess onResponse) {
  // Callers write -1 for no gem where the request has 0; other ids pass unchanged.
  Ask(PlaceGemOnItemRequest::Create(gemId == -1 ? 0 : gemId, equipId, heroId, socketId),
      std::move(onResponse));
}

void NET_PerEquipUpgrade(int32_t equipId, int32_t heroId, const PerEquipOptions& options,
                         int32_t cash, OnReply<DacCheResponse> onResponse) {
  // The two effect flags exclude each other: type alone sends true and false, type with value
  // sends false and true, and value without type sends false twice.
  Ask(DacCheRequest::Create(equipId, heroId, options.materialCount, options.specificHeroId,
                            options.keepHero, options.keepEffectType && !options.keepEffectVal,
                            options.keepEffectType && options.keepEffectVal,
                            options._100PercentSuccess, cash),
      std::move(onResponse));
}

void NET_PerEquipConfirmResult(int32_t equipId, int32_t heroId, bool isRevert,
                               OnSuccess onResponse) {
  // The request's flag means the opposite of `isRevert`, so reverting sends false.
  Ask(DacCheConfirmRequest::Create(equipId, heroId, !isRevert), std::move(onResponse));
}
