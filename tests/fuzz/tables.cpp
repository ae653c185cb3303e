// Any table or text file: what was read writes a file that reads the same. The first byte says
// which table; 255 is a file of texts.

#include "data/tables/table_file.h"
#include "data/texts.h"
#include "platform/core/log.h"

namespace {

std::string Written(const tables::Table& table, std::span<const uint8_t> file) {
  tables::ReadFile(table, file);
  tables::Writer writer;
  table.rows->ForEach([&](const void* row) { writer.Row(table, row); });
  return writer.Bytes();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  logging::SetEnabled("Texts", false);
  if (size == 0) return 0;
  const std::span<const uint8_t> file(data + 1, size - 1);
  const auto all = tables::All();
  if (data[0] == 255) {
    GameAssets::TextMap texts;
    texts.Read("", {reinterpret_cast<const char*>(file.data()), file.size()});
    for (int id = 0; id < 256; ++id) texts.Find(id);
    return 0;
  }
  const tables::Table& table = all[data[0] % all.size()];
  const std::string once = Written(table, file);
  const std::string again =
      Written(table, {reinterpret_cast<const uint8_t*>(once.data()), once.size()});
  if (again != once) __builtin_trap();
  tables::ForgetAll();
  return 0;
}
