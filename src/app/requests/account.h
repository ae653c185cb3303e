#pragma once

#include "app/requests/ask.h"

// Creates the role in a kingdom. Sound is as for a new player.
void NET_CreateRole(int32_t kingdomId, OnSuccess onResponse = {});
