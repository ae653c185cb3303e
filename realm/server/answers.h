#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "realm/server/war_talk.h"

// What those whom nobody plays answer to a line of a chat or a letter.
namespace realm {

// The words may name facts, as "{war}": whoever speaks puts in what is true by then.
struct Answer {
  std::string about;  // a topic, or a thing; empty when nobody needs to answer
  std::string words;
  std::optional<WarQuestion> in_war = {};  // instead of the words: who fights there knows
};
struct Thing {
  std::string name, use;
  std::string source = {};  // where one gets it; of a hero of old, his story
  bool is_hero = false;     // of whom the use tells all
  std::string next = {};    // what more of it takes, if it can grow; of a rival, how to beat him
  bool is_whole = false;    // as of heroes: nobody shortens its name
  std::string owned = {};   // how much of it the asker has
  std::string raised = {};  // how a hero of his rises
};
struct Topic;
struct Scene {
  std::string_view before = {};               // what he was answered about last
  bool in_war = false;                        // he and who answers fight side by side
  std::span<const Thing> things = {};         // that everybody knows
  const std::vector<Topic>* tales = nullptr;  // of who answers
};
// One to each question, or one to all. Those about one thing take turns.
std::vector<Answer> AnswersTo(std::string_view said, const Scene& scene = {});

// Of these ways to say a thing, the one that was said to him the longest ago.
std::string_view SaidLongestAgo(std::string_view to, std::span<const std::string_view> ways);

// A name that stands in a line, and the line with "you" in its place.
struct Call {
  size_t at = 0;
  std::string line;
};
std::optional<Call> Addressed(std::string_view said, std::string_view name);

}  // namespace realm
