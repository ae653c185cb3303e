/*
 * Searches a text for many words at once with an Aho-Corasick automaton. The constructor puts the
 * words into a tree of folded UTF-16 units, then links each node to its fallback. Find takes one
 * Step per unit and collects every word that ends there. Words are composed first, so a text given
 * to Find must be composed too; IsFoundIn does that itself.
 */
#include "platform/text/word_matcher.h"

#include <deque>

#include "platform/text/unicode.h"

namespace text {
namespace {

// One unit stays one unit, so that places in the text keep their numbers.
char16_t Fold(char16_t unit) {
  if (unit < 0x80) return unit >= 'A' && unit <= 'Z' ? static_cast<char16_t>(unit + 32) : unit;
  // Half of a pair has no case by itself.
  if (unit >= 0xD800 && unit <= 0xDFFF) return unit;
  const std::u16string lower = ToUtf16(Lower(FromUtf16({&unit, 1})));
  return lower.size() == 1 ? lower[0] : unit;
}

}  // namespace

WordMatcher::WordMatcher(const std::vector<std::string>& words) {
  for (const std::string& word : words) {
    if (word.find_first_not_of(" \t\r\n") == std::string::npos) continue;
    const std::u16string units = ToUtf16(Compose(word));
    int node = 0;
    for (const char16_t unit : units) {
      // The new node's number is its future place, so it must be appended right after. A repeated
      // word ends at the same node, but is counted again.
      const auto [at, added] =
          nodes_[static_cast<size_t>(node)].next.try_emplace(Fold(unit), nodes_.size());
      node = at->second;
      if (added) nodes_.emplace_back();
    }
    nodes_[static_cast<size_t>(node)].length = units.size();
    ++words_;
  }

  // Breadth first: a fallback is shorter than its node, so its own links are ready when needed.
  std::deque<int> open;
  for (const auto& [unit, child] : nodes_[0].next) open.push_back(child);
  for (; !open.empty(); open.pop_front()) {
    const int node = open.front();
    for (const auto& [unit, child] : nodes_[static_cast<size_t>(node)].next) {
      const int otherwise = Step(nodes_[static_cast<size_t>(node)].otherwise, unit);
      Node& made = nodes_[static_cast<size_t>(child)];
      const Node& end = nodes_[static_cast<size_t>(otherwise)];
      made.otherwise = otherwise;
      made.shorter = end.length > 0 ? otherwise : end.shorter;
      open.push_back(child);
    }
  }
}

int WordMatcher::Step(int node, char16_t unit) const {
  for (;; node = nodes_[static_cast<size_t>(node)].otherwise) {
    const auto& next = nodes_[static_cast<size_t>(node)].next;
    if (const auto found = next.find(unit); found != next.end()) return found->second;
    // Fallbacks grow shorter, so the loop reaches the root.
    if (node == 0) return 0;
  }
}

std::vector<WordMatcher::Match> WordMatcher::Find(std::u16string_view text) const {
  std::vector<Match> matches;
  int node = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    node = Step(node, Fold(text[i]));
    // With "she" and "he", the e in "ushers" gives both: places 1 and 2.
    for (int at = node; at != 0; at = nodes_[static_cast<size_t>(at)].shorter) {
      const size_t length = nodes_[static_cast<size_t>(at)].length;
      if (length > 0) matches.push_back({i + 1 - length, length});
    }
  }
  return matches;
}

bool WordMatcher::IsFoundIn(std::string_view text) const {
  return !Find(ToUtf16(Compose(text))).empty();
}

}  // namespace text
