#pragma once

#include <functional>
#include <vector>

#include "models/heroes.h"

// The heroes of somebody else, to be looked at one by one, beginning with the one at `index`;
// `level` and `glory` are their lord's. The hero screens fill it in; until then there is nothing to
// open.
inline std::function<void(std::vector<Shared<const models::Hero>> heroes, int index, int level,
                          int64_t glory)>
    ViewHeroes;
