#pragma once

#include <string>

#include "realm/server/answers.h"

// Letters of those whom nobody plays: longer than a line of a chat, and each in his own hand.
namespace realm {

struct Person;

std::string LetterFrom(const Person& from, const Person& to, const Answer& answer);

}  // namespace realm
