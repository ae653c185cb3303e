#pragma once

#include <cstdint>
#include <vector>

#include "tables/forward.h"

// Items that teach strategies. Each names its own in Params.
namespace DataHelper {

std::vector<int32_t> BooksIn(const tables::ItemInfo& pack);
std::vector<int32_t> StrategyBooks();  // all of them, in a pack or not

}  // namespace DataHelper
