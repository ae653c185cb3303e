/*
 * Resolves a name first among the fixed names, then as a table and a row number.
 */
#include "data/named_texts.h"

#include "data/tables/table_file.h"
#include "data/texts.h"
#include "platform/view/value.h"
#include "texts/names.h"

std::optional<std::string> GameAssets::TextNamed(std::string_view name) {
  for (const auto& [known, id] : texts::kNames) {
    if (known == name) return GetClientText(id);
  }
  const size_t slash = name.find('/');
  const tables::Table* table = tables::Find(name.substr(0, slash));
  int id = 0;
  // Without a slash, slash + 1 would wrap to 0 and read the whole name as the number, so npos is
  // tested first.
  if (table == nullptr || slash == name.npos || !view::ReadText(name.substr(slash + 1), id)) {
    return std::nullopt;
  }
  const void* row = table->rows->Find(id);
  const int32_t text = row == nullptr ? 0 : tables::NameOf(*table, row);
  return text == 0 ? std::nullopt : std::optional(GetLocalizeText(text));
}
