#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "realm/server/topics.h"

// What somebody has said, however he writes: shortened, without marks, with signs.
namespace realm {

// A word as it was written, and without marks.
struct Word {
  std::string written, plain;
  bool in_full = false;  // he wrote it short
  bool bare = false;     // he writes without marks
};

std::vector<Word> WordsOf(std::string_view said);
// Who writes marks means them: "quán" is no "quân", and "cho" no "chờ". "Bạn" stands for whatever
// one calls another.
bool IsHeardAs(const Word& said, const Word& known);
bool Holds(const std::vector<Word>& said, std::string_view phrase);  // written as in Phrases
bool HoldsOne(const std::vector<Word>& said, const Phrases& phrases);
// Some call themselves "con" before their elders: it becomes "cháu", unless it counts animals or is
// somebody's child.
std::string AsYoungsterSays(std::string_view said);
// "Bác ơi, cho mình hỏi" says nothing of what is asked, and without marks it sounds like a guild.
std::vector<Word> WithoutCourtesy(std::vector<Word> words);

}  // namespace realm
