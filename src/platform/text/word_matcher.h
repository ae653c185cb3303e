#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace text {

// Finds all of many words in a text in one pass, however many there are. Upper and lower case are
// alike; overlapping finds are all told.
class WordMatcher {
 public:
  // Empty words and those of blanks only are left out.
  explicit WordMatcher(const std::vector<std::string>& words);

  struct Match {
    size_t at;      // in 16-bit units
    size_t length;  // the same
  };
  std::vector<Match> Find(std::u16string_view text) const;
  bool IsFoundIn(std::string_view text) const;
  size_t Count() const { return words_; }

 private:
  // A node is a beginning of some word. `otherwise` is its longest end that begins a word, too.
  struct Node {
    std::map<char16_t, int> next;
    int otherwise = 0;
    int shorter = 0;    // the next node on that way at which a word ends; 0 for none
    size_t length = 0;  // of the word that ends here; 0 for none
  };
  int Step(int node, char16_t unit) const;

  std::vector<Node> nodes_{1};
  size_t words_ = 0;
};

}  // namespace text
