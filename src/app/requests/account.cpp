#include "app/requests/account.h"

#include "data/player/player_settings.h"
#include "messages/account.h"

void NET_CreateRole(int32_t kingdomId, OnSuccess onResponse) {
  PlayerSettings::ClearSettings();
  Ask(RoleCreateRequest::Create(kingdomId), std::move(onResponse));
}
