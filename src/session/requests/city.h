#pragma once

#include <map>
#include <vector>

#include "session/requests/ask.h"

// Who works where: hero ids by post, 1 to 18. A post that is missing goes out empty.
void NET_EditStaffBuildings(const std::map<int32_t, std::vector<int32_t>>& staffs,
                            OnSuccess onResponse = {});
