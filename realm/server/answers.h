#pragma once

#include <optional>
#include <string_view>

#include "realm/server/war_talk.h"

// What those whom nobody plays answer to a line of a chat or a letter.
namespace realm {

// The words may name facts, as "{war}": whoever speaks puts in what is true by then.
struct Answer {
  std::string_view about;  // empty when nobody needs to answer
  std::string_view words;
};
// Those about one thing take turns.
Answer AnswerTo(std::string_view said);

// What one calls in the middle of a war, the most exact first. Some ask there for something else.
std::optional<WarQuestion> HeardInWar(std::string_view said);

}  // namespace realm
