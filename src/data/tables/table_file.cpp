/*
 * Turns the bytes of a table file into row objects and row objects back into bytes, both steered
 * by the column descriptions of a Table. ReadFile takes raw memory from Keep, writes the id and
 * then the columns at their offsets, and puts the finished row into the table's RowStore, which
 * holds pointers only. Lists and the file copy behind the texts lie in the same Keep, so clearing
 * a store does not invalidate rows handed out earlier; ForgetAll does. Writer::Row must stay the
 * mirror of ReadColumn.
 */
#include "data/tables/table_file.h"

#include <bit>
#include <stdexcept>

#include "protocol/wire/bytes.h"

namespace tables {
namespace {

// Memory that is never given back: rows, their texts and lists may be kept by anybody.
class Keep {
 public:
  // Sizes are rounded up to a multiple of 8, 12 to 16 for instance, so that the next piece is
  // aligned for pointers and 64-bit numbers. When a block is too short its rest is abandoned. A
  // request above 65,536 bytes gets a block of its own size. The memory is not zeroed.
  std::byte* Take(size_t bytes) {
    bytes = (bytes + 7) & ~size_t{7};
    if (bytes > left_) {
      left_ = std::max(bytes, kBlock);
      blocks_.emplace_back(new std::byte[left_]);
      at_ = blocks_.back().get();
    }
    left_ -= bytes;
    return std::exchange(at_, at_ + bytes);
  }
  void Clear() {
    blocks_.clear();
    // With nothing left, the next request for memory starts a new block instead of going on in a
    // freed one.
    left_ = 0;
  }

 private:
  static constexpr size_t kBlock = 1 << 16;
  std::vector<std::unique_ptr<std::byte[]>> blocks_;
  std::byte* at_ = nullptr;
  size_t left_ = 0;
};

// Created on first use and never destroyed, so rows are still readable while other static objects
// are torn down at exit.
Keep& Kept() {
  static Keep& keep = *new Keep;
  return keep;
}

// The result points into the bytes under the reader, which must therefore live as long as the row.
// A negative length is read as 0.
std::string_view ReadString(VrekBinaryReader& reader) {
  const wire::BytesView text = reader.ReadBytes(std::max<int16_t>(reader.ReadInt16BE(), 0));
  return {reinterpret_cast<const char*>(text.data()), text.size()};
}

Ints ReadInts(VrekBinaryReader& reader) {
  const uint8_t count = reader.ReadByte();
  if (count == 0) return {};
  auto* values = reinterpret_cast<int32_t*>(Kept().Take(count * sizeof(int32_t)));
  for (int i = 0; i < count; ++i) values[i] = reader.ReadInt32BE();
  return {values, count};
}

// The outer array is taken first, then the numbers of each list in turn. An empty list takes no
// memory.
IntLists ReadIntLists(VrekBinaryReader& reader) {
  const uint8_t count = reader.ReadByte();
  if (count == 0) return {};
  auto* lists = reinterpret_cast<Ints*>(Kept().Take(count * sizeof(Ints)));
  for (int i = 0; i < count; ++i) lists[i] = ReadInts(reader);
  return {lists, count};
}

template <class T>
T& At(std::byte* row, const Column& column) {
  return *reinterpret_cast<T*>(row + column.offset);
}

template <class T>
const T& At(const void* row, const Column& column) {
  return *reinterpret_cast<const T*>(static_cast<const std::byte*>(row) + column.offset);
}

// Each case must consume just the bytes of its kind, because nothing in the file marks where a
// column begins.
void ReadColumn(VrekBinaryReader& reader, const Column& column, std::byte* row) {
  switch (column.kind) {
    case Column::Int:
      At<int32_t>(row, column) = reader.ReadInt32BE();
      break;
    case Column::Long:
      At<int64_t>(row, column) = reader.ReadInt64BE();
      break;
    case Column::Float:
      At<float>(row, column) = reader.ReadFloatBE();
      break;
    case Column::String:
      At<std::string_view>(row, column) = ReadString(reader);
      break;
    case Column::Ints:
      At<tables::Ints>(row, column) = ReadInts(reader);
      break;
    case Column::IntLists:
      At<tables::IntLists>(row, column) = ReadIntLists(reader);
      break;
  }
}

int32_t IdOf(const void* row) {
  return *static_cast<const int32_t*>(row);
}

}  // namespace

// Only the text columns are touched; the caller has already set the others. GetLocalizeText
// answers the number written here with the text for "unknown".
void CallUnknown(const Table& table, void* row) {
  for (const Column& column : table.columns) {
    if (column.meaning != Column::Text) continue;
    std::memcpy(static_cast<char*>(row) + column.offset, &kUnknownText, sizeof kUnknownText);
  }
}

void FailOutside(size_t index, size_t size) {
  throw std::out_of_range(fmt::format("element {} of a list of {}", index, size));
}

const void* KeepForEver(const void* data, size_t bytes) {
  // An empty list thus has a null pointer and size 0, like a default List.
  if (bytes == 0) return nullptr;
  return std::memcpy(Kept().Take(bytes), data, bytes);
}

const void* RowStore::Find(int32_t id) const {
  const void* const* row = rows_.Find(id);
  return row == nullptr ? nullptr : *row;
}

const void* RowStore::Get(int32_t id) const {
  if (const void* row = Find(id)) return row;
  // A store doesn't know its table, so the name is searched for, and only once the lookup has
  // failed. A store outside All() gets the plain message.
  for (const Table& table : All()) {
    if (table.rows == this)
      throw std::out_of_range(fmt::format("{} has no row {}", table.name, id));
  }
  throw std::out_of_range(fmt::format("no row {}", id));
}

void RowStore::Put(const void* row) {
  // Only the pointer is replaced. The earlier row of this id stays in memory for those who hold
  // it.
  rows_[IdOf(row)] = row;
}

void RowStore::Clear() {
  rows_.Clear();
}

const Table* Find(std::string_view name) {
  for (const Table& table : All()) {
    if (table.name == name) return &table;
  }
  return nullptr;
}

// The stores are emptied first, so that none points into freed memory. QuestInfo2::mapInfo is not
// emptied here: its Info pointers dangle until QuestInfo2::ReadAll runs again.
void ForgetAll() {
  for (const Table& table : All()) table.rows->Clear();
  Kept().Clear();
}

int32_t NameOf(const Table& table, const void* row) {
  for (const Column& column : table.columns) {
    if (column.name == "Name" && column.meaning == Column::Text) return At<int32_t>(row, column);
  }
  return 0;
}

// The old rows leave the store before anything is read, so a failed read does not bring them back.
// An empty file leaves the table empty and counts as whole.
bool ReadFile(const Table& table, std::span<const uint8_t> file) {
  table.rows->Clear();
  if (file.empty()) return true;
  // Texts stay where they are, in a copy of the file.
  const bool has_texts = std::ranges::any_of(
      table.columns, [](const Column& column) { return column.kind == Column::String; });
  // Without text columns no copy is needed, since numbers and lists are copied out while reading.
  const void* bytes = has_texts ? KeepForEver(file.data(), file.size()) : file.data();
  VrekBinaryReader reader({static_cast<const uint8_t*>(bytes), file.size()});
  try {
    while (reader.available() > 0) {
      std::byte* row = Kept().Take(table.row_size);
      *reinterpret_cast<int32_t*>(row) = reader.ReadInt32BE();
      for (const Column& column : table.columns) ReadColumn(reader, column, row);
      // Reached only when all columns were read. If the file ends earlier, the exception skips
      // this and the unfinished row never becomes visible.
      table.rows->Put(row);
    }
  } catch (const wire::DecodeError&) {
    return false;
  }
  return true;
}

// Highest byte first: 258 becomes 0, 0, 1, 2.
void Writer::Int(int32_t value) {
  for (int shift = 24; shift >= 0; shift -= 8) bytes_ += static_cast<char>(value >> shift);
}

void Writer::Long(int64_t value) {
  Int(static_cast<int32_t>(value >> 32));
  Int(static_cast<int32_t>(value));
}

void Writer::Float(float value) {
  Int(std::bit_cast<int32_t>(value));
}

void Writer::String(std::string_view text) {
  // The length is read back as a signed 16-bit number, and a larger one would come out negative
  // and be taken for 0. A text of 300 bytes starts with 1 and 44.
  if (text.size() > 32767) throw std::length_error(fmt::format("a text of {} bytes", text.size()));
  bytes_ += static_cast<char>(text.size() >> 8);
  bytes_ += static_cast<char>(text.size());
  bytes_ += text;
}

void Writer::Count(size_t lists) {
  // The count is a single byte in the file.
  if (lists > 255) throw std::length_error(fmt::format("a list of {}", lists));
  bytes_ += static_cast<char>(lists);
}

void Writer::Ints(std::span<const int32_t> values) {
  Count(values.size());
  for (int32_t value : values) Int(value);
}

// If a text or list is too long this throws, and the part of the record already appended stays in
// the bytes.
void Writer::Row(const Table& table, const void* row) {
  Int(IdOf(row));
  for (const Column& column : table.columns) {
    switch (column.kind) {
      case Column::Int:
        Int(At<int32_t>(row, column));
        break;
      case Column::Long:
        Long(At<int64_t>(row, column));
        break;
      case Column::Float:
        Float(At<float>(row, column));
        break;
      case Column::String:
        String(At<std::string_view>(row, column));
        break;
      case Column::Ints:
        Ints(At<tables::Ints>(row, column));
        break;
      case Column::IntLists:
        // The lists {1, 2} and {} are written as count 2, then count 2 with both numbers, then
        // count 0.
        Count(At<tables::IntLists>(row, column).size());
        for (const tables::Ints& list : At<tables::IntLists>(row, column)) Ints(list);
        break;
    }
  }
}

}  // namespace tables
