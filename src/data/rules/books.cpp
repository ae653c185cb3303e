#include "data/rules/books.h"

#include <numeric>

#include "tables/equipment.h"

namespace DataHelper {

// Its Params say from which item to which, in pairs.
std::vector<int32_t> BooksIn(const tables::ItemInfo& pack) {
  std::vector<int32_t> books;
  for (size_t i = 0; i + 1 < pack.Params.size(); i += 2) {
    for (int32_t id = pack.Params[i]; id <= pack.Params[i + 1]; ++id) books.push_back(id);
  }
  return books;
}

std::vector<int32_t> StrategyBooks() {
  constexpr int32_t kFirst = 25, kLast = 48;
  std::vector<int32_t> books(kLast - kFirst + 1);
  std::iota(books.begin(), books.end(), kFirst);
  return books;
}

}  // namespace DataHelper
