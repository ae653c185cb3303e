/*
 * Looks up the row above the current level: at 3, row 4.
 */
#include "models/player.h"
#include "tables/rules.h"

namespace models {

const tables::VipInfo* Vip::NextExpInfo() const {
  return tables::VipInfo::mapInfo.Find(Level() + 1);
}

}  // namespace models
