#pragma once

#include <string>

namespace tables {
struct QuestInfo;
}

// Where one gets on with a task: a building, a window, another part of the game.
bool HasWay(const tables::QuestInfo& quest);
void GoTo(const tables::QuestInfo& quest);

// What must come first, before a day asks for it.
std::string WhatItNeeds(const tables::QuestInfo& quest);
