#include "data/rules/books.h"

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
  constexpr int32_t kPackOfBooks = 33;
  std::vector<int32_t> books;
  for (const tables::ItemInfo& item : tables::ItemInfo::mapInfo) {
    if (item.UseHandler != kPackOfBooks) continue;
    for (const int32_t book : BooksIn(item)) books.push_back(book);
  }
  return books;
}

}  // namespace DataHelper
