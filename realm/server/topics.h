#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "realm/server/war_talk.h"

// What players talk about with those whom nobody plays, and what they hear. To teach them more, add
// a topic in topics/, or a phrase to one, then ask: build/play/realm --tell DIR ask PLAYER WORDS.
namespace realm {

// "tướng nào tốt/ngon, ^ở đâu$, bạn ~ mấy con": any of these phrases, with or without marks.
// A slash stands between words of which one is said, "_" joins two of them ("mấy/bao_nhiêu"), "^"
// stands for the beginning of a line, "$" for its end, "~" for any words between, "&" for these in
// either order. "voi!" is only heard in a line with marks: without them it may be "với". "Bạn" is
// heard in whatever one calls another, "mình" in whatever one calls himself but "ta". Capitals are
// the name of a group of words, as in "KINDS/voi": topics.cpp lists them.
class Phrases : public std::vector<std::string> {
 public:
  Phrases(std::string_view listed);
  Phrases(const char* listed) : Phrases(std::string_view(listed)) {}
};

enum class Said { Asked, Told, Either };
struct Topic {
  std::string_view about;  // "this or that" and "which of two ..." when one shall choose
  Said said;
  Phrases heard;
  std::vector<std::string_view> answers;          // take turns; facts/ knows what stands in {}
  std::optional<WarQuestion::About> in_war = {};  // only heard there; what goes on is its answer
  bool of_the_game = false;  // not of whoever answers, so that others can pass it on
};
const std::vector<Topic>& Topics();

}  // namespace realm
