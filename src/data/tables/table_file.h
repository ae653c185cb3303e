#pragma once

#include <span>
#include <string>
#include <string_view>

#include "data/tables/row.h"

// The file of a table: record after record to the end, each an id and the columns in order, all
// numbers big-endian.
namespace tables {

std::span<const Table> All();
const Table* Find(std::string_view name);

// The number of the text that names a row; 0 when its table has none.
int32_t NameOf(const Table& table, const void* row);

// Replaces the rows of `table` by those of the file. False when the file ends inside a record; the
// rows before it stay.
bool ReadFile(const Table& table, std::span<const uint8_t> file);

// Empties all tables and gives their memory back, for tests and fuzzers: rows, texts and lists that
// somebody has kept are gone, too.
void ForgetAll();

// Appends to a file. A record is its id, then each column by its kind.
class Writer {
 public:
  void Int(int32_t value);
  void Long(int64_t value);
  void Float(float value);
  void String(std::string_view text);             // at most 32,767 bytes
  void Ints(std::span<const int32_t> values);     // at most 255
  void Count(size_t lists);                       // of a list of lists; its lists follow
  void Row(const Table& table, const void* row);  // a whole record from a row object

  const std::string& Bytes() const { return bytes_; }

 private:
  std::string bytes_;
};

}  // namespace tables
