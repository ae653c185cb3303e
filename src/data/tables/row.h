#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/core/ordered_map.h"

// What the rows of the configuration tables are made of. The row classes themselves come from
// schema/tables: include "tables/heroes.h" for HeroInfo, "tables/forward.h" for its name alone.
//
// Everything that was ever read stays in memory until the game ends, so a row, a text or a list
// taken from a table may be kept, also when the table is read again meanwhile.
namespace tables {

// An id that is a constant. One that comes from a server, a player or the phone may have no row,
// and the compiler refuses it in brackets: ask Find, or OrUnknown.
struct NamedId {
  template <std::convertible_to<int32_t> Id>
  consteval NamedId(Id id) : value(id) {}
  int32_t value;
};

struct Table;

// The number of the text that stands for every text of an unknown row.
inline constexpr int32_t kUnknownText = -1;

void CallUnknown(const Table& table, void* row);
[[noreturn]] void FailOutside(size_t index, size_t size);
const void* KeepForEver(const void* data, size_t bytes);

// A column of several values. No value was ever sent as "absent": such a list is empty.
template <class T>
class List {
 public:
  using value_type = T;
  using const_iterator = const T*;

  constexpr List() = default;
  constexpr List(const T* data, uint32_t size) : data_(data), size_(size) {}
  List(std::initializer_list<T> values)
      : data_(static_cast<const T*>(KeepForEver(values.begin(), values.size() * sizeof(T)))),
        size_(static_cast<uint32_t>(values.size())) {}

  const T& operator[](size_t index) const {
    if (index >= size_) FailOutside(index, size_);
    return data_[index];
  }
  T ValueOr(size_t index, T otherwise) const { return index < size_ ? data_[index] : otherwise; }
  const T* begin() const { return data_; }
  const T* end() const { return data_ + size_; }
  size_t size() const { return size_; }
  bool empty() const { return size_ == 0; }

 private:
  const T* data_ = nullptr;
  uint32_t size_ = 0;
};

using Ints = List<int32_t>;
using IntLists = List<Ints>;

struct Column {
  enum Kind : uint8_t { Int, Long, Float, String, Ints, IntLists };
  // Text: the number of a localised text. Reward: a reward tuple, or with IntLists a list of them.
  enum Meaning : uint8_t { Plain, Text, Reward };

  std::string_view name;
  Kind kind;
  Meaning meaning;
  uint16_t offset;             // in the row class
  std::string_view refers_to;  // the table whose ids stand here, or nothing
  bool or_none;                // 0 and below refer to no row
  bool unread;                 // nobody reads it; content may leave it out
};

// The rows of one table in the order in which their ids first came. Use Rows<T>.
class RowStore {
 public:
  constexpr RowStore() = default;
  RowStore(const RowStore&) = delete;
  RowStore& operator=(const RowStore&) = delete;

  const void* Find(int32_t id) const;
  const void* Get(int32_t id) const;  // an error that names the table when there is none
  // `row` begins with its id and must stay where it is. It takes the place of one with the same id.
  void Put(const void* row);
  void Clear();
  template <class Take>
  void ForEach(Take&& take) const {
    for (const auto& [id, row] : rows_) take(row);
  }

 protected:
  OrderedMap<const void*> rows_;
};

template <class Row>
class Rows : public RowStore {
 public:
  class Iterator {
   public:
    using value_type = Row;
    using difference_type = std::ptrdiff_t;
    Iterator() = default;
    explicit Iterator(OrderedMap<const void*>::const_iterator at) : at_(at) {}
    const Row& operator*() const { return *static_cast<const Row*>(at_->value); }
    const Row* operator->() const { return &**this; }
    Iterator& operator++() { return ++at_, *this; }
    Iterator operator++(int) { return Iterator(at_++); }
    bool operator==(const Iterator&) const = default;

   private:
    OrderedMap<const void*>::const_iterator at_;
  };

  // Rows are valid until the game ends. In brackets stand ids that the code itself names.
  const Row& operator[](NamedId id) const { return *static_cast<const Row*>(Get(id.value)); }
  const Row* Find(int32_t id) const { return static_cast<const Row*>(RowStore::Find(id)); }
  // For what is shown by itself: without a row, one whose texts say "unknown" and whose numbers are
  // 0. What has a price, or is one of a list, asks Find.
  const Row& OrUnknown(int32_t id) const {
    static const Row unknown = [] {
      Row row;
      CallUnknown(Row::Describe(), &row);
      return row;
    }();
    const Row* row = Find(id);
    return row ? *row : unknown;
  }
  bool Contains(int32_t id) const { return RowStore::Find(id) != nullptr; }

  Iterator begin() const { return Iterator(rows_.begin()); }
  Iterator end() const { return Iterator(rows_.end()); }
  size_t size() const { return rows_.size(); }
  bool empty() const { return rows_.empty(); }

  // For tests and tables that are computed: HeroInfo::mapInfo.Add({.id = 7, .Talent = 3}).
  void Add(const Row& row) {
    static_assert(std::is_trivially_copyable_v<Row> && std::is_standard_layout_v<Row>);
    Put(KeepForEver(&row, sizeof(Row)));
  }

 private:
  using RowStore::Get;
};

struct Table {
  std::string_view name;  // of the row class, and of the file
  bool loaded;            // read at start
  uint16_t row_size;
  std::span<const Column> columns;  // in the order of the file, after the id
  RowStore* rows;
};

}  // namespace tables
