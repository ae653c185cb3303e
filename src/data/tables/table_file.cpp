#include "data/tables/table_file.h"

#include <bit>
#include <stdexcept>

namespace tables {
namespace {

struct EndOfData {};

// Memory that is never given back: rows, their texts and lists may be kept by anybody.
class Keep {
 public:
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
    left_ = 0;
  }

 private:
  static constexpr size_t kBlock = 1 << 16;
  std::vector<std::unique_ptr<std::byte[]>> blocks_;
  std::byte* at_ = nullptr;
  size_t left_ = 0;
};

Keep& Kept() {
  static Keep& keep = *new Keep;
  return keep;
}

class Reader {
 public:
  explicit Reader(std::span<const uint8_t> bytes) : at_(bytes.data()), end_(at_ + bytes.size()) {}

  bool AtEnd() const { return at_ == end_; }

  template <class T>
  T Number() {
    if (end_ - at_ < static_cast<ptrdiff_t>(sizeof(T))) throw EndOfData{};
    std::make_unsigned_t<T> value = 0;
    for (size_t i = 0; i < sizeof(T); ++i)
      value = static_cast<decltype(value)>(value << 8 | at_[i]);
    at_ += sizeof(T);
    return static_cast<T>(value);
  }

  std::string_view String() {
    const int16_t written = Number<int16_t>();
    if (written <= 0) return {};
    const size_t size = std::min<size_t>(written, end_ - at_);
    return {reinterpret_cast<const char*>(std::exchange(at_, at_ + size)), size};
  }

  Ints ReadInts() {
    const uint8_t count = Number<uint8_t>();
    if (count == 0) return {};
    if (end_ - at_ < count * 4) throw EndOfData{};
    auto* values = reinterpret_cast<int32_t*>(Kept().Take(count * sizeof(int32_t)));
    for (int i = 0; i < count; ++i) values[i] = Number<int32_t>();
    return {values, count};
  }

  IntLists ReadIntLists() {
    const uint8_t count = Number<uint8_t>();
    if (count == 0) return {};
    auto* lists = reinterpret_cast<Ints*>(Kept().Take(count * sizeof(Ints)));
    for (int i = 0; i < count; ++i) lists[i] = ReadInts();
    return {lists, count};
  }

 private:
  const uint8_t* at_;
  const uint8_t* end_;
};

template <class T>
T& At(std::byte* row, const Column& column) {
  return *reinterpret_cast<T*>(row + column.offset);
}

template <class T>
const T& At(const void* row, const Column& column) {
  return *reinterpret_cast<const T*>(static_cast<const std::byte*>(row) + column.offset);
}

void ReadColumn(Reader& reader, const Column& column, std::byte* row) {
  switch (column.kind) {
    case Column::Int:
      At<int32_t>(row, column) = reader.Number<int32_t>();
      break;
    case Column::Long:
      At<int64_t>(row, column) = reader.Number<int64_t>();
      break;
    case Column::Float:
      At<float>(row, column) = std::bit_cast<float>(reader.Number<int32_t>());
      break;
    case Column::String:
      At<std::string_view>(row, column) = reader.String();
      break;
    case Column::Ints:
      At<tables::Ints>(row, column) = reader.ReadInts();
      break;
    case Column::IntLists:
      At<tables::IntLists>(row, column) = reader.ReadIntLists();
      break;
  }
}

int32_t IdOf(const void* row) {
  return *static_cast<const int32_t*>(row);
}

}  // namespace

void FailOutside(size_t index, size_t size) {
  throw std::out_of_range(fmt::format("element {} of a list of {}", index, size));
}

const void* KeepForEver(const void* data, size_t bytes) {
  if (bytes == 0) return nullptr;
  return std::memcpy(Kept().Take(bytes), data, bytes);
}

size_t RowStore::SlotOf(int32_t id) const {
  const size_t mask = slots_.size() - 1;
  size_t slot = (static_cast<uint32_t>(id) * 0x9E3779B1u) & mask;
  while (slots_[slot] >= 0 && IdOf(rows_[slots_[slot]]) != id) slot = (slot + 1) & mask;
  return slot;
}

const void* RowStore::Find(int32_t id) const {
  if (rows_.empty()) return nullptr;
  const int32_t index = slots_[SlotOf(id)];
  return index < 0 ? nullptr : rows_[index];
}

const void* RowStore::Get(int32_t id) const {
  if (const void* row = Find(id)) return row;
  for (const Table& table : All()) {
    if (table.rows == this)
      throw std::out_of_range(fmt::format("{} has no row {}", table.name, id));
  }
  throw std::out_of_range(fmt::format("no row {}", id));
}

void RowStore::Put(const void* row) {
  if ((rows_.size() + 1) * 2 > slots_.size()) {
    slots_.assign(std::max<size_t>(32, slots_.size() * 4), -1);
    for (size_t i = 0; i < rows_.size(); ++i) {
      slots_[SlotOf(IdOf(rows_[i]))] = static_cast<int32_t>(i);
    }
  }
  int32_t& index = slots_[SlotOf(IdOf(row))];
  if (index >= 0) {
    rows_[index] = row;
  } else {
    index = static_cast<int32_t>(rows_.size());
    rows_.push_back(row);
  }
}

void RowStore::Clear() {
  rows_.clear();
  slots_.clear();
}

const Table* Find(std::string_view name) {
  for (const Table& table : All()) {
    if (table.name == name) return &table;
  }
  return nullptr;
}

void ForgetAll() {
  for (const Table& table : All()) table.rows->Clear();
  Kept().Clear();
}

bool ReadFile(const Table& table, std::span<const uint8_t> file) {
  table.rows->Clear();
  if (file.empty()) return true;
  // Texts stay where they are, in a copy of the file.
  const bool has_texts = std::ranges::any_of(
      table.columns, [](const Column& column) { return column.kind == Column::String; });
  const void* bytes = has_texts ? KeepForEver(file.data(), file.size()) : file.data();
  Reader reader({static_cast<const uint8_t*>(bytes), file.size()});
  try {
    while (!reader.AtEnd()) {
      std::byte* row = Kept().Take(table.row_size);
      *reinterpret_cast<int32_t*>(row) = reader.Number<int32_t>();
      for (const Column& column : table.columns) ReadColumn(reader, column, row);
      table.rows->Put(row);
    }
  } catch (const EndOfData&) {
    return false;
  }
  return true;
}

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
  if (text.size() > 32767) throw std::length_error(fmt::format("a text of {} bytes", text.size()));
  bytes_ += static_cast<char>(text.size() >> 8);
  bytes_ += static_cast<char>(text.size());
  bytes_ += text;
}

void Writer::Count(size_t lists) {
  if (lists > 255) throw std::length_error(fmt::format("a list of {}", lists));
  bytes_ += static_cast<char>(lists);
}

void Writer::Ints(std::span<const int32_t> values) {
  Count(values.size());
  for (int32_t value : values) Int(value);
}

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
        Count(At<tables::IntLists>(row, column).size());
        for (const tables::Ints& list : At<tables::IntLists>(row, column)) Ints(list);
        break;
    }
  }
}

}  // namespace tables
