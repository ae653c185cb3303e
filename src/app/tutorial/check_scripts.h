#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/rules/tutorial_steps.h"

// What no player could follow of the guide: texts, screens and places on them that nobody has.
std::vector<std::string> CheckScripts(const std::map<int, TutorialQuestInfo>& quests);
