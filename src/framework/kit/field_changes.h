#pragma once

#include <functional>
#include <vector>

#include "protocol/sync/sync_object.h"

// Tells when the server has changed one of these fields of a model, or anything of it when none is
// named; once for each message. Ends with its owner. A screen that redraws as a whole is better off
// with ModelWatch.
void OnFieldsChanged(const SyncClientObject& model, std::vector<int32_t> keys, const Watched& owner,
                     std::function<void()> hear);
