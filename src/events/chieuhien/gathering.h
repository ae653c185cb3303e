#pragma once

#include <cstdint>

#include "models/forward/boss.h"
#include "models/forward/events.h"

// What the pages of the gathering's window read.
namespace gathering {

const models::EventChieuHien& Event();
const models::ChieuHienSession& Session();  // an empty one until it was fetched

int32_t HeroOnOffer();    // whose card is the last treasure; 0 when there is none
int32_t CallsForChest();  // 0 from a server whose row ends before it
bool CanOpenChest();

}  // namespace gathering
