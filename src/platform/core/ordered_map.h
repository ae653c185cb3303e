#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

// A map from whole numbers that iterates in the order in which its keys came. Small ones are simply
// searched; finding and adding in a large one costs the same however large it is.
//
//   for (const auto& [key, value] : map)
template <class V>
class OrderedMap {
 public:
  struct Entry {
    int32_t key;
    V value;
  };
  using value_type = Entry;
  using const_iterator = typename std::vector<Entry>::const_iterator;

  V* Find(int32_t key) {
    const int32_t index = IndexOf(key);
    return index < 0 ? nullptr : &entries_[index].value;
  }
  const V* Find(int32_t key) const { return const_cast<OrderedMap*>(this)->Find(key); }

  // The key must not be there yet.
  V& Add(int32_t key, V value) {
    entries_.push_back({key, std::move(value)});
    // One that was large keeps its slots when it shrinks.
    if (!slots_.empty() || entries_.size() > kSearched) {
      if (entries_.size() * 2 > slots_.size()) {
        Index(entries_.size() * 4);
      } else {
        slots_[FreeSlot(key)] = static_cast<int32_t>(entries_.size()) - 1;
      }
    }
    return entries_.back().value;
  }

  V& operator[](int32_t key) {
    V* found = Find(key);
    return found ? *found : Add(key, V());
  }

  bool Erase(int32_t key) {
    const int32_t index = IndexOf(key);
    if (index < 0) return false;
    entries_.erase(entries_.begin() + index);
    if (!slots_.empty()) Index(slots_.size());
    return true;
  }

  void Clear() {
    entries_.clear();
    slots_.clear();
  }

  size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  const_iterator begin() const { return entries_.begin(); }
  const_iterator end() const { return entries_.end(); }

 private:
  static constexpr size_t kSearched = 12;

  size_t Home(int32_t key) const {
    return (static_cast<uint32_t>(key) * 0x9E3779B1u >> 7) & (slots_.size() - 1);
  }
  size_t FreeSlot(int32_t key) const {
    size_t slot = Home(key);
    while (slots_[slot] >= 0) slot = (slot + 1) & (slots_.size() - 1);
    return slot;
  }

  void Index(size_t at_least) {
    size_t size = 32;
    while (size < at_least) size *= 2;
    slots_.assign(size, -1);
    for (size_t i = 0; i < entries_.size(); ++i) {
      slots_[FreeSlot(entries_[i].key)] = static_cast<int32_t>(i);
    }
  }

  int32_t IndexOf(int32_t key) const {
    if (slots_.empty()) {
      for (size_t i = 0; i < entries_.size(); ++i) {
        if (entries_[i].key == key) return static_cast<int32_t>(i);
      }
      return -1;
    }
    for (size_t slot = Home(key); slots_[slot] >= 0; slot = (slot + 1) & (slots_.size() - 1)) {
      if (entries_[slots_[slot]].key == key) return slots_[slot];
    }
    return -1;
  }

  std::vector<Entry> entries_;
  std::vector<int32_t> slots_;  // open addressing, an index into entries_ or -1; empty while small
};
